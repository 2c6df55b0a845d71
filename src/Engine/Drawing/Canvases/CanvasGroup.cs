namespace Farmstead.Engine;

/// <summary>Fades everything below its object as one, and can take it out of the pointer's reach.</summary>
[NeedsRectangle]
public sealed class CanvasGroup : Component, IPointerFilter
{
    [Authored] private float _alpha = 1;
    [Authored] private bool _interactable = true;
    [Authored] private bool _blocksPointer = true;

    /// <summary>0 to 1; groups within groups multiply. At 0 nothing is seen, but presses are still taken.</summary>
    public float Alpha
    {
        get => _alpha;
        set => _alpha = Math.Clamp(value, 0, 1);
    }

    /// <summary>False: the buttons below do nothing, but still catch the pointer.</summary>
    public bool Interactable
    {
        get => _interactable;
        set => _interactable = value;
    }

    /// <summary>False: the pointer goes through everything below.</summary>
    public bool BlocksPointer
    {
        get => _blocksPointer;
        set => _blocksPointer = value;
    }

    /// <summary>The next group above, as the drawing order found it.</summary>
    internal CanvasGroup? Above { get; set; }

    /// <summary>The opacity with all groups above, for the frame that is being drawn.</summary>
    internal float TotalAlpha { get; set; } = 1;

    public bool Accepts(Vector2 point) => _blocksPointer;
}
