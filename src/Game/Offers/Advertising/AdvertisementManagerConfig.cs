using Farmstead.Core;

namespace Farmstead.Offers;

/// <summary>When an advert may interrupt the player. Those that the player asks for are always shown.</summary>
public sealed class AdvertisementManagerConfig : ConfigAsset
{
    /// <summary>Seconds after any advert in which none interrupts the player.</summary>
    [Authored] public float TimeBetweenAds { get; private set; } = 30;

    /// <summary>The same after a start of the game.</summary>
    [Authored] public float StartAdLockDuration { get; private set; }

    /// <summary>All must hold.</summary>
    [Authored] public List<CommonConditionBase> ShowInterstitialConditions { get; private set; } = [];
}
