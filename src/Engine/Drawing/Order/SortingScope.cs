namespace Farmstead.Engine;

/// <summary>Gives everything below its object one common place in the drawing order.</summary>
public abstract class SortingScope : Component
{
    [Authored] private int _sortingLayer;
    [Authored(Signed = true)] private int _sortingOrder;

    public int SortingLayer
    {
        get => _sortingLayer;
        set => Change(ref _sortingLayer, value);
    }

    public int SortingOrder
    {
        get => _sortingOrder;
        set => Change(ref _sortingOrder, value);
    }

    private protected static void Change<T>(ref T field, T value)
    {
        if (EqualityComparer<T>.Default.Equals(field, value)) return;
        field = value;
        DrawOrder.Touch();
    }
}

/// <summary>
/// Keeps the parts of a thing together, so that nothing is drawn between them: a figure, a stall with its goods. In the level
/// the height of this object decides whether it stands before or behind others.
/// </summary>
public sealed class SortingGroup : SortingScope
{
    [Authored] private bool _sortAtRoot;

    /// <summary>
    /// How far above the ground an object lies, as on a table: whoever stands in front of the table also stands in front of the
    /// object.
    /// </summary>
    [Authored(Signed = true)] private float _lift;

    /// <summary>
    /// Whether a group of objects that are sorted together leaves the group or canvas around it, and is sorted among everything
    /// the camera sees.
    /// </summary>
    public bool SortAtRoot
    {
        get => _sortAtRoot;
        set => Change(ref _sortAtRoot, value);
    }

    public float Lift
    {
        get => _lift;
        set => Change(ref _lift, value);
    }
}
