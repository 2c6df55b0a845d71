namespace Farmstead.Engine;

/// <summary>Shows what is below its object only inside the object's own rectangle, and takes the pointer only there.</summary>
[NeedsRectangle]
public sealed class Clip : Component, IPointerFilter
{
    /// <summary>The next clipping rectangle above this one, as the drawing order found it.</summary>
    internal Clip? Above { get; set; }

    internal bool InLevel { get; set; }

    /// <summary>
    /// The area that the clipping rectangle leaves to draw in, in window pixels, for the frame that is being drawn.
    /// </summary>
    internal Area PixelArea { get; set; }

    public bool Accepts(Vector2 point) => Rectangle.Area.Contains(point);
}
