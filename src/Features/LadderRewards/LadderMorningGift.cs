/*
 * Offers the run of free steps that starts at the ladder's next one; Look lists their rewards and
 * Take collects them, each working out the run anew.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.LadderRewards;

/// <summary>Hands over the next steps of the ladder, as far as they cost nothing.</summary>
public sealed class LadderMorningGift : MorningGift
{
    /// <summary>
    /// Stops at the first step that fails: with index 2 and only step 4 priced, it gives steps 2
    /// and 3.
    /// </summary>
    private static List<LadderRewardInfo> FreeSteps => LadderRewardsManager.Instance.Entity.Value is not { } ladder ? []
        : [.. ladder.Infos.Skip(ladder.SaveData.AvailableRewardIndex)
            .TakeWhile(static step => step.UnlockInfo is FreeMultiStateInfo && CanBring(step.Rewards.Rewards))];

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader)
    {
        var steps = FreeSteps;
        if (steps.Count > 0) LadderRewardsManager.Instance.HoldFor(reader);
        foreach (var step in steps) step.Rewards.HoldFor(reader);
        return steps.SelectMany(static step => step.Rewards.Rewards);
    }

    public override void Take(ResourceChangeInfo change)
    {
        foreach (var step in FreeSteps) step.Collect(change);
    }
}
