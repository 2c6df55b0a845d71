using System.Diagnostics;

namespace Farmstead.Engine;

/// <summary>All time of the game: scaled, real, fixed, and the calendar.</summary>
public sealed class FrameClock
{
    /// <summary>
    /// The clock's settings at the start of a game. They are constants, so that a restart can always return to them.
    /// </summary>
    public const float DefaultScale = 1;

    public const float DefaultFixedDelta = 0.02f;

    public const float DefaultMaximumDelta = 1f / 3;

    private readonly TimeProvider _time;
    private readonly long _start;
    private double _fixedRest;

    internal FrameClock(TimeProvider time)
    {
        Context = new MainThreadContext(this);
        _time = time;
        _start = time.GetTimestamp();
    }

    /// <summary>How fast game time runs; a new value counts from the next frame.</summary>
    public float Scale { get; set; } = DefaultScale;

    public float FixedDelta { get; set; } = DefaultFixedDelta;

    /// <summary>The longest step that game time takes in one frame.</summary>
    public float MaximumDelta { get; set; } = DefaultMaximumDelta;

    /// <summary>Game seconds that this frame takes; inside a fixed step those of the fixed step.</summary>
    public float Delta => InFixedStep ? FixedDelta : FrameDelta;

    /// <summary>Game seconds since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Real seconds that this frame takes, neither scaled nor capped.</summary>
    public float UnscaledDelta { get; private set; }

    /// <summary>Real seconds of all frames, without pauses.</summary>
    public double UnscaledTime { get; private set; }

    public double FixedTime { get; private set; }

    public int Frame { get; private set; }

    /// <summary>
    /// Real seconds since the start of the game, read live: the time moves within a frame and through pauses.
    /// </summary>
    public double RealTime => _time.GetElapsedTime(_start).TotalSeconds;

    /// <summary>The machine's local date and time.</summary>
    public DateTime Now => _time.GetLocalNow().DateTime;

    public DateTime UtcNow => _time.GetUtcNow().UtcDateTime;

    /// <summary>The moment in universal time at which the machine's clock shows a local time.</summary>
    public DateTime ToUniversal(DateTime local) =>
        DateTime.SpecifyKind(local - _time.LocalTimeZone.GetUtcOffset(local), DateTimeKind.Utc);

    public bool InFixedStep { get; private set; }

    internal float FrameDelta { get; private set; }

    internal MainThreadContext Context { get; }

    /// <summary>Lets a task wait for the next frame's task step; also while game time stands still.</summary>
    public NextFrameAwaiter NextFrame() => new(this);

    /// <summary>Lets a task wait for a stretch of real time, whatever the speed of game time.</summary>
    public Task Delay(TimeSpan duration, CancellationToken cancellation = default) => Task.Delay(duration, _time, cancellation);

    public Task Delay(int milliseconds, CancellationToken cancellation = default) =>
        Delay(TimeSpan.FromMilliseconds(milliseconds), cancellation);

    internal void BeginFrame(double delta)
    {
        Frame++;
        UnscaledDelta = (float)delta;
        UnscaledTime += delta;
        FrameDelta = Math.Min((float)delta * Scale, MaximumDelta);
        Time += FrameDelta;
        _fixedRest += FrameDelta;
    }

    /// <summary>Begins a fixed step of game time; false when the frame needs no further one.</summary>
    internal bool TakeFixedStep()
    {
        Debug.Assert(FixedDelta > 0);
        InFixedStep = Scale > 0 && _fixedRest >= FixedDelta;
        if (!InFixedStep) return false;
        _fixedRest -= FixedDelta;
        FixedTime += FixedDelta;
        return true;
    }
}
