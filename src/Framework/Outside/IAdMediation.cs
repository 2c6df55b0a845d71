namespace Farmstead.Outside;

/// <summary>What becomes of an advert that a mediation service was asked for.</summary>
public enum MediationNews
{
    Loaded,
    LoadFailed,
    Displayed,
    DisplayFailed,
    Clicked,
    Hidden,

    /// <summary>The advert was watched to its end.</summary>
    RewardReceived,
}

/// <summary>Where on the screen a mediation service puts its strip of adverts.</summary>
public enum MediationBannerPosition
{
    TopLeft,
    TopCenter,
    TopRight,
    CenterLeft,
    Centered,
    CenterRight,
    BottomLeft,
    BottomCenter,
    BottomRight,
}

/// <summary>
/// Why a mediation service could not fetch an advert: the name of the fault, its text, and what each network said.
/// </summary>
public readonly record struct MediationError(string Code, string Message, string Details);

/// <summary>
/// Asks many advertising networks for an advert and shows the one that pays best. Places for adverts, its units, have ids that it
/// has given to the publisher. It calls back in frames of the game.
/// </summary>
public interface IAdMediation
{
    /// <summary>Raised once, when adverts can be asked for.</summary>
    event Action? Initialized;

    /// <summary>Raised with the kind of advert and what has become of it; with an error where it could not be fetched.</summary>
    event Action<AdType, MediationNews, MediationError>? AdvertChanged;

    /// <summary>Raised when a network has paid for an advert.</summary>
    event Action<AnalyticsAdRevenueInfo>? RevenuePaid;

    /// <summary>Whether the player lets networks choose adverts by what they know of the player.</summary>
    void SetHasUserConsent(bool hasConsent);

    void SetUserId(string userId);

    void Initialize();

    /// <summary>Opens the service's own window for whoever looks for a fault.</summary>
    void ShowDebugger();

    bool IsReady(AdType type, string unitId);

    void Load(AdType type, string unitId);

    /// <param name="placement">What the statistics call the place in the game where the advert is shown.</param>
    void Show(AdType type, string unitId, string placement);

    void CreateBanner(string unitId, MediationBannerPosition position, Color background);

    void SetBannerParameter(string unitId, string key, string value);

    void ShowBanner(string unitId, string placement);

    void HideBanner(string unitId);
}
