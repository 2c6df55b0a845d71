/*
 * Tests treasure hunts from the scheduler that picks their starting times to the chests a player
 * taps. The first test runs SpawnScheduler alone with a counted clock. The others add time to the
 * "treasures" festival in a running game, step until Hunt is no longer null, and work with the
 * chest in its CurrentInfo. Most of them first call OpenStall. A step of 121 seconds recurs
 * because the first hunt has to begin within two minutes.
 */
using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Festival;

/// <summary>Treasure hunts: when they begin, and how they go.</summary>
[Collection(RunningGame.Name)]
public sealed class TreasureTests
{
    private static readonly SpawnSchedulerConfig TwoWindows = new() { SpawnWindows = [new(60, 120), new(300, 400)] };

    private static FestivalEntity Festival => FestivalManager.Instance.GetEntity("treasures");

    /// <summary>
    /// Looked up anew at each use and null between hunts. A test that needs a hunt after its end
    /// has to keep it in a variable.
    /// </summary>
    private static TreasureController? Hunt =>
        Player.Level.Exts.GetExt<FoundTreasuresGameplayLevelExt>()!.Controllers.FirstOrDefault();

    // Seconds that are left, hunts that are over, and the windows in which others begin.
    [Theory]
    [InlineData(1000, 0, "660-720 900-1000")]
    [InlineData(650, 0, "60-120 300-400")]
    [InlineData(650, 1, "300-400")]
    [InlineData(650, 2, "")]
    [InlineData(40, 0, "")]
    public void HuntsAreSpreadOverTheTimeThatIsLeft(float duration, int completed, string windows)
    {
        using var game = new MoneyGame();
        // The last argument tells how many hunts are still to come: two windows less those
        // completed.
        var scheduler = new SpawnScheduler(TwoWindows, static () => true, () => TwoWindows.SpawnWindows.Count - completed);
        var begun = new List<float>();
        var now = 0f;
        // The handler reads now when it is called, so it notes the second of the tick that asked
        // for a hunt.
        scheduler.OnSpawnRequested += () => begun.Add(now);
        scheduler.Setup(now, duration);
        for (; now <= duration; now++)
        {
            var count = begun.Count;
            scheduler.Tick(now);
            // Scheduling goes on only after a tick that has begun a hunt, which shows in the grown
            // list.
            if (begun.Count > count) scheduler.TryScheduleNext(now, applyMinDelay: true);
        }
        // With 1000 seconds both windows are expected 600 later, so 60-120 becomes 660-720. With
        // 650 they stay where they are, and 40 seconds end before the first one opens.
        var expected =
            windows.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(static window => window.Split('-')).ToArray();
        Assert.Equal(expected.Length, begun.Count);
        for (var i = 0; i < begun.Count; i++)
            Assert.InRange(begun[i], float.Parse(expected[i][0]), float.Parse(expected[i][1]) + 1);
    }

