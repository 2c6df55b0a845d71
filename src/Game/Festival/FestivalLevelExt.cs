using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>Lets festivals be celebrated in the level, and pays back what was left of them in the one before.</summary>
public sealed class FestivalLevelExt : LocalLevelExt, ILevelRewardExt
{
    public void FillRewards(CommonRewardsList rewards)
    {
        foreach (var entity in FestivalManager.Instance.Entities)
            if (entity.ActivateExt.SaveData.RefundCount > 0 && entity.Exts.GetExt<TicketEntityExt>() is { } tickets)
                rewards.AddReward(new CommonRewardEntity(tickets.DefaultReward, entity.ActivateExt.SaveData.RefundCount));
    }

    public void RewardsCollected()
    {
        foreach (var entity in FestivalManager.Instance.Entities) entity.ActivateExt.RefundFinish();
    }
}
