namespace Farmstead.Cafe;

/// <summary>The side to which a guest turns at the counter.</summary>
public enum CounterRotationType
{
    None = 0,
    Left = 1,
    Right = 2,
}

/// <summary>A place for one guest at a counter.</summary>
public sealed class CustomerCounterPoint
{
    /// <summary>
    /// How far from each other two of the staff stand who serve the same guest, side by side or one behind the other.
    /// </summary>
    private static readonly Vector2 Distance = new(0.75f, 1.15f);

    /// <summary>The directions in which, and how far, others of the staff can stand.</summary>
    private readonly List<Vector3> _room = [];

    public event Action<CustomerCounterPoint>? OnGetPointFree;

    /// <summary>The point where the guest stands.</summary>
    [Authored] public Transform CustomerPoint { get; set; } = null!;

    /// <summary>The point where the staff stand to serve the guest.</summary>
    [Authored] public Transform ServePoint { get; set; } = null!;

    /// <summary>The point where the guest's tips lie.</summary>
    [Authored] public TipsPoint? TipsPoint { get; set; }

    /// <summary>The point above which the guest's payment rises; left out, it rises above the staff.</summary>
    [Authored] public Transform? PaidPoint { get; set; }

    [Authored] public CounterRotationType RotationType { get; set; }

    public bool IsGetFree { get; private set; } = true;

    public void SetGetFree(bool value)
    {
        IsGetFree = value;
        if (value) OnGetPointFree?.Invoke(this);
    }

    /// <summary>Lets more of the staff stand on the side towards another place.</summary>
    public void AddRoomTowards(Vector3 place)
    {
        var way = place - ServePoint.Position;
        if (way.Length() > DistanceAlong(way)) _room.Add(way);
    }

    /// <summary>
    /// Finds a place where somebody of the staff can serve and be seen, without standing in a colleague or in the place of a
    /// cook.
    /// </summary>
    public Vector3 FindRoomToServe(Character server)
    {
        var mover = server.MovingController;
        if (mover.HasRoomAt(ServePoint.Position)) return ServePoint.Position;
        var crowd = server.Level!.CrowdController;
        for (var steps = 1; steps <= 2; steps++)
            foreach (var way in _room)
            {
                var distance = DistanceAlong(way) * steps;
                var place = ServePoint.Position + Vector3.Normalize(way) * distance;
                if (way.Length() >= distance && mover.HasRoomAt(place) && !mover.IsAtWorkplace(place)
                    && !crowd.IsHiddenAside(ServePoint.Position, place)) return place;
            }
        return ServePoint.Position + mover.Aside;
    }

    private static float DistanceAlong(Vector3 way) => MathF.Abs(way.X) > MathF.Abs(way.Y) ? Distance.X : Distance.Y;
}
