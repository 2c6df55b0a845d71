/*
 * Buys stalls, places and staff in a running game and checks when what was bought stays packed in
 * a parcel and when it comes out. Each test starts a rich player, buys, lets time pass with Step
 * and then compares counts or open windows. The counts come from All, which reads the static
 * Player.Level, so after a restart it shows the new game without being handed it. Parcels are
 * opened here by OpenAllBoxes, by a press on the ContentBox, or by waiting.
 */
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>What was delivered and is still packed.</summary>
[Collection(RunningGame.Name)]
public sealed class ParcelTests
{
    /// <summary>People at work, places to cook, and the parcels of both.</summary>
    private static (int People, int Places, int Hired, int Delivered) All => (
        Player.Level.Employees.Sum(static staff => staff.Count), Player.Level.StationsController.Stations.Sum(static stall => stall.EntitiesCount),
        Player.Level.Employees.Sum(static staff => staff.BoxController.Count), Player.Level.StationsController.Stations.Sum(static stall => stall.BoxController.Count));

    [Fact]
    public void WhatNobodyHasOpenedLiesThereAgain()
    {
        var disk = new MemoryDisk();
        var shopper = Player.Rich(disk);
        shopper.Buy("milk");
        Player.Station("milk").BoxController.OpenAllBoxes();
        shopper.Buy("eggs");
        shopper.BuyUpgrades(1);
        var left = All;
        // The milk place is unpacked and the eggs are not, which gives one place and one delivery;
        // the upgrade adds one hired person beside the one at work.
        Assert.Equal((1, 1, 1, 1), left);
        // The second round loads what a restarted game saved, so a parcel lost or doubled on
        // saving again would show.
        for (var start = 0; start < 2; start++)
        {
            // The game is quit before its disk is handed on, as the next one learns of the parcels
            // from that disk alone.
            shopper.Host.Host.Application.Quit();
            shopper.Dispose();
            shopper = Player.Rich(disk = disk.Restart());
            Assert.Equal(left, All);
        }
        foreach (var staff in Player.Level.Employees) staff.BoxController.OpenAllBoxes();
        foreach (var stall in Player.Level.StationsController.Stations) stall.BoxController.OpenAllBoxes();
        // Each parcel moves one from packed to working, so (1, 1, 1, 1) becomes (2, 2, 0, 0) and
        // nothing is lost on the way.
        Assert.Equal((2, 2, 0, 0), All);
        shopper.Dispose();
    }

    [Fact]
    public void OneThatIsPressedBeforeTheGiftOfANewStallComesOpens()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        Player.Station("milk").BoxController.OpenAllBoxes();
        shopper.Buy(Player.GiftStall);
        shopper.Step(0.7);
        // Single throws unless exactly one ContentBox is left, so the milk parcel has to be opened
        // before the gift stall is bought.
        shopper.Press(Player.Level.Object.GetBelow<ContentBox>().Single().Transform.Position + new Vector3(0, 0.3f, 0));
        // The place already counts while the gift's window is still to come; 1.5 later the window
        // is there.
        Assert.Equal((2, 0, false), (All.Places, All.Delivered, ScreensManager.Instance.IsPopupShowed<SuccessOpenPopup>()));
        shopper.Step(1.5);
        Assert.True(ScreensManager.Instance.IsPopupShowed<SuccessOpenPopup>());
    }

    [Fact]
    public void TwoQuickTapsOpenItAndNotTheStallBehind()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        // Where a place is full, a parcel may lie before its stall.
        var parcel = Player.Level.Object.GetBelow<ContentBox>().Single().Transform;
        // Parcel and stall now lie under the same point, so a tap could reach either.
        parcel.Position = Player.Station("milk").Transform.Position;
        shopper.Step(0.7);
        // The point is worked out once, because the parcel is gone after the first taps.
        var place = Hand.PointOf(parcel.Position + new Vector3(0, 0.3f, 0));
        shopper.Hand.Click(place);
        shopper.Press(place);
        Assert.Equal((1, 0, 0), (All.Places, All.Delivered, ScreensManager.Instance.ShowedPopupsCount));
        // The same point now opens one window, which proves that the stall was within reach and
        // the second tap was held back.
        shopper.Press(place);
        Assert.Equal(1, ScreensManager.Instance.ShowedPopupsCount);
    }

    /// <summary>The stall's window has said with the star what the next one brings.</summary>
    [Fact]
    public void OnlyTheFirstOneOfAStallIsExplained()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        var stall = Player.Station("milk");
        Assert.Equal([Texts.Get("first_spot")], Open());
        while (stall.Spots.Count == 1) stall.Upgrade(default);
        Assert.Empty(Open());
        // Two places show that the second parcel did open, so the missing words are not due to one
        // still closed.
        Assert.Equal(2, stall.EntitiesCount);

        IEnumerable<string> Open()
        {
            // Words from the first opening must be gone after this wait, or the second call would
            // find them.
            shopper.Step(3);
            stall.BoxController.OpenAllBoxes();
            return GameContainer.Instance.DefaultUiSpawnObjectsRoot!.GetBelow<TextUniversal>().Select(static words => words.Text);
        }
    }

    /// <summary>Whatever opens can be worked with at once, whatever the player sees.</summary>
    [Fact]
    public void WhatOpensBehindTheGiftOfANewStallIsSeenAfterwards()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        Player.Station("milk").BoxController.OpenAllBoxes();
        shopper.Buy(Player.GiftStall);
        // Nothing is pressed, so the parcel opens by itself: its place counts at once, and a
        // LateParcel stays until the window is collected.
        shopper.Step(8);
        Assert.Equal((2, 0, 1), (All.Places, All.Delivered, Player.Level.Object.GetBelow<LateParcel>().Count));
        shopper.Press(Player.Popup<SuccessOpenPopup>().Object.Find("collect")!);
        shopper.Step(3);
        Assert.Empty(Player.Level.Object.GetBelow<LateParcel>());
    }

    /// <summary>Nobody steps out behind a window or while the player is in the wardrobe: it would be missed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverIsForgottenInAParcelStepsOut(bool isInWardrobe)
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        Player.Station("milk").BoxController.OpenAllBoxes();
        shopper.BuyUpgrades(1);
        if (isInWardrobe) LocalGameManager.Instance.ShowInventory();
        else ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        // This is twice the wait that is enough further down, so the person stays packed because
        // of the window or wardrobe and not for want of time.
        shopper.Step(20);
        Assert.Equal((1, 1), (All.People, All.Hired));
        if (isInWardrobe) LocalGameManager.Instance.ShowGameScreen();
        else ScreensManager.Instance.CloseAllPopups();
        shopper.Step(10);
        Assert.Equal((2, 0), (All.People, All.Hired));
    }
}
