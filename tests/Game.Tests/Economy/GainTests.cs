using Farmstead.Money;

namespace Farmstead.Game.Tests.Economy;

/// <summary>Each upgrade says what it will bring, and the farm's income a minute rises by that as soon as it is bought.</summary>
[Collection(RunningGame.Name)]
public sealed class GainTests
{
    /// <summary>Guests pick their corn in the field: there, staff have nothing to do.</summary>
    [Theory]
    [InlineData("eggs", "eggs_income_1", 0.99, 1)]
    [InlineData("eggs", "corn_income_1", 0, 0.01)]
    [InlineData("eggs", "cook_2", 0.05, 0.34)]
    [InlineData("corn", "cook_2", 0, 0.01)]
    [InlineData("corn", "waiter_1", 0, 0.01)]
    [InlineData("corn", "shoes_1", 0, 0.01)]
    public void AnUpgradeBringsWhatItSays(string dearest, string id, double least, double most)
    {
        using var player = Player.At("meadow3");
        foreach (var station in (string[])["eggs", "corn"])
        {
            player.Buy(station, 1);
            Player.Station(station).BoxController.OpenAllBoxes();
        }
        player.Step(120);
        Player.Station(dearest).IncomeMultiplier.Value = 1e9f;
        var (level, upgrade) = (Player.Level, Player.Level.BoostersController.BoosterInfos.First(upgrade => upgrade.Id == id));
        var (gain, before) = (upgrade.Config.UpgradeImpl.FindGain(level, upgrade.ImplData), level.Earnings.InMinute);
        level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
        Assert.InRange(gain, least, most);
        Assert.Equal(gain, upgrade.Gain);
        Assert.Equal(1 + gain, level.Earnings.InMinute / before, 1e-6);
    }

    /// <summary>
    /// One of two stalls is three times as dear, and sells a third. At the pond two people work for four guests, at the shore three
    /// for five; in the square, each stall but one has a cook of its own.
    /// </summary>
    /// <param name="waiting">How often work waits for free hands, wherever staff have some.</param>
    [Theory]
    [InlineData("meadow2", "waiter_1", 1, 0.5)]
    [InlineData("meadow2", "waiter_1", 0.5, 0.375)]
    [InlineData("meadow2", "waiter_1", 0, 0)]
    [InlineData("shore1", "guests_1", 0, 1 / 6.0)]
    [InlineData("shore1", "guests_1", 1, 0)]
    [InlineData("valley3", "cars_1", 0, 0)]
    [InlineData("meadow2", "stoves_1", 0, 0.186)]
    [InlineData("meadow2", "shoes_1", 0, 0.25 / 3)]
    public void MoreAndFasterHandsBringAsMuchAsTheWorkThatWaits(string place, string id, double waiting, double gain)
    {
        using var player = EarningsTests.Begin(place, 12, waiting);
        var (cheap, dear) = (EarningsTests.Built[0], EarningsTests.Built[1]);
        dear.IncomeMultiplier.Value *= (float)(3 * cheap.Reward.Value / dear.Reward.Value);
        dear.SaveData.SoldInMinute = cheap.SaveData.SoldInMinute / 3;
        var upgrade = Player.Level.BoostersController.BoosterInfos.First(upgrade => upgrade.Id == id);
        Assert.Equal(gain, upgrade.Config.UpgradeImpl.FindGain(Player.Level, upgrade.ImplData), 0.005);
    }

    /// <summary>Guests want to order, goods to be made, and dishes to be carried to the guests.</summary>
    [Theory]
    [InlineData("meadow2", 0)]
    [InlineData("meadow2", 1)]
    [InlineData("valley4thaw", 2)]
    public void WhereHandsAreFewWorkWaitsNowAndThen(string place, int work)
    {
        using var player = EarningsTests.Begin(place, 12);
        player.Step(90);
        Assert.InRange(Player.Level.SaveData.BoostersSaveData.Waiting[work], 0.02, 0.9);
    }

    /// <summary>A cook is next, and dearer corn costs twice as much. The offer stays the same after a restart.</summary>
    [Theory]
    [InlineData("bread", "cook_2")]
    [InlineData("corn", "corn_income_1")]
    public void ALetterPaysForWhatBringsMostOfWhatIsNear(string dearest, string id)
    {
        var player = EarningsTests.Begin("meadow2", 12, 1);
        Player.Purse.SetResource(0, ResourceChangeInfo.EmptyCollect);
        Player.Station(dearest).SaveData.SoldInMinute = 5e3;
        var upgrades = Player.Level.BoostersController;
        foreach (var upgrade in upgrades.BoosterInfos.Take(3)) upgrades.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
        var offered = FindOffered();
        player = player.Pass(TimeSpan.FromMinutes(1), restarts: true);
        using var _ = player;
        Assert.Equal((id, id), (offered, FindOffered()));

        static string? FindOffered() => Player.Level.BoostersController.SpecialController.CurrentSpecialUpgrade.Value?.Id;
    }

    /// <summary>The income stands on the screen all the time.</summary>
    [Fact]
    public void NothingIsMadeInAFrameToKnowWhatTheFarmEarns()
    {
        using var player = Player.At("meadow2");
        player.Step(65);
        Assert.Equal(0, Memory.AllocatedBy(static () =>
        {
            Player.Level.Earnings.Refresh(0.01f);
            Player.Level.Staffing.Refresh(0.01f);
            _ = Player.Level.Earnings.InMinuteNow;
        }));
    }
}
