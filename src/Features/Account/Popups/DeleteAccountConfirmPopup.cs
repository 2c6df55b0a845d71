using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Outside;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>Opens the question whether the player's account and farm should be deleted.</summary>
public sealed class DeleteAccountView : Component, IScreenComponent, IFollower
{
    [Authored] private Button _deleteDataButton = null!;
    [Authored] private DeleteAccountConfirmPopup _popup = null!;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show() => this.Hear(_deleteDataButton, () => ScreensManager.Instance.ShowPopup(_popup));

    public void Hide() => this.StopFollowing();
}

/// <summary>Deletes everything that is known of the player, when they really want it. The game then ends.</summary>
public sealed class DeleteAccountConfirmPopup : PopupBase
{
    [Authored] private Button _deleteButton = null!;
    [Authored] private TextUniversal _question = null!;

    /// <summary>The question to a player who loses their account, or has none.</summary>
    [Authored(Text = true)] private string _withAccount = "";

    /// <summary>The question to a player who has left their account: it stays, with its copy of the farm.</summary>
    [Authored(Text = true)] private string _accountsStay = "";

    /// <summary>Says that the account was deleted.</summary>
    [Authored, ResourceLink(typeof(PopupBase))] private ResourceAssetLink _finalPopup = new();

    /// <summary>What is shown while the account is being deleted.</summary>
    [Authored] private SwitchableUiElementBase _deletingSwitcher = null!;

    /// <summary>What is shown when the account could not be deleted.</summary>
    [Authored] private SwitchableUiElementBase _failSwitcher = null!;

    protected override void ShowImpl()
    {
        var staysInList = LocalAuthProvider.Instance.Accounts is { Current: null } accounts && accounts.List().Any();
        _question.SetText(staysInList ? _accountsStay : _withAccount, useLocalization: true);
        Switch(isDeleting: false, hasFailed: false);
        this.Hear(_deleteButton, Delete);
    }

    private void Delete()
    {
        Switch(isDeleting: true, hasFailed: false);
        GameManager.Instance.DeletePlayerData(new DeletePlayerDataSetup { FinalPopup = _finalPopup, Callback = Finish }).Forget();
    }

    private void Finish(bool isDeleted)
    {
        Switch(isDeleting: false, hasFailed: !isDeleted);
        if (isDeleted) GameManager.Instance.QuitGame();
    }

    private void Switch(bool isDeleting, bool hasFailed)
    {
        _deletingSwitcher.SwitchActivity(isDeleting);
        _failSwitcher.SwitchActivity(hasFailed);
    }
}
