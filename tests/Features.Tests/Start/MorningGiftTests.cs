/*
 * Plays whole-game scenarios about what a returning player is given, from the greeting to the gift
 * window and the chests and cards after it. A test prepares a running game, lets hours or days go
 * by, presses the buttons a player would press, and compares balances and save data from before
 * and after. The managers are reached through static instances, so whatever a test holds from them
 * belongs to the game running at that moment and has to be fetched again after a restart. In a
 * narrow window the greeting is followed by MorningGiftPopup; in a wide one the gifts are rows of
 * the greeting itself, and one press takes both.
 */
using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Configs;
using Farmstead.DailyRewards;
using Farmstead.Economy;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Start;

/// <summary>Whoever comes back presses "Collect" and then "Take it all", and does nothing else.</summary>
[Collection(RunningGame.Name)]
public sealed class MorningGiftTests : IDisposable
{
    /// <summary>
    /// Not readonly, because passing time gives back the game to go on with. Tests must store that
    /// result here, so that the helpers below act on the current game and Dispose ends it.
    /// </summary>
    private StartedGame _game = new(disk: new MemoryDisk());

    /// <summary>
    /// Asks whether the window is shown before fetching it, so null means that it is not up. Tests
    /// rely on this to prove that the window has gone.
    /// </summary>
    private static MorningGiftPopup? Morning =>
        ScreensManager.Instance.IsPopupShowed<MorningGiftPopup>() ? ScreensManager.Instance.GetScreen<MorningGiftPopup>() : null;

    /// <summary>
    /// Searches the visuals from the top, so the uppermost chest window is found even when
    /// something else lies over it.
    /// </summary>
    private static ChestTovraRewardPopup? Opening =>
        ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<ChestTovraRewardPopup>().FirstOrDefault();

    /// <summary>
    /// Cuts the common prefix from the type names, so MorningGiftShop would read as "Shop". The
    /// order of the window is kept, and without a window the list is empty.
    /// </summary>
    private static IEnumerable<string> Gifts => Morning?.Gifts.Select(static waiting => waiting.Gift.GetType().Name.Replace("MorningGift", "")) ?? [];

    private static double Gems => PremiumMoneyHandler.Instance.Balance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OnePressTakesAllThatIsFreeAndEachFeatureGoesOn(bool restarts)
    {
        Doors.OpenAll();
        GoTo(6);
        // The night passes once through a restart and once within the running game; both have to
        // lead to the same gifts.
        _game = _game.Pass(TimeSpan.FromHours(10), restarts);
        Welcome();
        Assert.Equal(["Calendar", "Shop", "Season", "Village", "Ladder", "Food"], Gifts);
        // Balance and promised rewards are noted before the press, and the rewards are copied into
        // a list, so the sums below compare what was shown with what arrived.
        var (gems, shown) = (Gems, Morning!.Gifts.SelectMany(static waiting => waiting.Rewards).ToList());
        var chests = ChestsHandler.Instance.SaveData.Purchased.Count;
        Press(Morning, "take");
        // What is read is what is given, and at once.
        Assert.Equal(gems + shown.Where(static thing => thing.Reward.RewardType == RewardTypes.Premium).Sum(static thing => thing.Value), Gems);
        // Each chest among the shown rewards must add exactly one to the purchased ones: with two
        // chests shown, the count grows by 2.
        Assert.Equal(chests + shown.Count(static thing => thing.Reward is LocalChestReward), ChestsHandler.Instance.SaveData.Purchased.Count);
        Assert.False(DailyRewardsManager.Instance.MainController.HasNotification);
        Assert.Equal(2, LadderRewardsManager.Instance.Entity.Value!.SaveData.AvailableRewardIndex);
        Assert.Empty(FeedableCurrencyManager.Instance.ReadyFoods);
        // Rewards that act at once may stay uncollected in the pass; anything else left there is a
        // failure.
        Assert.DoesNotContain(LevelBattlePass.Instance.Pass.UncollectedRewards, static gift => !gift.Reward.ActsAtOnce);
        Assert.False(DailyMissionsManager.Instance.IsNotification.Value);

        // Nothing lies on the basket when all has flown.
        _game.Host.Step(16);
        Assert.All(Morning.Object.GetBelow<RewardView>(), static view => Assert.Equal(Vector3.Zero, view.ImageTransform.LocalScale));

        // The window of the gifts goes by itself, and nothing comes twice.
        gems = Gems;
        _game.Host.Step(40);
        Assert.Null(Morning);
        // The chests among the gifts open next, without another press.
        Assert.True(Opening!.IsOpened);
        // Then come the cards that the greeting had chosen beforehand.
        for (var i = 0; i < 2; i++)
        {
            ScreensManager.Instance.CloseAllPopups();
            _game.Host.Step(20);
        }
        // Whoever leaves others closed reads where they wait.
        Content.Load<LocalChestReward>("Chests/Kinds/Sprout4")!.Collect(MoneyGame.Change);
        ChestsHandler.Instance.AllShow.Offer();
        _game.Host.Step(20);
        // Taken again here because the last assertion wants the balance unchanged from this point
        // on, through the closing of the chest and the second absence.
        gems = Gems;
        Press(Opening!, "close");
        _game.Host.Step(20);
        Assert.Null(Opening);
        ScreensManager.Instance.CloseAllPopups();
        ToastManager.Instance.OtherSpeakers.Clear();
        // Select is lazy, so the game moves one step for each text the assertion asks for. The
        // toast thus has up to 200 steps in which to show the words.
        Assert.Contains(Texts.Get("chest_waits"), Enumerable.Range(0, 200).Select(_ => Listen()));
        _game.LeaveFor("00:20");
        Welcome();
        // The tuple checks two things together: no gift window came, and the balance is still the
        // one noted before leaving.
        Assert.Equal((null, gems), (Morning, Gems));
    }

