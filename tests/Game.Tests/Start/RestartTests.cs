/*
 * Restarts the running game through GameManager.TryRestartGame and checks what is replaced, what
 * is kept and when a restart has to wait. The tests step the frames themselves: IsRestart is true
 * from the request until the new start takes over, and StepUntilPlayable carries on from there to
 * the farm. Two tests make a loading step or the preparation fail and check that the game can
 * still be used.
 */
using System.Collections;
using Farmstead.Levels;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;

namespace Farmstead.Game.Tests.Start;

/// <summary>Restarts the real game, with all its content.</summary>
[Collection(RunningGame.Name)]
public sealed class RestartTests : IDisposable
{
    private readonly StartedGame _game = new();

    /// <summary>
    /// Collected anew at each read, so a list taken before a restart holds the old services and a
    /// later read gives the new ones.
    /// </summary>
    private static object[] Services =>
    [
        MainGameBehaviour.Instance, DelayManager.Instance, GameManager.Instance, StovanicSave.Instance, TimeManager.Instance,
        CommonDateManager.Instance, AnalyticsManager.Instance, GameContainer.Instance, SessionManager.Instance, MainGameEntryPoint.Instance,
    ];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EveryRestartLeavesNewServicesARunningClockAndThePlayersData()
    {
        StatisticsManager.Instance.SaveData.PlayerName.Value = "Hazel";
        var memory = new List<long>();
        for (var i = 0; i < 10; i++)
        {
            var old = Services;
            _ = GameManager.TryRestartGame();
            // The request takes effect within the call: the flag is set and the clock stands still
            // before any frame has passed.
            Assert.Equal((true, 0f), (GameManager.IsRestart, Clock.Scale));
            _game.Host.Step();
            _game.StepUntilPlayable();
            Assert.Empty(old.Intersect(Services));
            Assert.Equal("Hazel", StatisticsManager.Instance.SaveData.PlayerName.Value);
            Assert.True(StovanicSave.Instance.IsSaveAvailable.Result);

            var time = Clock.Time;
            _game.Host.Step(10);
            // Ten frames make one second of game time, which shows that the clock runs at its
            // normal speed again.
            Assert.Equal(1, Clock.Time - time, 0.001);
            memory.Add(GC.GetTotalMemory(forceFullCollection: true));
        }
        // What restarts leave behind grows with each of them; buffers of the framework come and go now and then, and a lost level would weigh far more than this.
        var growth = memory.Skip(4).Zip(memory.Skip(3), (now, before) => now - before).Order().ToList();
        // Ten readings without the first three give six differences. Index 3 of the sorted list is
        // the upper of the two middle ones, so a single jump in memory does not fail the test,
        // while steady growth above 50,000 bytes does.
        Assert.InRange(growth[growth.Count / 2], long.MinValue, 50_000);
        // The time played cannot exceed the real time, as it would if restarts counted earlier
        // time twice.
        Assert.InRange(SessionManager.Instance.AllTimeSeconds, 0, (float)Clock.RealTime);
    }

    /// <summary>The café of the loading scene stands where the level does: together they are a jumble.</summary>
    [Fact]
    public void NoPictureShowsTheLoadingScreenTogetherWithTheLevel()
    {
        _ = GameManager.TryRestartGame();
        _game.Host.StepUntil(static () => !GameManager.IsRestart);
        var seen = new List<(bool Loading, bool Level)>();
        while (LoadingGameEntryPoint.IsCreated)
        {
            _game.Host.Step();
            var isLoading = Scenes.FindAll<CommonGameLoadingScreen>().Any(static screen => screen.ScreenCanvas.Enabled)
                || Scenes.Find("Morning") is not null;
            seen.Add((isLoading, Scenes.FindAll<Level>().Count > 0));
        }
        // Distinct keeps the order of first appearance. A frame with both or with neither would
        // add a third pair and fail the test.
        Assert.Equal([(true, false), (false, true)], seen.Distinct());
    }

    /// <summary>As when somebody who signs in at the start comes into an account with another farm.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(5)]
    public void ARestartWaitsForTheStartBeforeIt(int frames)
    {
        _ = GameManager.TryRestartGame();
        _game.Host.Step(frames);
        // The second request comes while the first start is still under way. That start first
        // becomes playable, and only then does IsRestart turn true again for the second.
        _ = GameManager.TryRestartGame();
        _game.StepUntilPlayable();
        _game.Host.StepUntil(static () => GameManager.IsRestart);
        _game.Host.Step();
        _game.StepUntilPlayable();
        Assert.True(Level.Current is { IsInitialized: true });
    }

    [Fact]
    public void AStartWhoseLastStepFailsHoldsUpNoRestart()
    {
        _ = GameManager.TryRestartGame();
        // The step must go to the loading container of the new start, so the test waits until the
        // restart flag has fallen.
        _game.Host.StepUntil(static () => !GameManager.IsRestart);
        ((List<CommonLoadingStepImpl>)LoadingGameEntryPoint.Instance.CurrentLoadingContainer.Steps).Add(new BrokenStep());
        _game.StepUntilPlayable();
        // The failure is reported once and does not keep the farm from becoming playable.
        Assert.Single(_game.Host.TakeErrors());
        _ = GameManager.TryRestartGame();
        Assert.True(GameManager.IsRestart);
    }

    [Fact]
    public async Task ARestartThatCannotBePreparedLeavesTheGameAsItWas()
    {
        var hub = MainGameBehaviour.Instance;
        // The exception of the preparation reaches the caller through the task, before a service
        // has been replaced.
        await Assert.ThrowsAsync<IOException>(() => GameManager.TryRestartGame(() => throw new IOException("disk full")));
        // A few frames pass so that a restart which began late would be noticed.
        _game.Host.Step(3);
        Assert.Same(hub, MainGameBehaviour.Instance);
        Assert.Equal((false, true, 1f), (GameManager.IsRestart, StovanicSave.Instance.IsSaveAvailable.Result, Clock.Scale));
    }

    /// <summary>
    /// Has no work to do and fails only when it is disposed of.
    /// </summary>
    private sealed class BrokenStep : CommonLoadingStepImpl
    {
        public override IEnumerator? ProcessStep() => null;

        protected override void DisposeImpl() => throw new IOException("broken");
    }
}
