/*
 * Checks that each served guest lights one more lamp in the pond, and that filling it brings one
 * gift worth eight seconds of income. After each order the test notes the lit lamps and the coins
 * that guests did not pay.
 */
using Farmstead.Economy;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class GuestLightsTests
{
    private const string SleepingDucks = "meadow2evening";

    [Fact]
    public void EachGuestLeavesALightAndTheLastOneBringsLuck()
    {
        using var player = Player.At(SleepingDucks);
        var lights = Player.Level.Object.Find("pond")!.Find("lights")!.Children;
        // All that the player wears and owns counts, as for what guests pay.
        ProfitService.Instance.IncomeProfit.WriteValue("hat", "skins", 3);
        var lit = new List<int>();
        var gifts = new List<double>();
        var (before, paid) = (Player.Purse.Balance, 0.0);
        ProfitService.Instance.OnGuestPaid.Add(coins => paid += coins);
        Player.Level.OrdersController.OnOrderComplete += _ =>
        {
            lit.Add(lights.Count(static light => light.Active));
            // What came in beyond the guests' payments is a gift: 150 coins after 100, with 40
            // paid, leave 10. At 600 coins a minute, a gift of 80 counts as 60 * 80 / 600 = 8
            // seconds.
            var more = Player.Purse.Balance - before - paid;
            if (more > 1) gifts.Add(60 * more / Player.Level.Earnings.InMinute);
            (before, paid) = (Player.Purse.Balance, 0);
        };
        player.StepUntil(() => lit.Count > lights.Count, "Nobody was served.");
        // With five lights, 2 is followed by 3, and 5 by 5 % 5 + 1 = 1: a full pond starts again
        // with one light.
        Assert.All(lit.Zip(lit.Skip(1)), next => Assert.Equal(next.First % lights.Count + 1, next.Second));
        // Eight seconds' income, as the player reads.
        Assert.Equal(8, Assert.Single(gifts), 0.01);
    }
}
