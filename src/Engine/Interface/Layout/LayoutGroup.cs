using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>
/// A component that places the children of its object, one group on an object. Switched off, it leaves them where they are.
/// </summary>
[NeedsRectangle]
public abstract class LayoutGroup : Component, ILayoutElement, ILayoutController
{
    [Authored] private Insets _padding;
    [Authored] private Alignment _align = Alignment.TopLeft;
    private readonly List<Rectangle> _children = [];
    private LayoutSize _wantedWidth = LayoutSize.None;
    private LayoutSize _wantedHeight = LayoutSize.None;

    /// <summary>The room between the edges and the children.</summary>
    public Insets Padding
    {
        get => _padding;
        set => Change(ref _padding, value);
    }

    /// <summary>Where the children stand when they do not need all the room.</summary>
    public Alignment Align
    {
        get => _align;
        set => Change(ref _align, value);
    }

    /// <summary>The child that is being placed right now: its change of size asks for no further layout.</summary>
    internal Rectangle? Placing { get; private set; }

    /// <summary>The children that take part in the layout, in sibling order.</summary>
    protected ReadOnlySpan<Rectangle> Children => CollectionsMarshal.AsSpan(_children);

    public LayoutSize GetLayoutSize(int axis) => axis == 0 ? _wantedWidth : _wantedHeight;

    public void MeasureLayout(int axis)
    {
        if (axis == 0)
        {
            FindChildren();
            _wantedWidth = Measure(0);
        }
        else _wantedHeight = Measure(1);
    }

    /// <summary>Places the children from left to right. A derived class may replace this alone.</summary>
    public abstract void SetLayoutHorizontal();

    /// <summary>Places the children from top to bottom, after all widths are set.</summary>
    public abstract void SetLayoutVertical();

    protected internal override void OnEnabled()
    {
        Rectangle.Group = this;
        MarkDirty();
    }

    protected internal override void OnDisabled()
    {
        if (Rectangle.Group == this) Rectangle.Group = null;
        MarkDirty();
    }

    protected internal override void OnChildrenChanged() => MarkDirty();

    protected internal override void OnFormChanged() => MarkDirty();

    /// <summary>The size that the group wants along the axis.</summary>
    protected abstract LayoutSize Measure(int axis);

    protected float PaddingAlong(int axis) => axis == 0 ? _padding.Left + _padding.Right : _padding.Top + _padding.Bottom;

    protected float PaddingBefore(int axis) => axis == 0 ? _padding.Left : _padding.Top;

    /// <summary>Where a child of that size starts, padding and alignment counted in.</summary>
    protected float StartOf(int axis, float size) =>
        PaddingBefore(axis) + (Rectangle.Size[axis] - PaddingAlong(axis) - size) * _align.ShareBefore(axis);

    /// <summary>Places a child at a distance from the left edge (axis 0) or the upper one (axis 1).</summary>
    protected void Place(Rectangle child, int axis, float start, float size)
    {
        Placing = child;
        child.Place(axis, start, size);
        Placing = null;
    }

    /// <summary>Stores a setting; a new value marks the group for another layout.</summary>
    protected void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        if (IsRunning) MarkDirty();
    }

    protected void MarkDirty() => Layout.Mark(Rectangle);

    private void FindChildren()
    {
        _children.Clear();
        for (var i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i] is { Active: true, IsDestroyed: false, Rectangle: { } rectangle } child
                && child.Get<LayoutElement>() is not { IsFree: true, Enabled: true }) _children.Add(rectangle);
    }
}
