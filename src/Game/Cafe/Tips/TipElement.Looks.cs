/*
 * Turns a tip's reward into what is seen, through a chain of values that each set the next. A new
 * CurrentReward is spawned and selects CurrentStateInfo; that and IsXReward select
 * CurrentRewardInfo, whose look is then switched on. FollowLooks connects the chain and LeaveLooks
 * takes it apart.
 */
using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Rewards;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Cafe;

// What the player sees of it.
public sealed partial class TipElement
{
    /// <summary>
    /// Holds XInfo even where HasXInfo is false, so ShowLook reaches both switchers of each kind.
    /// </summary>
    private IEnumerable<RewardInfo> Looks => _rewardStates.Infos.SelectMany(static info => (IEnumerable<RewardInfo>)[info.Value.DefaultInfo, info.Value.XInfo]);

    private void FollowLooks()
    {
        CurrentReward.OnOldValueRemovedEvent += HideReward;
        this.Hear(CurrentReward, ShowReward);
        this.Hear(CurrentStateInfo, RefreshLook);
        this.Hear(IsXReward, RefreshLook);
        CurrentRewardInfo.OnOldValueRemovedEvent += StopIdle;
        this.Hear(CurrentRewardInfo, ShowLook);
    }

    /// <summary>
    /// Handlers added with += are taken off by name; left on, they would run twice after another
    /// FollowLooks.
    /// </summary>
    private void LeaveLooks()
    {
        this.StopFollowing();
        CurrentReward.OnOldValueRemovedEvent -= HideReward;
        CurrentRewardInfo.OnOldValueRemovedEvent -= StopIdle;
    }

    /// <summary>
    /// With IsXReward true, a kind without HasXInfo still gets DefaultInfo; only both together give
    /// XInfo.
    /// </summary>
    private RewardInfo? FindLook(StateInfo? state) =>
        state is null ? null : IsXReward.Value && state.HasXInfo ? state.XInfo : state.DefaultInfo;

    private void HideReward(CommonRewardEntity? reward)
    {
        if (reward is not null) _rewardSpawner.DeSpawn(reward);
    }

    private void ShowReward(CommonRewardEntity? reward)
    {
        // An empty reward leaves CurrentStateInfo as it is, so whoever clears the reward must
        // clear the state too.
        if (reward is null) return;
        _rewardSpawner.Spawn(reward, Visual!);
        CurrentStateInfo.Value = _rewardStates.ApplyState(reward.Reward);
    }

    private void RefreshLook() => CurrentRewardInfo.Value = FindLook(CurrentStateInfo.Value);

    private void ShowLook(RewardInfo? look)
    {
        // Off comes before on: if two looks share a switcher, the reverse order would leave the
        // chosen one off.
        foreach (var other in Looks) other.RewardSwitcher?.SwitchActivity(false);
        if (look is null) return;
        _rewardSpawner.ApplyInfoTag(look.RewardTag);
        look.RewardSwitcher?.SwitchActivity(true);
        look.IdleSequence?.AnimateShow();
    }

    private static void StopIdle(RewardInfo? look)
    {
        look?.IdleSequence?.Close();
        // Puts the sequence back to its start values, so no half-finished movement remains.
        look?.IdleSequence?.ForceSetTargetValue(AnimationTargetValueType.Start);
    }

    /// <summary>How one kind of reward lies there.</summary>
    public sealed class StateInfo : StateSwitchableInfo
    {
        [Authored] public RewardInfo DefaultInfo { get; private set; } = new();

        /// <summary>It looks differently when it is more than usual.</summary>
        [Authored] public bool HasXInfo { get; private set; }

        /// <summary>
        /// Chosen only when HasXInfo is set.
        /// </summary>
        [Authored] public RewardInfo XInfo { get; private set; } = new();
    }

    [Authored]
    public sealed class RewardInfo
    {
        /// <summary>On while it looks like this.</summary>
        public SwitchableUiElementBase? RewardSwitcher { get; set; }

        /// <summary>How it moves until somebody takes it.</summary>
        public DynamicUiElementsSequence? IdleSequence { get; set; }

        public EffectSpawner? ClickEffect { get; set; }

        public GameImpactInfo ClickImpact { get; set; } = new();

        /// <summary>So many pieces fly to the counter; 0 leaves it to the amount.</summary>
        public int CurrencyFlyCount { get; set; }

        /// <summary>How the amount is shown.</summary>
        public string RewardTag { get; set; } = "";
    }
}
