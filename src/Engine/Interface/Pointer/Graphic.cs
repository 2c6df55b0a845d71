namespace Farmstead.Engine;

/// <summary>Something seen on a canvas: it fills its rectangle, and the pointer can meet it there.</summary>
[NeedsRectangle]
public abstract class Graphic : Drawable
{
    /// <summary>False lets the pointer through to what lies beneath.</summary>
    [Authored] public bool IsPointerTarget { get; set; } = true;

    /// <summary>Makes the area that the pointer meets smaller than the rectangle, or larger where negative.</summary>
    [Authored] public Insets HitInsets { get; set; }

    public override Area Bounds => Rectangle.Area;

    /// <summary>Whether the pointer meets this graphic at a point of its own space.</summary>
    public virtual bool IsHit(Vector2 point)
    {
        var area = Rectangle.Area;
        var target = Area.Between(
            area.Min + new Vector2(HitInsets.Left, HitInsets.Bottom),
            area.Max - new Vector2(HitInsets.Right, HitInsets.Top));
        // Pressing shrinks what is seen, not what is touched: else a click on the edge would be lost.
        return target.Contains(point * Transform.Emphasis);
    }
}

/// <summary>Decides for its object and everything below it where the pointer may meet them: a clip, a group, a hole.</summary>
public interface IPointerFilter
{
    /// <summary>False lets the pointer through. The point is in the filter's own space.</summary>
    bool Accepts(Vector2 point);
}
