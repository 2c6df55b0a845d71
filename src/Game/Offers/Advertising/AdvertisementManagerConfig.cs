using Farmstead.Core;

namespace Farmstead.Offers;

/// <summary>
/// Where adverts come from, and when one may interrupt the player. Those that the player asks for are always shown.
/// </summary>
public sealed class AdvertisementManagerConfig : ConfigAsset
{
    /// <summary>Where the adverts come from; left out, from nowhere.</summary>
    [Authored] public AdvertisementSettingsBase Settings { get; private set; } = new DummyAdvertisementSettings();

    /// <summary>Seconds after any advert in which none interrupts the player.</summary>
    [Authored] public float TimeBetweenAds { get; private set; } = 30;

    /// <summary>Seconds without adverts after a start of the game.</summary>
    [Authored] public float StartAdLockDuration { get; private set; }

    /// <summary>
    /// Seconds of play, counted through all starts of the game, from one advert that interrupts the player to the next.
    /// </summary>
    [Authored(Least = 600)] public float PlayTimeBetweenInterruptions { get; private set; }

    /// <summary>The adverts for which the clock of boosts stands still.</summary>
    [Authored] public AdvertisementExtendType ExtendType { get; private set; } =
        AdvertisementExtendType.VideoReturnTimeOffset | AdvertisementExtendType.InterReturnTimeOffset;

    /// <summary>Conditions that must all hold for an advert to interrupt the player.</summary>
    [Authored] public List<CommonConditionBase> ShowInterstitialConditions { get; private set; } = [];

    /// <summary>Conditions that must all hold before any advert is fetched.</summary>
    [Authored] public List<CommonConditionBase> LoadAdConditions { get; private set; } = [];

    [Authored] public List<AdConfigExt> Exts { get; private set; } = [];

    public T? GetExt<T>() where T : AdConfigExt => Exts.GetTElement<T>();
}

/// <summary>An extension that changes how the game's adverts work.</summary>
public abstract class AdConfigExt;

/// <summary>Tells the statistics when an advert could not be fetched.</summary>
public sealed class SendLoadFailEventAdConfigExt : AdConfigExt
{
    /// <summary>Whether each reason for a missing advert is reported only once while the game runs.</summary>
    [Authored] public bool ShouldSendOnlyOnce { get; private set; } = true;
}

/// <summary>The adverts for which the clock of boosts stands still.</summary>
[Flags]
public enum AdvertisementExtendType
{
    None = 0,
    VideoReturnTimeOffset = 1,
    InterReturnTimeOffset = 2,
}
