namespace Farmstead.Services;

/// <summary>The clock by which something runs.</summary>
public enum TimeUpdateType
{
    None = 0,

    /// <summary>The clock runs on game time, not on real time.</summary>
    Default = 1,

    /// <summary>The clock ticks with the engine's fixed step.</summary>
    Fixed = 2,

    /// <summary>The clock is real time, whatever the game's speed.</summary>
    Unscaled = 3,
}
