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

/// <summary>How the sparks of something worn are drawn in one place.</summary>
/// <param name="Layer">The sorting layer.</param>
/// <param name="IndexOffset">Is added to the order within the layer.</param>
/// <param name="UseUnscaled">Whether they fly on while the game stands still.</param>
[Authored]
public readonly record struct VisibilityInfo(int Layer, int IndexOffset, bool UseUnscaled);

/// <summary>The sparks of something that a figure wears.</summary>
public sealed class CommonSkinVisualPart : Component
{
    /// <summary>
    /// How the clothes are drawn in each place: on a window, unless said otherwise, they lie above it and fly on.
    /// </summary>
    [Authored] private Dictionary<CommonSkinVisualPartVisibility, VisibilityInfo> _infos = new()
    {
        [CommonSkinVisualPartVisibility.Default] = new(0, 0, UseUnscaled: false),
        [CommonSkinVisualPartVisibility.Ui] = new(1, 11, UseUnscaled: true),
    };

    private readonly Dictionary<ParticleSystem, int> _orders = [];

    public void SetVisibilityType(CommonSkinVisualPartVisibility visibility)
    {
        if (!_infos.TryGetValue(visibility, out var info)) return;
        foreach (var sparks in Object.GetBelow<ParticleSystem>())
        {
            _orders.TryAdd(sparks, sparks.SortingOrder);
            (sparks.SortingLayer, sparks.IsUnscaled) = (info.Layer, info.UseUnscaled);
            sparks.SortingOrder = _orders[sparks] + info.IndexOffset;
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
