/*
 * Builds example show data for the level windows, chosen by the window's type, with transfer data
 * asked from LocationTransferManager at each call.
 */
using Farmstead.DebugMenu;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Levels;

public sealed class LevelExamples : WindowExamples
{
    /// <summary>
    /// The first matching arm wins, so a derived window needs its arm above its base's; a window of
    /// no listed type gives null. The loading example's task is already completed, leaving nothing
    /// to wait for. Without a LocalImpl, the welcome name is empty and its sprite null.
    /// </summary>
    protected override PopupShowInfo? Find(CanvasVisualBase window) => window switch
    {
        TransferToLevelPopup => new TransferPopupShowInfo { CurrentLevel = Level, TransferInfo = LocationTransferManager.GetTransferInfo() },
        GoNextMapPopupBase => new TransitionLocationMapPopupShowInfo { TransferInfo = LocationTransferManager.GetTransferInfo() },
        LocationMapPopupBase => new LocationMapPopupShowInfo { TransferInfo = LocationTransferManager.GetTransferInfo() },
        LoadingPopup => new LoadingPopupShowInfo { LoadingTask = static () => Task.CompletedTask, Callback = static () => { } },
        WelcomePopupBase => new WelcomePopupShowInfo
        {
            Level = Level, WelcomeSprite = Level.LocalImpl?.Icon, Name = Level.LocalImpl?.Name ?? "", Gifts = Gifts,
        },
        CelebrationPopup => new CelebrationPopupShowInfo { Gifts = Gifts },
        TaskInfoPopup => new TaskInfoShowInfo { Info = "stage_hint" },
        _ => null,
    };
}
