/*
 * Checks which stalls of valley1 have a price plate, judged by Look.Plate not being null, as
 * stalls are bought, as money comes in and when two cost the same.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;

namespace Farmstead.Game.Tests.Economy;

[Collection(RunningGame.Name)]
public sealed class PlotPromisesTests
{
    [Fact]
    public void OnlyTheNextStallsShowTheirPriceAndOthersCanBeBoughtAllTheSame()
    {
        using var player = new Player(place: "valley1");
        var stalls = Player.Level.StationsController.Stations.OrderBy(static stall => stall.BuildPrice).ToList();
        Assert.Equal([true, true, false, false, false, false], Priced());

        stalls[0].Upgrade(default);
        // A bought stall still counts here, so one purchase takes the plates from two to three.
        Assert.Equal([true, true, true, false, false, false], Priced());

        // Enough for the dearest stall is enough for each of them, so all six get a plate.
        Player.Purse.SetResource(stalls[^1].BuildPrice, ResourceChangeInfo.EmptyCollect);
        player.Step(1);
        Assert.All(Priced(), Assert.True);
        stalls[^1].Upgrade(default);
        Assert.True(stalls[^1].Look.Stall!.Object.ActiveInHierarchy);

        IEnumerable<bool> Priced() => stalls.Select(static stall => stall.Look.Plate is not null);
    }

    [Fact]
    public void StallsMayCostTheSame()
    {
        using var player = new Player();
        var prices = Content.Load<LevelBalanceConfig>("Stations/Valley1/Balance")!.GetExt<StationPriceBalanceConfigExt>()!.Prices;
        // The price is changed before the level is entered, and the tie must not bring a third
        // plate.
        prices[2] = prices[1];
        player.GoTo("valley1");
        Assert.Equal(2, Player.Level.StationsController.Stations.Count(static stall => stall.Look.Plate is not null));
    }
}
