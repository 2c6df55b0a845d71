/*
 * Turns a boost's remaining time and activity into one flag, which drives a switcher and an
 * animation during the last moments. Initialize subscribes to the view and Dispose ends that, so
 * the pair can be repeated.
 */
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>Shows that the boost is about to end.</summary>
public sealed class FinishTimerComponent : Component, IFollower
{
    /// <summary>How long the last moments are.</summary>
    [Authored] private TimeInfo _timeToLast = new(0, 0, 0, 10);

    /// <summary>On during the last moments.</summary>
    [Authored] private SwitchableUiElementBase? _lastTimerSwitcher;

    /// <summary>Plays during the last moments.</summary>
    [Authored] private DynamicShowHideUiElementsSequence _lastTimerAnimation = new();

    /// <summary>
    /// True only until the first Initialize, so that later ones reuse the created animation.
    /// </summary>
    private bool _shouldCreate = true;

    public InGameBoosterView View { get; private set; } = null!;

    public ChangeableValue<bool> IsLastTimer { get; } = new();

    public void Initialize(InGameBoosterView view)
    {
        View = view;
        if (_shouldCreate) _lastTimerAnimation.Create();
        _shouldCreate = false;
        this.Hear(view.TimeLeft, Refresh);
        this.Follow(view.IsActive, Refresh);
        this.Follow(IsLastTimer, Display);
    }

    public void Dispose()
    {
        // Comes first, so that no change of time can start the animation again once it is closed.
        this.StopFollowing();
        _lastTimerAnimation.Close();
    }

    private void Refresh()
    {
        // The limit itself counts as last; a boost that is not active never does, even with zero
        // time left.
        IsLastTimer.Value = View.IsActive.Value && View.TimeLeft.Value <= _timeToLast.Time;
        // With 0.9 seconds left the animation is hidden already, while the flag, and with it the
        // switcher, stays on.
        if (IsLastTimer.Value && View.TimeLeft.Value < TimeSpan.FromSeconds(1)) _lastTimerAnimation.ForceHide();
    }

    private void Display(bool isLast)
    {
        _lastTimerSwitcher?.SwitchActivity(isLast);
        if (isLast) _lastTimerAnimation.Show();
        else _lastTimerAnimation.ForceHide();
    }
}
