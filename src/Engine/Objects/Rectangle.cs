namespace Farmstead.Engine;

/// <summary>
/// The transform of an object on a canvas: a size, and a place that hangs on its parent's rectangle by anchors.
/// </summary>
public sealed class Rectangle : Transform
{
    private Vector2 _anchorMin = new(0.5f);
    private Vector2 _anchorMax = new(0.5f);
    private Vector2 _pivot = new(0.5f);
    private Vector2 _offset;
    private Vector2 _sizeDelta;
    private Vector2 _size;
    private float _depth;

    private LayoutAxes _filledAxes;
    private Vector2 _marginBefore;
    private Vector2 _marginAfter;

    /// <summary>The lower left anchor as a share of the parent's rectangle.</summary>
    public Vector2 AnchorMin
    {
        get => _anchorMin;
        set => Change(ref _anchorMin, value);
    }

    /// <summary>The upper right anchor as a share of the parent's rectangle.</summary>
    public Vector2 AnchorMax
    {
        get => _anchorMax;
        set => Change(ref _anchorMax, value);
    }

    /// <summary>The point that position, rotation and scale go by, as a share of the size.</summary>
    public Vector2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>The way from the anchors' reference point to the pivot.</summary>
    public Vector2 AnchoredPosition
    {
        get => _offset;
        set => Change(ref _offset, value);
    }

    /// <summary>How much larger the rectangle is than the distance of its anchors.</summary>
    public Vector2 SizeDelta
    {
        get => _sizeDelta;
        set
        {
            KeepOwnSize(value);
            Change(ref _sizeDelta, value);
        }
    }

    /// <summary>The lower left corner, seen from the lower left anchor.</summary>
    public Vector2 OffsetMin
    {
        get => _offset - _sizeDelta * _pivot;
        set
        {
            var moved = value - OffsetMin;
            Stretch(-moved, moved * (Vector2.One - _pivot));
        }
    }

    /// <summary>The upper right corner, seen from the upper right anchor.</summary>
    public Vector2 OffsetMax
    {
        get => _offset + _sizeDelta * (Vector2.One - _pivot);
        set
        {
            var moved = value - OffsetMax;
            Stretch(moved, moved * _pivot);
        }
    }

    public Vector2 Size => _size;

    /// <summary>What the rectangle covers in its own units, with the pivot at 0,0.</summary>
    public Area Area => new(-_size * _pivot, _size);

    public override Vector3 LocalPosition
    {
        get => new(Reference + _offset, _depth);
        set
        {
            _depth = value.Z;
            Change(ref _offset, new Vector2(value.X, value.Y) - Reference);
            Invalidate();
        }
    }

    private protected override Vector2 Middle => Area.Center;

    /// <summary>The layout that places the rectangle's children, if there is one.</summary>
    internal LayoutGroup? Group { get; set; }

    internal LayoutAxes StaleAxes { get; set; }

    internal bool IsQueued { get; set; }

    /// <summary>The point of the parent that the pivot is measured from.</summary>
    private Vector2 Reference => Parent is Rectangle parent
        ? parent.Area.Min + parent._size * (_anchorMin + (_anchorMax - _anchorMin) * _pivot)
        : Vector2.Zero;

    /// <summary>Sets the rectangle's size along one axis (0 x, 1 y); the anchors stay as they are.</summary>
    public void SetSize(int axis, float size)
    {
        var parent = Parent is Rectangle above ? above._size : Vector2.Zero;
        var delta = _sizeDelta;
        delta[axis] = size - parent[axis] * (_anchorMax[axis] - _anchorMin[axis]);
        SizeDelta = delta;
    }

    public void SetSize(Vector2 size)
    {
        SetSize(0, size.X);
        SetSize(1, size.Y);
    }

    /// <summary>
    /// The point of the rectangle's own space that is seen at a point of the screen, through a camera of the level, or as part of
    /// the interface.
    /// </summary>
    public Vector2 PointFromScreen(Vector2 screenPoint, Camera? camera = null)
    {
        var world = camera?.ScreenToWorld(screenPoint) ?? screenPoint;
        var own = PointToLocal(new Vector3(world, Position.Z));
        return new Vector2(own.X, own.Y);
    }

    /// <summary>Lower left, upper left, upper right, lower right, in the level.</summary>
    public void GetWorldCorners(Span<Vector3> corners)
    {
        var area = Area;
        corners[0] = PointToWorld(new Vector3(area.Min, 0));
        corners[1] = PointToWorld(new Vector3(area.Min.X, area.Max.Y, 0));
        corners[2] = PointToWorld(new Vector3(area.Max, 0));
        corners[3] = PointToWorld(new Vector3(area.Max.X, area.Min.Y, 0));
    }

    internal override void CopyPlaceFrom(Transform source)
    {
        base.CopyPlaceFrom(source);
        var rectangle = (Rectangle)source;
        _anchorMin = rectangle._anchorMin;
        _anchorMax = rectangle._anchorMax;
        _pivot = rectangle._pivot;
        _offset = rectangle._offset;
        _sizeDelta = rectangle._sizeDelta;
        _depth = rectangle._depth;
        _size = rectangle._size;
        (_filledAxes, _marginBefore, _marginAfter) = (rectangle._filledAxes, rectangle._marginBefore, rectangle._marginAfter);
    }

    internal override void ParentChanged() => ParentResized();

    internal override void ParentResized()
    {
        Invalidate();
        Resize();
    }

    /// <summary>
    /// Whether the rectangle was made to fill its parent along the axis, and the margins it keeps. A layout group replaces the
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

    private void Change(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        Invalidate();
        Resize();
    }

    private void Stretch(Vector2 growth, Vector2 shift)
    {
        _sizeDelta += growth;
        _offset += shift;
        Invalidate();
        Resize();
    }

    private void Resize()
    {
        var parent = Parent is Rectangle above ? above._size : Vector2.Zero;
        var size = parent * (_anchorMax - _anchorMin) + _sizeDelta;
        if (size == _size) return;
        var old = _size;
        _size = size;
        var children = Object.Children;
        for (var i = 0; i < children.Count; i++) children[i].Transform.ParentResized();
        TellLayout(old);
        Lifecycle.SizeChanged(Object);
    }

    /// <summary>A size that is set by hand ends the wish to fill the parent.</summary>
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
