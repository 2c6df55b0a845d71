using Farmstead.Money;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class GuestLightsTests
{
    private const int SleepingDucks = 14;

    [Fact]
    public void EachGuestLeavesALightAndTheLastOneBringsLuck()
    {
        using var player = Player.At(SleepingDucks);
        var lights = Player.Level.Object.Find("pond")!.Find("lights")!.Children;
        var lit = new List<int>();
        var (last, gift, gifts) = (0.0, 0.0, 0);
        LevelCurrencyHandler.Instance.UpdateBalance += change =>
        {
            last = change.newBalance - change.oldBalance;
            gift = Math.Round(Player.Level.StationsController.IncomeInMinute / 4);
        };
        // The level has done its part when this hears of it.
        Player.Level.OrdersController.OnOrderComplete += _ =>
        {
            lit.Add(lights.Count(static light => light.Active));
            if (last == gift) gifts++;
        };
        player.StepUntil(() => lit.Count > lights.Count, "Nobody was served.");
        Assert.All(lit.Zip(lit.Skip(1)), next => Assert.Equal(next.First % lights.Count + 1, next.Second));
        Assert.Equal(1, gifts);
    }
}
