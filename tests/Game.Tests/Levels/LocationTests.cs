/*
 * Checks how a road of places turns level numbers and place indices into levels and places, and
 * how saved levels compare. Settings builds the road from counts of levels per place, sets the two
 * lists by member name and calls Refresh before the lookups run.
 */
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Levels;

public sealed class LocationTests
{
    /// <summary>
    /// Two tutorial levels and 3 + 3 + 4 normal ones make 12. So 13 and 25 come back to level 1,
    /// and 0 wraps backwards to 12.
    /// </summary>
    [Theory]
    [InlineData(1, 1)]
    [InlineData(12, 12)]
    [InlineData(13, 1)]
    [InlineData(25, 1)]
    [InlineData(24, 12)]
    [InlineData(0, 12)]
    public void LevelNumbersGoRoundThroughAllLevels(int number, int level) =>
        Assert.Equal(level, Settings([2], [3, 3, 4]).LevelInfoByNumber(number).Level?.Number);

    /// <summary>
    /// Index 0 is the tutorial and 1 to 3 are normal places. Index 4 is one past them and gives 1
    /// again, as does 7 after another round.
    /// </summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(1, 1)]
    [InlineData(3, 3)]
    [InlineData(4, 1)]
    [InlineData(7, 1)]
    public void TheTutorialComesOnceAndTheOtherPlacesAgainAndAgain(int index, int location) =>
        Assert.Equal(location, Settings([1], [1, 1, 1]).LocationByIndex(index)?.Index);

    /// <summary>
    /// Index 5 lies past the two tutorial places and stays at the last one, index 1, as there is
    /// nothing to repeat. A road without places gives a null level and does not throw.
    /// </summary>
    [Fact]
    public void WithoutNormalPlacesTheTutorialStays()
    {
        var settings = Settings([1, 1], []);
        Assert.Equal(1, settings.LocationByIndex(5)?.Index);
        Assert.Null(Settings([], []).LevelInfoByNumber(1).Level);
    }

    /// <summary>
    /// Winning outweighs progress, so 0.2 won beats 0.9 not won. Progress that differs by only
    /// 0.0005 counts as equal, while 0.1 decides. Math.Sign leaves just the direction of the
    /// result.
    /// </summary>
    [Theory]
    [InlineData(true, 0.2f, false, 0.9f, 1)]
    [InlineData(false, 0.5f, false, 0.5005f, 0)]
    [InlineData(false, 0.5f, false, 0.6f, -1)]
    public void ACompletedLevelIsBetterThanAnyOther(bool isWon, float progress, bool isOtherWon, float other, int order) =>
        Assert.Equal(order, Math.Sign(new CommonLevelSaveInfo(progress, isWon, 0, 0, 0)
            .CompareTo(new CommonLevelSaveInfo(other, isOtherWon, 0, 0, 0))));

    private static CommonLocationsSettings Settings(int[] tutorial, int[] normal)
    {
        var settings = new CommonLocationsSettings()
            .With("tutorialLocationInfos", Locations(tutorial))
            .With("locationInfos", Locations(normal));
        settings.Refresh();
        return settings;
    }

    private static List<CommonLocationInfo> Locations(int[] levels) => [.. levels.Select(count => new CommonLocationInfo
    {
        LevelInfos = [.. Enumerable.Range(0, count).Select(i => new CommonLevelInfo().With("name", $"level{count}_{i}"))],
    })];
}