    // The first chest stands there soon, however much time was bought.
    [Theory]
    [InlineData(10)]
    [InlineData(30)]
    [InlineData(60)]
    public void AChestStandsThereWithinTwoMinutesOfEveryStart(int minutes)
    {
        using var shopper = Player.Rich();
        OpenStall(shopper);
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(minutes));
        // Nothing may stand there after 59 seconds. With the next 62 it is 121, just past the two
        // minutes.
        shopper.Step(59);
        Assert.Null(Hunt);
        shopper.Step(62);
        Assert.NotNull(Hunt?.CurrentInfo.Value?.View);
    }

    /// <summary>Hunts of a festival that was left early are not counted in the next one.</summary>
    [Fact]
    public void EveryFestivalHasAllItsHunts()
    {
        using var shopper = Player.Rich();
        OpenStall(shopper);
        // Stands for a count left over from before. It is set ahead of AddTime, so the start has
        // to clear it.
        Festival.Exts.GetExt<FoundTreasuresMiniGameEntityExt>()!.Save.CompleteCount = 20;
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        shopper.Step(121);
        Assert.NotNull(Hunt);
    }

    /// <summary>The very first festival waits for whoever leaves, with as many hunts as it has.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnAbsenceBringsNoFurtherHunts(bool restarts)
    {
        var shopper = Player.Rich();
        // Both variables hold the same game at first. Pass returns the one to go on with, and the
        // finally block disposes that.
        StartedGame game = shopper;
        try
        {
            OpenStall(shopper);
            Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
            shopper.Step(121);
            Hunt!.CurrentInfo.Value!.View!.ProcessInputClick();
            // One chest is found and the next ones are left alone, so within 20 seconds the hunt
            // ends and is counted.
            shopper.Step(20);
            var (count, left) = (CountOver(), Festival.ActivateExt.ActivityTimer.Value);
            game = game.Pass(TimeSpan.FromMinutes(5), restarts);
            game.Step(2);
            // Of the five minutes away, at most 15 seconds may be missing from the festival's
            // time.
            Assert.Equal(left.TotalSeconds, Festival.ActivateExt.ActivityTimer.Value.TotalSeconds, 15.0);
            Assert.Equal((1, 1), (count, CountOver()));
        }
        finally
        {
            game.Dispose();
        }

        static int CountOver() => Festival.Exts.GetExt<FoundTreasuresMiniGameEntityExt>()!.Save.CompleteCount;
    }

    [Fact]
    public void TimeBoughtDuringAHuntBringsTheNextOneWithinTwoMinutes()
    {
        using var shopper = Player.Rich();
        OpenStall(shopper);
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        shopper.Step(121);
        // Kept in a variable because Hunt is null once this one is over.
        var first = Hunt!;
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        first.CurrentInfo.Value!.View!.ProcessInputClick();
        shopper.Step(20);
        Assert.Equal((true, null), (first.IsFinished.Value, Hunt));
        // 20 + 101 seconds have passed since the time was bought, so the two minutes count from
        // the purchase and not from the end of the hunt.
        shopper.Step(101);
        Assert.NotNull(Hunt);
    }

    [Fact]
    public void EachFindPaysMoreAndSoundsHigherAndTheLastOneThatGetsAwayEndsTheHunt()
    {
        using var shopper = Player.Rich();
        OpenStall(shopper);
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        shopper.Step(121);
        ScreensManager.Instance.CloseAllPopupsForce();
        var hunt = Hunt!;
        var (gains, heights) = (new List<double>(), new List<float>());
        // The sound may play in any group, so all are listened to, and the pitch is noted at the
        // moment of playing.
        foreach (var group in AudioSystemManager.Instance.Groups.Values)
            group.OnPlayEvent += source =>
            {
                if (source.Unit is { Name: "TreasureFound" } sound) heights.Add(sound.GetExt<AudioPitchExt>()!.NextPitch());
            };
        for (var i = 0; i < 3; i++)
        {
            // Read again in each round, since a find brings on the next chest.
            var treasure = hunt.CurrentInfo.Value!;
            shopper.Hand.Click(treasure.View!.Transform.Position + new Vector3(0, 0.5f, 0));
            Assert.True(treasure.IsCompleted.Value);
            gains.Add(treasure.Rewards.FirstReward!.Value);
            // Single demands that the treasure of the round before has landed. The 0.3 + 1.2
            // seconds of each round give it that time.
            var flying = ScreensManager.Instance.CurrenciesController.GetSpawnRoot(CurrencyAnimationSpawnType.Default)!.GetBelow<FlyTreasureView>().Single();
            var start = flying.Transform.Position;
            shopper.Step(0.3);
            Assert.NotEqual(start, flying.Transform.Position);
            shopper.Step(1.2);
        }
        // Gains are compared with the first one, so the test holds whatever the base amount is.
        Assert.Equal([1, 2, 3], gains.Select(gain => Math.Round(gain / gains[0])));
        Assert.Equal(3, heights.Distinct().Count());
        // Sorted order alone would accept equal pitches. Together with three distinct values it
        // means that each is higher than the last.
        Assert.Equal(heights.Order(), heights);
        Assert.Equal((3, 3, false), (hunt.StreakIndex.Value, hunt.StreakIndexVisual.Value, hunt.IsFinished.Value));
        // Nobody taps the fourth chest. The hunt then ends without success but still counts as
        // completed.
        shopper.Step(10);
        Assert.Equal((true, false, null), (hunt.IsFinished.Value, hunt.IsSuccess.Value, Hunt));
        Assert.Equal(1, FestivalManager.Instance.SaveData.FoundTreasureMiniGameSaves["treasures"].CompleteCount);
    }

    /// <summary>The time for a chest is short, and nobody can ask them to step aside.</summary>
    [Fact]
    public void WhoeverStandsBeforeAChestLetsThePressThrough()
    {
        using var player = Player.At("shore1");
        Festival.ActivateExt.AddTime(TimeSpan.FromMinutes(10));
        player.Step(121);
        ScreensManager.Instance.CloseAllPopupsForce();
        Player.Penny.Timer.SetTimerValue(0);
        player.Await(Player.Penny);
        var (chest, place) = (Hunt!.CurrentInfo.Value!, Player.Penny.Character.Value!.Transform.Position);
        // The chest is put almost exactly where Penny stands, so that she covers it.
        chest.View!.Transform.Position = place + new Vector3(0, 0.05f, 0);
        player.Step(0.1);
        var middle = place + new Vector3(0, 0.5f, 0);
        // Makes sure that she really is the topmost thing under the press. Otherwise the click
        // would reach the chest anyway and prove nothing.
        Assert.NotNull(Colliders.FindTopmost(new Vector2(middle.X, middle.Y), ~0)!.Get<CharacterComponent>());
        player.Hand.Click(middle);
        Assert.True(chest.IsCompleted.Value);
    }

    /// <summary>
    /// Hunts are tested in a level with an open stall. The second between buying and opening lets
    /// the boxes appear, or there would be none to click.
    /// </summary>
    private static void OpenStall(Player shopper)
    {
        shopper.Buy("milk");
        shopper.Step(1);
        foreach (var box in Player.Level.Object.GetBelow<ContentBox>()) box.ProcessInputClick();
    }
}
