using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Competitions;

/// <summary>Missions and seasons over days, with the game's own content.</summary>
[Collection(RunningGame.Name)]
public sealed class SeasonTests
{
    private MemoryDisk _disk = new();

    private static IReadOnlyList<DailyMissionEntity> Missions => DailyMissionsManager.Instance.CurrentMissions;

    private static BattlePass Season => RegularBattlePass.Instance.CurrentPass.Value!;

    [Fact]
    public void TheHandLeadsToTheFirstGift()
    {
        using var player = new Player();
        Doors.Open("Missions");
        player.Learn("FirstSeason", place: "meadow4", steps: 2);
        Assert.Equal(LineElementState.Collected, Season.Lines[0].Elements[0].SaveData.State.Value);
        Assert.Equal((true, null), (ScreensManager.Instance.IsPopupShowed<BattlePassPopup>(), Newcomer.Hint));
    }

    [Fact]
    public void WhatIsDoneBeyondAStageCountsForTheNext()
    {
        using var game = Open();
        var mission = Missions.First(mission => mission.Config.MissionsInfos.Count > 1);
        var (first, second) = (mission.Target, mission.MaxTarget - mission.Target);
        mission.SetProgress(first + 2);
        mission.SetProgress(1);
        Assert.Equal((TaskState.ReadyToCollect, first), (mission.TaskState, mission.CurrentProgress));
        var points = mission.RewardEntity.Value;
        Assert.True(mission.TryCollect(ResourceChangeInfo.EmptyCollect));
        Assert.False(mission.TryCollect(ResourceChangeInfo.EmptyCollect));
        Assert.Equal((TaskState.Progress, second, 2, (float)points), (mission.TaskState, mission.Target, mission.CurrentProgress, Season.SaveData.CurrentProgress.Value));
        mission.SetProgress(int.MaxValue);
        Assert.True(mission.TryCollect(ResourceChangeInfo.EmptyCollect));
        Assert.Equal((TaskState.Completed, false), (mission.TaskState, mission.TryCollect(ResourceChangeInfo.EmptyCollect)));
    }

    [Fact]
    public void OthersTakeThePlaceOfMissionsThatAnUpdateTookAway()
    {
        // The week begins on a Monday.
        var game = new StartedGame(disk: _disk).Pass(TimeSpan.FromDays(7), restarts: true);
        var count = Missions.Count;
        foreach (var saved in StovanicSave.Instance.GetData<DailyMissionsSaveData>()!.MissionInfos.Skip(1)) saved.Id = "gone";
        using var next = game.Pass(TimeSpan.FromMinutes(1), restarts: true);
        Assert.Equal(count, Missions.Select(static mission => mission.Config.Id).Distinct().Count());
    }

    /// <summary>A mission with the same words for its next stage would seem to have changed its number during the day.</summary>
    [Theory, InlineData(true), InlineData(false)]
    public void AMissionKeepsItsNumberForTheDayAndThenAsksForMore(bool restarts)
    {
        // The week begins on a Monday.
        var game = new StartedGame(disk: _disk).Pass(TimeSpan.FromDays(7), restarts);
        var before = Read();
        game = game.Pass(TimeSpan.FromHours(1), restarts);
        var after = Read();
        Missions[0].SetProgress(Missions[0].Target);
        Missions[0].TryCollect(ResourceChangeInfo.EmptyCollect);
        var next = Read()[0];
        game.Dispose();
        Assert.Equal(before, after);
        Assert.Equal(("mission_guests 30", "mission_guests_more 40"), (before[0], next));

        static List<string> Read() => [.. Missions.Select(static mission => $"{mission.Name} {mission.Target}")];
    }

    [Fact]
    public void CloversBeyondTheLastStepBringGems()
    {
        using var game = Open();
        var clovers = DailyMissionsCurrencyHandler.Instance;
        clovers.AddResource(Season.MaxValue + 30, ResourceChangeInfo.EmptyCollect);
        var before = PremiumMoneyHandler.Instance.Balance;
        clovers.AddResource(9, ResourceChangeInfo.EmptyCollect);
        Assert.Equal(before, PremiumMoneyHandler.Instance.Balance);
        clovers.AddResource(41, ResourceChangeInfo.EmptyCollect);
        Assert.Equal(before + 6, PremiumMoneyHandler.Instance.Balance);
    }

