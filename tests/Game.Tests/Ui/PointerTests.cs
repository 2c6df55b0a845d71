/*
 * Feeds raw pointer, touch, wheel and key input to a running game and compares the events that its
 * objects receive, in order. The constructor builds the event system, its input module and a small
 * scene. Report moves, presses if asked to, and then runs one frame; the witnesses that Watch
 * attaches write into one shared trace, which Take reads and empties. An object is heard only from
 * the moment it is watched, so each test decides what its trace can contain.
 */
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Ui;

/// <summary>Real presses through the game's input module: a list in the middle of the screen, and in it a button with a label.</summary>
[Collection(RunningGame.Name)]
public sealed class PointerTests : IDisposable
{
    /// <summary>
    /// With the list centred on 540, 960, the button spans 390 to 690 across and 910 to 1010 in
    /// height, and the list 660 to 1260 in height. So Beside hits the list but not the button, and
    /// Outside misses both.
    /// </summary>
    private static readonly Vector2 OnButton = new(540, 960);
    private static readonly Vector2 Beside = new(540, 1100);
    private static readonly Vector2 Outside = new(100, 100);

    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];
    private readonly SceneObject _canvas;
    private readonly SceneObject _list;
    private readonly SceneObject _button;

    public PointerTests()
    {
        var events = new SceneObject("events");
        events.Add<EventSystem>();
        events.Add<CustomStandaloneInputModule>();
        _canvas = Canvas.Create("canvas").Object;
        _canvas.Add<Raycaster>();
        _list = Make("list", _canvas, new Vector2(600, 600));
        _button = Make("button", _list, new Vector2(300, 100));
        Make("label", _button, new Vector2(100, 50));
    }

    public void Dispose()
    {
        // The override is static, so a value left in it could outlive the game and steer a press
        // in the next test.
        CustomStandaloneInputModule.OverridePressResult = default;
        _game.Dispose();
    }

    [Fact]
    public void APressBecomesAClick()
    {
        Watch(_button);
        Report(OnButton);
        Assert.Equal(["button enter"], Take());
        Report(OnButton, down: true);
        Assert.Equal(["button down"], Take());
        _game.Step(5);
        Assert.Empty(Take());
        Report(OnButton, down: false);
        Assert.Equal(["button up", "button click 1"], Take());
        Report(Beside);
        Assert.Equal(["button exit"], Take());
    }

    [Fact]
    public void AReleaseElsewhereIsNoClick()
    {
        Watch(_button);
        Report(OnButton, down: true);
        Report(Outside, down: false);
        // Within a frame the press is handled before the hover, so down precedes enter. The
        // release still goes to the button that was pressed, but without a click, since the
        // pointer is no longer over it.
        Assert.Equal(["button down", "button enter", "button up", "button exit"], Take());
    }

    [Fact]
    public void AWholeClickBetweenTwoFramesIsHeard()
    {
        Watch(_button);
        var input = _game.Host.Input;
        input.MoveTo(OnButton);
        input.Press(PointerButton.Left, true);
        input.Press(PointerButton.Left, false);
        input.MoveTo(Outside);
        // All four inputs are queued before a frame runs. None may be lost, though the pointer has
        // already left the button by then.
        _game.Step(2);
        Assert.Equal(["button down", "button up", "button click 1", "button enter", "button exit"], Take());
    }

    [Theory]
    [InlineData(0.25, 2)]
    [InlineData(0.35, 1)]
    public void QuickClicksAreCounted(double pause, int count)
    {
        Watch(_button);
        Report(OnButton, down: true);
        Report(OnButton, down: false, delta: 0.05);
        // The pause runs from press to press: 0.25 is 0.05 held and 0.20 released.
        Report(OnButton, down: true, delta: pause - 0.05);
        Report(OnButton, down: false);
        Assert.Contains($"button click {count}", Take());
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADragEndsTheClickOfWhatWasPressed(bool allInOneFrame)
    {
        Report(OnButton);
        // Watched only now, so that the enter caused by the first move stays out of the trace.
        Watch(_button);
        _list.Add<DragWitness>().Trace = _trace;
        var input = _game.Host.Input;
        input.Press(PointerButton.Left, true);
        if (!allInOneFrame) _game.Step();
        // Five units are too little to start a drag; the 25 reached next are enough.
        input.MoveTo(OnButton + new Vector2(0, 5));
        if (!allInOneFrame) _game.Step();
        Assert.Equal(allInOneFrame ? [] : ["button down"], Take());
        input.MoveTo(OnButton + new Vector2(0, 25));
        if (!allInOneFrame) _game.Step();
        input.Press(PointerButton.Left, false);
        _game.Step(2);
        // A drag reports the way since the last frame: 25 - 5 = 20 when frames run in between, the
        // whole 25 when they do not. Either way the button gets its up but no click.
        string[] expected = allInOneFrame
            ? ["button down", "list start", "button up", "list drag 25", "list drop", "list end"]
            : ["list start", "button up", "list drag 20", "list drop", "list end"];
        Assert.Equal(expected, Take());
    }

    [Fact]
    public void AHandlerPassesItsPressToWhatLiesBeneath()
    {
        var cover = Make("cover", _canvas, new Vector2(1080, 1920));
        Watch(cover).OnDown = () =>
        {
            // The cover was made last and lies on top. It must stop being a target before the
            // search, or Find would meet the cover again ahead of the button.
            cover.Get<Graphic>()!.IsPointerTarget = false;
            CustomStandaloneInputModule.OverridePressResult = PointerHits.Find(OnButton);
        };
        Watch(_button);
        var releases = 0;
        CustomStandaloneInputModule.OnMouseRelease += () => releases++;
        Report(OnButton, down: true);
        Assert.Equal(["cover down", "button down", "button enter"], Take());
        Report(OnButton, down: false);
        Assert.Equal(["button up", "button click 1"], Take());
        Assert.Equal(1, releases);
        // A restart drops the handlers of the static event, so the count stays at 1.
        CustomStandaloneInputModule.GameRestart();
        Report(OnButton, down: true);
        Report(OnButton, down: false);
        Assert.Equal(1, releases);
    }

    [Fact]
    public void FingersAreHeardOneByOne()
    {
        Watch(_button);
        var releases = 0;
        CustomStandaloneInputModule.OnMouseRelease += () => releases++;
        var input = _game.Host.Input;
        input.Touch(7, OnButton, down: true);
        input.Touch(8, Outside, down: true);
        _game.Step();
        input.Touch(8, Outside, down: false);
        _game.Step();
        // Finger 8 comes and goes outside the button: it counts as a release but leaves no mark on
        // the press of finger 7.
        Assert.Equal(["button enter", "button down"], Take());
        Assert.Equal(1, releases);
        input.Touch(7, OnButton, down: false);
        _game.Step();
        // A lifted finger hovers nowhere, so exit follows the click at once, unlike with a mouse.
        Assert.Equal(["button up", "button click 1", "button exit"], Take());
        Assert.Equal(2, releases);
    }

    [Fact]
    public void LosingTheFocusEndsADrag()
    {
        _list.Add<DragWitness>().Trace = _trace;
        Report(OnButton, down: true);
        Report(Beside);
        Take();
        _game.Host.Application.SetFocus(false);
        _game.Step();
        Assert.Equal(["list drop", "list end"], Take());
        Report(OnButton, down: false);
        Assert.Empty(Take());
    }

    [Fact]
    public void TheWheelScrollsWhatLiesUnderThePointer()
    {
        _list.Add<DragWitness>().Trace = _trace;
        Report(OnButton);
        _game.Host.Input.Scroll(new Vector2(0, -1));
        _game.Step(2);
        // Nothing on the button takes the wheel, so the event climbs to its parent, with each unit
        // passed on as 120. The second frame must not repeat it.
        Assert.Equal(["list scroll -120"], Take());
    }

    [Fact]
    public void AHeldAxisMovesAtAnEvenPace()
    {
        var mover = _button.Add<Mover>();
        _game.Host.Scenes.FindAll<EventSystem>()[0].Select(_button);
        _game.Host.Input.Press(Key.Right, true);
        _game.Step(75, 0.01);
        // The first move comes at once, the second after 0.5 and the rest every 0.1, which makes
        // four within 0.75 seconds.
        Assert.Equal([0, 0.5f, 0.6f, 0.7f], mover.Times);
        _game.Host.Input.Press(Key.Right, false);
        _game.Host.Input.Press(Key.Left, true);
        _game.Step(10, 0.01);
        Assert.Equal(0.8f, mover.Times[^1]);
    }

    private static SceneObject Make(string name, SceneObject parent, Vector2 size)
    {
        var made = new SceneObject(name, parent);
        made.Rectangle!.SetSize(size);
        made.Add<Patch>();
        return made;
    }

    private Witness Watch(SceneObject watched)
    {
        var witness = watched.Add<Witness>();
        witness.Trace = _trace;
        return witness;
    }

    /// <summary>
    /// The move comes before the press, so that the press lands on the new point. A null leaves the
    /// mouse button as it was.
    /// </summary>
    private void Report(Vector2 point, bool? down = null, double delta = 0.1)
    {
        _game.Host.Input.MoveTo(point);
        if (down is { } pressed) _game.Host.Input.Press(PointerButton.Left, pressed);
        _game.Step(1, delta);
    }

    private string[] Take()
    {
        var taken = _trace.ToArray();
        _trace.Clear();
        return taken;
    }

    /// <summary>Something that the pointer meets, without any picture.</summary>
    private sealed class Patch : Graphic
    {
        protected override void Draw(Painter painter) { }
    }

    /// <summary>Notes when it was moved, counted from the first time.</summary>
    private sealed class Mover : Component, IMove
    {
        private double _first = -1;

        public List<float> Times { get; } = [];

        public void OnMove(KeyEvent keys)
        {
            if (_first < 0) _first = Clock.UnscaledTime;
            // Rounding hides the small errors that sums of 0.01 gather.
            Times.Add(MathF.Round((float)(Clock.UnscaledTime - _first), 2));
        }
    }
}
