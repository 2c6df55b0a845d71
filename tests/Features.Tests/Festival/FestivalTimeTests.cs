/*
 * Follows a festival's time from the purchase through its run to its end and the refund, along
 * with the music, messages and tickets that depend on it. Tests about money and time use MoneyGame
 * with Buy and TakeBack, while those about windows or sound step a StartedGame or a Player. Ten
 * steps of a StartedGame make one second, whereas a Player is stepped in seconds. Village is
 * looked up at each use, so it still fits after a restart. Where a festival must end by the clock
 * during an absence, AllStartsCount is raised first, because the very first festival waits for the
 * player.
 */
using System.Globalization;
using Farmstead.Audio;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;
using Market = Farmstead.Competitions.MissionsMarathonManager;

namespace Farmstead.Features.Tests.Festival;

/// <summary>Festivals and their tickets: the time that is bought, used up and paid back.</summary>
[Collection(RunningGame.Name)]
public sealed class FestivalTimeTests
{
    private static FestivalManager Village => FestivalManager.Instance;

    /// <summary>
    /// Each row gives the purchases, the time that passes, the time that is then left and the
    /// tickets paid back. A purchase adds ten minutes, and each whole minute left is worth one
    /// ticket: after two seconds 9:58 remain, which brings 9.
    /// </summary>
    [Theory]
    [InlineData(1, "0:00:00", "0:10:00", 10)]
    [InlineData(1, "0:00:02", "0:09:58", 9)]
    [InlineData(3, "0:05:00", "0:25:00", 25)]
    // Time beyond an hour is lost.
    [InlineData(7, "0:00:00", "1:00:00", 60)]
    [InlineData(1, "0:09:30", "0:00:30", 0)]
    [InlineData(1, "0:11:00", "0:00:00", 0)]
    // A clock that was set back brings nothing.
    [InlineData(1, "-1.00:00:00", "0:10:00", 10)]
    public void WholeMinutesThatAreLeftAtAJourneyArePaidBack(int purchases, string passes, string left, int paidBack)
    {
        using var game = new MoneyGame();
        var festival = Village.GetEntity("balloons");
        var paid = Buy(festival, purchases);
        Assert.Equal((true, 1, 1),
            (festival.ActivateExt.IsActive.Value, festival.ActivateExt.SaveData.StartsCount, Village.ActiveCount.Value));
        game.Host.Time.Advance(Span(passes));
        // No frame is stepped here, so the date is refreshed by hand before the timer is read.
        CommonDateManager.Instance.RefreshDate();
        Assert.Equal(Span(left), festival.ActivateExt.ActivityTimer.Value);
        var activity = festival.ActivateExt;
        // Any amount but zero will do, so that the reset below can be seen.
        activity.SaveData.Brought = 1000;
        // The second call must find nothing more to refund, or the first row would pay back 20
        // instead of 10.
        Village.DeactivateWithRefundAll();
        Village.DeactivateWithRefundAll();
        // The next place has other coins: nobody is told there of those that came in here.
        Assert.Equal(0, activity.SaveData.Brought);
        Assert.Equal((false, DateTime.MinValue, 0f),
            (activity.IsActive.Value, activity.SaveData.FinishTime.Value, activity.ProgressRatio.Value));
        // With less than a minute left there may be no reward at all, which counts as 0 here.
        Assert.Equal(paidBack, TakeBack().GetValueOrDefault("balloon_tickets"));
        Assert.InRange(paidBack, 0, paid);
        // The first TakeBack has collected the refund, so it cannot be had twice.
        Assert.Empty(TakeBack());
    }

