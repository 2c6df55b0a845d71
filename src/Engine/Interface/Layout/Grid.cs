namespace Farmstead.Engine;

public enum GridCorner
{
    UpperLeft,
    UpperRight,
    LowerLeft,
    LowerRight,
}

public enum GridAxis
{
    Horizontal,
    Vertical,
}

public enum GridConstraint
{
    /// <summary>Each line of the grid takes as many children as fit.</summary>
    Flexible,
    FixedColumnCount,
    FixedRowCount,
}

/// <summary>Lays out the elements below it in cells of one size, line after line.</summary>
public class Grid : LayoutGroup
{
    /// <summary>Cells that exactly fill a line of the grid must not miss a place by a rounding error.</summary>
    private const float Tolerance = 0.001f;

    [Authored(Least = 1)] private Vector2 _cellSize = new(100);
    [Authored] private Vector2 _spacing;
    [Authored] private GridCorner _startCorner;
    [Authored] private GridAxis _startAxis;
    [Authored] private GridConstraint _constraint;
    [Authored] private int _constraintCount = 2;
    [Authored] private bool _centersLastLine;
    [Authored] private bool _reversed;
    [Authored] private int _linesAtOnce;

    /// <summary>Shows the cells of a grid smaller when their lines need more than its height.</summary>
    [Authored] private bool _shrinks;

    /// <summary>How large a cell is shown: 1 in a grid that has room for all.</summary>
    private float _scale = 1;

    public Vector2 CellSize
    {
        get => _cellSize;
        set => Change(ref _cellSize, value);
    }

    /// <summary>The room between two columns and between two rows of a grid.</summary>
    public Vector2 Spacing
    {
        get => _spacing;
        set => Change(ref _spacing, value);
    }

    /// <summary>The corner of the grid where the first child stands.</summary>
    public GridCorner StartCorner
    {
        get => _startCorner;
        set => Change(ref _startCorner, value);
    }

    /// <summary>Whether a line of the grid is a row or a column.</summary>
    public GridAxis StartAxis
    {
        get => _startAxis;
        set => Change(ref _startAxis, value);
    }

    public GridConstraint Constraint
    {
        get => _constraint;
        set => Change(ref _constraint, value);
    }

    /// <summary>How many columns or rows a fixed grid has once it is full; at least 1.</summary>
    public int ConstraintCount
    {
        get => Math.Max(_constraintCount, 1);
        set => Change(ref _constraintCount, Math.Max(value, 1));
    }

    /// <summary>Whether a last line that is not full stands in the middle of the grid.</summary>
    public bool CentersLastLine
    {
        get => _centersLastLine;
        set => Change(ref _centersLastLine, value);
    }

    /// <summary>Whether a grid shows its children in reverse, the last one first.</summary>
    public bool Reversed
    {
        get => _reversed;
        set => Change(ref _reversed, value);
    }

    /// <summary>
    /// How many lines of a grid are seen at once: these are filled across the lines, the first places of all lines first, and those
    /// after them likewise. When a child leaves, most others then stay in their column. 0 fills line after line.
    /// </summary>
    public int LinesAtOnce
    {
        get => _linesAtOnce;
        set => Change(ref _linesAtOnce, value);
    }

    public override void SetLayoutHorizontal()
    {
        if (_shrinks) Shrink();
        Set(0);
    }

    // The length of a grid's columns depends on its height, and with it the number of columns.
    public override void SetLayoutVertical()
    {
        Set(0);
        Set(1);
    }

    protected override LayoutSize Measure(int axis)
    {
        var count = Children.Length;
        int least, wanted;
        if (_constraint == (axis == 0 ? GridConstraint.FixedColumnCount : GridConstraint.FixedRowCount))
            least = wanted = Math.Clamp(count, 1, ConstraintCount);
        else if (_constraint != GridConstraint.Flexible) least = wanted = DivideUp(count, ConstraintCount);
        else if (axis == 1) least = wanted = DivideUp(count, CountFitting(0));
        else (least, wanted) = (1, (int)MathF.Ceiling(MathF.Sqrt(count)));
        return new LayoutSize(PaddingAlong(axis) + Length(axis, least), PaddingAlong(axis) + Length(axis, wanted), 0);
    }

    /// <summary>How many columns (axis 0) or rows (axis 1) the grid has room for, or is told to have.</summary>
    protected int CountCells(int axis)
    {
        if (_constraint == GridConstraint.Flexible) return CountFitting(axis);
        var isFixed = _constraint == (axis == 0 ? GridConstraint.FixedColumnCount : GridConstraint.FixedRowCount);
        return isFixed ? ConstraintCount : DivideUp(Children.Length, ConstraintCount);
    }

    private static int DivideUp(int count, int by) => Math.Max((count + by - 1) / by, 1);

    private int CountFitting(int axis)
    {
        var pitch = _cellSize[axis] + _spacing[axis];
        if (pitch <= 0) return int.MaxValue;
        return Math.Max((int)((Rectangle.Size[axis] / _scale - PaddingAlong(axis) + _spacing[axis] + Tolerance) / pitch), 1);
    }

    /// <summary>Where a child would stand that is counted line after line.</summary>
    private int FindPlaceAcross(int child, int perLine)
    {
        var first = child - child % (_linesAtOnce * perLine);
        var lines = Math.Min(_linesAtOnce, DivideUp(Children.Length - first, perLine));
        return first + (child - first) % lines * perLine + (child - first) / lines;
    }

    private void Shrink()
    {
        const float Step = 0.05f;
        const float Least = 0.3f;
        _scale = 1;
        while (_scale > Least
            && PaddingAlong(1) + Length(1, DivideUp(Children.Length, CountCells(0))) > Rectangle.Size.Y / _scale + Tolerance)
            _scale -= Step;
        Rectangle.UnitSize = _scale;
    }

    private float Length(int axis, int cells) => cells * _cellSize[axis] + (cells - 1) * _spacing[axis];

    private void Set(int axis)
    {
        var count = Children.Length;
        if (count == 0) return;
        var lineAxis = _startAxis == GridAxis.Horizontal ? 0 : 1;
        var perLine = CountCells(lineAxis);
        var used = axis == lineAxis ? Math.Min(perLine, count) : Math.Min(CountCells(axis), (count - 1) / perLine + 1);
        var mirrored = axis == 0
            ? _startCorner is GridCorner.UpperRight or GridCorner.LowerRight
            : _startCorner >= GridCorner.LowerLeft;
        // Smaller cells have more room, to both sides of the point around which all are drawn smaller.
        var pivot = axis == 0 ? Rectangle.Pivot.X : 1 - Rectangle.Pivot.Y;
        var start = StartOf(axis, Length(axis, used))
            + (Rectangle.Size[axis] / _scale - Rectangle.Size[axis]) * (Align.ShareBefore(axis) - pivot);
        var last = count - (count - 1) % perLine - 1;
        var inset = _centersLastLine && axis == lineAxis ? (used - (count - last)) / 2f : 0;
        for (var i = 0; i < count; i++)
        {
            var place = _linesAtOnce > 0 ? FindPlaceAcross(i, perLine) : i;
            var cell = axis == lineAxis ? place % perLine + (place >= last ? inset : 0) : place / perLine;
            if (mirrored) cell = used - 1 - cell;
            Place(Children[_reversed ? count - 1 - i : i], axis, start + cell * (_cellSize[axis] + _spacing[axis]), _cellSize[axis]);
        }
    }
}
