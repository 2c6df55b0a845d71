/*
 * Keeps the strip of adverts in step with whether it is wanted. Prepare sets its look and
 * schedules the first load; Show puts up a ready banner or loads one and tries again later; Hide
 * withdraws the wish and ends the retries.
 */
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>The strip of adverts at the edge of the screen.</summary>
internal sealed class AdvertBanner(AdvertisementManager manager)
{
    private const float MinBannerSize = 50;

    private Routine? _load;
    /// <summary>
    /// True from the start, so a banner loaded before the first Show may appear.
    /// </summary>
    private bool _isWanted = true;

    private static BannerShowInfo Strip => BannerShowInfo.Current;

    private AdvertisementSettingsBase Settings => manager.Settings;

    private AdvertisementImplementationBase Source => manager.CurrentAdvertisement;

    /// <summary>
    /// With a ratio of 0.1, a screen 400 high gives 40, which is raised to 50.
    /// </summary>
    private float BannerHeight => Math.Max(MinBannerSize, Settings.BannerHeightRatio * Screen.Size.Y);

    public void Prepare()
    {
        (Strip.Color, Strip.HeightLocation) = (Settings.BannerBackgroundColor, Settings.BannerHeightLocation);
        DelayManager.Instance.ExecuteInTimeUnscaled(Settings.BannerLoadingDelay, () =>
        {
            Source.BannerInitialize();
            if (Settings.ShouldShowBannerOnLoad) Source.LoadBanner();
        });
        if (!Settings.ShouldShowBannerOnLoad) return;
        Source.OnBannerLoaded += () =>
        {
            if (_isWanted) Show("");
        };
    }

    /// <summary>Shows the strip of adverts as soon as there is one.</summary>
    public void Show(string placement)
    {
        if (manager.IsAdsDisabled) return;
        _isWanted = true;
        if (Strip.IsActive) return;
        if (Source.IsBannerReady)
        {
            _load?.Stop();
            Source.ShowBanner(placement);
            Strip.Show(BannerHeight);
            return;
        }
        Source.LoadBanner();
        // Replaces the wait before it, so repeated calls leave one retry pending.
        AdvertLoader.TryAgain(ref _load, () => Show(placement));
    }

    public void Hide()
    {
        _isWanted = false;
        // A retry left running would call Show and set the wish again.
        _load?.Stop();
        if (!Strip.IsActive) return;
        Source.HideBanner();
        Strip.Hide();
    }
}
