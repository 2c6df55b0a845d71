using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Offers;

/// <summary>A setting of a shop item that adds a part to the item, which works for as long as the game runs.</summary>
public interface ICreateEntityExt
{
    ShopElementExt NewExt();
}

/// <summary>A thing that the shop sells, wherever it is seen.</summary>
public sealed class ShopElement
{
    public ShopElement(ShopElementConfig config, ShopManager shop)
    {
        (Config, ShopManager) = (config, shop);
        Exts = ExtController.Of<ShopElementExt, ShopElement>(this);
        foreach (var ext in config.Exts.OfType<ICreateEntityExt>()) Exts.AddExt(ext.NewExt());
        Exts.Create();
        Exts.Initialize();
    }

    public ShopElementConfig Config { get; }

    public ShopManager ShopManager { get; }

    public ExtController<ShopElementExt> Exts { get; }
}

public abstract class ShopElementExt : OwnedPart<ShopElement>
{
    public ShopElement Element => Owner;
}

/// <summary>The rewards of a thing for sale.</summary>
public sealed class RewardElementExt(RewardElementConfigExt config) : ShopElementExt
{
    public RewardElementConfigExt ConfigExt => config;

    public CommonRewardsList Rewards { get; } = LocalUtils.CreateLocalRewardsWith(config.RewardInfo.RewardsList);

    protected override void InitializeImpl() => Rewards.Initialize();

    protected override void DisposeImpl() => Rewards.Dispose();
}