    /// <summary>In a wide window the greeting brings the gifts along, also when it was narrow meanwhile.</summary>
    [Fact]
    public void OnePressInAWideWindowTakesTheNightAndTheMorning()
    {
        Doors.OpenAll();
        GoTo(6);
        // The width is set before the absence, so the greeting already opens in a wide window.
        _game.Host.Host.Screen.Fit(new Vector2(1280, 720));
        _game.LeaveFor("10:00");
        _game.Host.Step(10);
        var greeting = ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!;
        // Narrow comes first and wide last, because the rest of the test needs the wide layout.
        // The steps after each change of size let the button take its new words.
        foreach (var (width, words) in ((int, string)[])[(400, "Collect"), (1280, "Take it all")])
        {
            _game.Host.Host.Screen.Fit(new Vector2(width, 720));
            _game.Host.Step(2);
            Assert.Equal(words, greeting.Object.Find("collect")!.GetBelow<Text>().Single().Words);
        }
        // One row for each of the six gifts that the narrow test lists by name after the same
        // preparations.
        Assert.Equal(6, greeting.Object.GetBelow<MorningGiftRow>().Count);
        // Roofs and signs of stalls would look out behind the window.
        Assert.All(Stalls(), static stall => Assert.Equal(0, stall.Alpha));
        var gems = Gems;
        Press(greeting, "collect");
        Assert.All(Stalls(), static stall => Assert.Equal(1, stall.Alpha));
        Assert.True(Gems > gems);
        Assert.False(DailyRewardsManager.Instance.MainController.HasNotification);
        // Noted after the press, so the steps that follow would reveal a gift paid twice.
        gems = Gems;
        _game.Host.Step(40);
        Assert.Equal((null, gems), (Morning, Gems));

        static IEnumerable<CanvasGroup> Stalls() =>
            Level.Current!.StationsController.Stations.Select(static stall => stall.Get<CanvasGroup>()!);
    }

