namespace Farmstead.Ui;

/// <summary>
/// The view of a scrolled list and the content behind it, measured in the view's space. Positions are shares of what is hidden:
/// 0 shows the left or lower end of the content, 1 the other one.
/// </summary>
internal sealed class ScrollMeasures(CustomScrollRect scroll)
{
    /// <summary>Lengths of a list that differ by fewer units count as equal.</summary>
    public const float Tolerance = 0.01f;

    public Area View { get; private set; }

    public Area Content { get; private set; }

    /// <summary>
    /// Measures the visible part of a scrolling list and its whole content anew. A content that is smaller than the visible
    /// part counts as just as large, grown away from its pivot.
    /// </summary>
    public void Update()
    {
        View = scroll.ViewRect.Area;
        Content = default;
        if (!scroll.Content.Exists()) return;
        Content = FindContent(scroll.Content);
        var excess = Vector2.Max(View.Size - Content.Size, Vector2.Zero);
        Content = new Area(Content.Min - excess * scroll.Content.Pivot, Content.Size + excess);
    }

    /// <summary>Whether a list is longer than what the player sees of it, along one axis.</summary>
    public bool HidesSome(int axis) => Content.Size[axis] > View.Size[axis] + Tolerance;

    /// <summary>How far a list is scrolled along one axis: 0 shows its left or lower end, 1 the other one.</summary>
    public float GetPosition(int axis)
    {
        var hidden = Content.Size[axis] - View.Size[axis];
        if (hidden <= 0) return View.Min[axis] > Content.Min[axis] ? 1 : 0;
        return (View.Min[axis] - Content.Min[axis]) / hidden;
    }

    /// <summary>
    /// The share of the way where a local position of the content lies, also beyond the ends; 0 when nothing is hidden.
    /// </summary>
    public float FromLocal(float localPosition, int axis)
    {
        var hidden = Content.Size[axis] - View.Size[axis];
        return IsSame(hidden, 0) ? 0 : (GetStart(axis) - localPosition) / hidden;
    }

    public float ToLocal(float position, int axis)
    {
        if (!(axis == CustomScrollRect.AxisX ? scroll.Horizontal : scroll.Vertical)) return scroll.Content!.LocalPosition[axis];
        return GetStart(axis) - (Content.Size[axis] - View.Size[axis]) * position;
    }

    /// <summary>The nearest position at which the scrolled content still fills its view from left to right.</summary>
    public float ClampLocal(float localPosition)
    {
        var (content, view) = (scroll.Content!.Size.X, scroll.ViewRect.Size.X);
        if (content < view || IsSame(content, view)) return 0;
        return ToLocal(Math.Clamp(FromLocal(localPosition, CustomScrollRect.AxisX), 0, 1), CustomScrollRect.AxisX);
    }

    /// <summary>
    /// How far the content of a scrolling list, moved by so much, would have to go back to fill the list's view.
    /// </summary>
    public Vector2 FindWayBack(Vector2 moved)
    {
        if (scroll.Movement == CustomScrollRect.MovementType.Unrestricted) return default;
        var way = Vector2.Zero;
        var (min, max) = (Content.Min + moved, Content.Max + moved);
        if (scroll.Horizontal)
        {
            if (min.X > View.Min.X) way.X = View.Min.X - min.X;
            else if (max.X < View.Max.X) way.X = View.Max.X - max.X;
        }
        if (scroll.Vertical)
        {
            if (max.Y < View.Max.Y) way.Y = View.Max.Y - max.Y;
            else if (min.Y > View.Min.Y) way.Y = View.Min.Y - min.Y;
        }
        return way;
    }

    private static bool IsSame(float a, float b) =>
        MathF.Abs(a - b) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    /// <summary>The position of the scrolled content at which its left or lower end is shown.</summary>
    private float GetStart(int axis) => View.Min[axis] + scroll.Content!.LocalPosition[axis] - Content.Min[axis];

    private Area FindContent(Rectangle content)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        content.GetWorldCorners(corners);
        var toView = scroll.ViewRect.WorldToLocal;
        Vector2 min = new(float.MaxValue), max = new(float.MinValue);
        foreach (var corner in corners)
        {
            var point = Vector3.Transform(corner, toView);
            min = Vector2.Min(min, new Vector2(point.X, point.Y));
            max = Vector2.Max(max, new Vector2(point.X, point.Y));
        }
        return Area.Between(min, max);
    }
}
