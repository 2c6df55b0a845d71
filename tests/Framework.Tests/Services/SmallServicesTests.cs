/*
 * Covers the small helpers that other code leans on: events by key, stored preferences, routines
 * run one after another, locks on repeated effects, and timers. A test advances the host frame by
 * frame, a tenth of a second each, and compares what its callbacks wrote into the shared trace.
 * Several tests include a callback that throws on purpose: the others must still run, and the
 * error must turn up exactly once in the host's list. TakeErrors is therefore part of the check.
 */
using System.Collections;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Framework.Tests.Services;

[Collection(RunningGame.Name)]
public sealed class SmallServicesTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EventsReachTheirHandlersAndOneTimersOnce()
    {
        var events = EventsManager.Instance;
        events.Subscribe("egg", new Handler(_ => _trace.Add("once")), shouldAutoUnsubscribe: true);
        Handler? leaving = null;
        // Changes the list of handlers while Send is going through it. The handler after it must
        // not be skipped, and the one it adds must not hear the current event, only the next: the
        // second Send gives "stays", then "new".
        leaving = new Handler(key =>
        {
            _trace.Add("leaves");
            events.Unsubscribe(key, leaving!);
            events.Subscribe(key, new Handler(_ => _trace.Add("new")), shouldAutoUnsubscribe: true);
        });
        events.Subscribe("egg", leaving);
        events.Subscribe("egg", new Handler(_ => throw new InvalidOperationException("a rotten egg")), shouldAutoUnsubscribe: true);
        events.Subscribe("egg", new Handler(_ => _trace.Add("stays")));
        events.Send("egg");
        events.Send("hay");
        Assert.Equal(["once", "leaves", "stays"], _trace);
        Assert.Contains("a rotten egg", Assert.Single(_game.TakeErrors()), StringComparison.Ordinal);
        _trace.Clear();
        events.Send("egg");
        Assert.Equal(["stays", "new"], _trace);
    }

    /// <summary>
    /// The last value is the smallest double above zero, which a detour through float would turn
    /// into 0.
    /// </summary>
    [Theory]
    [InlineData(1.5)]
    [InlineData(-2.0)]
    [InlineData(double.NegativeInfinity)]
    [InlineData(4.9406564584124654E-324)]
    public void DoublesComeBackBitForBit(double value)
    {
        Assert.Equal(7, CustomPrefs.Double.ReadValue("price", 7));
        CustomPrefs.Double.WriteValue("price", value);
        Assert.Equal(value, CustomPrefs.Double.ReadValue("price", 7));
        // The stored -1 reads as false although the default is true, so the default does not stand
        // in for an unusual number.
        Preferences.Set("flag", -1);
        Assert.False(CustomPrefs.Bool.ReadValue("flag", true));
    }

    [Fact]
    public void StepsFollowEachOtherAndAreAskedInTheirTurn()
    {
        // ExecuteRoutine runs up to the first yield at once, so "first" is there before any frame.
        // It waits one frame, then "nothing" gives no routine and takes no frame, so "last" is
        // asked in the same step.
        DelayManager.Instance.ExecuteRoutine(SequentialExecutorUtils.Process([new Step("first", 1, _trace), new Step("nothing", -1, _trace), new Step("last", 0, _trace)]));
        Assert.Equal(["first"], _trace);
        _game.Step();
        Assert.Equal(["first", "nothing", "last"], _trace);
    }

    [Fact]
    public void AStepThatFailsHoldsNobodyUpAndAFlowThatIsStoppedEndsItsStep()
    {
        // The null trace makes "broken" throw as soon as it is asked for its routine. "runs" would
        // need three frames and is stopped after one, so "never" does not get its turn.
        var flow = DelayManager.Instance.ExecuteRoutine(SequentialExecutorUtils.Process(
            [new Step("broken", 0, null!), new Step("runs", 3, _trace), new Step("never", 0, _trace)]));
        _game.Step();
        // Stopping must also dispose the routine of the step under way; that is what runs its
        // finally block and writes "runs ends".
        flow.Stop();
        _game.Step(5);
        Assert.Equal(["runs", "runs ends"], _trace);
        Assert.Single(_game.TakeErrors());
    }

    [Fact]
    public void AnEffectIsLockedForAMomentOfRealTime()
    {
        var info = new MulticallInfo("coins", 0.15f);
        Assert.True(MulticallLockerUtils.TryPlay(info));
        Assert.False(MulticallLockerUtils.TryPlay(info));
        Assert.True(MulticallLockerUtils.TryPlay(info with { Key = "gems" }));
        // With the game at a standstill only real time passes: two frames make 0.2 seconds, more
        // than the lock of 0.15.
        _game.Host.Clock.Scale = 0;
        _game.Step(2);
        Assert.True(MulticallLockerUtils.TryPlay(info));
    }

    [Fact]
    public void ATimerEndsOnceWithItsLastTickAsGiven()
    {
        var timer = new UnscaledTimer(0.25f);
        timer.OnTick += delta => _trace.Add(FormattableString.Invariant($"{delta:0.0}"));
        timer.OnComplete += () => _trace.Add($"done {timer.CurrentValue}");
        timer.Start();
        // A timer that is started twice still runs only once.
        timer.Start();
        // 0.25 seconds need three frames of 0.1. The last tick reports the full 0.1 although only
        // 0.05 was left, and the value ends at 0, not below. The other three frames add nothing.
        _game.Step(6);
        Assert.Equal(["0.1", "0.1", "0.1", "done 0"], _trace);
    }

    [Fact]
    public void OneTimerThatFailsStopsNoOther()
    {
        var failing = new UnscaledTimer(0.1f);
        failing.OnComplete += () => throw new InvalidOperationException("broken bell");
        failing.Start();
        var other = new UnscaledTimer(0.5f);
        other.OnComplete += () => _trace.Add("rings");
        other.Start();
        _game.Step(8);
        Assert.Equal(["rings"], _trace);
        Assert.Contains("broken bell", _game.TakeErrors().Single());
    }

    [Fact]
    public void ACountdownSaysThatItIsOverUntilItIsSetAgain()
    {
        var timer = new LocalTimer();
        timer.SetTimerValue(2);
        timer.OnFinished += () => _trace.Add($"{timer.Ratio}");
        // From 2 the value goes to 1, 0 and -1. OnFinished comes at 0 and again at -1, with ratios
        // 0 and -1/2; after the new start the value is 1 and nothing is raised.
        for (var i = 0; i < 3; i++) timer.Refresh(1);
        timer.SetTimerValue(2);
        timer.Refresh(1);
        Assert.Equal(["0", "-0.5"], _trace);
    }

    private sealed class Handler(Action<string> react) : IEventHandler
    {
        public void OnEvent(string key, object[] parameters) => react(key);
    }

    private sealed class Step(string name, int frames, List<string> trace) : ISequentialExec
    {
        public IEnumerator? ProcessRoutine()
        {
            trace.Add(name);
            // A negative count stands for a step without a routine, while 0 gives a routine that
            // ends without waiting.
            return frames < 0 ? null : Run();
        }

        private IEnumerator Run()
        {
            try
            {
                for (var i = 0; i < frames; i++) yield return null;
            }
            finally
            {
                // Reached when the loop ends and also when the routine is disposed halfway. Steps
                // of at most one frame stay silent, which keeps the other traces short.
                if (frames > 1) trace.Add($"{name} ends");
            }
        }
    }
}