    /// <summary>The computer's battery is empty, and no network sets its clock.</summary>
    [Fact]
    public void NightsAndGiftsComeAlsoWhereTheClockStaysInAnEarlyYear()
    {
        Doors.OpenAll();
        GoTo(6);
        // Sets the clock back by nearly 25 years (9000 / 365 is about 24.6), with a restart, so
        // the nights below happen in that early year.
        _game = _game.Pass(TimeSpan.FromDays(-9000), restarts: true);
        // Two nights go through a restart, and the third only through a pause, so both ways of
        // coming back are tried.
        foreach (var restarts in new[] { true, true, false })
        {
            // Progress has to be above zero before the night; otherwise the 0 expected afterwards
            // would prove nothing about a new day.
            DailyMissionsManager.Instance.CurrentMissions[0].SetProgress(1);
            if (restarts) _game = _game.Pass(TimeSpan.FromDays(1), restarts);
            else
            {
                // The clock moves between pause and resume, so the game meets the whole day as an
                // absence instead of playing through it.
                _game.Host.Host.Application.SetPaused(true);
                _game.Host.Time.Advance(TimeSpan.FromDays(1));
                _game.Host.Host.Application.SetPaused(false);
            }
            _game.Host.Step(10);
            Assert.True(ScreensManager.Instance.IsPopupShowed<OfflineRewardPopup>());
            Assert.True(DailyRewardsManager.Instance.HasNotificator.Value);
            Assert.Equal(0, DailyMissionsManager.Instance.CurrentMissions[0].TaskProgress);
            ScreensManager.Instance.CloseAllPopups();
            // No button is pressed here: once the gift window has been shown and closed, the
            // calendar must have nothing left to announce.
            MorningGiftPopup.TryShow();
            _game.Host.Step(1);
            ScreensManager.Instance.CloseAllPopups();
            Assert.False(DailyRewardsManager.Instance.HasNotificator.Value);
        }
    }

    /// <summary>A fault costs its feature, and nothing else that a player finds in the morning.</summary>
    [Theory]
    [InlineData("Season")]
    [InlineData("Calendar")]
    [InlineData("Barn")]
    public void AFeatureThatCannotStartCostsNoOtherGift(string feature)
    {
        Doors.OpenAll();
        GoTo(6);
        // Held before the old game is disposed, because the next one has to start from the same
        // saves.
        var disk = (MemoryDisk)_game.Host.Host.Disk;
        _game.Host.Host.Application.Quit();
        _game.Dispose();
        // Built by hand instead of through Pass, since Damage must be registered while the new
        // game starts, ahead of the features it is to break.
        _game = new StartedGame(() => FeatureDoorsManager.AddCreateListener(Damage), disk.Restart(), later: TimeSpan.FromHours(11));
        _game.Host.Step(10);
        var greeting = ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!;
        Assert.True(greeting.Object.Find("gifts")!.ActiveInHierarchy);
        Assert.NotEqual("0", greeting.Object.Find("gems")!.Find("price")!.GetBelow<Text>()[0].Words);
        Press(greeting, "collect");
        _game.Host.Step(40);
        // Exactly one such error is accepted. A second would mean that the damage had spread to
        // another feature.
        Assert.Single(_game.Host.TakeErrors(), static error => error.Contains("without a feature", StringComparison.Ordinal));
        // Except keeps the order. "Season" leaves five names, while "Barn" is not in the list, so
        // there all six gifts must still come.
        Assert.Equal(((string[])["Calendar", "Shop", "Season", "Village", "Ladder", "Food"]).Except([feature]), Gifts);

        void Damage()
        {
            // The season and the calendar are broken in their save data, the barn in its
            // configuration, so a start has to survive both kinds of damage.
            var saves = StovanicSave.Instance;
            if (feature == "Season") saves.GetData<RegularBattlePassSaveData>()!.BattlePass = null!;
            else if (feature == "Calendar") saves.GetData<DailyRewardSaveData>()!.RewardInfos = [null!];
            else GameConfigsProvider.Instance.GetConfig<BarnCardsConfig>()!.With("door", null);
        }
    }