    [Fact]
    public void TheFarmTellsOfAFestivalWhenItStartsAndInItsLastMinute()
    {
        using var game = new StartedGame();
        var plate = LocalGameManager.Instance.CurrentScreen!.Object.Find("festivals")!;
        Village.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(2));
        // The looks add up to 3, 43 and 73 seconds after the start. Of the two minutes, 117, 77
        // and 47 seconds are left then, so the plate shows at the start, hides, and returns in the
        // last minute. Windows are closed before each look, as they could stand in its way.
        Assert.Equal([true, false, true], new[] { 3, 40, 30 }.Select(seconds =>
        {
            ScreensManager.Instance.CloseAllPopups();
            game.Host.Step(seconds * 10);
            return plate.Transform.LocalScale.X > 0;
        }));
    }

    [Fact]
    public void TheFarmSaysInOnePlaceHowLongAFestivalRuns()
    {
        using var game = new StartedGame();
        Village.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(2));
        game.Host.Step(30);
        var screen = LocalGameManager.Instance.CurrentScreen!.Object;
        var clock = screen.Find("festival")!.Find("time")!.GetBelow<Text>(includeInactive: true).Single();
        // Three seconds have passed, which leaves about 1:57. The last digit stays open, so a
        // second more or less does no harm.
        Assert.StartsWith("1:5", clock.Words, StringComparison.Ordinal);
        // Hidden texts are searched too, so a second clock would be found even while it is
        // switched off.
        Assert.Single(screen.GetBelow<Text>(includeInactive: true), text => text.Words == clock.Words);
    }

    /// <summary>A window's music takes the place of the festival's, even if both have the same tune.</summary>
    [Theory]
    [InlineData("Race/RaceLesson", "Race")]
    [InlineData("Market/Crowds", "Festival")]
    public void OneTunePlaysAtATime(string window, string tune)
    {
        using var game = new StartedGame();
        Village.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(9));
        game.Host.Step(10);
        Assert.Equal("Festival", Heard());
        var popup = ScreensManager.Instance.ShowPopup(Content.Load<SceneObject>("Popups/" + window)!.Get<PopupBase>()!)!;
        game.Host.Step(20);
        // Heard joins the names of all sources that sound, so two sources with the same tune would
        // give "Festival, Festival" and fail. This is what the second row is for.
        Assert.Equal(tune, Heard());
        // Only what is played behind a window is muffled.
        Assert.Equal((20000, 0), (Mix("MusicTone"), Mix("MusicFade")));
        popup.ClosePopup();
        // Forty seconds leave the festival's music time to return after the window has closed.
        game.Host.Step(400);
        Assert.Equal("Festival", Heard());
    }

    /// <summary>Three friends play on the beach to whoever arrives. Then the festival goes on.</summary>
    [Fact]
    public void TheBandOnTheBeachPlaysAlone()
    {
        using var game = new StartedGame();
        Village.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(9));
        game.GoTo("shore4");
        // The whole string is compared, so the festival's tune must be silent and not merely
        // quieter than the band.
        Assert.Equal("Band", Heard());
        game.Host.Step(400);
        Assert.Equal("Festival", Heard());
    }

    [Fact]
    public void TheMarketHasItsOwnTuneWhileTheFestivalWaitsAtHome()
    {
        using var game = new StartedGame();
        // Nine minutes outlast all the steps below, so the festival is still running when the
        // player comes home.
        Village.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(9));
        Doors.Open("Market");
        Market.Instance.GoToLevel();
        game.Host.Step(100);
        Assert.Equal("Market", Heard());
        game.Press("MarketScreen", "farm", 10);
        Assert.Equal("Festival", Heard());
    }

    [Fact]
    public void NewsWaitsForItsEnd()
    {
        using var game = new StartedGame();
        var (steps, isTold) = (LocalGameManager.Instance.GameSequential, false);
        Village.GetEntity("balloons").ActivateExt.AddTime(TimeSpan.FromMinutes(2));
        game.Host.Step(100);
        ScreensManager.Instance.CloseAllPopups();
        // Shows no popup and only notes that its turn has come, which tells when the queue lets
        // news through.
        steps.Add(new PopupSequentialExec(() =>
        {
            isTold = true;
            return null;
        }, isNews: true));
        // 110 of the 120 seconds have now passed. The visit to a window that follows must not
        // release the news while the festival still runs.
        game.Host.Step(1000);
        game.VisitAWindow();
        Assert.False(isTold);
        // Now the festival is over, but that alone is not enough either: the news also needs a
        // visit to a window after the end.
        game.Host.Step(1000);
        Assert.False(isTold);
        game.VisitAWindow();
        Assert.True(isTold);
    }

    /// <summary>A festival counts only what would not have come without it, also when it ends while the game is closed.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AtItsEndAFestivalSaysWhatItBrought(bool isClosed)
    {
        var disk = new MemoryDisk();
        var game = new StartedGame(disk: disk);
        var purse = LevelCurrencyHandler.Instance;
        // Comes in before the festival starts, so it must not appear in the sum at the end.
        purse.AddResource(500, MoneyGame.Change);
        var festival = Village.GetEntity("balloons");
        // Without this the festival would be the very first one, which waits for the player and
        // would not end while the game is closed.
        Village.SaveData.AllStartsCount++;
        festival.ActivateExt.AddTime(TimeSpan.FromSeconds(20));
        game.Host.Step(10);
        var bonus = festival.Exts.GetExt<ProfitsEntityExt>()!.Profits.Single().Info.Value;
        // The guest pays the plain 400 and the festival's bonus on top. With a bonus of 0.5 that
        // is 600, of which only 200 are owed to the festival.
        ProfitService.Instance.OnGuestPaid.Invoke(400 * (1 + bonus));
        // Neither this gain nor the spending after it has to do with the festival, so both must
        // leave the sum alone.
        purse.AddResource(1000, MoneyGame.Change);
        purse.RemoveResource(300, MoneyGame.Change);
        var gift = new CommonRewardsList();
        gift.AddReward(new CommonRewardEntity(MoneyGame.Reward("Coins"), 70));
        // A gift that the festival itself pays counts in full.
        festival.Pay(gift, MoneyGame.Change);
        if (isClosed)
        {
            game.Host.Step();
            game.Host.Host.Application.Quit();
            game.Dispose();
            // The festival had less than 20 seconds left, so a minute later it has ended without
            // the game running.
            game = new StartedGame(disk: disk.Restart(), later: TimeSpan.FromMinutes(1));
        }
        // In the open game 21 seconds outlast the rest of the festival, and the farewell then
        // waits for a visit to a window. After a return it must come within two seconds by itself.
        game.Host.Step(isClosed ? 20 : 210);
        if (!isClosed) game.VisitAWindow();
        var words = Player.Popup<Tasks.TaskInfoPopup>().Object.GetBelow<TextUniversal>().Single().Text;
        Assert.StartsWith(isClosed ? "The balloon day ended while you were away." : "The balloon day is over.", words, StringComparison.Ordinal);
        // The space in front keeps a longer number from passing: with a bonus of 0.5 the text must
        // end in " 270", and 1270 would not do.
        Assert.EndsWith($" {400 * bonus + 70:0}", words, StringComparison.Ordinal);
        game.Dispose();
    }

    /// <summary>Otherwise one farewell after another would come over the farm for minutes. There is none for a festival that brought nothing.</summary>
    [Fact]
    public void FestivalsThatEndedUnseenAreToldOfRightAfterTheReturnOrNotAtAll()
    {
        var game = new StartedGame(disk: new MemoryDisk());
        Village.SaveData.AllStartsCount++;
        foreach (var id in (string[])["balloons", "treasures", "guests"]) Village.GetEntity(id).ActivateExt.AddTime(TimeSpan.FromMinutes(2));
        game.Host.Step(100);
        // Set by hand so that two festivals have something to tell and the third has nothing.
        foreach (var (id, brought) in ((string, double)[])[("balloons", 70), ("treasures", 90), ("guests", 0)])
            Village.GetEntity(id).ActivateExt.SaveData.Brought = brought;
        game = game.Pass(TimeSpan.FromHours(1), restarts: false);
        var told = new List<(double After, string Words)>();
        // Taken after the hour away, so the times below count from the return.
        var (returned, wasTelling) = (Clock.UnscaledTime, false);
        for (var i = 0; i < 2500; i++, game.Host.Step())
        {
            // Only the step at which the popup appears is recorded. One that stays open for many
            // steps counts once, and a second farewell would be a second entry.
            var isTelling = ScreensManager.Instance.IsPopupShowed<Tasks.TaskInfoPopup>();
            if (isTelling && !wasTelling) told.Add((Clock.UnscaledTime - returned, Player.Popup<Tasks.TaskInfoPopup>().Object.GetBelow<TextUniversal>().Single().Text));
            wasTelling = isTelling;
            // Visits a window every 80 seconds, which would bring out a farewell that was held
            // back.
            if (i % 800 == 799) game.VisitAWindow();
        }
        // Although two festivals brought something, there is a single message, and it comes within
        // 45 seconds.
        var (after, words) = Assert.Single(told);
        Assert.InRange(after, 0, 45);
        Assert.DoesNotContain("guests", words, StringComparison.Ordinal);
        game.Dispose();
    }

    /// <summary>The next day, nobody cares any more about what they saw end.</summary>
    [Fact]
    public void AFarewellThatTheGamesEndCutShortIsNotMadeUpForLater()
    {
        var game = new StartedGame(disk: new MemoryDisk());
        Village.SaveData.AllStartsCount++;
        var festival = Village.GetEntity("balloons").ActivateExt;
        festival.AddTime(TimeSpan.FromSeconds(20));
        festival.SaveData.Brought = 70;
        // A busy player is shown nothing from the queue, so the farewell is still due when the
        // game ends.
        LocalGameManager.Instance.GameSequential.IsPlayerBusy.SetValue("test", true);
        game.Host.Step(250);
        // The festival is over, yet its sum is still there. This makes sure that the restart
        // really finds an untold farewell.
        Assert.Equal((false, 70), (festival.IsActive.Value, festival.SaveData.Brought));
        game = game.Pass(TimeSpan.FromHours(9), restarts: true);
        // Looks at each step for two minutes, as a popup that came and went between two looks
        // would be missed.
        for (var i = 0; i < 1200; i++, game.Host.Step())
            Assert.False(ScreensManager.Instance.IsPopupShowed<Tasks.TaskInfoPopup>());
        game.Dispose();
    }

    [Fact]
    public void TheGrandFestivalMakesOthersLongerAndStillPaysBackNoMoreThanItCost()
    {
        using var game = new MoneyGame();
        var paid = Buy(Village.GetEntity("balloons"), 1) + Buy(Village.GetEntity("guests"), 1);
        var before = ProfitService.Instance.AllStationsIncomeMult.Value;
        paid += Buy(Village.GetEntity("grand"), 1);
        // The grand festival gives three minutes to each of the two that are running. The
        // treasures were not bought, so they stay at 0 and are not started by it.
        Assert.Equal(["balloons 13", "treasures 0", "guests 13", "grand 10"], Village.Entities.Select(static festival =>
            $"{festival.Id} {Math.Round(festival.ActivateExt.ActivityTimer.Value.TotalMinutes)}"));
        // The first two festivals already raise the income, and the grand one must add to that.
        Assert.True(before > 1 && ProfitService.Instance.AllStationsIncomeMult.Value > before);
        Village.DeactivateWithRefundAll();
        Assert.Equal(1, ProfitService.Instance.AllStationsIncomeMult.Value);
        // The timers hold 36 minutes, six of which were given and not bought. The refund covers at
        // least 30 tickets, but the gift must not lift it above the price paid.
        Assert.InRange(TakeBack().Values.Sum(), 30, paid);
    }

    [Fact]
    public void AFestivalGoesOnAfterARestartAndEndsWhileTheGameIsClosed()
    {
        var disk = new MemoryDisk();
        var game = new MoneyGame(disk);
        Buy(Village.GetEntity("balloons"), 1);
        // Four of the ten minutes pass while the game is closed, so six are left. The seven
        // minutes of the next restart go beyond them and end the festival.
        game = game.Restart(disk, TimeSpan.FromMinutes(4));
        var left = Village.GetEntity("balloons").ActivateExt.ActivityTimer.Value;
        Assert.Equal((1, 6), (Village.ActiveCount.Value, Math.Round(left.TotalMinutes)));
        game = game.Restart(disk, TimeSpan.FromMinutes(7));
        // An income multiplier of 1 shows that the bonus has gone along with the festival.
        Assert.Equal((0, 1), (Village.ActiveCount.Value, ProfitService.Instance.AllStationsIncomeMult.Value));
        game.Dispose();
    }

    /// <summary>An hour is the most that a festival can hold.</summary>
    [Fact]
    public void TimeThatWouldBeLostIsNotSold()
    {
        using var shopper = Player.Rich();
        var festival = Village.GetEntity("balloons");
        var tickets = festival.Exts.GetExt<TicketEntityExt>()!.Handler;
        tickets.AddResource(20, MoneyGame.Change);
        // With 50:30 on the timer, ten more minutes would go beyond the hour even after the few
        // seconds stepped below, so the first press must not cost anything.
        festival.ActivateExt.AddTime(new TimeSpan(0, 50, 30));
        shopper.Step(10);
        Village.ShowPopup();
        shopper.Step(1);
        var start = Player.Popup<FestivalMainPopup>().Object.GetBelow<MultiStateUiController>()[0];
        shopper.Press(start.CurrentState!.Object);
        Assert.Equal(20, tickets.Balance);
        // The festival's end follows the clock.
        festival.ActivateExt.AddTime(TimeSpan.FromSeconds(-60));
        // The state is read again, as the button may show another one now that time can be bought.
        shopper.Press(start.CurrentState!.Object);
        Assert.Equal(10, tickets.Balance);
    }

    /// <summary>The festival's ticket is also shown when the last one is spent.</summary>
    [Fact]
    public void AFestivalShowsItsTicketOnceThePlayerHasHadOne()
    {
        using var shopper = Player.Rich();
        // An empty string means that neither a counter nor a price is shown.
        Assert.Equal("", Look());
        var tickets = Village.GetEntity("treasures").Exts.GetExt<TicketEntityExt>()!.Handler;
        tickets.AddResource(10, MoneyGame.Change);
        // The balance is back at 0, so what shows the ticket from now on is that the player once
        // had one, not how many there are.
        tickets.RemoveResource(10, MoneyGame.Change);
        // The first name comes from the counter and the second from the card with its price.
        Assert.Equal("treasures treasures", Look());

        // Opens the window anew for each look and closes it again, so that the second look does
        // not see what was set up for the first.
        string Look()
        {
            Village.ShowPopup();
            shopper.Step(1);
            var popup = Player.Popup<FestivalMainPopup>();
            var counters = popup.Object.Find("tickets")!.Children.Where(static counter => counter.Active).Select(static counter => counter.Name);
            var prices = popup.Object.GetBelow<FestivalEntityView>().Where(static card => card.Object.Find("start")!.Active).Select(static card => card.Entity.Id);
            var seen = string.Join(' ', counters.Concat(prices));
            popup.ClosePopup();
            shopper.Step(1);
            return seen;
        }
    }

    [Theory, InlineData(false), InlineData(true)]
    public void TheVeryFirstFestivalWaitsForThePlayer(bool restarts)
    {
        var game = new StartedGame(disk: new MemoryDisk());
        // Another one goes on by the clock.
        foreach (var id in (string[])["balloons", "treasures"]) Village.GetEntity(id).ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        // One minute is played before the absence, which takes the timers from ten minutes to
        // nine.
        game.Host.Step(600);
        game = game.Pass(TimeSpan.FromHours(9), restarts);
        // The balloons were started first and have lost nothing in nine hours, while the treasures
        // ran out. AllStartsCount is left alone in this test, since raising it would take the
        // waiting away.
        Assert.InRange(Village.GetEntity("balloons").ActivateExt.ActivityTimer.Value.TotalMinutes, 8.5, 9);
        Assert.False(Village.GetEntity("treasures").ActivateExt.IsActive.Value);
        game.Dispose();
    }

    [Fact]
    public void TheStatisticsHearOfAllGainsOfAFrameAtOnceAndOfEachPayment()
    {
        using var game = new MoneyGame();
        var tickets = Village.GetEntity("balloons").Exts.GetExt<TicketEntityExt>()!;
        for (var i = 0; i < 3; i++) new CommonRewardEntity(tickets.DefaultReward, 5).Collect(MoneyGame.Change);
        tickets.Handler.AddResource(1, new ResourceChangeInfo("another"));
        tickets.Handler.RemoveResource(10, MoneyGame.Change);
        game.Host.Step();
        // The payment was made last but stands first, so it is reported at once. Gains are held
        // until the frame ends and summed by their source: three times 5 makes 15, and the 1 from
        // another source stays apart.
        Assert.Equal([-10, 15, 1], game.Changes["festival_ticket_change"]);
    }

    [Fact]
    public void OnArrivalThePlayerGetsBackWhatWasLeft()
    {
        using var player = new Player();
        var festival = Village.GetEntity("treasures");
        // Twenty minutes are bought. The few seconds of play below break into the last one, so 19
        // whole minutes come back as tickets.
        Buy(festival, 2);
        // It is announced.
        player.Step(4);
        player.FinishLevel();
        player.SetOut();
        player.Step(12);
        Assert.True(ScreensManager.Instance.GetScreen<WelcomePopupLevel>()!.Object.Find("refund")!.Active);
        // The refund is paid when this window is left, after which nothing may remain to be
        // refunded.
        player.Press(nameof(WelcomePopupLevel), "go");
        var (activity, tickets) = (festival.ActivateExt, festival.Exts.GetExt<TicketEntityExt>()!.Handler);
        Assert.Equal((false, 19, 0), (activity.IsActive.Value, tickets.Balance, activity.SaveData.RefundCount));
    }

    [Fact]
    public void WhoReadsAboutAFestivalGetsItsTicketsForAnAdvertWhileThereAreAny()
    {
        using var shopper = Player.Rich();
        // The advert is taken in the first round, so the second must find the window without an
        // offer.
        foreach (var isOffered in (bool[])[true, false])
        {
            Village.GetEntity("balloons").ShowInfoPopup();
            shopper.Step(1);
            var window = ScreensManager.Instance.Object.GetBelow<EntityPopup>().Single();
            var offer = window.Object.Find("offer")!.GetBelow<CycleRewardView>().SingleOrDefault();
            Assert.Equal(isOffered, offer is not null);
            if (offer is not null) shopper.Press(offer.States!.CurrentState!.Object);
            // Leaves the advert time to run to its end before the window is closed.
            shopper.Step(20);
            window.ClosePopup();
            shopper.Step(1);
        }
        // Ten tickets are what a single advert brings, so nothing was added in the second round.
        Assert.Equal(10, Village.GetEntity("balloons").Exts.GetExt<TicketEntityExt>()!.Handler.Balance);
    }

    [Fact]
    public void TicketsRiseOutOfTheirEnvelope()
    {
        using var shopper = Player.Rich();
        new CommonRewardEntity(Content.Load<TicketPackReward>("Festival/Packs/Envelope")!, 10).Collect(MoneyGame.Change);
        shopper.Step(2);
        var window = ScreensManager.Instance.Object.GetBelow<ChestTovraRewardPopup>().Single().Object;
        shopper.Press(window.Find("closed")!);
        var (mouth, seen) = (window.Find("hot")!.Transform, 0);
        // Looks twenty times within two seconds, so that the whole rise is watched and not only
        // where the tickets end up.
        for (var i = 0; i < 20; i++, shopper.Step(0.1))
            foreach (var ticket in window.Find("cards")!.Children)
            {
                if (!ticket.Active) continue;
                seen++;
                // The envelope hops a little.
                Assert.True(ticket.Transform.Position.Y > mouth.Position.Y - 50, $"{ticket.Transform.Position}, {mouth.Position}");
            }
        // Counts each visible ticket at each look. Without this the test would also pass if no
        // ticket ever appeared.
        Assert.True(seen > 10, $"{seen}");
    }

    /// <summary>The names of all tunes that the player hears now.</summary>
    private static string Heard() => string.Join(", ", Player.Level.LevelMusic!.Group.Sources
        .Where(static music => music.IsPlaying && music.Volumes.Multiplication > 0).Select(static music => music.Unit!.Name));

    /// <summary>
    /// A parameter that the mixer does not know gives NaN, which equals none of the expected
    /// numbers, so a wrong name makes the test fail.
    /// </summary>
    private static float Mix(string parameter) =>
        AudioSystemManager.Instance.Mixer!.TryGet(parameter, out var value) ? value : float.NaN;

    /// <summary>Buys time as the button does, and says how many tickets it has cost.</summary>
    private static int Buy(FestivalEntity festival, int times)
    {
        // The price is read from the festival's own settings, so the tests need no change when it
        // does. The cast throws if the festival is unlocked by anything but spending.
        var price = ((SpendMultiStateInfo)festival.PurchaseExt.UnlockInfo!).SpendInfo;
        // Only the very first festival waits for the player.
        Village.SaveData.AllStartsCount++;
        for (var i = 0; i < times; i++) festival.PurchaseExt.Purchase(MoneyGame.Change);
        // Purchases are counted in full even where their time goes beyond the hour: seven cost 70
        // tickets and yet leave only 60 minutes.
        return (int)price.Value * times;
    }

    /// <summary>What the player gets back on arrival, by the ids of the rewards.</summary>
    private static Dictionary<string, double> TakeBack()
    {
        // Does by hand what an arrival does, without a change of level. RewardsCollected has to
        // follow FillRewards, as it is what clears the refund, and a second call then finds
        // nothing. An id that came twice would make ToDictionary throw.
        var rewards = new CommonRewardsList();
        var level = new FestivalLevelExt();
        level.FillRewards(rewards);
        level.RewardsCollected();
        return rewards.Rewards.ToDictionary(static reward => reward.Reward.Id, static reward => reward.Value);
    }

    /// <summary>
    /// The fixed culture keeps the rows readable on any machine. A day stands before the point, so
    /// "-1.00:00:00" is one day back.
    /// </summary>
    private static TimeSpan Span(string text) => TimeSpan.Parse(text, CultureInfo.InvariantCulture);
}
