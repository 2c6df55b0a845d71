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
        using var place = new VisitedPlace(1);
        var mistakes = new List<string>();
        foreach (var number in place.TravelFrom(1))
        {
            var level = VisitedPlace.Level;
            var waiting = level.Employees.SelectMany(static staff => staff.SpawnPoints).Select(static point => point.Position).ToList();
            // Further on there are more people than places without a sign: it may hide their hats.
            mistakes.AddRange(FindHidden(level, waiting, number <= 4 ? 1.5f : 0.7f));
            mistakes.AddRange(FindCoveredStalls(level));
            foreach (var (i, feet) in waiting.Index())
                foreach (var other in FindBusyPlaces(level).Concat(waiting.Skip(i + 1)))
                    if (Math.Abs(other.X - feet.X) < 0.55f && Math.Abs(other.Y - feet.Y) < 0.4f) mistakes.Add($"{level.Name}: who waits at {feet} stands in somebody at {other}.");
            foreach (var staff in level.Employees)
                while (staff.CanSpawn && staff.CreateEmployee().Box is not null) { }
            place.Step(1);
            foreach (var feet in level.SpawnObjectsRoot!.GetBelow<ContentBox>().Select(static box => box.Transform.Position))
                if (Colliders.FindTopmost(new Vector2(feet.X, feet.Y + 0.6f), ~0)?.Get<ContentBox>() is null) mistakes.Add($"{level.Name}: something lies before the box at {feet}.");
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    /// <summary>Prices lie before people.</summary>
    private static IEnumerable<string> FindHidden(Level level, List<Vector3> waiting, float height)
    {
        foreach (var station in level.StationsController.Stations)
        {
            var sign = (Rectangle)station.Object.Find("price")!.Transform;
            var middle = sign.PointToWorld(new Vector3(sign.Area.Center, 0));
            var half = sign.PointToWorld(new Vector3(sign.Area.Max, 0)) - middle;
            foreach (var feet in waiting)
            {
                var (beside, above) = (Math.Abs(middle.X - feet.X) - half.X, middle.Y - feet.Y - half.Y);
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
            foreach (var feet in level.StationsController.Stations.SelectMany(static station => station.Points).Select(static point => point.CookPoint.Position))
            {
                var isBefore = feet.Y < foot.Y && feet.Y + hat > foot.Y;
                if (isBefore && half + halfCook - Math.Abs(feet.X - foot.X) > half / 2) yield return $"{level.Name}: who cooks at {feet} hides more than a quarter of {stall.Object.Name}.";
            }
        }
    }

    private static IEnumerable<Vector3> FindBusyPlaces(Level level) =>
    [
        .. level.Object.GetBelow<CustomerCounter>().SelectMany(static counter => counter.PointsIEnumerable).Select(static point => point.ServePoint.Position),
        .. level.Object.GetBelow<CarCustomerContainer>().SelectMany(static cars => new[] { cars.TakeOrderPoint.ServePoint.Position, cars.AwaitOrderPoint.ServePoint.Position }),
        .. level.Object.GetBelow<KitchenCounter>().SelectMany(static counter => counter.Points).Select(static point => point.GetPoint.Position),
        .. level.StationsController.Stations.SelectMany(static station => station.Points).Select(static point => point.CookPoint.Position),
    ];
}
