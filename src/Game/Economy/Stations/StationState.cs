namespace Farmstead.Economy;

/// <summary>How far a station is.</summary>
public enum StationState
{
    None = 0,

    /// <summary>Only its plot is there.</summary>
    Foundation = 1,

    /// <summary>It is built.</summary>
    Default = 2,

    /// <summary>It cannot get any better.</summary>
    MaxLevel = 3,
}
