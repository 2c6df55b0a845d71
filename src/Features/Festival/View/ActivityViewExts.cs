using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Festival;

// Parts of festivals' views that follow whether the festival runs.

/// <summary>Switches something on while the festival runs.</summary>
public sealed class ActivateSwitcherViewExt : FestivalEntityViewExt
{
    [Authored] private SwitchableUiElementBase _switchable = null!;

    protected override void InitializeImpl() => this.Follow(Entity.ActivateExt.IsActive, _switchable.SwitchActivity);
}

/// <summary>Shows how much of the festival's longest time is left.</summary>
public sealed class ActiveFillTimerViewExt : FestivalEntityViewExt
{
    [Authored] private ProgressUiElementBase _progress = null!;

    protected override void InitializeImpl() => this.Follow(Entity.ActivateExt.ProgressRatio, _progress.ApplyProgress);
}

/// <summary>Writes how much time of the festival is left.</summary>
public sealed class ActiveTimerViewExt : FestivalEntityViewExt
{
    [Authored] private TimeVisualizeInfo _timerVisualize = new();
    [Authored] private TextUniversal _timer = null!;

    protected override void InitializeImpl()
    {
        this.Follow(
            Entity.ActivateExt.ActivityTimer, left => _timer.SetTime(left, _timerVisualize));
    }
}

/// <summary>Warns when the festival ends soon.</summary>
public sealed class FinishTimerViewExt : FestivalEntityViewExt
{
    /// <summary>The time before the festival's end at which the warning begins.</summary>
    [Authored] private TimeInfo _timeToLast;

    [Authored] private SwitchableUiElementBase? _lastTimerSwitcher;
    [Authored] private DynamicShowHideUiElementsSequence _lastTimerAnimation = new();

    public ChangeableValue<bool> IsLastTimer { get; } = new();

    protected override void CreateImpl() => _lastTimerAnimation.Create();

    protected override void InitializeImpl()
    {
        this.Hear(Entity.ActivateExt.ActivityTimer, RefreshLastTimer);
        this.Follow(Entity.ActivateExt.IsActive, RefreshLastTimer);
        this.Follow(IsLastTimer, Switch);
    }

    protected override void DisposeImpl() => _lastTimerAnimation.Close();

    private void RefreshLastTimer()
    {
        var activity = Entity.ActivateExt;
        IsLastTimer.Value = activity.IsActive.Value && activity.ActivityTimer.Value <= _timeToLast.Time;
        if (IsLastTimer.Value && activity.ActivityTimer.Value < TimeSpan.FromSeconds(1)) _lastTimerAnimation.ForceHide();
    }

    private void Switch(bool isLast)
    {
        _lastTimerSwitcher?.SwitchActivity(isLast);
        if (isLast) _lastTimerAnimation.Show();
        else _lastTimerAnimation.ForceHide();
    }
}

/// <summary>Shows something that comes and goes with the festival.</summary>
public sealed class ShowHideActivateViewExt : FestivalEntityViewExt
{
    [Authored] private DynamicShowHideUiElementsSequence _activateAnimation = new();

    /// <summary>Raised when the festival has ended and its view has gone.</summary>
    public event Action<FestivalEntityView>? OnHide;

    protected override void CreateImpl() => _activateAnimation.Create();

    protected override void InitializeImpl()
    {
        if (Entity.ActivateExt.IsActive.Value) _activateAnimation.ForceShow();
        this.Hear(Entity.ActivateExt.IsActive, isActive =>
        {
            if (isActive) _activateAnimation.Show();
            else _activateAnimation.Hide(() => OnHide?.Invoke(View));
        });
    }

    protected override void DisposeImpl() => _activateAnimation.Close();
}

/// <summary>Plays an animation when the festival's view appears.</summary>
public sealed class ShowAnimationEntityViewExt : FestivalEntityViewExt
{
    [Authored] private DynamicUiElementsSequence _sequence = null!;

    protected override void CreateImpl() => _sequence.Create();

    protected override void InitializeImpl() => _sequence.AnimateShow();

    protected override void DisposeImpl() => _sequence.Close();
}

/// <summary>Announces the festival, and closes the popup around it when the announcement is over.</summary>
public sealed class AnnoncerEntityViewExt : FestivalEntityViewExt
{
    [Authored] private DynamicShowHideUiElementsSequence _animation = new();

    protected override void CreateImpl() => _animation.Create();

    protected override void InitializeImpl()
    {
        var popup = View.CanvasVisual as PopupBase;
        _animation.Show(() => _animation.Hide(() => popup?.ClosePopup()));
    }

    protected override void DisposeImpl() => _animation.Close();
}
