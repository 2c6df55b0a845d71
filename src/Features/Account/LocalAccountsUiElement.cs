using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Lists the accounts on this computer, and makes new accounts.</summary>
public sealed class LocalAccountsUiElement : AuthUiElement
{
    [Authored] private LocalAccountRow _rowTemplate = null!;
    [Authored] private SceneObject _rowsRoot = null!;
    [Authored] private Button _newButton = null!;

    /// <summary>Asks for the name of a new account.</summary>
    [Authored] private NewAccountPopup _newPopup = null!;

    /// <summary>Tells a player who leaves another account what happens to the present farm.</summary>
    [Authored] private SignInPopup _signInPopup = null!;

    /// <summary>Asks a player without an account with which farm to go on in the account.</summary>
    [Authored] private AccountFarmPopup _farmPopup = null!;

    private readonly List<LocalAccountRow> _rows = [];

    private static LocalAuthProvider Local => LocalAuthProvider.Instance;

    protected override void ShowImpl()
    {
        var accounts = Local.Accounts!.List();
        // An empty list takes no room.
        _rowsRoot.Active = accounts.Count > 0;
        foreach (var account in accounts.OrderBy(static account => account != Local.Accounts!.Current))
        {
            var row = PoolUtils.GetFromPool(_rowTemplate, _rowsRoot);
            row.Show(account, isCurrent: account == Local.Accounts.Current, Press);
            _rows.Add(row);
        }
        this.Hear(_newButton, () => ScreensManager.Instance.ShowPopup(_newPopup, new AccountPopupShowInfo { SignIn = Add }));
    }

    protected override void HideImpl() => PoolUtils.ReturnAll(_rows, static row => row.Hide());

    private void Press(LocalAccount account)
    {
        if (account == Local.Accounts!.Current) SignOut().Forget();
        else if (SavedFarm.Find(account) is null) ChangeTo(account);
        else if (Local.Accounts.Current is null)
            ScreensManager.Instance.ShowPopup(_farmPopup, new AccountFarmPopupShowInfo { Account = account, SignIn = SignIn });
        else ScreensManager.Instance.ShowPopup(_signInPopup, new AccountPopupShowInfo { SignIn = ChangeTo, Account = account });
    }

    /// <summary>A new account is in the list at once: the player may be refused there, and try again later.</summary>
    private void Add(LocalAccount account)
    {
        ChangeTo(account);
        Container.Refresh();
    }

    private void ChangeTo(LocalAccount account) => SignIn(account, keepsFarm: false);

    private void SignIn(LocalAccount account, bool keepsFarm)
    {
        Local.Choose(account);
        LogIn(keepsFarm);
    }

    private async Task SignOut()
    {
        await AuthService.Instance.SignOut();
        // The same button signs in again now.
        DoublePress.ChangeThing();
        Container.Refresh();
    }
}
