using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>
/// Ten minutes in a place with everybody hired, every stall open and all festivals at once, as the automatic player goes on with it.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class FacesTests
{
    private const double Frame = 1 / 20.0;

    [Theory]
    [InlineData(4)]
    [InlineData(7)]
    [InlineData(12)]
    [InlineData(22)]
    public void NothingHidesAFace(int place)
    {
        using var folder = new TestFolder();
        using var game = new SteppedGame(new Request { ContentFolder = TestHost.GameContent, Seed = 1 }, folder.Path, new SteppedTime(Pace.FirstMorning));
        // The place is played at the pace that it has by itself: the player brings nothing along.
        game.GoToLevel(place, withLuggage: false);
        var level = Level.Current!;
        BuyEverything(level);
        game.Wait(2);
        OpenParcels(level);
        game.Wait(5);
        foreach (var festival in FestivalManager.Instance.Entities) festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        game.Player = new AutomaticPlayer();

        var faces = new Faces();
        var second = 0;
        for (; second < 600 && Level.Current == level; second++)
        {
            // Who has no money changes nothing any more, and does not go on to the next place.
            LevelCurrencyHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
            for (var time = 0.0; time < 1; time += Frame) game.Step(Frame);
            faces.Look(level, second);
        }
        // At the end the player may go to the market.
        Assert.InRange(second, 570, 600);
        Assert.True(faces.Complaints.Count == 0, string.Join("\n", faces.Complaints));
    }

    private static void BuyEverything(Level level)
    {
        // There is still something to raise: who had finished would leave.
        foreach (var station in level.StationsController.Stations)
            while (station.CurrentLevel.Value < 24) station.Upgrade(default);
        foreach (var upgrade in level.BoostersController.BoosterInfos) level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
    }

    private static void OpenParcels(Level level)
    {
        foreach (var station in level.StationsController.Stations) station.BoxController.OpenAllBoxes();
        foreach (var staff in level.Employees) staff.BoxController.OpenAllBoxes();
    }
}
