using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>
/// Shows the widgets in the container of counters, such as texts and buttons, as long as the container itself.
/// </summary>
public sealed class CallerResourceContainerViewExt : ResourceContainerViewExt
{
    [Authored] private ScreenComponentCaller _caller = new();

    protected override void InitializeImpl() => _caller.ShowFor(this, ContainerView.Object, ContainerView.VisualRoot);
}

/// <summary>Makes a counter for each reward, in the container that shows how much the player has.</summary>
public sealed class CreateResourceContainerViewExt : ResourceContainerViewExt, IRewardsUiContainerView
{
    [Authored] private RewardSpawner _spawner = null!;

    public IEnumerable<RewardView> RewardsUi => _spawner.RewardsUis;

    protected override void InitializeImpl() => _spawner.Spawn(ContainerView.RewardsEntities, ContainerView.VisualRoot);

    protected override void DisposeImpl() => _spawner.DeSpawn();
}

/// <summary>Names the money counters that are in the row already and show themselves.</summary>
public sealed class LinkRewardsContainerVewExt : ResourceContainerViewExt, IRewardsUiContainerView
{
    [Authored] private List<RewardView> _rewardViews = [];

    public IEnumerable<RewardView> RewardsUi => _rewardViews;
}

/// <summary>Remembers the other row of money counters beside which this row stands.</summary>
public sealed class ParentContainerViewExt : ResourceContainerViewExt
{
    public ResourceContainerView? ParentContainer { get; set; }
}

/// <summary>Shows an object while at least so many rewards in a group of counters meet their conditions.</summary>
public sealed class MinCountSwitcherResContainerView : ResourceContainerViewExt
{
    [Authored] private SwitchableUiElementBase _switchable = null!;

    [Authored] private int _minCount = 1;

    private readonly List<ConditionRewardUiInfo> _conditionsExts = [];

    public ChangeableValue<bool> IsActive { get; } = new();

    protected override void InitializeImpl()
    {
        foreach (var view in ContainerView.Exts.GetExt<IRewardsUiContainerView>()?.RewardsUi ?? [])
            if (view.Reward.UiInfo(null).TryGetExt<ConditionRewardUiInfo>(out var info)) _conditionsExts.Add(info);
        foreach (var info in _conditionsExts) this.Hear(info.Conditions, Refresh);
        Refresh();
    }

    protected override void DisposeImpl()
    {
        _conditionsExts.Clear();
        IsActive.Value = false;
    }

    private void Refresh()
    {
        IsActive.Value = _conditionsExts.Count(
            static info => CommonConditionsUtils.IsConditionsSuccess(info.Conditions)) >= _minCount;
        _switchable.SwitchActivity(IsActive.Value);
    }
}

/// <summary>Hides those counters beside this group of counters that the group shows as well.</summary>
public sealed class EnabledMinSwitchResourceContainerViewExt : ResourceContainerViewExt
{
    /// <summary>
    /// The name under which this row of money counters hides or shows the counters beside it; no two rows share one.
    /// </summary>
    [Authored] private string _key = "";

    private MinCountSwitcherResContainerView? _minExt;
    private IRewardsUiContainerView? _rewardsExt;

    protected override void InitializeImpl()
    {
        _minExt = ContainerView.Exts.GetExt<MinCountSwitcherResContainerView>();
        _rewardsExt =
            ContainerView.Exts.GetExt<ParentContainerViewExt>()?.ParentContainer?.Exts.GetExt<IRewardsUiContainerView>();
        if (_minExt is null || _rewardsExt is null) return;
        this.Follow(_minExt.IsActive, Refresh);
    }

    protected override void DisposeImpl()
    {
        if (_minExt is null || _rewardsExt is null) return;
        foreach (var view in _rewardsExt.RewardsUi) view.ComplexRoot?.Activity.RemoveValue(_key);
    }

    private void Refresh(bool isActive)
    {
        foreach (var view in _rewardsExt!.RewardsUi)
            if (ContainerView.RewardsEntities.Any(own => own.Reward == view.Reward))
                view.ComplexRoot?.Activity.SetValue(_key, !isActive);
    }
}

/// <summary>Lets the whole row of money counters move when something lands at any of them.</summary>
public sealed class RegisterRewardsAnimationContainerViewExt : ResourceContainerViewExt
{
    /// <summary>
    /// How long the counter of a currency rests after it has jumped: when a burst of coins lands, it jumps once.
    /// </summary>
    [Authored] private MulticallInfo _interactMultiCall = MulticallInfo.Default;

    [Authored] private DynamicUiElementsSequence _interactAnimation = null!;

    protected override void CreateImpl() => _interactAnimation.Create();

    protected override void InitializeImpl()
    {
        foreach (var view in ContainerView.Exts.GetExt<IRewardsUiContainerView>()?.RewardsUi ?? [])
        {
            if (!view.TryGetExt<CollectAnimateRewardViewExt>(out var counter)) continue;
            counter.OnInteracted += Play;
            this.AtEnd(() => counter.OnInteracted -= Play);
        }
        _interactAnimation.ForceSetTargetValue(AnimationTargetValueType.Start);
    }

    protected override void DisposeImpl() => _interactAnimation.Close();

    private void Play(CollectAnimateRewardViewExt counter)
    {
        if (MulticallLockerUtils.TryPlay(_interactMultiCall)) _interactAnimation.AnimateShow();
    }
}
