/*
 * Checks the two clocks of the game: the running time that can be slowed, sped up or stopped, and
 * the calendar time with its midnight, debug shifts and saved offset. Time scales are held by key
 * and multiplied, so tests set and remove keys and then read the resulting values from Clock. For
 * the calendar the tests move the host's time or add debug time, then compare the manager with
 * Clock.UtcNow. Callbacks write into one trace, which shows their order and how often they came.
 */
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Framework.Tests.Services;

[Collection(RunningGame.Name)]
public sealed class TimeTests : IDisposable
{
    private readonly TestHost _game = new(zone: 2);
    private readonly List<string> _trace = [];

    /// <summary>
    /// The field initialisers have run by now, so the host exists before the container is put into
    /// its scene.
    /// </summary>
    public TimeTests() => new SceneObject(nameof(GameContainer)).Add<GameContainer>().CreateInitializeEntity();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheGameRunsAtTheProductOfAllThatIsAskedFor()
    {
        var time = TimeManager.Instance;
        time.OnZeroTimeScaleSet += () => _trace.Add($"stops from {Clock.Scale}");
        time.OnDefaultTimeScaleSet += () => _trace.Add("normal");
        time.SetTimeScale(0.5f, "slow");
        time.SetTimeScale(4, "fast");
        // 0.5 times 4 gives 2, and both the fixed and the largest step grow by the same factor.
        Assert.Equal((2f, 2 * time.DefaultFixedDeltaTime, 2 * time.DefaultMaxDeltaTime), (Clock.Scale, Clock.FixedDelta, Clock.MaximumDelta));
        time.RemoveTimeScale("slow");
        // Replaces the 4 held under this key. The handler still reads 4 from Clock, so the event
        // is raised before the new scale is applied.
        time.SetZeroImmediate("fast");
        Assert.Equal((0f, 0f), (Clock.Scale, Clock.MaximumDelta));
        // Without any key the product is 1 again, which raises the event for the normal scale.
        time.RemoveTimeScale("fast");
        Assert.Equal((1f, time.DefaultFixedDeltaTime, time.DefaultMaxDeltaTime), (Clock.Scale, Clock.FixedDelta, Clock.MaximumDelta));
        Assert.Equal(["stops from 4", "normal"], _trace);
    }

    [Fact]
    public void AChangeOverTimeRunsWhileTheGameStandsStill()
    {
        var time = TimeManager.Instance;
        time.SetZeroImmediate("key");
        // The change takes one second of real time, since game time would never move from 0. After
        // five frames it is halfway, and the next six finish it.
        time.SetDefaultTween(1, "key", () => _trace.Add("done"));
        _game.Step(5);
        Assert.InRange(Clock.Scale, 0.1f, 0.95f);
        var before = Clock.Time;
        _game.Step(6);
        Assert.Equal(["done"], _trace);
        // Six frames are 0.6 real seconds, but game time gained less while the scale was still
        // rising.
        Assert.InRange(Clock.Time - before, 0.3, 0.6);

        time.SetTimeScaleTween(TimeChangeInfo.DefaultSlowMo, "key", () => _trace.Add("slow"));
        // Setting the same key directly ends the change under way: its callback is not called, and
        // it does not overwrite the 3 later.
        time.SetTimeScale(3, "key");
        _game.Step(10);
        Assert.Equal(3, Clock.Scale);
        Assert.Equal(["done"], _trace);
    }

    [Fact]
    public void SomeThingsRestWhileTheGameStandsStill()
    {
        var resting = new SceneObject("resting").Add<Resting>();
        resting.Trace = _trace;
        // Five scales bring only two calls, one for stopping and one for going on; moving from 0.5
        // at the start or from 1 to 2 is no switch.
        foreach (var scale in new[] { 0.5f, 0, 0.0005f, 1, 2 }) TimeManager.Instance.SetTimeScale(scale, "key");
        Assert.Equal(["False", "True"], _trace);
        // A disabled handler is not told of the stop, so the count stays at two.
        resting.Enabled = false;
        TimeManager.Instance.SetZeroImmediate("key");
        Assert.Equal(2, _trace.Count);
    }

