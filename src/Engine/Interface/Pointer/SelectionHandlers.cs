namespace Farmstead.Engine;

// A component implements these interfaces to hear of the keys while its object is the selected one.

public interface ISelect { void OnSelect(); }

public interface IDeselect { void OnDeselect(); }

/// <summary>
/// Hears of the keys in each frame. A component that takes the keys for itself, as a text field does, uses the event up.
/// </summary>
public interface IUpdateSelected { void OnUpdateSelected(KeyEvent keys); }

public interface IMove { void OnMove(KeyEvent keys); }

public interface ISubmit { void OnSubmit(KeyEvent keys); }

public interface ICancel { void OnCancel(KeyEvent keys); }

/// <summary>What a pressed key tells the selected object of the interface.</summary>
public sealed class KeyEvent
{
    /// <summary>The direction of an arrow key, one unit long; zero for other keys.</summary>
    public Vector2 Direction { get; set; }

    /// <summary>Whether a component has taken the keys, so that nobody else gets them.</summary>
    public bool IsUsed { get; set; }

    public void Clear()
    {
        Direction = default;
        IsUsed = false;
    }
}
