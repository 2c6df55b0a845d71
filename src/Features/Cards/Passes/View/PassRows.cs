namespace Farmstead.Cards;

/// <summary>
/// Lays the steps of a pass, or the gifts beside them, in rows from left to right. However many there are, they share the width.
/// </summary>
public sealed class PassRows : LayoutGroup
{
    [Authored] private int _rows = 1;

    /// <summary>How many places stay free behind the pass's last step, such as for a gate at the end of the road.</summary>
    [Authored] private int _free;

    /// <summary>The size of the place that a step has, in a pass with so many of them.</summary>
    public Vector2 PlaceSize(int steps) => Rectangle.Size / new Vector2(PlacesInARow(steps), _rows);

    /// <summary>The point of the road that lies so many steps from its beginning, from the rows' upper left corner.</summary>
    public Vector2 PointAt(float way, int steps)
    {
        var row = Math.Clamp((int)((way + 0.5f) / PlacesInARow(steps)), 0, _rows - 1);
        return new Vector2(way + 0.5f - row * PlacesInARow(steps), -(row + 0.5f)) * PlaceSize(steps);
    }

    public override void SetLayoutHorizontal() => Set(0);

    public override void SetLayoutVertical() => Set(1);

    protected override LayoutSize Measure(int axis) => LayoutSize.None;

    private int PlacesInARow(int steps) => Math.Max((steps + _free + _rows - 1) / _rows, 1);

    private void Set(int axis)
    {
        var (inARow, size) = (PlacesInARow(Children.Length), PlaceSize(Children.Length)[axis]);
        for (var i = 0; i < Children.Length; i++) Place(Children[i], axis, (axis == 0 ? i % inARow : i / inARow) * size, size);
    }
}
