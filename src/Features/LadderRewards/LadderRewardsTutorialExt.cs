using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.LadderRewards;

/// <summary>Teaches to take the first step of a ladder.</summary>
public sealed class LadderRewardsTutorialExt : FirstGiftTutorialExt<LadderRewardsButton, LadderRewardsPopup>
{
    protected override bool HasGift => LadderRewardsManager.Instance.Entity.Value is { SaveData.AvailableRewardIndex: 0 };

    protected override void SubscribeShowed()
    {
        base.SubscribeShowed();
        if (LadderRewardsManager.Instance.Entity.Value is not { } ladder) return;
        ladder.OnRewardCollected += Finish;
        this.AtEnd(() => ladder.OnRewardCollected -= Finish);
    }

    protected override Component? FindGift(LadderRewardsPopup popup) => popup.AvailableElement?.MultiButton;
}
