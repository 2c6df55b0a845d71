namespace Farmstead.Engine;

/// <summary>
/// A component that can be seen. It is drawn in units of the virtual screen, with its object's position at 0,0 and y up: 100 of
/// them are one unit of the level, one is one unit of a canvas.
/// </summary>
public abstract class Drawable : Component
{
    [Authored] private int _sortingLayer;
    [Authored(Signed = true)] private int _sortingOrder;
    [Authored] private Color _color = Color.White;

    /// <summary>
    /// The materials with which an object is drawn: looks that several objects can share. Only the first one counts.
    /// </summary>
    [Authored] private Material[] _materials = [];

    private DrawValues?[] _values = [];

    public int SortingLayer
    {
        get => _sortingLayer;
        set
        {
            if (_sortingLayer == value) return;
            _sortingLayer = value;
            DrawOrder.Touch();
        }
    }

    public int SortingOrder
    {
        get => _sortingOrder;
        set
        {
            if (_sortingOrder == value) return;
            _sortingOrder = value;
            DrawOrder.Touch();
        }
    }

    /// <summary>The colour by which every colour of the picture is multiplied.</summary>
    public virtual Color Color
    {
        get => _color;
        set => _color = value;
    }

    /// <summary>The area that the drawing covers, in the units it is drawn in.</summary>
    public abstract Area Bounds { get; }

    /// <summary>
    /// The upright rectangle of the world that holds everything this component draws; in its own units that is <see
    /// cref="Bounds"/>.
    /// </summary>
    public Area WorldBounds => Bounds.Transform(DrawnToWorld(Transform));

    public IReadOnlyList<Material> Materials
    {
        get => _materials;
        set => _materials = [.. value];
    }

    /// <summary>
    /// Copies the values that a drawn thing has for its own look, such as a tint. They win over those of the material with that
    /// number.
    /// </summary>
    public void GetValues(DrawValues into, int material = 0)
    {
        if (material < _values.Length && _values[material] is { } values) into.CopyFrom(values);
        else into.Clear();
    }

    public void SetValues(DrawValues values, int material = 0)
    {
        if (material >= _values.Length) Array.Resize(ref _values, material + 1);
        (_values[material] ??= new DrawValues()).CopyFrom(values);
    }

    /// <summary>The matrix that leads from the units that an object's pictures are drawn in to the world.</summary>
    internal static Matrix3x2 DrawnToWorld(Transform transform)
    {
        var m = transform.LocalToWorld;
        var unit = transform is Rectangle ? 1 : 1 / ScreenMetrics.UnitsPerLevelUnit;
        return new Matrix3x2(m.M11 * unit, m.M12 * unit, m.M21 * unit, m.M22 * unit, m.M41, m.M42);
    }

    /// <summary>
    /// How an object is drawn by its materials: its tint, how far it is on its way to white, and which of its colours are left.
    /// </summary>
    internal (Color Tint, float Flash, PictureFilter Filter) GetLook()
    {
        if (_values.Length == 0 && _materials.Length == 0) return (Color.White, 0, PictureFilter.None);
        return Material.ReadLook(this, static (drawn, id) => drawn.Find(id));
    }

    protected internal abstract void Draw(Painter painter);

    private DrawValue? Find(int id)
    {
        if (_values is [{ } own, ..] && own.TryGet(id, out var value)) return value;
        return _materials is [{ } shared, ..] && shared.Exists() && shared.Values.TryGet(id, out value) ? value : null;
    }
}
