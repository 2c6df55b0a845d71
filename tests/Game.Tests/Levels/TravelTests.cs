/*
 * Plays journeys from one level to the next and checks what the player sees, gets and keeps on the
 * way, also when content is broken, the game is closed or a window is in the way. A test usually
 * finishes the level, notes balances or the next place, sets out, lets the seconds of the journey
 * pass and presses the button of the greeting. That order matters, because gifts are paid with the
 * greeting and the current level changes in between. The last tests look behind the scenes:
 * nothing may hold on to a level that was left, saves must not catch half a move, and missions
 * must count what was done before.
 */
using System.Runtime.CompilerServices;
using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Start;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

[Collection(RunningGame.Name)]
public sealed class TravelTests
{
    /// <summary>
    /// From here the way goes without a map to a place where a building is greeted, as the rows
    /// below expect.
    /// </summary>
    private const string LastMeadow = "meadow4";

    [Theory]
    [InlineData("meadow1", typeof(GoNextLevelMapPopup), typeof(WelcomePopupLevel))]
    [InlineData("meadow2", typeof(LoadingPopup), typeof(WelcomePopupLevel), false)]
    [InlineData(LastMeadow, typeof(LoadingPopup), typeof(BuildingWelcomePopup))]
    public void WhoPaysTravelsArrivesAndIsWelcomed(string from, Type onTheWay, Type welcome, bool hasMap = true)
    {
        using var player = new Player(place: from);
        // Without this part of the location there is no map to show, so the journey falls back to
        // the plain loading window.
        if (!hasMap) Player.Level.LocationInfo!.LocationImpl = null;
        player.FinishLevel();
        // Read before setting out, while the level that is being left is still the current one and
        // the answer names the place ahead.
        var next = LocationTransferManager.GetTransferInfo().NextLevelInfo;
        var gems = PremiumMoneyHandler.Instance.Balance;
        player.SetOut();
        player.Step(1);
        Assert.True(ScreensManager.Instance.IsPopupShowed(onTheWay));
        // The level's time stands still while the window of the journey is up.
        Assert.Equal(0, Clock.Scale);

        // First of all the new place is seen, with nothing over it. Escape does not end the game on the way.
        for (var isDown = true; ScreensManager.Instance.NestingIndex.Value > 0; isDown = !isDown)
        {
            // Presses and lets go of the key in turn, a tenth of a second each, until no window is
            // left.
            Input.Press(Key.Back, isDown);
            player.Step(0.1);
        }
        Assert.False(player.Host.Host.Application.QuitWasAsked);
        player.Step(1.5);
        Assert.Equal((next.Name, 0), (Player.Level.Name, ScreensManager.Instance.NestingIndex.Value));
        player.Step(2);
        Assert.True(ScreensManager.Instance.IsPopupShowed(welcome));
        // The music already plays behind the greeting, but the launch is only complete once the
        // player has pressed the button.
        Assert.Equal((false, true), (Player.Level.LaunchController.IsComplete, Player.Level.LevelMusic?.IsPlaying));
        player.Press(welcome.Name, "go");
        // The gems come with the press and not before it, so the balance noted at the start is the
        // one to compare with.
        Assert.True(PremiumMoneyHandler.Instance.Balance > gems);
        // The view comes down to the café.
        player.Step(1);
        Assert.True(Player.Level.LaunchController.IsComplete);
        Assert.True(Player.IsFree);
    }

    /// <summary>
    /// Follows the sign for a finished place through all that may delay it: an open window, gifts,
    /// another screen and the window of the way on. Then it checks that the sign shows, ends and
    /// does not come again.
    /// </summary>
    [Fact]
    public void AFinishedPlaceIsCelebratedOnceAndNotBehindAWindow()
    {
        using var player = new Player();
        player.Sell();
        var stall = Player.Level.StationsController.Stations[0];
        // This window is open at the moment in which the level is finished, so the feast has to
        // wait from the start.
        Player.Level.LevelPopupController.ShowStationPopup<LevelStationUpgradePopup>(stall);
        player.FinishLevel();
        player.Step(2);
        Assert.False(IsCelebrated());
        // The gifts for the new stalls come first.
        for (; ScreensManager.Instance.IsScreenCovered; player.Step(0.5)) ScreensManager.Instance.CloseAllPopups();
        // Whoever goes to the wardrobe at once sees it all when they are back.
        player.Step(1);
        // Six seconds on another screen, which must not use up the sign's time unseen.
        LocalGameManager.Instance.ShowInventory();
        player.Step(6);
        LocalGameManager.Instance.ShowGameScreen();
        // The stalls are seen first.
        player.Step(2);
        // Opened before the sign has come up. Four seconds behind this window must not count
        // either.
        LocationTransferManager.OpenWindow();
        player.Step(4);
        Assert.False(IsCelebrated());
        ScreensManager.Instance.CloseAllPopups();
        player.Step(1);
        Assert.True(IsCelebrated());
        // The sign would stick out behind a window, and comes back for whoever has not read it.
        LocationTransferManager.OpenWindow();
        player.Step(1);
        // Only the size is zero now. The sign is hidden and not over, so it can grow back when the
        // window closes.
        Assert.Equal(0, Sign().Transform.LocalScale.X);
        ScreensManager.Instance.CloseAllPopups();
        player.Step(1);
        Assert.Equal(1, Sign().Transform.LocalScale.X);
        player.Step(6);
        Assert.False(IsCelebrated());
        // Arriving in a place again must not bring the celebration back.
        player.GoTo("meadow1");
        player.Step(2);
        Assert.False(IsCelebrated());

        // Found by the name of its screen and not through the current one, as the test also goes
        // to the wardrobe.
        static SceneObject Sign() => ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("finished")!;

        static bool IsCelebrated() => Sign().Get<NewsPlate>()!.IsTelling.Value;
    }

