using Farmstead.Audio;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Shows adverts, one at a time. Watching one to its end can be a price.</summary>
public sealed partial class AdvertisementManager : Singleton<AdvertisementManager>, ISpendImplementation, IConditionController
{
    /// <summary>Who switches adverts off for good.</summary>
    public const string CommonKey = "ad";

    private AdvertisementManagerConfig _config = null!;
    private AdvertisementManagerSaveData _saveData = null!;
    private IReadOnlyList<CommonConditionBase> _lock = [];
    private bool _isAdProcess;

    /// <summary>When the shown one began.</summary>
    private DateTime _startDate;

    public event Action? OnSpendImplRefresh;

    /// <summary>An advert that came by itself is over, or such adverts were switched on or off.</summary>
    public event Action? OnConditionRefresh;

    /// <summary>One was watched to its end.</summary>
    public event Action? OnRewardAdWatched;

    /// <summary>Where the adverts come from.</summary>
    public AdvertisementImplementationBase CurrentAdvertisement { get; private set; } = null!;

    public AdvertisementSettingsBase Settings => _config.Settings;

    /// <summary>There is one to watch.</summary>
    public ChangeableValue<bool> IsVideoAdAvailable { get; } = new();

    /// <summary>Where the next one is watched, if nobody says so then.</summary>
    public string NextVideoPlacement { get; set; } = "";

    public string AnalyticsPurchaseType => "ad";

    public DateTime LastShowRewardDate => _saveData.LastShowRewardDate;

    /// <summary>How many have interrupted the player so far.</summary>
    public int InterShowsCount => _saveData.InterShowsCount;

    /// <summary>An advert may interrupt the player now.</summary>
    public bool CanShowInterstitial => CurrentAdvertisement.IsInterstitialReady && IsInterstitialAvailable;

    private static bool HasInternet => NetworkManager.Instance.HasNetwork.Value;

    private bool IsInterstitialAvailable => !_isAdProcess && !IsAdsDisabled && CommonConditionsUtils.IsConditionsSuccess(_lock)
        && CommonConditionsUtils.IsConditionsSuccess(_config.ShowInterstitialConditions);

    public override void Initialize()
    {
        base.Initialize();
        _config = GameConfigsProvider.Instance.GetConfig<AdvertisementManagerConfig>() ?? new AdvertisementManagerConfig();
        _saveData = StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!;
        AddAdLocker(_config.StartAdLockDuration);
        CurrentAdvertisement = Settings.NewImplementation();
        CurrentAdvertisement.OnRewardLoaded += Refresh;
        CurrentAdvertisement.OnBannerLoaded += OnBannerLoaded;
        CurrentAdvertisement.Initialize(this);
        TakeOverSwitches();
        PrepareBanner();
        // The game was closed while one was shown.
        if (_saveData.LastAdType != AdType.None) AdShowed(_saveData.LastAdType, _saveData.LastAdPlacement, false);
        BeginLoading();
        MainGameBehaviour.Instance.OftenUpdateEvent += RefreshAvailable;
        this.AtEnd(() => MainGameBehaviour.Instance.OftenUpdateEvent -= RefreshAvailable);
        RefreshAvailable();
    }

    public bool CanSpendValue(double value) => CurrentAdvertisement.IsVideoReady;

    public void TrySpendValue(SpendInfo spendInfo) => ShowVideo(spendInfo.Callback, NextVideoPlacement);

    /// <param name="showCallback">Told once whether it was watched to its end.</param>
    /// <param name="placement">Names the place in the statistics.</param>
    public void ShowVideo(Action<bool>? showCallback = null, string placement = "")
    {
        if (_isAdProcess)
        {
            showCallback?.Invoke(false);
            return;
        }
        placement = TakePlacement(placement);
        var isReady = CurrentAdvertisement.IsVideoReady;
        ReportVideoAttempt(placement, isReady);
        if (!isReady)
        {
            Refuse();
            showCallback?.Invoke(false);
            return;
        }
        _saveData.RewardShowsCount++;
        AdShowStarted(AdType.Rewarded, placement);
        CurrentAdvertisement.ShowVideo(isWatched =>
        {
            if (isWatched) _saveData.LastShowRewardDate = CommonDateManager.Instance.Now;
            FinishAd(AdType.Rewarded, placement, isWatched);
            TryLoadVideo(false);
            showCallback?.Invoke(isWatched);
            Refresh();
            if (isWatched) OnRewardAdWatched?.Invoke();
        }, placement);
    }

    /// <summary>Interrupts the player with an advert that can be closed at any time.</summary>
    /// <param name="placement">Names the place in the statistics.</param>
    /// <param name="callback">Told once, when it is over, whether there was one.</param>
    public void ShowInterstitial(string placement, Action<bool>? callback = null)
    {
        if (!IsInterstitialAvailable)
        {
            callback?.Invoke(false);
            return;
        }
        var isReady = CurrentAdvertisement.IsInterstitialReady;
        ReportAttempt(AdType.Interstitial, placement, isReady);
        if (!isReady)
        {
            TryLoadInterstitial(false);
            callback?.Invoke(false);
            return;
        }
        _saveData.InterShowsCount++;
        AdShowStarted(AdType.Interstitial, placement);
        CurrentAdvertisement.ShowInterstitial(isShown =>
        {
            FinishAd(AdType.Interstitial, placement, isShown);
            TryLoadInterstitial(false);
            OnConditionRefresh?.Invoke();
            callback?.Invoke(isShown);
        }, placement);
    }

    /// <summary>Leaves the player alone for so many seconds.</summary>
    public void AddAdLocker(float seconds) => _lock = [new CustomTimerCondition(TimeSpan.FromSeconds(seconds))];

    private string TakePlacement(string placement)
    {
        if (placement.Length == 0) (placement, NextVideoPlacement) = (NextVideoPlacement, "");
        return placement.ToLowerInvariant();
    }

    private void Refuse()
    {
        if (!HasInternet)
        {
            ToastManager.Instance.ShowNoNetwork();
            return;
        }
        TryLoadVideo(false);
        ToastManager.Instance.ShowNoVideo();
    }

    private void AdShowStarted(AdType type, string placement)
    {
        _isAdProcess = true;
        _startDate = CommonDateManager.Instance.Now;
        (_saveData.LastAdType, _saveData.LastAdPlacement) = (type, placement);
        AudioSystemManager.Instance.SwitchSessionActivity(false);
        // Whoever ends the game instead of the advert loses nothing else.
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
        Report("video_ads_started", type, placement, "start");
    }

    private void FinishAd(AdType type, string placement, bool isSuccess)
    {
        AudioSystemManager.Instance.SwitchSessionActivity(true);
        var stopped = type == AdType.Rewarded ? AdvertisementExtendType.VideoReturnTimeOffset : AdvertisementExtendType.InterReturnTimeOffset;
        if (_config.ExtendType.HasFlag(stopped)) CommonDateManager.Instance.AddOffset(_startDate - CommonDateManager.Instance.Now);
        AdShowed(type, placement, isSuccess);
        AddAdLocker(_config.TimeBetweenAds);
    }

    private void AdShowed(AdType type, string placement, bool isSuccess)
    {
        _isAdProcess = false;
        (_saveData.LastAdType, _saveData.LastAdPlacement) = (AdType.None, "");
        Report("video_ads_watch", type, placement, isSuccess ? "watched" : "canceled");
    }

    private void RefreshAvailable() => IsVideoAdAvailable.Value = CurrentAdvertisement.IsVideoReady;

    private void Refresh()
    {
        RefreshAvailable();
        OnSpendImplRefresh?.Invoke();
    }
}
