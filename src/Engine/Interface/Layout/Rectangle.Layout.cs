namespace Farmstead.Engine;

// What a row, column or grid needs to know of the rectangles in it.
public sealed partial class Rectangle
{
    private LayoutAxes _filledAxes;
    private Vector2 _marginBefore;
    private Vector2 _marginAfter;

    /// <summary>The component that places the children, if one does.</summary>
    internal LayoutGroup? Group { get; set; }

    internal LayoutAxes StaleAxes { get; set; }

    internal bool IsQueued { get; set; }

    /// <summary>
    /// Whether the rectangle was made to fill its parent along the axis, and the margins it keeps. A group replaces the
    /// anchors that say so; the wish is kept until somebody sets a size.
    /// </summary>
    internal bool Fills(int axis, out float before, out float after)
    {
        var flag = axis == 0 ? LayoutAxes.Width : LayoutAxes.Height;
        if (_anchorMin[axis] != _anchorMax[axis])
        {
            _filledAxes |= flag;
            _marginBefore[axis] = axis == 0 ? OffsetMin.X : -OffsetMax.Y;
            _marginAfter[axis] = axis == 0 ? -OffsetMax.X : OffsetMin.Y;
        }
        before = _marginBefore[axis];
        after = _marginAfter[axis];
        return (_filledAxes & flag) != 0;
    }

    /// <summary>Puts the rectangle at a distance from its parent's left or upper edge, in one step.</summary>
    internal void Place(int axis, float start, float size)
    {
        var edge = axis == 0 ? 0f : 1f;
        var offset = axis == 0 ? start + size * _pivot.X : -start - size * (1 - _pivot.Y);
        if (_anchorMin[axis] == edge && _anchorMax[axis] == edge && _offset[axis] == offset && _sizeDelta[axis] == size) return;
        _anchorMin[axis] = _anchorMax[axis] = edge;
        _offset[axis] = offset;
        _sizeDelta[axis] = size;
        Invalidate();
        Resize();
    }

    /// <summary>A size that is set by hand ends the wish to fill.</summary>
    private void KeepOwnSize(Vector2 sizeDelta)
    {
        if (sizeDelta.X != _sizeDelta.X) _filledAxes &= ~LayoutAxes.Width;
        if (sizeDelta.Y != _sizeDelta.Y) _filledAxes &= ~LayoutAxes.Height;
    }

    private void TellLayout(Vector2 oldSize)
    {
        if (Group is null && Parent is not Rectangle { Group: not null }) return;
        var changed = (oldSize.X != _size.X ? LayoutAxes.Width : 0) | (oldSize.Y != _size.Y ? LayoutAxes.Height : 0);
        Layout.SizeChanged(this, changed);
    }
}
