namespace Farmstead.Engine;

public enum PointerButton
{
    Left,
    Right,
    Middle,
}

public enum Key
{
    /// <summary>The Escape key, which closes the window that lies on top.</summary>
    Back,
    Submit,
    Cancel,
    Left,
    Right,
    Up,
    Down,

    /// <summary>The key that takes away the letter before the caret.</summary>
    Erase,

    /// <summary>The key that takes away the letter after the caret.</summary>
    Delete,
    Home,
    End,
}

/// <summary>A finger on the screen, as it stands in this frame. Numbers start at 0 and are used again.</summary>
public readonly record struct TouchPoint(int Finger, Vector2 Position, bool WentDown, bool WentUp)
{
    /// <summary>Whether the touch ended because the system took it for something else: it was no tap.</summary>
    public bool WasCancelled { get; init; }

    /// <summary>The window's own number for a finger on the screen.</summary>
    internal long ReportedId { get; init; }
}