    [Fact]
    public void WhoIsLuckyFindsCoinsForTheFirstStallsInANewPlace()
    {
        using var player = new Player();
        player.FinishLevel();
        // Written before the journey, since the luck is settled when the gifts for the new place
        // are made.
        ProfitService.Instance.LevelStartCoins.WriteValue("test", "test", 1);
        var promised = Player.Level.LevelInfo!.GetInfoImpl<LocalLevelInfoImpl>()!.NewLocationRewards.Single(static reward => reward.Reward is LevelCurrencyReward).Value;
        player.SetOut();
        player.Step(9);
        // What the player will have without luck, apart from the new place's own start money: the
        // balance now and the promised coins.
        var coins = LevelCurrencyHandler.Instance.Balance + promised;
        // The coins say on a press where such luck comes from.
        player.Press(ScreensManager.Instance.GetScreen<WelcomePopupLevel>()!.Object.GetBelow<RewardView>()
            .Single(static view => view.Object.Find("luck") is { Active: true }).Object);
        player.Step(1);
        Assert.Equal(Texts.Get("reward_luck_text"), ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>().Single().Object.GetBelow<TextUniversal>()[0].Text);
        player.Press(nameof(WelcomePopupLevel), "go");
        // Luck adds between one and two times the start money on top of what was promised.
        Assert.InRange(LevelCurrencyHandler.Instance.Balance, coins + Player.Level.StartCurrencyValue, coins + Player.Level.StartCurrencyValue * 2);
        // The start money must pay for the second cheapest stall: with prices of 10, 40 and 90 the
        // element at index 1 is 40.
        Assert.True(Player.Level.StartCurrencyValue >= Player.Level.StationsController.Stations.Select(static station => station.BuildPrice).Order().ElementAt(1));
    }

    /// <summary>
    /// The greeting is open when the game is closed. The second game starts from the same disk and
    /// must show the same gifts.
    /// </summary>
    [Fact]
    public void WhoeverWasLuckyStaysSoAfterARestart()
    {
        var disk = new MemoryDisk();
        using (var lucky = new Player(disk))
        {
            lucky.FinishLevel();
            ProfitService.Instance.LevelStartCoins.WriteValue("test", "test", 1);
            lucky.SetOut();
            lucky.Step(9);
            Assert.True(IsLuckShown());
            lucky.Host.Host.Application.Quit();
        }
        using var player = new Player(disk.Restart());
        player.Step(9);
        // The chance itself is back at zero in the new game, so the luck shown can only come from
        // what was saved with the gifts.
        Assert.Equal((0, true), (ProfitService.Instance.LevelStartCoins.Value, IsLuckShown()));

        // Luck is known by the extra part on the gift, not by the number of coins or by a picture.
        static bool IsLuckShown() => ScreensManager.Instance.GetScreen<WelcomePopupLevel>()!.Object.GetBelow<RewardView>()
            .Exists(static view => view.RewardEntity?.Exts?.GetExt<LuckyRewardEntityExt>() is not null);
    }

    /// <summary>More than one country ends with the lasting boost, which is kept.</summary>
    [Fact]
    public void TheLastingBoostIsPromisedOnlyOnce()
    {
        using var player = new Player();
        // Looks for the first level whose way on promises the lasting boost, so the test does not
        // depend on where content puts it.
        var promise = Content.Load<CommonLocationsSettings>("Levels/Locations")!.LocationInfos
            .SelectMany(static place => place.LevelInfos).Select(static level => level.GetInfoImpl<LocalLevelInfoImpl>()!)
            .First(static level => level.NextLocationRewards.Exists(static reward => reward.Reward is ForeverBoosterReward));
        var boost = promise.NewLocationRewards.Single(static reward => reward.Reward is ForeverBoosterReward);
        Assert.Equal("x2", boost.ValueText);
        // Gives the boost directly, without a journey. The list of gifts is asked again below and
        // must leave it out from now on.
        boost.Reward.CollectValue(boost.Value, ResourceChangeInfo.EmptyCollect);
        Assert.DoesNotContain(boost, promise.NewLocationRewards);
    }

