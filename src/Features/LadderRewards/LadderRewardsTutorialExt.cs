using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.LadderRewards;

/// <summary>Teaches the player to take the first gift of a ladder.</summary>
public sealed class LadderRewardsTutorialExt : FirstGiftTutorialExt<LadderRewardsButton, LadderRewardsPopup>
{
    protected override bool HasGift => LadderRewardsManager.Instance.Entity.Value is { SaveData.AvailableRewardIndex: 0 };

    protected override bool IsAtPlace => LadderRewardsManager.Instance.IsOpen;

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        if (LadderRewardsManager.Instance.Entity.Value is not { } ladder) return;
        ladder.OnRewardCollected += Finish;
        this.AtEnd(() => ladder.OnRewardCollected -= Finish);
    }

    /// <summary>Finds the window of the present ladder, for each has its own.</summary>
    protected override LadderRewardsPopup FindPopup() => LadderRewardsManager.Instance.Entity.Value is { } ladder
        ? ScreensManager.Instance.GetScreen<LadderRewardsPopup>(ladder.Config.Popup)! : base.FindPopup();

    protected override Component? FindGift(LadderRewardsPopup popup) => popup.AvailableElement?.MultiButton;
}
