using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>Shows adverts, one at a time. Watching one to its end can be a price.</summary>
public sealed class AdvertisementManager : Singleton<AdvertisementManager>, ISpendImplementation
{
    private bool _isAdProcess;

    public event Action? OnSpendImplRefresh;

    /// <summary>Where the adverts come from.</summary>
    public AdvertisementImplementationBase CurrentAdvertisement { get; private set; } = null!;

    /// <summary>There is one to watch.</summary>
    public ChangeableValue<bool> IsVideoAdAvailable { get; } = new();

    /// <summary>Where the next one is watched, if nobody says so then.</summary>
    public string NextVideoPlacement { get; set; } = "";

    public string AnalyticsPurchaseType => "ad";

    public override void Initialize()
    {
        base.Initialize();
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
            _isAdProcess = false;
            showCallback?.Invoke(isWatched);
            Refresh();
        }, placement);
    }

    private void Refresh()
    {
        IsVideoAdAvailable.Value = CurrentAdvertisement.IsVideoReady;
        OnSpendImplRefresh?.Invoke();
    }
}
