using Farmstead.Cafe;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class IdlePlaceTests
{
    /// <summary>Whoever has nothing to do stands still for minutes, and prices lie before people.</summary>
    [Fact]
    public void InTheMeadowNobodyWaitsBehindAPrice()
    {
        using var place = new VisitedPlace(1);
        for (var number = 1; number <= 4; number++)
        {
            if (number > 1) place.GoTo(number);
            var level = VisitedPlace.Level;
            foreach (var station in level.StationsController.Stations)
            {
                var sign = (Rectangle)station.Object.Find("price")!.Transform;
                var middle = sign.PointToWorld(new Vector3(sign.Area.Center, 0));
                var half = sign.PointToWorld(new Vector3(sign.Area.Max, 0)) - middle;
                foreach (var staff in level.Object.GetBelow<EmployeeContainer>())
                    foreach (var feet in staff.SpawnPoints.Select(static point => point.Position))
                    {
                        var (beside, above) = (Math.Abs(middle.X - feet.X) - half.X, middle.Y - feet.Y - half.Y);
                        Assert.False(beside < 0.25f && above is > 0 and < 1.5f, $"{level.Name}: the price of {station.Object.Name} hides who waits at {feet}.");
                    }
            }
        }
    }
}
