using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.LadderRewards;

/// <summary>A step of the ladder: what lies on it, and the button that pays for it.</summary>
public sealed class RewardInfoUiElement : Component, IFollower
{
    /// <summary>Lies over a price that is still too high.</summary>
    [Authored] private Button _lockedButton = null!;

    [Authored] public MultiStateUiController MultiButton { get; private set; } = null!;

    /// <summary>What is shown in each state of the step.</summary>
    [Authored] private SwitcherValueContainer<RewardInfoState> _statesSwitcher = new();

    [Authored] private RewardSpawner _rewardsSpawner = new RewardViewSpawnInfo();

    /// <summary>Tells a player who presses a higher step that this one comes first.</summary>
    [Authored] private DynamicUiElementsSequence? _focusAnimation;

    private LadderRewardsPopup _popup = null!;

    /// <summary>The shown step; none while the row is empty.</summary>
    public LadderRewardInfo? Info { get; private set; }

    public void Initialize(LadderRewardInfo step, LadderRewardsPopup popup)
    {
        Dispose();
        (Info, _popup) = (step, popup);
        step.Rewards.HoldFor(this);
        _rewardsSpawner.Spawn(step.Rewards, popup);
        step.UnlockInfo.FullInitState(MultiButton);
        this.Follow(step.State, ShowState);
        this.Hear(MultiButton, Collect);
        this.Hear(_lockedButton, _popup.FocusOnAvailable);
    }

    public void Focus() => _focusAnimation?.AnimateShow();

    public void Dispose()
    {
        if (Info is null) return;
        this.StopFollowing();
        _rewardsSpawner.DeSpawn();
        Info = null;
    }

    private void ShowState(RewardInfoState state)
    {
        _statesSwitcher.ApplyState(state);
        foreach (var view in _rewardsSpawner.RewardsUis)
            view.GetExt<StepRewardUiExt>()?.ShowAmount(state != RewardInfoState.Collected);
    }

    private void Collect()
    {
        var changeInfo = MultiButton.ChangeInfo with { Purpose = $"reward{Info!.Index}" };
        _rewardsSpawner.TryPlayAnimation(RewardAnimationInfo.None, CurrencyAnimationSpawnInfo.Default);
        ChestsHandler.Instance.AllShow.ShowGifts(() => Info.Collect(changeInfo));
    }
}

/// <summary>
/// Shows how much lies on a step of the ladder until it is taken. Coins there grow with the income: later they would be more than
/// the player got.
/// </summary>
public sealed class StepRewardUiExt : RewardUiExt
{
    [Authored] private SceneObject _amount = null!;

    public void ShowAmount(bool isShown) => _amount.Active = isShown;
}
