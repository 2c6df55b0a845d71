using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A bar that runs out, with the time that is left.</summary>
public sealed class FillTimerUiComponent : Component
{
    [Authored] private Image? _fillImage;
    [Authored] private TextUniversal? _timerText;

    /// <summary>How the time is written.</summary>
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    private TimeSpan _eventDuration;
    private ChangeableValue<TimeSpan>? _timer;

    public void Initialize(TimeSpan eventDuration, ChangeableValue<TimeSpan> timer)
    {
        Dispose();
        (_eventDuration, _timer) = (eventDuration, timer);
        timer.OnValueChangedEvent += Apply;
        Apply(timer.Value);
    }

    public void Dispose()
    {
        if (_timer is not null) _timer.OnValueChangedEvent -= Apply;
        _timer = null;
    }

    private void Apply(TimeSpan left)
    {
        _timerText?.SetText(TimeSpanUtils.TimeToString(left, _timerInfo), true);
        if (_fillImage is not null) _fillImage.Amount = _eventDuration > TimeSpan.Zero ? (float)(left / _eventDuration) : 0;
    }
}
