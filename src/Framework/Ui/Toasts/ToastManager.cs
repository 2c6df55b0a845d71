using Farmstead.Configs;
using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>Shows short notices.</summary>
public sealed class ToastManager : Singleton<ToastManager>
{
    private ToastConfig? _container;

    /// <summary>
    /// Each of these tells whether something else speaks to the player now, such as a lesson: notices that wait for calm let it
    /// finish.
    /// </summary>
    public List<Func<bool>> OtherSpeakers { get; } = [];

    public bool IsOtherSpeaking => OtherSpeakers.Exists(static speaks => speaks());

    /// <summary>Whether the player reads a short notice.</summary>
    public static bool IsNoticeShown =>
        ScreensManager.Instance.IsPopupShowed<ToastPopup>() && ScreensManager.Instance.GetScreen<ToastPopup>() is { IsSpeaking: true };

    /// <summary>Whether this notice is on the screen.</summary>
    public static bool IsShown(TextualToastInfo? toast) =>
        ScreensManager.Instance.IsPopupShowed<ToastPopup>() && ScreensManager.Instance.GetScreen<ToastPopup>()!.IsShown(toast);

    public override void Initialize() => _container = GameConfigsProvider.Instance.GetConfig<ToastConfig>();

    public void ShowToast(ToastInfoBase? toast)
    {
        if (toast is null || _container is null) return;
        foreach (var implementation in _container.Implementations)
            if (implementation.TryShow(toast)) return;
    }

    /// <summary>Takes a short notice away, also one that still waits for its turn.</summary>
    public void TakeBack(TextualToastInfo toast)
    {
        if (ScreensManager.Instance.IsPopupShowed<ToastPopup>()) ScreensManager.Instance.GetScreen<ToastPopup>()?.TakeBack(toast);
    }

    public void ShowNoVideo() => ShowToast(_container?.NoVideoAvailableToast);

    public void ShowNoNetwork() => ShowToast(_container?.NoNetworkToast);

    public void ShowCannotSave() => ShowToast(_container?.CannotSaveToast);

    public void ShowNoMainCurrency() => ShowToast(_container?.NoMainCurrencyToast);
}

/// <summary>Shows short notices of one kind, such as lines of text, on the screen.</summary>
public abstract class ToastManagerImplementationBase
{
    /// <returns>False when the short notice is of a kind that this class does not show.</returns>
    public abstract bool TryShow(ToastInfoBase toast);
}

/// <summary>Shows notices that are lines of text, one after the other.</summary>
public sealed class TextualToastImplementation : ToastManagerImplementationBase
{
    public override bool TryShow(ToastInfoBase toast)
    {
        if (toast is not TextualToastInfo textual) return false;
        if (ScreensManager.Instance.GetScreen<ToastPopup>() is not { } popup) return true;
        if (!ScreensManager.Instance.IsPopupShowed<ToastPopup>()) ScreensManager.Instance.ShowPopup(popup);
        popup.ShowToast(textual);
        return true;
    }
}

/// <summary>Shows notices that come as small popups.</summary>
public sealed class ToastPopupImplementation : ToastManagerImplementationBase
{
    public override bool TryShow(ToastInfoBase toast)
    {
        if (toast is not ToastPopupInfo info) return false;
        ScreensManager.Instance.ShowPopup(info.PopupType, new ToastNotificationPopupInfo(info));
        return true;
    }
}
