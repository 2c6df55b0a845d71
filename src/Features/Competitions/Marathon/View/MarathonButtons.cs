using Farmstead.Core;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Competitions;

/// <summary>
/// The button on the farm that tells when the marathon begins or ends and how far the player is in it, and opens what there is
/// to read about it.
/// </summary>
public sealed class MarathonUiButton : IndicatorUiButton
{
    [Authored] private TextUniversal _timerText = null!;
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    /// <summary>The text before the marathon: {0} is the time until it begins.</summary>
    [Authored(Text = true)] private string _comesFormat = "{0}";

    /// <summary>The text during the marathon: {0} is the time until it ends.</summary>
    [Authored(Text = true)] private string _staysFormat = "{0}";

    /// <summary>The picture that shows which marathon it is.</summary>
    [Authored] private Image _joinIcon = null!;

    /// <summary>What is shown while the marathon is announced, and while one can go there.</summary>
    [Authored] private SwitcherValueContainer<MarathonEntityState> _statesSwitcher = new();

    /// <summary>The picture that fills as the marathon's level is built.</summary>
    [Authored] private Image _gameProgress = null!;

    private readonly FollowPhase _marathonTime = new();

    public override void Show()
    {
        base.Show();
        this.Follow(MissionsMarathonManager.Instance.IsNotification, SetIndicatorValue);
        this.Follow(MissionsMarathonManager.Instance.Entity, ShowMarathon);
        this.AtEnd(_marathonTime.StopFollowing);
    }

    protected override void Click() => MissionsMarathonManager.Instance.ShowPopup();

    private void ShowMarathon(MarathonEntity? marathon)
    {
        _marathonTime.StopFollowing();
        if (marathon is null) return;
        _joinIcon.Sprite = marathon.Config.JoinIcon;
        _gameProgress.Amount = marathon.Progress;
        _marathonTime.Follow(marathon.State, state => _statesSwitcher.ApplyState(state));
        _marathonTime.Follow(marathon.Timer, left => _timerText.SetTime(
            marathon.State.Value == MarathonEntityState.Locked ? _comesFormat : _staysFormat, left, _timerInfo));
    }
}

/// <summary>
/// The button on the marathon's level that tells how many gifts were taken and how much time is left, and opens the tasks.
/// </summary>
public sealed class TasksUiButton : IndicatorUiButton
{
    [Authored] private TasksProgress _progress = new();

    public override void Show()
    {
        base.Show();
        if (MissionsMarathonManager.Instance.Entity.Value is not { } marathon) return;
        this.Follow(marathon.TasksController.IsNotification, SetIndicatorValue);
        _progress.Follow(this, marathon);
    }

    protected override void Click() => MissionsMarathonManager.Instance.ShowTasksPopup();
}

/// <summary>Shows how far a marathon is: its gifts and its time.</summary>
[Authored]
public sealed class TasksProgress
{
    public TextUniversal TimerText { get; set; } = null!;

    public TimeVisualizeInfo TimerInfo { get; set; } = new();

    public TextUniversal CountText { get; set; } = null!;

    /// <summary>
    /// The text in place of the marathon's time when there is none left: whoever is still at the marathon can go on.
    /// </summary>
    [Authored(Text = true)] public string OverText { get; set; } = "market_over";

    /// <summary>The text of the marathon's gifts, with {0} for those that were taken and {1} for all.</summary>
    [Authored(Text = true)] public string CountFormat { get; set; } = "{0} / {1}";

    /// <summary>The picture that fills as the marathon's gifts are taken.</summary>
    public Image CountImage { get; set; } = null!;

    /// <summary>
    /// Keeps the marathon's time and the number of its taken gifts up to date until the button that shows them ends.
    /// </summary>
    public void Follow(IFollower follower, MarathonEntity marathon)
    {
        follower.Follow(marathon.Timer, left =>
        {
            if (left > TimeSpan.Zero) TimerText.SetTime(left, TimerInfo);
            else TimerText.SetText(OverText, true);
        });
        follower.Follow(marathon.TasksController.GiftsTaken, taken =>
        {
            var all = marathon.TasksController.GiftsCount;
            CountText.SetText(CountFormat, taken, all);
            CountImage.Amount = (float)taken / all;
        });
    }
}