    /// <summary>They still fly to their counter when the game is closed; the season may be over when it starts again.</summary>
    [Theory, InlineData(0), InlineData(15)]
    public void CloversOnTheirWayBringTheSameGemsAfterARestart(int days)
    {
        var game = Open();
        var clovers = DailyMissionsCurrencyHandler.Instance;
        clovers.AddResource(Season.MaxValue + 30, ResourceChangeInfo.EmptyCollect);
        clovers.CollectWithoutUpdateBalance(10, ResourceChangeInfo.EmptyCollect);
        var before = PremiumMoneyHandler.Instance.Balance;
        game.Close();
        using var next = Open(TimeSpan.FromDays(days));
        Assert.Equal(before + 3, PremiumMoneyHandler.Instance.Balance);
    }

    [Fact]
    public void AnotherMissionTakesThePlaceOfOneThatIsNotPossible()
    {
        using var game = Open();
        var kinds = Content.Load<DailyMissionsContainer>("Missions/Week")!.AllMissions;
        Forbid("tips");
        game.Pass(TimeSpan.FromDays(7));
        // On a Monday.
        var ids = Missions.Select(static mission => mission.Config.Id).ToList();
        Assert.Equal(("guests", "upgrades", "chest"), (ids[0], ids[2], ids[3]));
        Assert.DoesNotContain(ids[1], (string[])["guests", "tips", "upgrades", "chest"]);
        // No day asks for the same twice with another number.
        for (var i = 0; i < 20; i++)
        {
            DailyMissionsManager.Instance.DrawOthers();
            Assert.Distinct(Missions.Select(static mission => mission.TaskConfig.Impl.GetType()));
        }
        // Where no other mission is possible either, the day has fewer.
        Forbid([.. kinds.Select(static kind => kind.Id).Except(["penny", "truffle"])]);
        game.Pass(TimeSpan.FromDays(1));
        Assert.Equal(["truffle", "penny"], Missions.Select(static mission => mission.Config.Id));

        void Forbid(params string[] names)
        {
            foreach (var kind in kinds)
                if (names.Contains(kind.Id)) kind.Conditions.Add(new OrCondition().With("isRevert", true));
        }
    }

    /// <summary>
    /// The missions know it also when the day has changed while the game was closed, and no level is there yet when it starts.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void NobodyIsAskedToBuyWhereEverythingIsBought(bool areStallsAtTheirBest)
    {
        using (var game = new StartedGame(disk: _disk))
        {
            // Or else a single upgrade is left, and the mission asks for two.
            foreach (var station in areStallsAtTheirBest ? Player.Level.StationsController.Stations : [])
                while (!station.IsMax.Value) station.Upgrade(default);
            foreach (var upgrade in areStallsAtTheirBest ? [] : Player.Level.BoostersController.BoosterInfos.Skip(1))
                upgrade.IsPurchased.Value = true;
            game.Host.Host.Application.Quit();
        }
        // On a Monday, which is a day for upgrades.
        using var next = new StartedGame(disk: _disk.Restart(), later: TimeSpan.FromDays(7));
        next.Host.Step(20);
        Assert.Equal(4, Missions.Count);
        Assert.DoesNotContain("upgrades", Missions.Select(static mission => mission.Config.Id));
    }

    /// <summary>
    /// A mission's reward is paid once, however impatiently it is taken, and also while it still flies to its counter.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(5, true)]
    [InlineData(12, true)]
    [InlineData(5, false)]
    public void WhatAMissionBringsIsPaidOnce(int framesUntilAway, bool restarts)
    {
        var game = new StartedGame(disk: _disk);
        Doors.Open("Missions");
        ScreensManager.Instance.CloseAllPopups();
        ScreensManager.Instance.ShowPopup<DailyMissionsPopup>();
        game.Host.Step(10);
        foreach (var mission in Missions) mission.SetProgress(int.MaxValue);
        game.Host.Step(15);
        var expected = Points();
        var place = Hand.MiddleOf(ScreensManager.Instance.GetScreen<DailyMissionsPopup>()!.Object.GetBelow<MissionsUiElement>()[0].CollectButton.Object);
        for (var i = 0; i < 4; i++) game.Hand.Click(place);
        game.Host.Step(framesUntilAway);
        game = game.Pass(TimeSpan.FromSeconds(20), restarts);
        game.Host.Step(30);
        var (points, ready) = (Points(), Season.SaveData.CurrentProgress.Value);
        game.Dispose();
        Assert.Equal((expected, true), (points, ready > 0));

        static double Points() => Season.SaveData.CurrentProgress.Value + Missions.SelectMany(static mission => mission.UncollectedRewards).Sum(static reward => reward.Value);
    }

