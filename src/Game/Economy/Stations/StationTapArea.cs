namespace Farmstead.Economy;

/// <summary>The area of a station that can be tapped: the stall and all its spots.</summary>
public sealed class StationTapArea
{
    private readonly Transform _place;
    private readonly BoxCollider _collider;

    /// <param name="margin">How much larger than its picture the stall is for a finger.</param>
    public StationTapArea(Transform place, BoxCollider collider, Picture? stall, Vector3 margin)
    {
        (_place, _collider) = (place, collider);
        var size = new Vector2(margin.X, margin.Y);
        var table = stall?.WorldBounds ?? new Area(new Vector2(place.Position.X, place.Position.Y), Vector2.Zero);
        Stall = new Area(table.Min - size / 2, table.Size + size);
        Cover([]);
    }

    /// <summary>The area of the level that the station's stall covers.</summary>
    public Area Stall { get; }

    public void Cover(IReadOnlyList<StationEntity> spots)
    {
        var (min, max) = (Stall.Min, Stall.Max);
        foreach (var spot in spots) (min, max) = (Vector2.Min(min, spot.Bounds.Min), Vector2.Max(max, spot.Bounds.Max));
        var lower = _place.PointToLocal(new Vector3(min, _place.Position.Z));
        var upper = _place.PointToLocal(new Vector3(max, _place.Position.Z));
        _collider.Offset = new Vector2(lower.X + upper.X, lower.Y + upper.Y) / 2;
        _collider.Size = Vector2.Abs(new Vector2(upper.X - lower.X, upper.Y - lower.Y));
    }
}
