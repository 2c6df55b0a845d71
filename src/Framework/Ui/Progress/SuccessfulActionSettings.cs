namespace Farmstead.Ui;

/// <summary>How well the player has timed a press.</summary>
public enum SuccessfulActionType
{
    None = 0,
    Perfect = 1,
    Medium = 2,
    Bad = 3,
}

/// <summary>How good it is to stop a running marker, by the place where the player stops it.</summary>
public sealed class SuccessfulActionSettings : ConfigAsset
{
    /// <summary>
    /// The parts of the bar along which a marker runs until the player stops it. The last one must reach as far as the marker.
    /// </summary>
    [Authored] private SuccessfulActionInfo[] _actions = [];

    /// <summary>Finds the part of the bar in which the player has stopped the running marker.</summary>
    public SuccessfulActionInfo? TypeForRatio(float ratio) => Array.Find(_actions, action => ratio <= action.MaxRatio);
}

/// <param name="MaxRatio">Where this part of a bar ends on which the player stops an arrow; the end belongs to it.</param>
/// <param name="ResultValue">What it is worth to stop the arrow in this part of the bar.</param>
[Authored]
public sealed record SuccessfulActionInfo(SuccessfulActionType ActionType, float MaxRatio, float ResultValue);
