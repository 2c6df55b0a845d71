using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>Tells the time by the clock that a component was set to: game time, fixed steps or real time.</summary>
public static class TimeUtils
{
    public static float DeltaTime(TimeUpdateType type) => type switch
    {
        TimeUpdateType.Default => Clock.Delta,
        TimeUpdateType.Fixed => Clock.FixedDelta,
        TimeUpdateType.Unscaled => Clock.UnscaledDelta,
        _ => 0,
    };

    public static double CurrentTime(TimeUpdateType type) => type switch
    {
        TimeUpdateType.Default => Clock.Time,
        TimeUpdateType.Fixed => Clock.FixedTime,
        TimeUpdateType.Unscaled => Clock.UnscaledTime,
        _ => Clock.RealTime,
    };
}