    [Fact]
    public void MidnightIsAnnouncedOnceHoweverManyPass()
    {
        _game.Time.Advance(new TimeSpan(11, 59, 59));
        var clock = CommonDateManager.Instance;
        clock.OnTickEvent += () => _trace.Add("tick");
        // Fails at a change of the time left; the tick and the new day must be announced all the
        // same.
        clock.NextDayTimer.OnValueChangedEvent += static _ => throw new InvalidOperationException("It shows the time and fails.");
        clock.OnDayChanged += () => _trace.Add($"new day, {clock.NextDayTimer.Value.TotalHours:0} h left");
        Assert.Equal(TimeSpan.FromSeconds(1), clock.NextDayTimer.Value);
        // One frame of two seconds, which ends a second after midnight.
        _game.Step(1, 2);
        Assert.Equal(["tick", "new day, 24 h left"], _trace);
        // Three days and one hour pass three midnights but give one announcement, and 23 hours
        // remain until the next one.
        clock.AddDebugTime(TimeSpan.FromHours(73));
        Assert.Equal(["tick", "new day, 23 h left"], _trace[2..]);
        Assert.Equal(Clock.UtcNow.AddHours(73), clock.Now);
        Assert.InRange(clock.SessionTime, TimeSpan.FromHours(73), TimeSpan.FromHours(73.01));
        // When the clock is set back again, the next day is not three days away for that.
        clock.ClearDebug();
        clock.RefreshDate();
        Assert.Equal((Clock.UtcNow, 24), (clock.Now, Math.Round(clock.NextDayTimer.Value.TotalHours)));
        Assert.Contains("shows the time and fails", Assert.Single(_game.TakeErrors()));
    }

    /// <summary>A clock that was moved further would be back at the next start.</summary>
    [Fact]
    public void TheClockIsMovedByAYearAtMost()
    {
        var clock = CommonDateManager.Instance;
        // Each move adds to the one before and the sum is held between -365 and 365 days: 365 +
        // 365 stays 365, and -365 - 2 stays -365.
        foreach (var (days, moved) in new[] { (365, 365), (365, 365), (-365, 0), (-365, -365), (-2, -365) })
        {
            clock.AddDebugTime(TimeSpan.FromDays(days));
            Assert.Equal(Clock.UtcNow.AddDays(moved), clock.Now);
        }
    }

    [Fact]
    public void TimeThatDoesNotCountStaysSoInTheNextVersion()
    {
        var clock = CommonDateManager.Instance;
        clock.AddOffset(TimeSpan.FromSeconds(-30));
        // Offsets add up: -30 and -12 make -42 seconds, and the update of the save record must
        // leave that sum alone.
        clock.AddOffset(TimeSpan.FromSeconds(-12));
        Assert.Equal(clock.Now.AddSeconds(-42), clock.NowWithOffset);
        var record = StovanicSave.Instance.GetData<CommonDateSaveData>()!;
        record.ProcessApplicationUpdate(new("1.9"), new("1.10"));
        Assert.Equal(clock.Now.AddSeconds(-42), clock.NowWithOffset);
        _game.Time.Advance(TimeSpan.FromMilliseconds(250));
        // The rounded time drops the quarter of a second, and RoundOffset keeps it.
        Assert.Equal((0, 250), (clock.NowRounded.Millisecond, clock.RoundOffset.TotalMilliseconds));
    }

    /// <summary>
    /// A text needs both number and unit, so "5" and "h" are refused, while a bare number counts as
    /// seconds.
    /// </summary>
    [Theory]
    [InlineData("1d2h3m4s", "1.02:03:04")]
    [InlineData("90m", "01:30:00")]
    [InlineData(30.0, "00:00:30")]
    [InlineData("5", null)]
    [InlineData("h", null)]
    [InlineData("", null)]
    public void DurationsAreWrittenShort(object written, string? expected)
    {
        var info = new TimeInfo();
        Assert.Equal(expected, info.TryRead(written) ? info.Time.ToString() : null);
    }

    private sealed class Resting : TimeScaleHandler
    {
        public List<string> Trace { get; set; } = [];

        protected override void SwitchActivity(bool isActive) => Trace.Add($"{isActive}");
    }
}
