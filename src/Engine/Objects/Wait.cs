namespace Farmstead.Engine;

/// <summary>
/// Something that a routine can yield to wait for: asked at the yield, then once a frame. A wait that is over does not suspend
/// the routine.
/// </summary>
public interface IWait
{
    bool IsOver { get; }
}

/// <summary>What every routine can wait for.</summary>
public static class Wait
{
    /// <summary>
    /// Until this frame was laid out and drawn. A routine that asks at that very moment waits for the next frame's.
    /// </summary>
    public static readonly object EndOfFrame = new EndOfFrameWait();

    /// <summary>Game seconds; at least until the next frame.</summary>
    public static object Seconds(float seconds) => new TimedWait(seconds, realTime: false);

    /// <summary>Seconds whatever the game's speed; at least until the next frame.</summary>
    public static object RealSeconds(float seconds) => new TimedWait(seconds, realTime: true);

    public static IWait Until(Func<bool> condition) => new ConditionWait(condition);

    private sealed class ConditionWait(Func<bool> condition) : IWait
    {
        public bool IsOver => condition();
    }
}

internal sealed class EndOfFrameWait;

/// <summary>Keeps no state, so that one object may be yielded again and again.</summary>
internal sealed class TimedWait(float seconds, bool realTime)
{
    /// <summary>
    /// The wait may end so many seconds early: frame times add up with tiny errors, which must not cost a whole frame.
    /// </summary>
    public const double Tolerance = 1e-5;

    public float Seconds { get; } = seconds;

    public double Now(FrameClock clock) => realTime ? clock.UnscaledTime : clock.Time;
}
