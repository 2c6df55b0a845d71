namespace Farmstead.Ui;

/// <summary>
/// Covers its rectangle with its colour, except for a hole. The things in the hole can be pressed, and whatever leads
/// away.
/// </summary>
public sealed class InvertedMaskImage : Graphic, IPointerClick
{
    /// <summary>The place and the size of the hole.</summary>
    [Authored] private Rectangle _hole = null!;

    /// <summary>The shape of the hole: whatever this picture covers is left free.</summary>
    [Authored] private Sprite _shape = null!;

    /// <summary>Raised when the player presses the cover that lies over the screen, beside the hole in it.</summary>
    public event Action? Clicked;

    /// <summary>
    /// The one thing that can be pressed in the hole of the dark cover, for example one of several side by side; none when
    /// everything in the hole can.
    /// </summary>
    public Rectangle? Target { get; set; }

    /// <summary>
    /// Objects that the player can press although a cover lies over the screen, wherever nothing else lies on them.
    /// </summary>
    public IEnumerable<Rectangle> WaysOut { get; set; } = [];

    public Sprite Shape
    {
        get => _shape;
        set => _shape = value;
    }

    /// <summary>The hole, measured in the cover's own space.</summary>
    private Area Hole
    {
        get
        {
            var area = _hole.Area;
            var lower = Rectangle.PointToLocal(_hole.PointToWorld(new Vector3(area.Min, 0)));
            var upper = Rectangle.PointToLocal(_hole.PointToWorld(new Vector3(area.Max, 0)));
            return Area.Between(new Vector2(lower.X, lower.Y), new Vector2(upper.X, upper.Y));
        }
    }

    public void OnPointerClick(PointerRecord pointer) => Listeners.Tell(Clicked, this);

    public override bool IsHit(Vector2 point)
    {
        if (!base.IsHit(point) || LeadsAway(point)) return false;
        if (Target is { } target) return !Covers(target, point);
        // The corners beside the hole are as dark as the rest of the cover, and take presses.
        return ((point - Hole.Center) / (Hole.Size / 2)).LengthSquared() > 1;
    }

    /// <summary>
    /// Whether a press would reach a way out of a window, such as the area beside it, which reaches below the whole window.
    /// </summary>
    private bool LeadsAway(Vector2 point)
    {
        if (!WaysOut.Any(way => Covers(way, point))) return false;
        var world = Rectangle.PointToWorld(new Vector3(point, 0));
        var place = new Vector2(world.X, world.Y);
        var below = CustomStandaloneInputModule.FindUnderListeners(PointerHits.FindBelow(this, place).Object, place);
        return EventDispatch.FindHandler<IPointerClick>(below) is { } pressed && WaysOut.Any(way => way.Object == pressed);
    }

    private bool Covers(Rectangle other, Vector2 point)
    {
        var place = other.PointToLocal(Rectangle.PointToWorld(new Vector3(point, 0)));
        return other.Area.Contains(new Vector2(place.X, place.Y));
    }

    protected override void Draw(Painter painter) => painter.FillAround(Covered, _shape, Hole, Color);
}
