using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>Packs that the barn sells, gives for an advert or gives away.</summary>
public sealed class PackOfferConfig : ConfigAsset, ISelfChecking
{
    [Authored(Needed = true)] public List<CommonRewardEntity> Rewards { get; private set; } = [];

    /// <summary>What the player does to get the packs of cards on offer.</summary>
    [Authored] public MultiButtonStateInfo PurchaseInfo { get; private set; } = new FreeMultiStateInfo();

    [Authored] public List<PackOfferInfoExt> Exts { get; private set; } = [];

    /// <summary>The name in the statistics of the barn's offer.</summary>
    [Authored] public string AnalyticsPurpose { get; private set; } = "";

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : class => Exts.TryGetTElement(out ext);

    public IEnumerable<string> FindMistakes() => SpendMultiStateInfo.FindMissingPrice(PurchaseInfo);
}

/// <summary>A further property that some offers of the barn have.</summary>
public abstract class PackOfferInfoExt;

/// <summary>Offers goods of the shop to a player who cannot pay for a pack of barn cards.</summary>
public sealed class SpendBuyInappsListInfoExt : PackOfferInfoExt
{
    [Authored] public List<ShopElementConfig> ShopElementConfigs { get; private set; } = [];
}

/// <summary>An offer of packs in the barn. It can be taken again and again.</summary>
public sealed class PackOfferEntity
{
    public PackOfferEntity(PackOfferConfig config)
    {
        OfferInfo = config;
        Rewards = LocalUtils.CreateLocalRewardsWith(config.Rewards);
        Rewards.Initialize();
    }

    public event Action? OnCollected;

    public PackOfferConfig OfferInfo { get; }

    public CommonRewardsList Rewards { get; }

    public void Collect(ResourceChangeInfo changeInfo)
    {
        Rewards.CollectAll(changeInfo);
        OnCollected?.Invoke();
    }
}
