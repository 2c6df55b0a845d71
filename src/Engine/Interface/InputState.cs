namespace Farmstead.Engine;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

public enum Key
{
    /// <summary>Escape: closes what lies on top.</summary>
    Back,
    Submit,
    Cancel,
    Left,
    Right,
    Up,
    Down,
}

/// <summary>
/// Pointer, touches, wheel and keys. The window reports them as they come; the game reads them as they stand in the frame.
/// Points are in units of the virtual screen.
/// </summary>
public sealed class InputState
{
    /// <summary>Where the mouse, or the first finger, is.</summary>
    public Vector2 Position { get; private set; }

    public Vector2 Wheel { get; private set; }

    public bool IsHeld(PointerButton button) => throw new NotImplementedException();

    public bool WentDown(PointerButton button) => throw new NotImplementedException();

    public bool WentUp(PointerButton button) => throw new NotImplementedException();

    public bool IsHeld(Key key) => throw new NotImplementedException();

    public bool WentDown(Key key) => throw new NotImplementedException();

    // The window, or a test, reports what happens:

    public void MoveTo(Vector2 point) => throw new NotImplementedException();

    public void Press(PointerButton button, bool down) => throw new NotImplementedException();

    public void Scroll(Vector2 amount) => throw new NotImplementedException();

    public void Press(Key key, bool down) => throw new NotImplementedException();

    /// <summary>A finger on the screen: down, moved, or lifted.</summary>
    public void Touch(long finger, Vector2 point, bool down) => throw new NotImplementedException();

    /// <summary>Takes what was reported since the last frame and lets the interface handle it.</summary>
    internal void Deliver() { }

    internal void EndFrame() { }
}
