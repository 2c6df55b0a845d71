namespace Farmstead.Outside;

/// <summary>The kinds of adverts that there are.</summary>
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
