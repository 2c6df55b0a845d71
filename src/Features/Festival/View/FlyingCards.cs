using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Festival;

/// <summary>Deals out the rewards of a chest to the few cards that fly out of it.</summary>
public static class FlyingCards
{
    /// <summary>
    /// Deals out rewards to cards: every kind gets a card at least, and more by its share of the whole. The cards of a kind add
    /// up to its amount.
    /// </summary>
    /// <param name="rewardsCount">The number of rewards before they were put together by kind.</param>
    /// <param name="maxCount">No more cards than this, if the kinds allow it.</param>
    public static List<CommonRewardEntity> Deal(IReadOnlyList<CommonRewardEntity> kinds, int rewardsCount, int maxCount)
    {
        var cards = new List<CommonRewardEntity>();
        if (rewardsCount == 0) return cards;
        var sum = kinds.Sum(static kind => kind.Value);
        var count = Math.Max(kinds.Count, Math.Min(MathUtils.RoundToInt(sum), Math.Min(maxCount, rewardsCount)));
        for (var i = 0; i < kinds.Count; i++)
        {
            var left = count - cards.Count - (kinds.Count - 1 - i);
            var share = sum > 0 ? MathUtils.RoundToInt(kinds[i].Value / sum * count) : 1;
            Add(cards, kinds[i], i == kinds.Count - 1 ? left : Math.Min(Math.Max(1, share), left));
        }
        ListUtills.Shuffle(cards);
        return cards;
    }

    private static void Add(List<CommonRewardEntity> cards, CommonRewardEntity kind, int allowed)
    {
        var value = MathUtils.RoundToInt(kind.Value);
        var count = Math.Min(allowed, Math.Max(1, value));
        for (var i = 0; i < count; i++)
            cards.Add(new CommonRewardEntity(kind.Reward, value / count + (i < value % count ? 1 : 0)));
    }
}
