/*
 * Checks when routines and awaited tasks go on, down to the frame, and what ends them. The
 * constructor starts a host, adds a component that owns the routines and lets one frame pass. The
 * tests then start local iterators or async methods, step the host by hand and compare what these
 * wrote into the shared trace. Errors are collected by the host and have to be taken from it where
 * a test provokes them.
 */
using System.Collections;

namespace Farmstead.Engine.Tests.Objects;

[Collection(RunningGame.Name)]
public sealed class RoutineTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];
    private readonly Recorder _owner;

    public RoutineTests()
    {
        _owner = new SceneObject("owner").Add<Recorder>();
        _game.Step();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheFirstStepRunsInsideTheStartCall()
    {
        // The condition of the first wait already holds, so it costs no frame and the routine runs
        // on to the second yield within this call. One step is then enough to finish it.
        var routine = _owner.StartRoutine(Steps());
        Assert.Equal(["first"], _trace);
        _game.Step();
        Assert.Equal(["first", "second"], _trace);
        Assert.True(routine.IsDone);

        IEnumerator Steps()
        {
            _trace.Add("first");
            yield return Wait.Until(() => true);
            yield return null;
            _trace.Add("second");
        }
    }

    /// <summary>
    /// The last number is how many steps the wait takes. A step is 0.1 real seconds and the test
    /// halves game time, so 0.3 game seconds take 0.3 / 0.05 = 6 steps and 0.3 real seconds take 3.
    /// A wait of zero seconds still costs a frame, while a finished task or a condition that holds
    /// costs none.
    /// </summary>
    public static TheoryData<string, object?, int> Waits => new()
    {
        { "next frame", null, 1 },
        { "no seconds", Wait.Seconds(0), 1 },
        { "game seconds", Wait.Seconds(0.3f), 6 },
        { "real seconds", Wait.RealSeconds(0.3f), 3 },
        { "a finished task", Task.CompletedTask, 0 },
        { "something over", Wait.Until(() => true), 0 },
    };

    [Theory, MemberData(nameof(Waits))]
    public void AWaitTakesSoManyFrames(string name, object? wait, int frames)
    {
        _game.Host.Clock.Scale = 0.5f;
        var routine = _owner.StartRoutine(Steps());
        for (var passed = 0; passed < frames; passed++)
        {
            // Checked before each step, so a wait that ends too early fails as well as one that
            // ends too late.
            Assert.False(routine.IsDone, $"{name} after {passed} frames");
            _game.Step();
        }
        Assert.True(routine.IsDone, name);

        IEnumerator Steps()
        {
            yield return wait;
        }
    }

    [Fact]
    public void AFinishedInnerRoutineResumesTheOuterOneInTheSameFrame()
    {
        // The outer routine stands before the inner one, whose end it must not wait for until the next frame.
        var outer = _owner.StartRoutine(Outer());
        _game.Step();
        Assert.Equal(["started ends", "goes on"], _trace);
        _game.Step();
        Assert.Equal(["started ends", "goes on", "nested ends", "goes on"], _trace);
        Assert.True(outer.IsDone);

        // Waits in both ways: for a routine that was started by itself, and for a bare iterator
        // that runs as part of this one. The second begins in the frame in which the first ended,
        // so its own wait of one frame ends in the next step.
        IEnumerator Outer()
        {
            yield return _owner.StartRoutine(Inner("started"));
            _trace.Add("goes on");
            yield return Inner("nested");
            _trace.Add("goes on");
        }

        IEnumerator Inner(string name)
        {
            yield return null;
            _trace.Add($"{name} ends");
        }
    }

    /// <summary>
    /// The first condition throws while the routine is being started. The second holds back until
    /// frame 3: the constructor's step was frame 1, and the test makes two more. The third is a
    /// task that has failed before it is waited for.
    /// </summary>
    public static TheoryData<string, object?> Failures => new()
    {
        { "at the yield", Wait.Until(() => throw new InvalidOperationException("no hay")) },
        { "in a later frame", Wait.Until(() => Clock.Frame > 2 ? throw new InvalidOperationException("no hay") : false) },
        { "in a task", Task.FromException(new InvalidOperationException("no hay")) },
    };

    [Theory, MemberData(nameof(Failures))]
    public void AWaitThatFailsEndsItsRoutineAlone(string where, object? wait)
    {
        var broken = _owner.StartRoutine(Steps(wait));
        // Started after the broken one, so it shows that the failure does not keep later routines
        // from running. The single "went on" in the trace is its own.
        var whole = _owner.StartRoutine(Steps(null));
        _game.Step(2);
        Assert.Equal((where, true, true), (where, broken.IsDone, whole.IsDone));
        Assert.Equal(["went on"], _trace);
        Assert.Contains("no hay", Assert.Single(_game.TakeErrors()));

        IEnumerator Steps(object? wait)
        {
            yield return wait;
            _trace.Add("went on");
        }
    }

    [Fact]
    public void EndOfFrameWaitsComeFirstInFirstOutAndNeverTwiceInOneFrame()
    {
        _owner.StartRoutine(Steps("a"));
        _owner.StartRoutine(Steps("b"));
        _game.Step();
        Assert.Equal(["a", "b"], _trace);
        _game.Step();
        Assert.Equal(["a", "b", "a", "b"], _trace);

        IEnumerator Steps(string name)
        {
            while (true)
            {
                // The routine asks for the end of the frame again while such waits are being
                // worked off. The new wait has to count for the next frame, or one step would
                // write the names over and over.
                yield return Wait.EndOfFrame;
                _trace.Add(name);
            }
        }
    }

    [Fact]
    public void RoutinesEndWithTheirObjectsActivityAndNotWithTheComponents()
    {
        var routine = _owner.StartRoutine(Forever());
        _owner.Enabled = false;
        _game.Step();
        Assert.False(routine.IsDone);
        // Deactivating the object ends the routine at once, without a step in between, whereas the
        // disabled component above left it running.
        _owner.Object.Active = false;
        Assert.True(routine.IsDone);
        // Stopping a routine that is already over has to be harmless.
        routine.Stop();

        var doomed = new SceneObject("doomed").Add<Recorder>();
        routine = doomed.StartRoutine(Forever());
        doomed.Object.Destroy();
        // Unlike deactivation, destruction is given a frame before its effect is checked.
        _game.Step();
        Assert.True(routine.IsDone);

        static IEnumerator Forever()
        {
            while (true) yield return null;
        }
    }

    [Fact]
    public void TasksGoOnInTheTaskStepWhoeverEndsTheirWait()
    {
        Signal<int> own = new(), others = new();
        // Runs at once up to its first await, which is why "before" is in the trace without the
        // help of a step.
        var run = Run();
        _game.Step();
        // Setting the signal does not resume the task on the spot: the trace stays as it was until
        // the next step.
        own.Set(7);
        Assert.Equal(["before"], _trace);
        _game.Step();
        Assert.Equal(["before", "got 7"], _trace);

        var worker = new Thread(() => others.Set(Environment.CurrentManagedThreadId));
        worker.Start();
        // Once the worker has been joined, the signal is surely set. If the task had gone on
        // inside Set, on the worker's thread, the trace would show it now.
        worker.Join();
        Assert.Equal(["before", "got 7"], _trace);
        _game.Step();
        Assert.Equal(["before", "got 7", "back from the worker"], _trace);
        _game.Step();
        Assert.Equal(["before", "got 7", "back from the worker", "next frame"], _trace);
        Assert.True(run.IsCompletedSuccessfully);

        async Task Run()
        {
            _trace.Add("before");
            _trace.Add($"got {await own}");
            // The signal carries the worker's thread id, so comparing it with the current one
            // tells which thread the task went on in.
            _trace.Add(await others == Environment.CurrentManagedThreadId ? "still on the worker" : "back from the worker");
            await _game.Host.Clock.NextFrame();
            _trace.Add("next frame");
        }
    }

    [Fact]
    public void WhatFailsIsReportedAlsoWhenNobodyWaitsForIt()
    {
        // The exception comes a frame later, when the caller has long moved on and holds no task
        // to see it by. Forget has to pass it to the log.
        Fail().Forget();
        _game.Step(2);
        Assert.Contains("no hay", Assert.Single(_game.TakeErrors()), StringComparison.Ordinal);

        static async Task Fail()
        {
            await Clock.NextFrame();
            throw new IOException("no hay");
        }
    }
}
