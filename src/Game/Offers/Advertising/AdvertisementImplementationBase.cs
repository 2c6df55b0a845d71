using Farmstead.Ui;

namespace Farmstead.Offers;

/// <summary>A source of adverts.</summary>
public abstract class AdvertisementImplementationBase
{
    /// <summary>There is another one to watch.</summary>
    public event Action? OnRewardLoaded;

    public abstract bool IsVideoReady { get; }

    /// <param name="callback">Told once, when it is over: true when it was watched to its end.</param>
    public abstract void ShowVideo(Action<bool> callback, string placement);

    protected void InvokeLoadRewardEvent() => OnRewardLoaded?.Invoke();
}

/// <summary>Posters of the villages around. There is always one more.</summary>
public sealed class PosterAdvertisement : AdvertisementImplementationBase
{
    public override bool IsVideoReady => true;

    public override void ShowVideo(Action<bool> callback, string placement)
    {
        if (ScreensManager.Instance.ShowPopup<AdvertPopup>() is { } popup) popup.OnHide += () => callback(popup.IsWatched);
        else callback(false);
    }
}
