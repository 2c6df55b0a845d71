using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>
/// Finds ground for a parcel near its station: on the floor, and where it covers as little as possible of what the player wants
/// to see.
/// </summary>
internal sealed class ParcelGround
{
    /// <summary>How far apart the places are that are compared for a parcel.</summary>
    private const float Step = 0.15f;

    /// <summary>How far beside the ways of the staff there is floor.</summary>
    private const float Room = 0.45f;

    /// <summary>How bad it is to lie one unit off the floor. All such numbers compare with covering one square unit.</summary>
    private const float OffTheFloor = 3;

    /// <summary>How bad it is to lie one unit from the station. It grows with the square: near is as good as nearest.</summary>
    private const float Distance = 0.04f;

    /// <summary>
    /// How many times worse it is to cover what stands nearer to the player: the parcel would seem to lie on it.
    /// </summary>
    private const float OnTop = 3;

    /// <summary>How far from the station it looks to each side, and up and down.</summary>
    private static readonly Vector2 Reach = new(2.7f, 1.8f);

    /// <summary>The floor before a stall, seen from the middle of the stall's foot.</summary>
    private static readonly Area Front = new(-1.5f, -0.75f, 3, 0.75f);

    /// <summary>The parcel with its mat, seen from the middle of its foot.</summary>
    private static readonly Area Parcel = new(-0.55f, -0.16f, 1.1f, 1.05f);

    /// <summary>Somebody who stands, seen from between the feet.</summary>
    private static readonly Area Person = new(-0.42f, 0, 0.84f, 1.6f);

    /// <summary>A heap of coins on the counter, seen from its middle.</summary>
    private static readonly Area Tips = new(-0.4f, -0.1f, 0.8f, 0.6f);

    private readonly Level _level;

    /// <summary>What a parcel could cover, and how bad that is.</summary>
    private readonly List<(Area Area, float Worth)> _taken = [];

    private readonly List<Area> _fronts;
    private readonly List<WalkGraph> _ways;

    private ParcelGround(Level level)
    {
        _level = level;
        var stations = level.StationsController.Stations;
        _fronts = [.. stations.Select(static station => Front.Transform(station.Transform.LocalToWorld))];
        // Where guests serve themselves, the nearest ways are theirs and lead over the lawn.
        var cooks = stations.SelectMany(static station => station.Points).Where(static point => point.SelfServePoint is null);
        var ways = cooks.Select(point => level.PathController.GraphForPoint(point.CookPoint.Position));
        _ways = [.. ways.OfType<WalkGraph>().Distinct()];
        FindThings();
        FindPeople();
    }

    public static Vector3 FindNear(StationContainer station)
    {
        var (ground, middle) = (new ParcelGround(station.Level), station.Transform.Position);
        // Only a few things are near enough to matter, and each place is compared with all of them.
        var reach = new Area(Parcel.Min - Reach, Parcel.Size + 2 * Reach);
        ground._taken.RemoveAll(thing => !thing.Area.Overlaps(At(reach, middle)));
        var (best, least) = (middle, float.PositiveInfinity);
        for (var x = -Reach.X; x <= Reach.X; x += Step)
            for (var y = -Reach.Y; y <= Reach.Y; y += Step)
            {
                var place = middle + new Vector3(x, y, 0);
                var price = ground.FindPrice(place) + Distance * (x * x + y * y);
                if (price < least) (best, least) = (place, price);
            }
        return best;
    }

    private void FindThings()
    {
        foreach (var thing in _level.Object.GetBelow<Drawable>())
            if (thing is Picture or Skeleton && thing.SortingOrder >= 0
                && thing.Object.GetAbove<Character>() is null && thing.Object.GetAbove<ContentBox>() is null)
                _taken.Add((thing.WorldBounds, 1));
        foreach (var plate in _level.Object.GetBelow<StationPlate>()) _taken.Add((plate.Area, 3));
        foreach (var bubble in _level.Object.GetBelow<CharacterInfoBase>())
            if (bubble.Object.Rectangle is { } rectangle) _taken.Add((ComponentUtils.GetRectBounds(rectangle), 2));
        foreach (var other in _level.Object.GetBelow<ContentBox>()) Take(Parcel, other.Transform.Position, 3);
        foreach (var tips in _level.Object.GetBelow<TipsPoint>()) Take(Tips, tips.Transform.Position, 2);
        foreach (var water in _level.Setup.Water) _taken.Add((water, 3));
    }

    /// <summary>Whoever stands somewhere now, and where staff stand again and again.</summary>
    private void FindPeople()
    {
        foreach (var person in _level.Object.GetBelow<Character>())
            if (!person.MovingController.IsMoving.Value) Take(Person, person.Transform.Position, 1);
        // At the start of a level, parcels from before come one station after the other: the later ones have no spots yet.
        foreach (var spot in _level.StationsController.Stations.SelectMany(static station => station.Spots?.Entities ?? []))
            Take(Person, spot.CookPoint, 1);
        foreach (var point in _level.Object.GetBelow<CustomerCounter>().SelectMany(static counter => counter.PointsIEnumerable))
            Take(Person, point.ServePoint.Position, 0.7f);
    }

    private void Take(Area shape, Vector3 place, float worth) => _taken.Add((At(shape, place), worth));

    private float FindPrice(Vector3 place)
    {
        // People are seen whole there, with no button over them.
        if (!_level.Setup.IsInSight(place)) return float.PositiveInfinity;
        var parcel = At(Parcel, place);
        var price = _fronts.Exists(front => front.Contains(place.ToVector2())) ? 0
            : OffTheFloor * Math.Max(0, _ways.Select(ways => ways.FindDistance(place)).DefaultIfEmpty().Min() - Room);
        foreach (var (area, worth) in _taken)
        {
            var covered = area.Intersect(parcel).Size;
            price += covered.X * covered.Y * worth * (area.Min.Y < place.Y ? OnTop : 1);
        }
        return price;
    }

    private static Area At(Area shape, Vector3 place) => shape with { Min = shape.Min + place.ToVector2() };
}
