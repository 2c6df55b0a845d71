/*
 * Checks which callbacks a component gets, in which order and frame, from creation to destruction.
 * Most tests let recorders write to a shared trace, change or step the scene and take the trace,
 * which empties it for the next check. Creation, enabling and disabling are heard inside the call
 * that causes them, while starting and updates wait for a step and destruction is announced in the
 * next one.
 */
namespace Farmstead.Engine.Tests.Objects;

[Collection(RunningGame.Name)]
public sealed class LifecycleTests : IDisposable
{
    private readonly TestHost _game = new();

    /// <summary>
    /// The trace is static and outlives a test, so leftovers of an earlier one on this thread are
    /// dropped first.
    /// </summary>
    public LifecycleTests() => Recorder.Take();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void ALifeFromMakingToDestruction()
    {
        var thing = new SceneObject("a");
        var recorder = thing.Add<Recorder>();
        Assert.Equal(["a created", "a enabled"], Recorder.Take());

        _game.Step();
        Assert.Equal(["a started", "a update", "a late"], Recorder.Take());

        thing.Active = false;
        _game.Step();
        thing.Active = true;
        // The step in between leaves no entry, because an inactive object gets no update. Coming
        // back brings neither "created" nor "started" again.
        Assert.Equal(["a disabled", "a enabled"], Recorder.Take());

        recorder.Enabled = false;
        _game.Step();
        Assert.Equal(["a disabled"], Recorder.Take());
        recorder.Enabled = true;
        _game.Step();
        Assert.Equal(["a enabled", "a update", "a late"], Recorder.Take());

        thing.Destroy();
        // The object is gone for every lookup at once, but its last callbacks come only with the
        // next step.
        Assert.False(recorder.Exists());
        Assert.Null(_game.Host.Scenes.Find("a"));
        Assert.Empty(Recorder.Take());
        _game.Step();
        Assert.Equal(["a disabled", "a destroyed"], Recorder.Take());
    }

    [Fact]
    public void AnInactiveObjectHearsNothingUntilItsFirstActivation()
    {
        var parent = new SceneObject("parent") { Active = false };
        var child = new SceneObject("child", parent);
        // Adding to an object under an inactive parent holds back even "created", which comes with
        // the first activation.
        child.Add<Recorder>();
        _game.Step();
        Assert.Empty(Recorder.Take());

        parent.Active = true;
        Assert.Equal(["child created", "child enabled"], Recorder.Take());

        // Moving below an inactive parent counts as switching off, though the child's own flag is
        // untouched.
        child.SetParent(new SceneObject("elsewhere") { Active = false });
        Assert.Equal(["child disabled"], Recorder.Take());
    }

    [Fact]
    public void AnObjectMadeInAnUpdateStartsInTheNextFrame()
    {
        var maker = new SceneObject("maker").Add<Recorder>();
        maker.Reactions["update"] = me =>
        {
            // Keeps the maker from making another object in the next frame.
            me.Reactions.Clear();
            new SceneObject("made").Add<Recorder>();
        };
        _game.Step();
        // The new object is created and enabled in the middle of the update, but has no start,
        // update or late update in this frame. In the next one it starts before any update runs.
        Assert.Equal(["maker created", "maker enabled", "maker started", "maker update", "made created", "made enabled", "maker late"], Recorder.Take());
        _game.Step();
        Assert.Equal(["made started", "maker update", "made update", "maker late", "made late"], Recorder.Take());
    }

    [Fact]
    public void ACopyIsCompleteWhenItHearsOfItsLifeInsideTheCallThatMakesIt()
    {
        var template = new SceneObject("hen", scene: null, onCanvas: false);
        template.Attach(new Hen { Eggs = 3 });
        template.Instantiate(new Vector3(1, 2, 0), Quaternion.Identity, new SceneObject("coop"));
        // Taken without a step, so both callbacks ran inside the copying call. Values, parent and
        // position must be set before the first of them, or the text would differ. The template
        // itself wrote nothing.
        Assert.Equal(["created with 3 eggs at coop/hen <1, 2, 0>", "enabled"], Recorder.Take());
        _game.Step();
        Assert.Equal(["started"], Recorder.Take());
    }

