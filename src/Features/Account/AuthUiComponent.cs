using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Says in the settings whose farm this is, and leads to the accounts.</summary>
public sealed class AuthUiComponent : Component, IScreenComponent, IFollower
{
    [Authored] private Button _logInButton = null!;
    [Authored] private TextUniversal _name = null!;

    /// <summary>For a player without an account.</summary>
    [Authored(Text = true)] private string _nobody = "";

    [Authored] private AuthPopup _popup = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        this.Hear(_logInButton, () => ScreensManager.Instance.ShowPopup(_popup));
        this.Follow(AuthService.Instance.PlayerId, Refresh);
    }

    public void Hide() => this.StopFollowing();

    private void Refresh()
    {
        if (LocalAuthProvider.Instance.Accounts?.Current is { } account) _name.SetText(account.Name, useLocalization: false);
        else _name.SetText(_nobody, useLocalization: true);
    }
}