    /// <summary>The last goal is reached in the moment in which the road opens: who follows the road has not taken its gift.</summary>
    [Fact]
    public void GiftsOfReachedGoalsComeAlong()
    {
        using var player = new Player();
        player.FinishLevel();
        // Takes just the goals that are reached but not collected and that give gems, as gems are
        // what is counted here.
        var waiting = Player.Level.QuestsController.Quests
            .Where(static goal => goal.State.Value == LevelQuestState.ReadyToCollect && goal.Rewards.FirstReward?.Reward.RewardType == RewardTypes.Premium).ToList();
        Assert.NotEmpty(waiting);
        // With 10 gems, 5 from waiting goals and 20 promised, this is 15, and the balance after
        // the greeting has to be 35.
        var gems = PremiumMoneyHandler.Instance.Balance + waiting.Sum(static goal => goal.FullRewardAmount);
        var promised = Player.Level.LevelInfo!.GetInfoImpl<LocalLevelInfoImpl>()!.NewLocationRewards.Single(static reward => reward.Reward.RewardType == RewardTypes.Premium);
        player.Press("GameScreen", "map");
        // The window leaves them out: what it promises would fall with each gift that is taken before.
        Assert.Equal(promised.Value, Promised(RewardTypes.Premium));
        // The goals' gifts are left untouched on purpose: paying and arriving has to bring them
        // along.
        player.Press(nameof(TransferToLevelPopup), "pay");
        player.Step(9);
        player.Press(nameof(WelcomePopupLevel), "go");
        Assert.Equal(gems + promised.Value, PremiumMoneyHandler.Instance.Balance);
    }

    /// <summary>Another gift may have waited for the feast to end, or have been earned in the last moment.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NothingCoversTheCardsThatCameWithTheGreeting(bool isOnTheWay)
    {
        using var player = new Player(place: LastMeadow);
        player.FinishLevel();
        // Leaves a pack of cards lying in the level, to be handed over with the greeting.
        Player.Level.SaveData.AddTips(Content.Load<CardPackReward>("Barn/Packs/Pack")!.Id, 1);
        var steps = LocalGameManager.Instance.GameSequential;
        var prize = new PopupSequentialExec(static () => ScreensManager.Instance.ShowPopup<BoostersPopup>());
        // Holds the queue of windows back, so that the other gift is still waiting when the
        // journey begins.
        steps.IsShowOn.SetValue("feast", true);
        if (!isOnTheWay) steps.Add(prize);
        player.SetOut();
        // The other case: the gift joins the queue when the player has already set out.
        if (isOnTheWay) steps.Add(prize);
        // Lets the queue go on during the journey. From here on only the journey itself keeps the
        // gift from showing.
        steps.IsShowOn.SetValue("feast", false);
        player.Step(10);
        player.Press(nameof(BuildingWelcomePopup), "go");
        player.Step(3);
        // The cards come first and alone. The other gift is not lost, but follows when they are
        // closed.
        Assert.Equal((true, false), (ScreensManager.Instance.IsPopupShowed<ChestTovraRewardPopup>(), ScreensManager.Instance.IsPopupShowed<BoostersPopup>()));
        ScreensManager.Instance.CloseAllPopups();
        player.Step(2);
        Assert.True(ScreensManager.Instance.IsPopupShowed<BoostersPopup>());
    }

    /// <summary>
    /// The gift is twice as big at most, however many coins are left; the window says so before, and what that still takes.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(0.5, 1.5)]
    [InlineData(9, 2)]
    public void CoinsLeftOverMakeTheGiftOnArrivalBigger(double left, double factor)
    {
        using var player = new Player(place: "meadow2");
        player.FinishLevel();
        var price = Player.Level.GoNextLocationPrice.Value;
        // Pays the price and leaves a share of it: with 0.5, half the price is left and the gift
        // is 1.5 times as big. With 9 it would be ten times, but stops at 2.
        LevelCurrencyHandler.Instance.SetResource(price * (1 + left), ResourceChangeInfo.EmptyCollect);
        var promised = Player.Level.LevelInfo!.GetInfoImpl<LocalLevelInfoImpl>()!.NewLocationRewards.Single(static reward => reward.Reward is LevelCurrencyReward).Value;
        player.Press("GameScreen", "map");
        Assert.Equal(factor, Promised(RewardTypes.CurrencyMain) / promised, 0.01);
        // With half the price left, the other half is still missing for the full gift and is
        // named. From a whole price on there is nothing more to reach.
        var choice = left < 1 ? $"{StringUtils.PriceToString(price * (1 - left))} more" : "The road is open.";
        Assert.Contains(choice, ScreensManager.Instance.GetScreen<TransferToLevelPopup>()!.Object.Find("done")!.Get<TextUniversal>()!.Text, StringComparison.Ordinal);
        player.Press(nameof(TransferToLevelPopup), "pay");
        player.Step(9);
        player.Press(nameof(WelcomePopupLevel), "go");
        // Compares the whole balance with the promise, so coins that were left over must not also
        // come along beside the bigger gift.
        Assert.Equal(factor, LevelCurrencyHandler.Instance.Balance / promised, 0.01);
    }

