/*
 * Plays the village festival stage through a simulated player and checks its steps, its goal, its
 * daily mission and what is carried along on a journey. A test enters a place, waits until the
 * stage or its helpers are there, lifts the stalls with RaiseStallsTo, since the stage measures
 * its steps against their summed level, and then calls Upgrade and lets some time pass before it
 * looks. Stage, Gems and Find read the game's singletons afresh at each use, so they follow a
 * restart or a journey. Those singletons are shared, which is why the class belongs to the
 * RunningGame collection and does not run beside its other tests.
 */
using Farmstead.Competitions;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Festival;

[Collection(RunningGame.Name)]
public sealed class VillageStageTests
{
    private const string Beach = "shore1";
    private const string Lagoon = "shore3";

    /// <summary>
    /// Looked up through the current level at each read, so it must not be kept across a journey.
    /// It fails with a null reference in a place that has no festival building, so tests that
    /// travel on ask HasBuilding instead.
    /// </summary>
    private static FestivalBuildingEntity Stage => Player.Level.FestivalBuilding!.Building!;

    private static double Gems => PremiumMoneyHandler.Instance.Balance;

    [Fact]
    public void EachStepIsPaidOnceWhenTheStallsAreFarEnough()
    {
        var disk = new MemoryDisk();
        using (var player = Player.At(Beach, disk))
        {
            player.StepUntil(() => Stage.IsOpen, "The village does not begin.", 60);
            // The stalls have not been raised yet, so this call must leave the step at 1.
            Stage.Upgrade();
            Assert.Equal(1, Stage.StepNumber);
            player.Press(Hand.PointOf(Stage.Transform.Position + new Vector3(0.1f, 0.1f, 0)));
            player.Step(1);
            // Single also demands that the popup has exactly one text. The number in it is rounded
            // up: with 3.2 levels left it has to end with 4.
            var words = ScreensManager.Instance.GetScreen<TaskInfoPopup>()!.Object.GetBelow<TextUniversal>().Single().Text;
            Assert.EndsWith($"next part: {Math.Ceiling(Stage.CurrentStage!.Left)}", words, StringComparison.Ordinal);

            // A third of the full price is enough for one step and not for two: CanUpgrade is true
            // here and false again after the step.
            RaiseStallsTo(Stage.FullPrice / 3);
            player.Step(5);
            var gems = Gems;
            Assert.True(Stage.CanUpgrade.Value);
            // The press meets the boards of the stage, below its sign.
            player.Press(Hand.PointOf(Stage.Transform.Position + new Vector3(0.1f, 0.1f, 0)));
            // The press above and this call come with no time between them. Together they may move
            // the step only from 1 to 2 and pay the 5 gems once.
            Stage.Upgrade();
            player.Step(3);
            Assert.Equal((2, gems + 5), (Stage.StepNumber, Gems));
            Assert.False(Stage.CanUpgrade.Value);
            // The game quits before the disk is restarted, so that the second player has to find
            // step 2 in the save.
            player.Host.Host.Application.Quit();
        }
        using (Player.At(null, disk.Restart()))
        {
            Assert.Equal(2, Stage.StepNumber);
            Assert.False(Player.Level.FestivalBuilding!.IsBuildingComplete);
        }
    }

