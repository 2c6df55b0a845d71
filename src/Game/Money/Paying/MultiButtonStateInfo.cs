using Farmstead.Rewards;

namespace Farmstead.Money;

/// <summary>Says whether a button asks for coins, an advert or nothing for the thing that it sells, or is locked.</summary>
public abstract class MultiButtonStateInfo
{
    public virtual bool CanPurchase => true;

    /// <summary>The look of the pay button in this state; none when the button lacks it.</summary>
    public abstract MultiButtonStateComponent? MultiStateComponent(MultiStateUiController controller);

    public virtual void InitializeSelfState(MultiStateUiController controller) { }

    public void ActivateSelfState(MultiStateUiController controller) =>
        controller.SetSpecificState(MultiStateComponent(controller));

    public void FullInitState(MultiStateUiController controller)
    {
        InitializeSelfState(controller);
        ActivateSelfState(controller);
    }
}

/// <summary>The player pays with an advert.</summary>
public sealed class AdMultiStateInfo : MultiButtonStateInfo
{
    public override MultiButtonStateComponent? MultiStateComponent(MultiStateUiController controller) => controller.AdImpl;
}

/// <summary>The look of a button for paying when what it gives costs nothing.</summary>
public sealed class FreeMultiStateInfo : MultiButtonStateInfo
{
    public override MultiButtonStateComponent? MultiStateComponent(MultiStateUiController controller) => controller.FreeImpl;
}

/// <summary>The button cannot be pressed yet.</summary>
public sealed class LockedMultiStateInfo : MultiButtonStateInfo
{
    public override MultiButtonStateComponent? MultiStateComponent(MultiStateUiController controller) =>
        controller.TryGetState<LockedMultiButtonStateComponent>(out var state) ? state : null;
}

/// <summary>A look of the button that asks for a price.</summary>
public sealed class SpendMultiStateInfo : MultiButtonStateInfo
{
    [Authored] public CommonSpendInfo SpendInfo { get; private set; } = new();

    public SpendMultiStateInfo() { }

    public SpendMultiStateInfo(CommonSpendInfo spendInfo) => SpendInfo = spendInfo;

    public override bool CanPurchase => SpendInfo.CanSpend;

    public override MultiButtonStateComponent? MultiStateComponent(MultiStateUiController controller) => controller.SpendImpl;

    public override void InitializeSelfState(MultiStateUiController controller) =>
        controller.SpendImpl?.SetSpendInfo(SpendInfo, false);

    /// <summary>Complains about a price of 0, where nobody works it out later.</summary>
    public static IEnumerable<string> FindMissingPrice(MultiButtonStateInfo? info)
    {
        if (info is SpendMultiStateInfo { SpendInfo.Value: 0 }) yield return "This is sold for nothing: its \"spendInfo\" needs a \"value\".";
    }
}

/// <summary>Rewards, and what the player does for them, such as paying a price.</summary>
[Authored]
public sealed class MultiStateRewardInfo : ISelfChecking
{
    public MultiStateRewardInfo() { }

    public MultiStateRewardInfo(MultiStateRewardInfo source) =>
        (Rewards, UnlockInfo) = (new CommonRewardsListInfo(source.RewardsList), source.UnlockInfo);

    public CommonRewardsListInfo Rewards { get; set; } = new();

    public MultiButtonStateInfo? UnlockInfo { get; set; }

    public IReadOnlyList<CommonRewardEntity> RewardsList => Rewards.Rewards;

    public IEnumerable<string> FindMistakes()
    {
        if (RewardsList.Count == 0) yield return "Who takes this gets nothing: it needs \"rewards\".";
        if (UnlockInfo is null) yield return "This needs an \"unlockInfo\": nobody could read what it costs.";
        if (UnlockInfo is SpendMultiStateInfo { SpendInfo: { Settings: { } purse, Value: > 0 and var price } }
            && RewardsList.FirstOrDefault(thing => purse.Takes(thing.Reward) && thing.Value >= price) is { Value: var back })
            yield return $"Who pays {price} gets {back} of the same back: nobody would ever lack it again.";
        foreach (var mistake in SpendMultiStateInfo.FindMissingPrice(UnlockInfo)) yield return mistake;
    }
}
