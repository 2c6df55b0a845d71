using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>Sums, orders and describes rewards.</summary>
public static partial class ResourceUtils
{
    public static void SortByContainer(List<CommonRewardEntity> rewards, RewardSortContainer sortContainer) => sortContainer.Sort(rewards);

    public static void SortByContainer(List<RewardView> rewards, RewardSortContainer sortContainer) =>
        sortContainer.Sort(rewards, withSiblingsChange: true);

    /// <summary>Adds a reward to the one of its kind.</summary>
    /// <param name="uniqueReward">One reward for each kind, by the kind's own number.</param>
    public static void Combine(
        Dictionary<int, CommonRewardEntity> uniqueReward, CommonRewardEntity rewardEntity, Predicate<CommonRewardEntity>? filter = null)
    {
        if (filter?.Invoke(rewardEntity) == false) return;
        var key = rewardEntity.Reward.GetHashCode();
        if (!uniqueReward.TryGetValue(key, out var sum)) uniqueReward[key] = sum = new CommonRewardEntity(rewardEntity.Reward, 0);
        sum.Value += rewardEntity.Value;
    }

    public static void Combine(
        Dictionary<int, CommonRewardEntity> uniqueReward, IEnumerable<CommonRewardEntity> rewardEntities, Predicate<CommonRewardEntity>? filter = null)
    {
        foreach (var reward in rewardEntities) Combine(uniqueReward, reward, filter);
    }

    public static Dictionary<int, CommonRewardEntity> UniqueRewardsDict(
        IEnumerable<CommonRewardEntity> rewardEntities, Predicate<CommonRewardEntity>? filter = null)
    {
        var unique = new Dictionary<int, CommonRewardEntity>();
        Combine(unique, rewardEntities, filter);
        return unique;
    }

    public static List<CommonRewardEntity> ToList(Dictionary<int, CommonRewardEntity> rewards) => [.. rewards.Values];

    /// <summary>One reward for each kind, with the sum of its amounts.</summary>
    public static List<CommonRewardEntity> UniqueRewardsList(
        IEnumerable<CommonRewardEntity> rewardEntities, Predicate<CommonRewardEntity>? filter = null) =>
        ToList(UniqueRewardsDict(rewardEntities, filter));

    /// <summary>"coins:150/gems:2".</summary>
    public static string AnalyticsText(IEnumerable<CommonRewardEntity> rewards, string separator) =>
        rewards.ToJoinedString(static r => $"{r.AnalyticsName}:{StringUtils.BigNumberToString(r.Value, 3, true)}", separator);

    /// <summary>The weightiest of those that can be collected.</summary>
    public static List<T> BestReward<T>(IEnumerable<T> rewards, int count) where T : RewardSO =>
        [.. rewards.Where(static r => r.CanCollect).OrderByDescending(static r => r.RewardWeight).Take(count)];

    public static List<T> WorstReward<T>(IEnumerable<T> rewards, int count) where T : RewardSO =>
        [.. rewards.Where(static r => r.CanCollect).OrderBy(static r => r.RewardWeight).Take(count)];
}
