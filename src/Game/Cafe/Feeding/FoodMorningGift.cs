/*
 * Offers the foods that are ready as one gift: Look lists their cook rewards without collecting,
 * and Take collects them.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cafe;

/// <summary>A morning gift of the food that is ready.</summary>
public sealed class FoodMorningGift : MorningGift
{
    private static IEnumerable<IFeedableCurrencyHandler> Ready => FeedableCurrencyManager.Instance.ReadyFoods;

    public override IEnumerable<CommonRewardEntity> Look(IFollower reader) =>
        Ready.Select(static food => food.Config.CookReward);

    public override void Take(ResourceChangeInfo change)
    {
        // The array fixes the list before collecting starts, in case collecting changes what is
        // ready.
        foreach (var food in Ready.ToArray()) food.CollectCook(change);
    }
}
