using Farmstead.Audio;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;
using PurchaseType = Farmstead.Outside.AnalyticsKeys.PurchaseType;

namespace Farmstead.Offers;

/// <summary>Shows adverts, one at a time. Watching one to its end can be a price.</summary>
public sealed class AdvertisementManager : Singleton<AdvertisementManager>, ISpendImplementation, IConditionController
{
    /// <summary>The key under which adverts are switched off for good.</summary>
    public const string CommonKey = "ad";

    /// <summary>For how many seconds the start of the game waits for the source of adverts. The game can be played without.</summary>
    private const float LongestStart = 3;

    /// <summary>Says when there is the next one to watch. All requests share this notice, so that it comes once.</summary>
    private readonly TextualToastInfo _nextVideo = new() { Write = WriteNextVideo, DelayToHide = 2, HideDuration = 0.2f };

    private readonly Signal<bool> _initialized = new();
    private AdvertisementManagerConfig _config = null!;
    private AdvertisementManagerSaveData _saveData = null!;
    private AdvertBanner _banner = null!;
    private AdvertLoader _loader = null!;
    private AdvertReports _reports = null!;
    private IReadOnlyList<CommonConditionBase> _lock = [];

    /// <summary>The moment up to which play was counted for the time between two of them.</summary>
    private double _lastCount;

    /// <summary>When the advert that is shown began, by a clock that leaves out pauses and the machine's sleep.</summary>
    private double _start;

    public event Action? OnSpendImplRefresh;

    /// <summary>Raised when an advert that came by itself is over, or such adverts were switched on or off.</summary>
    public event Action? OnConditionRefresh;

    /// <summary>Raised when adverts that come by themselves were switched on or off.</summary>
    public event Action? OnAdsDisablingChanged;

    /// <summary>Raised before whoever has asked for the advert is told.</summary>
    public event Action? OnAdFinished;

    /// <summary>Raised when an advert was watched to its end.</summary>
    public event Action? OnRewardAdWatched;

    /// <summary>The service from which they come.</summary>
    public AdvertisementImplementationBase CurrentAdvertisement { get; private set; } = null!;

    public AdvertisementSettingsBase Settings => _config.Settings;

    /// <summary>Whether there is an advert to watch.</summary>
    public ChangeableValue<bool> IsVideoAdAvailable { get; } = new();

    /// <summary>Names the place in which the next one is watched, if nobody says so then.</summary>
    public string NextVideoPlacement { get; set; } = "";

    public string AnalyticsPurchaseType => PurchaseType.Ad;

    public DateTime LastShowRewardDate
    {
        get => _saveData.LastShowRewardDate;
        set => _saveData.LastShowRewardDate = value;
    }

    /// <summary>How many adverts have interrupted the player so far.</summary>
    public int InterShowsCount => _saveData.InterShowsCount;

    /// <summary>How many adverts the player has asked for, with the one that is shown now.</summary>
    public int RewardShowsCount => _saveData.RewardShowsCount;

    /// <summary>Whether none come by themselves. The player can still ask for them.</summary>
    public bool IsAdsDisabled => IsAdsDisabledList.Result;

    /// <summary>Votes by key: while anybody votes true, there are no adverts.</summary>
    public OrBoolValuesList IsAdsDisabledList { get; } = new();

    /// <summary>Whether the player watches an advert.</summary>
    public bool IsAdProcess { get; private set; }

    /// <summary>Whether an advert may interrupt the player now.</summary>
    public bool CanShowInterstitial => CurrentAdvertisement.IsInterstitialReady && IsInterstitialAvailable;

    internal static bool HasInternet => NetworkManager.Instance.HasNetwork.Value;

    /// <summary>For how long the player has had the advert in view.</summary>
    private TimeSpan TimeShown => TimeSpan.FromSeconds(Clock.UnscaledTime - _start);

    private bool IsInterstitialAvailable => !IsAdProcess && !IsAdsDisabled && CommonConditionsUtils.IsConditionsSuccess(_lock)
        && _saveData.PlayTimeSinceInter >= _config.PlayTimeBetweenInterruptions
        && CommonConditionsUtils.IsConditionsSuccess(_config.ShowInterstitialConditions);

    public override void Initialize()
    {
        _config = GameConfigsProvider.Instance.GetConfig<AdvertisementManagerConfig>() ?? new AdvertisementManagerConfig();
        _saveData = StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()!;
        AddAdLocker(_config.StartAdLockDuration);
        CurrentAdvertisement = Settings.NewImplementation();
        CurrentAdvertisement.OnRewardLoaded += Refresh;
        _banner = new AdvertBanner(this);
        _loader = new AdvertLoader(this, _config.LoadAdConditions);
        _reports = new AdvertReports(this, _config.GetExt<SendLoadFailEventAdConfigExt>());
        FollowSource();
        TakeOverSwitches();
        _banner.Prepare();
        // The game was closed while an advert was shown.
        if (_saveData.LastAdType != AdType.None)
        {
            ReturnTime(_saveData.LastAdType, _saveData.LastAdTime);
            AdShowed(_saveData.LastAdType, _saveData.LastAdPlacement, isSuccess: false, isClicked: false);
        }
        this.EverySecond(RefreshAvailable);
        _lastCount = Clock.UnscaledTime;
        this.EverySecond(CountPlay);
        RefreshAvailable();
    }

