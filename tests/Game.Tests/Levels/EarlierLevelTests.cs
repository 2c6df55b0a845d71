/*
 * Starts the game on a disk with separate save files for stations, upgrades and goals, and checks
 * that the level takes their contents into its own save once. A second start then shows that the
 * level's save counts and the old station data is empty.
 */
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Saving;

namespace Farmstead.Game.Tests.Levels;

/// <summary>A farm of a version that kept stations, upgrades and goals in files of their own.</summary>
[Collection(RunningGame.Name)]
public sealed class EarlierLevelTests
{
    [Fact]
    public void WhatWasReachedIsTakenOverOnce()
    {
        var disk = new MemoryDisk();
        disk.Replace("StationsSaveData.stovasave", BinarySaveFormat.Write("{\"Stations\":{\"0\":{\"StationLevel\":7}}}"));
        disk.Replace("BoostersSaveData.stovasave", BinarySaveFormat.Write("{\"Purchased\":[\"cook_1\"]}"));
        disk.Replace("LevelQuestsSaveData.stovasave", BinarySaveFormat.Write("{\"Quests\":{\"build_milk\":{\"State\":3}}}"));
        using (var game = new StartedGame(disk: disk))
        {
            Assert.Equal((7, "cook_1"), See());
            // What the farm has paid for is not paid again.
            Assert.Equal(
                LevelQuestState.Completed,
                Player.Level.QuestsController.Quests.Single(static goal => goal.QuestInfo.Id == "build_milk").State.Value);
            // Raises the station from 7 to 8, so that the second start can tell the two sources
            // apart: taking over the old file again would bring back 7.
            Player.Level.StationsController.Stations[0].Upgrade(default);
            game.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        Assert.Equal((8, "cook_1"), See());
        Assert.Empty(StovanicSave.Instance.GetData<StationsSaveData>()!.Stations);
    }

    /// <summary>
    /// Gives the first station's level and the bought upgrades, joined by spaces, so one comparison
    /// also catches an upgrade that was added twice.
    /// </summary>
    private static (int, string) See()
    {
        var level = Player.Level;
        return (level.StationsController.Stations[0].CurrentLevel.Value, string.Join(' ', level.SaveData.BoostersSaveData.Purchased));
    }
}
