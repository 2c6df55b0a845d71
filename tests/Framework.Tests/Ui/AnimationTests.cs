/*
 * Checks how UI animations run in time, by stepping a game and reading positions or scales after
 * the steps. Most tests share two elements, each with its own tween settings, inside one sequence
 * that the constructor puts together. A test changes those settings first, then starts a play,
 * then steps. Describe turns the state of both elements into a short text, which is compared with
 * expectations such as "0/0 .5/.5 1/1". The later tests make objects of their own for extensions,
 * punches and springs.
 */
using System.Globalization;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>Plays of two things that move from x 0 to x 1, looked at every tenth of a second.</summary>
[Collection(RunningGame.Name)]
public sealed class AnimationTests : IDisposable
{
    /// <summary>
    /// The value that a play runs towards. StartAnimation takes a pair of them, from and to, so
    /// (Hide, Show) there is a play forwards.
    /// </summary>
    private const AnimationTargetValueType Show = AnimationTargetValueType.Target;
    private const AnimationTargetValueType Hide = AnimationTargetValueType.Start;

    /// <summary>
    /// Stands first because initialisers run in order, and so the game runs before the constructor
    /// makes any scene object.
    /// </summary>
    private readonly TestHost _game = new();
    /// <summary>
    /// Kept in a field so that a row can still change it after the element has been built. With 0.2
    /// seconds, each step of a tenth covers half the way.
    /// </summary>
    private readonly LocalMoveUiTweenSettings _first = new() { EndValue = Vector3.UnitX, Duration = 0.2f };
    private readonly LocalMoveUiTweenSettings _second = new() { EndValue = Vector3.UnitX, Duration = 0.2f };
    private readonly DynamicUiElement _element;
    private readonly DynamicUiElementsSequence _sequence;

