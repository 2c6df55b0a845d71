using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;

namespace Farmstead.Rewards;

/// <summary>A kind of chest. Given to the player, it waits closed until it is opened.</summary>
public sealed class LocalChestReward : CustomizableRewardSO<ChestsHandler, LocalChestReward>
{
    /// <summary>What lies in the chest.</summary>
    [Authored] public ChestConfigImpl Impl { get; private set; } = new ConfigurableChestConfigImpl();

    /// <summary>Further things that may lie in the chest besides its usual rewards.</summary>
    [Authored] public List<ChestExtraInfo> Extras { get; private set; } = [];

    /// <summary>The chest as it is seen when it is opened.</summary>
    [Authored(Needed = true), ResourceLink(typeof(RewardChestUiController))] private ResourceAssetLink _uiChestPrefab = new();

    /// <summary>The colour of the things around the chest in the shop.</summary>
    [Authored] public Color ChestColor { get; private set; } = Color.White;

    /// <summary>The shop's element where the chest is for sale, with its price; left out, it cannot be bought.</summary>
    [Authored] public ShopElementConfig? ShopElement { get; private set; }

    public RewardChestUiController UiChestPrefab => _uiChestPrefab.GetLoadedAssetAs<RewardChestUiController>()!;

    public override string RewardType => RewardTypes.Chest;

    public override ChestsHandler Handler => ChestsHandler.Instance;

    /// <summary>What would lie in the chest if it were opened now.</summary>
    public List<CommonRewardEntity> GetRewards =>
        [.. Impl.GetRewards, .. Extras.Where(static extra => extra.IsThere).Select(
            static extra => new CommonRewardEntity(extra.Reward))];

    /// <summary>Opens a window that tells what the chest can hold; none when there is nothing to tell.</summary>
    public ChestInfoPopupBase? ShowInfoPopup(bool withPurchase = false) => Impl.ShowInfoPopup(this, withPurchase);

    public override IEnumerable<string> FindMistakes()
    {
        foreach (var mistake in base.FindMistakes()) yield return mistake;
        if (ShopElement?.GetExt<RewardElementConfigExt>()?.RewardInfo.RewardsList.Any(sold => sold.Reward == this) == false)
            yield return $"{ShopElement.AssetPath} sells something else than this chest.";
    }

    protected override IEnumerable<RewardSO> FindContents(IReadOnlyList<ConfigAsset> all) =>
        [.. Impl.SureRewards, .. Extras.Where(static extra => extra.Chance >= 1).Select(static extra => extra.Reward.Reward)];

    protected override LocalChestReward DataForAdd(double value) => this;

    protected override void CollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        for (var i = MathUtils.RoundToInt(value, ValueRoundType.Round); i > 0; i--) base.CollectValueImpl(1, changeInfo);
    }

    protected override void UnCollectValueImpl(double value, ResourceChangeInfo changeInfo)
    {
        for (var i = MathUtils.RoundToInt(value, ValueRoundType.Round); i > 0; i--) base.UnCollectValueImpl(1, changeInfo);
    }
}

/// <summary>A small extra that may lie in a chest besides what the chest promises.</summary>
[Authored]
public sealed class ChestExtraInfo
{
    public CommonRewardEntity Reward { get; set; } = new();

    /// <summary>The chance of this extra in the chest, from 0 to 1.</summary>
    [Authored(Needed = true, Most = 1)] public float Chance { get; set; } = 1;

    /// <summary>Conditions before which the chest's extra never comes.</summary>
    public List<CommonConditionBase> Conditions { get; set; } = [];

    public bool IsThere => Ambient.Chance.Value < Chance && CommonConditionsUtils.IsConditionsSuccess(Conditions);
}
