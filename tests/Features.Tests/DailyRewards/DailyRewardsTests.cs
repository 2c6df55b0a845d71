using Farmstead.Cards;
using Farmstead.DailyRewards;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.DailyRewards;

/// <summary>The calendar as the player uses it: by coming, pressing and leaving.</summary>
[Collection(RunningGame.Name)]
public sealed class DailyRewardsTests
{
    private MemoryDisk _disk = new();

    private static DailyRewardsManager Manager => DailyRewardsManager.Instance;

    private static double Gems => PremiumMoneyHandler.Instance.Balance;

    private static DailyRewardPopup Calendar => ScreensManager.Instance.GetScreen<DailyRewardPopup>()!;

    private static ChestTovraRewardPopup ChestPopup => ScreensManager.Instance.GetScreen<ChestTovraRewardPopup>()!;

    /// <summary>
    /// Each visit is a start of the game, at 8 and at 20 o'clock. The player stays away for three days, sets the clock back, and
    /// flies around half the world; meanwhile summer time begins.
    /// </summary>
    [Fact]
    public void AMonthOfVisitsBringsEachGiftOnce()
    {
        List<string> month = [];
        double gems = 0;
        foreach (var day in (ReadOnlySpan<int>)[.. Enumerable.Range(1, 9), .. Enumerable.Range(13, 8), 18, 20, .. Enumerable.Range(22, 9)])
        {
            var zone = day < 7 ? -8 : day < 16 ? -7 : 13;
            var taken = $"{day}:";
            foreach (var hour in (ReadOnlySpan<int>)[8, 20])
            {
                // The calendar of a first game stands at 10 o'clock universal time.
                using var game = new StartedGame(disk: _disk = _disk.Restart(), later: new TimeSpan(day, hour - 10 - zone, 0, 0), zone: zone);
                Assert.Equal(gems, Gems);
                taken += TakeEverything(game) + (hour == 8 ? "/" : "");
                gems = Gems;
                game.Host.Host.Application.Quit();
            }
            month.Add(taken);
        }
        // After the last gift the next day begins a new week.
        Assert.Equal(
            "1:1/ 2:2/ 3:3+/ 4:4/ 5:5+/ 6:6/ 7:7+/ 8:1/ 9:2/ 13:3+/ 14:4/ 15:5+/ 16:6/ 17:7+/ 18:1/ 19:2/ 20:3+/ 18:/ 20:/ 22:4/ 23:5+/ 24:6/ 25:7+/ 26:1/ 27:2/ 28:3+/ 29:4/ 30:5+/",
            string.Join(' ', month));
        Assert.Equal(335, gems);
    }

    /// <summary>The gifts of days to come change with the player, those of past days do not.</summary>
    [Fact]
    public void TheWeekBringsTicketsOnceThereAreFestivals()
    {
        using (var game = new StartedGame(disk: _disk))
        {
            Assert.Equal(0, CountTickets());
            Manager.MainController.Entities[1].SetState(DailyRewardState.ReadyToCollect);
            FeatureDoorsManager.Instance.Open(Content.Load<FeatureDoor>("Levels/Doors/Festivals")!);
            game.Host.Host.Application.Quit();
        }
        using var later = new StartedGame(disk: _disk.Restart());
        Assert.Equal(2, CountTickets());

        static int CountTickets() => Manager.MainController.Entities.SkipLast(1).Count(static day => day.Rewards.Rewards.Any(static reward => reward.Reward is FestivalTicketReward));
    }

    /// <summary>Today's gift was taken where today began earlier: midnight brings none.</summary>
    [Fact]
    public void WhoHasTravelledWestReadsWhenTheNextDayReallyComes()
    {
        using var game = new StartedGame();
        Manager.SaveData.LastEntryDay = Manager.Today.AddDays(1);
        Manager.ShowPopup();
        game.Host.Step(5);
        Assert.Matches(@"1d\s1[34]h", Calendar.Object.Find("left")!.GetBelow<TextUniversal>().Single().Text);
    }

    /// <summary>Whoever leaves at an odd moment finds the rest the next time, and nothing twice.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void NothingIsLostOrGivenTwiceWhenTheGameEnds(int steps)
    {
        using (var game = new StartedGame(disk: _disk))
        {
            // Only the last chest is left, and today's gems.
            foreach (var chest in Manager.BarController.Entities.SkipLast(1)) chest.Complete();
            Manager.SaveData.BarCounter.Value = Manager.BarController.MaxTarget;
            Manager.ShowPopup();
            game.Host.Step(5);
            foreach (var step in new Action[] { () => game.Hand.Click(Calendar.ReadyElement!.Object), () => game.Hand.Click(FindChest()!), () => game.Hand.Click(ChestPopup.Object.Find("open")!) }.Take(steps))
            {
                step();
                game.Host.Step(10);
            }
            game.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: _disk.Restart());
        TakeEverything(next);
        // The day that was collected before the last chest counts for the next ones.
        Assert.Equal((30, 1), (Gems, Manager.SaveData.BarCounter.Value));
        Assert.All(Manager.BarController.Entities, static chest => Assert.Equal(DailyRewardState.Locked, chest.State.Value));
    }

