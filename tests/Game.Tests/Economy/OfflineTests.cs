/*
 * Checks what the farm pays for the time in which nobody played, and the greeting that offers it.
 * An absence is made either by pausing the game while its clock moves on, or by quitting and
 * opening the same disk later. Then the greeting is read or closed, and after some steps, in which
 * the coins arrive, the purse is compared with minutes times the income of the milk stall. Start
 * and Open fix the balance for such sums: 10 to 120 minutes at full income. Tests that go through
 * Player keep the balance of the content, unless they change it themselves.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Game.Tests.Start;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>A farm with a milk stall whose cow still waits in its box: it earns only while nobody plays.</summary>
[Collection(RunningGame.Name)]
public sealed class OfflineTests
{
    private static Level Level => Player.Level;

    /// <summary>
    /// Reckoned anew at each use from the first stall of the current level, so a test that compares
    /// with it must have the milk stall there.
    /// </summary>
    private static double MilkInMinute => 60 * Level.StationsController.Stations[0].Reward.Value / Level.StationsController.Stations[0].Duration.Value;

    private static double Purse => LevelCurrencyHandler.Instance.Balance;

    private static OfflineRewardConfig Config => Content.Load<OfflineRewardConfig>("Economy/Offline/Farm")!;

    /// <summary>
    /// Looks through what is on the screen from the top down, and is null while there is no
    /// greeting. A closed greeting cannot be found again, so a test that needs it afterwards has to
    /// keep it in a variable.
    /// </summary>
    private static OfflineRewardPopup? Popup =>
        ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<OfflineRewardPopup>().FirstOrDefault();

    [Fact]
    public void AWindowThatWasLeftOpenDoesNotHideTheFarm()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        var window = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        shopper.LeaveFor("2:00:00");
        shopper.Step(1);
        // The older window is hidden rather than closed: its canvas is switched off while the
        // greeting is there, and on again afterwards.
        Assert.Equal((true, false), (Popup is not null, window.ScreenCanvas.Enabled));
        Popup!.CloseInteract();
        shopper.Step(1);
        Assert.True(window.ScreenCanvas.Enabled);
    }

    /// <summary>The Escape key would take the plain reward, and with it the offers to double it.</summary>
    [Fact]
    public void EscapeDoesNotChooseForThePlayer()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        shopper.LeaveFor("2:00:00");
        shopper.Step(1);
        // Press and release each get their own step, so the test holds whichever of them a window
        // answers to.
        foreach (var isDown in (ReadOnlySpan<bool>)[true, false])
        {
            shopper.Host.Host.Input.Press(Key.Back, isDown);
            shopper.Step(1);
        }
        Assert.NotNull(Popup);
    }

    /// <summary>The first versions wrote down only when the game was left.</summary>
    [Theory]
    [InlineData(true, 4)]
    [InlineData(false, 0)]
    public void WhoComesFromOneOfTheFirstVersionsWasAwayAsWell(bool takesOver, double hours)
    {
        var disk = new MemoryDisk();
        var old = new MoneyGame(disk);
        // Puts the time of leaving where the old save had it. The property is set by reflection.
        typeof(GameExitManagerSaveData).GetProperty("ExitTime")!.SetValue(StovanicSave.Instance.GetData<GameExitManagerSaveData>(), CommonDateManager.Instance.Now);
        using var game = old.Restart(disk, TimeSpan.FromHours(4));
        // No save exists for this id, so a new one is made. It takes over the old time of leaving
        // if the config allows it, which gives four hours, and otherwise begins now, which gives
        // none.
        var save = new OfflineRewardConfig().With("id", "barn").With("canMigrateOldSaveData", takesOver).GetSaveData();
        Assert.Equal(hours, (CommonDateManager.Instance.Now - save.GoOfflineTime).TotalHours, 0.01);
    }

    /// <summary>Help for a few minutes is worth less than what one keeps, which they get who choose nothing.</summary>
    [Theory]
    [InlineData("one")]
    [InlineData("other")]
    [InlineData(null)]
    public void WhoWasAwayForLongGetsTheGiftThatTheyChoose(string? pressed)
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        Player.WinAllBefore("shore1");
        shopper.LeaveFor("4:00:00");
        shopper.Step(1);
        // The gift has to be fetched before the window closes, as its id is compared afterwards.
        var gift = Popup!.Object.Find(pressed ?? "other")!.Get<GiftChoiceView>()!;
        if (pressed is not null) shopper.Press(gift.Object);
        Popup!.CloseInteract();
        shopper.Step(2);
        var got = new[] { ("restless_helper", SuperEmployeeProfitService.Instance.IsActive.Value), ("twice_as_fast", ProduceSpeedProfitService.Instance.IsActive.Value) };
        // Pressing the first gift starts exactly that help. Pressing the other one, or nothing,
        // must start neither of the two.
        Assert.Equal(pressed == "one" ? [gift.Gift.Reward.Id] : [], got.Where(static one => one.Item2).Select(static one => one.Item1));
    }

    /// <summary>As a damaged save may have it.</summary>
    [Fact]
    public void AChoiceThatMakesNoSenseHoldsNobodyUp()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        Player.WinAllBefore("shore1");
        shopper.LeaveFor("4:00:00");
        // The window has two gifts, so 7 is neither. The short absence that follows makes the game
        // deal with the damaged choice while the greeting is still unanswered.
        Level.LocalImpl!.OfflineConfig!.GetSaveData().ChosenGift = 7;
        shopper.LeaveFor("0:00:20");
        shopper.Step(1);
        Popup!.CloseInteract();
        shopper.Step(20);
        // Closing has to work as usual: no error is logged, and the greeting does not stay.
        Assert.Empty(shopper.Host.TakeErrors());
        Assert.Null(Popup);
    }

    /// <summary>At the lagoon guests help themselves: the helper who never rests would stand about until the next place.</summary>
    [Theory, InlineData("shore2moon", true), InlineData("shore3moon", false)]
    public void OnlyHelpThatHelpsHereIsOffered(string place, bool isOffered)
    {
        using var player = Player.At(place);
        Assert.Equal(isOffered, Content.Load<RewardSO>("Economy/Rewards/RestlessHelper")!.CanCollect);
    }

    /// <summary>The gifts of the next night are other ones, of which this greeting tells already.</summary>
    [Fact]
    public void EachNightBringsTheGiftsThatWereAnnounced()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        Player.WinAllBefore("shore1");
        string? announced = null;
        for (var night = 0; night < 4; night++)
        {
            shopper.LeaveFor("8:00:00");
            shopper.Step(1);
            foreach (var view in Popup!.Object.GetBelow<GiftChoiceView>())
            {
                var picture = view.Gift.UiInfo(null).Sprite!.TextTag;
                // Gifts are compared by their pictures, whose tags stand in the text about the
                // next night. On the first night nothing has been announced yet.
                if (announced is not null) Assert.Contains(picture, announced);
                Assert.DoesNotContain(picture, Next());
            }
            // Read before the window closes, since Next looks into the open greeting.
            announced = Next();
            Popup.CloseInteract();
            shopper.Step(20);
        }

        static string Next() => Popup!.Object.Find("next")!.Get<TextUniversal>()!.Text;
    }

    /// <summary>The market pays for the same night as the farm, and for the next one there is a gift again.</summary>
    [Fact]
    public void OneTimeAwayBringsOneGiftInAllPlaces()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        Player.WinAllBefore("shore1");
        var other = Content.Load<OfflineRewardConfig>("Economy/Offline/Market")!;
        // Called for its effect: the market needs a save from before the absence, as a new one may
        // count only from the moment it is made.
        other.GetSaveData();
        shopper.LeaveFor("4:00:00");
        shopper.Step(1);
        Assert.True(HasChoice());
        Popup!.CloseInteract();
        shopper.Step(20);
        var market = new OfflineRewardEntity(other, Level);
        market.Initialize();
        // The market still pays for its four hours, so its window has to open, but the gift of
        // this absence went with the farm's greeting.
        Assert.True(market.TryShowRewardPopup(0));
        shopper.Step(1);
        Assert.False(HasChoice());
        Popup!.CloseInteract();
        // The market's entity was made by hand and is disposed of by hand, before the next absence
        // begins.
        market.Dispose();
        shopper.Step(20);
        shopper.LeaveFor("4:00:00");
        shopper.Step(1);
        Assert.True(HasChoice());

        static bool HasChoice() => Popup!.Object.Find("one")!.ActiveInHierarchy;
    }

    [Fact]
    public void WhoLeavesBeforeTheChoiceFindsTheSameGifts()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        Player.WinAllBefore("shore1");
        shopper.LeaveFor("4:00:00");
        shopper.Step(1);
        shopper.Press(Popup!.Object.Find("other")!);
        var seen = See();
        // Twenty seconds pay nothing by themselves, but the greeting is still open. However often
        // the player leaves, the gifts and the tick must stay the same.
        for (var i = 0; i < 6; i++)
        {
            shopper.LeaveFor("0:00:20");
            shopper.Step(1);
            Assert.Equal(seen, See());
        }

        static string See() => string.Join(' ', Popup!.Object.GetBelow<GiftChoiceView>().Select(static view => $"{view.Gift.Reward.Id} {view.Object.Find("tick")!.Active}"));
    }

    /// <summary>The savings of the player pay a stall, some levels of another one, or nothing yet.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(0.9999999, true)]
    public void TheGreetingNamesOnlyWhatTheTimeAwayHasBrought(double savings, bool isNews)
    {
        using var player = Player.At("shore4moon");
        var stall = Level.StationsController.GetStation("lemonade")!;
        // With twice the price the stall could be bought before, so it is no news. With a little
        // less than the price it takes the time away to pay for it.
        LevelCurrencyHandler.Instance.SetResource(savings * stall.BuildPrice, MoneyGame.Change);
        Leave(player);
        Assert.Equal(isNews, Popup!.Object.Find("buys")!.Find("name")!.Get<TextUniversal>()!.Text == Texts.Get(stall.StationConfig.Name));
    }

    /// <summary>Whatever its goals still ask for, and also when the night pays for all that is left to finish.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void InAFinishedPlaceTheGreetingNamesTheWayOn(bool isFinished)
    {
        using var player = Player.At("shore4moon");
        if (isFinished) player.FinishLevel();
        else Level.OfflineRewardEntity!.Config.With("incomeMultiplier", 1e30);
        Leave(player);
        var next = (LocalLevelInfoImpl)LocationTransferManager.GetTransferInfo().NextLevelInfo.LevelInfoExt!;
        Assert.Contains(Texts.Get(next.Name), Popup!.Object.Find("buys")!.Find("name")!.Get<TextUniversal>()!.Text, StringComparison.Ordinal);
    }

    /// <summary>Half a night pays the first levels of the free stall, which still has to be built.</summary>
    [Fact]
    public void TheGreetingNamesNoLevelsOfAnEmptyPlot()
    {
        using var game = Start();
        game.GoTo("meadow3");
        Config.With("incomeMultiplier", 1e-9);
        LevelCurrencyHandler.Instance.SetResource(1e60, MoneyGame.Change);
        game.LeaveFor("1:00:00");
        var named = Popup!.Object.Find("buys")!.Find("name")!.Get<TextUniversal>()!.Text;
        // The whole text has to be the name of a stall. With levels added it would be longer and
        // not be found among the names.
        Assert.Contains(named, Level.StationsController.Stations.Select(static station => Texts.Get(station.StationConfig.Name)));
    }

    /// <summary>Half a night with one stall pays an upgrade, but the button that sells them only comes later.</summary>
    [Fact]
    public void TheGreetingNamesNoUpgradeBeforeOneCanBuyAny()
    {
        using var game = Start();
        // With this lesson still to come, the button for upgrades is not there yet.
        CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstUpgrade")!, true);
        LevelCurrencyHandler.Instance.SetResource(0, MoneyGame.Change);
        var cheapest = Level.BoostersController.BoosterInfos.Min(static info => info.ResultPrice.Value);
        // Makes the two hours worth 1.3 times the cheapest upgrade. If that costs 100 and the
        // stall earns 10 a minute, the multiplier is 130 / 1200, and 120 minutes pay 130. The
        // upgrade could be bought, and still the stall has to be named.
        Config.With("incomeMultiplier", 1.3 * cheapest / (120 * MilkInMinute));
        game.LeaveFor("2:00:00");
        Assert.StartsWith(Texts.Get("milk_stall"), Popup!.Object.Find("buys")!.Find("name")!.Get<TextUniversal>()!.Text, StringComparison.Ordinal);
    }

    [Theory]
    [InlineData("collect", 1)]
    [InlineData("back key", 1)]
    [InlineData("more", 2)]
    [InlineData("gems", 3)]
    public void TwoHoursAwayArePaidOnceHoweverTheWindowCloses(string pressed, int times)
    {
        var disk = new MemoryDisk();
        using (var left = Start(disk))
        {
            // Enough gems for the case that pays with them.
            PremiumMoneyHandler.Instance.SetResource(40, ResourceChangeInfo.EmptyCollect);
            left.Host.Host.Application.Quit();
        }
        disk = disk.Restart();
        using (var back = Open(disk, later: TimeSpan.FromHours(2.1)))
        {
            back.Host.Step(10);
            // Kept in a variable because the loop below still asks for it when it may be closed.
            var popup = Popup!;
            // Gems are asked for first.
            if (pressed == "gems")
            {
                back.Press(popup.Object.Find(pressed)!, 1);
            }
            // Everything is done twice, as by an impatient player, and must pay once. The back key
            // has no button of that name, so there the window is closed directly, if it is still
            // open.
            for (var i = 0; i < 2; i++)
            {
                if (popup.Object.Find(pressed) is { } button) back.Hand.Click(button);
                else if (popup.IsActive) popup.CloseInteract();
            }
            // An advert runs; otherwise the coins are in the air.
            if (times > 1) back.Host.Step(60);
            // In the cases that pay once, the game quits while the coins are still flying, so they
            // must have been saved already.
            back.Host.Host.Application.Quit();
        }
        // Both times count from the same beginning: 2.102 hours is some seconds after the last
        // start and no new absence. Whatever was not saved, or is paid again, shows up here.
        using var next = Open(disk.Restart(), later: TimeSpan.FromHours(2.102));
        next.Host.Step(10);
        Assert.Null(Popup);
        // The 2.1 hours are cut to 120 minutes. An advert doubles them, and gems make them three
        // times as much.
        Assert.Equal(120 * MilkInMinute * times, Purse);
    }

    [Fact]
    public void AStallThatANightHasPaidIsOfferedAfterTheGifts()
    {
        using var game = Start();
        Player.WinAllBefore("meadow3");
        game.GoTo("meadow3");
        Level.StationsController.Stations.MinBy(static station => station.BuildPrice)!.Upgrade(default);
        game.LeaveFor("8:00:00");
        Popup!.CloseInteract();
        game.Host.Step(40);
        // Clears away the gifts that follow the greeting. The stall's window may only come after
        // them.
        ScreensManager.Instance.CloseAllPopups();
        game.Host.Step(40);
        Assert.True(ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>());
    }

    /// <summary>Also for somebody who has only just arrived, and is still to be welcomed.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void TheNightAfterAJourneyPaysTheThirdStall(bool isSettled)
    {
        using var player = new Player(place: "shore3");
        Player.WinAllBefore("shore3");
        player.FinishLevel();
        player.SetOut();
        player.Step(9);
        if (isSettled) Arrive();
        player.LeaveFor("8:00:00");
        player.Step(1);
        // Before the arrival the welcome has to be answered first, so no greeting may cover it.
        Assert.Equal(isSettled, Popup is not null);
        if (!isSettled) Arrive();
        // FindPrice counts from 0, so 2 is the third stall. The last argument is a number of
        // decimals and not a margin.
        Assert.Equal(Level.StationsController.FindPrice(2), ((OfflineRewardScreenShowInfo)Popup!.ShowData!).RewardEntity.Value, 1);

        void Arrive()
        {
            player.Press(nameof(WelcomePopupLevel), "go");
            // Cards are among the gifts.
            player.Step(3);
            ScreensManager.Instance.CloseAllPopups();
            player.Step(3);
        }
    }

    /// <summary>A night is worth the same everywhere on a part of the road, whatever is still to buy, and two hours a quarter of it.</summary>
    [Theory]
    [InlineData("meadow4", 14)]
    [InlineData("meadow1evening", 19)]
    public void TheTimeAwayPaysSomeMinutesOfWhatTheFarmEarns(string place, double night)
    {
        using var player = Player.At(place);
        var stall = Level.StationsController.NotMaxStations.MinBy(static stall => stall.BuildPrice)!;
        stall.Upgrade(default);
        // One stall earns so much that the others hardly matter, so the result does not hang on
        // what has been built.
        stall.IncomeMultiplier.Value = 1e9f;
        Assert.Equal(night, See(8), 0.1);
        Assert.Equal(night / 4, See(2), 0.1);

        // Divides the pay by the income of a minute, which leaves minutes of income: 8 hours give
        // 14 in the first place, and 2 hours 14 / 4 = 3.5.
        static double See(int hours) => Level.FindPay(Level.OfflineRewardEntity!.Config, 60 * hours) / Level.OfflineIncomeInMinute;
    }

    /// <summary>What was bought for a time runs on while the player is away. Boosts that run together are added up.</summary>
    [Theory]
    [InlineData(0, 24 * 60, 120)]
    [InlineData(0, 30, 90)]
    [InlineData(15, 30, 120)]
    public void ABoostThatRunsWhileThePlayerIsAwayPaysMore(int small, int large, double minutes)
    {
        using var game = Start();
        var boosts = ProfitService.Instance.IncomeBoosterController;
        boosts.SmallBooster.PurchaseSuccess(TimeSpan.FromMinutes(small));
        boosts.LargeBooster.PurchaseSuccess(TimeSpan.FromMinutes(large));
        game.LeaveFor("1:00:00");
        // One boost doubles, two together count four times. With 15 and 30 minutes, the hour pays
        // 15 * 4 + 15 * 2 + 30 = 120 minutes; with 30 minutes of one boost, 30 * 2 + 30 = 90.
        Assert.Equal(minutes, ((OfflineRewardScreenShowInfo)Popup!.ShowData!).RewardEntity.Value / MilkInMinute, 0.1);
    }

    /// <summary>
    /// The place is finished, and the player has so many times the price of the way on. As much again as it costs makes the gift on
    /// arrival the largest.
    /// </summary>
    [Theory]
    [InlineData(1.9, false, true)]
    [InlineData(2.1, false, false)]
    [InlineData(2.1, true, true)]
    public void MoreMoneyIsForSaleOnlyWhileItCouldBuyAnything(double ways, bool isUpgradeLeft, bool isForSale)
    {
        using var player = Player.At("shore4moon");
        Level.Complete();
        // Takes back the dearest upgrade, so that there is something left to buy.
        if (isUpgradeLeft) Level.BoostersController.BoosterInfos.MaxBy(static upgrade => upgrade.ResultPrice.Value)!.IsPurchased.Value = false;
        // The time away brings next to nothing, so the purse alone decides.
        Level.OfflineRewardEntity!.Config.With("incomeMultiplier", 1e-30);
        // The limit is twice the price of the way on: once for the way itself and once for the
        // gift. So 1.9 leaves something to wish for, and 2.1 does not.
        LevelCurrencyHandler.Instance.SetResource(ways * Level.GoNextLocationPrice.Value, MoneyGame.Change);
        // Without a ticket, the offer that costs one might be missing for that reason alone.
        Player.GiveTickets(1);
        Leave(player);
        Assert.All(new[] { "more", "otherwise", "gems", "tickets" }, thing => Assert.Equal(isForSale, Popup!.Object.Find(thing)!.ActiveInHierarchy));
    }

    /// <summary>
    /// Below another window, the stall's would be closed in place of the one that the player sees; above the unfolded buttons, it
    /// would take their presses.
    /// </summary>
    [Theory, InlineData(""), InlineData("upgrades"), InlineData("buttons")]
    public void TheStallOfTheGreetingOpensOnlyForWhoDoesNothingElse(string begun)
    {
        using var game = Start();
        LevelCurrencyHandler.Instance.SetResource(1e6, MoneyGame.Change);
        game.LeaveFor("8:00:00");
        // The buttons may be hidden behind the greeting, so inactive objects are searched as well.
        var buttons = LocalGameManager.Instance.CurrentScreen!.Object.GetBelow<FoldedButtons>(includeInactive: true).Single();
        // Queued while the greeting is still open, so that the window or the buttons open after it
        // and before the stall would be offered. The empty case queues a step that does nothing.
        LocalGameManager.Instance.GameSequential.Add(new TracedStep("guest", [], then: begun switch
        {
            "upgrades" => () => LocalGameManager.Instance.ShowBoosters(),
            "buttons" => buttons.Unfold,
            _ => null,
        }));
        Popup!.CloseInteract();
        game.Host.Step(2);
        ScreensManager.Instance.GetScreen<MorningGiftPopup>()!.ClosePopup();
        game.Host.Step(40);
        // In each case exactly one of the three may be open.
        Assert.Equal((begun == "upgrades", begun == "buttons", begun == ""),
            (ScreensManager.Instance.IsPopupShowed<BoostersPopup>(), buttons.IsUnfolded, ScreensManager.Instance.IsPopupShowed<LevelStationUpgradePopup>()));
    }

    /// <summary>The lesson may have been on the screen when the player left, or its time comes during the greeting.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void ALessonComesAfterTheStallOfTheGreeting(bool wasShown)
    {
        using var player = new Player();
        player.Learn("FirstClothes", place: "meadow2", steps: 0);
        player.Sell();
        Content.Load<RewardSO>("Clothes/Pieces/GardenHat")!.Collect(ResourceChangeInfo.EmptyCollect);
        if (wasShown) Doors.Open("Wardrobe");
        player.Step(5);
        // The hint shows that the lesson has really begun in one case and not in the other.
        Assert.Equal(wasShown, Newcomer.Hint is not null);
        // Nothing else that the night pays brings as much as a new stall.
        foreach (var stall in Level.StationsController.Stations)
            if (stall.State == StationState.Foundation) stall.IncomeMultiplier.Value = 100;
        // A guest may have paid for the stall already.
        Player.Purse.SetResource(0, ResourceChangeInfo.EmptyCollect);
        player.LeaveFor("8:00:00");
        // In the other case the lesson becomes due here, behind the open greeting, and gets a
        // minute in which it could push forward.
        if (!wasShown) Doors.Open("Wardrobe");
        player.Step(60);
        Popup!.CloseInteract();
        player.Step(3);
        ScreensManager.Instance.GetScreen<MorningGiftPopup>()!.ClosePopup();
        player.Step(2);
        // The stall comes first, and the hint has to be gone while its window is open.
        Assert.Equal((true, null), (ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>(), Newcomer.Hint));
        Player.Popup<LevelStationBuildPopup>().ClosePopup();
        player.Step(50);
        // The lesson is put off and not lost: it comes once the stall's window is closed.
        Assert.NotNull(Newcomer.Hint);
    }

    [Fact]
    public void WhoKeepsTheirTicketReadsALetter()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        Player.GiveTickets(1);
        shopper.LeaveFor("4:00:00");
        shopper.Step(1);
        shopper.Press(Popup!.Object.Find("otherwise")!);
        // The letter opens and the ticket is still there.
        Assert.Equal((true, 1), (ScreensManager.Instance.IsPopupShowed<AdvertPopup>(), AdSkipHandler.Instance.Balance));
    }

    /// <summary>The greeting would hide the letter, and could offer no other one.</summary>
    [Fact]
    public void WhoComesBackToALetterReadsItBeforeTheGreeting()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk", 3);
        AdvertisementManager.Instance.ShowVideo();
        shopper.Step(1);
        shopper.LeaveFor("0:20:00");
        // Twenty minutes are enough for a greeting, but the letter is on the screen. The greeting
        // follows some seconds later.
        Assert.Null(Popup);
        shopper.Step(8);
        Assert.NotNull(Popup);
    }

    [Fact]
    public void AStallCostsAsMuchInTheGreetingAsOnItsPlot()
    {
        using var player = Player.At("shore4moon");
        var stall = Level.StationsController.GetStation("lemonade")!;
        // One coin short, so that the time away pays for the stall and the greeting names it.
        LevelCurrencyHandler.Instance.SetResource(stall.BuildPrice - 1, MoneyGame.Change);
        Leave(player);
        var price = Popup!.Object.Find("buys")!.Find("price")!.Find("amount")!.Get<TextUniversal>()!.Text;
        // Both texts are compared as the player reads them, so a difference in rounding or format
        // fails as well.
        Assert.Contains(price, stall.Object.GetBelow<TextUniversal>().Select(static text => text.Text));
    }

    [Fact]
    public void AnAdvertThatIsInterruptedStillDoublesTheRewardOnce()
    {
        using var game = Start();
        game.LeaveFor("1:00:00");
        game.Press(Popup!.Object.Find("more")!, 1);
        // The player leaves in the middle of the advert. The reward must neither be lost nor paid
        // a second time on return.
        game.LeaveFor("0:00:30");
        game.Host.Step(60);
        // The nesting index of 0 shows that no window was left behind on the stack.
        Assert.Equal((2 * 60 * MilkInMinute, 0), (Purse, ScreensManager.Instance.NestingIndex.Value));
    }

    [Fact]
    public void WholeMinutesCountFromARealAbsenceToTheLongestTime()
    {
        using var game = Start();
        (string Away, int Minutes)[] breaks = [("0:09:59", 0), ("0:10:59", 10), ("-3:00:00", 0), ("1:15:30", 75), ("5:00:00", 120), ("0:00:30", 0)];
        // Less than ten minutes pay nothing, begun minutes are dropped, and five hours are cut to
        // 120 minutes. The last break shows that nothing is left over from the one before. The
        // time stands in each comparison so that a failure names its break.
        foreach (var (away, minutes) in breaks)
        {
            var before = Purse;
            game.LeaveFor(away);
            Assert.Equal((away, minutes > 0), (away, Popup is not null));
            Popup?.CloseInteract();
            game.Host.Step(20);
            Assert.Equal((away, minutes * MilkInMinute), (away, Purse - before));
        }
        // Lengthens the limit of 120 minutes to 180, which the window shows as one hour more.
        Level.OfflineRewardEntity!.SetRangeMaxMultiplier(1.5f);
        game.LeaveFor("5:00:00");
        Assert.Equal("+" + StringUtils.BigNumberToString(180 * MilkInMinute), Popup!.Object.Find("earned")!.Find("amount")!.Get<TextUniversal>()!.Text);
        Assert.Equal("+1h", Popup.Object.Find("longer")!.Find("time")!.Get<TextUniversal>()!.Text);
        Popup.CloseInteract();
        game.Host.Step(20);
        // Less than a coin is not worth a window.
        Config.With("incomeMultiplier", 1e-9);
        game.LeaveFor("5:00:00");
        Assert.Null(Popup);
    }

    [Fact]
    public void TheTimeAwayCountsOnWhatGuestsHavePaid()
    {
        using var player = Player.At("shore1");
        // Ten minutes of play let the farm learn its income before it is measured.
        player.Step(600);
        var before = Purse;
        player.Step(300);
        // The 300 are seconds, so a fifth of what came in is the income of a minute. Guests come
        // and choose by chance, hence the wide range.
        Assert.InRange(Level.Earnings.InMinute / ((Purse - before) / 5), 0.8, 1.25);
    }

    /// <summary>Whoever leaves while such help lasts would have a whole night of it.</summary>
    [Fact]
    public void WhatEndsInAFewMinutesCountsInNoPayByTheMinute()
    {
        using var player = Player.At("shore1");
        player.Step(120);
        var profits = ProfitService.Instance;
        // Taken before any help starts, to be compared with the same three numbers while it runs.
        var before = See();
        ProduceSpeedProfitService.Instance.AddActiveTime(300);
        SuperEmployeeProfitService.Instance.AddActiveTime(300);
        profits.IncomeBoosterController.SmallBooster.PurchaseSimple();
        player.Step(120);
        // Makes sure that the boost really works. Otherwise the next check would pass without
        // having tested anything.
        Assert.Equal(2, profits.IncomeMultiplier.Value / profits.LastingMultiplier.Value, 0.001);
        // The income is doubled and people work twice as fast, but the game only learns what the farm may earn by itself.
        Assert.All(See().Zip(before, static (now, then) => now / then), static change => Assert.InRange(change, 0.9, 1.25));

        double[] See() =>
            [Level.Earnings.InMinute, profits.InvestorBasicValue.Value, Level.BoostersController.IncomeInMinute];
    }

    /// <summary>At most two hours of each time away count.</summary>
    [Theory]
    [InlineData("0:30:00", "0:20:00", 50, false)]
    [InlineData("1:50:00", "1:50:00", 220, false)]
    [InlineData("0:30:00", "2:30:00", 150, true)]
    [InlineData("0:30:00", "9:00:00", 150, true)]
    [InlineData("9:00:00", "3:00:00", 240, true)]
    public void WhatWasNotTakenIsPaidWithTheNextTimeAway(string first, string second, int minutes, bool tellsLimit)
    {
        using var game = Start();
        var reward = Level.OfflineRewardEntity!;
        // The lock stands for something that holds the greeting back. It has to be opened with the
        // same number.
        reward.LockPopupShow(1);
        game.LeaveFor(first);
        Assert.Null(Popup);
        // The first absence was kept while the lock was closed and is offered now.
        reward.UnlockPopupShow(1, tryShow: true);
        Assert.NotNull(Popup);
        // The greeting is still open, so the second absence is added to the first. The limit
        // applies to each by itself: 1:50 twice gives 220 minutes, while 0:30 and 9:00 give 30 +
        // 120.
        game.LeaveFor(second);
        Assert.Equal(tellsLimit, Popup!.Object.Find("limit")!.ActiveInHierarchy);
        Popup.CloseInteract();
        game.Host.Step(20);
        Assert.Equal(minutes * MilkInMinute, Purse);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("0:20:00")]
    [InlineData("-5:00:00")]
    public void TheStartGoesOnWhenTheWindowIsGone(string? awayMeanwhile)
    {
        var disk = new MemoryDisk();
        using (var left = Start(disk)) left.Host.Host.Application.Quit();
        using var game = Open(disk.Restart(), later: TimeSpan.FromHours(1));
        game.Host.Step(10);
        // The start waits for the greeting to be answered.
        Assert.False(Level.LaunchController.IsComplete);
        if (awayMeanwhile is not null) game.LeaveFor(awayMeanwhile);
        // Hidden by the program and not closed by the player, so nothing was chosen. The start
        // must go on all the same, or the farm would hang here.
        if (Popup is { } popup) ScreensManager.Instance.HidePopup(popup);
        game.Host.Step(20);
        Assert.True(Level.LaunchController.IsComplete);
    }

    [Theory]
    [InlineData(8, -10, 120)]
    [InlineData(0.51, -10, 30)]
    [InlineData(0.01, 14, 0)]
    public void OnlyRealTimeCountsHoweverFarThePlayerTravels(double hours, double zone, int minutes)
    {
        var disk = new MemoryDisk();
        using (var left = Start(disk)) left.Host.Host.Application.Quit();
        // The zone shifts the local clock only. After 8 hours and ten zones to the west it shows
        // two hours less than before, and still 120 minutes are paid; after 36 seconds and 14
        // zones to the east, nothing.
        using var game = Open(disk.Restart(), later: TimeSpan.FromHours(hours), zone: zone);
        game.Host.Step(10);
        Popup?.CloseInteract();
        game.Host.Step(20);
        Assert.Equal(minutes * MilkInMinute, Purse);
    }

    /// <summary>Each start ends one frame later than the last, by closing the window or by a crash.</summary>
    [Fact]
    public void ATimeAwayIsPaidOnceWhereverTheNextStartsWereBrokenOff()
    {
        var disk = new MemoryDisk();
        using (var left = Start(disk)) left.Host.Host.Application.Quit();
        var isSeen = false;
        for (var frames = 1; frames < 30; frames++)
        {
            disk = disk.Restart();
            // A bare host, as the start has to break off after a given number of steps, before the
            // game can be played.
            using var broken = new TestHost(TestHost.GameContent, disk);
            broken.Time.Advance(TimeSpan.FromHours(1.01));
            broken.Host.Scenes.Load(0);
            broken.Step(frames);
            // Keeps the result of the last and longest start. The first ones may end before the
            // managers exist.
            isSeen = LevelsManager.IsCreated && Popup is not null;
            // Even numbers quit properly, which saves; odd ones just stop, like a crash.
            if (frames % 2 == 0) broken.Host.Application.Quit();
        }
        // Without this the loop could end before the greeting and prove nothing about it.
        Assert.True(isSeen);
        using var game = Open(disk.Restart(), later: TimeSpan.FromHours(1.01));
        game.Host.Step(10);
        Popup!.CloseInteract();
        game.Host.Step(20);
        // The same hour is still paid in full, and once. None of the broken starts may have used
        // it up or added to it.
        Assert.Equal(60 * MilkInMinute, Purse);
        game.LeaveFor("0:00:30");
        Assert.Null(Popup);
    }

    [Fact]
    public void AMachineThatSleptPaysLikeAClosedWindow()
    {
        using var game = Start();
        // Time jumps without a pause, as when the machine sleeps: the game is not told that it was
        // left.
        game.Host.Time.Advance(TimeSpan.FromMinutes(30.5));
        // A save right after waking, before the next step, must not count the gap as time that was
        // played.
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
        game.Host.Step(5);
        Assert.NotNull(Popup);
        // The player leaves again, with the window still open.
        game.Host.Time.Advance(TimeSpan.FromMinutes(20));
        game.Host.Step(5);
        Popup!.CloseInteract();
        game.Host.Step(20);
        // Debug time that passes without a pause is no absence, so no greeting may come.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(1));
        game.Host.Step(5);
        // The halves are dropped: 30.5 minutes count as 30, and the 20 under the open window are
        // added.
        Assert.Equal((50 * MilkInMinute, null), (Purse, Popup));
    }

    [Fact]
    public void AClockThatWasSetBackPaysNothingAndBreaksNothing()
    {
        var disk = new MemoryDisk();
        // The farm is left at five hours and opened at one, so the saved time lies four hours
        // ahead.
        using (var left = Start(disk, later: TimeSpan.FromHours(5))) left.Host.Host.Application.Quit();
        using var game = Open(disk.Restart(), later: TimeSpan.FromHours(1));
        game.Host.Step(10);
        Assert.Equal((null, true), (Popup, Level.LaunchController.IsComplete));
        // From here on time counts normally again: the wrong clock must not block the next
        // absence.
        game.LeaveFor("0:20:00");
        Popup!.CloseInteract();
        game.Host.Step(20);
        Assert.Equal(20 * MilkInMinute, Purse);
    }

    [Fact]
    public void TimeThatWasPlayedIsNotPaidAgainAfterARestart()
    {
        using var game = Start();
        // The hour passes while the game runs, so it counts as played. The restart that follows
        // must not take it for an absence.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(1));
        _ = GameManager.TryRestartGame();
        game.Host.Step();
        game.StepUntilPlayable();
        game.Host.Step(10);
        // The built stall shows that the save was read, so the missing greeting does not come from
        // an empty farm.
        Assert.Equal((1, null), (Level.StationsController.BuiltCount, Popup));
    }

    /// <summary>If the greeting came later, buttons and staff would be seen for a moment, and go again.</summary>
    [Fact]
    public void TheFirstPictureOfTheFarmHasTheGreetingAlready()
    {
        using var game = Start();
        game.Host.Time.Advance(TimeSpan.FromHours(1));
        _ = GameManager.TryRestartGame();
        game.Host.StepUntil(static () => !GameManager.IsRestart);
        // Stops at the first step in which the level exists, and the greeting is checked without
        // another one.
        game.Host.StepUntil(static () => Scenes.FindAll<Level>().Count > 0);
        Assert.NotNull(Popup);
    }

    private static void Leave(Player player)
    {
        // The clock has to move between pause and return: time that passes in a running game would
        // count as played.
        player.Host.Host.Application.SetPaused(true);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(3));
        player.Host.Host.Application.SetPaused(false);
        player.Step(1);
    }

    /// <summary>A game whose farm earns as much alone as with its player, for two hours, whatever the balance says.</summary>
    private static StartedGame Open(IDisk? disk, TimeSpan later = default, double zone = 0) =>
        new(() => Config.With("incomeMultiplier", 1.0).With("offlineMinutesRange", new MinMaxInt(10, 120)), disk, later: later, zone: zone);

    /// <summary>
    /// Builds the first stall, which is free, and leaves its box closed, so the purse stays empty
    /// until an absence is paid.
    /// </summary>
    private static StartedGame Start(IDisk? disk = null, TimeSpan later = default)
    {
        var game = Open(disk, later);
        game.Host.Step(5);
        Level.StationsController.Stations[0].Upgrade(default);
        // Nothing has been sold yet, so the saved share is used instead. With 1, the farm earns
        // what the stall can make without a break, which is what MilkInMinute reckons.
        Level.SaveData.StationsSaveData.EarnedShare = 1;
        return game;
    }
}
