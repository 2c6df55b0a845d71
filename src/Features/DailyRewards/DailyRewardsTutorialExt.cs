/*
 * Ties the first-gift lesson to the calendar's days alone, so a waiting chest does not count as
 * its gift.
 */
using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.DailyRewards;

/// <summary>Teaches to collect the first day of the calendar.</summary>
public sealed class DailyRewardsTutorialExt : FirstGiftTutorialExt<DailyUiButton, DailyRewardPopup>
{
    protected override bool HasGift => Days.HasNotification;

    private static DailyMainController Days => DailyRewardsManager.Instance.MainController;

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        Days.OnCollectEntity += Finish;
        // The controller is held by the singleton manager, so a handler left on it would still
        // call Finish.
        this.AtEnd(() => Days.OnCollectEntity -= Finish);
    }

    /// <summary>
    /// Prefers the large front leaf while its day is ready, then the grid; null when no day waits.
    /// </summary>
    protected override Component? FindGift(DailyRewardPopup popup) => popup.ReadyElement;
}
