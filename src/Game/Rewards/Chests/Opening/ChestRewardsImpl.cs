using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>How a chest shows what lay in it.</summary>
public abstract class ChestRewardsImpl : OwnedPart<RewardChestUiController>
{
    public RewardChestUiController Controller => Owner;

    /// <summary>What is taken at the end.</summary>
    public abstract IEnumerable<RewardView> RewardsUi { get; }

    /// <summary>Called when the chest has sprung open.</summary>
    public abstract void ProcessOpen();

    /// <summary>Ends the showing when the player wants to go on.</summary>
    public abstract void SkipShow();

    /// <summary>Puts all rewards that are still coming out into their places at once.</summary>
    protected void FinishArrival()
    {
        foreach (var view in RewardsUi.ToArray())
            if (!view.IsComplete) view.CompleteShow();
    }

    /// <summary>Lets the view of a reward fly out of the chest to the place where it stands now.</summary>
    protected static void StartFrom(RewardView view, SceneObject source)
    {
        if (view.Sequence.ShowAnimation is not { } show || !show.TryGetTween<AnchoredMoveUiAnimationTween>(out var move)) return;
        var place = view.Root.AnchoredPosition;
        var way = source.Transform.Position - view.Transform.Position;
        move.MoveUiSettings.StartValue = new Vector3(place.X + way.X, place.Y + way.Y, 0);
        move.MoveUiSettings.EndValue = new Vector3(place, 0);
    }
}

/// <summary>All rewards come out of the chest at once, one shortly after the other, and stand in a row.</summary>
public sealed class AnimatedChestRewardsImpl : ChestRewardsImpl
{
    /// <summary>Seconds between two rewards.</summary>
    [Authored] private float _delayBetweenRewardsShow = 0.2f;

    /// <summary>Puts the rewards into their places, and then lets them move.</summary>
    [Authored] private LayoutGroup _rewardsLayout = null!;

    /// <summary>Where the rewards come out.</summary>
    [Authored] private SceneObject _showRewardsPoint = null!;

    /// <summary>Shows the rewards in the row.</summary>
    [Authored] private RewardSpawner _spawner = null!;

    private int _rewardsLeft;

    public override IEnumerable<RewardView> RewardsUi => _spawner.RewardsUis;

    public override void ProcessOpen()
    {
        _spawner.DeSpawn();
        _rewardsLayout.Enabled = true;
        _spawner.Spawn(Controller.Rewards, Controller.VisualRoot);
        Layout.Rebuild(_rewardsLayout.Rectangle);
        _rewardsLayout.Enabled = false;
        Controller.PreRewardsShowFinish();
        Controller.EnableSkipReward();
        var views = RewardsUi.ToArray();
        _rewardsLeft = views.Length;
        if (_rewardsLeft == 0) Controller.RewardsShowFinish();
        for (var i = 0; i < views.Length; i++)
        {
            StartFrom(views[i], _showRewardsPoint);
            foreach (var moving in views[i].CurrentExts.Exts.OfType<IAnimatedRewardUiExt>())
                moving.SetShowDelay(_delayBetweenRewardsShow * i);
            views[i].AnimateShow(_delayBetweenRewardsShow * i, RewardShown);
        }
    }

    public override void SkipShow() => FinishArrival();

    protected override void InitializeImpl()
    {
        if (Controller.TryGetExt<RewardCountChestUiExt>(out var count)) count.SetCount(Controller.Rewards.Count);
    }

    protected override void DisposeImpl() => _spawner.DeSpawn();

    private void RewardShown()
    {
        if (--_rewardsLeft == 0) Controller.RewardsShowFinish();
    }
}

/// <summary>
/// Lets the player take one reward after another out of the chest, the last of the list first, and then see them all.
/// </summary>
public sealed class OneByOneChestRewardsImpl : ChestRewardsImpl
{
    /// <summary>Seconds from one reward to the next when all are shown at the end.</summary>
    [Authored] private float _delayBetweenFinishShow = 0.1f;

