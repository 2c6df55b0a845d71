using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Shows adverts, one at a time. Watching one to its end can be a price.</summary>
public sealed class AdvertisementManager : Singleton<AdvertisementManager>, ISpendImplementation
{
    private AdvertisementManagerConfig _config = null!;
    private bool _isAdProcess;
    private IReadOnlyList<CommonConditionBase> _lock = [];

    public event Action? OnSpendImplRefresh;

    /// <summary>Where the adverts come from.</summary>
    public AdvertisementImplementationBase CurrentAdvertisement { get; private set; } = null!;

    /// <summary>There is one to watch.</summary>
    public ChangeableValue<bool> IsVideoAdAvailable { get; } = new();

    /// <summary>Where the next one is watched, if nobody says so then.</summary>
    public string NextVideoPlacement { get; set; } = "";

    public string AnalyticsPurchaseType => "ad";

    /// <summary>An advert may interrupt the player now.</summary>
    public bool CanShowInterstitial => !_isAdProcess && CurrentAdvertisement.IsInterstitialReady && CommonConditionsUtils.IsConditionsSuccess(_lock)
        && CommonConditionsUtils.IsConditionsSuccess(_config.ShowInterstitialConditions);

    public override void Initialize()
    {
        base.Initialize();
        _config = GameConfigsProvider.Instance.GetConfig<AdvertisementManagerConfig>() ?? new AdvertisementManagerConfig();
        AddAdLocker(_config.StartAdLockDuration);
        CurrentAdvertisement = new PosterAdvertisement();
        CurrentAdvertisement.OnRewardLoaded += Refresh;
        IsVideoAdAvailable.Value = CurrentAdvertisement.IsVideoReady;
    }

    public bool CanSpendValue(double value) => CurrentAdvertisement.IsVideoReady;

    public void TrySpendValue(SpendInfo spendInfo) => ShowVideo(spendInfo.Callback, NextVideoPlacement);

    /// <param name="showCallback">Told once whether it was watched to its end.</param>
    /// <param name="placement">Names the place in the statistics.</param>
    public void ShowVideo(Action<bool>? showCallback, string placement)
    {
        if (_isAdProcess || !CurrentAdvertisement.IsVideoReady)
        {
            if (!_isAdProcess) ToastManager.Instance.ShowNoVideo();
            showCallback?.Invoke(false);
            return;
        }
        _isAdProcess = true;
        CurrentAdvertisement.ShowVideo(isWatched =>
        {
            FinishAd();
            showCallback?.Invoke(isWatched);
            Refresh();
        }, placement);
    }

    /// <summary>Interrupts the player with an advert that can be closed at any time.</summary>
    /// <param name="callback">Told once whether there was one.</param>
    /// <param name="placement">Names the place in the statistics.</param>
    public void ShowInterstitial(string placement, Action<bool>? callback)
    {
        if (!CanShowInterstitial)
        {
            callback?.Invoke(false);
            return;
        }
        _isAdProcess = true;
        CurrentAdvertisement.ShowInterstitial(isShown =>
        {
            FinishAd();
            callback?.Invoke(isShown);
        }, placement);
    }

    /// <summary>Leaves the player alone for so many seconds.</summary>
    public void AddAdLocker(float seconds) => _lock = [new CustomTimerCondition(TimeSpan.FromSeconds(seconds))];

    private void FinishAd()
    {
        _isAdProcess = false;
        AddAdLocker(_config.TimeBetweenAds);
    }

    private void Refresh()
    {
        IsVideoAdAvailable.Value = CurrentAdvertisement.IsVideoReady;
        OnSpendImplRefresh?.Invoke();
    }
}