    /// <summary>Waits until there may be adverts, or the start has waited long enough.</summary>
    public Task LoadingAwait()
    {
        if (!_initialized.Task.IsCompleted)
            DelayManager.Instance.ExecuteInTimeUnscaled(LongestStart, () => _initialized.Set(false));
        return _initialized.Task;
    }

    public bool CanSpendValue(double value) => CurrentAdvertisement.IsVideoReady;

    public void TrySpendValue(SpendInfo spendInfo) => ShowVideo(spendInfo.Callback, NextVideoPlacement);

    /// <param name="showCallback">Told once whether the advert was watched to its end.</param>
    /// <param name="placement">What the statistics call the place in the game where the advert is shown.</param>
    public void ShowVideo(Action<bool>? showCallback = null, string placement = "")
    {
        if (IsAdProcess)
        {
            showCallback?.Invoke(false);
            return;
        }
        placement = TakePlacement(placement);
        var isReady = CurrentAdvertisement.IsVideoReady;
        Tell($"Try show video {placement}. Internet:{HasInternet}. Available:{isReady}.");
        _reports.SendVideoAttempt(placement, isReady);
        if (!isReady)
        {
            Tell($"Fail show video {placement}. {(HasInternet ? "NoVideo" : "NoInternet")}");
            Refuse();
            showCallback?.Invoke(false);
            return;
        }
        Tell($"Start show video {placement}.");
        _saveData.RewardShowsCount++;
        AdShowStarted(AdType.Rewarded, placement);
        CurrentAdvertisement.ShowVideo(isWatched =>
        {
            Tell($"Finish show video {placement}. {isWatched}");
            if (isWatched) LastShowRewardDate = CommonDateManager.Instance.Now;
            FinishAd(AdType.Rewarded, placement, isWatched, CurrentAdvertisement.IsRewardedVideoClicked);
            _loader.TryLoadVideo(false);
            showCallback?.Invoke(isWatched);
            Refresh();
            if (!isWatched) return;
            OnRewardAdWatched?.Invoke();
            StovanicSave.Instance.SaveSoon();
        }, placement);
    }

    /// <summary>Interrupts the player with one that can be closed at any time.</summary>
    /// <param name="placement">Names the place in the statistics.</param>
    /// <param name="callback">Told once, when the advert is over, whether there was one.</param>
    public void ShowInterstitial(string placement, Action<bool>? callback = null)
    {
        var (isAvailable, isReady) = (IsInterstitialAvailable, CurrentAdvertisement.IsInterstitialReady);
        Tell($"Try show Interstitial {placement}.IsInterstitialAvailable:{isAvailable}. IsReady:{isReady}. IsAdsDisabled:{IsAdsDisabled}.");
        if (!isAvailable)
        {
            callback?.Invoke(false);
            return;
        }
        _reports.SendAttempt(AdType.Interstitial, placement, isReady);
        if (!isReady)
        {
            Tell($"Fail show Interstitial {placement}. Not ready");
            _loader.TryLoadInterstitial(false);
            callback?.Invoke(false);
            return;
        }
        Tell($"Start show Interstitial {placement}.");
        _saveData.InterShowsCount++;
        _saveData.PlayTimeSinceInter = 0;
        AdShowStarted(AdType.Interstitial, placement);
        CurrentAdvertisement.ShowInterstitial(isShown =>
        {
            Tell($"Finish show Interstitial {placement}. IsSuccess: {isShown}");
            FinishAd(AdType.Interstitial, placement, isShown, CurrentAdvertisement.IsInterstitialClicked);
            _loader.TryLoadInterstitial(false);
            OnConditionRefresh?.Invoke();
            callback?.Invoke(isShown);
        }, placement);
    }

    /// <summary>Keeps adverts away from the player for so many seconds.</summary>
    public void AddAdLocker(float seconds) => _lock = [new CustomTimerCondition(TimeSpan.FromSeconds(seconds))];

    /// <summary>Whether adverts are switched off for the reason that this key names.</summary>
    public bool GetAdDisable(string key) => _saveData.OtherIsAdsDisabled.GetValueOrDefault(key);

    /// <summary>Switches adverts on or off, also for the next start.</summary>
    public void SwitchAdsDisableWithSave(string key, bool isDisabled)
    {
        _saveData.OtherIsAdsDisabled[key] = isDisabled;
        IsAdsDisabledList.SetValue(key, isDisabled);
    }

