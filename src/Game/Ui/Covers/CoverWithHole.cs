namespace Farmstead.Ui;

/// <summary>Covers its rectangle with its colour, except where something is to be seen.</summary>
public sealed class CoverWithHole : Graphic
{
    /// <summary>Where the hole is, and how large.</summary>
    [Authored] private Rectangle _hole = null!;

    /// <summary>What it looks like: whatever this picture covers is left free.</summary>
    [Authored] private Sprite _shape = null!;

    protected override void Draw(Painter painter)
    {
        var area = _hole.Area;
        var lower = Rectangle.PointToLocal(_hole.PointToWorld(new Vector3(area.Min, 0)));
        var upper = Rectangle.PointToLocal(_hole.PointToWorld(new Vector3(area.Max, 0)));
        painter.FillAround(Rectangle.Area, _shape, Area.Between(new Vector2(lower.X, lower.Y), new Vector2(upper.X, upper.Y)), Color);
    }
}
