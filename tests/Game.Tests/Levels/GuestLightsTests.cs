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
        var gifts = 0;
        // Nothing else pays so much at once.
        LevelCurrencyHandler.Instance.UpdateBalance += change =>
        {
            var minute = Player.Level.StationsController.IncomeInMinute;
            if (minute > 0 && change.newBalance - change.oldBalance >= Math.Round(0.45 * minute)) gifts++;
        };
        Player.Level.OrdersController.OnOrderComplete += _ => lit.Add(lights.Count(static light => light.Active));
        player.StepUntil(() => lit.Count > lights.Count, "Nobody was served.");
        Assert.All(lit.Zip(lit.Skip(1)), next => Assert.Equal(next.First % lights.Count + 1, next.Second));
        Assert.Equal(1, gifts);
    }
}
