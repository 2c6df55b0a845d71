using Farmstead.Audio;

namespace Farmstead.Levels;

/// <summary>The map of a location: the road from each level to the next, and what it leads through.</summary>
public sealed class LocationMapConfig : ConfigAsset, ISelfChecking
{
    /// <summary>A piece of road for each level but the last, in the map's units. The levels stand at its ends.</summary>
    [Authored] public List<Spline> Splines { get; private set; } = [];

    /// <summary>The pictures that mark the pieces of the road. The last one also marks all pieces after it.</summary>
    [Authored(Needed = true)] public List<Sprite> Textures { get; private set; } = [];

    /// <summary>The template that draws one piece of the map's road.</summary>
    [Authored] public MapRoad SplinePrefab { get; private set; } = null!;

    /// <summary>
    /// How much further from the map's road, and higher, the sign of each level stands, where it would hide what is drawn there.
    /// </summary>
    [Authored] public List<Vector2> SignShifts { get; private set; } = [];

    /// <summary>The sound that is heard on the way along the map.</summary>
    [Authored] public AudioSystemUnit? TransferSound { get; private set; }

    /// <summary>The vehicle in which the player travels.</summary>
    [Authored] public Transform? VehicleModel { get; private set; }

    [Authored] public LocationMapBackground Background { get; private set; } = null!;

    /// <summary>The place of a level on the map, among so many levels.</summary>
    public Vector2 LevelPosition(int index, int count)
    {
        if (count == 1) return Splines[0].End;
        return index == count - 1 ? Splines[^1].End : Splines[index].Start;
    }

    public IEnumerable<string> FindMistakes()
    {
        if (Splines.Count == 0) yield return "A map needs at least one piece of road.";
        for (var i = 1; i < Splines.Count; i++)
            if (Splines[i].Start != Splines[i - 1].End)
                yield return $"Piece {i + 1} of the road does not begin where piece {i} ends.";
    }
}
