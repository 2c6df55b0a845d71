using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>The request to show a notice as a popup.</summary>
public sealed class ToastNotificationPopupInfo(ToastPopupInfo info) : PopupShowInfo
{
    public ToastPopupInfo Info { get; } = info;
}

/// <summary>A notice with a picture, and a button to try again where that may help.</summary>
public sealed class ToastNotificationPopup : PopupBase
{
    [Authored] private TextUniversal? _text;
    [Authored] private Image? _image;
    [Authored] private Button? _tryAgainButton;

    /// <summary>On while there is something to try again.</summary>
    [Authored] private SwitchableUiElementBase? _tryAgainButtonSwitcher;

    /// <summary>The animation of a short notice when the player's new try did not help.</summary>
    [Authored] private DynamicUiElementsSequence? _claimAnimationSequence;

    private Func<bool>? _tryHidePopupDelegate;

    public override void Create()
    {
        base.Create();
        _claimAnimationSequence?.Create();
    }

    protected override void ShowImpl()
    {
        this.Hear(_tryAgainButton, TryAgain);
        if (ShowData is not ToastNotificationPopupInfo { Info: var toast }) return;
        _text?.SetText(toast.Text, true);
        if (_image is not null) _image.Sprite = toast.Sprite;
        _tryAgainButtonSwitcher?.SwitchActivity(toast.ShouldShowTryAgainButton);
        _tryHidePopupDelegate = toast.TryHidePopup;
    }

    protected override void HideImpl()
    {
        _tryHidePopupDelegate = null;
        _claimAnimationSequence?.Close();
    }

    private void TryAgain()
    {
        if (_tryHidePopupDelegate?.Invoke() != false) ClosePopup();
        else _claimAnimationSequence?.AnimateShow();
    }
}
