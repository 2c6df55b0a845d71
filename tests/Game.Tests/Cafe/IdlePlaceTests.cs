/*
 * Checks that staff without work are seen and stand in nobody's way. One test measures the fixed
 * waiting places against signs, stalls, parcels, orders and working places; the two others let a
 * full staff work and count who stands or walks through whom. The Find helpers yield one message
 * for each mistake, and the tests that travel gather them over all places before they assert, so
 * one run reports everything. Positions are those of the feet, and a lower Y means nearer to the
 * viewer.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Whoever has nothing to do stands still for minutes, and has come in a box that must be found.</summary>
[Collection(RunningGame.Name)]
public sealed class IdlePlaceTests
{
    [Fact]
    public void EverybodyWaitsWhereTheyAreSeenAndInNobodysWay()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var number in player.TravelOn())
        {
            var level = Player.Level;
            // The spawn points of the staff are taken as the places where people wait, and the
            // checks below share this list.
            var waiting = level.Employees.SelectMany(static staff => staff.SpawnPoints).Select(static point => point.Position).ToList();
            // Further on there are more people than places without a sign: it may hide their hats.
            mistakes.AddRange(FindHidden(level, waiting, number <= 4 ? 1.5f : 0.7f));
            mistakes.AddRange(FindCoveredStalls(level));
            mistakes.AddRange(FindMixedUp(level, waiting));
            mistakes.AddRange(FindBehindParcels(level, waiting));
            mistakes.AddRange(FindBehindOrders(level, waiting));
            // People take the ways that lead nearest to where they go.
            mistakes.AddRange(waiting.Where(feet => level.PathController.GraphForPoint(feet)?.Object.Name == "guests").Select(feet => $"{level.Name}: who waits at {feet} gets there by the ways of the guests."));
            // Skipping the first i + 1 places compares each pair of waiting places once and none
            // with itself.
            foreach (var (i, feet) in waiting.Index())
                // In a narrow kiosk carriers wait right where they fetch.
                foreach (var other in FindBusyPlaces(level).Where(place => place != feet).Concat(waiting.Skip(i + 1)))
                    if (IsIn(feet, other, 0.55f, 0.4f)) mistakes.Add($"{level.Name}: who waits at {feet} stands in somebody at {other}.");
            // The empty loop hires until nobody more can come or somebody comes without a box. The
            // boxes stay closed here, because the check below looks for them.
            foreach (var staff in level.Employees)
                while (staff.CanSpawn && staff.CreateEmployee().Box is not null) { }
            player.Step(1);
            // The spot 0.6 above the foot of the box is probed on all layers: whatever lies
            // topmost there must belong to a box, or a press would not reach it.
            foreach (var feet in level.SpawnObjectsRoot!.GetBelow<ContentBox>().Select(static box => box.Transform.Position))
                if (Colliders.FindTopmost(new Vector2(feet.X, feet.Y + 0.6f), ~0)?.Get<ContentBox>() is null) mistakes.Add($"{level.Name}: something lies before the box at {feet}.");
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    /// <summary>
    /// With all who can be hired, every stall open and all ready at once there is always somebody who has nothing to do.
    /// </summary>
    [Fact]
    public void WhoeverRestsStandsAloneAndOnNobodysWay()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var number in player.TravelOn())
        {
            var level = Player.Level;
            foreach (var station in level.StationsController.Stations.Where(static station => station.State == StationState.Foundation)) station.Upgrade(default);
            // Cooking takes a twentieth of the time, so that work is soon done and people come to
            // rest.
            foreach (var station in level.StationsController.Stations) station.Duration.Value /= 20;
            foreach (var staff in level.Employees)
                while (staff.CanSpawn && staff.CreateEmployee().Box is not null) { }
            // Boxes can be opened only after the hiring above, and the ten units of time that
            // follow let people settle before anything is counted.
            foreach (var box in level.SpawnObjectsRoot!.GetBelow<ContentBox>()) box.ProcessInputClick();
            player.Step(10);
            var (resting, together, walks, collisions) = (0, 0, 0, 0);
            for (var time = 0; time < 120; time++, player.Step(0.5))
            {
                // Splits the staff into those who walk (true) and those who stand (false); a key
                // without people gives an empty group.
                var people = level.Employees.SelectMany(static staff => staff.ImplsEnumerable<EmployeeImpl>()).ToLookup(static person => person.Character.MovingController.IsMoving.Value);
                // Whoever has been free for no more than one unit of time is left out, as they may
                // only be between two tasks.
                var rest = people[false].Where(static person => person.IsFree && Clock.Time - person.FreeSince > 1).Select(static person => person.Character.Transform.Position).ToList();
                resting += rest.Count;
                // Each person counts once if somebody later in the list is near, so three at one
                // spot add two, not three.
                together += rest.Where((feet, i) => rest.Skip(i + 1).Any(other => IsIn(feet, other, 0.7f, 0.75f))).Count();
                walks += people[true].Count();
                collisions += people[true].Count(person => rest.Exists(feet => IsIn(feet, person.Character.Transform.Position, 0.45f, 0.5f)));
            }
            // With 120 samples this asks for one resting person in every second moment on average;
            // with fewer, the two limits below would say little.
            if (resting < 60) mistakes.Add($"{level.Name}: nobody rests.");
            // Whoever has just come may wait a moment until a colleague who let somebody pass has made room again.
            if (together > resting / 50) mistakes.Add($"{level.Name}: two rest at the same place {together} times.");
            // Counted per walking person and moment, however many resting people are touched: 400
            // walks allow 50 collisions.
            if (collisions > walks / 8) mistakes.Add($"{level.Name}: {collisions} of {walks} walks lead through somebody who rests.");
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    /// <summary>At the festival of lights each stall has two places for cooks, and helpers take them as well.</summary>
    [Fact]
    public void WhoIsReplacedByAHelperMakesRoom()
    {
        using var player = Player.At("meadow4evening");
        var level = Player.Level;
        foreach (var station in level.StationsController.Stations.Where(static station => station.State == StationState.Foundation)) station.Upgrade(default);
        foreach (var staff in level.Employees)
            while (staff.CanSpawn && staff.CreateEmployee().Box is not null) { }
        foreach (var box in level.SpawnObjectsRoot!.GetBelow<ContentBox>()) box.ProcessInputClick();
        player.Step(30);
        var together = 0;
        for (var time = 0; time < 300; time++, player.Step(1))
        {
            // Everybody who stands still is taken here, also those at work, because a helper and
            // the cook being replaced could share a place.
            var still = level.Employees.SelectMany(static staff => staff.CharactersEnumerable)
                .Where(static person => !person.MovingController.IsMoving.Value).Select(static person => person.Transform.Position).ToList();
            together += still.Where((feet, i) => still.Skip(i + 1).Any(other => IsIn(feet, other, 0.4f, 0.65f))).Count();
        }
        Assert.InRange(together, 0, 40);
    }

    /// <summary>
    /// Both limits must be undercut: with 0.55 and 0.4, an offset of (0.5, 0.3) is a hit and (0.6,
    /// 0) is not.
    /// </summary>
    private static bool IsIn(Vector3 one, Vector3 other, float beside, float above) =>
        Math.Abs(one.X - other.X) < beside && Math.Abs(one.Y - other.Y) < above;

    /// <summary>Whoever has no work stands beside the stalls: neither before their goods nor hidden by them.</summary>
    private static IEnumerable<string> FindMixedUp(Level level, List<Vector3> waiting)
    {
        var size = level.SpawnObjectsRoot!.Find("figures")!.Transform.LocalScale;
        var (halfBody, hat) = (0.42f * size.X, 1.7f * size.Y);
        foreach (var stall in level.StationsController.Stations)
        {
            var (foot, scale) = (stall.Transform.Position, stall.Transform.LocalScale.X);
            foreach (var feet in waiting)
            {
                var isBefore = feet.Y < foot.Y;
                // The shared width, at most one body. At scale 1 a stall reaches 1.4 to each side,
                // so a distance of 1 gives 1.4 + 0.42 - 1 = 0.82.
                var beside = Math.Min(1.4f * scale + halfBody - Math.Abs(feet.X - foot.X), 2 * halfBody);
                // The shared height: from the foot of the stall up to the hat of who stands before
                // it, or from the feet up to the top of the stall, 3 * scale, for who stands
                // behind.
                var above = Math.Min(isBefore ? feet.Y + hat - foot.Y : foot.Y + 3 * scale - feet.Y, hat);
                // Small overlaps are allowed: 0.82 wide and 1.2 high is 0.98 and reported, 0.32 by
                // 1.2 is 0.38 and not. Both sides must be positive, since two negative ones would
                // also give a positive area.
                if (beside > 0 && above > 0 && beside * above > 0.6f) yield return $"{level.Name}: who waits at {feet} {(isBefore ? "hides" : "is hidden by")} {stall.Object.Name}.";
            }
        }
    }

    /// <summary>Parcels lie before people, until the player opens them.</summary>
    private static IEnumerable<string> FindBehindParcels(Level level, List<Vector3> waiting)
    {
        // A place without a delivery mat has no parcels to check.
        if (level.DeliveryMat?.Transform is not { } mat) yield break;
        var figure = level.SpawnObjectsRoot!.Find("figures")!.Transform.LocalScale;
        foreach (var feet in waiting)
        {
            // The gap between the edges of parcel and figure, negative when they overlap. At scale
            // 1 a distance of 0.8 gives -0.2 and counts; 0.95 gives -0.05, which the tolerance of
            // 0.1 lets pass.
            var beside = Math.Abs(mat.Position.X - feet.X) - 0.6f * mat.LocalScale.X - 0.4f * figure.X;
            var (chin, eyes) = (feet.Y + 0.7f * figure.Y, feet.Y + 1.1f * figure.Y);
            var (bottom, top) = (mat.Position.Y, mat.Position.Y + 1.4f * mat.LocalScale.Y);
            if (beside < -0.1f && chin < top && eyes > bottom) yield return $"{level.Name}: a parcel at {mat.Position} hides the face of who waits at {feet}.";
        }
    }

    /// <summary>What guests order hangs above them, before whoever stands behind.</summary>
    private static IEnumerable<string> FindBehindOrders(Level level, List<Vector3> waiting)
    {
        var height = level.SpawnObjectsRoot!.Find("figures")!.Transform.LocalScale.Y;
        foreach (var point in level.Object.GetBelow<CustomerCounter>().SelectMany(static counter => counter.PointsIEnumerable).Where(static point => point.RotationType == CounterRotationType.None))
        {
            var guest = point.CustomerPoint.Position;
            foreach (var feet in waiting)
            {
                var (chin, eyes) = (feet.Y + 0.7f * height, feet.Y + 1.1f * height);
                // The order fills the heights 1.7 to 2.3 above the guest's feet, and the face must
                // not reach into them. At height 1, feet 1 above the guest's put the face at 1.7
                // to 2.1, which is hidden; feet 0.5 above end it at 1.6, which is clear.
                if (Math.Abs(guest.X - feet.X) < 0.25f && chin < guest.Y + 2.3f && eyes > guest.Y + 1.7f) yield return $"{level.Name}: what the guest at {guest} orders hides the face of who waits at {feet}.";
            }
        }
    }

    /// <summary>Prices lie before people.</summary>
    private static IEnumerable<string> FindHidden(Level level, List<Vector3> waiting, float height)
    {
        foreach (var station in level.StationsController.Stations)
        {
            var sign = (Rectangle)station.Object.Find("price")!.Transform;
            var middle = sign.PointToWorld(new Vector3(sign.Area.Center, 0));
            // The step from the middle to the upper corner in world units, so the scale of the
            // sign is already in it.
            var half = sign.PointToWorld(new Vector3(sign.Area.Max, 0)) - middle;
            foreach (var feet in waiting)
            {
                // Measured from the edges of the sign: sideways to the feet, and from the feet up
                // to its lower edge.
                var (beside, above) = (Math.Abs(middle.X - feet.X) - half.X, middle.Y - feet.Y - half.Y);
                // A sign whose lower edge is 1 above the feet is a mistake at height 1.5 but not
                // at 0.7. One that starts at or below the feet is not reported here.
                if (beside < 0.25f && above > 0 && above < height) yield return $"{level.Name}: the price of {station.Object.Name} hides who waits at {feet}.";
            }
        }
    }

    /// <summary>Cooks stand at the corners of the stalls, so that their goods are seen.</summary>
    private static IEnumerable<string> FindCoveredStalls(Level level)
    {
        var figure = level.SpawnObjectsRoot!.Find("figures")!.Transform.LocalScale;
        var (halfCook, hat) = (0.45f * figure.X, 1.8f * figure.Y);
        foreach (var stall in level.StationsController.Stations)
        {
            var (foot, half) = (stall.Transform.Position, 1.6f * stall.Transform.LocalScale.X);
            // Cooks of all stations are held against each stall, so a neighbour's cook is found
            // too.
            foreach (var feet in level.StationsController.Stations.SelectMany(static station => station.Points).Select(static point => point.CookPoint.Position))
            {
                // A cook further down whose hat ends below the foot of the stall covers nothing of
                // it.
                var isBefore = feet.Y < foot.Y && feet.Y + hat > foot.Y;
                // Half of the half width is a quarter of the stall. At scale 1, a distance of 1
                // covers 1.6 + 0.45 - 1 = 1.05, more than 0.8; a distance of 1.3 covers 0.75 and
                // passes.
                if (isBefore && half + halfCook - Math.Abs(feet.X - foot.X) > half / 2) yield return $"{level.Name}: who cooks at {feet} hides more than a quarter of {stall.Object.Name}.";
            }
        }
    }

    /// <summary>
    /// Gathers where staff stand while they work: serving at counters and cars, fetching from the
    /// kitchen, cooking at the stalls. A spot may appear more than once, which only repeats a
    /// message.
    /// </summary>
    private static IEnumerable<Vector3> FindBusyPlaces(Level level) =>
    [
        .. level.Object.GetBelow<CustomerCounter>().SelectMany(static counter => counter.PointsIEnumerable).Select(static point => point.ServePoint.Position),
        .. level.Object.GetBelow<CarCustomerContainer>().SelectMany(static cars => new[] { cars.TakeOrderPoint.ServePoint.Position, cars.AwaitOrderPoint.ServePoint.Position }),
        .. level.Object.GetBelow<KitchenCounter>().SelectMany(static counter => counter.Points).Select(static point => point.GetPoint.Position),
        .. level.StationsController.Stations.SelectMany(static station => station.Points).Select(static point => point.CookPoint.Position),
    ];
}
