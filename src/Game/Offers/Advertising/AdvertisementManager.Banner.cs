using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>The strip at the edge of the screen, and who has switched off what comes by itself.</summary>
public sealed partial class AdvertisementManager
{
    private const float MinBannerSize = 50;

    private Routine? _bannerLoad;
    private bool _shouldShowBanner = true;

    /// <summary>Adverts that come by themselves were switched on or off.</summary>
    public event Action? OnAdsDisablingChanged;

    /// <summary>Nothing comes by itself. The player can still ask for adverts.</summary>
    public bool IsAdsDisabled => IsAdsDisabledList.Result;

    /// <summary>Who has switched them off.</summary>
    public OrBoolValuesList IsAdsDisabledList { get; } = new();

    private static BannerShowInfo Banner => BannerShowInfo.Current;

    private float BannerHeight => Math.Max(MinBannerSize, Settings.BannerHeightRatio * Screen.Size.Y);

    /// <summary>Whether somebody has switched them off.</summary>
    public bool GetAdDisable(string key) => _saveData.OtherIsAdsDisabled.GetValueOrDefault(key);

    /// <summary>Also at the next start.</summary>
    public void SwitchAdsDisableWithSave(string key, bool isDisabled)
    {
        _saveData.OtherIsAdsDisabled[key] = isDisabled;
        IsAdsDisabledList.SetValue(key, isDisabled);
    }

    /// <summary>Shows the strip as soon as there is one.</summary>
    public void ShowBanner()
    {
        if (IsAdsDisabled) return;
        _shouldShowBanner = true;
        if (Banner.IsActive) return;
        if (CurrentAdvertisement.IsBannerReady)
        {
            _bannerLoad?.Stop();
            Banner.Show(BannerHeight);
            return;
        }
        CurrentAdvertisement.LoadBanner();
        TryAgain(ref _bannerLoad, ShowBanner);
    }

    public void HideBanner()
    {
        _shouldShowBanner = false;
        _bannerLoad?.Stop();
        if (Banner.IsActive) Banner.Hide();
    }

    private void PrepareBanner()
    {
        (Banner.Color, Banner.HeightLocation) = (Settings.BannerBackgroundColor, Settings.BannerHeightLocation);
        if (Settings.ShouldShowBannerOnLoad) DelayManager.Instance.ExecuteInTimeUnscaled(Settings.BannerLoadingDelay, CurrentAdvertisement.LoadBanner);
    }

    private void OnBannerLoaded()
    {
        if (_shouldShowBanner && Settings.ShouldShowBannerOnLoad) ShowBanner();
    }

    private void TakeOverSwitches()
    {
        foreach (var (key, isDisabled) in _saveData.OtherIsAdsDisabled) IsAdsDisabledList.SetValue(key, isDisabled);
        this.Follow(IsAdsDisabledList, OnSwitched);
    }

    private void OnSwitched()
    {
        if (IsAdsDisabled) HideBanner();
        OnConditionRefresh?.Invoke();
        OnAdsDisablingChanged?.Invoke();
    }
}