    [Fact]
    public void WhereNothingOpensTheWindowTellsWhatThereIsToSee()
    {
        using var player = new Player();
        player.FinishLevel();
        player.Press("GameScreen", "map");
        var texts = ScreensManager.Instance.GetScreen<TransferToLevelPopup>()!.Object.GetBelow<TextUniversal>();
        // Hidden texts are left out, since the window may hold other wordings that are not shown
        // here.
        Assert.Contains(texts, static text => text.Object.ActiveInHierarchy && text.Text == "New there: a pond, and bread to bake.");
    }

    /// <summary>
    /// Lets the making of a level fail in two ways, before it exists or in the middle, then takes
    /// the cause away and tries again from the window that tells of it.
    /// </summary>
    [Theory]
    [InlineData("meadow1", false)]
    [InlineData(LastMeadow, true)]
    public void ALevelThatCannotBeMadeCanBeTriedAgain(string from, bool isHalfMade)
    {
        using var player = new Player(place: from);
        player.FinishLevel();
        var next = LocationTransferManager.GetTransferInfo().NextLevelInfo;
        // Kept so that the real level can be put back before the second try.
        var link = next.LevelPrefabAsset;
        var levels = LevelsManager.Instance.Provider.CurrentLevelListener;
        // Throwing when the new level is announced stops its making half way. The empty link in
        // the other case leaves nothing to make at all.
        if (isHalfMade) levels.OnValueChangedEvent += Fail;
        else next.LevelPrefabAsset = new ResourceAssetLink();
        player.SetOut();
        player.Step(7);
        Assert.NotEmpty(player.Host.TakeErrors());
        // No half-made level may stay in the scene, or the second try would stand beside it.
        Assert.Empty(player.Host.Host.Scenes.FindAll<Level>());
        Assert.True(ScreensManager.Instance.IsPopupShowed<TransferFailedPopup>());
        // Time runs and presses are let through again, without which the button to try again would
        // be dead.
        Assert.Equal((1, false), (Clock.Scale, ScreensManager.Instance.IsUiBlocked));

        // The cause goes before the button is pressed. In the case without a listener this line
        // does nothing.
        levels.OnValueChangedEvent -= Fail;
        next.LevelPrefabAsset = link;
        player.Press(nameof(TransferFailedPopup), "yes");
        player.Step(6);
        Assert.Equal(next.Name, Player.Level.Name);
        Assert.True(ScreensManager.Instance.IsPopupShowed<WelcomePopupBase>());

        static void Fail(CommonLevel? level)
        {
            // Passes over the call without a level, so that it fails for a new level and not when
            // there is none.
            if (level is not null) throw new InvalidOperationException("Half a level");
        }
    }

    /// <summary>A reminder that still waited for a window to close is forgotten as well.</summary>
    [Fact]
    public void NobodyIsToldOfTheOldRoadInTheNextPlace()
    {
        using var player = new Player();
        var place = Player.Level.Name;
        player.FinishLevel();
        // Goals have brought the first gems, which are explained when the feast is over.
        player.Step(15);
        // An open window makes the reminder wait, and 65 seconds are enough for it to be due.
        ScreensManager.Instance.ShowPopup<BoostersPopup>();
        player.Step(65);
        Assert.True(ScreensManager.Instance.IsPopupShowed<ToastPopup>());
        // Goes on while the window is still open and the reminder has not been read.
        player.GoTo("meadow2");
        player.Step(1);
        Assert.NotEqual(place, Player.Level.Name);
        Assert.False(ScreensManager.Instance.IsPopupShowed<ToastPopup>());
    }

    [Fact]
    public void ABrokenMapDoesNotKeepWhoHasPaid()
    {
        using var player = new Player();
        ((LocalLocationInfoImpl)Player.Level.LocationInfo!.LocationImpl!).MapConfig!.With("background", null);
        player.FinishLevel();
        var next = LocationTransferManager.GetTransferInfo().NextLevelInfo;
        player.SetOut();
        player.Step(9);
        // The broken map has to be reported, and still the journey must end in the next place and
        // not on the way.
        Assert.NotEmpty(player.Host.TakeErrors());
        Assert.Equal(next.Name, Player.Level.Name);
        player.Press(nameof(WelcomePopupLevel), "go");
        Assert.True(Player.IsFree);
    }

