namespace Farmstead.Offers;

/// <summary>Kinds of adverts.</summary>
public enum AdType
{
    None = 0,

    /// <summary>An advert that comes by itself, between two things that the player does.</summary>
    Interstitial = 1,

    /// <summary>An advert that the player has asked for, to get something.</summary>
    Rewarded = 2,

    /// <summary>An advert in a strip at the edge of the screen.</summary>
    Banner = 3,
}

/// <summary>The adverts for which the clock of boosts stands still.</summary>
[Flags]
public enum AdvertisementExtendType
{
    None = 0,
    VideoReturnTimeOffset = 1,
    InterReturnTimeOffset = 2,
}
