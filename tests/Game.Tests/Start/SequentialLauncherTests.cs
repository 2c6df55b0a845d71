/*
 * Checks the queue of DefaultSequentialLauncher: steps wait until CanLaunch is true, then run one
 * after another. Each TracedStep writes its name when it starts, may last some frames and may run
 * an action, which lets a step change the queue from within.
 */
using Farmstead.Start;

namespace Farmstead.Game.Tests.Start;

[Collection(RunningGame.Name)]
public sealed class SequentialLauncherTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly DefaultSequentialLauncher _launcher = new("test");
    private readonly List<string> _trace = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void StepsRunOneAtATimeOnceTheyMay()
    {
        var popup = new TracedStep("popup", _trace, frames: 2);
        _launcher.Add(popup);
        _launcher.Add(new TracedStep("last", _trace));
        // Index 0 puts "first" ahead of the others. When it runs, only "popup" and "last" are
        // waiting, so "added" at index 1 lands between them.
        _launcher.Add(new TracedStep("first", _trace, then: () => _launcher.Add(new TracedStep("added", _trace), 1)), 0);
        Assert.Empty(_trace);
        _launcher.CanLaunch.Value = true;
        Assert.Equal(["first"], _trace);
        _game.Step();
        Assert.Equal(["first", "popup"], _trace);
        _launcher.CanLaunch.Value = false;
        // Neither closing the launcher nor Cancel stops a step that is running, and the rest of
        // this run still follows.
        _launcher.Cancel(popup);
        Assert.True(_launcher.Contains(popup));
        _game.Step(5);
        Assert.Equal(["first", "popup", "added", "last"], _trace);
        Assert.False(_launcher.Contains(popup));
    }

    [Fact]
    public void ABrokenRunLeavesTheQueueForTheNextOne()
    {
        _launcher.CanLaunch.Value = true;
        _launcher.Add(new TracedStep("endless", _trace, frames: 1000));
        _launcher.Add(new TracedStep("waiting", _trace));
        // The running step is dropped but "waiting" stays; it runs only when the next Add starts a
        // new run.
        _launcher.Break(completely: false);
        _game.Step(3);
        Assert.Equal(["endless"], _trace);
        _launcher.Add(new TracedStep("next", _trace));
        _game.Step(3);
        Assert.Equal(["endless", "waiting", "next"], _trace);
    }

    [Fact]
    public void AStepThatFailsOrEndsTheRunItselfDoesNotBlockTheQueue()
    {
        _launcher.Add(new TracedStep("fails", _trace, then: () => throw new InvalidOperationException("broken step")));
        // A complete break empties the queue as well, so "lost" never runs.
        _launcher.Add(new TracedStep("breaks", _trace, then: () => _launcher.Break(completely: true)));
        _launcher.Add(new TracedStep("lost", _trace));
        _launcher.CanLaunch.Value = true;
        _game.Step(3);
        _launcher.Add(new TracedStep("works", _trace));
        Assert.Equal(["fails", "breaks", "works"], _trace);
        Assert.Contains("broken step", Assert.Single(_game.TakeErrors()));
    }
}
