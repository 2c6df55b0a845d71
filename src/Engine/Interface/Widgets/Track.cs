namespace Farmstead.Engine;

/// <summary>
/// The common base of sliders and scrollbars: a value that their handle stands for, along the widget's rectangle.
/// </summary>
public abstract class Track : Pressable
{
    [Authored] private float _value;
    [Authored] private protected Rectangle? _handle;

    public event Action<float>? Changed;

    /// <summary>
    /// 0 at the left or lower end, 1 at the other one. A new value is reported at once, also when code sets it.
    /// </summary>
    public float Value
    {
        get => _value;
        set
        {
            value = Math.Clamp(value, 0, 1);
            if (value == _value) return;
            _value = value;
            Show();
            Listeners.Tell(Changed, value, this);
        }
    }

    private protected override Rectangle? Answering => _handle;

    protected internal override void OnCreated()
    {
        Show();
        base.OnCreated();
    }

    /// <summary>Moves the parts of the slider or scroll bar to where its value says.</summary>
    private protected abstract void Show();

    /// <summary>
    /// The pointer's place along the rectangle, as a share of its length; below 0 or above 1 beyond its ends.
    /// </summary>
    private protected float ShareOf(PointerRecord pointer, int axis)
    {
        var area = Rectangle.Area;
        return area.Size[axis] <= 0 ? 0 : (pointer.PointIn(Rectangle)[axis] - area.Min[axis]) / area.Size[axis];
    }

    /// <summary>
    /// Stretches a part from one share of the track to another. A part that was made a little larger or smaller than that stays
    /// so.
    /// </summary>
    private protected static void Place(Rectangle? part, int axis, float from, float to)
    {
        if (part is null) return;
        var (min, max, position) = (part.AnchorMin, part.AnchorMax, part.AnchoredPosition);
        if (min[axis] == max[axis] && from == to) position[axis] = 0;
        (min[axis], max[axis]) = (from, to);
        (part.AnchorMin, part.AnchorMax, part.AnchoredPosition) = (min, max, position);
    }
}
