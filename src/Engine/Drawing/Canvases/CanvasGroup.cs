namespace Farmstead.Engine;

/// <summary>The side of things on which a light falls.</summary>
public enum LitSide
{
    None,
    Left,
    Right,
}

/// <summary>
/// Fades everything below its object as one, on a canvas or in the level, can lay another light on it, and can take it out of the
/// pointer's reach.
/// </summary>
public sealed class CanvasGroup : Component, IPointerFilter
{
    [Authored] private float _alpha = 1;

    /// <summary>
    /// The opacity of the canvas group, 0 to 1; groups within groups multiply. At 0 nothing is seen, but presses are still
    /// taken.
    /// </summary>
    public float Alpha
    {
        get => _alpha;
        set => _alpha = Math.Clamp(value, 0, 1);
    }

    /// <summary>
    /// The light on everything in this group of objects: their colours are multiplied by it. What stands on a canvas, such as a
    /// price in the level, keeps its own light; so does an inner group that is set to.
    /// </summary>
    [Authored] public Color Light { get; set; } = Color.White;

    /// <summary>
    /// The side from which the edges of everything in this group of the level are lit, as by a lamp or a low sun.
    /// </summary>
    [Authored] public LitSide LitSide { get; set; }

    /// <summary>Whether the group of widgets takes no light from the groups above.</summary>
    [Authored] public bool HasOwnLight { get; set; }

    /// <summary>
    /// Whether everything below the group is drawn with lighter outlines, since it only stands beside what matters.
    /// </summary>
    [Authored] public bool IsSoft { get; set; }

    /// <summary>Whether the buttons in this group of the interface do anything; if not, they still catch the pointer.</summary>
    [Authored] public bool Interactable { get; set; } = true;

    /// <summary>Whether the pointer can meet anything in the group; if not, it goes through everything below.</summary>
    [Authored] public bool BlocksPointer { get; set; } = true;

    /// <summary>The next canvas group above this one, as the drawing order found it.</summary>
    internal CanvasGroup? Above { get; set; }

    /// <summary>
    /// The group's opacity with that of all groups above. This and the next two hold for the frame that is being drawn.
    /// </summary>
    internal float TotalAlpha { get; set; } = 1;

    /// <summary>The group's light together with that of all groups above.</summary>
    internal Color TotalLight { get; set; } = Color.White;

    /// <summary>How pictures in the group are changed that have no filter of their own.</summary>
    internal PictureFilter TotalFilter { get; set; }

    public bool Accepts(Vector2 point) => BlocksPointer;

    /// <summary>The filter of the group, once those of the groups above it are known.</summary>
    internal PictureFilter FindFilter()
    {
        if (IsSoft || Above is { TotalFilter: PictureFilter.Soft }) return PictureFilter.Soft;
        if (LitSide != LitSide.None) return LitSide == LitSide.Left ? PictureFilter.LitFromLeft : PictureFilter.LitFromRight;
        return HasOwnLight || Above is null ? PictureFilter.None : Above.TotalFilter;
    }
}
