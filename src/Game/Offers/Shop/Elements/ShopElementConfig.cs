using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Offers;

/// <summary>The config of a thing that the shop sells.</summary>
public sealed class ShopElementConfig : ConfigAsset, ISelfChecking, ICheckedAmongAll
{
    /// <summary>The look of a thing in the shop where no place asks for another one.</summary>
    [Authored(Needed = true), ResourceLink(typeof(ShopUiElement))] private ResourceAssetLink _uiPrefab = new();

    [Authored] public string AnalyticsName { get; private set; } = "";

    /// <summary>What the thing for sale holds, and what adorns it.</summary>
    [Authored] public List<ShopElementConfigExt> Exts { get; private set; } = [];

    /// <summary>What is sold here for how much; none for a thing of several kinds, or without a price.</summary>
    public ShopDeal? Deal =>
        GetExt<RewardElementConfigExt>()?.RewardInfo is
            { RewardsList: [var only], UnlockInfo: SpendMultiStateInfo { SpendInfo: var price } }
            ? new ShopDeal(only.Reward, only.Value, price.Settings, price.Value) : null;

    public T? GetExt<T>() where T : class => Exts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => Exts.TryGetTElement(out ext);

    public IEnumerable<string> FindMistakes()
    {
        if (GetExt<RewardElementConfigExt>() is null)
            yield return "What is for sale needs a RewardElementConfigExt, which says what it brings and costs.";
    }

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) =>
        from other in all.OfType<ShopElementConfig>()
        let own = Deal
        let cheaper = other.Deal
        where own is not null && cheaper is not null && own.Reward == cheaper.Reward && own.Payer == cheaper.Payer
            && own.Price > cheaper.Price && own.Amount <= cheaper.Amount
        select $"This costs {own.Price} and brings {own.Amount}, but {other.Name} brings {cheaper.Amount} for {cheaper.Price}.";

    /// <param name="tag">The kind of place where a thing of the shop is sold; empty for the thing's usual look.</param>
    public ShopUiElement CreateView(SceneObject root, string tag = "")
    {
        var other = tag.Length == 0 ? null : Exts.OfType<OverrideViewElementConfigExt>().FirstOrDefault(ext => ext.Tag == tag);
        return PoolUtils.GetFromPool(other?.OverrideViewPrefab ?? _uiPrefab.GetLoadedAssetAs<ShopUiElement>()!, root);
    }
}

/// <summary>An amount of one thing, and its price.</summary>
public sealed record ShopDeal(RewardSO Reward, double Amount, SpendSettingsBase? Payer, double Price);

public abstract class ShopElementConfigExt;

/// <summary>What the player gets for a thing for sale, and for what price.</summary>
public sealed class RewardElementConfigExt : ShopElementConfigExt, ICreateEntityExt
{
    [Authored] public MultiStateRewardInfo RewardInfo { get; private set; } = new();

    public ShopElementExt NewExt() => new RewardElementExt(this);
}

/// <summary>An amount that is written on a thing for sale in the shop, in place of the amount that the player gets.</summary>
public sealed class FakeRewardConfigExt : ShopElementConfigExt
{
    [Authored] public double FakeRewardValue { get; private set; }
}

public enum StickerTags
{
    None = 0,
    MostPopular = 1,
    BestValue = 2,
}

/// <summary>The sticker on a thing for sale.</summary>
public sealed class StickerConfigExt : ShopElementConfigExt
{
    [Authored] public StickerTags Key { get; private set; }
}

public sealed class IllustrationElementConfigExt : ShopElementConfigExt
{
    [Authored] public Sprite Illustration { get; private set; } = null!;
}

/// <summary>Gives a thing that the shop sells another look in one kind of place on the screen.</summary>
public sealed class OverrideViewElementConfigExt : ShopElementConfigExt
{
    [Authored] public string Tag { get; private set; } = "";

    [Authored] public ShopUiElement OverrideViewPrefab { get; private set; } = null!;
}
