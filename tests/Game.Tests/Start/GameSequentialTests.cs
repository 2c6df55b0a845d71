/*
 * Checks when GameSequential lets its waiting steps run: after the launch of a level has begun,
 * and only while no window is nested above the level's screen. The tests add steps that write
 * their names to _trace, move the game on by frames and compare the order. Launch plays the part
 * of the level: it writes "launch", hands over to the waiting steps through ProcessProxy and
 * writes "play" when they are done.
 */
using System.Collections;
using Farmstead.Core;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Start;

/// <summary>
/// Test classes of one collection do not run in parallel, which matters here because
/// ScreensManager.Instance is shared by the whole process.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class GameSequentialTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];
    private readonly ScreensManager _screens;
    private readonly GameSequential _steps;

    public GameSequentialTests()
    {
        new SceneObject(nameof(ScreensManager)).Add<ScreensManager>().CreateInitializeEntity();
        _screens = ScreensManager.Instance;
        _steps = new GameSequential();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void StepsWaitForTheLevelAndThenForWhatLiesAboveIt()
    {
        // Added before the game has started or has a level, this step simply waits and still comes
        // after "launch".
        Add("offer");
        _steps.IsGameStarted.Value = true;
        _screens.CurrentScreen.Value = new SceneObject("level").Add<FarmScreen>();
        _steps.SetLevel(new Launch(_steps, _trace));
        Add("gift");
        _game.Step(6);
        Assert.Equal(["launch", "offer", "gift", "play"], _trace);

        _screens.NestingIndex.Value = 1;
        Add("rate");
        _game.Step();
        Assert.Equal(4, _trace.Count);
        // The waiting step runs within this assignment; no frame passes before the trace is
        // checked.
        _screens.NestingIndex.Value = 0;
        Assert.Equal("rate", _trace[^1]);

        _screens.NestingIndex.Value = 1;
        // Removing the level keeps a step that has not begun, so it can run with the next level.
        var kept = Add("share");
        _steps.RemoveLevel();
        Assert.True(_steps.Contains(kept));
    }

    [Fact]
    public void GreetingsDoNotCoverAWindowThatWasOpenedWhileTheLevelBegan()
    {
        _steps.IsGameStarted.Value = true;
        _screens.CurrentScreen.Value = new SceneObject("level").Add<FarmScreen>();
        _steps.SetLevel(new Launch(_steps, _trace));
        Add("gift");
        // The launch has already begun in SetLevel. The window holds back "gift" and with it
        // "play", because Launch is still waiting in ProcessProxy.
        _screens.NestingIndex.Value = 1;
        _game.Step(6);
        Assert.Equal(["launch"], _trace);
        _screens.NestingIndex.Value = 0;
        _game.Step(6);
        Assert.Equal(["launch", "gift", "play"], _trace);
    }

    [Theory]
    [InlineData(0, "launch", "launch talk offer play")]
    [InlineData(2, "launch talk", "launch offer play")]
    public void AnotherLevelAbandonsTheLaunchAndKeepsWhatWaits(int frames, string before, string after)
    {
        _steps.IsGameStarted.Value = true;
        _screens.CurrentScreen.Value = new SceneObject("level").Add<FarmScreen>();
        _steps.SetLevel(new Launch(_steps, _trace));
        _steps.Add(new TracedStep("talk", _trace, frames: 3));
        Add("offer");
        _game.Step(frames);
        _steps.RemoveLevel();
        // Six more frames show that the abandoned launch does not go on: "play" is missing from
        // both expected traces.
        _game.Step(6);
        Assert.Equal(before, string.Join(' ', _trace));
        _trace.Clear();
        // With 0 frames "talk" had not begun and runs after the second launch. With 2 frames it
        // was cut short during its 3 frames and is not repeated, while "offer" still waits.
        _steps.SetLevel(new Launch(_steps, _trace));
        _game.Step(6);
        Assert.Equal(after, string.Join(' ', _trace));
    }

    /// <summary>What was there before is seen for a moment, in which nothing can be pressed, unless the level ends.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APopupMayComeAfterAPause(bool isLeft)
    {
        _steps.IsGameStarted.Value = true;
        _screens.CurrentScreen.Value = new SceneObject("level").Add<FarmScreen>();
        _steps.SetLevel(new Launch(_steps, _trace));
        _steps.Add(new PopupSequentialExec(Show) { Delay = 0.5f });
        _game.Step(3);
        // Three frames are less than the delay of half a second: input is blocked already, but
        // Show has not been called.
        Assert.Equal((true, false), (_screens.IsUiBlocked, _trace.Contains("stage")));
        if (isLeft) _steps.RemoveLevel();
        // Sixty frames outlast the delay. If the level was left, the block is gone as well and
        // Show is not called.
        _game.Step(60);
        Assert.Equal((false, !isLeft), (_screens.IsUiBlocked, _trace.Contains("stage")));

        PopupBase? Show()
        {
            _trace.Add("stage");
            return null;
        }
    }

    /// <summary>
    /// The step opens no window, since its function returns null, and is returned so that a test
    /// can ask for it with Contains.
    /// </summary>
    private PopupSequentialExec Add(string name)
    {
        var step = new PopupSequentialExec(() =>
        {
            _trace.Add(name);
            return null;
        });
        _steps.Add(step);
        return step;
    }

    private sealed class FarmScreen : ScreenBase, ILevelScreen;

    private sealed class Launch(GameSequential steps, List<string> trace) : ISequentialExec
    {
        public IEnumerator ProcessRoutine()
        {
            trace.Add("launch");
            // This frame lets steps that are added right after SetLevel still run before "play".
            yield return null;
            yield return steps.ProcessProxy();
            trace.Add("play");
        }
    }
}
