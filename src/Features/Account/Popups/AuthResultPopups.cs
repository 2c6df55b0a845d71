using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Tells how a sign-in has ended.</summary>
public abstract class AuthResultPopupBase : PopupBase
{
    [Authored] private Image? _icon;
    [Authored] private TextUniversal _resultText = null!;

    /// <summary>Says how the sign-in went, with {0} for the service that the player has signed in with.</summary>
    [Authored(Text = true)] private string _resultTextFormat = "";

    protected IAuthProvider? Provider { get; private set; }

    protected override void ShowImpl()
    {
        Provider = (ShowData as AuthResultPopupShowInfo)?.Provider;
        if (Provider is null) return;
        if (_icon is not null) _icon.Sprite = Provider.AuthData.AuthIcon;
        _resultText.SetText(_resultTextFormat, Provider.AuthData.Name);
    }
}

/// <summary>Signing in worked. When the player closes this popup, the game begins again with the account's farm.</summary>
public sealed class AuthSuccessPopup : AuthResultPopupBase;

/// <summary>Signing in failed, and can be tried again.</summary>
public sealed class AuthFailedPopup : AuthResultPopupBase
{
    [Authored] private Button _tryAgainButton = null!;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        this.Hear(_tryAgainButton, TryAgain);
    }

    private void TryAgain()
    {
        var keepsFarm = ShowData is AuthResultPopupShowInfo { KeepsFarm: true };
        ClosePopup();
        AuthService.Instance.ProcessLogin(Provider!, withResult: true, keepsFarm).Forget();
    }
}