    [Fact]
    public void TheFinishedStageFulfilsItsGoalAndNeedsNobodyAnyMore()
    {
        using var player = Player.At(Beach);
        var building = Player.Level.FestivalBuilding!;
        // Somebody must have taken a build point first. Otherwise the last wait of this test would
        // be over at once and would not show that helpers leave.
        player.StepUntil(() => Stage.BuildPoints.Any(static point => !point.IsFree), "Nobody came to help.", 60);
        RaiseStallsTo(Stage.FullPrice);
        // The stage begins at step 1, so the count starts there too: a stage of three steps needs
        // two upgrades. Time passes before each one, because CanUpgrade has to follow the new
        // step.
        for (var i = 1; i < Stage.StepCount; i++)
        {
            player.Step(1);
            Stage.Upgrade();
        }
        player.Step(3);
        Assert.Equal((true, false, false), (building.IsBuildingComplete, building.CanBuild, Stage.CanUpgrade.Value));
        // Single fails when the level has no such goal, and also when it has two.
        Assert.Equal(LevelQuestState.ReadyToCollect, Player.Level.QuestsController.Quests.Single(static quest => quest.Config.Impl is FestivalBuildingUpgradeQuestImpl).State.Value);
        player.StepUntil(() => Stage.BuildPoints.All(static point => point.IsFree), "Somebody still helps.", 60);
    }

    [Fact]
    public void WhoGoesOnTakesAlongWhatTheStageAndTheCounterHold()
    {
        using var player = Player.At(Beach);
        player.StepUntil(() => Stage.IsOpen, "The village does not begin.", 60);
        // The stalls reach the full price, but Upgrade is not called: the steps are earned and
        // their rewards still lie in the stage when the journey begins.
        RaiseStallsTo(Stage.FullPrice);
        player.Step(1);
        var coins = Content.Load<RewardSO>("Economy/Rewards/LevelCurrency")!.Id;
        Player.Level.SaveData.AddTips("keys", 2);
        Player.Level.SaveData.AddTips(coins, 2);
        // Raising the stalls may fulfil goals as well, and their gems travel too. They are summed
        // before the journey, so that the expected number holds whichever goals are ready.
        var goals = Player.Level.QuestsController.Quests
            .Where(static goal => goal.State.Value == LevelQuestState.ReadyToCollect && goal.Rewards.FirstReward?.Reward.Id == "gems").Sum(static goal => goal.FullRewardAmount);
        LocationTransferManager.Instance.TransferStart();
        var left = StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave!.Manager.LeftGifts;
        // Two of the three keys are those laid on the counter above. The coins belong to the place
        // that is left and must not be among the gifts at all.
        Assert.Equal((5 + 8 + goals, 1 + 2, false), (left["gems"], left["keys"], left.ContainsKey(coins)));
    }

