/*
 * Tests the popup that offers to prolong festivals shortly before they end. Each test gives
 * festivals a chosen number of seconds, steps close to the end, and compares IsOffered with the
 * time left. Purchases are judged by the premium balance, which starts at 100 where it matters.
 * The numbers of seconds depend on each other: changing an added time or a step moves the moment
 * at which the offer is due.
 */
using Farmstead.Festival;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Festival;

[Collection(RunningGame.Name)]
public sealed class RenewalTests
{
    private static bool IsOffered => ScreensManager.Instance.IsPopupShowed<RenewPopup>();

    [Fact]
    public void FestivalsCanGoOnOnceBeforeTheyEnd()
    {
        using var shopper = Player.Rich();
        PremiumMoneyHandler.Instance.SetResource(100, ResourceChangeInfo.EmptyCollect);
        var (balloons, treasures) =
            (FestivalManager.Instance.GetEntity("balloons"), FestivalManager.Instance.GetEntity("treasures"));
        foreach (var festival in (FestivalEntity[])[balloons, treasures]) festival.ActivateExt.AddTime(TimeSpan.FromSeconds(200));
        shopper.Step(150);
        // 200 - 150 leaves 50 seconds, too early for an offer. Ten seconds later 40 are left, and
        // it must be there.
        Assert.False(IsOffered);
        shopper.Step(10);
        Assert.True(IsOffered);
        // Both festivals say when they end.
        Assert.Equal(2, Player.Popup<RenewPopup>().Object.GetBelow<FestivalEntityView>().Count(
            static festival => festival.Object.GetBelow<TextUniversal>().Exists(static text => text.Text.StartsWith("0:", StringComparison.Ordinal))));
        var ways = Player.Popup<RenewPopup>().Object.GetBelow<RenewPurchaseView>();
        shopper.Pay(ways[1].PurchaseButton.Object);
        shopper.Step(2);
        // It has cost ten gems for each of the two festivals, and ten more.
        Assert.Equal((false, 70), (IsOffered, PremiumMoneyHandler.Instance.Balance));
        // About 38 of the 200 seconds were left at the purchase, and 600 more make 638.
        Assert.InRange(balloons.ActivateExt.ActivityTimer.Value.TotalSeconds, 630, 645);
        // Some 28 seconds are left now, fewer than when the first offer came, yet no second one
        // may follow.
        shopper.Step(610);
        Assert.False(IsOffered);
    }

    [Fact]
    public void TimeThatAFestivalCannotHoldCostsNothing()
    {
        using var shopper = Player.Rich();
        PremiumMoneyHandler.Instance.SetResource(100, ResourceChangeInfo.EmptyCollect);
        foreach (var (id, seconds) in ((string, double)[])[("balloons", 200), ("treasures", 3540)])
            FestivalManager.Instance.GetEntity(id).ActivateExt.AddTime(TimeSpan.FromSeconds(seconds));
        shopper.Step(160);
        shopper.Pay(Player.Popup<RenewPopup>().Object.GetBelow<RenewPurchaseView>()[1].PurchaseButton.Object);
        // Only the balloons are charged: 100 - 10 - 10 = 80, where two festivals cost 30. The
        // treasures still had 3380 seconds.
        Assert.Equal(80, PremiumMoneyHandler.Instance.Balance);
    }

    [Fact]
    public void TheOfferWaitsForATreasureThatIsSoonGone()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        var (balloons, treasures) =
            (FestivalManager.Instance.GetEntity("balloons"), FestivalManager.Instance.GetEntity("treasures"));
        treasures.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        shopper.Step(150);
        ScreensManager.Instance.CloseAllPopupsForce();
        var hunt = Player.Level.Exts.GetExt<FoundTreasuresGameplayLevelExt>()!.Controllers[0];
        // Added only now, so that the balloons run low while the hunt is going on.
        balloons.ActivateExt.AddTime(TimeSpan.FromSeconds(47));
        hunt.CurrentInfo.Value!.View!.ProcessInputClick();
        shopper.Step(12);
        // 47 - 12 leaves 35 seconds, when an offer would be due, but the running hunt holds it
        // back. Eight seconds later the hunt is over and the offer appears.
        Assert.Equal((false, false), (IsOffered, hunt.IsFinished.Value));
        shopper.Step(8);
        Assert.Equal((true, true), (IsOffered, hunt.IsFinished.Value));
    }

    [Fact]
    public void NobodyPaysForFestivalsThatHaveEnded()
    {
        using var shopper = Player.Rich();
        PremiumMoneyHandler.Instance.SetResource(100, ResourceChangeInfo.EmptyCollect);
        var balloons = FestivalManager.Instance.GetEntity("balloons").ActivateExt;
        (balloons.SaveData.StartsCount, FestivalManager.Instance.SaveData.AllStartsCount) = (5, 5);
        balloons.AddTime(TimeSpan.FromSeconds(170));
        shopper.Step(150);
        Assert.True(IsOffered);
        // 170 - 150 left 20 seconds, so these 25 go past the end while the popup is still open. It
        // has to close by itself without taking any gems.
        shopper.Step(25);
        Assert.Equal((false, false, 100), (balloons.IsActive.Value, IsOffered, PremiumMoneyHandler.Instance.Balance));
    }
}
