using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Festival;

[Collection(RunningGame.Name)]
public sealed class FestivalTutorialTests
{
    /// <summary>
    /// The hand also leads whoever opens something else first and leaves the festivals before anything is done.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheHandLeadsToTheFirstFestivalWhichCostsNothing(bool isDistracted)
    {
        using var player = new Player();
        Player.WinAllBefore("shore1");
        var gems = PremiumMoneyHandler.Instance.Balance;
        player.Learn("FirstFestival", place: "meadow3", steps: 0);
        // There is nothing to celebrate on a bare field.
        Assert.Null(Newcomer.Hint);
        player.Sell();
        player.Step(5);
        if (isDistracted)
        {
            new CommonRewardEntity(ChestsHandler.Instance.Container.FreeRewardsList.Rewards[0]).Collect(ResourceChangeInfo.EmptyCollect);
            var chest = ChestsHandler.Instance.ShowChestPopup(ChestsHandler.Instance.GetLastChestInfo())!;
            player.Step(1);
            chest.ClosePopup();
            player.Step(2);
            player.Press(Newcomer.Hint!.Value, 1);
            ScreensManager.Instance.GetScreen<FestivalMainPopup>(FestivalManager.Instance.Config.MainPopupAsset)!.ClosePopup();
        }
        for (var steps = 0; steps < 2; steps++)
        {
            player.Step(2);
            player.Hand.Click(Newcomer.Hint!.Value);
        }
        player.Step(1);
        var balloons = FestivalManager.Instance.GetEntity("balloons");
        var tickets = balloons.Exts.GetExt<TicketEntityExt>()!.Handler;
        Assert.Equal((10, gems, null), (tickets.Balance, PremiumMoneyHandler.Instance.Balance, Newcomer.Hint));
        var opened = FestivalManager.Instance.Config.TicketPacksPopupAsset;
        ScreensManager.Instance.GetScreen<ChestTovraRewardPopup>(opened)!.ClosePopup();
        player.Step(1);
        player.Press(Newcomer.Hint!.Value, 1);
        Assert.Equal((true, 0, null), (balloons.ActivateExt.IsActive.Value, tickets.Balance, Newcomer.Hint));
        Assert.Null(TicketPackHandler.Instance.UnpackOverride);
    }

    /// <summary>In a wide window the button stands at the upper edge, in a narrow one at the right.</summary>
    [Theory]
    [InlineData(1920, 1080)]
    [InlineData(540, 960)]
    public void TheWholeHandIsSeenAtTheButton(int width, int height)
    {
        using var player = new Player();
        player.Host.Host.Screen.Fit(new Vector2(width, height));
        Player.WinAllBefore("shore1");
        player.Learn("FirstFestival", place: "meadow3", steps: 0);
        player.Sell();
        player.Step(5);
        var hand = ScreensManager.Instance.Object.GetBelow<CommonTutorialUiElement>().Single().Object.GetBelow<Image>().Single().WorldBounds;
        Assert.True(Screen.Seen.Contains(hand.Min) && Screen.Seen.Contains(hand.Max), $"{hand}");
    }

    /// <summary>Whoever arrives looks around before there is a stall.</summary>
    [Fact]
    public void WhoHasBeenThereBeforeIsNotLedBack()
    {
        using var player = new Player();
        Player.WinAllBefore("shore1");
        player.Learn("FirstFestival", place: "meadow3", steps: 0);
        FestivalManager.Instance.ShowPopup();
        player.Step(5);
        ScreensManager.Instance.CloseAllPopups();
        player.Step(5);
        Player.Level.StationsController.Stations[0].Upgrade(default);
        Player.Level.StationsController.Stations[0].BoxController.OpenAllBoxes();
        player.Step(10);
        Assert.Null(Newcomer.Hint);
    }

    /// <summary>The free tickets were for another festival, and the game was closed before the player left the window.</summary>
    [Fact]
    public void NobodyIsLedToTicketsThatCostGems()
    {
        using var player = new Player();
        Player.WinAllBefore("shore1");
        FestivalManager.Instance.TakeFirstTickets();
        player.Learn("FirstFestival", place: "meadow3", steps: 0);
        player.Sell();
        player.Step(5);
        Assert.Null(Newcomer.Hint);
    }

    /// <summary>Only the second tickets have a price.</summary>
    [Fact]
    public void WhoWantsNoLessonHasTheFirstTicketsForNothingToo()
    {
        using var shopper = Player.Rich();
        Doors.Open("Festivals");
        PremiumMoneyHandler.Instance.SetResource(50, ResourceChangeInfo.EmptyCollect);
        foreach (var gems in new[] { 50, 30 })
        {
            FestivalManager.Instance.ShowPopup();
            // Where a window comes under a hand that has just pressed, it takes no gems for a moment.
            shopper.Step(3);
            var popup = ScreensManager.Instance.GetScreen<FestivalMainPopup>(FestivalManager.Instance.Config.MainPopupAsset)!;
            shopper.Pay(popup.Object.GetBelow<CycleRewardView>().Find(static view => view.SectionEntity.Config.Id == "tickets_for_gems")!.States!.CurrentState!.Object);
            shopper.Step(1);
            Assert.Equal(gems, PremiumMoneyHandler.Instance.Balance);
            ScreensManager.Instance.CloseAllPopups();
            shopper.Step(1);
        }
    }
}
