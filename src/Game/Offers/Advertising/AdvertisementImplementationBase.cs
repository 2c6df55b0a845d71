using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;
using Keys = Farmstead.Outside.AnalyticsKeys.Ads.Parameters;

namespace Farmstead.Offers;

/// <summary>
/// A source of adverts. It never tells its news while somebody is still calling it, but for the answer to a request to show an
/// advert.
/// </summary>
public abstract class AdvertisementImplementationBase
{
    private Action? _initializeCallback;

    /// <summary>Raised when there is another advert to watch.</summary>
    public event Action? OnRewardLoaded;

    /// <summary>Raised when there is a banner to show.</summary>
    public event Action? OnBannerLoaded;

    public abstract bool IsVideoReady { get; }

    /// <summary>How long the player has to wait for the next advert; none when there is one, or nobody knows.</summary>
    public virtual TimeSpan? TimeToVideo => null;

    /// <summary>Whether there is an advert that may interrupt the player.</summary>
    public abstract bool IsInterstitialReady { get; }

    public abstract bool IsBannerReady { get; }

    /// <summary>Whether the player has pressed the advert that was last asked for, to see more of what it shows.</summary>
    public bool IsRewardedVideoClicked { get; protected set; }

    /// <summary>Whether the player has pressed the advert that last came by itself.</summary>
    public bool IsInterstitialClicked { get; protected set; }

    /// <summary>Why the last advert of each kind could not be fetched; none once that has worked again.</summary>
    public Dictionary<AdType, LoadErrorInfo> LoadErrors { get; } = [];

    protected AdvertisementManager Manager { get; private set; } = null!;

    /// <param name="initializeCallback">Told once, when adverts can be asked for.</param>
    public void Initialize(AdvertisementManager manager, Action initializeCallback)
    {
        (Manager, _initializeCallback) = (manager, initializeCallback);
        InitializeImpl();
    }

    /// <summary>Ends this source of adverts, when the game restarts in place.</summary>
    public void Dispose() => DisposeImpl();

    public void OnApplicationPause(bool isPaused) => OnApplicationPauseImpl(isPaused);

    /// <param name="callback">Told once, when the advert is over: true when it was watched to its end.</param>
    public abstract void ShowVideo(Action<bool> callback, string placement);

    /// <param name="callback">Told once, when the advert is over: false when none could be shown.</param>
    public abstract void ShowInterstitial(Action<bool> callback, string placement);

    public abstract void LoadVideo();

    public abstract void LoadInterstitial();

    public abstract void LoadBanner();

    /// <summary>Makes the strip of adverts, where the source draws it itself, some time after the start of the game.</summary>
    public virtual void BannerInitialize() { }

    public virtual void ShowBanner(string placement) { }

    public virtual void HideBanner() { }

    /// <summary>Begins to work. A source that does not override this is ready at once.</summary>
    protected virtual void InitializeImpl() => InvokeInitialized();

    protected virtual void DisposeImpl() { }

    protected virtual void OnApplicationPauseImpl(bool isPaused) { }

    protected void InvokeInitialized()
    {
        var callback = _initializeCallback;
        _initializeCallback = null;
        callback?.Invoke();
    }

    protected void InvokeLoadRewardEvent() => OnRewardLoaded?.Invoke();

    protected void InvokeLoadBannerEvent() => OnBannerLoaded?.Invoke();
}

/// <summary>Why an advert could not be fetched.</summary>
public sealed record LoadErrorInfo(string Error = "", string Info = "", string Message = "")
{
    public void FillParams(Dictionary<string, object> parameters)
    {
        parameters[Keys.ErrorCode] = OrNone(Error);
        parameters[Keys.ErrorInfo] = OrNone(Info);
        parameters[Keys.ErrorMessage] = OrNone(Message);
    }

    private static string OrNone(string text) => text.Length == 0 ? Keys.NoErrorParam : text;
}

