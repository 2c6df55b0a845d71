namespace Farmstead.Ui;

/// <summary>
/// Covers its rectangle with its colour, except where something is to be seen: there the pointer reaches what lies beneath.
/// </summary>
public sealed class CoverWithHole : Graphic
{
    /// <summary>The share of the hole that the pointer goes through. At its edge one sees neighbours.</summary>
    private const float Open = 0.7f;

    /// <summary>Where the hole is, and how large.</summary>
    [Authored] private Rectangle _hole = null!;

    /// <summary>What it looks like: whatever this picture covers is left free.</summary>
    [Authored] private Sprite _shape = null!;

    public Sprite Shape
    {
        get => _shape;
        set => _shape = value;
    }

    /// <summary>The hole in its own space.</summary>
    private Area Hole
    {
        get
        {
            var area = _hole.Area;
            var lower = Rectangle.PointToLocal(_hole.PointToWorld(new Vector3(area.Min, 0)));
            var upper = Rectangle.PointToLocal(_hole.PointToWorld(new Vector3(area.Max, 0)));
            return Area.Between(new Vector2(lower.X, lower.Y), new Vector2(upper.X, upper.Y));
        }
    }

    public override bool IsHit(Vector2 point)
    {
        if (!base.IsHit(point)) return false;
        var fromMiddle = Vector2.Abs(point - Hole.Center) / (Hole.Size / 2);
        return Math.Max(fromMiddle.X, fromMiddle.Y) > Open;
    }

    protected override void Draw(Painter painter) => painter.FillAround(Rectangle.Area, _shape, Hole, Color);
}
