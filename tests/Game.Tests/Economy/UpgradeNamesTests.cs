namespace Farmstead.Game.Tests.Economy;

[Collection(RunningGame.Name)]
public sealed class UpgradeNamesTests
{
    /// <summary>If two upgrades looked the same, the first would seem not to have been bought.</summary>
    [Fact]
    public void UpgradesThatFollowEachOtherNeverLookTheSame()
    {
        using var player = Player.At("meadow1");
        var twins = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            var shown = Player.Level.BoostersController.BoosterInfos.OrderBy(static upgrade => upgrade.ResultPrice.Value).ToList();
            twins.AddRange(shown.Zip(shown.Skip(1))
                .Where(static pair => pair.First.Config == pair.Second.Config && pair.First.ResultTitle == pair.Second.ResultTitle)
                .Select(static pair => $"{Player.Level.Name}: {pair.First.Id}, {pair.Second.Id}"));
        }
        Assert.True(twins.Count == 0, string.Join("\n", twins));
    }
}
