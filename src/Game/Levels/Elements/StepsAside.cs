namespace Farmstead.Levels;

/// <summary>
/// Keeps numbers over the level apart: where a new one would cover one that was there before, it steps aside or upwards,
/// whichever is shorter. None lies over the level or the price of a station.
/// </summary>
public sealed class StepsAside : Component
{
    /// <summary>A number counts as seen from this size on: below it, it is just coming or going.</summary>
    private const float SmallestSeen = 0.1f;

    /// <summary>How much of the height of a line of text a letter takes, with some room around it.</summary>
    private const float LetterHeight = 0.85f;

    /// <summary>The numbers over the level that are seen, the oldest first.</summary>
    private static readonly PerHost<List<StepsAside>> Seen = new();

    [Authored] private Text _text = null!;

    /// <summary>A picture above the number, which needs room as well.</summary>
    [Authored] private Image? _picture;

    /// <summary>The group that fades the number over the level.</summary>
    [Authored] private CanvasGroup _group = null!;

    /// <summary>Where the number stands when nothing pushes it aside.</summary>
    private Vector3 _place;

    /// <summary>How far the number over the level reaches from its middle to its edges, in units of the level.</summary>
    private Vector2 _reach;

    private bool IsSeen => _group.Alpha > SmallestSeen && _text.Transform.LocalScale.X > SmallestSeen;

    private float PictureHeight => _picture is { Object.ActiveInHierarchy: true } ? _picture.Rectangle.Area.Size.Y : 0;

    private Vector2 Middle
    {
        get
        {
            var middle = _text.Rectangle.PointToWorld(new Vector3(_text.Rectangle.Area.Center + new Vector2(0, PictureHeight / 2), 0));
            return new Vector2(middle.X, middle.Y);
        }
    }

    protected override void OnCreated() => _place = Transform.LocalPosition;

    protected override void OnLateUpdate()
    {
        var seen = Seen.Value;
        if (!IsSeen)
        {
            Leave();
            return;
        }
        if (!seen.Contains(this))
        {
            _reach = new Vector2(_text.PreferredWidth, _text.Size * LetterHeight + PictureHeight) / 2 * Transform.WorldScale.X;
            seen.Add(this);
        }
        for (var i = 0; seen[i] != this; i++) MakeRoomFor(seen[i]);
        if (Level.Current is not { } level) return;
        var stations = level.StationsController.Stations;
        for (var i = 0; i < stations.Count; i++)
            if (stations[i].Look.Plate is { } plate) LeaveFree(plate.Area);
    }

    protected override void OnDisabled() => Leave();

    private void Leave()
    {
        if (Seen.Value.Remove(this)) Transform.LocalPosition = _place;
    }

    private void MakeRoomFor(StepsAside other)
    {
        var (way, room) = (Middle - other.Middle, _reach + other._reach);
        var (aside, up) = (room.X - Math.Abs(way.X), room.Y - way.Y);
        if (aside <= 0 || up <= 0 || room.Y + way.Y <= 0) return;
        Transform.Position += aside < up ? new Vector3(way.X < 0 ? -aside : aside, 0, 0) : new Vector3(0, up, 0);
    }

    private void LeaveFree(Area plate)
    {
        var (way, room) = (Middle - plate.Center, _reach + plate.Size / 2);
        var (aside, upright) = (room.X - Math.Abs(way.X), room.Y - Math.Abs(way.Y));
        if (aside <= 0 || upright <= 0) return;
        Transform.Position += aside < upright
            ? new Vector3(way.X < 0 ? -aside : aside, 0, 0) : new Vector3(0, way.Y < 0 ? -upright : upright, 0);
    }
}
