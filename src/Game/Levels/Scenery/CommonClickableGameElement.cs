namespace Farmstead.Levels;

/// <summary>
/// A thing in the level that others want to know of when it is tapped. The level decides what a tap is: whoever drags the view
/// presses nothing.
/// </summary>
public sealed class CommonClickableGameElement : Component, IClickComponent
{
    private static readonly int Down = Animator.IdOf("Down");
    private static readonly int Up = Animator.IdOf("Up");

    /// <summary>The animator that is told when a thing of the level is pressed and when it is let go.</summary>
    [Authored] private Animator? _animator;

    public event Action? OnComplete;

    public event Action? OnDownEvent;

    public event Action? OnUpEvent;

    /// <summary>Whether a finger lies on the thing of the level that can be tapped.</summary>
    public bool IsDown { get; private set; }

    /// <summary>Whether this object of the level answers to taps at the moment.</summary>
    public bool ShouldTrackClick { get; set; } = true;

    public bool TakesTaps => ShouldTrackClick;

    public void ProcessInputClick()
    {
        if (ShouldTrackClick) OnComplete?.Invoke();
    }

    public void ButtonDown()
    {
        if (!ShouldTrackClick) return;
        IsDown = true;
        _animator?.SetTrigger(Down);
        OnDownEvent?.Invoke();
    }

    public void ButtonUp()
    {
        if (!IsDown) return;
        IsDown = false;
        _animator?.SetTrigger(Up);
        OnUpEvent?.Invoke();
    }
}