    /// <summary>The season gets a longer end only once: whoever misses the last step again begins the next season.</summary>
    [Theory, InlineData(559, false), InlineData(560, true), InlineData(640, false)]
    public void WhoNearlyReachedTheLastStepHasADayMore(float clovers, bool isLonger)
    {
        using var game = Open();
        var season = Season;
        season.SaveData.CurrentProgress.Value = clovers;
        game.Pass(RegularBattlePass.Instance.RegularExt!.Timer.Value);
        Assert.Equal((isLonger, isLonger), (season == Season, RegularBattlePass.Instance.RegularExt!.Timer.Value <= TimeSpan.FromDays(1)));
        game.Pass(TimeSpan.FromDays(1));
        Assert.NotSame(season, Season);
    }

    /// <summary>
    /// A season lasts fourteen days, also one that began while the clock was ahead. Days on which it was played do not come again.
    /// </summary>
    [Theory]
    [InlineData(true, false, -30, 30)]
    [InlineData(true, true, -30, 30)]
    [InlineData(false, false, -10, 1, 13)]
    [InlineData(true, false, 400, -399)]
    [InlineData(true, true, 400, -399)]
    [InlineData(false, false, 13, 1, -2)]
    public void AClockThatIsWrongForAMomentEndsNoSeason(bool goesOn, bool restarts, params int[] days)
    {
        var game = Open();
        Season.Lines[1].Enable();
        foreach (var time in days.Select(static day => TimeSpan.FromDays(day)))
        {
            if (!restarts) game.Pass(time);
            else
            {
                var age = game.Age + time;
                game.Close();
                game = Open(age);
            }
        }
        var isGolden = Season.Lines[1].IsActive.Value;
        game.Dispose();
        Assert.Equal(goesOn, isGolden);
    }

    /// <summary>Nobody takes the first gifts of a season again and again by setting the clock ahead.</summary>
    [Fact]
    public void ASeasonThatBeganTooSoonWaitsForItsTurn()
    {
        using var game = Open();
        var clovers = DailyMissionsCurrencyHandler.Instance;
        clovers.AddResource(65, ResourceChangeInfo.EmptyCollect);
        game.Pass(TimeSpan.FromDays(400));
        clovers.AddResource(40, ResourceChangeInfo.EmptyCollect);
        Season.Lines[0].Elements[0].TakeUnseen(ResourceChangeInfo.EmptyCollect);
        game.Pass(TimeSpan.FromDays(-400));
        Assert.Equal((65, 65), (clovers.Balance, Season.SaveData.CurrentProgress.Value));
        game.Pass(TimeSpan.FromDays(15));
        Assert.Equal((40, false), (Season.SaveData.CurrentProgress.Value, Season.Lines[0].Elements[0].LeftRewards.Any()));
        Assert.InRange(RegularBattlePass.Instance.RegularExt!.Timer.Value, TimeSpan.FromDays(13), TimeSpan.FromDays(14));
    }

