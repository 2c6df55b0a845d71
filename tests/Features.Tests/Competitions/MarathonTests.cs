using Farmstead.Competitions;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Competitions;

/// <summary>The Market Square of the real game: how it comes, what counts there, and that it always comes again.</summary>
[Collection(RunningGame.Name)]
public sealed class MarathonTests : IDisposable
{
    private StartedGame _game = new(disk: new MemoryDisk());

    /// <summary>The first square is drawn by chance: here it is always that of the sweets.</summary>
    public MarathonTests()
    {
        Manager.SaveData.EntitySave = new MarathonEntitySaveData { EntityId = "sweets" };
        Doors.Open("Market");
        Marathon.Begin(MarathonEntityState.Locked, Manager.Config.FirstLockedDuration.Time);
        _game.Host.Step(11);
    }

    private static MissionsMarathonManager Manager => MissionsMarathonManager.Instance;

    private static MarathonEntity Marathon => Manager.Entity.Value!;

    private static Level Level => Player.Level;

    private static double Gems => PremiumMoneyHandler.Instance.Balance;

    private static Sprite? CoinsOnCounter => Level.TipPrefab!.Object.Find("few")!.GetBelow<Image>(includeInactive: true)[0].Sprite;

    public void Dispose() => _game.Dispose();

    private static ListTovraRewardPopup? FindPayout() =>
        ScreensManager.Instance.IsPopupShowed<ListTovraRewardPopup>() ? ScreensManager.Instance.GetScreen<ListTovraRewardPopup>() : null;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OneFollowsAnotherWhetherThePlayerIsThereOrNot(bool restarts)
    {
        List<string> seen = [See()];
        foreach (var hours in new[] { 1, 47, 3, 73, -30, 200, 49 })
        {
            Pass(TimeSpan.FromHours(hours), restarts);
            seen.Add(See());
        }
        // After the clock was set back nobody waits longer than two days for the end; after a week away it still lasts two full days.
        Assert.Equal("Locked 10m, Active 2880m, Active 60m, Locked 4320m, Active 2880m, Active 2880m, Locked 4320m, Locked 1380m", string.Join(", ", seen));
    }

    [Fact]
    public void AGiftTakesNoMarkFromAnUpgradeThatCanBePaid()
    {
        Doors.Open("Market", "Shop");
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        var marks = ScreensManager.Instance.GetExistedScreen("MarketScreen")!.Object.GetBelow<IndicatorComponent>(includeInactive: true);
        foreach (var mark in marks) mark.IsNotification.Value = mark.Name is "upgrades" or "tasks";
        // Beside a lasting mark there is room for one more.
        marks.Find(static mark => mark.Name == "tasks")!.IsLasting = true;
        // By now a gift would be news.
        _game.Host.Step(5, 30);
        marks.Find(static mark => mark.Name == "shop")!.IsNotification.Value = true;
        _game.Host.Step(5);
        Assert.Equal([true, false], new[] { "shop", "upgrades" }.Select(name => marks.Find(mark => mark.Name == name)!.IsHeldBack));
    }

