using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Offers;

/// <summary>Fetches adverts before they are needed, as soon as the conditions for that hold.</summary>
internal sealed class AdvertLoader(AdvertisementManager manager, IReadOnlyList<CommonConditionBase> conditions)
{
    private const float SecondsToNextTry = 5;

    private Routine? _video;
    private Routine? _interstitial;

    private AdvertisementImplementationBase Source => manager.CurrentAdvertisement;

    public static void TryAgain(ref Routine? last, Action load)
    {
        last?.Stop();
        last = DelayManager.Instance.ExecuteInTimeUnscaled(SecondsToNextTry, load);
    }

    public void Begin()
    {
        manager.Hear(NetworkManager.Instance.HasNetwork, hasNetwork =>
        {
            if (hasNetwork) TryLoadAll();
        });
        manager.Once(conditions, TryLoadAll);
    }

    /// <param name="isForce">Fetches an advert also when there is one.</param>
    public void TryLoadVideo(bool isForce)
    {
        if (isForce || !Source.IsVideoReady) Source.LoadVideo();
        TryAgain(ref _video, () => TryLoadVideo(false));
    }

    /// <param name="isForce">Fetches an advert also when there is one.</param>
    public void TryLoadInterstitial(bool isForce)
    {
        if (isForce || !Source.IsInterstitialReady) Source.LoadInterstitial();
        TryAgain(ref _interstitial, () => TryLoadInterstitial(false));
    }

    private void TryLoadAll()
    {
        if (!CommonConditionsUtils.IsConditionsSuccess(conditions)) return;
        TryLoadInterstitial(true);
        TryLoadVideo(true);
        Source.LoadBanner();
    }
}
