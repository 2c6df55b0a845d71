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
    [InlineData("eggs", "cook_2", 0.1, 0.34)]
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
