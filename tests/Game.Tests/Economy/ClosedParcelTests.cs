using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>Somebody builds stalls and never touches a parcel: guests get what they want all the same.</summary>
[Collection(RunningGame.Name)]
public sealed class ClosedParcelTests
{
    private static Level Level => Player.Level;

    private static IReadOnlyList<StationContainer> Stations => Level.StationsController.Stations;

    [Fact]
    public void GuestsAreServedInEveryPlaceWithoutAPress()
    {
        var game = new StartedGame();
        try
        {
            var count = LevelsManager.Instance.MainProvider.Config.LevelsCount;
            for (var number = 1; number <= count; number++)
            {
                LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value = count;
                StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = null;
                game.GoTo(number);
                Build(game, Stations.MinBy(static station => station.BuildPrice)!);
                foreach (var station in Stations.Where(static station => station.State == StationState.Foundation).Take(2).ToList()) Build(game, station);
                foreach (var station in Stations.Where(static station => station.State == StationState.Foundation)) station.Upgrade(default);
                // The window is left with parcels on the ground; some games end there.
                game = game.Pass(TimeSpan.FromHours(9), restarts: number % 8 == 2);
                ScreensManager.Instance.CloseAllPopups();
                game.Host.Step(60);
                Assert.All(Stations, station => Assert.True(station.EntitiesCount > 0, $"{number}: {station.Object.Name} stays closed."));
                Assert.True(CountServed(game, 90) >= 3, $"{number}: guests wait in vain.");
                Assert.All(Stations, station => AssertPlateLeadsTo(station, number));
            }
        }
        finally { game.Dispose(); }
    }

    /// <summary>Builds a stall. Until its parcel has opened, nobody may ask for what would be made there.</summary>
    private static void Build(StartedGame game, StationContainer station)
    {
        var canCookElsewhere = Stations.Any(static other => other.EntitiesCount > 0);
        station.Upgrade(default);
        for (var time = 0; time < 80; time++)
        {
            game.Host.Step();
            // A guest may come in the very step in which the parcel opens.
            if (station.EntitiesCount > 0) return;
            // Whoever waits for the opening of their stall, or of the first one, has not been asked yet.
            var isOrdered = Level.Object.GetBelow<CustomerContainer>()
                .SelectMany(guests => guests.ImplsEnumerable<CustomerImpl>().Select(static guest => guest.OrderExt?.OrderData.Value)
                    .Where(order => order?.State > OrderState.AwaitToTake || (canCookElsewhere && guests is not DefaultCustomerContainer { IsServed: false })))
                .Any(order => order?.OrderStationConfig == station.StationConfig);
            Assert.False(isOrdered, $"{Level.Name}: {station.Object.Name} cannot cook yet.");
        }
        Assert.Fail($"{Level.Name}: the parcel of {station.Object.Name} stays closed.");
    }

    private static int CountServed(StartedGame game, int seconds)
    {
        var served = 0;
        void Count(OrderData order) => served++;
        Level.OrdersController.OnOrderComplete += Count;
        game.Host.Step(10 * seconds);
        Level.OrdersController.OnOrderComplete -= Count;
        return served;
    }

    private static void AssertPlateLeadsTo(StationContainer station, int number)
    {
        var plate = (Rectangle)station.Object.Find("plate")!.Transform;
        var middle = plate.PointToWorld(new Vector3(plate.Area.Center, 0));
        var tapped = Colliders.FindTopmost(new Vector2(middle.X, middle.Y), ~0)?.Object.GetAbove<StationContainer>();
        Assert.True(tapped == station, $"{number}: the plate of {station.Object.Name} leads to {tapped?.Object.Name ?? "nothing"}.");
    }
}
