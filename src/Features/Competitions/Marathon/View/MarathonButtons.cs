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

    /// <summary>During the marathon: {0} is the time until it ends.</summary>
    [Authored(Text = true)] private string _staysFormat = "{0}";

    /// <summary>Shows which marathon it is.</summary>
    [Authored] private Image _joinIcon = null!;

    /// <summary>What is shown while the marathon is announced, and while one can go there.</summary>
    [Authored] private SwitcherValueContainer<MarathonEntityState> _statesSwitcher = new();

    /// <summary>Fills as the marathon's level is built.</summary>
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

    /// <summary>Takes the place of the time when there is none left: whoever is still there can go on.</summary>
    [Authored(Text = true)] public string OverText { get; set; } = "market_over";

    /// <summary>The text of the gifts for tasks: {0} of {1} were taken.</summary>
    [Authored(Text = true)] public string CountFormat { get; set; } = "{0} / {1}";

    /// <summary>The picture that fills as gifts are taken.</summary>
    public Image CountImage { get; set; } = null!;

    /// <summary>Keeps all up to date until the button that shows it ends.</summary>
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
