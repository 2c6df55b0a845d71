using Farmstead.Services;

namespace Farmstead.Festival;

/// <summary>
/// Waits by the game's clock, so that time in which the game does not run counts as well, and calls back once at the end.
/// </summary>
internal sealed class ClockCountdown
{
    private readonly CommonDateManager _dates = CommonDateManager.Instance;
    private TimeSpan _length;
    private DateTime _end;
    private Action? _finished;

    /// <summary>Begins to count the seconds of the countdown anew, whatever was left.</summary>
    public void Start(float seconds, Action finished)
    {
        _length = TimeSpan.FromSeconds(seconds);
        (_end, _finished) = (_dates.Now + _length, finished);
    }

    public void Stop() => _finished = null;

    /// <summary>Asks the clock whether the countdown is over. To be called in each frame.</summary>
    public void Update()
    {
        if (_finished is not { } finished) return;
        _end = _dates.LimitWait(_end, _length);
        if (_end > _dates.Now) return;
        _finished = null;
        finished();
    }
}
