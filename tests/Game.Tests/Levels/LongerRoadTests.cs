/*
 * Puts an extra level into a copy of the game's content and checks that a saved farm survives it.
 * The farm is first brought to a named level and round with the usual content. The same disk is
 * then started twice with the longer road, and Describe must give the same text before and after.
 */
using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Levels;

/// <summary>A new version puts a level between the second and the third.</summary>
[Collection(RunningGame.Name)]
public sealed class LongerRoadTests
{
    [Theory]
    [InlineData("meadow3", 1)]
    [InlineData("valley4thaw", 1)]
    [InlineData("meadow3evening", 2)]
    public void AFarmStaysInItsLevelWithAllThatOpensAndIsFoundThere(string name, int round)
    {
        // The road is rewritten on disk, so the test works in a copied folder and leaves the
        // game's own content alone.
        using var content = new TestFolder();
        content.CopyGameContent();
        const string Road = "Resources/Levels/Locations.jsonc";
        const string Third = """{ "levelPrefabAsset": "@Levels/Meadow3",""";
        // The new level goes right before Meadow3. Should the searched text no longer match the
        // content, Replace changes nothing, and the expected extra completed level is missing
        // below.
        content.Write(Road, File.ReadAllText(content.PathOf(Road)).Replace(Third, """{ "levelPrefabAsset": "@Levels/BusyDay" }, """ + Third, StringComparison.Ordinal));

        var game = new StartedGame();
        try
        {
            var (level, location) = Provider.Config.LevelInfoByName(name);
            // The save must agree with itself: the levels before this one count as won for the
            // given round, and the place index below runs on through the rounds. In round 2 a
            // place with index 0 is stored as 0 plus the number of places.
            Provider.Save.CompletedLevelsCount.Value = Provider.Config.CountWon(level!.Number - 1, round);
            game.GoTo(level.Number);
            Provider.Save.CurrentLocationIndex = location!.Index + (round - 1) * Provider.Config.LocationInfos.Count;
            game = game.Pass(TimeSpan.Zero, restarts: true);
            // An upgraded stall gives Describe something that a freshly made level would not have.
            Player.Level.StationsController.Stations[1].Upgrade(default);
            var (farm, won) = (Describe(), Provider.Save.CompletedLevelsCount.Value);
            // The first start adapts the save to the longer road. The second reads what the first
            // one wrote, and must not count the new level again: both expect won + 1.
            for (var start = 1; start <= 2; start++)
            {
                // The disk is fetched while the game still exists, and quitting comes before
                // Restart, so that the next game finds what was saved on leaving.
                var disk = (MemoryDisk)game.Host.Host.Disk;
                game.Host.Host.Application.Quit();
                game.Dispose();
                game = new StartedGame(disk: disk.Restart(), contentFolder: content.Path);
                Assert.Equal((farm, won + 1, round), (Describe(), Provider.Save.CompletedLevelsCount.Value, Provider.Config.Round));
            }
        }
        finally
        {
            game.Dispose();
        }
    }

    private static LevelProvider Provider => LevelsManager.Instance.MainProvider;

    /// <summary>The player's level with its stalls and goals, the features that open there, and how far away some finds are.</summary>
    private static string Describe() => string.Join(' ', [
        Player.Level.Name,
        .. Player.Level.StationsController.Stations.Select(static stall => stall.CurrentLevel.Value),
        .. Player.Level.QuestsController.Quests.Select(static goal => $"{goal.QuestInfo.Id}:{goal.State.Value}"),
        .. Content.Load<FeatureDoorsConfig>("Levels/Doors/All")!.Doors.Where(static door => door.CanOpen).Select(static door => door.Name),
        .. new[] { "Clothes/Pieces/WoollyHat", "Clothes/Pieces/CloudHat", "Barn/Cards/Snowman" }
            .Select(static thing => FirstFinds.CountPlacesTo(Content.Load<RewardSO>(thing)!)),
    ]);
}
