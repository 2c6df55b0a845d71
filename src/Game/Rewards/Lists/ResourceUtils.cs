using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Sums, orders and describes rewards.</summary>
public static class ResourceUtils
{
    public static void SortByContainer(List<CommonRewardEntity> rewards, RewardSortContainer sortContainer) =>
        sortContainer.Sort(rewards);

    public static void SortByContainer(List<RewardView> rewards, RewardSortContainer sortContainer) =>
        sortContainer.Sort(rewards, withSiblingsChange: true);

    /// <summary>Adds the amount of a reward to the sum of all rewards of its kind.</summary>
    /// <param name="uniqueReward">One reward for each kind.</param>
    public static void Combine(
        Dictionary<RewardSO, CommonRewardEntity> uniqueReward, CommonRewardEntity rewardEntity,
        Predicate<CommonRewardEntity>? filter = null)
    {
        if (filter?.Invoke(rewardEntity) == false) return;
        var kind = rewardEntity.Reward;
        if (!uniqueReward.TryGetValue(kind, out var sum)) uniqueReward[kind] = sum = new CommonRewardEntity(kind, 0);
        sum.Value += rewardEntity.Value;
    }

    public static void Combine(
        Dictionary<RewardSO, CommonRewardEntity> uniqueReward, IEnumerable<CommonRewardEntity> rewardEntities,
        Predicate<CommonRewardEntity>? filter = null)
    {
        foreach (var reward in rewardEntities) Combine(uniqueReward, reward, filter);
    }

    public static Dictionary<RewardSO, CommonRewardEntity> UniqueRewardsDict(
        IEnumerable<CommonRewardEntity> rewardEntities, Predicate<CommonRewardEntity>? filter = null)
    {
        var unique = new Dictionary<RewardSO, CommonRewardEntity>();
        Combine(unique, rewardEntities, filter);
        return unique;
    }

    public static List<CommonRewardEntity> ToList(Dictionary<RewardSO, CommonRewardEntity> rewards) => [.. rewards.Values];

    /// <summary>Sums rewards up, so that there is one for each kind.</summary>
    public static List<CommonRewardEntity> UniqueRewardsList(
        IEnumerable<CommonRewardEntity> rewardEntities, Predicate<CommonRewardEntity>? filter = null) =>
        ToList(UniqueRewardsDict(rewardEntities, filter));

    /// <summary>Describes rewards for the statistics, as in "coins:150/gems:2".</summary>
    public static string AnalyticsText(IEnumerable<CommonRewardEntity> rewards, string separator) =>
        rewards.ToJoinedString(static r => $"{r.AnalyticsName}:{StringUtils.BigNumberToString(r.Value, 3, true)}", separator);

    /// <summary>The weightiest of the rewards that can be collected.</summary>
    public static List<T> BestReward<T>(IEnumerable<T> rewards, int count) where T : RewardSO =>
        [.. rewards.Where(static r => r.CanCollect).OrderByDescending(static r => r.RewardWeight).Take(count)];

    public static List<T> WorstReward<T>(IEnumerable<T> rewards, int count) where T : RewardSO =>
        [.. rewards.Where(static r => r.CanCollect).OrderBy(static r => r.RewardWeight).Take(count)];

    /// <summary>
    /// How a reward looks in a part of the interface: a look that this part has for the very reward comes first, then its look
    /// for all rewards, then the reward's own.
    /// </summary>
    public static RewardUiInfo GetUiInfo(
        RewardSO reward, string tag, RewardUiInfo? overrideInfo, string infoId,
        IReadOnlyList<OverrideRewardInfo> overrideByReward)
    {
        var own = overrideByReward.FirstOrDefault(o => o.RewardContainer.HasReward(reward.Id, out _));
        if (own?.OverrideInfo.Selection == RewardUiInfoSelection.None) own = null;
        if (own is null && overrideInfo is null or { Selection: RewardUiInfoSelection.None }) return reward.UiInfo(tag);

        var look = RewardUiInfoContainer.Instance.GetInfo(reward.Id, own?.InfoId ?? infoId, null);
        if (look.Selection != RewardUiInfoSelection.None) return look;
        look.SetupFromInfo(own?.OverrideInfo);
        look.SetupFromInfo(overrideInfo);
        look.SetupFromInfo(reward.UiInfo(tag));
        return look;
    }

    /// <summary>Adds a view for each reward that has a look in a place of the interface.</summary>
    public static void CreateUiElements(
        List<RewardView> list, IEnumerable<CommonRewardEntity> rewards, SceneObject root, string tag, ICanvasVisual visual,
        params IReadOnlyList<CustomResizableRect> sizeFitters)
    {
        foreach (var reward in rewards)
        {
            var info = reward.UiInfo(tag);
            if (info.UIElement is not { } template) continue;
            var view = PoolUtils.GetFromPool(template, root);
            view.Object.MoveToFront();
            view.Initialize(reward, visual, info);
            list.Add(view);
        }
        GuiUtils.ForceRefresh(sizeFitters);
    }

    /// <summary>Lets the rewards of the views fly, each from its own place.</summary>
    public static void TryPlayAnimation(
        IEnumerable<RewardView> list, RewardAnimationInfo animationInfo, Predicate<RewardView>? predicate = null,
        Func<CurrencyAnimationSpawnInfo>? spawnInfoCreator = null)
    {
        foreach (var view in list)
        {
            if (predicate?.Invoke(view) == false) continue;
            var spawnInfo = spawnInfoCreator?.Invoke() ?? CurrencyAnimationSpawnInfo.Default;
            spawnInfo.SpawnPosition = view.Transform.Position;
            view.RewardEntity.TryPlayAnimation(animationInfo, spawnInfo);
        }
    }

    public static void DisposeUiElements(List<RewardView> elements) =>
        PoolUtils.ReturnAll(elements, static view => view.Dispose());
}
