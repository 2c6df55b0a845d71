using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Account;

/// <summary>
/// Tells the player when a save was damaged, and asks when a farm was played in two places: once each, as soon as nothing else
/// lies over the farm.
/// </summary>
public sealed class FarmKeeper : Singleton<FarmKeeper>
{
    private bool _hasAsked;

    public override void Initialize()
    {
        base.Initialize();
        var game = MainGameBehaviour.Instance;
        game.OftenUpdateEvent += Look;
        this.AtEnd(() => game.OftenUpdateEvent -= Look);
    }

    private void Look()
    {
        var screens = ScreensManager.Instance;
        if (!MainGameEntryPoint.IsCreated || !MainGameEntryPoint.Instance.IsLaunched) return;
        if (screens.IsUiBlocked || screens.NestingIndex.Value > 0 || GameManager.IsRestart) return;
        if (StovanicSave.Instance.OtherFarm is null) _hasAsked = false;
        else if (!_hasAsked)
        {
            _hasAsked = true;
            screens.ShowPopup<FarmChoicePopup>();
            return;
        }
        if (StovanicSave.Instance.TakeNotices() is var notices and not SaveNotices.None)
            GameConfigsProvider.Instance.GetConfig<SaveNoticesConfig>()?.Show(notices);
    }
}

/// <summary>How the player hears what has happened to a save.</summary>
public sealed class SaveNoticesConfig : ConfigAsset
{
    /// <summary>Brought back whole from a second file.</summary>
    [Authored] private ToastInfoBase? _restored;

    /// <summary>A part begins anew.</summary>
    [Authored] private ToastInfoBase? _lost;

    /// <summary>The account's copy was damaged.</summary>
    [Authored] private ToastInfoBase? _accountDamaged;

    /// <summary>An older save has come back.</summary>
    [Authored] private ToastInfoBase? _older;

    /// <summary>The gravest alone: the log has all of them.</summary>
    public void Show(SaveNotices notices) => ToastManager.Instance.ShowToast(
        notices.HasFlag(SaveNotices.Lost) ? _lost
        : notices.HasFlag(SaveNotices.AccountDamaged) ? _accountDamaged
        : notices.HasFlag(SaveNotices.Older) ? _older
        : _restored);
}
