/*
 * Checks the goals of a level: their order, progress, gifts, help and saving. Some tests travel
 * through the game's levels with TravelOn and gather mistakes in a list, so that one run reports
 * them together. Others open a cafe whose goals are replaced by a short list, set money or
 * progress, wait, and read which goal is current. Tests about saving start a second game from the
 * first one's disk, or create the main level again.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Game.Tests.Cafe;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

/// <summary>The goals of a level, as players and features meet them.</summary>
[Collection(RunningGame.Name)]
public sealed class QuestTests
{
    /// <summary>
    /// Looked up at each use, because travelling and CreateMainLevel put another level in place.
    /// Goals and Current go through it and follow along, while a goal kept in a local variable
    /// stays with its old level.
    /// </summary>
    private static Level Level => Player.Level;

    private static LevelQuestsController Goals => Level.QuestsController;

    /// <summary>
    /// Null once no goal is left. A test that expects this end has to read Goals.CurrentQuest.Value
    /// itself.
    /// </summary>
    private static LevelQuestEntity Current => Goals.CurrentQuest.Value!;

    /// <summary>Otherwise a goal that nobody can pay yet holds up all others.</summary>
    [Fact]
    public void AChestFromAGoalOpensOnlyAfterTheGiftsOfOtherGoals()
    {
        using var player = Player.At("shore4moon");
        player.Step(3);
        // The list is fixed here, because collecting changes the states that the filter looks at.
        var others = Goals.Quests.Where(static goal => goal.State.Value == LevelQuestState.ReadyToCollect).ToList();
        Assert.NotEmpty(others);
        var goal = Goals.Quests.First(static goal => goal.Rewards.FirstReward?.Reward is LocalChestReward);
        goal.Reach();
        player.Press(Vector2.Zero, 0);
        // This call collects the chest's own goal. Gifts of other goals are still waiting, so the
        // chest must hold back.
        Assert.False(IsOpening(goal));
        // It opens with the last one.
        Assert.Equal(others.Count - 1, others.FindIndex(IsOpening));

        // Asking has an effect: it collects the goal first and then looks for the chest. FindIndex
        // thus collects the others one by one and stops at the first after which the chest shows;
        // with three others that has to be index 2.
        bool IsOpening(LevelQuestEntity taken)
        {
            taken.Collect(default);
            player.Step(1);
            return ChestsHandler.Instance.IsChestShowing;
        }
    }

    /// <summary>Whoever has left the other gifts for later may be reading something, or be on the way to the next place.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AChestFromAGoalOpensOnlyWhenNothingElseIsShown(bool travels)
    {
        using var player = Player.At("shore4moon");
        player.Step(3);
        // Makes sure that another gift is waiting, which the test then leaves uncollected. What
        // holds the chest back below is the open window or the journey.
        Assert.Equal(LevelQuestState.ReadyToCollect, Current.State.Value);
        var goal = Goals.Quests.First(static goal => goal.Rewards.FirstReward?.Reward is LocalChestReward);
        goal.Reach();
        player.Press(Vector2.Zero, 0);
        goal.Collect(default);
        if (travels)
        {
            LocationTransferManager.OpenWindow();
            // The travel window closes itself when the transfer begins, so in this case it is the
            // journey and not a popup that keeps the chest away.
            LocationTransferManager.Instance.TransferStart(Player.Popup<TransferToLevelPopup>().ClosePopup);
        }
        else player.Press("GameScreen", "upgrades");
        player.Step(10);
        Assert.False(ChestsHandler.Instance.IsChestShowing);
        // Nothing is collected in between. Closing the windows alone has to bring the chest out.
        ScreensManager.Instance.CloseAllPopups();
        player.Step(5);
        Assert.True(ChestsHandler.Instance.IsChestShowing);
    }

    [Fact]
    public void GoalsAskForTheCheaperThingFirst()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            // Both marks begin at 0 in each level, since prices are only compared within one.
            var (dearest, dearestStall) = (0.0, 0.0);
            var known = new HashSet<StationConfig>();
            foreach (var goal in Goals.Infos)
            {
                // Whatever a goal wants of a stall, the stall must be built for it.
                if (goal.QuestConfig.Impl is StationQuestImpl about && known.Add(about.Station))
                {
                    var stall = Level.StationsController.GetStation(about.Station)!.BuildPrice;
                    // A stall is checked when a goal first mentions it, and its price may not be
                    // below that of a stall needed earlier. Equal prices are fine.
                    if (stall < dearestStall) mistakes.Add($"{Level.Name}: {goal.Id} needs a stall for {stall} after one for {dearestStall}.");
                    dearestStall = Math.Max(dearestStall, stall);
                }
                var price = PriceOf(goal);
                // Goals without a price are passed over, and the order may be a little loose:
                // after something for 100, a goal for 50 is accepted, while one for 40 is
                // reported.
                if (price > 0 && price * 2 < dearest) mistakes.Add($"{Level.Name}: {goal.Id} for {price} comes after something for {dearest}.");
                dearest = Math.Max(dearest, price);
            }
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    [Fact]
    public void NoGoalAsksForLessThanBeforeOrReadsLikeTheOneBefore()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            // Goals are compared by kind and by what they are about, so raising the milk stall and
            // raising the egg stall have separate counts.
            var asked = new Dictionary<(Type, string), double>();
            var title = "";
            foreach (var goal in Goals.Quests)
            {
                var kind = (goal.ImplType, goal.Config.Impl.Key);
                // The target has to rise: 5 followed by 5 is reported, 5 followed by 10 is not.
                if (goal.TargetValue <= asked.GetValueOrDefault(kind)) mistakes.Add($"{Level.Name}: {goal.QuestInfo.Id} asks for {goal.TargetValue} after {asked[kind]}.");
                asked[kind] = goal.TargetValue;
                var before = title;
                // The title is put together as the player reads it, with the name filled in, and
                // compared only with the goal directly before.
                title = Texts.Format(goal.Config.Name, Texts.Get(goal.NameValue));
                if (title == before) mistakes.Add($"{Level.Name}: \"{title}\" follows itself.");
            }
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    /// <summary>Whoever looks for waiters among the upgrades finds some, and not only others who count as well.</summary>
    [Fact]
    public void WhereAGoalAsksForWaitersTheyAreForHire()
    {
        using var player = Player.At("meadow1");
        // A goal for waiters can be met by others who count too, so the test looks for an upgrade
        // with the id "waiter" and does not ask whether the goal can be reached.
        var waiters = Content.Load<LevelQuestConfig>("Quests/Farm/Waiters");
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
            if (Goals.Infos.Any(goal => goal.QuestConfig == waiters) && !Level.BoostersController.BoosterInfos.Any(static upgrade => upgrade.AnalyticsId == "waiter"))
                mistakes.Add(Level.Name);
        Assert.Empty(mistakes);
    }

    [Fact]
    public void GoalsHearOfWhatTheyAskForAndFollowEachOther()
    {
        // Two goals have gifts and two have none, and milk appears twice. That shows how one
        // report reaches several goals, and how goals without a gift end by themselves.
        using var cafe = new OpenCafe(stations: 0, levelChanges: """
            "level.questsController.infos": [
              { "id": "milk_5", "questConfig": "@Stations/Milk/RaiseGoal", "target": 5, "reward": "@Economy/Rewards/Gems", "rewardAmount": 2 },
              { "id": "eggs_3", "questConfig": "@Stations/Eggs/RaiseGoal", "target": 3, "reward": "@Economy/Rewards/Gems", "rewardAmount": 5 },
              { "id": "serve_4", "questConfig": "@Quests/Farm/Serve", "target": 4 },
              { "id": "milk_9", "questConfig": "@Stations/Milk/RaiseGoal", "target": 9 } ]
            """);
        var (milk, eggs, serve, later) = (Goals.Quests[0], Goals.Quests[1], Goals.Quests[2], Goals.Quests[3]);
        // Both milk goals hear of the 3. The later 2 does not take anything back, and buying a
        // stall is another kind that no goal here asks for.
        Goals.SetProgress<StationReachLevelQuestImpl>(3, "milk");
        Goals.SetProgress<StationReachLevelQuestImpl>(2, "milk");
        Goals.SetProgress<StationBuyQuestImpl>(4, "milk");
        // Guests served before this goal's turn are not credited: it stays at 0 below, while the
        // level reached by a stall counts for goals further down the list as well.
        Goals.AddProgress<ServeCustomersQuestImpl>(2);
        Assert.Equal((3, 0, 0, 3), (milk.RealProgress.Value, eggs.RealProgress.Value, serve.RealProgress.Value, later.RealProgress.Value));

        // Progress without a key counts for all goals. One is reached before its turn, and none gets more than it asks for.
        Goals.SetProgress<StationReachLevelQuestImpl>(double.MaxValue);
        Assert.Equal((5, 3, 9), (milk.RealProgress.Value, eggs.RealProgress.Value, later.RealProgress.Value));
        Assert.Equal((milk, LevelQuestState.ReadyToCollect, "0/4"), (Current, milk.State.Value, Goals.AnalyticsData));

        // Each press pays what it shows. Nobody is asked for what is done and brings nothing.
        milk.Collect(default);
        // The first gift is 2 gems, and eggs moves up although it was reached long before.
        Assert.Equal((2, eggs), (PremiumMoneyHandler.Instance.Balance, Current));
        eggs.Collect(default);
        // The balance is 2 + 5 = 7. The last milk goal is complete and has no gift, so it counts
        // as done without a press. That makes 3 of 4, with serve remaining.
        Assert.Equal((7, serve, "3/4"), (PremiumMoneyHandler.Instance.Balance, Current, Goals.AnalyticsData));
        // Without a gift there is nothing to collect, so the goal ends at once and no current one
        // is left.
        Goals.AddProgress<ServeCustomersQuestImpl>(4);
        Assert.Equal((null, "4/4"), (Goals.CurrentQuest.Value, Goals.AnalyticsData));
    }

    /// <summary>Nobody can pay the goal, or each of its steps is cheap but there are too many.</summary>
    [Theory]
    [InlineData("Corn/BuildGoal", 1, 0)]
    [InlineData("Milk/RaiseGoal", 80, 1000)]
    public void AGoalThatIsOutOfReachLetsANearerOneGoFirst(string goal, int target, double money)
    {
        // Two dollar signs mean that only double braces are filled in, and the single ones stay as
        // JSON.
        using var cafe = new OpenCafe(stations: 1, levelChanges: $$"""
            "level.questsController.infos": [
              { "id": "milk", "questConfig": "@Stations/Milk/RaiseGoal", "target": 3 },
              { "id": "far", "questConfig": "@Stations/{{goal}}", "target": {{target}} },
              { "id": "serve", "questConfig": "@Quests/Farm/Serve", "target": 4 },
              { "id": "last", "questConfig": "@Quests/Farm/Cat" } ]
            """);
        var (far, serve) = (Goals.Quests[1], Goals.Quests[2]);
        LevelCurrencyHandler.Instance.SetResource(money, ResourceChangeInfo.EmptyCollect);
        // The first goal has no gift, so reaching it moves on immediately, and the choice between
        // the far goal and the near one is made here.
        Goals.SetProgress<StationReachLevelQuestImpl>(3, "milk");
        Assert.Equal(serve, Current);
        // Once the nearer goal is done, the far one has its turn even though it still cannot be
        // paid. The last goal does not go before it.
        Goals.AddProgress<ServeCustomersQuestImpl>(4);
        Assert.Equal(far, Current);
    }

    [Fact]
    public void NobodyIsAskedForAStallWithWhichTheFarmWouldEarnLess()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "eggs", "questConfig": "@Stations/Eggs/BuildGoal" },
              { "id": "finish", "questConfig": "@Quests/Farm/Finish", "target": 2 },
              { "id": "last", "questConfig": "@Quests/Farm/MoveOn" } ]
            """);
        // Money must not be the reason for passing the stall over, so there is plenty from the
        // beginning, and eggs is asked for first.
        LevelCurrencyHandler.Instance.SetResource(1e9, ResourceChangeInfo.EmptyCollect);
        cafe.Wait(2);
        Assert.Equal("eggs", Current.QuestInfo.Id);
        while (!cafe.Stations[0].IsMax.Value) cafe.Stations[0].Upgrade(default);
        // The first stall now earns at its highest level. The goal for a new egg stall can still
        // be paid, and gives way all the same.
        cafe.Wait(2);
        Assert.Equal("finish", Current.QuestInfo.Id);
    }

    [Fact]
    public void AGoalOfAMissingStallWaitsAndThenAsksForTheStall()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "milk", "questConfig": "@Stations/Milk/RaiseGoal", "target": 3 },
              { "id": "eggs", "questConfig": "@Stations/Eggs/SellGoal", "target": 20 },
              { "id": "serve", "questConfig": "@Quests/Farm/Serve", "target": 4 },
              { "id": "last", "questConfig": "@Quests/Farm/Cat" } ]
            """);
        // The farm could pay for the missing stall, which shows that the goal waits because the
        // stall is missing and not because of its price.
        LevelCurrencyHandler.Instance.SetResource(1e9, ResourceChangeInfo.EmptyCollect);
        Goals.SetProgress<StationReachLevelQuestImpl>(3, "milk");
        Assert.Equal(Goals.Quests[2], Current);
        Goals.AddProgress<ServeCustomersQuestImpl>(4);
        cafe.Wait(1);
        var title = LocalGameManager.Instance.CurrentScreen!.Object.GetBelow<LevelQuestUiProgression>().Single().Object.Find("title")!.Get<TextUniversal>()!;
        // With serve done, the goal has its turn before the last one, and its title names the
        // stall that has to come first.
        Assert.Equal((Goals.Quests[1], "Build first: Egg stall"), (Current, title.Text));
        Level.StationsController.GetStation("eggs")!.Upgrade(default);
        // There is no wait in between: the title has to change with the purchase itself.
        Assert.Equal("Sell 20 eggs", title.Text);
    }

    [Fact]
    public void AGoalThatIsReachedAsksForNoStallAnyMore()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [ { "id": "eggs", "questConfig": "@Stations/Eggs/IncomeGoal", "target": 1, "reward": "@Economy/Rewards/Gems" } ]
            """);
        var title = LocalGameManager.Instance.CurrentScreen!.Object.GetBelow<LevelQuestUiProgression>().Single().Object.Find("title")!.Get<TextUniversal>()!;
        Assert.Equal("Build first: Egg stall", title.Text);
        // Progress is reported although the egg stall was never built, so the goal is reached
        // while its stall is still missing.
        Goals.AddProgress<StationIncomeIncreaseQuestImpl>(1, "eggs");
        // The panel goes by AnimatedState, which needs time to follow the real state. After that
        // the title is the goal's own again.
        cafe.Wait(2);
        Assert.Equal((LevelQuestState.ReadyToCollect, "Egg stall: earn more"), (Current.AnimatedState.Value, title.Text));
    }

    [Fact]
    public void AGoalThatWasPutAsideComesForwardWhenItIsReached()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "first", "questConfig": "@Stations/Milk/RaiseGoal", "target": 3 },
              { "id": "milk", "questConfig": "@Stations/Milk/RaiseGoal", "target": 20, "reward": "@Economy/Rewards/Gems", "rewardAmount": 3 },
              { "id": "cat", "questConfig": "@Quests/Farm/Cat" },
              { "id": "last", "questConfig": "@Quests/Farm/MoveOn" } ]
            """);
        // The goal has to be payable first, so that it becomes current and can then be put aside.
        LevelCurrencyHandler.Instance.SetResource(1e12, ResourceChangeInfo.EmptyCollect);
        Goals.SetProgress<StationReachLevelQuestImpl>(3, "milk");
        Assert.Equal("milk", Current.QuestInfo.Id);
        for (var i = 0; i < 25; i++)
        {
            // The farm earns during each wait, so the balance is emptied again on every turn;
            // otherwise the goal would come within reach.
            LevelCurrencyHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
            cafe.Wait(1);
        }
        Assert.Equal("cat", Current.QuestInfo.Id);
        // The progress is set directly, as the balance is still next to nothing. The goal has a
        // gift, so it waits to be collected and has to come before the cat.
        Goals.SetProgress<StationReachLevelQuestImpl>(20, "milk");
        cafe.Wait(1);
        Assert.Equal("milk", Current.QuestInfo.Id);
    }

    /// <summary>The player has saved for minutes, and lacks what the level earns in the given time.</summary>
    [Theory]
    [InlineData(0.5, "corn")]
    [InlineData(1.5, "cat")]
    public void NobodyIsCalledAwayRightBeforeAGoalComesWithinReach(double minutes, string shown)
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "corn", "questConfig": "@Stations/Corn/BuildGoal" },
              { "id": "cat", "questConfig": "@Quests/Farm/Cat" },
              { "id": "last", "questConfig": "@Quests/Farm/MoveOn" } ]
            """);
        var price = Level.StationsController.GetStation("corn")!.BuildPrice;
        // The wait is long enough for a goal to be put aside, as the row with 1.5 minutes shows.
        // With half a minute lacking, the same wait must not do so.
        for (var i = 0; i < 245; i++)
        {
            // What is lacking is kept the same by setting it on each turn. If the farm earns 60 a
            // minute and the stall costs 500, the first row holds 470 and the second 410.
            LevelCurrencyHandler.Instance.SetResource(price - minutes * Level.OfflineIncomeInMinute, ResourceChangeInfo.EmptyCollect);
            cafe.Wait(1);
        }
        Assert.Equal(shown, Current.QuestInfo.Id);
    }

    /// <summary>A long goal stands in for one that nobody can pay, and only until then.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatWasPutAsideComesBackAsSoonAsItCanBePaid(bool restarts)
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "corn", "questConfig": "@Stations/Corn/BuildGoal" },
              { "id": "finish", "questConfig": "@Quests/Farm/Finish", "target": 2 },
              { "id": "last", "questConfig": "@Quests/Farm/MoveOn" } ]
            """);
        for (var i = 0; i < 310; i++)
        {
            // Held at 100 on each turn, so that what the farm earns meanwhile does not pay for the
            // corn stall.
            LevelCurrencyHandler.Instance.SetResource(100, ResourceChangeInfo.EmptyCollect);
            cafe.Wait(1);
        }
        Assert.Equal("finish", Current.QuestInfo.Id);
        if (restarts)
        {
            // The level is made anew from its save, so the goal that was put aside has to be known
            // there too. The wait gives the creation time to finish.
            LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon).Forget();
            cafe.Wait(3);
        }
        // Exactly the price is enough, and the goal has to return although the one standing in for
        // it is unfinished.
        LevelCurrencyHandler.Instance.SetResource(Level.StationsController.GetStation("corn")!.BuildPrice, ResourceChangeInfo.EmptyCollect);
        cafe.Wait(2);
        Assert.Equal("corn", Current.QuestInfo.Id);
    }

    /// <summary>Nobody can pay for either goal, and both are near.</summary>
    [Fact]
    public void WhatIsAskedForStaysAfterARestart()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "serve", "questConfig": "@Quests/Farm/Serve", "target": 1 },
              { "id": "milk", "questConfig": "@Stations/Milk/RaiseGoal", "target": 5 },
              { "id": "lights", "questConfig": "@Quests/Farm/Lights", "target": 4 },
              { "id": "last", "questConfig": "@Quests/Farm/MoveOn" } ]
            """);
        // This goal has no gift and ends at once, which makes milk the current one before the
        // restart.
        Goals.AddProgress<ServeCustomersQuestImpl>(1);
        Assert.Equal("milk", Current.QuestInfo.Id);
        LevelCurrencyHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
        var start = LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon);
        cafe.Wait(3);
        // The finished task shows that the level really was created again, so the answer does not
        // come from the old one.
        Assert.Equal((true, "milk"), (start.IsCompletedSuccessfully, Current.QuestInfo.Id));
    }

    [Fact]
    public void TheGiftOfAGoalThatAnUpdateTakesAwayComesWithANewOne()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "serve", "questConfig": "@Quests/Farm/Serve", "target": 1, "reward": "@Economy/Rewards/Gems", "rewardAmount": 2 },
              { "id": "milk", "questConfig": "@Stations/Milk/RaiseGoal", "target": 5, "reward": "@Economy/Rewards/Gems", "rewardAmount": 3 },
              { "id": "last", "questConfig": "@Quests/Farm/MoveOn" } ]
            """);
        // The save is changed to look like one from before an update: it does not know the goal
        // "milk", and holds an uncollected gift for an id that the level no longer has.
        var saved = Goals.SaveData.Quests;
        saved.Remove("milk");
        saved["gone"] = new LevelQuestsSaveInfo { State = LevelQuestState.ReadyToCollect };
        _ = LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon);
        cafe.Wait(3);
        // The waiting gift passes to the goal that is new to the save. The serve goal was known
        // already and keeps its progress.
        Assert.Equal([LevelQuestState.Progress, LevelQuestState.ReadyToCollect], Goals.Quests.Take(2).Select(static goal => goal.State.Value));
    }

    /// <summary>Two of four lanterns are lit, and more can be: nobody wants to look for a cat now.</summary>
    [Theory]
    [InlineData(2, 1, "lights")]
    [InlineData(2, 1000000, "cat")]
    [InlineData(0, 1, "cat")]
    public void WhatIsBegunStaysWhileItCanGoOn(int lights, int prices, string shown)
    {
        // The factor applies to both building and raising stalls. At a million, the 1000 coins
        // given below buy nothing, so what was begun cannot go on.
        using var cafe = new OpenCafe(stations: 1, levelChanges: $$"""
            "level.setup.stationsPriceCf": {{prices}}, "level.setup.stationsBuildPriceCf": {{prices}},
            "level.questsController.infos": [
              { "id": "lights", "questConfig": "@Quests/Farm/Lights", "target": 4 },
              { "id": "cat", "questConfig": "@Quests/Farm/Cat" },
              { "id": "last", "questConfig": "@Quests/Farm/MoveOn" } ]
            """);
        Goals.SetProgress<LightsQuestImpl>(lights);
        // The wait is long enough to give up a goal that was not begun, as the row with 0 lights
        // shows. In the first row the same time must not move the player on.
        for (var i = 0; i < 250; i++)
        {
            LevelCurrencyHandler.Instance.SetResource(1000, ResourceChangeInfo.EmptyCollect);
            cafe.Wait(1);
        }
        Assert.Equal(shown, Current.QuestInfo.Id);
    }

    [Fact]
    public void LuckIsTriedOnceAndPaysWhatIsShownSoManyTimes()
    {
        var disk = new MemoryDisk();
        double promised;
        using (var lucky = new StartedGame(disk: disk))
        {
            lucky.Host.Step(5);
            // The chance is only made certain in this game. If the next one still pays three
            // times, it knows so from the save and has not tried its luck again.
            ProfitService.Instance.QuestRewardChance.WriteValue("test", "test", 1);
            var read = Current.RewardAmount.Value;
            // The upgrades do two things: they reach the goal, and they raise the income on which
            // the gift depends.
            for (var i = 0; i < 10; i++) Level.StationsController.Stations[0].Upgrade(default);
            // What the player reads is a promise, and grows with what the level earns.
            promised = Current.RewardAmount.Value;
            Assert.True(promised > read);
            Assert.True(Current.IsXReward.Value);
            lucky.Host.Host.Application.Quit();
        }
        using var game = new StartedGame(disk: disk.Restart());
        game.Host.Step(5);
        var shown = Current.RewardAmount.Value;
        // The number shown after the restart has to be the one promised before it.
        Assert.Equal((LevelQuestState.ReadyToCollect, promised), (Current.AnimatedState.Value, shown));
        game.Press(LocalGameManager.Instance.CurrentScreen!.Object.GetBelow<LevelQuestUiProgression>().Single().ActionButton.Object, 0.1);
        // The panel shows the simple amount, and luck multiplies it when it is paid: a gift shown
        // as 10 brings 30. The flying number below has to name the full sum.
        Assert.Equal(3 * shown, Player.Purse.Balance);
        var told = ScreensManager.Instance.Object.GetBelow<AnimatedNumberInfoUiElement>().Single().Text.Text;
        Assert.Equal("+" + MoneyGame.Reward("Coins").TextForValue(3 * shown), told);
    }

    /// <summary>
    /// Nobody gets more by letting a gift lie while the farm grows, and nobody finds it worthless after a night. For a stall that was
    /// built late it is held back, and stays so.
    /// </summary>
    [Theory]
    [InlineData("@Quests/Farm/Serve")]
    [InlineData("@Stations/Eggs/BuildGoal")]
    public void AGiftThatWaitsGrowsOnlyOverNight(string goal)
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: $$"""
            "level.questsController.infos": [
              { "id": "reached", "questConfig": "{{goal}}", "reward": "@Economy/Rewards/LevelCurrency" },
              { "id": "next", "questConfig": "@Quests/Farm/Serve", "target": 99, "reward": "@Economy/Rewards/LevelCurrency" } ]
            """);
        var (milk, eggs, gift) = (Level.StationsController.GetStation("milk")!, Level.StationsController.GetStation("eggs")!, Current);
        while (!milk.IsMax.Value) milk.Upgrade(default);
        // One row has a goal to build a stall, whose gift is limited; the other has a goal to
        // serve guests, whose gift is not. The expectations below split on this.
        var isHeld = gift.Config.Impl is StationBuyQuestImpl;
        // The limit is three times the price of the stall: for one that costs 100, the gift stops
        // at 300 however much the farm earns.
        if (isHeld) Assert.Equal(3 * eggs.BuildPrice, gift.RewardAmount.Value);
        // The second goal is never reached here, so its amount keeps following the farm and serves
        // as the measure. It is kept as the live value, while promised is a number taken now.
        var (usual, promised) = (Goals.Quests[1].RewardAmount, gift.RewardAmount.Value);
        Assert.True(isHeld ? usual.Value > promised : usual.Value == promised);

        // Building the stall already reaches the goal in the held row. In the other one a guest
        // has to be served as well.
        eggs.Upgrade(default);
        if (!isHeld) Goals.AddProgress<ServeCustomersQuestImpl>(1);
        var (before, reached) = (usual.Value, gift.RewardAmount.Value);
        while (!eggs.IsMax.Value) eggs.Upgrade(default);
        // The farm has grown a lot, which the usual amount shows, but the gift of a reached goal
        // stays as it was.
        Assert.Equal(reached, gift.RewardAmount.Value);
        Assert.True(usual.Value > 2 * before);

        cafe.LeaveFor("08:00");
        // After the night the gift keeps its share of the usual amount, and never more than all of
        // it. If it was 30 when 60 was usual, and 200 is usual now, it becomes 100. One decimal
        // place is compared.
        Assert.Equal(Math.Min(reached / before, 1) * usual.Value, gift.RewardAmount.Value, 1);
        // Both are read before collecting, so that the difference in the balance can be held
        // against the amount that was shown.
        var (shown, purse) = (gift.FullRewardAmount, LevelCurrencyHandler.Instance.Balance);
        gift.Collect(default);
        Assert.Equal(shown, LevelCurrencyHandler.Instance.Balance - purse, 0.01);
    }

    /// <summary>A stall that was finished before says so while the others are still being set up.</summary>
    [Fact]
    public void OneFinishedStallIsNoMoreThanOneAfterAStart()
    {
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk))
        {
            game.Host.Step(5);
            // One stall is brought to its highest level, and the game is left, so that the next
            // start has to report it while loading.
            var first = Level.StationsController.Stations[0];
            while (!first.IsMax.Value) first.Upgrade(default);
            game.Host.Host.Application.Quit();
        }
        using var again = new StartedGame(disk: disk.Restart());
        again.Host.Step(5);
        // The goal counts stalls. A finished stall that is reported twice during the start would
        // give 2.
        Assert.Equal(1, Goals.Quests.Single(static goal => goal.Config.Impl is UpgradeStationsOnMaxQuestImpl).RealProgress.Value);
    }

    [Fact]
    public void APressHelpsUntilTheGoalIsReachedAndThenPays()
    {
        using var game = new StartedGame();
        game.Host.Step(15);
        var screen = LocalGameManager.Instance.CurrentScreen!.Object;
        var panel = screen.GetBelow<LevelQuestUiProgression>().Single();
        // Kept from the start, because Current moves on when the gift is collected, while the
        // checks below are still about this goal.
        var first = Current;

        var view = Level.CameraController!.Position;
        game.Press(panel.ActionButton.Object, 1);
        // The stall is seen already: nobody should have to scroll back.
        Assert.Equal(view, Level.CameraController.Position);
        Assert.Equal((first, LevelQuestState.ReadyToCollect), (panel.Quest, first.AnimatedState.Value));

        // Nothing is sold yet: first of all the parcel wants to be opened.
        var (pointer, parcel) = (panel.Object.Find("reminder")!.Find("hand")!, Level.Object.GetBelow<ContentBox>().Single());
        // The parcel has its own hint, so the hand on the goal panel must keep out of the way
        // until the parcel is open.
        Assert.Equal((true, false), (parcel.Object.Find("hint")!.ActiveInHierarchy, pointer.ActiveInHierarchy));
        parcel.ProcessInputClick();
        game.Host.Step(1);

        // The first upgrade is paid with it: whoever leaves it there for a while is shown where it is.
        Assert.Equal(0, pointer.Transform.LocalScale.X);
        // The hand only comes after a long pause, so its scale is 0 shortly after the parcel and 1
        // now.
        game.Host.Step(45);
        Assert.Equal(1, pointer.Transform.LocalScale.X);

        // Further presses were meant for the reward, too: nothing opens.
        for (var i = 0; i < 3; i++)
        {
            game.Press(screen.GetBelow<LevelQuestUiProgression>().Single().ActionButton.Object, 0.1);
        }
        game.Host.Step(10);
        // The balance is exactly one gift: the extra presses neither paid again nor bought
        // something, and no window opened.
        Assert.Equal((first.RewardAmount.Value, 0), (LevelCurrencyHandler.Instance.Balance, ScreensManager.Instance.ShowedPopupsCount));
        Assert.Equal(Goals.Quests[1], screen.GetBelow<LevelQuestUiProgression>().Single().Quest);
    }

    [Fact]
    public void EveryGoalAnswersAPress()
    {
        using var player = Player.At("meadow1");
        var silent = new List<string>();
        // Goals that share a config also share their help, so one of them per level is enough.
        // Those already reached are left out, as a press would collect and not help.
        foreach (var _ in player.TravelOn())
            foreach (var goal in Goals.Quests.Where(static goal => goal.State.Value < LevelQuestState.ReadyToCollect).DistinctBy(static goal => goal.Config))
            {
                // The market may just have been announced.
                TaskInfoPopup.FallSilent();
                var before = Look();
                // The help is called directly, so it is tried for goals that are not yet the
                // current one, too.
                goal.Config.Action.Interact(Level, goal);
                player.Step(1);
                // The two looks are compared part by part: the top window, the height of the
                // camera, the visible boxes and the animals with something to say. A goal is
                // silent only if none of these has changed.
                if (Look() == before) silent.Add($"{Level.Name}: {goal.QuestInfo.Id}");
                ScreensManager.Instance.CloseAllPopups();
                // A camera that still holds on to the last target would disturb the look taken for
                // the next goal.
                LocalGameManager.Instance.CurrentScreen!.StopFocus();
                player.Step(0.5);
            }
        Assert.True(silent.Count == 0, string.Join("\n", silent));

        // A toast may go in the same moment.
        static (object Window, float View, int Boxes, int Bubbles) Look() => (
            ScreensManager.Instance.AllVisualsIEnumeratorFromTop().First(static window => window is not ToastPopup), Level.CameraController!.Position.Y, Level.Object.GetBelow<ContentBox>().Count(static box => box.Object.ActiveInHierarchy),
            Level.AnimalsController.Animals.Count(static animal => animal.InfoController.CurrentInfo is not null));
    }

    /// <summary>
    /// Nothing may lie all the time over the place to which a mission leads. Given are the help for the mission, and the window
    /// that it opens.
    /// </summary>
    /// <summary>The help for a mission, and the window that it opens.</summary>
    [Theory]
    [InlineData(typeof(OpenUpgradesTaskAction), typeof(BoostersPopup))]
    [InlineData(typeof(ShowBoostersTaskAction), typeof(BoostersPopup))]
    [InlineData(typeof(ShowGoalsTaskAction), typeof(GoalsPopup))]
    [InlineData(typeof(DummyTaskAction), null)]
    public void AMissionLeadsToWhereItIsDone(Type help, Type? popup)
    {
        using var player = Player.At("meadow1");
        ((TaskAction)Activator.CreateInstance(help)!).Interact(new TaskConfig());
        player.Step(1);
        // SingleOrDefault gives null when no window is open, which is what the row without a
        // window expects. Two windows at once would throw.
        Assert.Equal(popup, ScreensManager.Instance.ShowedPopups.SingleOrDefault()?.GetType());
    }

    [Fact]
    public void WhoeverIsLookedForCanBeTapped()
    {
        using var player = Player.At("meadow4");
        var hidden = new List<string>();
        foreach (var _ in player.TravelOn())
            foreach (var goal in Goals.Quests.Where(static goal => goal.Config.Impl is FindAnimalQuestImpl))
            {
                // The goal may not have had its turn yet. It is set to progress by hand so that a
                // tap counts for it.
                goal.SetState(LevelQuestState.Progress, withAnimation: false);
                for (var tries = 0; tries < 40 && goal.RealProgress.Value == 0; tries++)
                {
                    // Looked up on each try, because the animals there and their places can change
                    // with every step. At least one must have the right name, as the remainder
                    // below cannot be taken of an empty list.
                    var animals = Level.AnimalsController.Animals.Where(animal => animal.AnalyticsName == goal.Config.Impl.Key).ToList();
                    // The tries go round: with three animals, tries 0, 1, 2 and 3 take the first,
                    // second, third and again the first. One that is hidden behind something does
                    // not use up all 40.
                    var animal = animals[tries % animals.Count];
                    // The tap goes a little above the animal's position, through the real input,
                    // so that whatever lies in front of it takes the tap instead.
                    player.Hand.Click(animal.Transform.Position + new Vector3(0, 0.4f, 0));
                    ScreensManager.Instance.CloseAllPopups();
                    player.Step(1);
                }
                if (goal.RealProgress.Value == 0) hidden.Add($"{Level.Name}: {goal.QuestInfo.Id}");
            }
        Assert.True(hidden.Count == 0, string.Join("\n", hidden));
    }

    [Fact]
    public void AGoalLeadsToTheBoxOfWhoeverWasHiredForIt()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "waiters", "questConfig": "@Quests/Farm/Waiters", "target": 1, "reward": "@Economy/Rewards/Gems" },
              { "id": "serve", "questConfig": "@Quests/Farm/Serve", "target": 400 },
              { "id": "last", "questConfig": "@Quests/Farm/Cat" } ]
            """);
        var panel = LocalGameManager.Instance.CurrentScreen!.Object.GetBelow<LevelQuestUiProgression>().Single();
        var title = panel.Object.GetBelow<TextUniversal>().First();
        // The usual title is kept, to be compared with the one that asks for the box and with the
        // one after it is opened.
        var name = title.Text;
        // The stall's own box would open those of the waiters.
        cafe.Wait(1);
        // Two are hired, though the goal asks for one. Both wait in their boxes, and the goal
        // stays in progress until a box is opened.
        cafe.Find<WaitersContainer>().CreateEmployee();
        cafe.Find<WaitersContainer>().CreateEmployee();
        Assert.NotEqual(name, title.Text);

        // While the player looks at other upgrades, nothing goes before what only waits for its box.
        ScreensManager.Instance.ShowPopup<BoostersPopup>();
        // Pretends that the goal has been waiting for a long time, which could otherwise let
        // another one go first.
        Goals.SaveData.Waited = 1000;
        cafe.Wait(2);
        Assert.Equal((LevelQuestState.Progress, "waiters"), (Current.State.Value, Current.QuestInfo.Id));
        ScreensManager.Instance.CloseAllPopups();
        cafe.Wait(0.5);

        cafe.Hand.Click(panel.ActionButton.Object);
        // One press lets out one waiter of the two, which is enough for the target of 1. The title
        // is the usual one again.
        Assert.Equal((LevelQuestState.ReadyToCollect, 1, name), (Current.State.Value, cafe.Find<WaitersContainer>().Count, title.Text));
        // A double press: the goal is reached, but not seen to be.
        cafe.Hand.Click(panel.ActionButton.Object);
        Assert.Equal(0, ScreensManager.Instance.ShowedPopupsCount);
    }

    [Fact]
    public void AGoalToSellBeginsWithTheFirstDeliveryAndTheLastOneLeadsOn()
    {
        using var cafe = new OpenCafe(stations: 0, levelChanges: """
            "level.questsController.infos": [
              { "id": "milk", "questConfig": "@Stations/Milk/SellGoal", "target": 1, "reward": "@Economy/Rewards/Gems" },
              { "id": "move_on", "questConfig": "@Quests/Farm/MoveOn", "target": 1 } ]
            """);
        var milk = Level.StationsController.GetStation(Current.Config.Impl.Key)!;
        milk.Upgrade(default);
        cafe.Wait(1);
        // The first press leads to the delivery, so the stall has its first entity and no upgrade
        // window opens.
        Press();
        Assert.Equal((1, false), (milk.EntitiesCount, ScreensManager.Instance.IsPopupShowed<LevelStationUpgradePopup>()));

        Goals.AddProgress<SellOrderQuestImpl>(1);
        cafe.Wait(2);
        // The goal is reached, so this press collects the gems. The wait after it lets the panel
        // change to the next goal, whose press opens the travel window.
        Press();
        cafe.Wait(2);
        Press();
        Assert.True(ScreensManager.Instance.IsPopupShowed<TransferToLevelPopup>());

        // The panel is looked up on each press, so it is the one on screen at that moment.
        void Press() => cafe.Hand.Click(LocalGameManager.Instance.CurrentScreen!.Object.GetBelow<LevelQuestUiProgression>().Single().ActionButton.Object);
    }

    /// <summary>Kinds that no level asks for at the moment.</summary>
    [Fact]
    public void GoalsCanAskForGemsForStepsAndForTheWholeLevel()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "level.questsController.infos": [
              { "id": "gems", "target": 3, "reward": "@Economy/Rewards/Gems", "questConfig": { "class": "LevelQuestConfig", "uiElementPrefab": "@Quests/Parts/Line",
                  "impl": { "class": "AddCurrencyQuestImpl", "reward": "@Economy/Rewards/Gems" }, "action": { "class": "OpenShopQuestAction", "openType": "Chest" } } },
              { "id": "steps", "target": 2, "reward": "@Economy/Rewards/Gems", "questConfig": { "class": "LevelQuestConfig", "uiElementPrefab": "@Quests/Parts/Line",
                  "impl": { "class": "StationUpgradeQuestImpl", "station": "@Stations/Milk/Config" } } },
              { "id": "level", "target": 0.01, "reward": "@Economy/Rewards/Gems", "questConfig": { "class": "LevelQuestConfig", "uiElementPrefab": "@Quests/Parts/Line",
                  "impl": "LevelProgressQuestImpl" } } ]
            """);
        Current.Config.Action.Interact(Level, Current);
        // Whether the shop opens depends on whether it may be shown at all, so the two are
        // compared and neither is expected for certain.
        Assert.Equal(ShopManager.Instance.CanShowShop, ScreensManager.Instance.IsPopupShowed<ShopScreen>());
        PremiumMoneyHandler.Instance.AddResource(3, ResourceChangeInfo.EmptyCollect);
        // Nine upgrades are more than the 2 steps asked for, and enough for a hundredth of the
        // level's progress. No gift is collected in between, so the three goals have to be ready
        // side by side.
        for (var i = 0; i < 9; i++) Level.StationsController.GetStation("milk")!.Upgrade(default);
        Assert.All(Goals.Quests, static quest => Assert.Equal(LevelQuestState.ReadyToCollect, quest.State.Value));
    }

    /// <summary>A goal that asks for more than its level has would end the way for good.</summary>
    [Fact]
    public void EveryLevelHasWhatItsGoalsAskFor()
    {
        using var game = new StartedGame();
        game.Host.Step(5);
        var provider = LevelsManager.Instance.MainProvider;
        foreach (var (place, location) in provider.Config.LocationInfos.Index())
            for (var level = 0; level < location.LevelInfos.Count; level++)
            {
                (provider.Save.CurrentLocationIndex, provider.Save.CurrentLocationLevelIndex) = (place, level);
                // Without this, the level would be made from the save of the one before and not
                // from the beginning.
                StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = null;
                var creation = LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon);
                game.Host.Step(20);
                Assert.True(creation.IsCompletedSuccessfully);
                // What is free comes first.
                Assert.Equal((Level.Name, 0), (Level.Name, Level.StationsController.GetStation(Goals.Quests[0].Config.Impl.Key)?.BuildPrice));
                // This has to come before everything is bought, since afterwards there is no
                // upgrade left to name as the next step.
                BuyWhatHelps();
                BuyEverything();
                // The level's name stands on both sides only so that a failure tells which level
                // it was.
                Assert.Equal((Level.Name, 1), (Level.Name, Level.Progress));
                // Some cooks come with the first guests of their stall.
                game.Host.Step(50);
                // The goal to move on is the end, as nothing in the level counts for it. Each turn
                // finishes one goal, and the next becomes current.
                while (Current.Config.Impl is not DummyQuestImpl)
                {
                    // Buying does not serve guests, feed animals or sell, so these counts are
                    // added by hand. Only the kind that the current goal asks for takes effect,
                    // and goals do not count beyond their target.
                    Goals.AddProgress<ServeCustomersQuestImpl>(1000);
                    Goals.AddProgress<TipsQuestImpl>(1000);
                    Goals.AddProgress<FeedAnimalsQuestImpl>(1000);
                    Goals.AddProgress<SellOrderQuestImpl>(1000);
                    Goals.AddProgress<ServeKindOfCustomersQuestImpl>(1000);
                    // Whoever is looked for is there, and can be tapped.
                    if (Current.Config.Impl is FindAnimalQuestImpl)
                        for (var i = 0; i < Current.QuestInfo.Target; i++)
                            Level.AnimalsController.Animals.First(static animal => animal.AnalyticsName == Current.Config.Impl.Key && animal.Object.ActiveInHierarchy).ProcessInputClick();
                    // A goal that is still not ready after this asks for more than the level can
                    // give, and the message names it.
                    Assert.True(Current.State.Value == LevelQuestState.ReadyToCollect, $"{Level.Name}: {Current.QuestInfo.Id}");
                    Current.Collect(default);
                }
            }
    }

    /// <summary>Buys what the game names as the next step to each goal.</summary>
    private static void BuyWhatHelps()
    {
        foreach (var goal in Goals.Quests)
        {
            var before = goal.RealProgress.Value;
            // Leaves out goals that are reached already and those for which the game names no
            // upgrade, such as serving guests.
            if (goal.State.Value != LevelQuestState.Progress || goal.Config.Impl.FindUpgrade(Level) is not { } upgrade) continue;
            Level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
            // Whoever is hired arrives in a box and only counts once it is opened, so this goes
            // before the progress is compared.
            foreach (var staff in Level.Employees) staff.BoxController.OpenAllBoxes();
            Assert.True(goal.RealProgress.Value > before, $"{Level.Name}: {upgrade.Id} does not help with {goal.QuestInfo.Id}");
        }
    }

    private static void BuyEverything()
    {
        foreach (var station in Level.StationsController.Stations)
            while (!station.IsMax.Value) station.Upgrade(default);
        // Some were bought by BuyWhatHelps already and must not be bought twice.
        foreach (var upgrade in Level.BoostersController.BoosterInfos)
            if (!upgrade.IsPurchased.Value) Level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
        foreach (var staff in Level.Employees) staff.BoxController.OpenAllBoxes();
    }

    /// <summary>The last of the upgrades that a goal asks for.</summary>
    private static LevelBoosterInfo? FindUpgrade(QuestImpl goal, int count) => Level.BoostersController.BoosterInfos.Where(upgrade => goal switch
    {
        StationIncomeIncreaseQuestImpl => upgrade.ImplData is AddStationIncomeUpgradeData && upgrade.Config.UpgradeImpl.AnalyticsId == goal.Key,
        HireSpecEmployeeQuestImpl => upgrade.Config.UpgradeImpl.AnalyticsId == goal.Key,
        EmployeeSpeedUpQuestImpl => upgrade.ImplData is SpeedCharactersUpgradeData,
        _ => false,
    }).Skip(count - 1).FirstOrDefault();

    /// <summary>What a goal costs; 0 for one about nothing that is bought.</summary>
    private static double PriceOf(LevelQuestInfo goal)
    {
        // The kinds are tried in turn: building a stall costs its price, goals tied to certain
        // upgrades cost the last one needed, and hiring is worked out below. Whatever is left
        // costs nothing.
        if (goal.QuestConfig.Impl is StationBuyQuestImpl build) return Level.StationsController.GetStation(build.Station)!.BuildPrice;
        // A target of 2 gives the price of the second fitting upgrade. A target of 0 is taken as
        // 1, since at least one has to be bought.
        if (FindUpgrade(goal.QuestConfig.Impl, Math.Max((int)goal.Target, 1)) is { } upgrade) return upgrade.Price;
        if (goal.QuestConfig.Impl is not HireNEmployeeQuestImpl hire) return 0;
        var counted = Level.QuestsController.ContainerOf(hire.Key)!.ContainersEnumerable<EmployeeContainer>().ToList();
        // Only upgrades that add staff to one of the counted containers matter, in the order in
        // which the level lists them.
        var hires = Level.BoostersController.BoosterInfos.Where(upgrade => upgrade.ImplData is AddEmployeeUpgradeData { Container: EmployeeContainer staff } && counted.Contains(staff)).ToList();
        var first = counted.Sum(static staff => staff.DefaultCount);
        // Those who are there from the start need not be hired. With a target of 5 and 2 present,
        // three hires are needed, and the price is that of hires[2]. The target has to be above
        // the number present.
        return hires[(int)goal.Target - first - 1].Price;
    }
}
