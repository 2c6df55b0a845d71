namespace Farmstead.Engine;

/// <summary>Something seen on a canvas: it fills its rectangle, and the pointer can meet it there.</summary>
[NeedsRectangle]
public abstract class Graphic : Drawable
{
    [Authored] private bool _isPointerTarget = true;
    [Authored] private Insets _hitInsets;

    /// <summary>False lets the pointer through to what lies beneath.</summary>
    public bool IsPointerTarget
    {
        get => _isPointerTarget;
        set => _isPointerTarget = value;
    }

    /// <summary>Makes the area that the pointer meets smaller than the rectangle, or larger where negative.</summary>
    public Insets HitInsets
    {
        get => _hitInsets;
        set => _hitInsets = value;
    }

    public override Area Bounds => Rectangle.Area;

    /// <summary>Whether the pointer meets this graphic at a point of its own space.</summary>
    public virtual bool IsHit(Vector2 point)
    {
        var area = Rectangle.Area;
        var target = Area.Between(
            area.Min + new Vector2(_hitInsets.Left, _hitInsets.Bottom),
            area.Max - new Vector2(_hitInsets.Right, _hitInsets.Top));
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