    /// <summary>The season ends before the eyes of a player who then leaves, or while the player is away.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatASeasonHasLeftComesInOneWindowOnly(bool isSeenToEnd)
    {
        Doors.OpenAll();
        GoTo(6);
        _game.Host.Host.Screen.Fit(new Vector2(1280, 720));
        RegularBattlePass.Instance.CurrentPass.Value!.SaveData.CurrentProgress.Value = 40;
        // With 0 seconds the season ends at once, and the test waits until its window is seen.
        // With 60 seconds it ends during the ten hours of the pause.
        StovanicSave.Instance.GetData<RegularBattlePassSaveData>()!.PassFinishTime = CommonDateManager.Instance.Now.AddSeconds(isSeenToEnd ? 0 : 60);
        if (isSeenToEnd) _game.Host.StepUntil(static () => ScreensManager.Instance.IsPopupShowed<ListTovraRewardPopup>());
        _game.Host.Host.Application.SetPaused(true);
        _game.Host.Time.Advance(TimeSpan.FromHours(10));
        _game.Host.Host.Application.SetPaused(false);
        _game.Host.Step(10);
        var greeting = ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!;
        // This and the last assertion are opposites: an unseen end is a line in the greeting
        // without a window of its own, and a seen one has its window but no line.
        Assert.Equal(!isSeenToEnd, greeting.Object.GetBelow<Text>().Exists(static text => text.Value == Texts.Get("morning_last_season")));
        Press(greeting, "collect");
        _game.Host.Step(40);
        Assert.Equal(isSeenToEnd, ScreensManager.Instance.IsPopupShowed<ListTovraRewardPopup>());
    }

    /// <summary>The player leaves while a chest of the calendar waits for the press that opens it.</summary>
    [Fact]
    public void AChestThatIsBeingOpenedIsNotAmongTheGifts()
    {
        Doors.OpenAll();
        GoTo(6);
        _game.Host.Host.Screen.Fit(new Vector2(1280, 720));
        // Raising the counter by hand spares the test several days of collecting before the first
        // chest of the bar is opened.
        DailyRewardsManager.Instance.SaveData.BarCounter.Value = 3;
        var chest = DailyRewardsManager.Instance.BarController.Entities[0];
        chest.Open();
        _game.LeaveFor("10:00");
        _game.Host.Step(10);
        Press(ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!, "collect");
        // The press on the greeting must leave this chest alone; it still waits for its own press.
        Assert.Equal(DailyRewardState.ReadyToCollect, chest.State.Value);
        _game.Host.Step(40);
        // Read after the gifts of the greeting have been paid, so the 5 gems expected below come
        // from the chest alone.
        var gems = Gems;
        Press(Opening!, "open");
        Assert.Equal((gems + 5, DailyRewardState.Completed), (Gems, chest.State.Value));
    }

    /// <summary>Whoever presses only "Take it all" has every gift of the calendar, and nothing there asks for more.</summary>
    [Fact]
    public void NoGiftOfTheCalendarIsLeftBehind()
    {
        Doors.OpenAll();
        GoTo(6);
        BarnCardsManager.Instance.FirstGift.Offer.Collect(ResourceChangeInfo.EmptyCollect);
        _game.Host.Step(10);
        ScreensManager.Instance.CloseAllPopups();
        var config = DailyRewardsManager.Instance.Config;
        // In each week the days bring the next of their alternative gifts.
        for (var week = 0; week < config.RewardInfos.Max(static day => day.RewardsList.Count); week++)
        {
            // Fetched anew in each week, because the first day of every week restarts the game and
            // an older reference would belong to the previous one.
            var saved = DailyRewardsManager.Instance.SaveData;
            saved.RewardInfos = [.. config.RewardInfos.Select((day, i) => Fresh(i, day.RewardsList.Count))];
            saved.BarInfos = [.. config.BarRewards.Select((chest, i) => Fresh(i, chest.RewardsList.Count))];
            saved.BarCounter.Value = 0;
            foreach (var day in config.RewardInfos)
            {
                // Only the first day of a week restarts, so the game starts from the states
                // written above; the other days pass while it runs.
                _game = _game.Pass(TimeSpan.FromDays(1), restarts: day == config.RewardInfos[0]);
                var words = MorningGiftPopup.TryShow()!.Object.GetBelow<Text>();
                _game.Host.Step(1);
                // Hidden texts are left out, and the words are given as the message so that a
                // failure names the text that was cut.
                Assert.All(words.Where(static text => text.Object.ActiveInHierarchy), static text => Assert.True(text.IsWhole, text.Words));
                ScreensManager.Instance.CloseAllPopups();
                Assert.False(DailyRewardsManager.Instance.HasNotificator.Value);
            }
            Assert.All(DailyRewardsManager.Instance.MainController.Entities, static day => Assert.Equal(DailyRewardState.Completed, day.State.Value));

            // The index stops at the last alternative: a day with three gives 0, 1, 2 and then 2
            // again, a day with one always gives 0. With no alternatives it would be -1, so each
            // list needs at least one.
            RewardSaveInfo Fresh(int index, int alternatives) =>
                new() { Index = index, State = DailyRewardState.Locked, RewardIndex = Math.Min(week, alternatives - 1) };
        }
        // The chests come first, then the cards.
        foreach (var packs in (ReadOnlySpan<int>)[8, 0])
        {
            ScreensManager.Instance.CloseAllPopups();
            _game.Host.Step(20);
            // A window is open in both rounds, and the number of closed packs tells them apart: 8
            // while the chests are shown, 0 once the cards have had their turn.
            Assert.Equal((true, packs), (Opening is not null, CardPackHandler.Instance.ClosedCount.Value));
        }
    }

