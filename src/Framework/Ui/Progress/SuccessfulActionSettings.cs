namespace Farmstead.Ui;

/// <summary>How well an action was timed.</summary>
public enum SuccessfulActionType
{
    None = 0,
    Perfect = 1,
    Medium = 2,
    Bad = 3,
}

/// <summary>What it is worth to stop a running marker, by the place where the player stops it.</summary>
public sealed class SuccessfulActionSettings : ConfigAsset
{
    /// <summary>
    /// The stretches of the marker's way from one end to the other. The last one must reach as far as the marker.
    /// </summary>
    [Authored] private SuccessfulActionInfo[] _actions = [];

    /// <summary>The first stretch of the marker's way that reaches so far.</summary>
    public SuccessfulActionInfo? TypeForRatio(float ratio) => Array.Find(_actions, action => ratio <= action.MaxRatio);
}

/// <param name="MaxRatio">Where this part of the bar ends; the end belongs to it.</param>
/// <param name="ResultValue">What stopping in this part of the bar is worth.</param>
[Authored]
public sealed record SuccessfulActionInfo(SuccessfulActionType ActionType, float MaxRatio, float ResultValue);
