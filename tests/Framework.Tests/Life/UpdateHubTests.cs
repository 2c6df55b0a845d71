/*
 * Drives MainGameBehaviour with frames of chosen length and checks when and in what order it calls
 * its listeners. Handlers write into a shared trace, or note the unscaled time, and the test
 * compares the result with the expected sequence. The hub is fetched after the host is made, and
 * handlers are added before the steps that should reach them. Timed events, updaters of each
 * phase, failing handlers, and pausing and quitting are covered.
 */
using Farmstead.Life;

namespace Farmstead.Framework.Tests.Life;

[Collection(RunningGame.Name)]
public sealed class UpdateHubTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly MainGameBehaviour _hub = MainGameBehaviour.Instance;
    private readonly List<string> _trace = [];

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// All timed events come with the first frame, and from then on by the clock on the wall, whatever the speed of the game.
    /// </summary>
    [Fact]
    public void TimedEventsKeepToRealTime()
    {
        var (often, sometimes, rarely) = (new List<double>(), new List<double>(), new List<double>());
        _hub.OftenUpdateEvent += () => often.Add(Clock.UnscaledTime);
        _hub.SometimeUpdateEvent += () => sometimes.Add(Clock.UnscaledTime);
        _hub.RarelyUpdateEvent += () => rarely.Add(Clock.UnscaledTime);
        // A scale of zero stops scaled time, so events that still come can only follow
        // UnscaledTime.
        _game.Host.Clock.Scale = 0;
        _game.Step(240, 0.25);
        // The times fit due moments counted from -1 with at most one call a frame: often at -1, 0,
        // 1, 2, sometimes at -1, 4, 9, and rarely at -1, 29, 59. Over 60 seconds that makes 62, 13
        // and 3 calls.
        Assert.Equal([0.25, 0.5, 1, 2, 3], often[..5]);
        Assert.Equal([0.25, 4, 9, 14, 19], sometimes[..5]);
        Assert.Equal([0.25, 29, 59], rarely);
        Assert.Equal((62, 13), (often.Count, sometimes.Count));
    }

    [Fact]
    public void ALongFrameIsMadeUpForOnceAFrame()
    {
        // These frames use up the calls that come at the start, before anybody listens.
        _game.Step(2, 0.25);
        _hub.OftenUpdateEvent += () => _trace.Add("1");
        _hub.OnConditionRefresh += () => _trace.Add("refresh");
        _hub.SometimeUpdateEvent += () => _trace.Add("5");
        _hub.RarelyUpdateEvent += () => _trace.Add("30");
        _game.Step(1, 3.5);
        Assert.Equal(["1", "refresh", "5"], _trace);
        _game.Step(5, 0.01);
        // The long frame ran from 0.5 to 4 and passed the seconds 1, 2, 3 and 4. It brought one
        // call, the next three short frames one each, and the last two none.
        Assert.Equal(4, _trace.Count(t => t == "1"));
        _trace.Clear();
        // Whoever moved the clock wants everybody to look again.
        _hub.UpdateAll();
        // None of the three is due yet, but UpdateAll calls them at once, and leaves
        // OnConditionRefresh out.
        Assert.Equal(["1", "5", "30"], _trace);
    }

    [Fact]
    public void EachPhaseCallsItsUpdatersAndThoseThatJoinMeanwhile()
    {
        _hub.UpdateEvent += () => _trace.Add("event");
        foreach (var phase in Enum.GetValues<EngineUpdateType>()) _hub.AddUpdater(phase, () => _trace.Add($"{phase}"));
        // An updater that is added while its phase runs still gets its turn in that frame.
        _hub.AddUpdater(EngineUpdateType.Default, () => _hub.AddUpdater(EngineUpdateType.Default, Join));
        _hub.AddUpdater(EngineUpdateType.Late, Join);
        // Added and removed before the frame, Join must not be called in the late phase, so
        // "joined" appears once.
        _hub.RemoveUpdater(EngineUpdateType.Late, Join);
        _game.Step(1, 0.02);
        Assert.Equal(["Fixed", "event", "Default", "joined", "Late"], _trace);

        void Join() => _trace.Add("joined");
    }

    [Fact]
    public void WhoeverLeavesCostsNobodyElseATurn()
    {
        _hub.AddUpdater(EngineUpdateType.Default, Leave);
        _hub.AddUpdater(EngineUpdateType.Default, () => _trace.Add("next"));
        // Leave removes itself while the hub goes through its updaters; if the rest moved up
        // unnoticed, "next" would miss the first frame.
        _game.Step(2, 0.02);
        Assert.Equal(["left", "next", "next"], _trace);

        void Leave()
        {
            _trace.Add("left");
            _hub.RemoveUpdater(EngineUpdateType.Default, Leave);
        }
    }

    [Fact]
    public void WhoeverFailsSilencesNobodyElse()
    {
        _hub.OftenUpdateEvent += Fail;
        _hub.OftenUpdateEvent += () => _trace.Add("1");
        _hub.AddUpdater(EngineUpdateType.Default, Fail);
        _hub.AddUpdater(EngineUpdateType.Default, () => _trace.Add("frame"));
        // The often event comes in both of these first frames, so each failing handler fails twice
        // before its neighbours' turn.
        _game.Step(2, 0.02);
        Assert.Equal(["1", "frame", "1", "frame"], _trace);
        Assert.All(_game.TakeErrors(), static error => Assert.Contains("no hay", error));

        static void Fail() => throw new InvalidOperationException("no hay");
    }

    [Fact]
    public void PauseSavesLastWhoeverFailsBefore()
    {
        // Saving is subscribed first but expected last, so the order comes from the hub and not
        // from the subscriptions.
        _hub.ApplicationTryExitEventForSaving += () => _trace.Add("save");
        _hub.ApplicationTryExitEvent += () => _trace.Add("exit");
        _hub.ApplicationPauseEvent += _ => throw new InvalidOperationException("no hay");
        _hub.ApplicationPauseEvent += paused => _trace.Add($"pause {paused}");
        _game.Host.Application.SetPaused(true);
        _game.Host.Application.SetPaused(false);
        Assert.Equal(["pause True", "exit", "save", "pause False"], _trace);
        Assert.Contains("no hay", Assert.Single(_game.TakeErrors()));
        // A pause raises the exit events as well, but only a real Quit sets IsQuiting.
        Assert.False(MainGameBehaviour.IsQuiting);
        _game.Host.Application.Quit();
        Assert.True(MainGameBehaviour.IsQuiting);
    }
}
