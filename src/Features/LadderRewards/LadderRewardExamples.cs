using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.LadderRewards;

public sealed class LadderRewardExamples : WindowExamples
{
    protected override PopupShowInfo? Find(CanvasVisualBase window) =>
        window is LadderRewardsPopup ? new LadderRewardsPopupShowInfo { Entity = LadderRewardsManager.Instance.Entity.Value! } : null;
}
