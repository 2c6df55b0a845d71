namespace Farmstead.Ui;

/// <summary>The position and size that a scrolled list had when it last told its listeners.</summary>
internal sealed class ScrollReport(CustomScrollRect scroll, ScrollMeasures measures)
{
    private Area _content;
    private Area _view;

    public Vector2 Position { get; private set; }

    /// <summary>The content's position before it last moved sideways.</summary>
    public Vector2 EarlierPosition { get; private set; }

    /// <summary>The content of the list has not moved or changed its size since the list last told its listeners.</summary>
    public bool IsCurrent =>
        IsSame(measures.View, _view) && IsSame(measures.Content, _content) && IsSame(scroll.Content!.AnchoredPosition, Position);

    public static bool IsSame(Vector2 a, Vector2 b) => Vector2.DistanceSquared(a, b) < 1e-10f;

    public void Update()
    {
        var position = scroll.Content.Exists() ? scroll.Content.AnchoredPosition : default;
        if (scroll.Content.Exists() && position.X != Position.X) EarlierPosition = Position;
        (Position, _content, _view) = (position, measures.Content, measures.View);
    }

    private static bool IsSame(Area a, Area b) => IsSame(a.Center, b.Center) && IsSame(a.Size / 2, b.Size / 2);
}
