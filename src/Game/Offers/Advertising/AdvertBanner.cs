using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>The strip of adverts at the edge of the screen.</summary>
internal sealed class AdvertBanner(AdvertisementManager manager)
{
    private const float MinBannerSize = 50;

    private Routine? _load;
    private bool _isWanted = true;

    private static BannerShowInfo Strip => BannerShowInfo.Current;

    private AdvertisementSettingsBase Settings => manager.Settings;

    private float BannerHeight => Math.Max(MinBannerSize, Settings.BannerHeightRatio * Screen.Size.Y);

    public void Prepare()
    {
        (Strip.Color, Strip.HeightLocation) = (Settings.BannerBackgroundColor, Settings.BannerHeightLocation);
        if (!Settings.ShouldShowBannerOnLoad) return;
        manager.CurrentAdvertisement.OnBannerLoaded += () =>
        {
            if (_isWanted) Show();
        };
        DelayManager.Instance.ExecuteInTimeUnscaled(Settings.BannerLoadingDelay, manager.CurrentAdvertisement.LoadBanner);
    }

    /// <summary>Shows the strip of adverts as soon as there is one.</summary>
    public void Show()
    {
        if (manager.IsAdsDisabled) return;
        _isWanted = true;
        if (Strip.IsActive) return;
        if (manager.CurrentAdvertisement.IsBannerReady)
        {
            _load?.Stop();
            Strip.Show(BannerHeight);
            return;
        }
        manager.CurrentAdvertisement.LoadBanner();
        AdvertLoader.TryAgain(ref _load, Show);
    }

    public void Hide()
    {
        _isWanted = false;
        _load?.Stop();
        if (Strip.IsActive) Strip.Hide();
    }
}
