namespace Farmstead.Engine;

/// <summary>
/// A component that can be seen. It is drawn in units of the virtual screen, with its object's position at 0,0 and y up: 100 of
/// them are one unit of the level, one is one unit of a canvas.
/// </summary>
public abstract partial class Drawable : Component
{
    [Authored] private int _sortingLayer;
    [Authored] private int _sortingOrder;
    [Authored] private Color _color = Color.White;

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

    /// <summary>Multiplies every colour of the picture.</summary>
    public virtual Color Color
    {
        get => _color;
        set => _color = value;
    }

    /// <summary>What the drawing covers, in the units it is drawn in.</summary>
    public abstract Area Bounds { get; }

    /// <summary>The upright box of the world around <see cref="Bounds"/>.</summary>
    public Area WorldBounds => Bounds.Transform(DrawnToWorld(Transform));

    /// <summary>From the units that an object's pictures are drawn in to the world.</summary>
    internal static Matrix3x2 DrawnToWorld(Transform transform)
    {
        var m = transform.LocalToWorld;
        var unit = transform is Rectangle ? 1 : 1 / ScreenMetrics.UnitsPerLevelUnit;
        return new Matrix3x2(m.M11 * unit, m.M12 * unit, m.M21 * unit, m.M22 * unit, m.M41, m.M42);
    }

    protected internal abstract void Draw(Painter painter);
}
