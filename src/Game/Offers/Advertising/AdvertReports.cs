/*
 * Turns the course of an advert into analytics events. Attempts, starts and endings share the
 * parameters that Describe builds, while a load failure carries only the kind of advert and its
 * error. Starts and endings are static because they need no memory. The instance remembers which
 * failures, and which lack of an advert, were already told, so a new instance would tell them
 * again.
 */
using Farmstead.Outside;
using Keys = Farmstead.Outside.AnalyticsKeys.Ads;

namespace Farmstead.Offers;

/// <summary>Tells the statistics of adverts: which were asked for, shown and watched, and which could not be fetched.</summary>
internal sealed class AdvertReports(AdvertisementManager manager, SendLoadFailEventAdConfigExt? loadFailures)
{
    private readonly HashSet<(AdType Type, string Error)> _sentLoadFailEvents = [];

    /// <summary>Whether the statistics know already that there is no advert to watch.</summary>
    private bool _isVideoAdNotAvailableEventSent;

    public static void SendStarted(AdType type, string placement) =>
        Send(Keys.VideoAdsStarted, type, placement, Keys.AdShowedResult.Start);

    /// <summary>
    /// A click outranks the rest: an advert both watched to its end and clicked is told as Clicked.
    /// </summary>
    public static void SendOver(AdType type, string placement, bool isSuccess, bool isClicked) => Send(
        Keys.VideoAdsWatch, type, placement,
        isClicked ? Keys.AdShowedResult.Clicked : isSuccess ? Keys.AdShowedResult.Watched : Keys.AdShowedResult.Canceled);

    /// <summary>An advert could not be fetched.</summary>
    public void SendLoadFailed(AdType type, LoadErrorInfo error)
    {
        if (loadFailures is null) return;
        // Add runs first, so the pair is recorded even where repeats may be sent. With
        // ShouldSendOnlyOnce a second Rewarded "no_post" is dropped, but a Banner "no_post" still
        // goes out.
        if (!_sentLoadFailEvents.Add((type, error.Error)) && loadFailures.ShouldSendOnlyOnce) return;
        var parameters = new Dictionary<string, object> { [Keys.Parameters.AdType] = Name(type) };
        error.FillParams(parameters);
        AnalyticsManager.Instance.SendEvent(Keys.AdLoadFailedEvent, parameters);
    }

    /// <summary>Reports an attempt to watch an advert. Of several without any advert only the first counts.</summary>
    public void SendVideoAttempt(string placement, bool isReady)
    {
        if (isReady || !_isVideoAdNotAvailableEventSent) SendAttempt(AdType.Rewarded, placement, isReady);
        // A ready attempt clears the flag: missing, missing, ready, missing sends the first, third
        // and fourth.
        _isVideoAdNotAvailableEventSent = !isReady;
    }

    public void SendAttempt(AdType type, string placement, bool isReady)
    {
        var parameters = Describe(type, placement, isReady ? Keys.AdTryShowResult.Success : Keys.AdTryShowResult.NotAvailable);
        // A kind without a recorded error gives null, and the blank LoadErrorInfo then writes
        // NoErrorParam into the three error fields.
        var error = isReady ? null : manager.CurrentAdvertisement.LoadErrors.GetValueOrDefault(type);
        (error ?? new LoadErrorInfo()).FillParams(parameters);
        AnalyticsManager.Instance.SendEvent(Keys.VideoAdsAvailable, parameters);
    }

    private static void Send(string name, AdType type, string placement, string result) => AnalyticsManager.SendWhenActiveEvent(
        name, Describe(type, placement, result), forceSend: true);

    private static Dictionary<string, object> Describe(AdType type, string placement, string result) => new()
    {
        [Keys.Parameters.AdType] = Name(type),
        [AnalyticsKeys.Placements.Parameter] = placement,
        [Keys.Parameters.Result] = result,
        [Keys.Parameters.Connection] = AdvertisementManager.HasInternet,
    };

    private static string Name(AdType type) => type switch
    {
        AdType.Interstitial => "interstitial",
        AdType.Rewarded => "rewarded",
        AdType.Banner => "banner",
        _ => "",
    };
}
