namespace Farmstead.Services;

/// <summary>Which clock a timer or the like runs by, such as that of the game or that of real time.</summary>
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
