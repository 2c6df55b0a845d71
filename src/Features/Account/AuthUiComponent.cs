using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Says in the settings whose farm this is, and leads to the accounts.</summary>
public sealed class AuthUiComponent : Component, IScreenComponent, IFollower
{
    [Authored] private Button _logInButton = null!;
    [Authored] private TextUniversal _name = null!;

    /// <summary>The text for a player without an account.</summary>
    [Authored(Text = true)] private string _nobody = "";

    /// <summary>The text for an account whose name only its provider knows.</summary>
    [Authored(Text = true)] private string _somebody = "";

    /// <summary>Leaves an account which is not in the list of this computer.</summary>
    [Authored] private Button _logOutButton = null!;

    /// <summary>
    /// The part of the settings that is on while somebody is signed in with an account which is not in the list of this
    /// computer.
    /// </summary>
    [Authored] private SwitchableUiElementBase _signedSwitcher = null!;

    [Authored] private AuthPopup _popup = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        this.Hear(_logInButton, () => ScreensManager.Instance.ShowPopup(_popup));
        this.Hear(_logOutButton, () => AuthService.Instance.SignOut().Forget());
        this.Follow(AuthService.Instance.PlayerId, Refresh);
        this.Hear(AuthService.Instance.IsSignedIn, Refresh);
    }

    public void Hide() => this.StopFollowing();

    private void Refresh()
    {
        var account = LocalAuthProvider.Instance.Accounts?.Current;
        var isElsewhere = account is null && AuthService.Instance.IsSignedIn.Value;
        _signedSwitcher.SwitchActivity(isElsewhere);
        if (account is not null) _name.SetText(Text.AsTyped(account.Name), useLocalization: false);
        else _name.SetText(isElsewhere ? _somebody : _nobody, useLocalization: true);
    }
}
