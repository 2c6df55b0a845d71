using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>
/// The state of pointer, touches, wheel and keys. The window reports them as they come; the game reads them as they stand in
/// the frame. Points are in units of the virtual screen.
/// </summary>
/// <remarks>
/// A frame has one position for each pointer, and every press and release in it happened there: what was reported after a
/// move away from a press waits for the next frame, so that no click is lost or lands on something else in a slow frame.
/// </remarks>
public sealed class InputState
{
    private readonly List<Report> _reports = [];
    private readonly List<TouchPoint> _touches = [];
    private readonly List<long> _ignoredFingers = [];
    private readonly Edges[] _buttons = new Edges[Enum.GetValues<PointerButton>().Length];
    private readonly Edges[] _keys = new Edges[Enum.GetValues<Key>().Length];
    private long? _firstFinger;

    [Flags]
    private enum Edges : byte
    {
        None = 0,
        Held = 1,
        WentDown = 2,
        WentUp = 4,
    }

    private enum Source
    {
        Move,
        Button,
        Touch,
    }

    /// <summary>The place of the mouse, or of the first finger.</summary>
    public Vector2 Position { get; private set; }

    /// <summary>How many notches the mouse wheel was turned in this frame; up and right are positive.</summary>
    public Vector2 Wheel { get; private set; }

    /// <summary>Whether there is a mouse; false until one was moved or pressed: then nothing rests on the screen.</summary>
    public bool HasMouse { get; private set; }

    /// <summary>The fingers on the screen in the order in which they came, with those lifted in this frame.</summary>
    public IReadOnlyList<TouchPoint> Touches => _touches;

    /// <summary>The text that was typed in this frame.</summary>
    public string TypedText { get; private set; } = "";

    /// <summary>Whether a text field waits for typed text; the window then lets the system help with it.</summary>
    public bool WantsText { get; internal set; }

    /// <summary>
    /// The time of the last frame in which a mouse button or a finger was down, by the clock that never slows down.
    /// </summary>
    public double LastPressed { get; private set; } = double.NegativeInfinity;

    /// <summary>The event system that all canvases get their pointer events from.</summary>
    public EventSystem? EventSystem => EventSystems.Count > 0 ? EventSystems[^1] : null;

    /// <summary>All event systems that are enabled on active objects; the one that came last serves.</summary>
    internal List<EventSystem> EventSystems { get; } = [];

    /// <summary>
    /// Whether several fingers count; if not, further fingers are ignored while one is on the screen, until they are lifted.
    /// </summary>
    public bool TakesSeveralFingers { get; set; } = true;

    /// <summary>Whether a mouse button is down. The first finger counts as the left button.</summary>
    public bool IsHeld(PointerButton button) => (_buttons[(int)button] & Edges.Held) != 0;

    /// <summary>Whether a mouse button went down in this frame.</summary>
    public bool WentDown(PointerButton button) => (_buttons[(int)button] & Edges.WentDown) != 0;

    /// <summary>Whether a mouse button went up in this frame; a short click goes down and up in the same frame.</summary>
    public bool WentUp(PointerButton button) => (_buttons[(int)button] & Edges.WentUp) != 0;

    public bool IsHeld(Key key) => (_keys[(int)key] & Edges.Held) != 0;

    public bool WentDown(Key key) => (_keys[(int)key] & Edges.WentDown) != 0;

    /// <summary>Whether the key of that name went down, or for an axis such as "Horizontal" one of its arrow keys.</summary>
    public bool WentDown(string name) => name switch
    {
        "Horizontal" => WentDown(Key.Left) || WentDown(Key.Right),
        "Vertical" => WentDown(Key.Down) || WentDown(Key.Up),
        _ => Enum.TryParse<Key>(name, out var key)
            ? WentDown(key)
            : throw new ArgumentException($"There is no key called {name}.", nameof(name)),
    };

    /// <summary>Reads an axis of the keyboard: -1, 0 or 1, where right and up are positive.</summary>
    public float Axis(string name) => name switch
    {
        "Horizontal" => Difference(Key.Right, Key.Left),
        "Vertical" => Difference(Key.Up, Key.Down),
        _ => throw new ArgumentException($"There is no axis called {name}: take Horizontal or Vertical.", nameof(name)),
    };

    // The window, or a test, reports the player's input through the methods from here on.

    public void MoveTo(Vector2 point)
    {
        HasMouse = true;
        // Only the last of several mouse moves in a row matters, and a fast mouse sends a thousand a second.
        if (_reports.Count > 0 && _reports[^1].Source == Source.Move) _reports[^1] = new Report(Source.Move, 0, point, false);
        else _reports.Add(new Report(Source.Move, 0, point, false));
    }

