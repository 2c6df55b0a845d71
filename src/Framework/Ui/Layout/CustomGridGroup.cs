namespace Farmstead.Ui;

/// <summary>
/// A grid that aligns its last line by itself: one child under three stands below the middle one. It can also keep all children
/// in one line.
/// </summary>
public sealed class CustomGridGroup : Grid
{
    /// <summary>A grid with a fixed number of columns or rows has as many of them as children.</summary>
    [Authored] private bool _isConstraintCountEqualsChildCount;

    public override void SetLayoutHorizontal() => SetCellsAlongAxis(0);

    // In this grid, a column's length depends on the height, and with it the number of columns.
    public override void SetLayoutVertical()
    {
        SetCellsAlongAxis(0);
        SetCellsAlongAxis(1);
    }

    protected override LayoutSize Measure(int axis)
    {
        if (_isConstraintCountEqualsChildCount && Constraint != GridConstraint.Flexible) ConstraintCount = Children.Length;
        return base.Measure(axis);
    }

    private void SetCellsAlongAxis(int axis)
    {
        var count = Children.Length;
        if (count == 0) return;
        var lineAxis = StartAxis == GridAxis.Horizontal ? 0 : 1;
        var perLine = Math.Min(CountCells(lineAxis), count);
        var lines = (count - 1) / perLine + 1;
        var inLastLine = count - (lines - 1) * perLine;
        var isMirrored = axis == 0
            ? StartCorner is GridCorner.UpperRight or GridCorner.LowerRight
            : StartCorner is GridCorner.LowerLeft or GridCorner.LowerRight;
        for (var i = 0; i < count; i++)
        {
            var line = i / perLine;
            var cells = axis != lineAxis ? lines : line == lines - 1 ? inLastLine : perLine;
            var cell = axis == lineAxis ? i % perLine : line;
            if (isMirrored) cell = cells - 1 - cell;
            var pitch = CellSize[axis] + Spacing[axis];
            Place(Children[i], axis, StartOf(axis, cells * pitch - Spacing[axis]) + cell * pitch, CellSize[axis]);
        }
    }
}
