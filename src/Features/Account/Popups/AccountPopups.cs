using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Shows the accounts of this player. What the popup lists comes from its <see cref="AuthUiContainer"/>.</summary>
public sealed class AuthPopup : PopupBase;

/// <summary>A request to open a popup that asks the player something before a sign-in.</summary>
public sealed class AccountPopupShowInfo : PopupShowInfo
{
    /// <summary>The account to sign in to; none when a new one is to be made.</summary>
    public LocalAccount? Account { get; init; }

    public required Action<LocalAccount> SignIn { get; init; }
}

/// <summary>Asks for the name of a new account.</summary>
public sealed class NewAccountPopup : PopupBase
{
    [Authored] private InputFieldUniversal _name = null!;
    [Authored] private Button _makeButton = null!;

    protected override void ShowImpl()
    {
        Propose();
        this.Hear(_makeButton, Make);
    }

    /// <summary>
    /// Proposes the player's name for a new account, with a number if there is such an account: nobody could tell them apart.
    /// </summary>
    private void Propose()
    {
        var (name, taken) = (StatisticsManager.Instance.SaveData.PlayerName.Value ?? "", LocalAuthProvider.Instance.Accounts!.List());
        _name.Text = Enumerable.Range(1, taken.Count + 1).Select(number => number == 1 ? name : $"{name} {number}")
            .First(free => taken.All(account => account.Name != free));
    }

    private void Make()
    {
        if (_name.Text.Length == 0)
        {
            Propose();
            return;
        }
        if (TryCreate(_name.Text) is not { } account)
        {
            ToastManager.Instance.ShowCannotSave();
            return;
        }
        var request = (AccountPopupShowInfo)ShowData!;
        ClosePopup();
        request.SignIn(account);
    }

    private static LocalAccount? TryCreate(string name)
    {
        try
        {
            return LocalAuthProvider.Instance.Accounts!.Create(name);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The new account cannot be written: {failure.Message}");
            return null;
        }
    }
}

/// <summary>Says before a sign-in that the account has a farm of its own, which takes the place of the present one.</summary>
public sealed class SignInPopup : PopupBase
{
    [Authored] private TextUniversal _question = null!;

    /// <summary>The headline of the sign-in, with {0} for the account's name.</summary>
    [Authored(Text = true)] private string _format = "";
    [Authored] private Button _yesButton = null!;

    protected override void ShowImpl()
    {
        var request = (AccountPopupShowInfo)ShowData!;
        _question.SetText(_format, Text.AsTyped(request.Account!.Name));
        this.Hear(_yesButton, () =>
        {
            ClosePopup();
            request.SignIn(request.Account);
        });
    }
}