    public void Press(PointerButton button, bool down)
    {
        HasMouse = true;
        _reports.Add(new Report(Source.Button, (long)button, default, down));
    }

    public void Scroll(Vector2 amount) => Wheel += amount;

    public void Press(Key key, bool down)
    {
        // The system repeats a held key, which only typing wants: a held Escape must not close one popup after the other.
        if (down && IsHeld(key) && key is not (Key.Erase or Key.Delete or Key.Left or Key.Right)) return;
        Change(ref _keys[(int)key], down);
    }

    public void Type(string text) => TypedText += text;

    /// <summary>Reports a finger on the screen: down, moved, or lifted.</summary>
    public void Touch(long finger, Vector2 point, bool down) => _reports.Add(new Report(Source.Touch, finger, point, down));

    /// <summary>Reports that the system took a touch for something else, such as a gesture of its own.</summary>
    public void CancelTouch(long finger, Vector2 point) =>
        _reports.Add(new Report(Source.Touch, finger, point, false) { IsCancelled = true });

    /// <summary>Takes the player's input that was reported since the last frame and lets the interface handle it.</summary>
    internal void Deliver()
    {
        var taken = 0;
        while (taken < _reports.Count && Take(_reports[taken])) taken++;
        _reports.RemoveRange(0, taken);
        EventSystem?.Process();
    }

    internal void EndFrame()
    {
        if (_touches.Count > 0 || _buttons.AsSpan().ContainsAnyExcept(Edges.None)) LastPressed = Clock.UnscaledTime;
        foreach (ref var button in _buttons.AsSpan()) button &= Edges.Held;
        foreach (ref var key in _keys.AsSpan()) key &= Edges.Held;
        Wheel = default;
        TypedText = "";
        _touches.RemoveAll(static t => t.WentUp);
        foreach (ref var touch in CollectionsMarshal.AsSpan(_touches)) touch = touch with { WentDown = false };
    }

    private static void Change(ref Edges edges, bool down) =>
        edges = down ? edges | Edges.Held | Edges.WentDown : edges & ~Edges.Held | Edges.WentUp;

    private float Difference(Key positive, Key negative)
    {
        return Push(positive) - Push(negative);
        // A key that was tapped within one frame counts as well.
        float Push(Key key) => IsHeld(key) || WentDown(key) ? 1 : 0;
    }

    /// <summary>
    /// Takes a report of the player's input; false when it contradicts what this frame already says: it waits for the next one.
    /// </summary>
    private bool Take(Report report) => report.Source switch
    {
        Source.Move => TakeMove(report.Point),
        Source.Button => TakeButton((PointerButton)report.Id, report.Down),
        _ => TakeTouch(report.Id, report.Point, report.Down, report.IsCancelled),
    };

    private bool TakeMove(Vector2 point)
    {
        if (point == Position) return true;
        foreach (var button in _buttons)
            if ((button & (Edges.WentDown | Edges.WentUp)) != 0) return false;
        Position = point;
        return true;
    }

    private bool TakeButton(PointerButton button, bool down)
    {
        if (WentUp(button)) return false;
        Change(ref _buttons[(int)button], down);
        return true;
    }

    private bool TakeTouch(long finger, Vector2 point, bool down, bool isCancelled)
    {
        var index = 0;
        while (index < _touches.Count && _touches[index].ReportedId != finger) index++;
        if (index == _touches.Count)
        {
            // A finger that was lifted in this frame is still there for the game, so a new touch has to wait.
            if (down && _touches.Exists(static t => t.WentUp)) return false;
            if (down) Begin(finger, point);
            else _ignoredFingers.Remove(finger);
            return true;
        }
        var touch = _touches[index];
        if (touch.WentUp || (touch.WentDown && touch.Position != point)) return false;
        _touches[index] = touch with { Position = point, WentUp = !down, WasCancelled = isCancelled };
        if (finger != _firstFinger) return true;
        Position = point;
        if (down) return true;
        Change(ref _buttons[(int)PointerButton.Left], down: false);
        _firstFinger = null;
        return true;
    }

    private void Begin(long finger, Vector2 point)
    {
        if (_ignoredFingers.Contains(finger)) return;
        if (!TakesSeveralFingers && _touches.Count > 0)
        {
            _ignoredFingers.Add(finger);
            return;
        }
        var number = 0;
        while (_touches.Exists(t => t.Finger == number)) number++;
        _touches.Add(new TouchPoint(number, point, WentDown: true, WentUp: false) { ReportedId = finger });
        if (_touches.Count > 1) return;
        _firstFinger = finger;
        Position = point;
        Change(ref _buttons[(int)PointerButton.Left], down: true);
    }

    private readonly record struct Report(Source Source, long Id, Vector2 Point, bool Down)
    {
        public bool IsCancelled { get; init; }
    }
}
