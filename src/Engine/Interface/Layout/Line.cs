namespace Farmstead.Engine;

/// <summary>
/// Lays out children one after the other. Each keeps its own size, or that of its <see cref="LayoutElement"/>. A child that
/// fills its parent is as long as its content: a text, a row; without content it takes its share of the room that the others
/// leave.
/// </summary>
public abstract class Line : LayoutGroup
{
    [Authored(Signed = true)] private float _spacing;
    [Authored] private bool _reversed;
    [Authored] private bool _expandWidth;
    [Authored] private bool _expandHeight;
    [Authored] private bool _controlWidth;
    [Authored] private bool _controlHeight;
    [Authored] private bool _shrinks;
    private float _totalMin;
    private float _totalPreferred;
    private float _totalFlexible;

    /// <summary>The room between two neighbours.</summary>
    public float Spacing
    {
        get => _spacing;
        set => Change(ref _spacing, value);
    }

    /// <summary>Whether a layout row shows its children in reverse, the last one first.</summary>
    public bool Reversed
    {
        get => _reversed;
        set => Change(ref _reversed, value);
    }

    /// <summary>Spreads the children over the whole width, whether or not they grow themselves.</summary>
    public bool ExpandWidth
    {
        get => _expandWidth;
        set => Change(ref _expandWidth, value);
    }

    /// <summary>Spreads the children over the whole height, whether or not they grow themselves.</summary>
    public bool ExpandHeight
    {
        get => _expandHeight;
        set => Change(ref _expandHeight, value);
    }

    /// <summary>Gives the children of a layout group the width that their content wants, in place of their own.</summary>
    public bool ControlWidth
    {
        get => _controlWidth;
        set => Change(ref _controlWidth, value);
    }

    /// <summary>
    /// Whether a row or column gives its children the height that their content wants, in place of their own.
    /// </summary>
    public bool ControlHeight
    {
        get => _controlHeight;
        set => Change(ref _controlHeight, value);
    }

    /// <summary>Shows all children smaller when they need more than the room, for lists that may get long.</summary>
    public bool Shrinks
    {
        get => _shrinks;
        set => Change(ref _shrinks, value);
    }

    /// <summary>The axis along which a row or column places its elements: 0 is x, 1 is y.</summary>
    protected abstract int MainAxis { get; }

    public override void SetLayoutHorizontal() => Set(0);

    public override void SetLayoutVertical() => Set(1);

    /// <summary>
    /// Another group may place the same children when the window changes its shape, and shows them in full size.
    /// </summary>
    protected internal override void OnDisabled()
    {
        base.OnDisabled();
        if (_shrinks) Rectangle.UnitSize = 1;
    }

    protected override LayoutSize Measure(int axis)
    {
        float min = 0, preferred = 0, flexible = 0;
        foreach (var child in Children)
        {
            var cell = Cell.Of(child, axis, this);
            if (axis == MainAxis)
            {
                min += cell.Size.Min;
                preferred += cell.Size.Preferred;
                flexible += cell.Size.Flexible;
            }
            else
            {
                min = Math.Max(min, cell.Size.Min);
                preferred = Math.Max(preferred, cell.Size.Preferred);
                flexible = Math.Max(flexible, cell.Size.Flexible);
            }
        }
        var around = PaddingAlong(axis) + (axis == MainAxis ? _spacing * Math.Max(Children.Length - 1, 0) : 0);
        if (axis == MainAxis) (_totalMin, _totalPreferred, _totalFlexible) = (min + around, preferred + around, flexible);
        return new LayoutSize(min + around, preferred + around, flexible);
    }

    private void Set(int axis)
    {
        if (axis == MainAxis) SetInARow(axis);
        else SetSideBySide(axis);
    }

    private void SetSideBySide(int axis)
    {
        var room = Rectangle.Size[axis] - PaddingAlong(axis);
        foreach (var child in Children)
        {
            var cell = Cell.Of(child, axis, this);
            var most = cell.Size.Flexible > 0 || child.Fills(axis, out _, out _) ? room : cell.Size.Preferred;
            var size = Math.Max(Math.Min(room, most), cell.Size.Min);
            cell.Place(axis, StartOf(axis, size), size, this);
        }
    }

