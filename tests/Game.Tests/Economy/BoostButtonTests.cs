/*
 * Follows the double income button from its closed state through the free boost, adverts, tickets
 * and rest, as seen and pressed by a player. One test checks a state's texts and progress bar on a
 * widget put together by hand; the other is one long story in which each step relies on the time,
 * tickets and doors left by the one before. Minutes and Seen read the live button, so time has to
 * be passed in the right amounts before they are compared.
 */
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>The button of the double income as players come to it: closed, then free once, then for adverts, then at rest.</summary>
[Collection(RunningGame.Name)]
public sealed class BoostButtonTests
{
    private static SceneObject Place => ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("doubleIncome")!;

    private static InGameBoosterView Button => LocalGameManager.Instance.CurrentScreen!.IngameBoostButton!;

    /// <summary>
    /// Rounded up, so a boost that has just begun and has 2:59 left still counts as 3 minutes.
    /// </summary>
    private static int Minutes => (int)Math.Ceiling(Button.TimeLeft.Value.TotalMinutes);

    /// <summary>What is written on the button that is seen, and below it.</summary>
    private static string Seen => string.Join(' ', Place.GetBelow<TextUniversal>().Where(static text => text.Object.ActiveInHierarchy).Select(static text => text.Text));

    [Fact]
    public void ItCanSayHowMuchIsLeft()
    {
        using var game = new StartedGame();
        var part = Content.Load<SceneObject>("Widgets/Label")!.Instantiate(Place);
        var bar = new SceneObject("bar", part).Add<Image>();
        var state = part.Add<InGameBoosterViewState>().With("switcher", part.Add<SwitchableUiGoElement>()).With("exts", new List<InGameViewStateExt>
        {
            new LimitedAdInGameStateExt().With("limitedText", part.Get<TextUniversal>()).With("limitedTextFormat", "{0} of {1}"),
            new ProgressStateExt().With("progress", bar.Object.Add<ImageProgressUiElement>().With("progressImage", bar)),
        });
        state.Create(Button);
        // The state gets its button first and then the entity that it is to show.
        state.Initialize(Button.InGameBooster.LimitedEntity);
        // The text counts the adverts left while the bar shows those used: one of one left is an
        // empty bar, none left a full one.
        Assert.Equal(("1 of 1", 0), (part.Get<TextUniversal>()!.Text, bar.Amount));
        Button.InGameBooster.LimitedEntity.ProcessPurchase(ResourceChangeInfo.EmptyCollect);
        Assert.Equal(("0 of 1", 1), (part.Get<TextUniversal>()!.Text, MathF.Round(bar.Amount, 2)));
    }

    [Fact]
    public void ItOpensWithTheSecondStallAndIsFreeOnceThenForAdverts()
    {
        using var shopper = Player.Rich();
        Assert.Equal((false, "x2"), (Button.Object.ActiveInHierarchy, Seen));
        foreach (var stall in new[] { "milk", "eggs" })
        {
            shopper.Buy(stall);
            Player.Station(stall).BoxController.OpenAllBoxes();
        }
        shopper.Step(3);
        Assert.Equal("Free x2", Seen);
        Assert.True(Button.CurrentState.Value!.Get<DynamicUiElementsSequence>()!.IsAnimating);
        // Impatient presses on what is free cost no ticket.
        AdSkipHandler.Instance.SetResource(2, ResourceChangeInfo.EmptyCollect);
        // The place is worked out once, because the first click changes the state shown. The other
        // two clicks land on the same spot and must not spend a ticket.
        var (hand, place) = (shopper.Hand, Hand.MiddleOf(Button.CurrentState.Value!.Object));
        for (var i = 0; i < 3; i++) hand.Click(place);
        Assert.Equal(("3:00", 2), (Seen, AdSkipHandler.Instance.Balance));
        // Without tickets the next press has to bring the advert popup.
        AdSkipHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
        shopper.Step(1);

        Press();
        shopper.Press(Player.Popup<AdvertPopup>().Object.Find("close")!);
        shopper.Step(7);
        // Closing the popup gives nothing and costs nothing: the 3 minutes are still those of the
        // free boost, and the advert is still left.
        Assert.Equal((3, 1), (Minutes, Button.InGameBooster.InGameSaveData.LimitedLeft.Value));
        // Four minutes outlast the free boost of three, so the button offers the advert's 12
        // minutes again.
        shopper.LeaveFor("0:04");
        Assert.Equal("+12m x2", Seen);
        Press();
        shopper.Step(7);
        Assert.Equal((12, EntityType.Offer), (Minutes, Button.CurrentState.Value!.EntityType));

        // A ticket is as good as an advert, and quicker.
        shopper.LeaveFor("0:09");
        // Twice nine minutes are the 12 of the boost and the 6 of the rest, after which an advert
        // is available again.
        shopper.LeaveFor("0:09");
        AdSkipHandler.Instance.SetResource(1, ResourceChangeInfo.EmptyCollect);
        Press();
        Assert.Equal(0, AdSkipHandler.Instance.Balance);
        Assert.Equal((12, EntityType.Offer), (Minutes, Button.CurrentState.Value!.EntityType));
        // With the advert used up, a press only says when the button is ready again, as the shop
        // is not open yet.
        Press();
        Assert.False(ScreensManager.Instance.IsPopupShowed<OfferPopup>());
        var answer = ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>().Single(static bubble => bubble.Object.ActiveInHierarchy);
        Assert.Matches(@"^Ready again in \d+:\d\d$", answer.Exts.GetExt<TextualUniversalInfoBubbleExt>()!.Text.Text);
        Doors.Open("Shop");
        Press();
        // Nobody is offered anything on the first visit.
        Assert.False(ScreensManager.Instance.IsPopupShowed<OfferPopup>());
        // The first visit is moved three hours back, so the player no longer counts as new and the
        // offer may appear.
        StovanicSave.Instance.GetData<SessionManagerSaveData>()!.FirstTime -= TimeSpan.FromHours(3);
        shopper.Step(1);
        Press();
        shopper.Press(Player.Popup<OfferPopup>().Object.Find("close")!);
        shopper.LeaveFor("0:08");
        shopper.LeaveFor("0:05");
        // 13 of the 18 minutes of boost and rest have gone by, which leaves just under five.
        Assert.Matches("^4:[0-5][0-9] x2$", Seen);

        // While the boost lasts, tickets are taken as long as there is room for all the minutes that they bring.
        MoneyGame.Reward("BoostTrial").Collect(MoneyGame.Change);
        AdSkipHandler.Instance.SetResource(5, ResourceChangeInfo.EmptyCollect);
        // Each ticket now brings 20 minutes and an hour is the most, so three of the five are
        // taken and the last two presses spend nothing.
        for (var i = 0; i < 5; i++)
        {
            Press();
            shopper.Step(1);
        }
        Assert.Equal((60, 2), (Minutes, AdSkipHandler.Instance.Balance));

        // The state is looked up for each press, because a press may have replaced it.
        void Press() => shopper.Press(Button.CurrentState.Value!.Object);
    }
}
