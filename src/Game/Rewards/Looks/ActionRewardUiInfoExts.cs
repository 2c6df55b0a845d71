using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Rewards;

// What the player can learn from a press on a reward.

/// <summary>Opens a bubble that says what the reward is good for.</summary>
public sealed class BubbleActionRewardUiInfoExt : ActionRewardUiInfoExt
{
    [Authored] private UniversalInfoBubble _bubble = null!;
    [Authored(Text = true)] private string _text = "";

    public override void MakeAction(RewardView rewardUIElement) =>
        ScreensManager.Instance.Exts.GetExt<ScreensInfoBubbleController>()?.ShowText(_bubble, rewardUIElement.Root, _text);
}

/// <summary>Tells what a chest can hold.</summary>
public sealed class LocalChestActionRewardUiInfoExt : ActionRewardUiInfoExt
{
    public override void MakeAction(RewardView rewardUIElement) => (rewardUIElement.Reward as LocalChestReward)?.ShowInfoPopup();
}