    private void SetInARow(int axis)
    {
        var room = Rectangle.Size[axis];
        var surplus = room - _totalPreferred;
        var perShare = surplus > 0 && _totalFlexible > 0 ? surplus / _totalFlexible : 0;
        // Short of room, all children shrink by the same part of what they can spare.
        var spare = _totalPreferred - _totalMin;
        var kept = surplus < 0 && spare > 0 ? Math.Clamp((room - _totalMin) / spare, 0, 1) : 1;

        var start = perShare > 0 || surplus <= 0 ? PaddingBefore(axis) : StartOf(axis, _totalPreferred - PaddingAlong(axis));
        if (_shrinks) start += Shrink(axis, room);
        for (var i = 0; i < Children.Length; i++)
        {
            var cell = Cell.Of(Children[_reversed ? Children.Length - 1 - i : i], axis, this);
            var size = float.Lerp(cell.Size.Min, cell.Size.Preferred, kept) + cell.Size.Flexible * perShare;
            cell.Place(axis, start, size, this);
            start += size + _spacing;
        }
    }

    /// <summary>
    /// Shrinks a row or column that is too long, and answers where its children start so that they then fill the room.
    /// </summary>
    private float Shrink(int axis, float room)
    {
        var excess = Math.Max(_totalMin - room, 0);
        Rectangle.UnitSize = excess > 0 ? room / _totalMin : 1;
        return -excess * (axis == 0 ? Rectangle.Pivot.X : 1 - Rectangle.Pivot.Y);
    }

    /// <summary>A child's place: how much room it may take, and how much of that the child itself covers.</summary>
    private readonly record struct Cell(Rectangle Child, LayoutSize Size, float OwnSize, float Before, float After)
    {
        /// <summary>Marks a child that takes all the room of its place in the row or column.</summary>
        private const float All = -1;

        public static Cell Of(Rectangle child, int axis, Line line)
        {
            var controls = axis == 0 ? line._controlWidth : line._controlHeight;
            var expands = axis == 0 ? line._expandWidth : line._expandHeight;
            var fills = child.Fills(axis, out var before, out var after);
            var cell = SizesItself(child, axis, out var own) ? Fixed(child, own)
                : fills && (axis != line.MainAxis || !controls) ? Filling(child, axis, before, after)
                : controls || child.Object.Get<LayoutElement>() is { IsRunning: true } ? Wanting(child, axis)
                : Fixed(child, child.Size[axis]);
            return expands && cell.Size.Flexible < 1 ? cell with { Size = cell.Size with { Flexible = 1 } } : cell;
        }

        public void Place(int axis, float start, float size, Line line)
        {
            if (OwnSize == All) line.Place(Child, axis, start + Before, size - Before - After);
            else line.Place(Child, axis, start + (size - OwnSize) * line.Align.ShareBefore(axis), OwnSize);
        }

        private static Cell Fixed(Rectangle child, float size) => new(child, new LayoutSize(size, size, 0), size, 0, 0);

        private static Cell Filling(Rectangle child, int axis, float before, float after)
        {
            var content = LayoutSize.Ask(child.Object, axis, leastPriority: 0);
            var min = Math.Max(content.Min, 0);
            var preferred = Math.Max(content.Preferred, min);
            var flexible = content.HasOpinion ? Math.Max(content.Flexible, 0) : 1;
            return new Cell(
                child, new LayoutSize(min + before + after, preferred + before + after, flexible), All, before, after);
        }

        private static Cell Wanting(Rectangle child, int axis) => LayoutSize.Ask(child.Object, axis).HasOpinion
            ? new Cell(child, LayoutSize.Of(child, axis), All, 0, 0)
            : Fixed(child, child.Size[axis]);

        private static bool SizesItself(Rectangle child, int axis, out float size)
        {
            size = -1;
            var components = child.Object.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is ISelfSizing fitter && components[i].IsRunning)
                    size = Math.Max(size, fitter.GetOwnSize(axis));
            return size >= 0;
        }
    }
}

/// <summary>Lays out children side by side, from left to right.</summary>
public class Row : Line
{
    protected override int MainAxis => 0;
}

/// <summary>Lays out children below each other, from the top down.</summary>
public class Column : Line
{
    protected override int MainAxis => 1;
}
