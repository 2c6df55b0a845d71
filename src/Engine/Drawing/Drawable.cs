namespace Farmstead.Engine;

/// <summary>A component that can be seen. Order: layer, order, then in the level depth and height, then hierarchy.</summary>
public abstract class Drawable : Component
{
    [Authored] private int _sortingLayer;
    [Authored] private int _sortingOrder;
    [Authored] private Color _color = Color.White;

    public int SortingLayer
    {
        get => _sortingLayer;
        set => _sortingLayer = value;
    }

    public int SortingOrder
    {
        get => _sortingOrder;
        set => _sortingOrder = value;
    }

    /// <summary>Multiplies every colour of the picture.</summary>
    public Color Color
    {
        get => _color;
        set => _color = value;
    }

    /// <summary>What the drawing covers, in the object's own space.</summary>
    public abstract Area Bounds { get; }

    protected internal abstract void Draw(Painter painter);
}