    /// <summary>A greeting stays open for longer than a ladder lasts.</summary>
    [Fact]
    public void TheNextLadderWaitsUntilTheGiftsOfThisOneAreTaken()
    {
        Doors.OpenAll();
        GoTo(6);
        var ladders = LadderRewardsManager.Instance;
        foreach (var step in ladders.Entity.Value!.Infos) step.Collect(ResourceChangeInfo.EmptyCollect);
        ScreensManager.Instance.CloseAllPopups();
        // The promise is copied before the clock moves. If TryShow gives no window the list is
        // empty, and the press below then fails for want of one.
        var shown = MorningGiftPopup.TryShow() is MorningGiftPopup morning ? morning.Gifts.SelectMany(static waiting => waiting.Rewards).ToList() : [];
        // Only the clock is moved, without leaving or restarting, so the gift window stays open
        // while the ladder runs out.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(21));
        _game.Host.Step(20);
        var coins = LevelCurrencyHandler.Instance.Balance;
        Press(Morning!, "take");
        var promised = shown.Where(static thing => thing.Reward is LevelCurrencyReward).Sum(static thing => thing.Value);
        // Allows a tenth more than was promised, leaving room for coins from elsewhere: for 1000
        // promised, 1000 to 1100 pass.
        Assert.InRange(LevelCurrencyHandler.Instance.Balance - coins, promised, promised * 1.1);
        // Only after the press is the next ladder in place, and it stands at its beginning.
        Assert.Equal(("blossom", 0), (ladders.Entity.Value!.Config.Id, ladders.Entity.Value.SaveData.AvailableRewardIndex));
    }

    /// <summary>What would run down before the player looks is left to the player, and nothing else.</summary>
    [Fact]
    public void OnlyHelpForATimeIsLeftBehind()
    {
        // Needs no time to pass: it gathers the configured rewards of calendar, passes, ladders
        // and shop, and looks for those that act at once.
        var calendar = DailyRewardsManager.Instance.Config;
        var free = calendar.RewardInfos.SelectMany(static day => day.RewardsList)
            .Concat(calendar.BarRewards.SelectMany(static chest => chest.RewardsList)).SelectMany(static list => list.Rewards)
            .Concat(RegularBattlePass.Instance.Config.RegularBattlePasses.Select(static season => season.Config)
                .Append(LevelBattlePass.Instance.Pass.Config).SelectMany(static pass => pass.Lines)
                .SelectMany(static line => line.ElementConfigs).SelectMany(static step => step.Rewards.Rewards))
            .Concat(LadderRewardsManager.Instance.Config.Entities.SelectMany(static ladder => ladder.Infos).SelectMany(static step => step.Rewards.Rewards))
            .Concat(ShopManager.Instance.ChestSection.Entities.Exts.OfType<CycleRewardSectionEntity>()
                .SelectMany(static section => section.CycleRewardEntity.TryGetExt<SpecificRewardSectionEntity>(out var gift) ? gift.Rewards.Rewards : []));
        // Names are made distinct and sorted, so the expected list must be alphabetical. A new
        // reward of this kind in any of these sources makes the test fail until it is listed.
        Assert.Equal(["FastKitchen", "StarCook"], free.Where(static gift => gift.Reward.ActsAtOnce).Select(static gift => gift.Reward.FileName).Distinct().Order());
    }

