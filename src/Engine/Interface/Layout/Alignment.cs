namespace Farmstead.Engine;

/// <summary>Where something stands inside a larger rectangle.</summary>
public enum Alignment
{
    TopLeft,
    Top,
    TopRight,
    Left,
    Center,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}

public static class AlignmentExtensions
{
    /// <summary>
    /// The share of the free room that lies before the thing: on x to its left (axis 0), on y above it (axis 1).
    /// </summary>
    public static float ShareBefore(this Alignment alignment, int axis) =>
        (axis == 0 ? (int)alignment % 3 : (int)alignment / 3) * 0.5f;
}
