/*
 * Checks when DelayManager runs what it is given, by stepping a TestHost and reading the order of
 * the words in _trace. A fresh host is made for each test and disposed after it.
 */
using Farmstead.Services;

namespace Farmstead.Framework.Tests.Services;

/// <summary>
/// DelayManager.Instance is static, so tests with a running game share a collection and don't
/// overlap.
/// </summary>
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
        delays.ExecuteInNFrames(0, () => _trace.Add("no frames"));
        delays.ExecuteInNFrames(2, () => _trace.Add("two frames"));
        delays.ExecuteInTime(0.3f, () => _trace.Add("game seconds"));
        delays.ExecuteInTime(TimeUpdateType.Unscaled, 0.3f, () => _trace.Add("real seconds"));
        delays.StopExecuter(delays.ExecuteInTime(0.1f, () => _trace.Add("stopped")));
        delays.WaitAll([], () => _trace.Add("nothing to wait for"));
        // No step has been made yet: zero frames and an empty wait run within the call itself.
        Assert.Equal(["no frames", "nothing to wait for"], _trace);
        _trace.Clear();
        // Stops game time, so the scaled delay must stay out while frames and unscaled seconds go
        // on.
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
        // Queued first to show that a throwing callback is reported and doesn't stop those behind
        // it.
        delays.ExecuteBeforeLateUpdate(() => throw new InvalidOperationException("no hay"));
        delays.ExecuteBeforeLateUpdate(() =>
        {
            _trace.Add("first");
            delays.ExecuteBeforeLateUpdate(() => _trace.Add("later"));
        });
        delays.ExecuteBeforeLateUpdate(() => _trace.Add("second"));
        _game.Step();
        Assert.Equal(["first", "second"], _trace);
        _game.Step();
        Assert.Equal(["first", "second", "later"], _trace);
        Assert.Contains("no hay", Assert.Single(_game.TakeErrors()));
    }
}
