using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A source of adverts.</summary>
public abstract class AdvertisementImplementationBase
{
    /// <summary>There is another one to watch.</summary>
    public event Action? OnRewardLoaded;

    public abstract bool IsVideoReady { get; }

    /// <summary>There is one that may interrupt the player.</summary>
    public abstract bool IsInterstitialReady { get; }

    /// <param name="callback">Told once, when it is over: true when it was watched to its end.</param>
    public abstract void ShowVideo(Action<bool> callback, string placement);

    /// <param name="callback">Told once, when it is over: false when none could be shown.</param>
    public abstract void ShowInterstitial(Action<bool> callback, string placement);

    protected void InvokeLoadRewardEvent() => OnRewardLoaded?.Invoke();
}

/// <summary>Posters of the villages around. There is always one more.</summary>
public sealed class PosterAdvertisement : AdvertisementImplementationBase
{
    public override bool IsVideoReady => true;

    public override bool IsInterstitialReady => true;

    public override void ShowVideo(Action<bool> callback, string placement) => Show(popup => callback(popup is { IsWatched: true }));

    public override void ShowInterstitial(Action<bool> callback, string placement) => Show(popup => callback(popup is not null));

    private static void Show(Action<AdvertPopup?> callback)
    {
        if (ScreensManager.Instance.ShowPopup<AdvertPopup>() is { } popup) popup.OnHide += () => callback(popup);
        else callback(null);
    }
}