    [Fact]
    public void WhatIsDestroyedIsMissingAtOnceHoweverItIsHeld()
    {
        var farm = new SceneObject("farm");
        var coop = new SceneObject("coop", farm);
        // Held by its interface, where a plain null check would not notice the destruction.
        ILayer hen = coop.Add<Hen>();
        ILayer lonely = new SceneObject("lonely").Add<Hen>();
        var template = new SceneObject("template", scene: null, onCanvas: false);

        farm.Destroy();
        template.Destroy();
        ((Hen)lonely).Destroy();
        // Destroying the farm takes its child, that child's transform and its component along.
        // Null counts as missing too.
        Assert.All<object?>([farm, coop, coop.Transform, hen, lonely, template, null], gone => Assert.False(gone.Exists()));
        Assert.Equal((null, null), (Scenes.Find("coop"), coop.Get<ILayer>()));
        Assert.Empty(Scenes.FindAll<ILayer>());
        // Destroying a component leaves its object alive.
        Assert.True(((Hen)lonely).Object.Exists());
        Assert.Throws<InvalidOperationException>(() => template.Instantiate());
    }

    [Fact]
    public void AHiddenScreenGoesOnLiving()
    {
        var screen = Canvas.Create("screen");
        new SceneObject("old", screen.Object).Add<Recorder>();
        _game.Step();
        screen.Enabled = false;
        // Drops the entries of the first frame, so that only those after the hiding are compared.
        Recorder.Take();
        new SceneObject("new", screen.Object).Add<Recorder>();
        _game.Step();
        Assert.Equal(["new created", "new enabled", "new started", "old update", "new update", "old late", "new late"], Recorder.Take());
    }

    [Fact]
    public void SwitchingOffInsideACallbackEndsTheFrameForThatComponent()
    {
        var recorder = new SceneObject("a").Add<Recorder>();
        // Being disabled here costs the component its late update in the same frame and the update
        // of the second one.
        recorder.Reactions["update"] = me => me.Enabled = false;
        _game.Step(2);
        Assert.Equal(["a created", "a enabled", "a started", "a update", "a disabled"], Recorder.Take());
    }

    /// <summary>An exception that comes in every frame is reported once: the log would hold nothing else.</summary>
    [Fact]
    public void AnExceptionEndsOneCallAndIsReportedOnceWithTheObject()
    {
        // Throws in all three frames, but one report is expected, with the path and the component
        // type. The other object must still get its three updates.
        new SceneObject("broken", new SceneObject("farm")).Add<Recorder>().Reactions["update"] = _ => throw new InvalidOperationException("no hay");
        new SceneObject("fine").Add<Recorder>();
        _game.Host.Drawing.BeforeDrawing += () => throw new InvalidOperationException("no light");
        _game.Step(3);
        Assert.Equal(3, Recorder.Take().Count(step => step == "fine update"));
        Assert.Collection(_game.TakeErrors(), error => Assert.Contains("farm/broken (Recorder)", error), error => Assert.Contains("no light", error));
    }

    [Fact]
    public void AnObjectKeptThroughScenesSurvivesTheLoadOfAnother()
    {
        var kept = new SceneObject("kept");
        kept.KeepThroughScenes();
        var lost = new SceneObject("lost");
        // The kept object must have left the active scene by now, or it would end with it.
        _game.Host.Scenes.Unload(_game.Host.Scenes.Active);
        _game.Step();
        Assert.False(lost.Exists());
        Assert.Same(kept, _game.Host.Scenes.Find("kept"));
    }

    /// <summary>What is made while a scene ends would else go on living, and nobody would ever find it again.</summary>
    [Fact]
    public void WhatIsMadeWhileASceneEndsEndsWithIt()
    {
        // Creates an object while its own scene is being taken down. The new recorder has no
        // reactions, so it makes no further one.
        new SceneObject("old").Add<Recorder>().Reactions["destroyed"] = _ => new SceneObject("late").Add<Recorder>();
        _game.Host.Scenes.Unload(_game.Host.Scenes.Active);
        _game.Step();
        Recorder.Take();
        // A survivor would write its update in this frame, so an empty trace proves that none is
        // left.
        _game.Step();
        Assert.Empty(Recorder.Take());
    }

    private interface ILayer;

    private sealed class Hen : Component, ILayer
    {
        [Authored] public int Eggs { get; set; }

        /// <summary>
        /// Reads its surroundings during creation, which shows what is already set then. The
        /// invariant format keeps the text the same under each culture.
        /// </summary>
        protected internal override void OnCreated() =>
            Recorder.Trace.Add(FormattableString.Invariant($"created with {Eggs} eggs at {Object.Path} {Transform.Position}"));

        protected internal override void OnEnabled() => Recorder.Trace.Add("enabled");

        protected internal override void OnStarted() => Recorder.Trace.Add("started");
    }
}
