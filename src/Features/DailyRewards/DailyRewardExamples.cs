/*
 * Supplies the calendar window with show info that carries the running manager; other windows get
 * null.
 */
using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.DailyRewards;

public sealed class DailyRewardExamples : WindowExamples
{
    protected override PopupShowInfo? Find(CanvasVisualBase window) =>
        window is DailyRewardPopup ? new DailyRewardPopupShowInfo { Manager = DailyRewardsManager.Instance } : null;
}
