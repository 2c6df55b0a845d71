namespace Farmstead.Outside;

/// <summary>How everything is felt in the player's hand for a while, such as from afar.</summary>
public sealed class HapticEffectConfig : ConfigAsset
{
    /// <summary>The share of the usual strength with which knocks are felt.</summary>
    [Authored(Most = 1)] public float Strength { get; private set; } = 0.5f;
}
