namespace Farmstead.Economy;

/// <summary>How far a station is built and raised.</summary>
public enum StationState
{
    None = 0,

    /// <summary>The station is not built: only its plot is there.</summary>
    Foundation = 1,

    /// <summary>The station is built.</summary>
    Default = 2,

    /// <summary>The station cannot get any better.</summary>
    MaxLevel = 3,
}
