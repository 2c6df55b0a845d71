namespace Farmstead.Services;

/// <summary>Which clock something runs by.</summary>
public enum TimeUpdateType
{
    None = 0,

    /// <summary>Game time.</summary>
    Default = 1,

    /// <summary>The fixed step.</summary>
    Fixed = 2,

    /// <summary>Real time, whatever the game's speed.</summary>
    Unscaled = 3,
}
