/*
 * Plays through the places and checks animals that join only when something has been completed.
 * One test sets the balance below and then above an animal's price and taps its spot each time,
 * watching the popup, the payment and the effect on a stall's reward. The other raises all stalls
 * to their maximum and waits for a cat to appear and turn. Both steer the game through Player and
 * read the current level from it.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Late places wait for something that the player completes.</summary>
[Collection(RunningGame.Name)]
public sealed class AwaitedTests
{
    [Fact]
    public void ATapOnItsSpotSaysWhatIsMissingAndAnotherOnePaysForItAsSoonAsOneCan()
    {
        using var player = Player.At("meadow1evening");
        var count = 0;
        foreach (var _ in player.TravelOn())
        {
            var level = Player.Level;
            // Places without an awaited animal are passed over; the count at the end makes sure
            // that ten had one.
            if (level.AnimalsController.Animals.FirstOrDefault(static animal => animal.TryGetExt<AwaitedAnimalExt>(out var _)) is not { } missing) continue;
            count++;
            var spot = missing.Object.Parent!.Find("spot")!;
            var point = Hand.PointOf(new Vector3(spot.Get<BoxCollider>()!.WorldBounds.Center, 0));
            // The name, price and stall are read before anything is paid, as later checks compare
            // against them. The stall has to be open already, so that it has a reward to compare.
            var (name, price, stall) = (missing.AnalyticsName, missing.GetExt<AwaitedAnimalExt>()!.Price, level.StationsController.Stations.First(static stall => stall.State != StationState.Foundation));

            LevelCurrencyHandler.Instance.SetResource(price / 2, MoneyGame.Change);
            player.Press(point);
            Assert.True(ScreensManager.Instance.IsPopupShowed<TaskInfoPopup>(), $"Nobody says what {name} costs.");
            Assert.False(missing.Object.Active, $"{name} came without being paid.");

            // The reward has to be remembered before the payment, because the payment may raise
            // it.
            var income = stall.ResultReward.Value;
            LevelCurrencyHandler.Instance.SetResource(1.5 * price, MoneyGame.Change);
            // The popup of the first tap is still open here. This tap must not buy anything
            // although the money is there; the purchase belongs to the next one, a second later.
            player.Press(point);
            Assert.False(missing.Object.Active, $"{name} was paid by somebody who was not asked.");
            player.Step(1);
            player.Press(point);
            Assert.True(missing.Object.Active && !spot.Active, $"{name} was paid and did not come.");
            // One price is taken from one and a half, which leaves 0.5. The range reaches up to
            // 0.6 because the café may earn something in between.
            Assert.InRange(LevelCurrencyHandler.Instance.Balance / price, 0.49, 0.6);
            // A blanket brings guests.
            var isForGuests = level.BoostersController.BoosterInfos.First(info => info.Id == name).ImplData is AddCustomerUpgradeData;
            // With a reward of 100 before, an animal that adds guests leaves it at 100, and
            // another one raises it to 125. A thousandth of the old reward is allowed for
            // rounding.
            Assert.Equal((isForGuests ? 1 : 1.25) * income, stall.ResultReward.Value, 0.001 * income);
        }
        Assert.Equal(10, count);
    }

    [Fact]
    public void AnAnimalThatMovesInLooksAboutAtOnce()
    {
        using var player = Player.At("valley2");
        var cat = Player.Level.AnimalsController.Animals.Single(static animal => animal.AnalyticsName == "snowCat");
        Assert.False(cat.Object.Active);
        foreach (var station in Player.Level.StationsController.Stations)
            while (!station.IsMax.Value) station.Upgrade(default);
        // The cat is hidden until the stalls are complete, and one second is enough for it to
        // come.
        player.Step(1);
        Assert.True(cat.Object.Active);
        // A changed horizontal scale of the skeleton means that the cat has turned to the other
        // side. The side is kept first, since either may be the one it starts with.
        var side = cat.Skeleton!.ScaleX;
        player.StepUntil(() => cat.Skeleton.ScaleX != side, "The cat sits there like a stone.", 30);
    }
}
