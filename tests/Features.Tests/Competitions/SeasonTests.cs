using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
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
    public void TheHandLeadsToTheFirstGiftAndLeavesTheMissionsToBeRead()
    {
        using var journey = new Journey();
        Doors.Open("Missions");
        journey.Learn("FirstSeason", levelIndex: 3, steps: 2);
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
        Assert.True(mission.TryCollect("test"));
        Assert.False(mission.TryCollect("test"));
        Assert.Equal((TaskState.Progress, second, 2, (float)points), (mission.TaskState, mission.Target, mission.CurrentProgress, Season.SaveData.CurrentProgress.Value));
        mission.SetProgress(int.MaxValue);
        Assert.True(mission.TryCollect("test"));
        Assert.Equal((TaskState.Completed, false), (mission.TaskState, mission.TryCollect("test")));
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
        // Where nothing else is possible either, the day has fewer.
        Forbid([.. kinds.Select(static kind => kind.Id).Except(["penny", "truffle"])]);
        game.Pass(TimeSpan.FromDays(1));
        Assert.Equal(["truffle", "penny"], Missions.Select(static mission => mission.Config.Id));

        void Forbid(params string[] names)
        {
            foreach (var kind in kinds)
                if (names.Contains(kind.Id)) kind.Conditions.Add(new OrCondition().With("isRevert", true));
        }
    }

    /// <summary>Also when the day has changed while the game was closed, and no level is there yet when it starts.</summary>
    [Fact]
    public void NobodyIsAskedToBuyWhereEverythingIsBought()
    {
        using (var game = new StartedGame(disk: _disk))
        {
            foreach (var station in LevelsManager.Instance.GetCurrentLevel<Level>()!.StationsController.Stations)
                while (!station.IsMax.Value) station.Upgrade(default);
            game.Host.Host.Application.Quit();
        }
        // On a Monday, which is a day for upgrades.
        using var next = new StartedGame(disk: _disk.Restart(), later: TimeSpan.FromDays(7));
        next.Host.Step(20);
        Assert.Equal(4, Missions.Count);
        Assert.DoesNotContain("upgrades", Missions.Select(static mission => mission.Config.Id));
    }

    /// <summary>However impatiently it is taken, and also while it still flies to its counter.</summary>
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
        ScreensManager.Instance.ShowPopup<BattlePassPopup>();
        game.Host.Step(10);
        foreach (var mission in Missions) mission.SetProgress(int.MaxValue);
        game.Host.Step(15);
        var expected = Points();
        var hand = new Hand(game.Host, bringsEvents: false);
        var place = Hand.MiddleOf(ScreensManager.Instance.GetScreen<BattlePassPopup>()!.Object.GetBelow<MissionsUiElement>()[0].CollectButton.Object);
        for (var i = 0; i < 4; i++) hand.Click(place);
        game.Host.Step(framesUntilAway);
        game = game.Pass(TimeSpan.FromSeconds(20), restarts);
        game.Host.Step(30);
        var (points, ready) = (Points(), Season.SaveData.CurrentProgress.Value);
        game.Dispose();
        Assert.Equal((expected, true), (points, ready > 0));

        static double Points() => Season.SaveData.CurrentProgress.Value + Missions.SelectMany(static mission => mission.UncollectedRewards).Sum(static reward => reward.Value);
    }

    /// <summary>Once. Whoever has been given it and misses the last step again begins the next season.</summary>
    [Theory, InlineData(479, false), InlineData(480, true), InlineData(560, false)]
    public void WhoNearlyReachedTheLastStepHasADayMore(float clovers, bool isLonger)
    {
        using var game = Open();
        var season = Season;
        season.SaveData.CurrentProgress.Value = clovers;
        game.Pass(RegularBattlePass.Instance.Timer.Value);
        Assert.Equal((isLonger, isLonger), (season == Season, RegularBattlePass.Instance.Timer.Value <= TimeSpan.FromDays(1)));
        game.Pass(TimeSpan.FromDays(1));
        Assert.NotSame(season, Season);
    }

    /// <summary>Two visits a day with some days away; on the twentieth the clock is set back by three.</summary>
    [Theory, InlineData(-8), InlineData(13)]
    public void ThirtyDaysPayEveryGiftOnceAndLoseNothing(double zone)
    {
        var (gems, points, left, isGolden, done) = (0.0, 0.0, 0.0, false, 0);
        var (dayEnd, seasonEnd, seasons) = (DateTime.MinValue, DateTime.MinValue, 0);
        var taken = new HashSet<(int Season, int Line, int Step)>();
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

            var now = CommonDateManager.Instance.Now;
            var midnight = now.AddHours(zone).Date.AddHours(-zone);
            var isNewDay = now > dayEnd;
            if (isNewDay) done = 0;
            dayEnd = now > dayEnd || dayEnd > midnight.AddDays(1) ? midnight.AddDays(1) : dayEnd;
            if (now >= seasonEnd) (points, isGolden, seasons, seasonEnd) = (0, false, seasons + 1, midnight.AddDays(14));
            // What was left behind has been paid at the end of its day.
            if (isNewDay) points += left;
            if (seasonEnd > midnight.AddDays(14)) seasonEnd = midnight.AddDays(14);
            Assert.Equal((done, (float)points, isGolden), (Missions.Count(mission => mission.TaskState == TaskState.Completed), Season.SaveData.CurrentProgress.Value, Season.Lines[1].IsActive.Value));
            Assert.InRange((seasonEnd - now - RegularBattlePass.Instance.Timer.Value).TotalSeconds, -2, 2);

            for (var i = 0; i < Missions.Count; i++)
            {
                Missions[i].SetProgress(int.MaxValue);
                // Some are left behind.
                for (; (visit + i) % 3 > 0 && Missions[i].TaskState == TaskState.ReadyToCollect; done += Missions[i].TaskState == TaskState.Completed ? 1 : 0)
                {
                    points += Missions[i].RewardEntity.Value;
                    Missions[i].TryCollect("test");
                }
            }
            left = Missions.SelectMany(static mission => mission.UncollectedRewards).Sum(static reward => reward.Value);
            if (day % 14 == 9) Season.Lines[1].Enable();
            isGolden = Season.Lines[1].IsActive.Value;
            if (visit % 2 == 0) continue;
            Season.SwitchRefresh(RefreshProgressType.Visual | RefreshProgressType.Ratio, true);
            game.Wait(2);
            for (var line = 0; line < 2; line++)
                foreach (var step in Season.Lines[line].Elements)
                    foreach (var gift in step.Rewards)
                    {
                        Assert.Equal(isGolden | line == 0 && points >= step.ProgressForOpen, gift.State.Value != LineElementState.None);
                        if (gift.State.Value != LineElementState.ReadyCollect) continue;
                        Assert.True(taken.Add((seasons, line, step.Index)));
                        if (gift.Reward.Reward == MoneyGame.Reward("Gems")) gems += gift.Reward.Value;
                        gift.Collect(MoneyGame.Change);
                        gift.Collect(MoneyGame.Change);
                    }
            Assert.Equal(gems, PremiumMoneyHandler.Instance.Balance);
        }
        game!.Dispose();
        Assert.Equal((3, true), (seasons, taken.Count > 40));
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
}
