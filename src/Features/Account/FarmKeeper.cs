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

    public override void Initialize() => this.EverySecond(Look);

    private void Look()
    {
        var screens = ScreensManager.Instance;
        if (!MainGameEntryPoint.IsCreated || !MainGameEntryPoint.Instance.IsLaunched) return;
        if (screens.IsUiBlocked || screens.NestingIndex.Value > 0 || GameManager.IsRestart) return;
        if (StovanicSave.Instance.Others.InAccount is null) _hasAsked = false;
        else if (!_hasAsked)
        {
            _hasAsked = true;
            screens.ShowPopup<FarmChoicePopup>();
            return;
        }
        if (StovanicSave.Instance.TakeNotices() is var notices and not SaveNotices.None)
            screens.ShowPopup<SaveNoticePopup>(new SaveNoticePopupShowInfo { Notices = notices });
    }
}
