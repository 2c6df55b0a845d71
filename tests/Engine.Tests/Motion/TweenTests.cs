/*
 * Checks how tweens and sequences run on the game's clock: timing, loops, placing, killing,
 * errors, paths and eases. Most tests build a tween, step the host in frames of 0.1 s and compare
 * what was written to a shared trace or value. Building a tween runs none of its delegates, so a
 * test must step, complete or restart it before it expects an entry.
 */
namespace Farmstead.Engine.Tests.Motion;

[Collection(RunningGame.Name)]
public sealed class TweenTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];
    /// <summary>
    /// The start value of tweens that read this field. xUnit makes a new instance for each test
    /// case, so it begins at 1 each time.
    /// </summary>
    private float _value = 1;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ATweenLivesByTheClockAndNeverInsideTheCallThatBuildsIt()
    {
        var tween = Tween.To(() => _value, Trace, 11, 0.5f).WithDelay(0.2f).WithEase(Ease.Linear).OnComplete(() => _trace.Add("done"));
        _game.Step();
        // The delay ends in the second frame, so the start is 6 and not 1. The way to 11 is then 5
        // in 0.5 s, which gives one whole number per frame.
        _value = 6;                                     // the tween reads its start only after the delay
        Assert.Equal([], Take());
        _game.Step(6);
        Assert.Equal(["6", "7", "8", "9", "10", "11", "done"], Take());
        Assert.False(tween.IsAlive);

        // Restart writes the remembered start 6 at once, although the value now stands at 11.
        // Complete then jumps to the end and still calls OnComplete.
        tween.Restart();
        tween.Complete();
        Assert.Equal(["6", "11", "done"], Take());
        // Completing an ended tween writes nothing. The restart writes 6 and waits out the delay
        // again, so the four frames give nothing, 6, 7 and 8. After the kill nothing more comes.
        tween.Complete();
        tween.Restart();
        _game.Step(4);
        tween.Kill();
        _game.Step(9);
        Assert.Equal(["6", "6", "7", "8"], Take());
        Assert.Equal(0, _game.Host.Tweens.Count);
    }

    /// <summary>
    /// Name, tween and expected frames. At half speed a frame of 0.1 s is worth 0.05 s of game
    /// time, so 0.2 s take 4 frames, or 2 in real time or at double own speed. Three loops of 0.1 s
    /// take 6. Zero loops count as one, and even a tween without duration needs one frame.
    /// </summary>
    public static TheoryData<string, Func<TweenTests, Tween>, string> Timings => new()
    {
        { "no duration", t => t.Move(2, 0), "1" },
        { "below no duration", t => t.Move(2, -1), "1" },
        { "game time", t => t.Move(2, 0.2f), "4" },
        { "real time", t => t.Move(2, 0.2f).InRealTime(), "2" },
        { "own speed", t => t.Move(2, 0.2f).WithTimeScale(2), "2" },
        { "three loops", t => t.Move(2, 0.1f).WithLoops(3), "6" },
        { "no loops", t => t.Move(2, 0.1f).WithLoops(0), "2" },
        { "endless", t => t.Move(2, 0.1f).WithLoops(-1), "never" },
        { "endless and timeless", t => t.Move(2, 0).WithLoops(-1), "never" },
        { "a call", t => Tween.Wait(0.1f), "2" },
        { "an endless item", t => Tween.Sequence().Append(t.Move(2, 0.1f).WithLoops(-1)).AppendCall(() => { }), "never" },
        { "an endless and timeless sequence", t => Tween.Sequence().AppendCall(() => { }).WithLoops(-1), "never" },
        { "a loop of sequences", t => Tween.Sequence().Append(Tween.Sequence().AppendWait(0.05f).WithLoops(2)).WithLoops(2), "4" },
    };

    [Theory, MemberData(nameof(Timings))]
    public void ATweenTakesSoManyFramesAtHalfSpeed(string name, Func<TweenTests, Tween> build, string expected)
    {
        _game.Host.Clock.Scale = 0.5f;
        var tween = build(this);
        var frames = 0;
        // The limit ends the endless cases. It must stay above the longest finite case, now 6
        // frames, because reaching it is read as "never".
        while (tween.IsAlive && frames < 20)
        {
            _game.Step();
            frames++;
        }
        Assert.Equal(expected, frames == 20 ? "never" : $"{frames}");
        // The two named cases have no part that moves the value. The others that end must leave it
        // exactly at 2.
        Assert.True(expected == "never" || name is "a call" or "a loop of sequences" || _value == 2, name);
    }

    /// <summary>Item: how it is placed, delay, duration. Expected: when it starts and ends.</summary>
    [Fact]
    public void ASequencePlacesItsItemsByWhatStandsBeforeThem()
    {
        // Join starts with the item before it, Append after all that was placed so far. Without
        // the outer delay, a runs from 0.1 to 0.4, b is placed at 0.4 and runs from 0.6 to 0.7,
        // and c joins b's place and runs from 0.4 to 0.5. The wait leads to 0.8 for the call and
        // d, which needs only 0.1 at double speed. The delay of 1 adds ten frames, so a starts in
        // frame 11.
        Tween.Sequence()
            .Join(Item("a", 0.1f, 0.3f))
            .Append(Item("b", 0.2f, 0.1f))
            .Join(Item("c", 0, 0.1f))
            .AppendWait(0.1f)
            .AppendCall(() => _trace.Add("call"))
            .Append(Item("d", 0, 0.2f).WithTimeScale(2))
            .OnComplete(() => _trace.Add("end"))
            .WithDelay(1);
        for (var tenth = 1; tenth <= 20; tenth++)
        {
            // Written before the step, so whatever follows a number in the trace happened in that
            // frame.
            _trace.Add($"{tenth}");
            _game.Step();
        }
        Assert.Equal(
            "10 11 a 12 13 14 a! c 15 c! 16 b 17 b! 18 call d 19 d! end 20",
            string.Join(' ', Take().SkipWhile(t => t != "10")));

        Tween Item(string name, float delay, float duration)
        {
            var started = false;
            // The getter marks the start, since a tween reads it when its delay is over. The
            // setter checks that no value is written before that.
            return Tween.To(() => { _trace.Add(name); started = true; return 0f; }, _ => Assert.True(started), 1, duration)
                .WithDelay(delay).OnComplete(() => _trace.Add($"{name}!"));
        }
    }

    [Fact]
    public void ASequenceThatLoopsStartsFromWhereItStarted()
    {
        // The second frame ends the first pass and begins the next one at once, so it shows the
        // start value 1 and not 3. Only the last pass leaves 3 behind.
        Tween.Sequence().Append(Move(2, 0.1f)).Append(Move(3, 0.1f)).WithLoops(2);
        for (var frame = 0; frame < 4; frame++)
        {
            _game.Step();
            Trace(_value);
        }
        Assert.Equal(["2", "1", "2", "3"], Take());
    }

    [Fact]
    public void CallsMayKillRestartAndReplace()
    {
        Tween other = Move(5, 1).WithTag("other");
        // Declared before its assignment because the callback needs the tween itself. The callback
        // runs in a step, when the variable is already set.
        Tween first = null!;
        first = Tween.Wait(0.1f, () =>
        {
            _trace.Add("first");
            _game.Host.Tweens.Kill("other");
            // The first call finds one entry and restarts its own tween from within. The second
            // finds two and makes a new tween, which has to wait for the third frame although its
            // time is zero.
            if (_trace.Count < 2) first.Restart();
            else Tween.Wait(0, () => _trace.Add("replaced"));
        });
        _game.Step();
        Assert.False(other.IsAlive);
        _game.Step();
        Assert.Equal(["first", "first"], _trace);
        _game.Step();
        Assert.Equal(["first", "first", "replaced"], _trace);
    }

    [Fact]
    public void AnErrorEndsOneTweenAndADestroyedTagItsOwn()
    {
        var moved = new SceneObject("hen");
        // Carries no explicit tag, yet must end with the object it moves.
        moved.Transform.MoveTo(Vector3.One, 1);
        Tween.To(() => 0f, _ => throw new InvalidOperationException("no hay"), 1, 1).WithTag(moved);
        // The exception ends the callback but not the completion, so OnComplete still runs.
        Tween.Wait(0.1f, () => throw new InvalidOperationException("no grain")).OnComplete(() => _trace.Add("next call"));
        _game.Step();
        Assert.Equal(["next call"], _trace);
        Assert.Collection(_game.TakeErrors(), e => Assert.Contains("hen", e), e => Assert.Contains("no grain", e));
        // Only the move is left: the throwing setter ended its tween, and the wait was over.
        Assert.Equal(1, _game.Host.Tweens.Count);
        moved.Destroy();
        _game.Step();
        Assert.Equal(0, _game.Host.Tweens.Count);
    }

    [Fact]
    public void TwoTweensShareAVectorAndOthersEndWhereTheyShould()
    {
        var moved = new SceneObject("hen").Transform;
        moved.LocalAngles = new Vector3(0, 0, 350);
        // Each move writes its own axis and leaves the other to its neighbour. The nines stand on
        // axes that must be ignored.
        moved.MoveTo(new Vector3(3, 9, 9), 0.5f, VectorAxis.X);
        moved.MoveTo(new Vector3(9, 4, 9), 0.3f, VectorAxis.Y);
        // Takes the short way from 350 over 360 to 30, which is 40 degrees or 10 per frame. Two
        // frames lead to 370, read as 10.
        moved.TurnTo(new Vector3(0, 0, 30), 0.4f).WithEase(Ease.Linear);
        _game.Step(2);
        Assert.Equal(10, moved.LocalAngles.Z, 0.01f);
        _game.Step(3);
        Assert.Equal(new Vector3(3, 4, 0), moved.Position);

        // Relative and beyond 360, this is a full turn from 30 instead of no turn at all. It makes
        // 90 degrees per frame: 120 after the first, 30 again after the fourth.
        moved.TurnTo(new Vector3(0, 0, 360), 0.4f, RotateMode.FastBeyond360, relative: true).WithEase(Ease.Linear);
        // Pushes the position away and has to bring it back exactly, here in the fourth frame.
        moved.Punch(Vector3.One, 0.35f);
        _game.Step();
        Assert.Equal(120, moved.LocalAngles.Z, 0.01f);
        Assert.NotEqual(new Vector3(3, 4, 0), moved.Position);
        _game.Step(3);
        Assert.Equal(30, moved.LocalAngles.Z, 0.01f);
        Assert.Equal(new Vector3(3, 4, 0), moved.Position);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APathKeepsItsSpeedAndAnOvershootStaysOnIt(bool curved)
    {
        var moved = new SceneObject("hen").Transform;
        // The points lie 1 and 3 apart, but speed must follow length and not the number of points:
        // 4 units in 0.4 s make 1 per frame.
        Along(new MotionPath([new(1, 0, 0), new(4, 0, 0)], curved), 0.4f).WithEase(Ease.Linear);
        _game.Step();
        Assert.Equal(1, moved.Position.X, 0.05f);
        _game.Step(2);
        Assert.Equal(3, moved.Position.X, 0.05f);
        _game.Step();
        Assert.Equal(new Vector3(4, 0, 0), moved.Position);
        // This ease goes beyond 1 before it settles, so without a limit the position would pass 8.
        Along(new MotionPath([new(8, 0, 0)], curved), 1).WithEase(Ease.OutBack);
        for (var frame = 0; frame < 10; frame++)
        {
            _game.Step();
            Assert.InRange(moved.Position.X, 4, 8);
        }

        Tween Along(MotionPath path, float duration) => Tween.Along(() => moved.Position, value => moved.Position = value, path, duration);
    }

    [Fact]
    public void EasesStartAtZeroEndAtOneAndMirrorEachOther()
    {
        // Relies on the order of the enum: the eases before Flash stand in threes, first in, then
        // out, then both. An ease inserted out of this order breaks the arithmetic below.
        for (var kind = Ease.InSine; kind < Ease.Flash; kind += 3)
        {
            for (var time = -0.1f; time <= 1.1f; time += 0.1f)
            {
                // Out is in turned around both ways, and the third kind mirrors itself around the
                // middle. The times reach slightly beyond 0 and 1 on purpose of the same rule
                // holding there.
                Assert.Equal(1 - kind.At(1 - time), (kind + 1).At(time), 1e-5f);
                Assert.Equal(1 - (kind + 2).At(1 - time), (kind + 2).At(time), 1e-5f);
            }
            Assert.True(kind.At(0.5f) < 0.5f && Math.Abs(kind.At(0.001f)) < 0.01f && kind.At(0.999f) > 0.9f, $"{kind}");
        }
    }

    [Fact]
    public void RunningTweensAllocateNothing()
    {
        for (var i = 0; i < 300; i++) new SceneObject("hen").Transform.MoveTo(Vector3.One, 100).WithEase((Ease)(i % 36));
        // Lets the first frames, in which tweens begin and read their start values, pass before
        // the measuring. The duration of 100 s keeps any from ending during it.
        _game.Step(3);
        Assert.Equal(0, Memory.AllocatedBy(() =>
        {
            for (var frame = 0; frame < 10; frame++) _game.Host.Tweens.Step();
        }));
    }

    private void Trace(float value)
    {
        _value = value;
        _trace.Add($"{value:0.#}");
    }

    /// <summary>
    /// Changes the value without a trace entry, for tests that look at the value or the frames.
    /// </summary>
    private Tween Move(float end, float duration) => Tween.To(() => _value, v => _value = v, end, duration);

    /// <summary>
    /// Empties the trace as well, so the next assertion sees only what came after this call.
    /// </summary>
    private string[] Take()
    {
        var taken = _trace.ToArray();
        _trace.Clear();
        return taken;
    }
}
