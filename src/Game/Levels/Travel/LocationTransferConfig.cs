using Farmstead.Offers;

namespace Farmstead.Levels;

/// <summary>The config of the journey between two levels.</summary>
public sealed class LocationTransferConfig : ConfigAsset
{
    /// <summary>
    /// A break with an advert before the player sets out for the next level; left out, nothing holds anybody up.
    /// </summary>
    [Authored] public InterstitialBreakConfig? InterstitialBreak { get; private set; }
}
