namespace Farmstead.Engine;

/// <summary>Something seen on a canvas: it fills its rectangle, and the pointer can meet it there.</summary>
[NeedsRectangle]
public abstract class Graphic : Drawable
{
    /// <summary>Whether the graphic catches the pointer; if not, the pointer meets what lies beneath.</summary>
    [Authored] public bool IsPointerTarget { get; set; } = true;

    /// <summary>Makes the area that the pointer meets smaller than the graphic's rectangle, or larger where negative.</summary>
    [Authored] public Insets HitInsets { get; set; }

    /// <summary>The graphic goes on to both edges of the window, wherever that shows more than the screen.</summary>
    [Authored] public bool FillsWindow { get; set; }

    public override Area Bounds => Covered;

    /// <summary>
    /// The area that the graphic is drawn over: its rectangle, and what lies beside it where it fills the window.
    /// </summary>
    protected Area Covered
    {
        get
        {
            var area = Rectangle.Area;
            // One pixel more: a graphic at rest is moved onto whole pixels, which could bare the edge of the window.
            var beside = FillsWindow ? Screen.Beside + 1 / Screen.Scale : 0;
            return new Area(area.Min.X - beside, area.Min.Y, area.Width + 2 * beside, area.Height);
        }
    }

    /// <summary>Whether the pointer meets this graphic at a point of its own space.</summary>
    public virtual bool IsHit(Vector2 point)
    {
        var area = Covered;
        var target = Area.Between(
            area.Min + new Vector2(HitInsets.Left, HitInsets.Bottom),
            area.Max - new Vector2(HitInsets.Right, HitInsets.Top));
        // Pressing a button shrinks its picture, not the area that can be touched: else a click on the edge would be lost.
        return target.Contains(Vector2.Lerp(Rectangle.Area.Center, point, Transform.Emphasis));
    }
}

/// <summary>Decides at which points an object and everything below it can be touched: a clip, a group, a hole.</summary>
public interface IPointerFilter
{
    /// <summary>
    /// Whether this filter lets the pointer reach things of the interface at a point, which is given in the filter's own space.
    /// </summary>
    bool Accepts(Vector2 point);
}
