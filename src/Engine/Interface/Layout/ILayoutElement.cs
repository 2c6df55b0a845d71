namespace Farmstead.Engine;

/// <summary>
/// A component that knows how large its object wants to be: a text, a picture, a row. Call
/// <see cref="LayoutQueue.Mark(Rectangle)"/> when the answer changes.
/// </summary>
public interface ILayoutElement
{
    /// <summary>
    /// The priority of what this component says about its object's size: of several opinions the highest priority counts. One
    /// below 0 is that of a picture, which can be stretched.
    /// </summary>
    int LayoutPriority => 0;

    /// <summary>
    /// Called before a component is asked for its size, when everything below has been measured. Axis 0 is x, 1 is y.
    /// </summary>
    void MeasureLayout(int axis) { }

    /// <summary>
    /// The size that the component wants along an axis. Widths are set before heights are asked for, so a text can wrap.
    /// </summary>
    LayoutSize GetLayoutSize(int axis);
}

/// <summary>A component that sizes or places rectangles: called from the root down, first for widths, then for heights.</summary>
public interface ILayoutController
{
    void SetLayoutHorizontal();

    void SetLayoutVertical();
}

/// <summary>
/// A component that sizes its own rectangle. A row or column around it asks beforehand how large it is going to be.
/// </summary>
public interface ISelfSizing : ILayoutController
{
    /// <summary>
    /// The size that the component will give its rectangle along the axis; below 0 when it leaves the axis alone.
    /// </summary>
    float GetOwnSize(int axis);
}
