namespace Farmstead.Offers;

/// <summary>A source of adverts, and how its strip at the edge of the screen looks.</summary>
public abstract class AdvertisementSettingsBase : ConfigAsset
{
    /// <summary>Writes into the log what becomes of each advert.</summary>
    [Authored] public bool UseDebug { get; private set; }

    /// <summary>Whether the strip of adverts is shown as soon as there is one.</summary>
    [Authored] public bool ShouldShowBannerOnLoad { get; private set; }

    /// <summary>Seconds after the start of the game before there is a strip of adverts.</summary>
    [Authored] public float BannerLoadingDelay { get; private set; } = 30;

    /// <summary>The colour behind the strip of adverts.</summary>
    [Authored] public Color BannerBackgroundColor { get; private set; } = Color.White;

    [Authored] public CommonBannerHeightLocation BannerHeightLocation { get; private set; }

    /// <summary>The share of the screen that the strip of adverts takes.</summary>
    [Authored] public float BannerHeightRatio { get; private set; } = 0.1f;

    public abstract AdvertisementImplementationBase NewImplementation();
}

/// <summary>The settings of a game without adverts.</summary>
public sealed class DummyAdvertisementSettings : AdvertisementSettingsBase
{
    public override AdvertisementImplementationBase NewImplementation() => new DummyAdvertisement();
}

/// <summary>How the supply of postcards works, which are the game's adverts.</summary>
public enum PostcardSupply
{
    /// <summary>There is always one more advert to watch.</summary>
    Ready = 0,

    /// <summary>No advert has been loaded.</summary>
    NoneReady = 1,

    /// <summary>Adverts have come, but none can be opened.</summary>
    Failed = 2,
}

/// <summary>Adverts that come with the game: postcards.</summary>
public sealed class PostcardAdvertisementSettings : AdvertisementSettingsBase
{
    /// <summary>How the supply of adverts is played. Change it to see what the game does without adverts.</summary>
    [Authored] public PostcardSupply Supply { get; set; }

    /// <summary>
    /// How many adverts there are, with those that come by themselves, before the next ones have to arrive: so it matters for which
    /// gifts the player watches them.
    /// </summary>
    [Authored(Needed = true)] public int InARow { get; private set; } = 3;

    /// <summary>For how long an advert that was watched leaves a gap among them.</summary>
    [Authored] public TimeSpan Gap { get; private set; }

    public override AdvertisementImplementationBase NewImplementation() => new PostcardAdvertisement(this);
}