    /// <summary>A new version brings one more day to a player who has taken all of them, or all but the last.</summary>
    [Theory]
    [InlineData(6, "1")]
    [InlineData(5, "6", "7", "1")]
    public void NoGiftComesTwiceWhenANewVersionAddsADay(int daysTaken, params string[] next)
    {
        using (var game = new StartedGame(disk: _disk))
        {
            Manager.SaveData.RewardInfos.RemoveAt(6);
            foreach (var day in Manager.SaveData.RewardInfos.Take(daysTaken)) day.State = DailyRewardState.Completed;
            game.Host.Host.Application.Quit();
        }
        for (var day = 0; day < next.Length; day++)
        {
            var taken = next[day];
            using var game = new StartedGame(disk: _disk = _disk.Restart(), later: TimeSpan.FromDays(day + 1));
            Assert.Equal(taken, TakeEverything(game).TrimEnd('+'));
            game.Host.Host.Application.Quit();
        }
    }

    [Fact]
    public void AChestThatANewVersionTakesAwayDoesNotKeepTheNextOnesBack()
    {
        using (var game = new StartedGame(disk: _disk))
        {
            foreach (var chest in Manager.SaveData.BarInfos) chest.State = DailyRewardState.Completed;
            Manager.SaveData.BarInfos.Add(new RewardSaveInfo { Index = Manager.SaveData.BarInfos.Count, State = DailyRewardState.Locked });
            game.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: _disk.Restart());
        Assert.All(Manager.BarController.Entities, static chest => Assert.Equal(DailyRewardState.Locked, chest.State.Value));
    }

    [Fact]
    public void TheHandLeadsToTheFirstDayAndTheNextOneComesAtMidnight()
    {
        using var player = new Player();
        Doors.Open("Calendar");
        player.Learn("FirstDay", place: "meadow3", steps: 2);
        Assert.Equal((15, null, false, false), (Gems, Newcomer.Hint, Calendar.IsActive, Manager.HasNotificator.Value));

        Manager.ShowPopup();
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(14));
        player.Step(2);
        Assert.Equal(1, Calendar.ReadyElement?.Entity.Index);
    }

    /// <summary>The large leaf falls when its gift was taken; a narrow window shows all days alike.</summary>
    [Fact]
    public void ThePlayerFindsTheNextDayBesideTheWeekInAWideWindow()
    {
        using var game = new StartedGame();
        game.Host.Host.Screen.Fit(new Vector2(1280, 720));
        Manager.ShowPopup();
        game.Host.Step(5);
        var leaf = Calendar.Object.GetBelow<CalendarLeaf>().Single();
        Assert.Equal(leaf.Front, Calendar.ReadyElement);
        game.Press(Calendar.Object.Find("collect")!, 4);
        Assert.Equal((15, 1), (Gems, leaf.Front!.Entity.Index));
        game.Host.Host.Screen.Fit(new Vector2(540, 960));
        game.Host.Step(5);
        Assert.Null(leaf.Front);
        Assert.All(Calendar.UIElements, static day => Assert.True(day.Object.Find("page")!.Active));
    }

    /// <summary>The touch that ends a bubble reaches what it was meant for; on the same chest it ends nothing.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(0)]
    public void OneTouchTellsWhatLiesInTheNextChest(int next)
    {
        using var game = new StartedGame();
        Manager.ShowPopup();
        game.Host.Step(5);
        var chests = Calendar.Object.GetBelow<DailyRewardBarUiElement>();
        foreach (var chest in new[] { chests[0], chests[next] })
        {
            game.Press(chest.Object.Find("ask")!, 0.1);
        }
        var told = Assert.Single(ScreensManager.Instance.Object.GetBelow<InfoUiBubble>()).Object.GetBelow<RewardView>();
        Assert.Equal(chests[next].InfoUiRewards.Select(static entry => entry.Reward), told.Select(static view => view.Reward));
    }

    [Fact]
    public void NoWeekBringsCardsBeforeThereIsABarn()
    {
        using var game = new StartedGame();
        Assert.False(FindPacksInWeeks());
        Doors.Open("Barn");
        Assert.True(FindPacksInWeeks());
    }

    private static bool FindPacksInWeeks()
    {
        for (var week = 0; week < 30; week++)
        {
            Manager.ClearMainData();
            var days = Manager.SaveData.RewardInfos.SelectMany(static day => Manager.Config.RewardInfos[day.Index].RewardsList[day.RewardIndex].Rewards);
            if (days.Any(static entry => entry.Reward is CardPackReward)) return true;
        }
        return false;
    }

    private static SceneObject? FindChest() => Calendar.Object.GetBelow<DailyRewardBarUiElement>()
        .Find(static chest => chest.Entity.State.Value == DailyRewardState.ReadyToCollect)?.CompleteButton.Object;

    /// <summary>The days by their numbers, and a plus for each chest.</summary>
    private static string TakeEverything(StartedGame game)
    {
        var taken = "";
        Manager.ShowPopup();
        game.Host.Step(5);
        while (Calendar.ReadyElement is { } day)
        {
            taken += day.Entity.Index + 1;
            game.Press(day.Object, 0.2);
        }
        while (FindChest() is { } chest)
        {
            taken += "+";
            game.Press(chest, 1);
            game.Hand.Click(ChestPopup.Object.Find("open")!);
            ChestPopup.ClosePopup();
            game.Host.Step(5);
        }
        return taken;
    }
}
