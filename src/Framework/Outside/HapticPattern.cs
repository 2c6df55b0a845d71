namespace Farmstead.Outside;

/// <summary>Several knocks in the player's hand that belong together, such as a drum roll.</summary>
public sealed class HapticPattern : ConfigAsset
{
    /// <summary>The knocks of a pattern, in their order.</summary>
    [Authored] public List<HapticBeat> Beats { get; private set; } = [];
}

/// <summary>One knock of a pattern in the player's hand.</summary>
/// <param name="Delay">Real seconds after the knock before it.</param>
[Authored]
public record struct HapticBeat(float Delay, ImpactFeedback Impact);
