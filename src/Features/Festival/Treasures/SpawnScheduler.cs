namespace Farmstead.Festival;

/// <summary>Says when the next treasure hunt begins. All times are seconds since the festival has started.</summary>
public sealed class SpawnScheduler(SpawnSchedulerConfig config, Func<bool> canSpawn, Func<int> availableSpawnCount)
{
    private readonly List<AbsoluteSpawnWindow> _windows = [];

    /// <summary>When the next treasure hunt begins; none when no further one does.</summary>
    private float? _scheduledTime;

    public event Action? OnSpawnRequested;

    /// <summary>
    /// Lays out, over the time that is left of the festival, the spans of time in which treasure hunts can begin.
    /// </summary>
    public void Setup(float now, float duration)
    {
        _windows.Clear();
        _scheduledTime = null;
        for (var start = 0f; start < duration; start += config.SpawnCycleDuration)
        {
            var length = Math.Min(config.SpawnCycleDuration, duration - start);
            foreach (var window in config.SpawnWindows)
                if (window.SpawnRandomFrom < length)
                    _windows.Add(
                        new AbsoluteSpawnWindow(now + start + window.SpawnRandomFrom, now + start + window.SpawnRandomTo));
        }
        // When there are more spans of time for treasure hunts than hunts left, the latest spans are kept.
        _windows.RemoveRange(0, Math.Clamp(_windows.Count - Math.Max(0, availableSpawnCount()), 0, _windows.Count));
        TryScheduleNext(now, applyMinDelay: false);
    }

    /// <summary>
    /// Chooses a moment for the next treasure hunt, in the next window of time. A window that is reached too late is used up at
    /// once.
    /// </summary>
    public void TryScheduleNext(float now, bool applyMinDelay)
    {
        var earliest = applyMinDelay ? now + config.MinSpawnDelayAfterCollect : now;
        // A player who bought time during a treasure hunt has the next one already: it is not to be skipped when this one ends.
        if (_scheduledTime is { } time)
        {
            _scheduledTime = Math.Max(time, earliest);
            return;
        }
        var next = _windows.FindIndex(window => window.To >= now);
        if (next < 0) return;
        var window = _windows[next];
        _windows.RemoveAt(next);
        _scheduledTime = earliest < window.To ? Chance.Range(Math.Max(earliest, window.From), window.To) : earliest;
    }

    public void Tick(float now)
    {
        if (_scheduledTime is not { } time || now < time || !canSpawn()) return;
        _scheduledTime = null;
        OnSpawnRequested?.Invoke();
    }
}

/// <summary>A window of time in which a treasure hunt begins.</summary>
public readonly record struct AbsoluteSpawnWindow(float From, float To);
