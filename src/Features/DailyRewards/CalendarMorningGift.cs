/*
 * Finds the first ready calendar day that can be brought, anew for each look and take, so no state
 * is kept between them.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.DailyRewards;

/// <summary>A morning gift that consists of what the gift calendar has for today.</summary>
public sealed class CalendarMorningGift : MorningGift
{
    private static DailyRewardEntity? Today => DailyRewardsManager.Instance.MainController.Entities.FirstOrDefault(
        static day => day.State.Value == DailyRewardState.ReadyToCollect && CanBring(day.Rewards.Rewards));

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader)
    {
        Today?.Rewards.HoldFor(reader);
        return Today?.Rewards.Rewards ?? [];
    }

    public override void Take(ResourceChangeInfo change)
    {
        if (Today is not { } day) return;
        day.Rewards.CollectAll(change);
        // Completing raises BarCounter, so a chest that wanted this day is found when
        // CalendarChestMorningGift takes afterwards with no extra days.
        day.Complete();
    }
}
