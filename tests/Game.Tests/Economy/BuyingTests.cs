/*
 * Plays a running game through a Player that presses, holds and steps, and then reads the outcome
 * from shared objects such as Player.Level, Player.Purse and ScreensManager.Instance. The
 * properties Stations, Upgrades and Belongings look up the current level at every call, so the
 * same expression describes the old game before a restart and the new one after it. Tests of a
 * restart end the first game in a block of its own before they start the next one on the same
 * disk. Toggle checks where a station's window lies, and FindWorth prices what the save records
 * hold.
 */
using System.Globalization;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Settings;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>Stations and upgrades as the player buys them: by pressing.</summary>
[Collection(RunningGame.Name)]
public sealed class BuyingTests
{
    private static LevelStationsController Stations => Player.Level.StationsController;

    private static LevelBoostersController Upgrades => Player.Level.BoostersController;

    /// <summary>All that the player has, and what it does.</summary>
    private static string Belongings => string.Create(System.Globalization.CultureInfo.InvariantCulture,
        $"{Player.Purse.Balance} coins, {PremiumMoneyHandler.Instance.Balance} gems, {Upgrades.PurchasedUpgradesString}, ")
        + $"{Player.Level.Employees.Sum(staff => staff.Count)} people, "
        + string.Join(", ", Stations.Stations.Select(s => $"{s.StationConfig.Id} {s.CurrentLevel.Value} {s.ResultReward.Value} in {s.Duration.Value} s"));

    /// <summary>
    /// Coins and goods must agree in every save: the purse plus the worth of what is recorded has
    /// to give the starting money. A save with the payment but not the purchase, or the reverse,
    /// would break that sum.
    /// </summary>
    [Fact]
    public void WhatWasPaidForIsThereInEverySaveAndAfterTheNextStart()
    {
        var disk = new MemoryDisk();
        var saved = new List<double>();
        string bought;
        using (var shopper = Player.Rich(disk))
        {
            // The sums are only collected here, at the start of each save, and judged after the
            // game has quit. FindWorth reads the records and not the live stations, so a record
            // that lags behind the purse shows up.
            StovanicSave.Instance.OnStartSavingEvent += () => saved.Add(Player.Purse.Balance + FindWorth());
            shopper.Buy("milk", 25);
            shopper.Buy("eggs", 4);
            shopper.BuyUpgrades(4);
            // Opening the boxes comes before the snapshot, so whatever they change in coins, gems
            // or people is already part of what the next start must bring back.
            foreach (var staff in Player.Level.Employees) staff.BoxController.OpenAllBoxes();
            // Taken while this game still runs, because Belongings reads the live level and not
            // the disk.
            bought = Belongings;
            shopper.Host.Host.Application.Quit();
        }
        // Assert.All passes on an empty list, so without this line a game that never saved would
        // pass as well.
        Assert.NotEmpty(saved);
        Assert.All(saved, sum => Assert.Equal(Player.Money, sum, 0.001));
        using var next = new StartedGame(disk: disk.Restart());
        // Belongings now looks at the new game. One string covers coins, gems, upgrades, people
        // and the level, reward and duration of every station.
        Assert.Equal(bought, Belongings);
    }

    /// <summary>
    /// The sizes are two upright screens, 9:16 and 9:20, and two wide ones, 16:10 and 7:3. On wide
    /// ones Toggle also measures the gap between window and stall.
    /// </summary>
    [Theory]
    [InlineData(1080, 1920)]
    [InlineData(1080, 2400)]
    [InlineData(3072, 1920)]
    [InlineData(4480, 1920)]
    public void AStationsWindowIsSeenWholeAndClosesWithTheNextTap(float width, float height)
    {
        using var shopper = Player.Rich();
        shopper.Host.Host.Screen.Fit(new Vector2(width, height));
        shopper.Step(0.2);
        foreach (var station in Stations.Stations)
        {
            // A station that costs nothing to build skips this check and is only looked at in its
            // upgrade window.
            if (station.BuildPrice > 0) Toggle<LevelStationBuildPopup>(shopper, station);
            // Raised directly and not through the button, so that the upgrade window can be
            // checked next without buying by hand.
            station.Upgrade(default);
            shopper.Step(2);
            // Whatever the upgrade has opened must go first: Toggle ends by demanding that nothing
            // but a toast is left open.
            ScreensManager.Instance.CloseAllPopups();
            shopper.Step(1);
            Toggle<LevelStationUpgradePopup>(shopper, station);
        }
    }

