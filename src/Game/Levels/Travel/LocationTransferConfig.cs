using Farmstead.Offers;

namespace Farmstead.Levels;

/// <summary>What lies between two levels.</summary>
public sealed class LocationTransferConfig : ConfigAsset
{
    /// <summary>Taken before the player sets out; left out, nothing holds anybody up.</summary>
    [Authored] public InterstitialBreakConfig? InterstitialBreak { get; private set; }
}
