/*
 * Plays the first level from its stations to the move to the next one, and checks that a farm
 * survives a restart. Stations are upgraded and coins given directly, without guests. The move has
 * an order: the old level is prepared and finished before LocalGameManager creates the new one.
 */
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Game.Tests.Levels;

/// <summary>The farm's first level with all its content.</summary>
[Collection(RunningGame.Name)]
public sealed class FarmTests
{
    /// <summary>
    /// Looked up at each use, so after the move it means the new level; a test that needs the
    /// earlier one has to keep it, as "old" does.
    /// </summary>
    private static Level Level => Player.Level;

    private static LevelCurrencyHandler Purse => LevelCurrencyHandler.Instance;

    [Fact]
    public void TheWayOnOpensWithTheLastStationAndItsPrice()
    {
        using var game = new StartedGame();
        game.Host.Step(5);
        foreach (var station in Level.StationsController.Stations)
        {
            // Asked before each station is raised to its maximum: the way may open after the last
            // one and no sooner.
            Assert.False(Level.CanChangeLocation.Value);
            while (!station.IsMax.Value) station.Upgrade(default);
        }
        // One coin short of the price, the way is open but not yet ready; the next coin makes it
        // so.
        Purse.SetResource(Level.GoNextLocationPrice.Value - 1, ResourceChangeInfo.EmptyCollect);
        Assert.Equal((true, false), (Level.CanChangeLocation.Value, Level.ChangeLocationReady.Value));
        Purse.AddResource(1, ResourceChangeInfo.EmptyCollect);
        Assert.True(Level.ChangeLocationReady.Value);

        var old = Level;
        old.PrepareForTransfer(LocationChangeType.NextLevel);
        old.FinishLevel(isWin: true);
        var created = LocalGameManager.Instance.CreateMainLevel(StartLevelType.NextCommon);
        // The new level is created by a task that goes on while the game steps, so it gets ten
        // steps before it is asked for its result.
        for (var i = 0; i < 10; i++) game.Host.Step();
        Assert.True(created.IsCompletedSuccessfully);
        Assert.NotSame(old, Level);
        Assert.Equal((0, 0, true), (Purse.Balance, Level.StationsController.BuiltCount, Level.IsFirstLaunch));
    }

    [Fact]
    public void AFarmIsFoundAsItWasLeft()
    {
        var disk = new MemoryDisk();
        using (var left = new StartedGame(disk: disk))
        {
            left.Host.Step(5);
            Assert.True(Level.IsFirstLaunch);
            Level.StationsController.Stations[0].Upgrade(default);
            Purse.AddResource(7, ResourceChangeInfo.EmptyCollect);
            left.Host.Host.Application.Quit();
        }
        using var game = new StartedGame(disk: disk.Restart());
        Assert.Equal((7, 1, false), (Purse.Balance, Level.StationsController.BuiltCount, Level.IsFirstLaunch));
    }
}
