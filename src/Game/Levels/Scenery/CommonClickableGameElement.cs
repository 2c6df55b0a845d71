namespace Farmstead.Levels;

/// <summary>
/// Something in the level that others want to know of when it is tapped. The level decides what a tap is: whoever drags the
/// view presses nothing.
/// </summary>
public sealed class CommonClickableGameElement : Component, IClickComponent
{
    private static readonly int Down = Animator.IdOf("Down");

    /// <summary>Is told that it was pressed.</summary>
    [Authored] private Animator? _animator;

    public event Action? OnComplete;

    /// <summary>It answers at the moment.</summary>
    public bool ShouldTrackClick { get; set; } = true;

    public void ProcessInputClick()
    {
        if (!ShouldTrackClick) return;
        _animator?.SetTrigger(Down);
        OnComplete?.Invoke();
    }
}
