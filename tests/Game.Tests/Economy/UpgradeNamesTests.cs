namespace Farmstead.Game.Tests.Economy;

[Collection(RunningGame.Name)]
public sealed class UpgradeNamesTests
{
    /// <summary>If two upgrades had the same name, the first would seem not to have been bought.</summary>
    [Fact]
    public void NoTwoUpgradesOfAPlaceHaveTheSameName()
    {
        using var player = Player.At("meadow1");
        var twins = new List<string>();
        foreach (var _ in player.TravelOn())
            twins.AddRange(Player.Level.BoostersController.BoosterInfos.GroupBy(static upgrade => Texts.Get(upgrade.ResultTitle))
                .Where(static alike => alike.Count() > 1)
                .Select(static alike => $"{Player.Level.Name}: {string.Join(", ", alike.Select(static upgrade => upgrade.Id))}"));
        Assert.True(twins.Count == 0, string.Join("\n", twins));
    }
}
