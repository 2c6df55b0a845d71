/*
 * Checks the way from raw mouse, touch and key input to the events that objects receive. Input is
 * queued on the host, or given through Hand, and handled when a frame is stepped. Witnesses on the
 * objects write each event with the object's name into one shared trace, and Take returns and
 * empties it, so a check sees only what came since the last one. The order within the trace is
 * part of what is tested.
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

/// <summary>Real presses through the game's input module: a list in the middle of the screen, and in it a button with a label.</summary>
[Collection(RunningGame.Name)]
public sealed class PointerTests : IDisposable
{
    private static readonly Vector2 OnButton = new(540, 960);
    /// <summary>
    /// Inside the list, which reaches 300 from the middle, but above the button, which reaches only
    /// 50.
    /// </summary>
    private static readonly Vector2 Beside = new(540, 1100);
    private static readonly Vector2 Outside = new(100, 100);

    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];
    private readonly Hand _hand;
    private readonly SceneObject _canvas;
    private readonly SceneObject _list;
    private readonly SceneObject _button;

    public PointerTests()
    {
        _hand = new Hand(_game);
        _canvas = Hand.MakeCanvas();
        _list = Hand.MakeArea("list", _canvas, new Vector2(600, 600));
        _button = Hand.MakeArea("button", _list, new Vector2(300, 100));
        // The label covers the button's middle, so a press at OnButton meets the label first and
        // has to be passed up to the button.
        Hand.MakeArea("label", _button, new Vector2(100, 50));
    }

    public void Dispose()
    {
        // This field is static and outlives the game, so a result left in it would reach into the
        // next test.
        CustomStandaloneInputModule.OverridePressResult = default;
        _game.Dispose();
    }

    [Fact]
    public void APressBecomesAClick()
    {
        Watch(_button);
        _hand.MoveTo(OnButton);
        Assert.Equal(["button enter"], Take());
        _hand.Press(OnButton);
        Assert.Equal(["button down"], Take());
        _game.Step(5);
        Assert.Empty(Take());
        _hand.Release(OnButton);
        Assert.Equal(["button up", "button click 1"], Take());
        _hand.MoveTo(Beside);
        Assert.Equal(["button exit"], Take());
    }

    [Fact]
    public void AReleaseElsewhereIsNoClick()
    {
        Watch(_button);
        _hand.Press(OnButton);
        _hand.Release(Outside);
        // The mouse was never over the button before, so the press is told ahead of the entering;
        // in the test above it had moved there first.
        Assert.Equal(["button down", "button enter", "button up", "button exit"], Take());
    }

    [Fact]
    public void AWholeClickBetweenTwoFramesIsHeard()
    {
        Watch(_button);
        var input = _game.Host.Input;
        // All four are queued before a frame runs. Press and release count where the mouse was at
        // that moment, not at Outside where it ended.
        input.MoveTo(OnButton);
        input.Press(PointerButton.Left, true);
        input.Press(PointerButton.Left, false);
        input.MoveTo(Outside);
        _game.Step(2);
        Assert.Equal(["button down", "button up", "button click 1", "button enter", "button exit"], Take());
    }

    [Theory]
    [InlineData(0.25, 2)]
    [InlineData(0.35, 1)]
    public void QuickClicksAreCounted(double pause, int count)
    {
        Watch(_button);
        _hand.Press(OnButton);
        _hand.Release(OnButton, 0.05);
        // The two presses are 0.05 + (pause - 0.05) apart, so pause is the time from press to
        // press: 0.25 makes a double click, 0.35 starts again at one.
        _hand.Press(OnButton, pause - 0.05);
        _hand.Release(OnButton);
        Assert.Contains($"button click {count}", Take());
    }

    [Fact]
    public void TheSecondOfTwoQuickPressesReachesNothingThatCameUnderTheFinger()
    {
        Watch(_button);
        for (var i = 0; i < 3; i++) _hand.Click(OnButton);
        Assert.Equal(3, Clicks("button"));
        // The window is made last and covers the button, so the next click at the same place would
        // land on it.
        Watch(Hand.MakeArea("window", _canvas, new Vector2(600)));
        _game.Step();
        _hand.Click(OnButton);
        Assert.Equal(0, Clicks("window"));
        // After a few quiet frames the same place counts as a new press, and the window hears it.
        _game.Step(5);
        _hand.Click(OnButton);
        Assert.Equal(1, Clicks("window"));

        // Taking the trace empties it, so each call counts only the clicks since the one before.
        int Clicks(string name) => Take().Count(line => line.StartsWith($"{name} click"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ADragEndsTheClickOfWhatWasPressed(bool allInOneFrame)
    {
        // The mouse comes to the button before anyone watches, which keeps "button enter" out of
        // the expected lines.
        _hand.MoveTo(OnButton);
        Watch(_button);
        _list.Add<DragWitness>().Trace = _trace;
        var input = _game.Host.Input;
        input.Press(PointerButton.Left, true);
        if (!allInOneFrame) _game.Step();
        // Five is too little to start a drag; the move to 25 below is enough.
        input.MoveTo(OnButton + new Vector2(0, 5));
        if (!allInOneFrame) _game.Step();
        Assert.Equal(allInOneFrame ? [] : ["button down"], Take());
        input.MoveTo(OnButton + new Vector2(0, 25));
        if (!allInOneFrame) _game.Step();
        input.Press(PointerButton.Left, false);
        _game.Step(2);
        // The button gets its "up" when the drag starts and no click afterwards. In separate
        // frames the small move of 5 was already used up, so the drag tells 25 - 5 = 20; in one
        // frame it tells the whole 25.
        string[] expected = allInOneFrame
            ? ["button down", "list start", "button up", "list drag 25", "list drop", "list end"]
            : ["list start", "button up", "list drag 20", "list drop", "list end"];
        Assert.Equal(expected, Take());
    }

    [Fact]
    public void AHandlerPassesItsPressToWhatLiesBeneath()
    {
        var cover = Hand.MakeArea("cover", _canvas, new Vector2(1080, 1920));
        Watch(cover).OnDown = () =>
        {
            // The cover has to step aside before the search, or Find would give the cover itself
            // again.
            cover.Get<Graphic>()!.IsPointerTarget = false;
            CustomStandaloneInputModule.OverridePressResult = PointerHits.Find(OnButton);
        };
        Watch(_button);
        var releases = 0;
        CustomStandaloneInputModule.OnMouseRelease += () => releases++;
        _hand.Press(OnButton);
        Assert.Equal(["cover down", "button down", "button enter"], Take());
        _hand.Release(OnButton);
        Assert.Equal(["button up", "button click 1"], Take());
        Assert.Equal(1, releases);
        // A restart drops whoever listened for releases, so the next release leaves the count at
        // 1.
        CustomStandaloneInputModule.GameRestart();
        _hand.Press(OnButton);
        _hand.Release(OnButton);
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
        // The lift of the second finger counts as a release but must not end the press of the
        // first, whose button stays down.
        input.Touch(8, Outside, down: false);
        _game.Step();
        Assert.Equal(["button enter", "button down"], Take());
        Assert.Equal(1, releases);
        input.Touch(7, OnButton, down: false);
        _game.Step();
        // A lifted finger is nowhere, unlike a mouse, so the button is also left.
        Assert.Equal(["button up", "button click 1", "button exit"], Take());
        Assert.Equal(2, releases);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ATouchThatTheSystemTakesBackIsNoClick(bool isDragged)
    {
        Watch(_button);
        _list.Add<DragWitness>().Trace = _trace;
        var input = _game.Host.Input;
        // Beside is 140 away from the button's middle, far enough to make the press a drag of the
        // list.
        var end = isDragged ? Beside : OnButton;
        input.Touch(7, OnButton, down: true);
        _game.Step();
        input.Touch(7, end, down: true);
        _game.Step();
        Take();
        input.CancelTouch(7, end);
        _game.Step();
        // A drag that is taken back ends without a drop, and a press goes up without a click.
        Assert.Equal(isDragged ? ["list end"] : ["button up", "button exit"], Take());
    }

    [Fact]
    public void WhereOnlyOneFingerMayPressOthersWaitUntilTheyAreLifted()
    {
        var input = _game.Host.Input;
        input.TakesSeveralFingers = false;
        input.Touch(7, Outside, down: true);
        input.Touch(8, OnButton, down: true);
        _game.Step();
        input.Touch(7, Outside, down: false);
        _game.Step();
        // Finger 8 came down while 7 was held. It is still the same press, so it is not taken up
        // even now that 7 has gone.
        input.Touch(8, OnButton, down: true);
        _game.Step();
        Assert.Empty(input.Touches);
        // Only a lift and a new press make finger 8 count.
        input.Touch(8, OnButton, down: false);
        input.Touch(8, OnButton, down: true);
        _game.Step();
        Assert.Single(input.Touches);
    }

    [Fact]
    public void LosingTheFocusEndsADrag()
    {
        _list.Add<DragWitness>().Trace = _trace;
        _hand.Press(OnButton);
        _hand.MoveTo(Beside);
        Take();
        _game.Host.Application.SetFocus(false);
        _game.Step();
        // Unlike a touch that is taken back, a drag that loses the focus is still dropped before
        // it ends. The later release then has nothing left to tell.
        Assert.Equal(["list drop", "list end"], Take());
        _hand.Release(OnButton);
        Assert.Empty(Take());
    }

    [Fact]
    public void APressThatAnotherWindowEndsIsForgotten()
    {
        _list.Add<DragWitness>().Trace = _trace;
        Watch(_button);
        _hand.Press(OnButton);
        _game.Host.Application.SetFocus(false);
        _hand.Release(Outside);
        _game.Host.Application.SetFocus(true);
        // Coming back over the button and moving on would be a drag if the old press were still
        // remembered; the list's witness is there to show that none starts.
        _hand.MoveTo(OnButton);
        _hand.MoveTo(Beside);
        Assert.Equal(["button down", "button enter", "button up", "button exit"], Take());
    }

    [Fact]
    public void WithoutAnEventSystemNothingStaysPressed()
    {
        Watch(_button);
        _hand.Press(OnButton);
        Take();
        _game.Host.Scenes.Find("events")!.Active = false;
        // No frame is stepped in between, so switching the object off must itself let go of what
        // is pressed and hovered.
        Assert.Equal(["button up", "button exit"], Take());
        _hand.Release(OnButton);
        Assert.Empty(Take());
    }

    [Fact]
    public void TheWheelScrollsWhatLiesUnderThePointer()
    {
        _list.Add<DragWitness>().Trace = _trace;
        _hand.MoveTo(OnButton);
        _game.Host.Input.Scroll(new Vector2(0, -1));
        // The second frame shows that one turn of the wheel is told once and not repeated.
        _game.Step(2);
        Assert.Equal(["list scroll -120"], Take());
    }

    [Fact]
    public void AHeldAxisMovesAtAnEvenPace()
    {
        var mover = _button.Add<Mover>();
        // Moves go to the selected object, so without this the mover hears nothing.
        _game.Host.Scenes.FindAll<EventSystem>()[0].Select(_button);
        _game.Host.Input.Press(Key.Right, true);
        // 75 frames of 0.01 make 0.75 seconds: a move at once, the next after half a second, then
        // one every tenth. The one at 0.8 is still to come.
        _game.Step(75, 0.01);
        Assert.Equal([0, 0.5f, 0.6f, 0.7f], mover.Times);
        _game.Host.Input.Press(Key.Right, false);
        _game.Host.Input.Press(Key.Left, true);
        _game.Step(10, 0.01);
        // Turning round after 0.75 seconds does not start the wait again; the last move still
        // falls on 0.8, where the even pace puts it.
        Assert.Equal(0.8f, mover.Times[^1]);
    }

    private Witness Watch(SceneObject watched)
    {
        var witness = watched.Add<Witness>();
        witness.Trace = _trace;
        return witness;
    }

    private string[] Take()
    {
        // The copy has to be made before the list is emptied, as the list itself goes on being
        // written to.
        var taken = _trace.ToArray();
        _trace.Clear();
        return taken;
    }

    /// <summary>Notes when it was moved, counted from the first time.</summary>
    private sealed class Mover : Component, IMove
    {
        /// <summary>
        /// Below zero means that no move has come yet; the first one sets the time the others are
        /// counted from.
        /// </summary>
        private double _first = -1;

        public List<float> Times { get; } = [];

        public void OnMove(KeyEvent keys)
        {
            if (_first < 0) _first = Clock.UnscaledTime;
            Times.Add(MathF.Round((float)(Clock.UnscaledTime - _first), 2));
        }
    }
}
