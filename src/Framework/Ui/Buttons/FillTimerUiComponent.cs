using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>A bar that runs empty as time passes, beside a text with the time that is left.</summary>
public sealed class FillTimerUiComponent : Component, IFollower
{
    [Authored] private Image? _fillImage;
    [Authored] private TextUniversal? _timerText;

    /// <summary>How the text writes the time that is left.</summary>
    [Authored] private TimeVisualizeInfo _timerInfo = new();

    private TimeSpan _eventDuration;

    public void Initialize(TimeSpan eventDuration, ChangeableValue<TimeSpan> timer)
    {
        Dispose();
        _eventDuration = eventDuration;
        this.Follow(timer, Apply);
    }

    public void Dispose() => this.StopFollowing();

    private void Apply(TimeSpan left)
    {
        _timerText?.SetTime(left, _timerInfo);
        if (_fillImage is not null) _fillImage.Amount = _eventDuration > TimeSpan.Zero ? (float)(left / _eventDuration) : 0;
    }
}
