namespace Farmstead.Services;

/// <summary>The clock by which something runs.</summary>
public enum TimeUpdateType
{
    None = 0,

    /// <summary>Runs by game time.</summary>
    Default = 1,

    /// <summary>Runs at the engine's fixed step.</summary>
    Fixed = 2,

    /// <summary>Runs by real time, whatever the game's speed.</summary>
    Unscaled = 3,
}
