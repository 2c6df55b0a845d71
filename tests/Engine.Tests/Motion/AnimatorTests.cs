/*
 * Drives an Animator on a chest whose lid is moved by clips, and checks its states, events,
 * overrides and error handling. MakeController builds the same four states for all tests: closed,
 * shaking, opening and open. The default step is 0.1 seconds, so a clip of 0.2 ends two steps
 * after it was entered. Triggers and numbers are set between steps and take effect in the next
 * one, whereas Play changes the state at once.
 */
using System.Globalization;

namespace Farmstead.Engine.Tests.Motion;

[Collection(RunningGame.Name)]
public sealed class AnimatorTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly SceneObject _chest = new("chest");
    private readonly SceneObject _lid;
    private readonly Animator _animator;

    public AnimatorTests()
    {
        _lid = new SceneObject("lid", _chest);
        _animator = _chest.Add<Animator>();
        _animator.Controller = MakeController();
    }

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// "Shake 0.1" changes nothing because the condition is strictly greater than 0.1. The second
    /// "Open" in a row starts the opening anew: otherwise the frame after it would already be
    /// "open". Names that the controller lacks are ignored.
    /// </summary>
    [Fact]
    public void StatesFollowConditionsTriggersAndTheEndOfClips()
    {
        (string Set, string State)[] frames =
        [
            ("", "closed"), ("Shake 0.1", "closed"), ("Shake 0.2", "shaking"), ("", "shaking"),
            ("Open", "opening"), ("", "opening"), ("", "open"), ("Open", "opening"), ("Open", "opening"), ("", "opening"), ("", "open"),
            ("Nonsense 5", "open"), ("Shake -1", "open"),
        ];
        foreach (var (set, state) in frames)
        {
            // A name with a value sets a number, anything else a trigger. An empty entry sets a
            // trigger with an empty name, which no change waits for, so the frame just passes.
            if (set.Split(' ') is [var name, var value]) _animator.SetFloat(name, float.Parse(value, CultureInfo.InvariantCulture));
            else _animator.SetTrigger(set);
            _game.Step();
            Assert.Equal((set, state), (set, _animator.CurrentState?.Name));
        }
    }

    [Fact]
    public void AClipMovesPlacesTellsWordsAndStartsAnewWithItsObject()
    {
        var trace = new List<string>();
        _chest.Add<Listener>().Trace = trace;
        _animator.StateEntered += state => trace.Add($"{state.Name} {state.Length:0.#}");
        _animator.StateLeft += state => trace.Add($"left at {state.Time:0.#}");

        // Starts halfway, at 0.1 of 0.2 seconds, and poses the lid at once: half of 90 degrees.
        _animator.Play("opening", 0.5f);
        Assert.Equal(45, _lid.Transform.LocalAngles.Z, 0.01f);
        _game.Step();
        Assert.Equal(90, _lid.Transform.LocalAngles.Z, 0.01f);
        // Time is a share of the clip, so "opening" is left at 1 and not at 0.2. A clip without
        // length, such as "closed", counts as finished and is also left at 1. The creak at 0.15 is
        // told before the state is left in the same step.
        Assert.Equal(["left at 1", "opening 0.2", "creak", "left at 1", "open 0"], trace);

        _chest.Active = false;
        // Set while the chest is off. Waking starts again from "closed", but the trigger is kept
        // and takes effect in the next step.
        _animator.SetTrigger("Open");
        _chest.Active = true;
        Assert.Equal("closed", _animator.CurrentState?.Name);
        Assert.Equal(0, _lid.Transform.LocalAngles.Z);
        _game.Step();
        Assert.Equal("opening", _animator.CurrentState?.Name);
    }

    [Fact]
    public void WhoeverHearsOfAStateMayFailOrSwitchTheObjectOff()
    {
        _animator.StateLeft += _ => throw new InvalidOperationException("no hay");
        _animator.SetTrigger("Open");
        _game.Step();
        Assert.Equal("opening", _animator.CurrentState?.Name);
        // The error is reported, but the change goes through. Taking it keeps it from failing the
        // test.
        Assert.Contains("no hay", Assert.Single(_game.TakeErrors()));

        // The failing handler is still subscribed and runs first, so this one must be called in
        // spite of it. The opening ends in the second of the three steps, and waking the chest
        // then starts from "closed".
        _animator.StateLeft += _ => _chest.Active = false;
        _game.Step(3);
        _chest.Active = true;
        Assert.Equal("closed", _animator.CurrentState?.Name);
    }

    /// <summary>The lid, which the next clip moves, has gone with the chest. An error would fail the test.</summary>
    [Fact]
    public void WhatWasDestroyedMovesNoMore()
    {
        _game.Step();
        // The trigger is waiting when the chest goes, so an animator that still ran would change
        // to "opening".
        _animator.SetTrigger("Open");
        _chest.Destroy();
        _game.Step();
        Assert.Equal("closed", _animator.CurrentState?.Name);
    }

    [Fact]
    public void ClipsCanBeReplacedForOneAnimator()
    {
        var overrides = new ClipOverrides(_animator.Controller!);
        overrides["opening"] = new AnimationClip().With("length", 5f);
        // A clip for a state that the controller does not have is left out of Clips.
        overrides["nonsense"] = new AnimationClip();
        _animator.Overrides = overrides;
        _animator.Play("opening");
        Assert.Equal(5, _animator.CurrentState?.Length);
        Assert.Equal(["closed", "shaking", "opening", "open"], overrides.Clips.Keys);
        // Assigning the plain controller drops the overrides, and the clip of 0.2 seconds is back.
        _animator.Controller = overrides.Controller;
        _animator.Play("opening");
        Assert.Equal(0.2f, _animator.CurrentState?.Length);
    }

    /// <summary>
    /// In turn: no target, an unknown target, an unknown source, an unknown input, a comparison
    /// without a number, and a negated comparison. Single also proves that the controller has no
    /// mistakes without the added change.
    /// </summary>
    [Theory]
    [InlineData("closed")]
    [InlineData("closed", "ajar")]
    [InlineData("ajar", "closed")]
    [InlineData("closed", "open", "Fly")]
    [InlineData("closed", "open", "Shake >")]
    [InlineData("closed", "open", "!Shake > 1")]
    public void AChangeThatCannotWorkIsAMistake(params string[] change) =>
        Assert.Single(((ISelfChecking)MakeController(change)).FindMistakes());

    /// <summary>
    /// A change names its source, its target and perhaps a condition. "*" stands for any state,
    /// "opening" itself included. Without a condition the change waits for the end of the clip.
    /// </summary>
    private static AnimatorController MakeController(params string[][] more)
    {
        var controller = new AnimatorController()
            .With("parameters", new Dictionary<string, AnimatorInput>
            {
                ["Shake"] = new() { Kind = AnimatorInputKind.Number },
                ["Open"] = new() { Kind = AnimatorInputKind.Trigger },
            })
            .With("states", new Dictionary<string, AnimationClip>
            {
                ["closed"] = new AnimationClip("closed").With("tracks", new Dictionary<string, List<float[]>> { ["lid.turn"] = [[0, 0]] }),
                ["shaking"] = new AnimationClip("shaking").With("length", 0.2f).With("loop", true),
                ["opening"] = new AnimationClip("opening").With("length", 0.2f)
                    .With("tracks", new Dictionary<string, List<float[]>> { ["lid.turn"] = [[0, 0], [0.2f, 90]] })
                    .With("events", new List<ClipEvent> { new(0.15f, "creak") }),
                ["open"] = new AnimationClip("open"),
            })
            .With("changes", new List<string[]>([
                ["*", "opening", "Open"], ["closed", "shaking", "Shake > 0.1"], ["opening", "open"], .. more]));
        // Must come after the fields are written, since it prepares the controller from them.
        controller.OnLoaded();
        return controller;
    }

    private sealed class Listener : Component, IAnimationEvents
    {
        public List<string> Trace { get; set; } = [];

        public void OnEvent(string eventKey) => Trace.Add(eventKey);
    }
}