/// <summary>The source of adverts in a game without any.</summary>
public sealed class DummyAdvertisement : AdvertisementImplementationBase
{
    public override bool IsVideoReady => false;

    public override bool IsInterstitialReady => false;

    public override bool IsBannerReady => false;

    public override void ShowVideo(Action<bool> callback, string placement) => callback(false);

    public override void ShowInterstitial(Action<bool> callback, string placement) => callback(false);

    public override void LoadVideo() { }

    public override void LoadInterstitial() { }

    public override void LoadBanner() { }
}

/// <summary>A source of adverts that are postcards which somebody has sent to the farm.</summary>
public sealed class PostcardAdvertisement(PostcardAdvertisementSettings settings) : AdvertisementImplementationBase
{
    private bool _isBannerLoaded;

    public override bool IsVideoReady => HasPost && CountAwaited() < settings.InARow;

    public override TimeSpan? TimeToVideo => HasPost && !IsVideoReady
        ? ReadDates.Order().ElementAt(^settings.InARow) + settings.Gap - CommonDateManager.Instance.Now : null;

    public override bool IsInterstitialReady => IsVideoReady;

    public override bool IsBannerReady => HasPost && _isBannerLoaded;

    /// <summary>When the player read postcards; none while the player deletes everything.</summary>
    private static List<DateTime> ReadDates => StovanicSave.Instance.GetData<AdvertisementManagerSaveData>()?.PostcardDates ?? [];

    private bool HasPost => settings.Supply != PostcardSupply.NoneReady;

    public override void ShowVideo(Action<bool> callback, string placement) =>
        Show(popup =>
        {
            IsRewardedVideoClicked = popup is { IsClicked: true };
            if (popup is { IsWatched: true }) NoteRead();
            callback(popup is { IsWatched: true });
        });

    public override void ShowInterstitial(Action<bool> callback, string placement) => Show(popup =>
    {
        IsInterstitialClicked = popup is { IsClicked: true };
        if (popup is not null) NoteRead();
        callback(popup is not null);
    });

    public override void LoadVideo() => Load(AdType.Rewarded, InvokeLoadRewardEvent);

    public override void LoadInterstitial() => Load(AdType.Interstitial, null);

    public override void LoadBanner() => Load(AdType.Banner, () =>
    {
        _isBannerLoaded = true;
        InvokeLoadBannerEvent();
    });

    /// <summary>How many postcards the player has read whose next ones have still to come.</summary>
    private int CountAwaited()
    {
        var dates = ReadDates;
        return Enumerable.Range(0, dates.Count).Count(
            i => !CommonDateManager.Instance.IsWaitOver(dates[i], settings.Gap, start => dates[i] = start));
    }

    private void NoteRead()
    {
        var now = CommonDateManager.Instance.Now;
        ReadDates.RemoveAll(date => now - date >= settings.Gap);
        ReadDates.Add(now);
    }

    private void Load(AdType type, Action? callback) => DelayManager.Instance.ExecuteInOneFrame(() =>
    {
        if (HasPost)
        {
            LoadErrors.Remove(type);
            callback?.Invoke();
            return;
        }
        LoadErrors[type] = new LoadErrorInfo("no_post");
        Manager.SendLoadFailedEvent(type, LoadErrors[type]);
    });

    private void Show(Action<AdvertPopup?> callback)
    {
        if (settings.Supply != PostcardSupply.Ready || ScreensManager.Instance.ShowPopup<AdvertPopup>() is not { } popup)
        {
            callback(null);
            return;
        }
        // A press while the postcard fades away would close the window that waits for the answer, and the gift would be lost.
        popup.OnStartHide += () => ScreensManager.Instance.BlockUi(AdvertisementManager.CommonKey);
        popup.OnHide += () =>
        {
            ScreensManager.Instance.UnBlockUi(AdvertisementManager.CommonKey);
            callback(popup);
        };
    }
}