    /// <summary>Where the rewards come out.</summary>
    [Authored] private SceneObject _showRewardsPoint = null!;

    /// <summary>Shows the reward that was just taken.</summary>
    [Authored] private RewardSpawner _oneRewardSpawner = null!;

    /// <summary>Shows all rewards at the end.</summary>
    [Authored] private RewardSpawner _finishSpawner = null!;

    /// <summary>Shows the rewards that were taken before, and keeps them in sight.</summary>
    [Authored] private RewardSpawner _takenSpawner = null!;

    /// <summary>What is seen while there are rewards that were taken before.</summary>
    [Authored] private SwitchableUiElementBase _takenSwitcher = null!;

    /// <summary>Whether a reward that came more than once is shown as one afterwards.</summary>
    [Authored] private bool _addsEqual;

    private RewardView? _currentElement;

    public override IEnumerable<RewardView> RewardsUi => _finishSpawner.RewardsUis;

    /// <summary>How many rewards are still in the chest.</summary>
    public ChangeableValue<int> ShowRewardsLeft { get; } = new();

    public override void ProcessOpen()
    {
        ForgetElement();
        if (ShowRewardsLeft.Value == 0)
        {
            ShowAll();
            return;
        }
        ShowRewardsLeft.Value--;
        _currentElement = _oneRewardSpawner.Spawn(Controller.Rewards[ShowRewardsLeft.Value], Controller.VisualRoot);
        Controller.EnableSkipReward();
        if (_currentElement is null) return;
        StartFrom(_currentElement, _showRewardsPoint);
        _currentElement.AnimateShow(showCallback: Controller.EnableSkipReward);
    }

    public override void SkipShow()
    {
        if (RewardsUi.Any())
        {
            FinishArrival();
            return;
        }
        if (_currentElement is { IsComplete: false })
        {
            _currentElement.CompleteShow();
            return;
        }
        var taken = _currentElement?.RewardEntity;
        ForgetElement();
        if (ShowRewardsLeft.Value == 0) ShowAll();
        else
        {
            if (taken is not null) ShowTaken(taken);
            Controller.PlayOpen();
            Controller.EnableSkipReward();
        }
    }

    protected override void InitializeImpl()
    {
        ShowRewardsLeft.Value = Controller.IsQuick ? 0 : Controller.Rewards.Count;
        _takenSwitcher.SwitchActivity(false);
        if (Controller.TryGetExt<RewardCountChestUiExt>(out var count)) this.Follow(ShowRewardsLeft, count.SetCount);
    }

    protected override void DisposeImpl()
    {
        ForgetElement();
        _takenSpawner.DeSpawn();
        _finishSpawner.DeSpawn();
    }

    private void ShowTaken(CommonRewardEntity reward)
    {
        if (_addsEqual && _takenSpawner.RewardViewBySO(reward.Reward) is not null) return;
        _takenSwitcher.SwitchActivity(true);
        _takenSpawner.Spawn(reward, Controller.VisualRoot)?.AnimateShow();
    }

    private void ShowAll()
    {
        _takenSpawner.DeSpawn();
        _takenSwitcher.SwitchActivity(false);
        Controller.PreRewardsShowFinish();
        _finishSpawner.Spawn(
            _addsEqual ? ResourceUtils.UniqueRewardsList(Controller.Rewards) : Controller.Rewards, Controller.VisualRoot);
        var views = RewardsUi.ToArray();
        if (views.Length == 0) Controller.RewardsShowFinish();
        else Controller.EnableSkipReward();
        for (var i = 0; i < views.Length; i++)
            views[i].AnimateShow(_delayBetweenFinishShow * i, i == views.Length - 1 ? Controller.RewardsShowFinish : null);
    }

    private void ForgetElement()
    {
        if (_currentElement is { } element) _oneRewardSpawner.DeSpawn(element);
        _currentElement = null;
    }
}
