/*
 * Gives the ladder window the current ladder to show, or null for other windows or without a
 * ladder.
 */
using Farmstead.DebugMenu;
using Farmstead.Ui;

namespace Farmstead.LadderRewards;

public sealed class LadderRewardExamples : WindowExamples
{
    protected override PopupShowInfo? Find(CanvasVisualBase window) =>
        window is LadderRewardsPopup && LadderRewardsManager.Instance.Entity.Value is { } ladder
            ? new LadderRewardsPopupShowInfo { Entity = ladder } : null;
}
