/*
 * Keeps adverts in stock by asking the source again and again. BeginLoading leads to TryLoadAll
 * once the load conditions hold, and again when the network is reported present. From then on the
 * video and interstitial loaders renew their own timers, while the banner is only requested here
 * and retried by ShowBanner. The reporting methods build analytics events from attempts and load
 * failures, and two fields hold back repeats.
 */
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>Fetches adverts before they are needed, and tells the statistics of them.</summary>
public sealed partial class AdvertisementManager
{
    private const float SecondsToNextTry = 5;

    private readonly HashSet<(AdType Type, string Error)> _sentLoadFailEvents = [];
    private Routine? _videoLoad;
    private Routine? _interstitialLoad;

    /// <summary>The statistics know already that there is none to watch.</summary>
    private bool _isVideoAdNotAvailableEventSent;

    /// <param name="isForce">Also when there is one.</param>
    public void TryLoadVideo(bool isForce)
    {
        if (isForce || !CurrentAdvertisement.IsVideoReady) CurrentAdvertisement.LoadVideo();
        // The timer is set even when an advert is ready, so that one used up later is noticed at
        // the next try. Passing false keeps these repeats from fetching over a ready advert.
        TryAgain(ref _videoLoad, () => TryLoadVideo(false));
    }

    /// <param name="isForce">Also when there is one.</param>
    public void TryLoadInterstitial(bool isForce)
    {
        if (isForce || !CurrentAdvertisement.IsInterstitialReady) CurrentAdvertisement.LoadInterstitial();
        TryAgain(ref _interstitialLoad, () => TryLoadInterstitial(false));
    }

    /// <summary>An advert could not be fetched.</summary>
    public void SendLoadFailedEvent(AdType type, LoadErrorInfo error)
    {
        if (_config.GetExt<SendLoadFailEventAdConfigExt>() is not { } ext) return;
        // Only the kind and the error code make up the pair, so the same code with another message
        // counts as a repeat.
        if (!_sentLoadFailEvents.Add((type, error.Error)) && ext.ShouldSendOnlyOnce) return;
        var parameters = new Dictionary<string, object> { ["ad_type"] = Name(type) };
        error.FillParams(parameters);
        AnalyticsManager.Instance.SendEvent("ad_load_failed", parameters);
    }

    /// <summary>
    /// Stopping the last routine leaves one pending try per field; otherwise a further call from
    /// outside would start a second chain that keeps renewing itself. The ref puts the new routine
    /// into the caller's field.
    /// </summary>
    private static void TryAgain(ref Routine? last, Action load)
    {
        last?.Stop();
        last = DelayManager.Instance.ExecuteInTimeUnscaled(SecondsToNextTry, load);
    }

    private static string Name(AdType type) => type switch
    {
        AdType.Interstitial => "interstitial",
        AdType.Rewarded => "rewarded",
        AdType.Banner => "banner",
        _ => "",
    };

    private static void Report(string name, AdType type, string placement, string result) => AnalyticsManager.SendWhenActiveEvent(
        name, Describe(type, placement, result), AnalyticsType.CustomEvents, forceSend: true);

    private static Dictionary<string, object> Describe(AdType type, string placement, string result) =>
        new() { ["ad_type"] = Name(type), ["placement"] = placement, ["result"] = result, ["connection"] = HasInternet };

    private void BeginLoading()
    {
        this.Hear(NetworkManager.Instance.HasNetwork, hasNetwork =>
        {
            if (hasNetwork) TryLoadAll();
        });
        if (CommonConditionsUtils.IsConditionsSuccess(_config.LoadAdConditions)) TryLoadAll();
        else CommonConditionsUtils.AddListener(_config.LoadAdConditions, LoadWhenAllowed);
    }

    private void LoadWhenAllowed()
    {
        // A change in the conditions need not mean that they all hold now, so the listener stays
        // until they do.
        if (!CommonConditionsUtils.IsConditionsSuccess(_config.LoadAdConditions)) return;
        CommonConditionsUtils.RemoveListener(_config.LoadAdConditions, LoadWhenAllowed);
        TryLoadAll();
    }

    private void TryLoadAll()
    {
        // The network can come back before the conditions hold, and that path arrives here
        // unchecked.
        if (!CommonConditionsUtils.IsConditionsSuccess(_config.LoadAdConditions)) return;
        TryLoadInterstitial(true);
        TryLoadVideo(true);
        CurrentAdvertisement.LoadBanner();
    }

    /// <summary>Of several attempts without any advert only the first counts.</summary>
    private void ReportVideoAttempt(string placement, bool isReady)
    {
        if (isReady || !_isVideoAdNotAvailableEventSent) ReportAttempt(AdType.Rewarded, placement, isReady);
        // After two misses, a success clears the flag, so the next miss is told again.
        _isVideoAdNotAvailableEventSent = !isReady;
    }

    private void ReportAttempt(AdType type, string placement, bool isReady)
    {
        var parameters = Describe(type, placement, isReady ? "success" : "not_available");
        (isReady ? new LoadErrorInfo() : CurrentAdvertisement.LoadErrors.GetValueOrDefault(type, new LoadErrorInfo())).FillParams(parameters);
        AnalyticsManager.Instance.SendEvent("video_ads_available", parameters);
    }
}
