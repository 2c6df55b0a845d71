namespace Farmstead.Engine;

/// <summary>
/// A calendar that stands still until it is told to move: for games that run faster than the wall clock, and for tests of
/// midnight. Give it to the host's settings and move it on before each step. Local time is that of the start.
/// </summary>
public sealed class SteppedTime(DateTimeOffset start) : TimeProvider
{
    private readonly Lock _lock = new();
    private readonly List<Timer> _timers = [];
    private TimeSpan _passed;

    public override TimeZoneInfo LocalTimeZone { get; } = TimeZoneInfo.CreateCustomTimeZone("start", start.Offset, null, null);

    public override long TimestampFrequency => TimeSpan.TicksPerSecond;

    public override DateTimeOffset GetUtcNow() => start.ToUniversalTime() + _passed;

    public override long GetTimestamp() => _passed.Ticks;

    /// <summary>
    /// Lets time pass on a calendar that stands still by itself. Timers that fall due go off in their order, each at its own
    /// moment.
    /// </summary>
    public void Advance(TimeSpan duration)
    {
        var end = _passed + duration;
        // Code that waits for a timer must go on later, in the frame's own step for that, and not within this call.
        var context = SynchronizationContext.Current;
        SynchronizationContext.SetSynchronizationContext(null);
        while (TakeDue(end) is { } timer) timer.Call();
        SynchronizationContext.SetSynchronizationContext(context);
        _passed = end;
    }

    public override ITimer CreateTimer(TimerCallback callback, object? state, TimeSpan dueTime, TimeSpan period)
    {
        var timer = new Timer(this, () => callback(state));
        timer.Change(dueTime, period);
        return timer;
    }

    private Timer? TakeDue(TimeSpan end)
    {
        lock (_lock)
        {
            var next = _timers.MinBy(static t => t.Due);
            if (next is null || next.Due > end) return null;
            _passed = next.Due > _passed ? next.Due : _passed;
            if (next.Period > TimeSpan.Zero) next.Due += next.Period;
            else _timers.Remove(next);
            return next;
        }
    }

    private sealed class Timer(SteppedTime time, Action call) : ITimer
    {
        public TimeSpan Due { get; set; }

        public TimeSpan Period { get; private set; }

        public void Call() => call();

        public bool Change(TimeSpan dueTime, TimeSpan period)
        {
            lock (time._lock)
            {
                time._timers.Remove(this);
                if (dueTime < TimeSpan.Zero) return true;
                (Due, Period) = (time._passed + dueTime, period);
                time._timers.Add(this);
            }
            return true;
        }

        public void Dispose() => Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);

        public ValueTask DisposeAsync()
        {
            Dispose();
            return ValueTask.CompletedTask;
        }
    }
}