    /// <summary>
    /// The gifts of both lines come, also when the game is closed while they are handed over. One was taken in time.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void GiftsThatWereLeftComeOnceTheSeasonIsOver(bool restarts)
    {
        var game = new StartedGame(disk: _disk);
        Doors.Open("Missions");
        game.Host.Step(11);
        Season.Lines[1].Enable();
        Season.SaveData.CurrentProgress.Value = 80;
        Season.SwitchRefresh(RefreshProgressType.Ratio, true);
        game.Host.Step(30);
        var gifts = Season.Lines.SelectMany(static line => line.Elements.Take(3)).Select(static step => step.Rewards[0])
            .Where(static gift => gift.Reward.Reward == MoneyGame.Reward("Gems")).ToList();
        var expected = PremiumMoneyHandler.Instance.Balance + gifts.Sum(static gift => gift.Reward.Value);
        gifts[0].Collect(MoneyGame.Change);
        game = game.Pass(TimeSpan.FromDays(15), restarts);
        for (var i = 0; i < 5 && !IsHandedOver(); i++) Read();
        Assert.True(IsHandedOver());
        if (restarts) game = game.Pass(TimeSpan.FromMinutes(1), restarts);
        for (var i = 0; i < 5; i++) Read();
        var gems = PremiumMoneyHandler.Instance.Balance;
        // The clock was only ahead: the season goes on, and its gifts are taken.
        game = game.Pass(TimeSpan.FromDays(-14), restarts);
        var (progress, isNotification) = (Season.SaveData.CurrentProgress.Value, Season.IsNotification.Value);
        game.Dispose();
        Assert.Equal((expected, 80, false), (gems, progress, isNotification));

        static bool IsHandedOver() => ScreensManager.Instance.IsPopupShowed<ListTovraRewardPopup>()
            && ScreensManager.Instance.GetScreen<ListTovraRewardPopup>()!.Object.Find("text")!.Get<Text>()!.Value == Texts.Get("season_left");

        void Read()
        {
            ScreensManager.Instance.CloseAllPopups();
            game.Host.Step(30);
        }
    }

    [Fact]
    public void APressOnAnyMissionHelps()
    {
        using var game = new StartedGame();
        var kinds = Content.Load<DailyMissionsContainer>("Missions/Week")!.AllMissions;
        Assert.All(kinds, static kind => Assert.True(kind.TaskConfig.CanInteract, kind.Id));
        Assert.Equal("TaskInfoPopup", Press("truffle"));
        Assert.Equal("GoalsPopup", Press("goal"));
        Doors.Open("Shop");
        // Nobody has to buy a chest while another one waits.
        Assert.Equal("ShopScreen", Press("chest"));
        var shop = ScreensManager.Instance.GetScreen<ShopScreen>()!;
        Assert.Equal(shop.ChestsSection, shop.Sections.CurrentSection.Value);
        Content.Load<RewardSO>("Chests/Kinds/Wooden")!.Collect(ResourceChangeInfo.EmptyCollect);
        Assert.Equal("ChestTovraRewardPopup", Press("chest"));
        // Somebody who was hired already only has to be let in.
        var level = Player.Level;
        var cooks = level.Employees.OfType<ChefsContainer>().First();
        cooks.CreateEmployee();
        Assert.Equal(1, cooks.BoxController.Count);
        Press("hire");
        Assert.Equal(0, cooks.BoxController.Count);
        // Where no stall can be raised any more, there are others in the next place.
        foreach (var station in level.StationsController.Stations)
            while (!station.IsMax.Value) station.Upgrade(default);
        Press("levels");
        Assert.True(ScreensManager.Instance.IsPopupShowed<TransferToLevelPopup>());

        string Press(string id)
        {
            ScreensManager.Instance.CloseAllPopupsForce();
            kinds.Find(kind => kind.Id == id)!.TaskConfig.Interact();
            game.Host.Step(5);
            return ScreensManager.Instance.TopVisual()!.GetType().Name;
        }
    }

    /// <summary>Two visits a day with some days away; on the twentieth the clock is set back by three.</summary>
    [Theory, InlineData(-8), InlineData(13)]
    public void ThirtyDaysPayEveryGiftOnceAndLoseNothing(double zone)
    {
        var book = new SeasonBook(zone);
        MoneyGame? game = null;
        for (var visit = 0; visit < 66; visit++)
        {
            var day = visit / 2;
            if (day is 5 or 6 or 7 or 24) continue;
            var age = TimeSpan.FromHours(visit * 12 - (day < 20 ? 0 : 72));
            // Most times the game has been left open.
            if (game is not null && visit % 3 > 0 && visit != 40) game.Pass(age - game.Age);
            else
            {
                game?.Close();
                game = Open(age, zone);
            }

            book.Arrive();
            // The rewards of some missions are left behind.
            book.DoMissions(mission => (visit + mission) % 3 > 0);
            if (day % 14 == 9) Season.Lines[1].Enable();
            book.IsGolden = Season.Lines[1].IsActive.Value;
            if (visit % 2 == 0) continue;
            Season.SwitchRefresh(RefreshProgressType.Visual | RefreshProgressType.Ratio, true);
            game.Wait(2);
            book.TakeGifts();
            Assert.Equal(book.Gems, PremiumMoneyHandler.Instance.Balance);
        }
        game!.Dispose();
        Assert.Equal((3, true), (book.Seasons, book.TakenCount > 40));
    }

