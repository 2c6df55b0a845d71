using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.DailyRewards;

/// <summary>
/// A morning gift of the chests below the calendar. Today's gift, which comes before it, may be the one that a chest still wants.
/// </summary>
public sealed class CalendarChestMorningGift : MorningGift
{
    private static DailyRewardsManager Calendar => DailyRewardsManager.Instance;

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader)
    {
        var chests = FindReady(Calendar.MainController.HasNotification ? 1 : 0);
        foreach (var chest in chests) chest.Rewards.HoldFor(reader);
        return chests.SelectMany(static chest => chest.Rewards.Rewards);
    }

    public override void Take(ResourceChangeInfo change)
    {
        foreach (var chest in FindReady(moreDays: 0)) Calendar.BarController.TakeUnseen(chest, change);
    }

    private static List<DailyRewardBarEntity> FindReady(int moreDays) =>
        [.. Calendar.BarController.FindReached(moreDays).Where(static chest => CanBring(chest.Rewards.Rewards))];
}
