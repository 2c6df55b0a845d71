/*
 * Offers the uncollected rewards of a marathon that is over: Look chooses and lists them, Take
 * pays them and marks them collected.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Competitions;

/// <summary>The morning gift of what was won on the Market Square, which has moved on.</summary>
public sealed class MarketMorningGift : MorningGift
{
    public override bool ComesByItself => true;

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader)
    {
        if (MissionsMarathonManager.Instance.Winnings is not { } tasks) return [];
        tasks.ChooseRewards();
        return tasks.UncollectedRewards is var won && CanBring(won) ? won : [];
    }

    public override void Take(ResourceChangeInfo change)
    {
        if (MissionsMarathonManager.Instance.Winnings is not { } tasks) return;
        // Rewards are not chosen anew here, so what Look showed is paid.
        foreach (var reward in tasks.UncollectedRewards) reward.Collect(change);
        // Comes after paying, because collected stages leave UncollectedRewards.
        tasks.CollectFinished();
    }
}
