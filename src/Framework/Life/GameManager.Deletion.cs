using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Life;

/// <summary>A request to delete everything that is known of the player.</summary>
public sealed class DeletePlayerDataSetup
{
    /// <summary>Shown when all is gone; may be missing.</summary>
    public ResourceAssetLink? FinalPopup { get; init; }

    /// <summary>Brings whether the account is gone. If so, the game must end.</summary>
    public Action<bool>? Callback { get; init; }
}

public sealed partial class GameManager
{
    /// <summary>Blocks interface and saving while the player's data is deleted.</summary>
    public const string DeleteAccountKey = "delete_account";

    /// <summary>
    /// Deletes the player's account with everything in it. What lies on this machine goes last, when the account is gone: a
    /// deletion that fails costs the player nothing.
    /// </summary>
    public async Task DeletePlayerData(DeletePlayerDataSetup setup)
    {
        ScreensManager.Instance.BlockUi(DeleteAccountKey);
        var isSuccess = await TryDelete();
        ScreensManager.Instance.UnBlockUi(DeleteAccountKey);
        if (isSuccess && setup.FinalPopup is { IsEmpty: false } link) await ShowUntilHidden(link);
        setup.Callback?.Invoke(isSuccess);
    }

    private static async Task<bool> TryDelete()
    {
        var save = StovanicSave.Instance;
        save.IsSaveAvailable.SetValue(DeleteAccountKey, false);
        try
        {
            await save.ClearRemoteData();
            await AuthService.Instance.DeleteAccount();
            await save.ClearAllData();
            return true;
        }
        catch (Exception exception)
        {
            Log.Error($"Delete account failed. {exception.Message}");
            save.IsSaveAvailable.SetValue(DeleteAccountKey, true);
            return false;
        }
    }

    private static async Task ShowUntilHidden(ResourceAssetLink link)
    {
        if (ScreensManager.Instance.ShowPopup<PopupBase>(link, null) is not { } popup) return;
        var hidden = new Signal<bool>();
        popup.OnHide += () => hidden.Set(true);
        await hidden;
    }
}
