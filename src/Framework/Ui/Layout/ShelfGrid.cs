using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Lays equal cells on a shelf that is as wide as its rectangle. They become a little narrower where all of them fit then;
/// otherwise they stay large, and one scrolls to further lines.
/// </summary>
public sealed class ShelfGrid : LayoutGroup
{
    /// <summary>How many lines of cells are seen on a shelf at once.</summary>
    [Authored] private int _lines = 2;

    /// <summary>How many cells a shelf's line has while that is enough, and how many at most.</summary>
    [Authored] private MinMaxInt _columns = new(8, 9);

    /// <summary>How high each cell on a shelf is.</summary>
    [Authored] private float _cellHeight;

    /// <summary>The room between two cells of a shelf.</summary>
    [Authored] private Vector2 _spacing;

    private int Columns
    {
        get
        {
            var columns = DivideUp(Children.Length, _lines);
            return columns > _columns.Max ? _columns.Min : Math.Max(columns, _columns.Min);
        }
    }

    public override void SetLayoutHorizontal()
    {
        var columns = Columns;
        var pitch = (Rectangle.Size.X + _spacing.X) / columns;
        for (var i = 0; i < Children.Length; i++) Place(Children[i], 0, i % columns * pitch, pitch - _spacing.X);
    }

    public override void SetLayoutVertical()
    {
        var columns = Columns;
        for (var i = 0; i < Children.Length; i++) Place(Children[i], 1, i / columns * (_cellHeight + _spacing.Y), _cellHeight);
    }

    protected override LayoutSize Measure(int axis)
    {
        if (axis == 0) return LayoutSize.None;
        var height = Math.Max(DivideUp(Children.Length, Columns), _lines) * (_cellHeight + _spacing.Y) - _spacing.Y;
        return new LayoutSize(height, height, 0);
    }

    private static int DivideUp(int count, int by) => (count + by - 1) / by;
}
