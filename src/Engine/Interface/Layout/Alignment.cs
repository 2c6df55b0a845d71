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
    /// How much of a rectangle's free room lies before the thing that is aligned in it, as a share: on x to its left (axis 0),
    /// on y above it (axis 1).
    /// </summary>
    public static float ShareBefore(this Alignment alignment, int axis) =>
        (axis == 0 ? (int)alignment % 3 : (int)alignment / 3) * 0.5f;
}