    private MoneyGame Open(TimeSpan age = default, double zone = 0)
    {
        _disk = _disk.Restart();
        var game = new MoneyGame(_disk, age: age, zone: zone);
        Doors.Open("Missions");
        LevelCurrencyHandler.Instance.CurrentHandler.Value = CoinsCurrencyHandler.Instance;
        _ = RegularBattlePass.Instance;
        game.Wait(1);
        return game;
    }

    /// <summary>What somebody should have who keeps the books by hand, visit by visit.</summary>
    private sealed class SeasonBook(double zone)
    {
        private readonly HashSet<(int Season, int Line, int Step)> _taken = [];
        private DateTime _dayEnd = DateTime.MinValue;
        private DateTime _seasonEnd = DateTime.MinValue;
        private double _points;
        private double _leftBehind;
        private int _done;

        public double Gems { get; private set; }

        public int Seasons { get; private set; }

        public int TakenCount => _taken.Count;

        public bool IsGolden { get; set; }

        /// <summary>Time has passed since the last visit.</summary>
        public void Arrive()
        {
            var now = CommonDateManager.Instance.Now;
            var midnight = now.AddHours(zone).Date.AddHours(-zone);
            var isNewDay = now > _dayEnd;
            if (isNewDay) _done = 0;
            if (isNewDay || _dayEnd > midnight.AddDays(1)) _dayEnd = midnight.AddDays(1);
            if (now >= _seasonEnd) (_points, IsGolden, Seasons, _seasonEnd) = (0, false, Seasons + 1, midnight.AddDays(14));
            // The rewards that were left behind have been paid at the end of their day.
            if (isNewDay) Earn(_leftBehind);
            if (_seasonEnd > midnight.AddDays(14)) _seasonEnd = midnight.AddDays(14);
            Assert.Equal((_done, (float)_points, IsGolden), (Missions.Count(mission => mission.TaskState == TaskState.Completed), Season.SaveData.CurrentProgress.Value, Season.Lines[1].IsActive.Value));
            Assert.InRange((_seasonEnd - now - RegularBattlePass.Instance.RegularExt!.Timer.Value).TotalSeconds, -2, 2);
        }

        /// <param name="isCollected">Which of them are collected, by their places.</param>
        public void DoMissions(Func<int, bool> isCollected)
        {
            foreach (var (place, mission) in Missions.Index())
            {
                mission.SetProgress(int.MaxValue);
                while (isCollected(place) && mission.TaskState == TaskState.ReadyToCollect)
                {
                    Earn(mission.RewardEntity.Value);
                    mission.TryCollect(ResourceChangeInfo.EmptyCollect);
                    if (mission.TaskState == TaskState.Completed) _done++;
                }
            }
            _leftBehind = Missions.SelectMany(static mission => mission.UncollectedRewards).Sum(static reward => reward.Value);
        }

        /// <summary>Every forty beyond the last step bring three gems.</summary>
        private void Earn(double points)
        {
            var before = CountMore();
            _points += points;
            Gems += 3 * (CountMore() - before);

            double CountMore() => Math.Floor(Math.Max(0, _points - Season.MaxValue) / 40);
        }

        /// <summary>Takes each gift twice: the second time brings nothing.</summary>
        public void TakeGifts()
        {
            for (var line = 0; line < 2; line++)
                foreach (var step in Season.Lines[line].Elements)
                    foreach (var gift in step.Rewards)
                    {
                        Assert.Equal(IsGolden | line == 0 && _points >= step.ProgressForOpen, gift.State.Value != LineElementState.None);
                        if (gift.State.Value != LineElementState.ReadyCollect) continue;
                        Assert.True(_taken.Add((Seasons, line, step.Index)));
                        if (gift.Reward.Reward == MoneyGame.Reward("Gems")) Gems += gift.Reward.Value;
                        gift.Collect(MoneyGame.Change);
                        gift.Collect(MoneyGame.Change);
                    }
        }
    }
}
