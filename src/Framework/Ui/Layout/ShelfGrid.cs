namespace Farmstead.Ui;

/// <summary>
/// Fills its rectangle with lines of equal cells, as many as there are places. What does not fit makes all cells narrower, so
/// that nothing has to be scrolled.
/// </summary>
public sealed class ShelfGrid : LayoutGroup
{
    /// <summary>How many lines of cells lie on a shelf.</summary>
    [Authored] private int _lines = 2;

    /// <summary>How many cells a shelf's line has while that is enough.</summary>
    [Authored] private int _columns = 8;

    /// <summary>The room between two cells of a shelf.</summary>
    [Authored] private Vector2 _spacing;

    public override void SetLayoutHorizontal() => Set(0);

    public override void SetLayoutVertical() => Set(1);

    /// <summary>The shelf takes whatever room it gets.</summary>
    protected override LayoutSize Measure(int axis) => LayoutSize.None;

    private void Set(int axis)
    {
        var columns = Math.Max(_columns, (Children.Length + _lines - 1) / _lines);
        var pitch = (Rectangle.Size[axis] + _spacing[axis]) / (axis == 0 ? columns : _lines);
        for (var i = 0; i < Children.Length; i++)
            Place(Children[i], axis, (axis == 0 ? i % columns : i / columns) * pitch, pitch - _spacing[axis]);
    }
}
