/*
 * Checks that a saved level keeps the prices and incomes it was begun with, and that the next
 * level gets the present ones. Each test sets SaveData.Numbers, quits, and starts again from the
 * same disk, because the choice shows when a level is loaded.
 */
namespace Farmstead.Game.Tests.Levels;

/// <summary>A farm that was in the middle of a place when the numbers of all places changed.</summary>
[Collection(RunningGame.Name)]
public sealed class EarlierNumbersTests
{
    [Fact]
    public void AFarmGoesOnAsItWasBegunUntilTheNextPlace()
    {
        var disk = new MemoryDisk();
        using (var before = Player.At(5, disk))
        {
            Player.Level.SaveData.Numbers = 0;
            Player.Level.SaveData.StationsSaveData.Stations[0].StationLevel = 49;
            Player.Level.SaveData.BoostersSaveData.Purchased.Add("cook_4");
            before.Host.Host.Application.Quit();
        }
        using var player = new Player(disk.Restart());
        // Level 49 and the bought "cook_4" come from the save; the price at that level and the two
        // cooks follow from the first numbers.
        var (lemonade, cooks) = (Player.Station("lemonade"), Player.Level.Employees.Single(static staff => staff.Name == "cooks"));
        // What the button said before the numbers changed.
        Assert.Equal((49, 153710995611989, 2), (lemonade.CurrentLevel.Value, Math.Round(lemonade.GetPriceForLevel(49)), cooks.Count));
        // Once the player arrives at level 6 the old numbers are left behind, and PricesPower is
        // below 1.
        player.FinishLevel();
        player.SetOut();
        player.StepUntil(static () => Player.Level.LevelInfo!.Number == 6, "The player did not arrive.");
        Assert.True(Player.Level is { SaveData.HasFirstNumbers: false, Setup.PricesPower: < 1 });
    }

    [Fact]
    public void AFarmKeepsTheNumbersOfItsOwnTime()
    {
        var disk = new MemoryDisk();
        using (var before = Player.At(17, disk))
        {
            Player.Level.SaveData.Numbers = 1;
            before.Host.Host.Application.Quit();
        }
        using var player = new Player(disk.Restart());
        var first = Player.Level.BoostersController.BoosterInfos[0];
        // Dividing by CoinScale compares the price itself, whatever scale the level shows its
        // coins in.
        Assert.Equal((1, 9_000_000), (Player.Level.Setup.IncomesPower, first.SourcePrice.Value / Player.Level.CoinScale));
    }
}
