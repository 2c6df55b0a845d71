using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Offers;

/// <summary>Shows adverts. Watching one to its end can be a price.</summary>
public sealed class AdvertisementManager : Singleton<AdvertisementManager>, ISpendImplementation
{
    public event Action? OnSpendImplRefresh;

    /// <summary>There is one to watch.</summary>
    public ChangeableValue<bool> IsVideoAdAvailable { get; } = new();

    /// <summary>Where the next one is watched, if nobody says so then.</summary>
    public string NextVideoPlacement { get; set; } = "";

    public string AnalyticsPurchaseType => "ad";

    public bool CanSpendValue(double value) => IsVideoAdAvailable.Value;

    public void TrySpendValue(SpendInfo spendInfo) => ShowVideo(spendInfo.Callback, NextVideoPlacement);

    /// <param name="showCallback">True when it was watched to its end.</param>
    /// <param name="placement">Names the place in the statistics.</param>
    public void ShowVideo(Action<bool>? showCallback, string placement)
    {
        showCallback?.Invoke(false);
        OnSpendImplRefresh?.Invoke();
    }
}
