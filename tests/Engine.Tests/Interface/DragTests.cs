/*
 * Checks what a pressed button hears when the pointer is dragged away or the input module is
 * switched off. Simulated mouse input goes into Input, and each Step() lets the Finger module turn
 * it into calls on the handlers under the pointer. Pressed notes these calls in order together
 * with the record they came with. Input is therefore changed once before each step, so that press,
 * move and release fall into frames of their own.
 */
namespace Farmstead.Engine.Tests.Interface;

[Collection(RunningGame.Name)]
public sealed class DragTests : IDisposable
{
    private readonly TestHost _game = new();
    private readonly SceneObject _button;

    public DragTests()
    {
        var events = new SceneObject("events");
        events.Add<EventSystem>();
        events.Add<Finger>();
        var canvas = Canvas.Create("canvas").Object;
        canvas.Add<Raycaster>();
        canvas.Add<Image>();
        // Gives the canvas a drag handler, so that there is something to drag even when the button
        // has none itself.
        canvas.Add<List>();
        _button = new SceneObject("button", canvas);
        _button.Rectangle!.SetSize(new Vector2(300));
        _button.Add<Image>();
    }

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(9, false, "down up click")]
    [InlineData(11, false, "down up")]
    [InlineData(11, true, "down up")]
    public void ADragCancelsTheClickOfWhatWasPressed(float distance, bool dragsItself, string expected)
    {
        // The press is stored at 540 and the next frame sees the pointer at 549 or 551. The
        // threshold lies between, so only the shorter move leaves the click alive.
        var pressed = _button.Add<Pressed>();
        if (dragsItself) _button.Add<List>();
        Input.MoveTo(new Vector2(540, 960));
        Input.Press(PointerButton.Left, down: true);
        _game.Step();
        Input.MoveTo(new Vector2(540 + distance, 960));
        _game.Step();
        Input.Press(PointerButton.Left, down: false);
        _game.Step();
        Assert.Equal(expected, string.Join(' ', pressed.Heard.Select(heard => heard.What)));
        // Down, up and click must come with one and the same record, since handlers may compare or
        // keep it.
        Assert.Single(pressed.Heard.Select(heard => heard.Pointer).Distinct());
    }

    [Fact]
    public void AModuleThatIsSwitchedOffLetsGoAndHearsNothing()
    {
        var pressed = _button.Add<Pressed>();
        Input.MoveTo(new Vector2(540, 960));
        Input.Press(PointerButton.Left, down: true);
        _game.Step();
        // The button is still held here, so the "up" does not come from a release: switching the
        // module off has to send it. The later release and the second press must leave no trace.
        Input.EventSystem!.Get<Finger>()!.Enabled = false;
        _game.Step();
        Input.Press(PointerButton.Left, down: false);
        _game.Step();
        Input.Press(PointerButton.Left, down: true);
        _game.Step();
        Assert.Equal(["down", "up"], pressed.Heard.Select(heard => heard.What));
    }

    /// <summary>The least that a module does with a press and a release.</summary>
    private sealed class Finger : PointerInputModule
    {
        public override void Process()
        {
            ReadMouse();
            var pointer = GetRecord(PointerButton.Left);
            if (Input.WentDown(PointerButton.Left))
            {
                (pointer.MayClick, pointer.UsesDragThreshold, pointer.PressPosition) = (true, true, pointer.Position);
                // Who took the press is remembered, because the up and the click go to that object
                // and not to whatever lies under the pointer by then.
                pointer.Pressed = EventDispatch.SendUp(pointer.Hit.Object, pointer, static (IPointerDown handler, PointerRecord p) => handler.OnPointerDown(p));
                pointer.Dragged = EventDispatch.FindHandler<IDrag>(pointer.Hit.Object);
            }
            // Has to run before the release is handled, as what a drag does to the record decides
            // whether the click below is still sent.
            ProcessDrag(pointer);
            if (!Input.WentUp(PointerButton.Left)) return;
            EventDispatch.Send(pointer.Pressed, pointer, static (IPointerUp handler, PointerRecord p) => handler.OnPointerUp(p));
            if (pointer.MayClick) EventDispatch.Send(pointer.Pressed, pointer, static (IPointerClick handler, PointerRecord p) => handler.OnPointerClick(p));
        }
    }

    /// <summary>
    /// Does nothing with a drag; it only has to be found as a handler. It takes no type parameter
    /// and so does not get in the way of List&lt;T&gt;.
    /// </summary>
    private sealed class List : Component, IDrag
    {
        public void OnDrag(PointerRecord pointer) { }
    }

    private sealed class Pressed : Component, IPointerDown, IPointerUp, IPointerClick
    {
        public List<(string What, PointerRecord Pointer)> Heard { get; } = [];

        public void OnPointerDown(PointerRecord pointer) => Heard.Add(("down", pointer));

        public void OnPointerUp(PointerRecord pointer) => Heard.Add(("up", pointer));

        public void OnPointerClick(PointerRecord pointer) => Heard.Add(("click", pointer));
    }
}
