namespace Farmstead.Engine;

/// <summary>
/// Takes the drawing calls of one frame and writes quads. Sizes are in the drawable's own space: the painter knows the way
/// from there to the window, the clip and the opacity that groups above it ask for.
/// </summary>
public sealed class Painter
{
    /// <summary>From the drawable's own space to window pixels.</summary>
    public Matrix3x2 ToPixels { get; internal set; }

    /// <summary>Draws a picture with its pivot at 0,0 of <paramref name="place"/>, at its own size.</summary>
    public void Picture(Sprite sprite, in Matrix3x2 place, Color color) => throw new NotImplementedException();

    /// <summary>Stretches a picture over an area; its slice borders keep their size.</summary>
    public void Picture(Sprite sprite, Area area, Color color) => throw new NotImplementedException();
}
