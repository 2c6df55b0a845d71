using Farmstead.Cafe;
using Farmstead.Economy;

namespace Farmstead.Game.Tests.Economy;

/// <summary>What the farm earns in a minute stands under the coins, and nights and gifts go by it.</summary>
[Collection(RunningGame.Name)]
public sealed class EarningsTests
{
    internal static List<StationContainer> Built =>
        [.. Player.Level.StationsController.Stations.Where(static stall => stall.State != StationState.Foundation)];

    /// <summary>Two stalls have sold as much as each other; then, for half a minute, guests only want what one of them has.</summary>
    /// <param name="known">How much they have sold in a minute; 0 where nobody has looked yet, and an upgrade is bought at once.</param>
    [Theory]
    [InlineData(10, 10, false, 10)]
    [InlineData(10, 20, false, 12)]
    [InlineData(10, 0, false, 10)]
    [InlineData(10, 13, true, 10)]
    [InlineData(0, 20, false, 20)]
    public void StallsShareWhatIsBoughtWhateverGuestsHappenToChooseAndPay(double known, int bought, bool isHelped, double sold)
    {
        using var player = Begin("meadow2", known);
        Player.Level.Earnings.Dispose();
        Player.Level.Earnings.Initialize();
        Player.Level.Earnings.Expect(Player.Level.Earnings.InMinute);
        // The first stall of a place opens at any time.
        if (known == 0) Player.Level.Earnings.Refresh(20);
        if (isHelped) ProduceSpeedProfitService.Instance.AddActiveTime(300);
        Sell(bought);
        // Who buys upgrades again and again must not keep the game from learning.
        if (known > 0) Player.Level.Earnings.Expect(Player.Level.Earnings.InMinute);
        Player.Level.Earnings.Refresh(30);
        Assert.All(Built, stall => Assert.Equal(sold, stall.SaveData.SoldInMinute, 1e-5));
    }

    /// <summary>They would seem to bring next to nothing, and the income would fall again as soon as they are there.</summary>
    [Fact]
    public void WhatComesInTheMidstOfTheFirstLookIsJudgedByANewOne()
    {
        using var player = Begin("meadow2", 0);
        Player.Level.Earnings.Initialize();
        Sell(10);
        Player.Level.Earnings.Refresh(29);
        Player.Station("eggs").Upgrade(default);
        Player.Station("eggs").BoxController.OpenAllBoxes();
        Sell(10);
        Player.Level.Earnings.Refresh(29);
        Player.Level.Earnings.Expect(2 * Player.Level.Earnings.InMinute);
        Sell(12);
        Player.Level.Earnings.Refresh(30);
        Assert.All(Built, static stall => Assert.Equal(8, stall.SaveData.SoldInMinute, 1e-5));
    }

    /// <param name="share">Farms of an earlier version have saved this in place of what was sold.</param>
    [Theory]
    [InlineData(12, 0.5, 12)]
    [InlineData(0, 1.5, 36)]
    [InlineData(0, 0, 14.1)]
    [InlineData(1e300, 1e300, 14.1)]
    public void WhatAFarmHasSavedCountsUntilItIsPlayed(double saved, double share, double sold)
    {
        using var player = Begin("meadow2", saved);
        Player.Level.SaveData.StationsSaveData.EarnedShare = share;
        Assert.Equal(sold, Player.Level.Earnings.FindSold(Player.Station("bread")), 0.05);
    }

    /// <param name="waiting">How often work waits for free hands.</param>
    /// <param name="sold">What each of then three stalls sells, where two have sold 12.</param>
    [Theory]
    [InlineData("meadow2", "eggs", 0, 8)]
    [InlineData("meadow1evening", "corn", 1, 8)]
    [InlineData("meadow1evening", "corn", 0, 12)]
    public void ANewStallTakesItsPartAtOnceUnlessItBringsGuestsForWhomThereIsTime(string place, string id, double waiting, double sold)
    {
        using var player = Begin(place, 12, waiting);
        var (stall, before) = (Player.Station(id), Player.Level.Earnings.InMinute);
        var promised = Player.Level.Earnings.FindGain(stall, stall.FirstLevel);
        stall.Upgrade(default);
        Assert.Equal([sold, sold, sold], Built.Select(static built => Math.Round(built.SaveData.SoldInMinute, 6)));
        Assert.Equal(1 + promised, Player.Level.Earnings.InMinute / before, 1e-6);
    }

    /// <summary>In a place with two stalls, what was sold and how often work has waited is known.</summary>
    internal static Player Begin(string place, double sold, double waiting = 0)
    {
        var player = Player.At(place);
        player.Step(40);
        Player.Level.Earnings.Refresh(30);
        foreach (var stall in Built) stall.SaveData.SoldInMinute = sold;
        var places = Player.Level.SaveData.BoostersSaveData.Waiting;
        for (var i = 0; i < places.Count; i++) places[i] = waiting;
        return player;
    }

    /// <summary>Guests buy from the first stall, beside which they could choose the others.</summary>
    private static void Sell(int count)
    {
        var order = Player.Level.MainContainer!.ImplsEnumerable<CustomerImpl>().First(static guest => guest.OrderExt?.OrderData.Value is not null)
            .OrderExt!.OrderData.Value!;
        order.SetOrderData(Built[0].StationConfig, 1);
        for (; count > 0; count--) Player.Level.Earnings.Count(order, 1e9);
    }
}