    /// <summary>Shows the strip at the edge of the screen as soon as there is one.</summary>
    /// <param name="placement">What the statistics call the place in the game where the strip is shown.</param>
    public void ShowBanner(string placement = "") => _banner.Show(placement);

    public void HideBanner() => _banner.Hide();

    /// <summary>Tells the statistics that no advert could be fetched.</summary>
    public void SendLoadFailedEvent(AdType type, LoadErrorInfo error) => _reports.SendLoadFailed(type, error);

    /// <summary>Writes to the log what happens, for developers who want to follow each advert.</summary>
    private void Tell(string text)
    {
        if (Settings.UseDebug) Log.Info("========AdvertisementManager: " + text);
    }

    private void FollowSource()
    {
        var (source, game) = (CurrentAdvertisement, MainGameBehaviour.Instance);
        game.ApplicationPauseEvent += source.OnApplicationPause;
        this.AtEnd(() =>
        {
            game.ApplicationPauseEvent -= source.OnApplicationPause;
            source.Dispose();
        });
        source.Initialize(this, () =>
        {
            _initialized.Set(true);
            _loader.Begin();
        });
    }

    private void TakeOverSwitches()
    {
        foreach (var (key, isDisabled) in _saveData.OtherIsAdsDisabled) IsAdsDisabledList.SetValue(key, isDisabled);
        this.Follow(IsAdsDisabledList, OnSwitched);
    }

    private void OnSwitched()
    {
        if (IsAdsDisabled) _banner.Hide();
        OnConditionRefresh?.Invoke();
        OnAdsDisablingChanged?.Invoke();
    }

    private string TakePlacement(string placement)
    {
        if (placement.Length == 0) (placement, NextVideoPlacement) = (NextVideoPlacement, "");
        return placement.ToLowerInvariant();
    }

    private void Refuse()
    {
        // What comes by itself at a known time needs no network.
        if (!HasInternet && CurrentAdvertisement.TimeToVideo is null)
        {
            ToastManager.Instance.ShowNoNetwork();
            return;
        }
        _loader.TryLoadVideo(false);
        if (CurrentAdvertisement.TimeToVideo is null) ToastManager.Instance.ShowNoVideo();
        else ToastManager.Instance.ShowToast(_nextVideo);
    }

    private static string WriteNextVideo()
    {
        var wait = Instance.CurrentAdvertisement.TimeToVideo ?? TimeSpan.Zero;
        return Texts.Format("next_video", TimeSpanUtils.TimeToString(wait, new TimeVisualizeInfo { IsCommonFormat = true }));
    }

    private void AdShowStarted(AdType type, string placement)
    {
        IsAdProcess = true;
        _start = Clock.UnscaledTime;
        (_saveData.LastAdType, _saveData.LastAdPlacement, _saveData.LastAdTime) = (type, placement, TimeSpan.Zero);
        AudioSystemManager.Instance.SwitchSessionActivity(false);
        // The game is saved before the advert: a player who ends the game instead of the advert loses nothing else.
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
        AdvertReports.SendStarted(type, placement);
    }

    private void FinishAd(AdType type, string placement, bool isSuccess, bool isClicked)
    {
        AudioSystemManager.Instance.SwitchSessionActivity(true);
        ReturnTime(type, TimeShown);
        AdShowed(type, placement, isSuccess, isClicked);
        AddAdLocker(_config.TimeBetweenAds);
        OnAdFinished?.Invoke();
    }

    /// <summary>Takes the time of an advert off the game's clock, so that boosts lose nothing by it.</summary>
    private void ReturnTime(AdType type, TimeSpan time)
    {
        var stopped = type == AdType.Rewarded
            ? AdvertisementExtendType.VideoReturnTimeOffset
            : AdvertisementExtendType.InterReturnTimeOffset;
        if (_config.ExtendType.HasFlag(stopped)) CommonDateManager.Instance.AddOffset(-time);
    }

    private void AdShowed(AdType type, string placement, bool isSuccess, bool isClicked)
    {
        IsAdProcess = false;
        (_saveData.LastAdType, _saveData.LastAdPlacement) = (AdType.None, "");
        AdvertReports.SendOver(type, placement, isSuccess, isClicked);
    }

    private void CountPlay()
    {
        _saveData.PlayTimeSinceInter += (float)(Clock.UnscaledTime - _lastCount);
        _lastCount = Clock.UnscaledTime;
        if (IsAdProcess) _saveData.LastAdTime = TimeShown;
    }

    private void RefreshAvailable() => IsVideoAdAvailable.Value = CurrentAdvertisement.IsVideoReady;

    private void Refresh()
    {
        RefreshAvailable();
        OnSpendImplRefresh?.Invoke();
    }
}