    /// <summary>The mission comes once a week. Whoever leaves the stage behind need not come back for it.</summary>
    [Theory, InlineData(false), InlineData(true)]
    public void AMissionAsksForAStepOfTheStage(bool travelsOn)
    {
        using var player = Player.At(Beach);
        player.StepUntil(() => Stage.IsOpen, "The village does not begin.", 60);
        // Moves the clock on day by day until the mission turns up, for seven days at most. If it
        // does not come, Find returns null and the test fails below.
        for (var day = 0; day < 7 && Find() is null; day++)
        {
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(1));
            player.Step(2);
        }
        var mission = Find()!;
        Assert.Equal(TaskState.Progress, mission.TaskState);
        // The mission object found before is kept and asked again afterwards. On this path no step
        // of the stage is taken, so leaving alone has to fulfil it.
        if (travelsOn) LocationTransferManager.Instance.TransferStart();
        else
        {
            RaiseStallsTo(Stage.FullPrice / 3);
            player.Step(1);
            Stage.Upgrade();
        }
        Assert.Equal(TaskState.ReadyToCollect, mission.TaskState);
    }

    /// <summary>A day may begin on the way: its missions were chosen for the place that is left.</summary>
    [Fact]
    public void ElsewhereAnotherMissionTakesThePlaceOfTheStages()
    {
        using var player = Player.At(Lagoon);
        player.StepUntil(() => Stage.IsOpen, "The village does not begin.", 60);
        LocationTransferManager.Instance.TransferStart();
        var count = DailyMissionsManager.Instance.CurrentMissions.Count;
        // No step lies between these days, so the missions are chosen while the journey is still
        // under way and the stage that is left still counts.
        for (var day = 0; day < 7 && Find() is null; day++) CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(1));
        Assert.Equal(TaskState.Progress, Find()!.TaskState);
        // The journey is over once the level has no festival building. Only then can the mission
        // be exchanged, and the same count as before shows that another took its place.
        player.StepUntil(static () => !Player.Level.FestivalBuilding!.HasBuilding, "The journey does not end.", 60);
        player.Step(2);
        Assert.Equal((null, count), (Find(), DailyMissionsManager.Instance.CurrentMissions.Count));
    }

    /// <summary>
    /// Recognises the mission by the type of its task, not by an id. Null means that none of the
    /// current missions asks for the stage, which the loops above use as their condition.
    /// </summary>
    private static DailyMissionEntity? Find() =>
        DailyMissionsManager.Instance.CurrentMissions.FirstOrDefault(static mission => mission.TaskConfig.Impl is FestivalBuildingUpgradeTaskImpl);

    [Fact]
    public void WhoTapsTheSiteLearnsWhatItIsFor()
    {
        using var game = new StartedGame();
        game.GoTo(Beach);
        game.Host.Step(20);
        Assert.False(Stage.IsOpen);
        // The first press lands on the site and opens the explanation. The second, three units to
        // the left, lands beside it and has to close the popup again.
        game.Press(Stage.Transform.Position + new Vector3(-0.7f, 0.3f, 0), 0.3);
        Assert.True(ScreensManager.Instance.IsPopupShowed<TaskInfoPopup>());
        game.Press(Stage.Transform.Position + new Vector3(-3, 0, 0), 0.3);
        Assert.False(ScreensManager.Instance.IsPopupShowed<TaskInfoPopup>());
    }

    /// <summary>Helpers pass before stalls on their way.</summary>
    [Fact]
    public void OnlyWhoHammersAnswersATap()
    {
        using var player = Player.At(Beach);
        var helpers = Player.Level.Object.GetBelow<FestivalHelpersContainer>().Single();
        player.StepUntil(() => helpers.CharactersEnumerable.Any(), "Nobody comes to help.", 60);
        var body = helpers.CharactersEnumerable.First().Get<BoxCollider>()!;
        // The collider is off while a helper walks, so that a tap goes through to the stall
        // behind. It is switched on for hammering, which is what the next wait looks for.
        Assert.False(body.Enabled);
        player.StepUntil(() => body.Enabled, "Nobody hammers.", 60);
        player.Press(Hand.PointOf(body.Transform.Position + new Vector3(0, 0.9f, 0)));
        player.Step(1);
        Assert.True(ScreensManager.Instance.IsPopupShowed<TaskInfoPopup>());
    }

    /// <summary>Earlier versions had one stage for all places: the first place with a stage goes on from there.</summary>
    [Fact]
    public void TheStageOfAnEarlierVersionIsTakenOverOnce()
    {
        var (old, first, second) = (new FestivalBuildingSaveData { LastStageIndex = 2 }, new LevelFestivalBuildingSave(), new LevelFestivalBuildingSave());
        old.CollectedAmount.Value = 40;
        old.HandOver(first);
        // The first place has taken the amount of 40 and the index 2. A second handover must find
        // nothing left to give, or the same progress would count in two places.
        old.HandOver(second);
        Assert.Equal((40, 2, 0, 0), (first.CollectedAmount.Value, first.LastStageIndex, second.CollectedAmount.Value, second.LastStageIndex));
    }

    /// <summary>
    /// Upgrades one stall up to its maximum before it goes to the next, and asks for the sum before
    /// each upgrade. It does nothing if the sum is already reached, and it ends quietly below the
    /// sum when all stalls are at their maximum.
    /// </summary>
    private static void RaiseStallsTo(float sum)
    {
        var stalls = Player.Level.StationsController;
        foreach (var stall in stalls.Stations)
            while (stalls.CurrentStationsLevel.Value < sum && !stall.IsMax.Value) stall.Upgrade(new StationUpgradeInfo());
    }
}
