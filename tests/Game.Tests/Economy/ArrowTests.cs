/*
 * Sets prices and gains on the stations of a test cafe and checks which one carries the arrow
 * after some seconds. Offer and LetPay overwrite what the choice depends on, Wait lets the cafe
 * choose again, and Marked lists the stations that show either of the two signs.
 */
using Farmstead.Economy;
using Farmstead.Game.Tests.Cafe;
using Farmstead.Money;

namespace Farmstead.Game.Tests.Economy;

/// <summary>The arrow on the station in which the player's coins bring most.</summary>
[Collection(RunningGame.Name)]
public sealed class ArrowTests : IDisposable
{
    private const int Price = 100;

    private readonly OpenCafe _cafe = new(stations: 2, levelChanges: """
        "level.questsController.infos": [ { "id": "goal", "questConfig": "@Stations/Milk/RaiseGoal", "target": 20, "reward": "@Economy/Rewards/LevelCurrency" } ]
        """);

    private StationContainer Milk => _cafe.Stations[0];

    private StationContainer Eggs => _cafe.Stations[1];

    private StationContainer Corn => _cafe.Stations[2];

    public void Dispose() => _cafe.Dispose();

    /// <summary>The goal asks for milk.</summary>
    [Fact]
    public void ItMarksWhereCoinsBringMostAndDoesNotJumpForALittle()
    {
        LetPay(2 * Price);
        Offer(Milk, gain: 10);
        // Eggs bring more, 15 against 10, yet milk keeps the arrow because the goal asks for it.
        Offer(Eggs, gain: 15);
        _cafe.Wait(61);
        Assert.Equal([Milk], Marked());

        // A gain of 23 is enough to win, but only after the longer wait; two seconds change
        // nothing.
        Offer(Eggs, gain: 23);
        _cafe.Wait(2);
        Assert.Equal([Milk], Marked());
        _cafe.Wait(60);
        Assert.Equal([Eggs], Marked());

        // Milk's 100 against 23 is a big enough lead for the arrow to move within two seconds.
        Offer(Milk, gain: 100);
        _cafe.Wait(2);
        Assert.Equal([Milk], Marked());

        // The other stall brings more, but cannot be paid.
        Offer(Eggs, gain: 1000, price: 1e9);
        _cafe.Wait(2);
        Assert.Equal([Milk], Marked());

        // The balance is set, not added to, so it covers exactly the building of the third
        // station.
        LetPay(Corn.BuildPrice);
        _cafe.Wait(2);
        Assert.Equal([Corn], Marked());
    }

    private static void Offer(StationContainer station, double gain, double price = Price)
    {
        // The gain is the difference between the next result and the present one, so it is added
        // to what the station brings now.
        station.Worth.NextResultReward.Value = station.ResultReward.Value + gain;
        station.Price.Value = price;
    }

    private static void LetPay(double price) => LevelCurrencyHandler.Instance.SetResource(price, ResourceChangeInfo.EmptyCollect);

    private IEnumerable<StationContainer> Marked() => _cafe.Stations.Where(static station =>
        station.Object.Find("canBuild")!.ActiveInHierarchy || station.Object.Find("canRaise")!.ActiveInHierarchy);
}