    [Fact]
    public void ALevelThatSaysNothingAboutItsLaunchStartsAllTheSame()
    {
        // The list of launch steps is emptied by the function handed to the game, so that the
        // first level already starts without them.
        using var game = new StartedGame(static () => Content.Load<Level>("Levels/Meadow1")!.LaunchController.With("launchInfos", new List<LevelLaunchInfo>()));
        game.Host.Step(15);
        Assert.True(Player.Level.LaunchController.IsComplete);
    }

    /// <summary>The stalls of a level that was kept would go on telling the economy what they earn.</summary>
    [Fact]
    public void NothingKeepsALevelThatWasOnlyHalfMade()
    {
        using var player = new Player();
        player.FinishLevel();
        WeakReference? half = null;
        var income = ProfitService.Instance.CurrentIncome;
        // The income changes while the new level is being built, which gives a moment to get hold
        // of the level before it fails.
        income.OnValueChangedEvent += Notice;
        var last = Content.Load<Level>("Levels/Meadow2")!.StationsController.Stations[^1].LevelStationConfig;
        var prices = last.PriceOverrides;
        // Breaks the last stall only, so that those before it have been set up and could still be
        // known to the economy.
        last.With("priceOverrides", (DoubleStationOverrideInfo?)null);
        player.SetOut();
        player.Step(7);
        // Must come before the second try: else the listener would note the good level, which is
        // rightly alive at the end.
        income.OnValueChangedEvent -= Notice;
        last.With("priceOverrides", prices);
        // One error for one cause. Cleaning up the half-made level must not bring others.
        Assert.Single(player.Host.TakeErrors());
        player.Press(nameof(TransferFailedPopup), "yes");
        player.Step(3);
        Assert.False(IsAlive(half!));

        // A weak reference, as a plain one would itself keep the level that has to vanish.
        void Notice(double value) => half = new WeakReference(Player.Level);
    }

    [Fact]
    public void APartThatFailsAtTheEndOfALevelKeepsNobodyThere()
    {
        using var player = new Player();
        player.FinishLevel();
        var next = LocationTransferManager.GetTransferInfo().NextLevelInfo;
        // A listener to the stalls' level, which is called when the old level ends and its value
        // changes.
        var levels = ProfitService.Instance.CurrentStationsLevel;
        levels.OnValueChangedEvent += Fail;
        player.SetOut();
        player.Step(7);
        Assert.Single(player.Host.TakeErrors());
        Assert.Equal(next.Name, Player.Level.Name);

        void Fail(int level)
        {
            // Leaves before it throws, so that it fails once and the single error can be told from
            // later ones.
            levels.OnValueChangedEvent -= Fail;
            throw new InvalidOperationException("A part that fails");
        }
    }

    /// <summary>Behind the doors, on the map and before the greeting nothing is paid, but as soon as the player has arrived.</summary>
    [Theory]
    [InlineData(0.2)]
    [InlineData(2)]
    [InlineData(8)]
    public void TimeAwayOnTheWayIsPaidOnArrival(double secondsOnTheWay)
    {
        using var player = new Player();
        player.FinishLevel();
        player.SetOut();
        player.Step(secondsOnTheWay);
        player.LeaveFor("0:30:00");
        // Coming back in the middle of the journey shows no pay yet, though the time is already
        // known.
        Assert.False(ScreensManager.Instance.IsPopupShowed<OfflineRewardPopup>());
        player.Step(10);
        player.Press(nameof(WelcomePopupLevel), "go");
        player.Step(5);
        // The full half hour is named on arrival. The seconds of the journey itself do not change
        // the minutes.
        Assert.Equal(30, ((OfflineRewardScreenShowInfo)ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!.ShowData!).MinutesOffline);
    }

