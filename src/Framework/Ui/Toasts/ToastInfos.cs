using Farmstead.Services;

namespace Farmstead.Ui;

/// <summary>A short notice that comes up over the game and goes by itself.</summary>
public abstract class ToastInfoBase : ConfigAsset;

/// <summary>A notice that is a line of text.</summary>
public sealed class TextualToastInfo : ToastInfoBase
{
    [Authored(Text = true)] public string Text { get; set; } = "";

    /// <summary>Puts the text together when the notice appears: the language may change while it waits.</summary>
    public Func<string>? Write { get; init; }

    /// <summary>Seconds for which the notice stays.</summary>
    [Authored] public float DelayToHide { get; set; } = 1;

    /// <summary>Seconds that the notice takes to disappear.</summary>
    [Authored] public float HideDuration { get; set; } = 0.5f;

    /// <summary>Whether the news is only shown while no window is open, and lies over none.</summary>
    [Authored] public bool WaitsForCalm { get; set; }

    /// <summary>
    /// Whether the news waits for windows, but not for other news on the screen: it explains what the player sees now.
    /// </summary>
    public bool IsOfNow { get; init; }

    /// <summary>Whether the news comes at once, before the one on the screen: later it would be too late.</summary>
    public bool IsUrgent { get; init; }

    /// <summary>Asked when its turn comes: what is no longer true is not shown. Left out, it always is true.</summary>
    public Func<bool>? Holds { get; init; }

    /// <summary>A look for this notice alone; left out, it looks like all others.</summary>
    [Authored] public ToastExtendedTextInfo? ExtendedTextInfo { get; set; }
}

/// <summary>How the line of text of a short notice looks.</summary>
[Authored]
public sealed class ToastExtendedTextInfo
{
    public Color TextColor { get; set; } = Color.White;

    public float FontSize { get; set; }
}

/// <summary>A notice that comes as a small popup with a picture.</summary>
public class ToastPopupInfo : ToastInfoBase
{
    [Authored(Text = true)] public string Text { get; set; } = "";

    [Authored] public Sprite? Sprite { get; set; }

    /// <summary>The class of the popup that shows the notice.</summary>
    [Authored] public Type PopupType { get; set; } = typeof(ToastNotificationPopup);

    public virtual bool ShouldShowTryAgainButton => false;

    /// <summary>Whether a press on "try again" helps now, as once the network is back; none when it always does.</summary>
    public virtual Func<bool>? TryHidePopup => null;
}

/// <summary>A popup that stays until the network is back.</summary>
public sealed class ToastNoNetworkPopupInfo : ToastPopupInfo
{
    public override bool ShouldShowTryAgainButton => true;

    public override Func<bool> TryHidePopup => static () => NetworkManager.Instance.HasNetwork.Value;
}

/// <summary>The notices that the whole game shares, and how they are shown.</summary>
public sealed class ToastConfig : ConfigAsset
{
    [Authored] public ToastInfoBase? NoNetworkToast { get; private set; }

    [Authored] public ToastInfoBase? NoVideoAvailableToast { get; private set; }

    [Authored] public ToastInfoBase? NoMainCurrencyToast { get; private set; }

    [Authored] public ToastInfoBase? CannotSaveToast { get; private set; }

    /// <summary>The ways to show notices: the first one that can shows a notice.</summary>
    [Authored] public List<ToastManagerImplementationBase> Implementations { get; private set; } = [];
}