    [Fact]
    public void WhatALessonHasStillToGiveIsLeftToIt()
    {
        Doors.OpenAll();
        GoTo(6);
        // The lessons are made available before the player leaves. They hold back the calendar and
        // the ladder, so four of the usual six gifts remain.
        foreach (var lesson in new[] { "FirstDay", "FirstLadder" })
            CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{lesson}")!, true);
        _game.LeaveFor("10:00");
        Welcome();
        Assert.Equal(["Shop", "Season", "Village", "Food"], Gifts);
    }

    /// <summary>Whoever finds nothing else sees the podium.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheEndOfARaceIsALineAmongOthersOrHasItsOwnWindow(bool isAmongOthers)
    {
        // Starts before anything was won and opens only the named doors, so in the second case no
        // other gift is there to keep the race company.
        GoTo(0);
        Doors.Open("Race");
        if (isAmongOthers) Doors.Open("Shop", "Calendar");
        var race = RegularCompetitionManager.Instance;
        race.SaveData.CanShowTutorial = false;
        race.Entity.Value!.GoNextStage();
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(11);
        _game = _game.Pass(TimeSpan.FromDays(10), restarts: true);
        // The restart has replaced the manager, so the one used above no longer speaks for the
        // running game.
        race = RegularCompetitionManager.Instance;
        Welcome();
        _game.Host.Step(20);
        Assert.Equal(isAmongOthers, Gifts.Contains("Race"));
        // The pattern also covers a screen that was never created: null counts as not shown.
        Assert.Equal(!isAmongOthers, ScreensManager.Instance.GetExistedScreen("RaceResult") is { IsActive: true });
        if (!isAmongOthers) return;
        Press(Morning!, "take");
        _game.Host.Step(40);
        // Taking the line must finish the result as well; otherwise the podium could still follow
        // in its own window.
        Assert.False(race.Entity.Value!.State is ShowResultState);
        Assert.NotEqual(true, ScreensManager.Instance.GetExistedScreen("RaceResult")?.IsActive);
    }

    /// <summary>Goes to a place where something can be earned; 0 is the first one before anything was won.</summary>
    private void GoTo(int number)
    {
        // The count may be 0, but the place visited is at least 1: GoTo(0) enters the first place
        // with nothing won, GoTo(6) uses 6 for both.
        LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value = number;
        _game.GoTo(Math.Max(number, 1));
        Player.Level.StationsController.Stations[0].Upgrade(default);
        _game.Host.Step(10);
        // Popups get time to appear before they are closed, and the steps afterwards let the game
        // settle, so tests start from a clear screen.
        ScreensManager.Instance.CloseAllPopups();
        _game.Host.Step(10);
    }

    /// <summary>
    /// Takes the greeting if there is one and otherwise just lets time run, so it also serves after
    /// absences that bring none. The longer wait gives the gift window time to come.
    /// </summary>
    private void Welcome()
    {
        _game.Host.Step(10);
        if (ScreensManager.Instance.IsPopupShowed<OfflineRewardPopup>()) Press(ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!, "collect");
        _game.Host.Step(40);
    }

    /// <summary>
    /// Moves the game one step before reading, so repeated calls follow the toast over time. Null
    /// means no text; more than one text throws.
    /// </summary>
    private string? Listen()
    {
        _game.Host.Step();
        return ScreensManager.Instance.GetScreen<ToastPopup>()!.Object.GetBelow<TextUniversal>().SingleOrDefault()?.Text;
    }

    /// <summary>
    /// Looks the button up by its name inside the popup, so a renamed button fails here.
    /// </summary>
    private void Press(PopupBase popup, string button) => _game.Press(popup.Object.Find(button)!, 0.1);
}
