namespace Farmstead.Engine;

/// <summary>One place in the drawing order: a canvas, a sorting group, or a single thing, with all that is drawn there.</summary>
internal sealed class DrawPlace
{
    // Turned and scaled parents leave tiny errors in depth and height, which must not decide the drawing order.
    private const float Precision = 1000;

    private readonly List<DrawEntry> _entries = [];
    private Transform _anchor = null!;
    private int _layer;
    private int _order;
    private int _number;
    private float _depth;
    private float _height;
    private float _lift;
    private bool _hasInnerOrders;

    public bool IsInterface { get; private set; }

    public void Begin(Component owner, int layer, int order, int number, bool isInterface)
    {
        _anchor = owner.Transform;
        _lift = owner is SortingGroup group ? group.Lift : 0;
        (_layer, _order, _number, IsInterface) = (layer, order, number, isInterface);
        (_depth, _height, _hasInnerOrders) = (0, 0, false);
    }

    /// <summary>
    /// Lets go of every drawn thing: a place that is kept for later must not keep a level alive that was left.
    /// </summary>
    public void End()
    {
        _entries.Clear();
        _anchor = null!;
    }

    public void Add(in DrawEntry entry)
    {
        _hasInnerOrders |= HasOrder(entry.Drawable);
        _entries.Add(entry);
    }

    public static bool HasOrder(Drawable drawable) => drawable.SortingLayer != 0 || drawable.SortingOrder != 0;

    /// <summary>
    /// Reads from a drawn thing's object where the thing now stands in the drawing order. Things of the interface have neither
    /// depth nor height.
    /// </summary>
    public void Measure()
    {
        if (IsInterface) return;
        var position = _anchor.Position;
        _depth = MathF.Round(position.Z * Precision);
        _height = MathF.Round((position.Y - _lift) * Precision);
    }

    public bool IsBehind(DrawPlace other)
    {
        if (IsInterface != other.IsInterface) return other.IsInterface;
        if (_layer != other._layer) return _layer < other._layer;
        if (_order != other._order) return _order < other._order;
        if (_depth != other._depth) return _depth > other._depth;
        if (_height != other._height) return _height > other._height;
        return _number < other._number;
    }

    /// <summary>Whether something at this place covers the things that stand at a given height of the level.</summary>
    public bool IsBefore(float height) =>
        IsInterface || _layer > 0 || (_layer == 0 && (_order > 0 || (_order == 0 && _height < height * Precision)));

    public void WriteTo(List<DrawEntry> list)
    {
        if (_hasInnerOrders) SortEntries();
        foreach (var entry in _entries) list.Add(entry);
    }

    private void SortEntries()
    {
        for (var i = 1; i < _entries.Count; i++)
        {
            var moved = _entries[i];
            var at = i;
            for (; at > 0 && IsBehind(moved.Drawable, _entries[at - 1].Drawable); at--) _entries[at] = _entries[at - 1];
            _entries[at] = moved;
        }
    }

    private static bool IsBehind(Drawable a, Drawable b) =>
        a.SortingLayer != b.SortingLayer ? a.SortingLayer < b.SortingLayer : a.SortingOrder < b.SortingOrder;
}
