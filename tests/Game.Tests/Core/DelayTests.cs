/*
 * Checks the order and the moment at which delayed calls, late update calls, timed events and
 * pause events arrive. Each test lets its callbacks write to the shared trace, moves the host by
 * frames and compares what was written. Setting the clock's scale to 0 separates what follows game
 * time from what follows real time.
 */
using Farmstead.App;
using Farmstead.Core;

namespace Farmstead.Game.Tests.Core;

[Collection(RunningGame.Name)]
public sealed class DelayTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void CallsComeWhenTheyShould()
    {
        var delays = DelayManager.Instance;
        // Zero frames and an empty list to wait for both call back at once, before any step.
        delays.ExecuteInNFrames(0, () => _trace.Add("no frames"));
        delays.ExecuteInNFrames(2, () => _trace.Add("two frames"));
        delays.ExecuteInTime(0.3f, () => _trace.Add("game seconds"));
        delays.ExecuteInTime(TimeUpdateType.Unscaled, 0.3f, () => _trace.Add("real seconds"));
        // The value returned by ExecuteInTime is the handle for stopping it; "stopped" must not
        // turn up in any trace below.
        delays.StopExecuter(delays.ExecuteInTime(0.1f, () => _trace.Add("stopped")));
        delays.WaitAll([], () => _trace.Add("nothing to wait for"));
        Assert.Equal(["no frames", "nothing to wait for"], _trace);
        _trace.Clear();
        // At scale 0 frames and unscaled time go on, so only the delay in game seconds is held
        // back until the scale is 1 again.
        _game.Host.Clock.Scale = 0;
        _game.Step(4);
        Assert.Equal(["two frames", "real seconds"], _trace);
        _game.Host.Clock.Scale = 1;
        _game.Step(3);
        Assert.Equal("game seconds", _trace[^1]);
    }

    [Fact]
    public void WhatIsQueuedDuringALateUpdateRunsInTheNextOne()
    {
        var delays = DelayManager.Instance;
        delays.ExecuteBeforeLateUpdate(() =>
        {
            _trace.Add("first");
            // A call queued from inside a running one waits a frame, so it also comes after
            // "second".
            delays.ExecuteBeforeLateUpdate(() => _trace.Add("later"));
        });
        delays.ExecuteBeforeLateUpdate(() => _trace.Add("second"));
        _game.Step();
        Assert.Equal(["first", "second"], _trace);
        _game.Step();
        Assert.Equal(["first", "second", "later"], _trace);
    }

    [Fact]
    public void TimedEventsKeepToRealTime()
    {
        var hub = MainGameBehaviour.Instance;
        hub.OftenUpdateEvent += () => _trace.Add("1");
        hub.OnConditionRefresh += () => _trace.Add("refresh");
        hub.SometimeUpdateEvent += () => _trace.Add("5");
        hub.RarelyUpdateEvent += () => _trace.Add("30");
        _game.Host.Clock.Scale = 0;
        _game.Step(1, 0.01);
        Assert.Equal(["1", "refresh", "5", "30"], _trace);
        _trace.Clear();
        // A long frame is made up for, once a frame.
        _game.Step(1, 3.5);
        Assert.Equal(["1", "refresh"], _trace);
        _game.Step(4, 0.01);
        // The trace still holds the "1" of the long frame, so four short frames add only three:
        // the arrears are then used up.
        Assert.Equal(4, _trace.Count(t => t == "1"));
        _trace.Clear();
        // UpdateAll raises the three timed events without a frame, but not the refresh.
        hub.UpdateAll();
        Assert.Equal(["1", "5", "30"], _trace);
    }

    [Fact]
    public void PauseSavesLast()
    {
        var hub = MainGameBehaviour.Instance;
        hub.ApplicationTryExitEventForSaving += () => _trace.Add("save");
        hub.ApplicationTryExitEvent += () => _trace.Add("exit");
        hub.ApplicationPauseEvent += paused => _trace.Add($"pause {paused}");
        _game.Host.Application.SetPaused(true);
        _game.Host.Application.SetPaused(false);
        // Saving comes after the exit event, so what exit handlers change is already in place when
        // it starts.
        Assert.Equal(["pause True", "exit", "save", "pause False"], _trace);
        Assert.False(MainGameBehaviour.IsQuiting);
        _game.Host.Application.Quit();
        Assert.True(MainGameBehaviour.IsQuiting);
    }
}
