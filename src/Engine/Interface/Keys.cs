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

    /// <summary>Takes away the letter before the caret.</summary>
    Erase,

    /// <summary>Takes away the letter after the caret.</summary>
    Delete,
    Home,
    End,
}

/// <summary>A finger on the screen, as it stands in this frame.</summary>
public readonly record struct TouchPoint(long Finger, Vector2 Position, bool WentDown, bool WentUp);
