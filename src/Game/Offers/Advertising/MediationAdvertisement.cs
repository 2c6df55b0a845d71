using System.Globalization;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Adverts of networks, which a mediation service brings: <see cref="OutsideServices.AdMediation"/>.</summary>
public sealed class MediationSettings : AdvertisementSettingsBase
{
    /// <summary>Stands for a place that the publisher has not set up.</summary>
    public const string DefaultId = "0";

    /// <summary>Where the service puts the strip of adverts.</summary>
    [Authored] public MediationBannerPosition BannerPosition { get; private set; }

    /// <summary>The id for adverts that come by themselves.</summary>
    [Authored] public string InterstitialAdUnitId { get; private set; } = DefaultId;

    /// <summary>The id for adverts that the player asks for.</summary>
    [Authored] public string RewardedAdUnitId { get; private set; } = DefaultId;

    /// <summary>The id for the strip of adverts.</summary>
    [Authored] public string BannerAdUnitId { get; private set; } = DefaultId;

    /// <summary>Seconds until the strip shows another advert; with 0 the service decides.</summary>
    [Authored] public int BannerRefreshRate { get; private set; } = 10;

    public override AdvertisementImplementationBase NewImplementation() => OutsideServices.Current.AdMediation is { } service
        ? new MediationAdvertisement(this, service) : new DummyAdvertisement();
}

/// <summary>Hands the game's wishes for adverts to a mediation service, and its news to the game.</summary>
public sealed class MediationAdvertisement(MediationSettings settings, IAdMediation service) : AdvertisementImplementationBase
{
    /// <summary>The id of a strip of adverts is longer than this, unless the strip was never set up.</summary>
    private const int AdUnitMinLength = 10;

    private const string RefreshKey = "ad_refresh_seconds";

    private Action<bool>? _rewardedCallback;
    private Action<bool>? _interstitialCallback;
    private bool _isBannerReady;
    private bool _hasBannerUnit;

    public override bool IsVideoReady => service.IsReady(AdType.Rewarded, settings.RewardedAdUnitId);

    public override bool IsInterstitialReady => service.IsReady(AdType.Interstitial, settings.InterstitialAdUnitId);

    public override bool IsBannerReady => _isBannerReady;

    public override void ShowVideo(Action<bool> callback, string placement)
    {
        (_rewardedCallback, IsRewardedVideoClicked) = (callback, false);
        Show(AdType.Rewarded, settings.RewardedAdUnitId, placement);
    }

    public override void ShowInterstitial(Action<bool> callback, string placement)
    {
        (_interstitialCallback, IsInterstitialClicked) = (callback, false);
        Show(AdType.Interstitial, settings.InterstitialAdUnitId, placement);
    }

    public override void LoadVideo() => service.Load(AdType.Rewarded, settings.RewardedAdUnitId);

    public override void LoadInterstitial() => service.Load(AdType.Interstitial, settings.InterstitialAdUnitId);

    /// <summary>Does nothing: the service fetches adverts for its strip by itself.</summary>
    public override void LoadBanner() { }

    public override void BannerInitialize()
    {
        var unit = settings.BannerAdUnitId;
        _hasBannerUnit = unit.Length > AdUnitMinLength;
        if (!_hasBannerUnit) return;
        service.CreateBanner(unit, settings.BannerPosition, settings.BannerBackgroundColor);
        if (settings.BannerRefreshRate > 0)
            service.SetBannerParameter(unit, RefreshKey, settings.BannerRefreshRate.ToString(CultureInfo.InvariantCulture));
    }

    public override void ShowBanner(string placement)
    {
        if (_hasBannerUnit) service.ShowBanner(settings.BannerAdUnitId, placement);
    }

    public override void HideBanner()
    {
        if (_hasBannerUnit) service.HideBanner(settings.BannerAdUnitId);
    }

    protected override void InitializeImpl()
    {
        service.SetUserId(MainGameBehaviour.Instance.UserId);
        service.Initialized += OnInitialized;
        service.AdvertChanged += OnAdvertChanged;
        service.RevenuePaid += OnRevenuePaid;
        service.Initialize();
    }

    protected override void DisposeImpl()
    {
        service.Initialized -= OnInitialized;
        service.AdvertChanged -= OnAdvertChanged;
        service.RevenuePaid -= OnRevenuePaid;
    }

    /// <summary>Answers whoever waits for an advert. What the service tells of the same advert later finds nobody.</summary>
    private static void Finish(ref Action<bool>? callback, bool isSuccess)
    {
        if (callback is not { } waiting) return;
        callback = null;
        ScreensManager.Instance.UnBlockUi(AdvertisementManager.CommonKey);
        waiting(isSuccess);
    }

    private static void OnRevenuePaid(AnalyticsAdRevenueInfo info)
    {
        if (info.Value >= 0)
            AnalyticsManager.Instance.SendAdRevenue(info with { MediationNetworkType = MediationNetworkType.ApplovinMax });
    }

    /// <summary>Nobody may press anything in the game until the advert lies over it: networks take their time.</summary>
    private void Show(AdType type, string unitId, string placement)
    {
        ScreensManager.Instance.BlockUi(AdvertisementManager.CommonKey);
        service.Show(type, unitId, placement);
    }

    private void OnInitialized()
    {
        InvokeInitialized();
        if (settings.UseDebug) service.ShowDebugger();
    }

    private void OnAdvertChanged(AdType type, MediationNews news, MediationError error)
    {
        if (news == MediationNews.Loaded) LoadErrors.Remove(type);
        else if (news == MediationNews.LoadFailed)
        {
            LoadErrors[type] = new LoadErrorInfo(error.Code, error.Details, error.Message);
            Manager.SendLoadFailedEvent(type, LoadErrors[type]);
        }
        if (type == AdType.Rewarded) FollowVideo(news);
        else if (type == AdType.Interstitial) FollowInterstitial(news);
        else if (type == AdType.Banner) FollowBanner(news);
    }

    private void FollowVideo(MediationNews news)
    {
        if (news == MediationNews.Loaded) InvokeLoadRewardEvent();
        else if (news == MediationNews.Clicked) IsRewardedVideoClicked = true;
        else if (news == MediationNews.RewardReceived) Finish(ref _rewardedCallback, true);
        else if (news is MediationNews.DisplayFailed or MediationNews.Hidden) Finish(ref _rewardedCallback, false);
    }

    private void FollowInterstitial(MediationNews news)
    {
        if (news == MediationNews.Clicked) IsInterstitialClicked = true;
        else if (news == MediationNews.Displayed) Finish(ref _interstitialCallback, true);
        else if (news is MediationNews.DisplayFailed or MediationNews.Hidden) Finish(ref _interstitialCallback, false);
    }

    private void FollowBanner(MediationNews news)
    {
        if (news is not (MediationNews.Loaded or MediationNews.LoadFailed)) return;
        _isBannerReady = news == MediationNews.Loaded;
        if (_isBannerReady) InvokeLoadBannerEvent();
    }
}
