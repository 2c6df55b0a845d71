namespace Farmstead.Cafe;

/// <summary>Where the figure stands that wears the clothes: in the level or in a window.</summary>
public enum CommonSkinVisualPartVisibility
{
    None = 0,

    /// <summary>The figure that wears the clothes stands in the level.</summary>
    Default = 1,

    /// <summary>The figure is seen in a window of the game, not in the level.</summary>
    Ui = 2,
}

/// <summary>
/// The sparks of something that a figure wears. On a window they lie above it and fly on while the game stands still.
/// </summary>
public sealed class CommonSkinVisualPart : Component
{
    private const int UiLayer = 1;
    private const int UiOrder = 11;

    private readonly Dictionary<ParticleSystem, int> _orders = [];

    public void SetVisibilityType(CommonSkinVisualPartVisibility visibility)
    {
        if (visibility == CommonSkinVisualPartVisibility.None) return;
        var isOnWindow = visibility == CommonSkinVisualPartVisibility.Ui;
        foreach (var sparks in Object.GetBelow<ParticleSystem>())
        {
            _orders.TryAdd(sparks, sparks.SortingOrder);
            (sparks.SortingLayer, sparks.IsUnscaled) = (isOnWindow ? UiLayer : 0, isOnWindow);
            sparks.SortingOrder = _orders[sparks] + (isOnWindow ? UiOrder : 0);
        }
    }
}

/// <summary>Lets everything that the figure wears show its sparks where the figure is seen.</summary>
public sealed class CommonVisualPartSkinController : CharacterSkinControllerBase
{
    [Authored] private CommonSkinVisualPartVisibility _type = CommonSkinVisualPartVisibility.Default;

    public override void SetSkin(SkinInfo? skinInfo, bool shouldDisableOther)
    {
        base.SetSkin(skinInfo, shouldDisableOther);
        foreach (var part in Object.GetBelow<CommonSkinVisualPart>()) part.SetVisibilityType(_type);
    }
}