    /// <summary>A computer with an empty battery begins in an early year, until the network sets its clock.</summary>
    [Fact]
    public void AClockThatHasLostTheTimeEndsNothing()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        var lost = TimeSpan.FromDays(9000);
        Pass(-lost, restarts: true);
        Assert.Equal("Active 2880m", See());
        _game.Host.Time.Advance(lost + TimeSpan.FromHours(2));
        _game.Host.Step(11);
        Assert.Equal("Active 2760m", See());
    }

    [Fact]
    public void TheSquareHasItsOwnMoneyAndTasksAndLeavesTheFarmAsItWas()
    {
        CoinsCurrencyHandler.Instance.SetResource(77, ResourceChangeInfo.EmptyCollect);
        Pass(TimeSpan.FromHours(1), restarts: false);
        ProduceSpeedProfitService.Instance.ActivateForTime(600);
        var (farm, coins) = (Level.Name, CoinsOnCounter);
        var task = Marathon.TasksController.CurrentMissions.First(task => task.TaskConfig.Impl is ServeCustomerTaskImpl);
        TasksManager.Instance.AddProgress<ServeCustomerTaskImpl>(5);
        Visit();
        TasksManager.Instance.AddProgress<ServeCustomerTaskImpl>(7);
        Assert.Equal(("market", 500, 7), (Level.Name, LevelCurrencyHandler.Instance.Balance, task.TaskProgress));
        Assert.NotEqual(coins, CoinsOnCounter);
        Level.StationsController.Stations[0].Upgrade(default);
        // The first stall was a task.
        _game.Press("MarketScreen", "tasks", 6);
        var gems = Gems;
        var row = ScreensManager.Instance.GetScreen<TasksPopup>()!.Object.GetBelow<MissionsUiElement>().Find(static row => row.Entity!.TaskState == TaskState.ReadyToCollect)!;
        var won = row.Entity!.RewardEntity.Value;
        _game.Hand.Click(row.CollectButton.Object);
        Assert.Equal(gems + won, Gems);
        LevelCurrencyHandler.Instance.SetResource(12, ResourceChangeInfo.EmptyCollect);

        Return();
        TasksManager.Instance.AddProgress<ServeCustomerTaskImpl>(9);
        Assert.Equal((farm, 77, 7, true), (Level.Name, LevelCurrencyHandler.Instance.Balance, task.TaskProgress, ProduceSpeedProfitService.Instance.IsActive.Value));
        Visit();
        Assert.Equal((12, 0), (LevelCurrencyHandler.Instance.Balance, Level.StationsController.Stations[0].CurrentLevel.Value));

        // The next square is as new as this one was.
        Return();
        Pass(TimeSpan.FromDays(2), restarts: false);
        ReadEverything();
        Pass(TimeSpan.FromDays(3), restarts: false);
        Visit();
        Assert.Equal((500, -1), (LevelCurrencyHandler.Instance.Balance, Level.StationsController.Stations[0].CurrentLevel.Value));
    }

    /// <summary>Only who has just begun on the farm has the time to learn what a parcel is.</summary>
    [Fact]
    public void TheFirstStallOfTheSquareSoonSells()
    {
        LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value = 5;
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        var stall = Level.StationsController.Stations[0];
        stall.Upgrade(default);
        _game.Host.Step(70);
        Assert.Equal(1, stall.EntitiesCount);
    }

    /// <summary>The rivals rest meanwhile: whoever could fish on the square would win each race there.</summary>
    [Fact]
    public void StarsOnTheSquareBringNoFish()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        var races = RegularCompetitionManager.Instance;
        races.SaveData.CanShowTutorial = false;
        races.Entity.Value!.GoNextStage();
        Assert.Equal(1, RaiseFirstStall());
        Visit();
        Assert.Equal(0, RaiseFirstStall());

        static double RaiseFirstStall()
        {
            var fish = RegularFishingCurrencyHandler.Instance.Balance;
            while (Level.StationsController.Stations[0].CurrentLevel.Value < 5) Level.StationsController.Stations[0].Upgrade(default);
            return RegularFishingCurrencyHandler.Instance.Balance - fish;
        }
    }

    /// <summary>The window that leads there plays the same tune, which ends with the window.</summary>
    [Fact]
    public void TheSquareHasMusicForAsLongAsThePlayerStays()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        _game.Host.Step(400);
        var music = Level.LevelMusic!;
        Assert.Equal(("Market", true, true), (music.Unit!.Name, music.IsPlaying, music.Volumes.Multiplication > 0.3f));
    }

    /// <summary>The time runs out on the square, with a reward that the player then takes there by hand, or leaves behind.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatWasWonIsPaidOnceAndTheNextOneComes(bool takesIt)
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        var task = Marathon.TasksController.CurrentMissions.First(task => task.RewardEntity.Reward == MoneyGame.Reward("Gems"));
        var (gems, won) = (Gems, task.RewardEntity.Value);
        if (takesIt) task.SetProgress(task.Target);
        Pass(TimeSpan.FromDays(2), restarts: false);
        // Whoever stays on may still win something after the end.
        task.SetProgress(task.Target);
        _game.Host.Step(11);
        Assert.Equal(MarathonEntityState.ReadyToCollect, Marathon.State.Value);
        if (takesIt) task.TryCollect(ResourceChangeInfo.EmptyCollect);
        Return();
        if (!takesIt) Assert.Equal(Texts.Get("market_left"), FindPayout()?.Object.Find("text")!.Get<Text>()!.Value);
        ReadEverything();
        Assert.Equal((gems + won, MarathonEntityState.Locked), (Gems, Marathon.State.Value));
    }

    /// <summary>The square has no button for chests.</summary>
    [Fact]
    public void WhoeverLeavesAChestClosedThereReadsThatItWaitsInTheWardrobe()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        ToastManager.Instance.OtherSpeakers.Clear();
        Content.Load<RewardSO>("Chests/Kinds/Wooden")!.Collect(ResourceChangeInfo.EmptyCollect);
        ChestsHandler.TellWhereChestsWait();
        _game.Host.Step(5);
        Assert.Equal(Texts.Get("chest_waits_in_clothes"), ScreensManager.Instance.GetScreen<ToastPopup>()!.Object.GetBelow<TextUniversal>().Single().Text);
    }

    /// <summary>Only what is played there counts: a night on the square is time away, for which the farm has a window of its own.</summary>
    [Fact]
    public void MeanwhileTheFarmEarnsWhatItDoesAloneAndNothingOnItRunsOut()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Level.StationsController.Stations[0].Upgrade(default);
        ReadEverything();
        ProduceSpeedProfitService.Instance.ActivateForTime(600);
        var boost = ProfitService.Instance.IncomeBoosterController.LargeBooster;
        boost.PurchaseSimple();
        var boostEnd = boost.SaveData.FinishTime;
        var minute = Level.OfflineIncomeInMinute;
        CoinsCurrencyHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
        Visit();
        var before = (CommonDateManager.Instance.Now, ProduceSpeedProfitService.Instance.TimeLeft.Value, CoinsCurrencyHandler.Instance.Balance);
        // No whole number of these frames makes a second: the game looks at the clock now a little sooner, now a little later.
        _game.Host.Step(4300, 0.07);
        var played = CommonDateManager.Instance.Now - before.Now;
        Assert.Equal(before.Value, ProduceSpeedProfitService.Instance.TimeLeft.Value, 1.5);
        Assert.Equal(boostEnd, boost.SaveData.FinishTime);
        Pass(TimeSpan.FromHours(8), restarts: false);
        Return();

        // Ways there and back take some seconds, too.
        var earned = CoinsCurrencyHandler.Instance.Balance - before.Balance;
        Assert.InRange(earned / minute, played.TotalMinutes - 0.05, played.TotalMinutes + 0.5);
        Assert.True(ScreensManager.Instance.IsPopupShowed<OfflineRewardPopup>());

        // What was paid is not paid again after the next visit.
        ReadEverything();
        CoinsCurrencyHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
        Visit();
        Return();
        Assert.InRange(CoinsCurrencyHandler.Instance.Balance / minute, 0, 1);
    }

    /// <summary>The farm's first places pay otherwise, for the time away and in gifts; the square is none of them.</summary>
    [Fact]
    public void TheSquarePaysByWhatItEarns()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        Level.StationsController.Stations[0].Upgrade(default);
        _game.Host.Step(1);
        var (minute, config) = (Level.OfflineIncomeInMinute, Level.OfflineRewardEntity!.Config);
        Assert.Equal(minute * config.IncomeMultiplier * 60, Level.FindPay(config, 60), 6);
        Assert.Equal(minute / ProfitService.Instance.OfflineIncome.Value, ProfitService.Instance.EarnedIncome.Value, 6);
    }

    /// <summary>Whoever comes from the farm was not away, and after a night on the square the farm still has the gift.</summary>
    [Fact]
    public void OnlyTheFarmHasAGiftForWhoWasAwayForLong()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Player.WinAllBefore("shore1");
        Level.StationsController.Stations[0].Upgrade(default);
        Visit();
        Level.StationsController.Stations[0].Upgrade(default);
        Pass(TimeSpan.FromHours(8), restarts: false);
        Assert.False(HasChoice());
        Return();
        Assert.True(HasChoice());

        static bool HasChoice() => ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!.Object.Find("one")!.ActiveInHierarchy;
    }

    /// <summary>The purse has grown by then: nobody should wonder why.</summary>
    [Fact]
    public void WhoComesBackIsToldAtOnceWhatTheFarmHasEarned()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Level.StationsController.Stations[0].Upgrade(default);
        ReadEverything();
        Visit();
        _game.Host.Step(600);
        // The farm has other news, too.
        ToastManager.Instance.OtherSpeakers.Add(static () => true);
        _game.Press("MarketScreen", "farm", 0.1);
        var isTold = false;
        for (var i = 0; i < 100 && !isTold; i++, _game.Host.Step())
            isTold = ScreensManager.Instance.GetScreen<ToastPopup>()!.Object.GetBelow<Text>().Exists(static line => line.Value.StartsWith("Meanwhile your farm earned", StringComparison.Ordinal));
        Assert.True(isTold);
    }

    [Fact]
    public void WhoReadsAboutTheMarketWhenItEndsIsGivenWhatWasWonThere()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        ReadEverything();
        var task = Marathon.TasksController.CurrentMissions[0];
        task.SetProgress(task.Target);
        Manager.ShowPopup();
        Marathon.SaveData.FinishTime = CommonDateManager.Instance.Now;
        _game.Host.Step(30);
        Assert.NotNull(FindPayout());
    }

    /// <summary>The window of what was won does not open under the finger of whoever is in the middle of something.</summary>
    [Fact]
    public void WhatWasWonWaitsUntilThePlayerHasTime()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        ReadEverything();
        Marathon.TasksController.CurrentMissions[0].SetProgress(1000);
        var busy = LocalGameManager.Instance.GameSequential.IsPlayerBusy;
        busy.SetValue("test", true);
        Marathon.SaveData.FinishTime = CommonDateManager.Instance.Now;
        _game.Host.Step(700);
        Assert.Null(FindPayout());
        busy.SetValue("test", false);
        _game.VisitAWindow();
        Assert.NotNull(FindPayout());
    }

    [Fact]
    public void WhoHadNoTimeForTheNewsIsToldOfTheMarketAfterARestart()
    {
        LocalGameManager.Instance.GameSequential.IsPlayerBusy.SetValue("test", true);
        Pass(TimeSpan.FromHours(1), restarts: false);
        Pass(TimeSpan.FromMinutes(1), restarts: true);
        _game.StepUntil(static () => ScreensManager.Instance.IsPopupShowed<TaskInfoPopup>(), "Nobody tells of the market.", 100);
        Assert.Equal("market_here", ((TaskInfoShowInfo)ScreensManager.Instance.GetScreen<TaskInfoPopup>()!.ShowData!).Info);
    }

    /// <summary>Only on the farm does one see what is still to be done there.</summary>
    [Fact]
    public void TheMissionsOfANewDayWaitForTheReturnToTheFarm()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        var missions = DailyMissionsManager.Instance.CurrentMissions.ToArray();
        Pass(TimeSpan.FromDays(1), restarts: false);
        Assert.Equal(missions, DailyMissionsManager.Instance.CurrentMissions);
        Return();
        Assert.Empty(missions.Intersect(DailyMissionsManager.Instance.CurrentMissions));
    }

    [Fact]
    public void EachTaskHelps()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        List<string> help = [];
        foreach (var task in Marathon.TasksController.CurrentMissions)
        {
            task.TaskConfig.Interact();
            _game.Host.Step(15);
            help.Add($"{task.TaskConfig.AnalyticsName} {ScreensManager.Instance.TopVisual()!.GetType().Name}");
            ScreensManager.Instance.CloseAllPopupsForce();
            _game.Host.Step(5);
        }
        // The first stall is free, and stands at once.
        Assert.Equal(
            "guests TaskInfoPopup, waffles LevelScreen, ice_cream LevelStationBuildPopup, chestnuts LevelStationBuildPopup, "
            + "upgrades BoostersPopup, tips TaskInfoPopup, stalls TaskInfoPopup, raise LevelStationUpgradePopup", string.Join(", ", help));
    }

    /// <summary>Where one presses for the way back, the farm has the button for journeys.</summary>
    [Fact]
    public void WhoCannotWaitForTheFarmIsNotAskedToTravelOn()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Player.WinAllBefore("meadow2");
        Visit();
        var place = Hand.MiddleOf(ScreensManager.Instance.GetExistedScreen("MarketScreen")!.Object.Find("farm")!);
        _game.Hand.Click(place);
        _game.Host.StepUntil(static () => ScreensManager.Instance.CurrentScreen.Value!.Name == "GameScreen", 0.02);
        // The journey goes on until the farm is seen.
        _game.Host.Step(15, 0.02);
        _game.Hand.Press(place, 0.02);
        _game.Hand.Release(place, 0.02);
        _game.Host.Step(10);
        Assert.False(ScreensManager.Instance.IsPopupShowed<TransferToLevelPopup>());
    }

    [Fact]
    public void WhoHasWonEverythingIsCongratulated()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Visit();
        _game.Press("MarketScreen", "tasks", 6);
        var praise = ScreensManager.Instance.GetScreen<TasksPopup>()!.Object.Find("won")!;
        foreach (var task in Marathon.TasksController.CurrentMissions)
        {
            Assert.False(praise.Active);
            task.SetProgress(task.MaxTarget);
            while (Marathon.TasksController.HasUncollectedMission) task.TryCollect(ResourceChangeInfo.EmptyCollect);
        }
        Assert.True(praise.Active);
    }

    /// <summary>
    /// The farm's earnings are told at once and long enough, with the number written as in the player's language.
    /// </summary>
    [Fact]
    public void WhoeverReturnsReadsWhatTheFarmHasEarned()
    {
        Pass(TimeSpan.FromHours(1), restarts: false);
        Texts.Language = "es";
        Visit();
        StovanicSave.Instance.GetData<MissionsMarathonSaveData>()!.FarmCoins = 5_650_000;
        _game.Press("MarketScreen", "farm", 1.5);
        for (var i = 0; i < 2; i++)
        {
            Assert.EndsWith(" 5,65M", ScreensManager.Instance.GetScreen<ToastPopup>()!.Object.GetBelow<Text>().Single().Value);
            _game.Host.Step(15);
        }
    }

    private static string See() => $"{Marathon.State.Value} {Math.Ceiling(Marathon.Timer.Value.TotalMinutes)}m";

    /// <summary>Reads what the farm has earned meanwhile, and what was won on the square.</summary>
    private void ReadEverything()
    {
        for (var i = 0; i < 2; i++)
        {
            ScreensManager.Instance.CloseAllPopups();
            _game.Host.Step(30);
        }
    }

    private void Visit()
    {
        ReadEverything();
        _game.Press("GameScreen", "opener", 6);
        _game.Press("GameScreen", "market", 6);
        _game.Press(MissionsMarathonManager.Instance.Entity.Value!.Config.WelcomePopup.Name, "go", 6);
    }

    private void Return()
    {
        ScreensManager.Instance.CloseAllPopups();
        _game.Host.Step(10);
        _game.Press("MarketScreen", "farm", 6);
    }

    private void Pass(TimeSpan time, bool restarts) => _game = _game.Pass(time, restarts);
}