    public AnimationTests()
    {
        var other = new SceneObject("second").Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { _second });
        _element = new SceneObject("first").Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { _first });
        _sequence = new SceneObject("both").Add<DynamicUiElementsSequence>();
        // The order counts: Second and Describe rely on the other element being at index 1.
        _sequence.SequenceInfo.ElementInfos.AddRange(
            [new DynamicUiElementInfo { AnimationTween = _element }, new DynamicUiElementInfo { AnimationTween = other }]);
    }

    /// <summary>
    /// What is authored, the direction, and the x of both after each tenth of a second; a star when the play has called back.
    /// </summary>
    public static TheoryData<string, Action<AnimationTests>, AnimationTargetValueType, string> Plays => new()
    {
        { "side by side", _ => { }, Show, "0/0 .5/.5 1/1*" },
        {
            "delays of the start, of the elements and of their settings add up",
            t =>
            {
                // The first moves after 0.5 + 0.1 = 0.6 seconds and arrives at 0.9, so .33 is seen
                // at 0.7. The second follows it, waits 0.2 + 0.1 more, moves from 1.2 on and
                // arrives at 1.5, which is the sixteenth look.
                t._sequence.StartShowDelay = 0.5f;
                foreach (var settings in new[] { t._first, t._second }) (settings.Duration, settings.Delay) = (0.3f, 0.1f);
                t.Second.SequenceType = TweenSequenceType.Successively;
                t.Second.Delay = 0.2f;
            },
            Show, "0/0 0/0 0/0 0/0 0/0 0/0 0/0 .33/0 .67/0 1/0 1/0 1/0 1/0 1/.33 1/.67 1/1*"
        },
        { "a hide goes back", _ => { }, Hide, "1/1 .5/.5 0/0*" },
        {
            "a hide has its own time, and no delay of the start",
            t => (t._sequence.StartShowDelay, t._sequence.SequenceInfo.CommonHideDelay, t._first.HideDuration) = (1, 0.1f, 0), Hide,
            "1/1 0/1 0/.5 0/0*"
        },
        {
            "nobody waits for an element outside",
            t => (t.Second.SequenceType, t._second.Duration) = (TweenSequenceType.None, 0.4f), Show, "0/0 .5/.25 1/.5* 1/.75* 1/1*"
        },
        { "an unset ease leaves a property out, at its first value", t => t._first.Ease = Ease.Unset, Show, "0/0 0/.5 0/1*" },
        {
            "what is not reset goes on from where it is",
            t =>
            {
                // Without the reset the play starts from the 3 that is set below and not from 0,
                // so half-way from 3 to 1 it stands at 2.
                t._first.IsResetOnStart = false;
                t._element.Transform.LocalPosition = new Vector3(3, 0, 0);
            },
            Show, "3/0 2/.5 1/1*"
        },
        { "twice as fast", t => (t.Second.TimeScale, t._second.Duration) = (2, 0.4f), Show, "0/0 .5/.5 1/1*" },
        { "three times over", t => t._sequence.With("showLoopsCount", 3), Show, "0/0 .5/.5 0/0 .5/.5 0/0 .5/.5 1/1*" },
        { "without end", t => t._sequence.With("showLoopsCount", -1), Show, "0/0 .5/.5 0/0 .5/.5 0/0 .5/.5 0/0" },
    };

    /// <summary>
    /// Looked up by index at each use, so it throws once the second entry has been removed from the
    /// sequence.
    /// </summary>
    private DynamicUiElementInfo Second => _sequence.SequenceInfo.ElementInfos[1];

    public void Dispose() => _game.Dispose();

    [Theory, MemberData(nameof(Plays))]
    public void APlayTakesTheTimeThatWasWritten(string rule, Action<AnimationTests> author, AnimationTargetValueType direction, string expected)
    {
        // Comes before Create, so that the sequence is created from what the row has written.
        author(this);
        var calls = 0;
        _sequence.Create();
        _sequence.Animate(direction, () => calls++);
        // The query is lazy: the steps are taken only while string.Join runs through it below. It
        // must be run through just once, since a second pass would step the game further. The
        // first look takes no step and shows the state right after Animate.
        var seen = expected.Split(' ').Select((_, i) =>
        {
            if (i > 0) _game.Step();
            // The count is not reset, so the star stays on every later look. "1/.5* 1/.75*" means
            // that the call came at 0.2 seconds while the second was still moving.
            return Describe() + (calls > 0 ? "*" : "");
        });
        // The rule is compared with itself only so that a failure names the row.
        Assert.Equal((rule, expected), (rule, string.Join(' ', seen)));
        // The star cannot tell one call from two, and this can. Zero is allowed because a play
        // without end does not call back. It has to follow the comparison, which is what makes
        // time pass.
        Assert.True(calls <= 1);
    }

    [Fact]
    public void OnlyTheLastPlayCallsBack()
    {
        var trace = new List<string>();
        // Only a show animation is given, so the hide further down plays the same sequence
        // backwards.
        var pair = new DynamicShowHideUiElementsSequence().With("showAnimation", _sequence);
        pair.Create();
        pair.Show(() => trace.Add("first"));
        _game.Step();
        pair.Show(() =>
        {
            trace.Add("second");
            // Starts the hide from within the callback of the show. The "finished" listener must
            // still be called, and the pair must count as animating afterwards.
            pair.Hide(() => trace.Add("hidden"));
        });
        pair.OnShowFinished(() => trace.Add("finished"));
        // The second show begins anew: the .5 that the first had reached is gone before any
        // further step.
        Assert.Equal("0/0", Describe());
        _game.Step(2);
        Assert.Equal(["second", "finished"], trace);
        Assert.True(pair.IsAnimating);
        _game.Step(3);
        Assert.Equal(["second", "finished", "hidden"], trace);
        Assert.False(pair.IsAnimating);

        pair.Show(() => trace.Add("closed"));
        _game.Step();
        pair.Close();
        // Five steps would be enough to finish the show. Close has to leave both half-way and drop
        // the callback, so the trace stays at its three entries.
        _game.Step(5);
        Assert.Equal((".5/.5", 3), (Describe(), trace.Count));

        // A forced hide needs no step: it returns null, has called back already and leaves both at
        // 0.
        Assert.Null(pair.Hide(() => trace.Add("forced"), isForce: true));
        Assert.Equal(("0/0", "forced"), (Describe(), trace[^1]));
        // A pair without any animation calls back at once, so a caller that waits for it is not
        // left hanging.
        new DynamicShowHideUiElementsSequence().Show(() => trace.Add("nothing to play"));
        Assert.Equal("nothing to play", trace[^1]);
    }

    /// <summary>A show moves the first to x 1; a hide of its own takes the second away to x 5.</summary>
    [Theory]
    [InlineData(true, "1/0")]
    [InlineData(false, "1/5")]
    public void AForcedLookEndsWhateverPlays(bool isShown, string expected)
    {
        _second.EndValue = new Vector3(5, 0, 0);
        var hide = new SceneObject("away").Add<DynamicUiElementsSequence>();
        // Has to come before the removal in the next line, because Second reads index 1 of the
        // list that is shortened there.
        hide.SequenceInfo.ElementInfos.Add(Second);
        _sequence.SequenceInfo.ElementInfos.RemoveAt(1);
        var pair = new DynamicShowHideUiElementsSequence().With("showAnimation", _sequence).With("hideAnimation", hide);
        pair.Create();
        // Starts the opposite of the look that is forced later, so that there is a play under way
        // to be ended.
        if (isShown) pair.Hide();
        else pair.Show();
        _game.Step();
        if (isShown) pair.ForceShow();
        else pair.ForceHide();
        // Longer than any play here, so a play that had survived the forced look would show in the
        // positions.
        _game.Step(5);
        // Describe cannot be used here, as it needs the entry that was removed. For "1/5" the
        // interrupted show of the first has to end at 1, not stay at .5, and the hide has to be at
        // its end, 5.
        Assert.Equal(expected, $"{_element.Transform.LocalPosition.X}/{hide.SequenceInfo.ElementInfos[0].AnimationTween.Transform.LocalPosition.X}");
    }

    /// <summary>The x of both after each tenth of a second, while progress comes twice.</summary>
    [Theory]
    [InlineData(false, false, "0/0 .5/.5 1/1 1/1 1/1 1/1 1/1")]
    [InlineData(true, false, "0/0 .5/.5 0/0 .5/.5 0/0 .5/.5 0/0")]
    [InlineData(false, true, "0/0 .5/.5 1/1 .5/.5 0/0 0/0 0/0")]
    [InlineData(true, true, "0/0 .5/.5 1/1 .5/.5 0/0 .5/.5 1/1")]
    public void ProgressPlaysAnAnimationOnceAtATime(bool isLoop, bool isPingPong, string expected)
    {
        var info = new DynamicAutoplayInfo()
            .With("sequence", new DynamicShowHideUiElementsSequence().With("showAnimation", _sequence))
            .With("isLoop", isLoop).With("isPingPong", isPingPong);
        var progress = new SceneObject("progress").Add<DynamicProgressUiElement>().With("autoplayInfo", info);
        progress.Create();
        var seen = new List<string>();
        for (var i = 0; i < 7; i++)
        {
            // Progress comes at the first two looks, with 0 and then 0.5. The second call falls
            // into the running play and must not start it again, or the third look would show .5
            // and not 1.
            if (i < 2) progress.ApplyProgress(i / 2f);
            seen.Add(Describe());
            _game.Step();
        }
        Assert.Equal(expected, string.Join(' ', seen));
        // The last step has left the looping rows in the middle of a way, so a play that went on
        // after Hide would be noticed.
        progress.Hide();
        var left = Describe();
        _game.Step(3);
        Assert.Equal(left, Describe());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnExtensionMovesEachPlayFurther(bool isRepeated)
    {
        // The offset is added before each play and stays: the end is 1 + 1 = 2 in the first play,
        // then 3, then 4.
        _element.With("exts", new List<DynamicUiElementExt> { new MoveOffsetEndDynamicExt().With("offset", Vector3.UnitX) });
        for (var end = 2; end < 5; end++)
        {
            if (isRepeated) _sequence.RepeatShow();
            else _element.StartAnimation(Hide, Show);
            // 0.3 seconds, a little more than the 0.2 that a play takes, so the end is reached.
            _game.Step(3);
            Assert.Equal(end, _element.Transform.LocalPosition.X);
        }
    }

    /// <summary>
    /// An extension, the settings that it rewrites, and the x at the beginning, half-way and at the end of the second play.
    /// </summary>
    public static TheoryData<DynamicUiElementExt, UiTweenSettings, string> Extensions => new()
    {
        { new MoveOffsetStartDynamicExt().With("offset", new Vector3(-1, 0, 0)), Way(), "-1 0 1" },
        { new MoveRandomStartDynamicExt().With("startValue", new MinMaxVector3(new Vector3(3, 0, 0), new Vector3(3, 0, 0))), Way(), "3 2 1" },
        { new MoveRandomEndDynamicExt().With("startValue", new MinMaxVector3(new Vector3(3, 0, 0), new Vector3(3, 0, 0))), Way(), "0 1.5 3" },
        { new MovingCurveDynamicUiElementExt().With("curves", new List<Curve> { new(new CurveKey(0, 0), new CurveKey(0.5f, 1), new CurveKey(1, 1)) }), Way(), "0 1 1" },
        {
            new PositionPunchDynamicUiElementExt().With("xDirection", new MinMaxFloat(8, 8)).With("elasticity", new MinMaxFloat(1, 1)).With("vibrato", new MinMaxInt(3, 3)),
            new PositionPunchUiTweenSettings { Duration = 1 }, "0 -4 0"
        },
        {
            new AnchorPunchDynamicUiElementExt().With("xDirection", new MinMaxFloat(8, 8)).With("elasticity", new MinMaxFloat(1, 1)).With("vibrato", new MinMaxInt(3, 3)),
            new AnchoredPunchUiTweenSettings { Duration = 1 }, "0 -4 0"
        },
    };

    [Theory, MemberData(nameof(Extensions))]
    public void AnExtensionRewritesEachPlay(DynamicUiElementExt ext, UiTweenSettings settings, string expected)
    {
        // An area on a canvas has a rectangle, which the settings that move an anchored position
        // work on.
        var moved = Hand.MakeArea("moved", Hand.MakeCanvas(), new Vector2(10)).Add<DynamicUiElement>()
            .With("animationsSettings", new List<UiTweenSettings> { settings }).With("exts", new List<DynamicUiElementExt> { ext });
        var seen = new List<float>();
        // Only the second play is compared, since the list is emptied at the start of each. An
        // offset of the start that added up would begin at -2 there, not at -1.
        for (var play = 0; play < 2; play++)
        {
            seen.Clear();
            moved.StartAnimation(Hide, Show);
            // Step(0) passes no time and so gives the look right after the start; twice five
            // tenths then reach the middle and the end of the one second. A way from 3 to 1 reads
            // "3 2 1".
            foreach (var frames in new[] { 0, 5, 5 })
            {
                _game.Step(frames);
                seen.Add(MathF.Round(moved.Transform.LocalPosition.X, 2));
            }
        }
        Assert.Equal(expected, string.Join(' ', seen.Select(static x => x.ToString(CultureInfo.InvariantCulture))));
    }

    [Fact]
    public void APushThatBeginsAnewInTheMiddleLeavesNothingBehind()
    {
        var cup = Hand.MakeArea("cup", Hand.MakeCanvas(), new Vector2(10)).Add<DynamicUiElement>()
            .With("animationsSettings", new List<UiTweenSettings> { new AnchoredPunchUiTweenSettings { PunchDirection = new Vector2(0, 46), Duration = 1 } });
        // Each push starts a tenth of a second after the last, while the cup is still away from
        // its place. If a play took that spot as its resting place, the error would grow with each
        // round.
        for (var play = 0; play < 3; play++)
        {
            cup.StartAnimation(Hide, Show);
            _game.Step(1);
        }
        // Together with the last step of the loop this makes 1.1 seconds, enough for a push of one
        // second to end.
        _game.Step(10);
        Assert.Equal(0, cup.Object.Rectangle!.AnchoredPosition.Y, 2);
    }

    /// <summary>Every quick press on a button pushes it, at whatever pace the machine draws.</summary>
    [Theory]
    [InlineData(0.008)]
    [InlineData(0.09)]
    [InlineData(0.4)]
    public void ARowOfPushesNeitherBlowsAThingUpNorLeavesItLarger(double frame)
    {
        var thing = new SceneObject("thing").Add<Springy>().With("reach", new Vector2(0.2f));
        var sizes = new List<float>();
        for (var time = 0.0; time < 4; time += frame)
        {
            // Pushes on every frame for two seconds, which is about 250 times at 0.008 and five
            // times at 0.4. The other two seconds let the thing come to rest.
            if (time < 2) thing.Swell();
            _game.Step(delta: frame);
            sizes.Add(thing.Transform.LocalScale.X);
        }
        // The lower bound of 1.01 makes sure that it swells at all, the upper one that quick
        // pushes do not add up without limit.
        Assert.InRange(sizes.Max(), 1.01f, 1.3f);
        Assert.InRange(sizes.Min(), 0.85f, 1);
        // Compared without tolerance: the scale has to end at exactly 1, not merely near it.
        Assert.Equal(1, sizes[^1]);
    }

    /// <summary>
    /// Makes new settings for each call, because an extension rewrites those it plays with and a
    /// shared object would carry that into other rows.
    /// </summary>
    private static LocalMoveUiTweenSettings Way() => new() { EndValue = Vector3.UnitX, Duration = 1 };

    private string Describe()
    {
        // The format has no digit before the point for fractions: 0.5 becomes ".5", a third ".33",
        // and 0 is written by the last section as "0".
        return $"{Write(_element)}/{Write(Second.AnimationTween)}";
        static string Write(Component moved) => moved.Transform.LocalPosition.X.ToString("#.##;-#.##;0", CultureInfo.InvariantCulture);
    }
}
