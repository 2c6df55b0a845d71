namespace Farmstead.Core;

/// <summary>A place in the drawing order, which says what covers what; it is read from one thing and given to others.</summary>
[Authored(Signed = true)]
public record struct SortingData(int Layer, int Order, bool IsChild)
{
    public SortingData(SortingGroup group) : this(group.SortingLayer, group.SortingOrder, !group.SortAtRoot) { }

    public SortingData(Canvas canvas) : this(canvas.SortingLayer, canvas.SortingOrder, false) { }

    public readonly void Apply(SortingGroup group)
    {
        (group.SortingLayer, group.SortingOrder) = (Layer, Order);
        group.SortAtRoot = !IsChild;
    }

    public readonly void Apply(Canvas canvas)
    {
        canvas.OverridesSorting = true;
        (canvas.SortingLayer, canvas.SortingOrder) = (Layer, Order);
    }

    public readonly void Apply(Drawable drawable) => (drawable.SortingLayer, drawable.SortingOrder) = (Layer, Order);
}
