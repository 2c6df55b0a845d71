/*
 * Checks components that sit on buttons and covers: repeated clicks while held, covers that let
 * presses through, and shrinking under a press. Hand moves and presses the mouse at a place on the
 * screen, while touches go straight to the host's input. What is heard is written to one shared
 * trace in the order it happens, so most checks compare order as well as content. The button is
 * 200 by 100 around the middle of the screen, and its own click writes "button".
 */
using Farmstead.Ui;

namespace Farmstead.Framework.Tests.Ui;

[Collection(RunningGame.Name)]
public sealed class PointerComponentTests : IDisposable
{
    private static readonly Vector2 Middle = new(540, 960);

    private readonly TestHost _game = new();
    private readonly List<string> _trace = [];
    private readonly Hand _hand;
    private readonly SceneObject _canvas;
    private readonly SceneObject _button;

    public PointerComponentTests()
    {
        _hand = new Hand(_game);
        _canvas = Hand.MakeCanvas();
        _button = Hand.MakeArea("button", _canvas, new Vector2(200, 100));
        _button.Add<Button>().Clicked += () => _trace.Add("button");
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AHeldButtonClicksFasterAndFaster()
    {
        _button.Add<ButtonListener>();
        var hold = _button.Add<HoldButtonComponent>().With("holdCooldownCurve", new Curve(new CurveKey(0, 0.3f), new CurveKey(1, 0.1f)));
        hold.Create();
        hold.Show();
        _hand.Press(Middle, 0.1);
        var times = new List<int>();
        // The press took the first frame, so counting starts at 2.
        for (var tenth = 2; tenth <= 10; tenth++)
        {
            _game.Step();
            // The trace grows by one for each click, so a trace longer than the list means a click
            // in this very frame.
            if (_trace.Count > times.Count) times.Add(tenth);
        }
        // The gaps are 3, 1 and 1 frames, as the curve falls from 0.3 to 0.1.
        Assert.Equal([5, 8, 9, 10], times);
        // The mouse button is never let go; losing the focus alone has to stop the clicks, and the
        // count stays at 4.
        _game.Host.Application.SetFocus(false);
        _game.Step(5);
        Assert.Equal(4, _trace.Count);
    }

    [Fact]
    public void OnlyAFingerAndTheMainMouseButtonHold()
    {
        _button.Add<ButtonListener>();
        var hold = _button.Add<HoldButtonComponent>();
        hold.Create();
        hold.Show();
        var input = _game.Host.Input;
        _hand.MoveTo(Middle);
        foreach (var other in new[] { PointerButton.Right, PointerButton.Middle })
        {
            input.Press(other, true);
            _game.Step(10);
            input.Press(other, false);
            _game.Step();
        }
        Assert.Empty(_trace);
        input.Touch(1, Middle, down: true);
        _game.Step(10);
        // The finger is still down, so these entries come from holding and not from a lift.
        Assert.NotEmpty(_trace);
    }

    [Fact]
    public void AButtonThatGoesAwayIsNotHeldWhenItComesBack()
    {
        _button.Add<ButtonListener>();
        var hold = _button.Add<HoldButtonComponent>();
        hold.Create();
        hold.Show();
        _hand.Press(Middle, 0.1);
        _button.Active = false;
        _game.Step();
        // The mouse button has been down all the time, yet the hold must not go on by itself.
        _button.Active = true;
        _game.Step(20);
        Assert.Empty(_trace);
    }

    [Fact]
    public void ACoverHearsAPressAndLetsItThrough()
    {
        // Made after the button, the cover lies on top of it and would take the press for itself.
        var cover = Hand.MakeArea("cover", _canvas, new Vector2(1080, 1920));
        var listener = cover.Add<PenetrationButtonListener>();
        listener.EventPointerDown += _ => _trace.Add("down");
        listener.EventPointerClick += () => _trace.Add("cover");
        // The second round shows that letting a press through leaves the cover ready for the next
        // one.
        for (var i = 0; i < 2; i++)
        {
            _hand.Click(Middle);
            Assert.Equal(["down", "button", "cover"], _trace);
            _trace.Clear();
        }

        var input = _game.Host.Input;
        input.Touch(1, Middle, down: true);
        input.Touch(2, new Vector2(100, 100), down: true);
        _game.Step();
        // The second finger is also on the cover, but its lift must not count as the click of the
        // first, which is still down.
        input.Touch(2, new Vector2(100, 100), down: false);
        _game.Step();
        Assert.DoesNotContain("cover", _trace);
        input.Touch(1, Middle, down: false);
        _game.Step();
        Assert.Equal("cover", _trace[^1]);

        _trace.Clear();
        input.Touch(1, Middle, down: true);
        // Touch and cancel fall into one frame: the cover hears the press, but neither it nor the
        // button gets a click.
        input.CancelTouch(1, Middle);
        _game.Step();
        Assert.Equal(["down"], _trace);
        _hand.Click(Middle);
        Assert.Equal(["down", "down", "button", "cover"], _trace);
    }

    [Fact]
    public void TheWheelAndTheRestingMouseReachWhatLiesUnderCovers()
    {
        _button.Add<DragWitness>().Trace = _trace;
        _button.Add<Witness>().Trace = _trace;
        // With two covers, passing on to the next thing beneath is not enough; the search has to
        // go on down to the button.
        for (var i = 0; i < 2; i++) Hand.MakeArea("cover", _canvas, new Vector2(1080, 1920)).Add<PenetrationButtonListener>();
        _hand.MoveTo(Middle);
        _game.Host.Input.Scroll(new Vector2(0, -1));
        _game.Step();
        // A click changes nothing about where the mouse rests.
        _hand.Click(Middle);
        _game.Step();
        _hand.MoveTo(new Vector2(100, 100));
        // "button enter" stands here just once, so neither the covers nor the click made the mouse
        // leave and come back. One notch of the wheel is told as 120.
        Assert.Equal(["button enter", "button scroll -120", "button down", "button up", "button", "button click 1", "button exit"], _trace);
    }

    [Fact]
    public void PressingShrinksThePictureButNotWhatIsTouched()
    {
        var settings = new VectorDynamicsSettings();
        (settings.DownDynamicVectorInfo.TargetVector, settings.DownDynamicVectorInfo.Duration) = (0.5f, 0.2f);
        _canvas.Active = false;
        _button.Add<ButtonListener>();
        _button.Add<DynamicScaleComponent>().With("scaleScriptableSettings", settings);
        _canvas.Active = true;
        // The point is 95 and 45 from the middle, inside the half sizes of 100 and 50. At half
        // scale the picture reaches only 50 and 25, so the release would miss if the touched area
        // shrank too.
        var corner = Middle + new Vector2(95, 45);
        _hand.Press(corner, 0.1);
        _game.Step(2);
        Assert.Equal(new Vector3(0.5f), _button.Transform.LocalScale);
        _hand.Release(corner);
        Assert.Equal(["button"], _trace);
        Assert.Equal(Vector3.One, _button.Transform.LocalScale);
    }
}