    /// <summary>
    /// Null stands for a line that must be hidden, not for an empty text.
    /// </summary>
    [Theory]
    [InlineData("fish", "Starts on level 10")]
    [InlineData("lemonade", null)]
    public void AnOfferToBuildSaysOnWhichLevelTheStallStarts(string plot, string? words)
    {
        using var player = Player.At("shore3");
        player.Press(Stations.Stations.First(station => station.Object.Name == plot));
        var line = Player.Popup<LevelStationBuildPopup>().Object.Find("begins")!;
        // The text is read only from an active line. A hidden one gives null whatever words it
        // still holds, which is what the row for lemonade expects.
        Assert.Equal(words, line.Active ? line.Get<TextUniversal>()!.Text : null);
    }

    [Fact]
    public void AStallShowsItsStarsAlsoAfterTheNextStart()
    {
        var disk = new MemoryDisk();
        using (var shopper = Player.Rich(disk))
        {
            shopper.Buy("milk", 10);
            shopper.Step(1);
            // Ten levels bring the first two ornaments of the list and none of the later ones.
            Assert.Equal("shelf flags", FindOrnaments());
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        // No step is taken between the start and this look, unlike after buying, so the ornaments
        // have to stand there without growing first.
        Assert.Equal("shelf flags", FindOrnaments());

        // Keeps the names whose scale is above 0.9, in the order of the array, so an ornament that
        // exists but is still small does not count.
        static string FindOrnaments() => string.Join(' ', new[] { "shelf", "flags", "roof", "lamps", "crest", "carpet" }
            .Where(static name => Player.Station("milk").Object.Find(name)!.Transform.LocalScale.X > 0.9f));
    }

    /// <summary>Over these plots the offer would lie on the goal.</summary>
    [Theory]
    [InlineData("shore3", "fish")]
    [InlineData("shore2moon", "crabSoup")]
    public void AnOfferToBuildLeavesTheGoalInSight(string place, string plot)
    {
        using var player = Player.At(place);
        var station = Stations.Stations.First(station => station.Object.Name == plot);
        player.Press(station);
        var offer = Player.Popup<LevelStationBuildPopup>().Object.Find("panel")!.Rectangle!;
        var goal = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("goal")!.Rectangle!;
        // Y grows upwards, so this compares the upper edge of the offer with the lower edge of the
        // goal: they may touch but not overlap. The 0 keeps that upper edge from lying below the
        // screen.
        Assert.InRange(offer.PointToWorld(new Vector3(offer.Area.Max, 0)).Y, 0, goal.PointToWorld(new Vector3(goal.Area.Min, 0)).Y);
        // A second press closes it, and buys nothing.
        player.Press(station);
        // Both are needed: a closed window alone would not show that the plot is still a
        // foundation.
        Assert.Equal((0, StationState.Foundation), (ScreensManager.Instance.ShowedPopupsCount, station.State));
    }

    /// <summary>The bar of the main screen leads straight on, as it does from the upgrades.</summary>
    [Theory]
    [InlineData("map", nameof(TransferToLevelPopup))]
    [InlineData("upgrades", nameof(BoostersPopup))]
    [InlineData("settings")]
    public void APressBesideAStationsWindowClosesIt(string pressed, params string[] opened)
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 2);
        // Before that there is no button to travel.
        Player.Station("milk").BoxController.OpenAllBoxes();
        shopper.Step(1);
        shopper.Press(Player.Station("milk"));
        Assert.True(ScreensManager.Instance.IsPopupShowed<LevelStationUpgradePopup>());
        shopper.Press("GameScreen", pressed);
        // The list must match exactly. For "settings" nothing follows in the row, so `opened` is
        // empty and no window at all may remain; for the others only the one named may be open.
        Assert.Equal(opened, ScreensManager.Instance.ShowedPopups.Select(static popup => popup.Name));
        Assert.Empty(ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>());
    }

    /// <summary>The note would lie over the button that raises the station.</summary>
    [Fact]
    public void ANoteThatCanWaitMakesWayForAStationsWindow()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        // The hand of the first lesson would hold the note back, too.
        ToastManager.Instance.OtherSpeakers.Clear();
        // With 30 as its delay to hide, the note is not due to go by itself during the test, so
        // its absence below comes from the window.
        ToastManager.Instance.ShowToast(new TextualToastInfo { Text = "corn", WaitsForCalm = true, DelayToHide = 30 });
        shopper.Press(Player.Station("milk"));
        // The first press has opened the station's window, and the note must be gone at once,
        // without a step in between.
        Assert.Empty(Player.Popup<ToastPopup>().Object.GetBelow<ToastUiElement>());
        shopper.Press(Player.Station("milk"));
        // The second press closes the window. The same note has to come back by itself, since
        // nothing shows it again here.
        Assert.Single(Player.Popup<ToastPopup>().Object.GetBelow<ToastUiElement>());
    }

    /// <summary>Scenery lies in the shade then, in the middle as well as far beside it in a wide window.</summary>
    [Fact]
    public void AStationsWindowClosesWhereverOneTapsTheLevel()
    {
        using var shopper = Player.Rich();
        shopper.Host.Host.Screen.Fit(new Vector2(1920, 1080));
        shopper.Buy("milk");
        var answers = 0;
        // Counts the answers of everything in the level that can be clicked. A tap that closes the
        // window must not also reach the thing beneath it.
        foreach (var thing in Player.Level.Object.GetBelow<CommonClickableGameElement>()) thing.OnComplete += () => answers++;
        // Two points far out, at x -9 and 9 of the level, join the places of the clickable things.
        var (left, top) = (Hand.PointOf(new Vector3(-9, 0, 0)), Hand.PointOf(new Vector3(9, 0, 0)));
        foreach (var point in new[] { left, top }.Concat(Player.Level.Object.GetBelow<CommonClickableGameElement>().Select(static thing => Hand.PointOf(thing.Transform.Position))))
        {
            // No window is open yet, so a point covered now lies under the fixed interface, where
            // a tap would not reach the level.
            if (PointerHits.IsOverInterface(point, out _)) continue;
            shopper.Press(Player.Station("milk"));
            Assert.True(ScreensManager.Instance.IsPopupShowed<LevelStationUpgradePopup>());
            // The open window itself may cover the point. Then a tap there proves nothing, and the
            // station is pressed again only to close the window, so that the next round starts
            // without one.
            if (PointerHits.IsOverInterface(point, out _)) shopper.Press(Player.Station("milk"));
            else shopper.Hand.Click(point);
            shopper.Step(0.5);
            Assert.False(ScreensManager.Instance.IsPopupShowed<LevelStationUpgradePopup>());
        }
        Assert.Equal(0, answers);
    }

    [Fact]
    public void ADiscountIsSeenWhereItCounts()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 2);
        var upgrades = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("upgrades")!;
        // Checked before any sale is written, so that the tag seen later is known to come from the
        // sale.
        Assert.False(upgrades.Find("sale")!.Active);
        // The two sales differ on purpose: 0.15 must read as -15% on upgrades and 0.2 as -20% on
        // stations, so a tag that takes the wrong one is noticed.
        ProfitService.Instance.AllUpgradesSaleMult.WriteValue("test", "test", 0.15f);
        ProfitService.Instance.AllStationsUpgradeSaleMult.WriteValue("test", "test", 0.2f);
        shopper.Press(Player.Station("milk"));
        var window = Player.Popup<LevelStationUpgradePopup>().Object.Find("sale")!;
        // The price before the sale is compared as a number with SourcePrice, read with invariant
        // culture so that the machine's language does not matter.
        Assert.Equal(("-20%", Player.Station("milk").SourcePrice.Value), (Read(window), double.Parse(window.Find("before")!.Get<Text>()!.Value, CultureInfo.InvariantCulture)));
        // This press closes the station's window before the upgrades are opened.
        shopper.Press(Player.Station("milk"));
        shopper.Press(upgrades);
        Assert.Equal(("-15%", "-15%"), (Read(upgrades.Find("sale")!), Read(Player.Popup<BoostersPopup>().Elements[0].Object.Find("sale")!)));

        // A hidden tag gives an empty string, so a tag that fails to appear shows up as a
        // difference from the expected percentage.
        static string Read(SceneObject tag) => tag.Active ? tag.Find("less")!.Get<Text>()!.Value : "";
    }

    /// <summary>A sale may begin meanwhile, which changes the prices of both stations.</summary>
    [Fact]
    public void WhoLooksAtOneStationAndThenRaisesAnotherPaysThePriceOfThatOne()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        shopper.Buy("eggs");
        // The window opens for eggs, closes, and then opens for milk. Anything it kept from eggs
        // would show in what is paid.
        shopper.Press(Player.Station("eggs"));
        shopper.Press(Player.Station("eggs"));
        shopper.Press(Player.Station("milk"));
        ProfitService.Instance.AllStationsUpgradeSaleMult.WriteValue("test", "test", 0.2f);
        // Read after the sale has begun and before the purchase: the price due is the lowered one
        // of milk, not the one shown when the window opened.
        var (money, price) = (Player.Purse.Balance, Player.Station("milk").Price.Value);
        shopper.Press(Player.Popup<LevelStationUpgradePopup>().Object.Find("buy")!);
        Assert.Equal(money - price, Player.Purse.Balance);
    }

    [Fact]
    public void WordsAboutMissingMoneyFollowThePurseAndGoOnceOneCanPay()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        shopper.Press(Player.Station("milk"));
        // With an empty purse the press on the button cannot buy and brings up the words that the
        // rest of the test watches.
        Player.Purse.SetResource(0, ResourceChangeInfo.EmptyCollect);
        shopper.Press(Player.Popup<LevelStationUpgradePopup>().Object.Find("buy")!);
        // Three coins short of the price, the same bubble must now say 3 without another press.
        // Assert.Single also makes sure that no second bubble has been added.
        Player.Purse.SetResource(Player.Station("milk").Price.Value - 3, ResourceChangeInfo.EmptyCollect);
        Assert.EndsWith("missing: 3", Assert.Single(Words()).Object.GetBelow<TextUniversal>().Single().Text, StringComparison.Ordinal);
        // Exactly the price is enough: the words must go at a difference of 0, not only once there
        // is more.
        Player.Purse.SetResource(Player.Station("milk").Price.Value, ResourceChangeInfo.EmptyCollect);
        shopper.Step(1);
        Assert.Empty(Words());

        static List<UniversalInfoBubble> Words() => ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>();
    }

    [Fact]
    public void ABoostMakesRoomForWhatALevelAddsAndComesBack()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        ProfitService.Instance.IncomeBooster.WriteValue("test", "boost", 2);
        shopper.Press(Player.Station("milk"));
        var window = Player.Popup<LevelStationUpgradePopup>().Object;
        // The pair holds the opacity of the boost and of the growth. A boost that is not active
        // would give -1, so the 1 also proves that it is shown.
        Assert.Equal((1, 0), Seen());
        shopper.Press(window.Find("buy")!);
        shopper.Step(0.3);
        // Shortly after the purchase the two have fully changed places; after the longer step
        // below they must have changed back.
        Assert.Equal((0, 1), Seen());
        shopper.Step(2);
        Assert.Equal((1, 0), Seen());

        (float Boost, float Growth) Seen() =>
            (window.Find("boost")!.ActiveInHierarchy ? window.Find("boost")!.Get<CanvasGroup>()!.Alpha : -1, window.Find("growth")!.Get<CanvasGroup>()!.Alpha);
    }

    /// <summary>A tap beside the window opens what stands there instead.</summary>
    [Theory]
    [InlineData(0.1, true)]
    [InlineData(1, false)]
    public void ALongPressBesideAStationsWindowOnlyClosesIt(double seconds, bool opensOther)
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        shopper.Press(Player.Station("milk"));
        // Held for 0.1 seconds, the press counts as a tap, closes the milk window and opens the
        // offer for eggs, which are not built yet. Held for 1 second, it only closes.
        shopper.Hold(Player.Station("eggs"), seconds);
        shopper.Step(1);
        Assert.Equal(
            (false, opensOther),
            (ScreensManager.Instance.IsPopupShowed<LevelStationUpgradePopup>(), ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>()));
    }

    /// <summary>The stall's window would cover the feast.</summary>
    [Fact]
    public void ADoublePressBuildsAStallAndDoesNotOpenIt()
    {
        using var shopper = Player.Rich();
        for (var press = 0; press < 2; press++) shopper.Hold(Player.Station("milk"), 0.1);
        // The count of built stalls shows that the presses did buy, and the count of windows that
        // the second one opened nothing.
        Assert.Equal((1, 0), (Stations.BuiltCount, ScreensManager.Instance.ShowedPopupsCount));
    }

    /// <summary>The window promises beforehand what these levels and the star bring together.</summary>
    [Fact]
    public void AHeldButtonBuysLevelAfterLevelUpToTheNextStar()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        var milk = Player.Station("milk");
        shopper.Press(milk);
        for (var star = 0; star < 3; star++)
        {
            // Both are noted before the button is held. LevelRange.Max lies one past the last
            // level of the grade, and the grade is read anew each round, because the round before
            // has led into the next one.
            var (end, before) = (milk.CurrentGrade.Value!.LevelRange.Max - 1, milk.ResultReward.Value);
            var window = Player.Popup<LevelStationUpgradePopup>().Object;
            // Also read before buying, since the window shows the next promise afterwards.
            var promise = window.Find("more")!.Find("amount")!.Get<Text>()!.Value;
            // The window stays open through all three rounds. Five seconds are more than the
            // levels of one star need, so the button has to stop by itself at `end`.
            shopper.Hold(window.Find("buy")!, 5);
            // The promise is the ratio of the rewards with at most one decimal: from 4 to 10 it
            // must say "Income x2.5", and from 4 to 8 "Income x2".
            Assert.Equal((end, string.Create(CultureInfo.InvariantCulture, $"Income x{milk.ResultReward.Value / before:0.#}")), (milk.CurrentLevel.Value, promise));
        }
    }

    [Fact]
    public void AHeldButtonRestsWhenTheMoneyIsGone()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        var milk = Player.Station("milk");
        // Exactly the price of the first level: the hold can buy once and finds nothing left for
        // the second.
        Player.Purse.SetResource(milk.GetPriceForLevel(0), MoneyGame.Change);
        shopper.Press(milk);
        var button = Player.Popup<LevelStationUpgradePopup>().Object.Find("buy")!;
        var refused = 0;
        // Counts refusals, to show that a button still held after the first one does not go on
        // trying.
        button.Get<MultiStateUiController>()!.OnFailedEvent += () => refused++;
        shopper.Hold(button, 3);
        // Whoever holds the button until it refuses needs no words for that, but for a press on a grey price.
        Assert.Equal((1, 1), (milk.CurrentLevel.Value, refused));
        Assert.Empty(Words());
        // A new press, unlike the hold before it, must bring the words.
        shopper.Press(button);
        Assert.Single(Words());

        static IEnumerable<UniversalInfoBubble> Words() => ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>();
    }

    [Fact]
    public void ThePlayerSeesWhatAStarBringsBeforeAnythingElseAppears()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 2);
        shopper.Press(Player.Station("milk"));
        var window = Player.Popup<LevelStationUpgradePopup>().Object;
        shopper.Press(window.Find("buy")!);
        var milk = Player.Station("milk");
        // The window has to show the reward of the level just bought and the one that comes next,
        // both shortened as the game shortens large numbers.
        Assert.Equal((StringUtils.BigNumberToString(milk.ResultReward.Value), StringUtils.BigNumberToString(milk.Worth.NextResultReward.Value)),
            (window.Find("grows")!.Find("amount")!.Get<Text>()!.Value, window.Find("next")!.Get<Text>()!.Value));
        // Waits in the game's queue. It must still be held back after the first step of 1.5 and be
        // open after the second, so the star has the screen to itself in between.
        LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(() => ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()));
        shopper.Step(1.5);
        Assert.False(ScreensManager.Instance.IsPopupShowed<CommonSettingsPopup>());
        shopper.Step(1.5);
        Assert.True(ScreensManager.Instance.IsPopupShowed<CommonSettingsPopup>());
    }

    /// <summary>
    /// Each row gives what is pressed, the gems owned after the next start and whether the player
    /// was away meanwhile. "more" brings three times the gift: 6 instead of 2.
    /// </summary>
    [Theory]
    [InlineData("collect", 2)]
    [InlineData("close", 2)]
    [InlineData("more", 6)]
    // The window came unasked: a press that was meant for the farm takes the gift as it is.
    [InlineData("beside", 2)]
    // The gift's window asks again after the next start.
    [InlineData("nothing", 0)]
    [InlineData("collect", 2, true)]
    [InlineData("more", 6, true)]
    public void AGiftIsTheirsHoweverTheWindowCloses(string pressed, double gems, bool wasAway = false)
    {
        var disk = new MemoryDisk();
        using (var shopper = Player.Rich(disk))
        {
            shopper.Buy(Player.GiftStall);
            shopper.Step(2.5);
            // Leaving for five seconds while the window is open must neither lose the gift nor
            // give it twice.
            if (wasAway) shopper.LeaveFor("00:00:05");
            if (pressed == "beside") shopper.Press(new Vector2(30, 30));
            else if (pressed != "nothing") shopper.Press(Player.Popup<SuccessOpenPopup>().Object.Find(pressed)!);
            // The larger gift takes longer to arrive, and its window may close only after that.
            if (pressed == "more") shopper.Step(8);
            // Only the row "nothing" leaves the window open, and then the game quits with the gift
            // not yet taken.
            Assert.Equal(pressed == "nothing", ScreensManager.Instance.IsPopupShowed<SuccessOpenPopup>());
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        next.Host.Step(30);
        // Gems and window exclude each other: either the gift was saved, or it is still owed and
        // the window is back. Both at once would give it twice.
        Assert.Equal((gems, gems == 0), (PremiumMoneyHandler.Instance.Balance, ScreensManager.Instance.IsPopupShowed<SuccessOpenPopup>()));
    }

    [Theory]
    [InlineData("collect", true)]
    [InlineData("close", true)]
    [InlineData("more", false)]
    public void ABreakIsForThoseWhoTakeTheSmallerGift(string pressed, bool hasBreak)
    {
        using var shopper = Player.Rich();
        Player.WinAllBefore("shore2");
        AdvertisementManager.Instance.AddAdLocker(0);
        // The time since the last break is set high before the stall is bought, so that a break is
        // due when the gift is taken.
        StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!.PlayTimeSinceInter = 7200;
        // Single throws unless the stall has exactly one such extension, so a change of the
        // stall's configuration is noticed here.
        Player.Station(Player.GiftStall).LevelStationConfig.Exts.OfType<PopupSuccessOpenConfigExt>().Single().With("interstitial", new InterstitialBreakConfig());
        shopper.Buy(Player.GiftStall);
        shopper.Step(2.5);
        shopper.Press(Player.Popup<SuccessOpenPopup>().Object.Find(pressed)!);
        shopper.Step(pressed == "more" ? 8 : 2.5);
        Assert.Equal(hasBreak, ScreensManager.Instance.IsPopupShowed<InterstitialBreakPopup>());
    }

    /// <summary>The first press closes the letter, and the thanks for it go by themselves.</summary>
    [Fact]
    public void TheBackKeyPressedTwiceAtALetterDoesNotBeginToEndTheGame()
    {
        using var shopper = Player.Rich();
        Player.WinAllBefore("shore2");
        AdvertisementManager.Instance.AddAdLocker(0);
        StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!.PlayTimeSinceInter = 7200;
        LocalGameManager.Instance.GameSequential.Add(new InterstitialBreakExec(Content.Load<InterstitialBreakConfig>("Settings/Adverts/AfterGift")!));
        shopper.Step(3);
        Assert.True(ScreensManager.Instance.IsPopupShowed<AdvertPopup>());
        // The second press comes while the thanks are still on their way; it must not count as a
        // press on the bare level.
        for (var press = 0; press < 2; press++) shopper.PressBack(0.3);
        // The five gems show that closing with the back key still pays. An open toast would mean
        // that the second press had begun to end the game.
        Assert.Equal((5, false), (PremiumMoneyHandler.Instance.Balance, ScreensManager.Instance.IsPopupShowed<ToastPopup>()));
        shopper.Step(3);
        // Two quick presses must not leave the interface locked for good.
        Assert.False(ScreensManager.Instance.IsUiBlocked);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AfterTheBreakComesTheFirstOfferThatMayBeShownAndThenWhateverWaited(bool isForAllWindows)
    {
        using var shopper = Player.Rich();
        Player.WinAllBefore("shore2");
        AdvertisementManager.Instance.AddAdLocker(0);
        StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!.PlayTimeSinceInter = 7200;
        Player.Station(Player.GiftStall).LevelStationConfig.Exts.OfType<PopupSuccessOpenConfigExt>().Single().With("interstitial", new InterstitialBreakConfig());
        // A condition that cannot be met here, as it asks for 99 completed levels; the offer that
        // carries it must be passed over.
        var never = new CompletedLevelsCondition().With("config", Content.Load<CommonLocationsSettings>("Levels/Locations")).With("minValue", 99);
        // The first list has only the offer that may not be shown, so the choice falls to the
        // second, and there on LanguagesPopup, which stands before BoostersPopup.
        List<OffersListContainer> offers =
        [
            new OffersListContainer().With("id", "first").With("offers", new List<OfferConfig> { Offer("BoostersPopup", never) }),
            new OffersListContainer().With("id", "second").With("offers", new List<OfferConfig> { Offer("LanguagesPopup"), Offer("BoostersPopup") }),
        ];
        // The same offers are placed either in the settings for all windows or in the gift's
        // window alone, and the order that follows must be the same.
        if (isForAllWindows) GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()!.With("noAdsOfferSequence", new OffersPopupSequentialExecutorImpl(offers));
        else Player.Popup<SuccessOpenPopup>().With("afterInterOffers", offers);
        shopper.Buy(Player.GiftStall);
        shopper.Step(2.5);
        // Queued while the gift is still open, so it must come last, after the break and the
        // offer.
        LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(() => ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()));
        // Each window must be active when its turn comes and is closed by its own button; the
        // number is the step that the next one gets to appear.
        foreach (var (next, step) in new[] { ("SuccessOpenPopup", 4), ("AdvertPopup", 2), ("LanguagesPopup", 1), ("CommonSettingsPopup", 1) })
        {
            var window = (PopupBase)ScreensManager.Instance.GetExistedScreen(next)!;
            Assert.True(window.IsActive, next);
            shopper.Press(window.Object.Find("close")!);
            shopper.Step(step);
        }

        // The id joins the name and the number of conditions, so the two offers for BoostersPopup
        // differ: "BoostersPopup1" and "BoostersPopup0".
        static OfferConfig Offer(string popup, params CommonConditionBase[] conditions) => new OfferConfig()
            .With("id", popup + conditions.Length).With("mainConditions", conditions.ToList())
            .With("configExts", new List<OfferConfigExt> { new PopupOfferConfigExt().With("popupPrefab", new ResourceAssetLink { AssetGuid = GuidsFile.IdOf("Popups/" + popup) }) });
    }

    /// <summary>A window must not fade away as empty paper on which everything has gone before.</summary>
    [Fact]
    public void AWindowFadesAwayWithAllThatIsInIt()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        Player.Station("milk").BoxController.OpenAllBoxes();
        shopper.Step(1);
        foreach (var (presses, popup) in new[]
        {
            ("GameScreen upgrades", nameof(BoostersPopup)), ("GameScreen map", nameof(TransferToLevelPopup)),
            ("GameScreen map TransferToLevelPopup map", nameof(DefaultLocationMapPopup)), ("milk", nameof(LevelStationUpgradePopup)),
        })
        {
            // One word names a station to press. Otherwise the words are pairs of screen and
            // button: "GameScreen map TransferToLevelPopup map" presses the map button of each
            // screen in turn.
            var words = presses.Split(' ');
            if (words.Length == 1) shopper.Press(Player.Station(words[0]));
            for (var i = 1; i < words.Length; i += 2) shopper.Press(words[i - 1], words[i]);
            var window = (PopupBase)ScreensManager.Instance.GetExistedScreen(popup)!;
            // Noted just before closing and compared while the window fades, so a part that is
            // switched off too early is missing from the second list.
            var seen = Look(window.Object);
            window.ClosePopup();
            shopper.Host.Step(1, 0.02);
            Assert.Equal(seen, Look(window.Object));
            // Lets the fade end before the next window is opened.
            shopper.Step(1);
        }

        static string Look(SceneObject window) => string.Join(' ', window.GetBelow<Drawable>().Select(d => d.Object.Name));
    }

    /// <summary>
    /// Opens the window of a station, checks that it lies wholly in sight and clear of its
    /// neighbours, and closes it with a second press. No window but a toast may be open afterwards,
    /// so calls can follow one another.
    /// </summary>
    private static void Toggle<T>(Player shopper, StationContainer station) where T : StationPopupBase
    {
        shopper.Press(station);
        var panel = Player.Popup<T>().Object.Find("panel")!.Rectangle!;
        var (min, max) = (panel.PointToWorld(new Vector3(panel.Area.Min, 0)), panel.PointToWorld(new Vector3(panel.Area.Max, 0)));
        var buttons = Scenes.Find("upgrades")!.Rectangle!;
        // The upper edge of the upgrades button is the lower limit for the window, not the edge of
        // the screen.
        var lowest = buttons.PointToWorld(new Vector3(buttons.Area.Max, 0)).Y;
        var seen = Screen.Seen;
        Assert.True(min.X >= seen.Min.X && min.Y >= lowest && max.X <= seen.Max.X && max.Y <= seen.Max.Y, $"{station.Name}: {min} to {max}");
        // In a wide window there is room for the station's window close beside its stall.
        if (Screen.IsWide)
        {
            var (left, right) = (station.TapArea.Stall.Min.X, station.TapArea.Stall.Max.X);
            // Of the two distances the one on the window's side is positive. With a stall from 500
            // to 700 and a window from 740 to 1000 they are -500 and 40, so the gap is 40 and
            // within 20 to 100.
            Assert.InRange(Math.Max(ToScreen(left) - max.X, min.X - ToScreen(right)), 20, 100);
        }
        if (panel.Object.Find("title") is { } title)
        {
            // The counter of the coins lies above all windows.
            var money = Scenes.Find("coins")!.Rectangle!;
            // Half the size of the letters is added to the middle of the title to get its upper
            // edge, which must not reach above the lower edge of the coins.
            Assert.InRange(title.Transform.Position.Y + title.Get<Text>()!.Size / 2, 0, money.PointToWorld(new Vector3(money.Area.Min, 0)).Y);
        }
        shopper.Press(station);
        // News come by themselves.
        Assert.DoesNotContain(ScreensManager.Instance.ShowedPopups, static window => window is not ToastPopup);

        // The stall is measured in the level and the window on the screen, so the stall's edges
        // are converted before they are compared.
        static float ToScreen(float x) => Camera.Level!.WorldToScreen(new Vector3(x, 0, 0)).X;
    }

    /// <summary>What everything has cost that is in the records.</summary>
    private static double FindWorth()
    {
        // Station and record are matched by index, so both lists must keep the same order. A level
        // below 0 means not built and costs nothing; level 2 costs the building plus the prices
        // for levels 0 and 1.
        var stations = Stations.Stations.Select((station, index) => (Station: station, Stations.SaveData.Stations[index].StationLevel))
            .Where(s => s.StationLevel >= 0).Sum(s => s.Station.BuildPrice + Enumerable.Range(0, s.StationLevel).Sum(s.Station.GetPriceForLevel));
        // Takes the prices of now, not those paid, so the sum holds only while no sale has begun
        // or ended since the purchase.
        return stations + Upgrades.BoosterInfos.Where(info => Upgrades.SaveData.Purchased.Contains(info.Id)).Sum(info => info.ResultPrice.Value);
    }
}
