using Farmstead.Cafe;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Guests of several kinds wait at the counter, on the road or in boats, and Robin is alone.</summary>
[Collection(RunningGame.Name)]
public sealed class TurnTests
{
    [Theory]
    [InlineData("meadow1evening")]
    [InlineData("meadow1evening", 3)]
    [InlineData("valley1")]
    [InlineData("meadow3evening")]
    [InlineData("valley1thaw")]
    public void WhoHasWaitedLongestIsServedFirst(string place, int stalls = 1)
    {
        using var game = new StartedGame();
        game.GoTo(place);
        var level = Player.Level;
        foreach (var station in level.StationsController.Stations.OrderBy(static station => station.BuildPrice).Take(stalls).ToList()) station.Upgrade(default);
        var served = new List<OrderData>();
        level.OrdersController.OnOrderComplete += served.Add;
        game.Host.Step(1800);
        Assert.True(served.Count > 10, $"Only {served.Count} guests were served.");
        // Some come before the stall that they want is built.
        var early = level.Object.GetBelow<CustomerContainer>().SelectMany(static guests => guests.ImplsEnumerable<CustomerImpl>())
            .Select(static guest => guest.OrderExt?.OrderData.Value).OfType<OrderData>()
            .Where(order => !level.StationsController.Stations.Any(station => station.StationConfig == order.OrderStationConfig && station.EntitiesCount > 0))
            .Select(static order => order.Number);
        // Others who still wait count as well.
        var overtaken = Enumerable.Range(1, served.Max(static order => order.Number)).Except(early)
            .Max(number => served.TakeWhile(order => order.Number != number).Count(order => order.Number > number));
        Assert.True(overtaken <= 3, $"Somebody was overtaken by {overtaken} others.");
    }
}
