namespace Farmstead.Ui;

/// <summary>Keeps one popup of a feature open at a time.</summary>
public class CommonPopupController
{
    /// <summary>Seconds after a popup in which the player may be about to open the next one.</summary>
    private const double Rest = 1.5;

    private double _closedAt = double.NegativeInfinity;

    public PopupBase? CurrentPopup { get; private set; }

    /// <summary>Whether a popup is open or has just gone: what covers the screen now takes a press that is on its way.</summary>
    public bool IsInUse => CurrentPopup is not null || Clock.UnscaledTime - _closedAt < Rest;

    /// <summary>Whether the popup is closing with an animation.</summary>
    public bool IsClosing { get; private set; }

    public virtual void Initialize() { }

    public virtual void Dispose() => CloseCurrent(null, false);

    /// <summary>Closes the popup that this feature has open, and shows another one in its place.</summary>
    public void ShowPopup<[FoundByName("Popups")] T>(PopupShowInfo? info = null) where T : PopupBase => CloseCurrent(() =>
    {
        var popup = ScreensManager.Instance.ShowPopup<T>(info);
        // The popup may have closed itself while it was being shown.
        CurrentPopup = popup is not null && ScreensManager.Instance.ShowedPopups.Contains(popup) ? popup : null;
        if (CurrentPopup is not null) CurrentPopup.OnStartHide += Forget;
    }, false);

    /// <summary>Calls back when the current popup is gone; at once when there is none.</summary>
    public void CloseCurrent(Action? callback, bool isAnimated)
    {
        if (CurrentPopup is not { } popup)
        {
            callback?.Invoke();
            return;
        }
        Forget();
        IsClosing = true;
        if (isAnimated)
        {
            popup.OnHide += callback;
            popup.OnHide += () => IsClosing = false;
        }
        ScreensManager.Instance.HidePopup(popup, new ScreenBaseHideInfo { ShouldHideWithAnimation = isAnimated });
        if (isAnimated) return;
        IsClosing = false;
        callback?.Invoke();
    }

    /// <summary>Forgets the popup, however it goes: it is no longer the current one.</summary>
    private void Forget()
    {
        if (CurrentPopup is not null) CurrentPopup.OnStartHide -= Forget;
        (CurrentPopup, _closedAt) = (null, Clock.UnscaledTime);
    }
}