    /// <summary>
    /// The game holds nobody up who sets out. Where content wants it, not before the player is at home, and never twice in two hours
    /// of play, however long one is away. The letter may be closed at once.
    /// </summary>
    [Fact]
    public void ABreakComesBeforeAJourneyOnlyWhereContentWantsOne()
    {
        using var player = new Player(place: "meadow2");
        // Counts the places before this one as won, so that the player is far enough for a break
        // to be allowed.
        Player.WinAllBefore("shore1");
        var config = GameConfigsProvider.Instance.GetConfig<LocationTransferConfig>()!;
        // Content as it is wants no break before a journey, so the test has to put one in.
        Assert.Null(config.InterstitialBreak);
        config.With("interstitialBreak", Content.Load<InterstitialBreakConfig>("Settings/Adverts/AfterGift")!);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(2));
        // Two hours on the clock are not enough, because only time in play counts.
        Assert.False(AdvertisementManager.Instance.CanShowInterstitial);
        var adverts = StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!;
        // 7200 seconds are the two hours of play after which a break may come again.
        adverts.PlayTimeSinceInter = 7200;
        player.FinishLevel();
        var gems = PremiumMoneyHandler.Instance.Balance;
        player.SetOut();
        Assert.True(ScreensManager.Instance.IsPopupShowed<InterstitialBreakPopup>());
        player.Step(2);
        player.Press(nameof(AdvertPopup), "close");
        // The letter was closed early, and the five gems for the break are paid all the same.
        Assert.Equal(5, PremiumMoneyHandler.Instance.Balance - gems);
        player.Step(3);
        Assert.True(ScreensManager.Instance.IsPopupShowed<GoNextLevelMapPopup>());
        Assert.False(AdvertisementManager.Instance.CanShowInterstitial);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(2));
        // The clock has moved on by two hours, but the time in play has only grown by the few
        // seconds since the letter.
        Assert.InRange(adverts.PlayTimeSinceInter, 3, 60);
        adverts.PlayTimeSinceInter = 7200;
        Assert.True(AdvertisementManager.Instance.CanShowInterstitial);
    }

    [Fact]
    public void WhoHasSeenAllPlacesIsToldThatAnotherRoundBegins()
    {
        using var player = new Player();
        var provider = LevelsManager.Instance.MainProvider;
        provider.Save.HasFeasted = true;
        // Goes to the place whose number is the count of levels, the last one of the round, so the
        // next journey has to begin another.
        player.GoTo(provider.Config.LevelsCount);
        Assert.Equal(1, provider.Config.Round);
        player.FinishLevel();
        player.SetOut();
        player.Step(10);
        var greeting = ScreensManager.Instance.GetScreen<WelcomePopupRound>()!;
        Assert.Equal("Round 2", greeting.Object.Find("title")!.Get<TextUniversal>()!.Text);
        player.Press(nameof(WelcomePopupRound), "go");
        player.Step(1);
        Assert.True(Player.Level.LaunchController.IsComplete);
        // The round has grown by one and the road begins at its first place again, in its evening
        // form.
        Assert.Equal((2, "meadow1evening"), (provider.Config.Round, Player.Level.Name));

        player.GoTo("meadow2");
        // Only the first place of a round counts as its start, so the greeting for a round does
        // not come again one place later.
        Assert.False(provider.Config.IsRoundStart);
    }

    [Fact]
    public void WhereNobodyBuildsTheGreetingIsAboutTheLocation()
    {
        // The same journey greets a building elsewhere in these tests. With the building taken
        // away, the greeting of the location has to step in.
        using var player = new Player(place: LastMeadow);
        (LocationTransferManager.GetTransferInfo().NextLevelInfo.Load() as Level)!.FestivalBuilding!.With("building", null);
        player.FinishLevel();
        player.SetOut();
        player.Step(10);
        player.Press(nameof(WelcomePopupLocation), "go");
        player.Step(1);
        Assert.True(Player.Level.LaunchController.IsComplete);
    }

    /// <summary>Whoever left the gifts of many goals behind gets them all with the greeting.</summary>
    [Fact]
    public void AGreetingWithManyGiftsFitsOnTheScreen()
    {
        using var player = new Player(place: LastMeadow);
        player.FinishLevel();
        player.SetOut();
        player.Step(10);
        // The real greeting is put away first, because the test shows one of its own with six
        // gifts.
        ScreensManager.Instance.CloseAllPopups();
        player.Step(2);
        string[] gifts = ["LevelCurrency", "Gems", "Keys", "Stamps", "SkipTickets", "FastKitchen"];
        var greeting = ScreensManager.Instance.ShowPopup<BuildingWelcomePopup>(new WelcomePopupShowInfo
        {
            Level = Player.Level,
            Gifts = [.. gifts.Select(static gift => new CommonRewardEntity(Content.Load<RewardSO>($"Economy/Rewards/{gift}")!, 2))],
        })!;
        player.Step(1);
        // Both sets of four corners are in the same world units, so they can be compared directly.
        Span<Vector3> panel = stackalloc Vector3[4], screen = stackalloc Vector3[4];
        greeting.Object.Find("board")!.Rectangle!.GetWorldCorners(panel);
        greeting.Rectangle.GetWorldCorners(screen);
        // Index 0 is a lower corner and index 1 an upper one. The board's lower edge must not lie
        // under the screen's, nor its upper edge above it.
        Assert.InRange(panel[0].Y, screen[0].Y, panel[1].Y);
        Assert.InRange(panel[1].Y, panel[0].Y, screen[1].Y);
    }

    /// <summary>Windows, flying money, deliveries and people: all of it goes with the level.</summary>
    [Fact]
    public void NothingKeepsALevelThatWasLeft()
    {
        using var player = new Player();
        // Three journeys, so that something which holds on only after the first level is found as
        // well.
        for (var i = 0; i < 3; i++)
        {
            var left = LeaveInTheMiddle(player);
            player.Step(16);
            ScreensManager.Instance.CloseAllPopups();
            player.Step(2);
            // Windows and greetings are gone at this point, and what still holds the old level now
            // is no longer the journey.
            Assert.True(Player.IsFree);
            // News of the level may still wait for its turn, a minute after other news.
            for (var waits = 0; waits < 8 && IsAlive(left); waits++)
            {
                // Each round gives news ten more seconds to come up and closes it, for 80 seconds
                // at most.
                player.Step(10);
                ScreensManager.Instance.CloseAllPopups();
            }
            Assert.False(IsAlive(left));
        }
    }

    /// <summary>The first two rounds fill the pools; from then on there is as much as before, whatever comes round again.</summary>
    [Fact]
    public void LevelAfterLevelThereIsNoMoreThanBefore()
    {
        using var player = new Player();
        // All features open before the journey: else buttons would be added on the way.
        Doors.OpenAll();
        // From its second round on, the road leaves out the first locations.
        var road = LevelsManager.Instance.MainProvider.Config;
        // The number of places in two rounds. The loop below goes through eight rounds in all.
        var places = 2 * (road.LevelsCount - road.FirstRoundOnlyLevelsCount);
        var counts = new List<int>();
        for (var i = 0; i < 4 * places; i++)
        {
            LocationTransferManager.Instance.TransferStart();
            // Long enough for the journey and the greeting. The count has to be taken in a settled
            // level, or flying parts would be in it.
            player.Step(16);
            ScreensManager.Instance.CloseAllPopups();
            player.Step(4);
            counts.Add(player.Host.Host.Scenes.FindAll<Component>().Count);
        }
        // Now and then somebody more stands there.
        Assert.All(counts[(3 * places)..].Zip(counts[(2 * places)..]), static round => Assert.InRange(round.First, 0, round.Second + 20));
    }

    [Fact]
    public void NobodyListensAfterTheirLevelHasGone()
    {
        using var player = new Player();
        // A picture of who listens, taken when the fourth visit has ended. The earlier visits may
        // still make things that stay for good.
        LivingThings? before = null;
        for (var time = 0; time < 6; time++)
        {
            player.GoTo(LastMeadow);
            player.Step(5);
            ScreensManager.Instance.CloseAllPopups();
            player.Step(5);
            // Whoever is in a level may listen, and there are never as many as the last time.
            LevelsManager.Instance.Provider.DestroyCurrentLevel();
            // Counts without any level in the scene, so whoever still listens belongs to the game
            // or was left behind.
            player.Step(1);
            if (time == 3) before = new LivingThings();
        }
        // Compares the end of the sixth visit with that of the fourth: two visits more must not
        // add a listener.
        Assert.Empty(new LivingThings().FindNewListeners(before!));
    }

    [Fact]
    public void NoSaveKnowsHalfOfAMove()
    {
        using var player = new Player();
        player.FinishLevel();
        var saved = new List<(int Level, LocationChangeState Due)>();
        // Notes the number of the current level and what is still to be carried over at the moment
        // a save begins, not afterwards.
        StovanicSave.Instance.OnStartSavingEvent += () => saved.Add((
            LevelsManager.Instance.Provider.Save.CurrentLocationLevelIndex,
            StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave!.Manager.ChangeState));
        LocationTransferManager.Instance.TransferStart();
        // One save for the whole move, and it knows both: the new level and that everything is
        // still due for it. A save with just one of them would lose gifts after a restart.
        Assert.Equal([(1, LocationChangeState.All)], saved);
    }

    [Fact]
    public void GiftsHaveLandedBeforeThePlaceIsLeft()
    {
        using var player = new Player();
        // The coins count at once, but their pictures fly for a while, and these must not be cut
        // off by the black screen.
        new CommonRewardEntity(MoneyGame.Reward("LevelCurrency"), 50).TryPlayAnimation(
            new RewardAnimationInfo(RewardCollectType.Immediate, MoneyGame.Change), CurrencyAnimationSpawnInfo.Default);
        var air = ScreensManager.Instance.CurrenciesController.GetSpawnRoot(CurrencyAnimationSpawnType.Default)!;
        Assert.NotEmpty(air.Children);
        // Stays at -1 if the screen never turns black, so that the test cannot pass without the
        // count.
        var flying = -1;
        // The function runs when the screen is covered, which is when the place would be left.
        LocalGameManager.Instance.ShowTransition(TransitionType.Black, () => flying = air.Children.Count);
        player.Step(0.5);
        Assert.Equal(0, flying);
    }

    [Fact]
    public void WhoeverWasHiredCountsThoughTheirParcelIsStillClosed()
    {
        using var player = Player.At("shore1");
        // The day's missions change, so days go by until there is one for hiring, for two weeks at
        // most.
        for (var day = 0; day < 14 && Find() is null; day++)
        {
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(1));
            player.Step(2);
        }
        var mission = Find()!;
        var level = Player.Level;
        // Buys the upgrade without its price. The new helper is there as one closed parcel, which
        // does not yet count for the mission.
        level.BoostersController.BoosterInfos.First(static upgrade => upgrade.ImplData is AddEmployeeUpgradeData).IsPurchased.Value = true;
        Assert.Equal((1, TaskState.Progress), (level.Employees.Sum(static staff => staff.BoxController.Count), mission.TaskState));
        // Leaving would take the closed parcel along with the level, so the hire has to be counted
        // here.
        LocationTransferManager.Instance.TransferStart();
        Assert.Equal(TaskState.ReadyToCollect, mission.TaskState);

        static DailyMissionEntity? Find() =>
            DailyMissionsManager.Instance.CurrentMissions.FirstOrDefault(static mission => mission.TaskConfig.Impl is HireEmployeeTaskImpl);
    }

    [Theory]
    [InlineData("valley3thaw", "valley4thaw", false, TaskState.Progress)]
    [InlineData("valley4thaw", "meadow1evening", false, TaskState.ReadyToCollect)]
    [InlineData("valley4thaw", "meadow1evening", true, TaskState.ReadyToCollect)]
    public void WhoHasBegunToFeedAnimalsIsDoneWhereNoneLive(string from, string to, bool closesOnTheWay, TaskState expected)
    {
        // Not bound to a using, because a restart puts another player into the variable. It is
        // disposed of by hand before the comparison.
        var player = Player.At(from);
        for (var day = 0; day < 14 && Find() is null; day++)
        {
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(1));
            player.Step(2);
        }
        // One feeding is a beginning and not the whole mission. Only what has been begun is
        // finished for the player where no animals live.
        TasksManager.Instance.AddProgress<FeedAnyAnimalTaskImpl>(1);
        Assert.Equal((1, TaskState.Progress), (Find()!.CurrentProgress, Find()!.TaskState));
        LocationTransferManager.Instance.TransferStart();
        player.Step(1);
        // Closes the game one second into the journey, so that the new game has to remember the
        // mission's due on its own.
        if (closesOnTheWay) player = player.Pass(TimeSpan.FromMinutes(1), restarts: true);
        player.StepUntil(() => Level.Current?.Name == to, "The journey does not end.", 60);
        player.Step(2);
        // Looked up again and not kept from before, since after a restart the mission is a new
        // object.
        var state = Find()!.TaskState;
        player.Dispose();
        Assert.Equal(expected, state);

        static DailyMissionEntity? Find() =>
            DailyMissionsManager.Instance.CurrentMissions.FirstOrDefault(static mission => mission.TaskConfig.Impl is FeedAnyAnimalTaskImpl);
    }

    /// <summary>
    /// Collects twice, because objects with a finalizer are only freed by the collection after it
    /// has run. Without that a level could seem to be kept.
    /// </summary>
    private static bool IsAlive(WeakReference thing)
    {
        GC.Collect();
        GC.WaitForPendingFinalizers();
        GC.Collect();
        return thing.IsAlive;
    }

    /// <summary>
    /// Not inlined, so that the variable for the level is gone with this method's frame. In the
    /// caller it could keep the level alive by itself. Just the weak reference comes out.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static WeakReference LeaveInTheMiddle(Player player)
    {
        var level = Player.Level;
        player.FinishLevel();
        // From here on, the level is given as much as possible that could hold on to it: opened
        // boxes, visitors, running festivals, money on a counter and open windows.
        foreach (var box in level.Object.GetBelow<ContentBox>().Take(2)) box.ProcessInputClick();
        foreach (var visitor in level.Object.GetBelow<DummyContainer>()) visitor.CreateCharacter();
        foreach (var festival in FestivalManager.Instance.Entities) festival.ActivateExt.AddTime(TimeSpan.FromHours(1));
        // Twenty seconds for people and deliveries to be on their way when the level is left.
        player.Step(20);
        level.Object.GetBelow<TipsPoint>()[0].AddTips(new CommonRewardEntity(MoneyGame.Reward("LevelCurrency"), 1), isX: false);
        level.StationsController.Stations[0].ProcessInputClick();
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        // Leaves at once, with the windows still open and the tips not taken.
        LocationTransferManager.Instance.TransferStart();
        return new WeakReference(level);
    }

    /// <summary>How much of a currency the window of the way on says that the next level brings.</summary>
    private static double Promised(string currency) => ScreensManager.Instance.GetScreen<TransferToLevelPopup>()!.Object.GetBelow<RewardView>()
        .First(view => view.RewardEntity?.Reward.RewardType == currency).RewardEntity!.Value;
}
