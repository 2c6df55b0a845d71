/*
 * Looks up rewards by id or type across the containers, where the first container with a match
 * wins, and reports ids that different rewards share.
 */
using System.Diagnostics.CodeAnalysis;

namespace Farmstead.Rewards;

/// <summary>Every reward of the game.</summary>
public sealed class AllRewardsContainer : ConfigAsset, ISelfChecking
{
    [Authored(Needed = true)] public List<RewardsContainerExt> Rewards { get; private set; } = [];

    /// <summary>Steps that features add to the making of every list of rewards that grows with what the player owns.</summary>
    [Authored] public List<RewardsListCreatorExt> ListSteps { get; private set; } = [];

    public RewardSO? RewardById(string id)
    {
        foreach (var container in Rewards)
            if (container.HasReward(id, out var reward)) return reward;
        return null;
    }

    /// <summary>
    /// Only the first reward with the id is tried: if it is not a T, the result is null, even if a
    /// later container has a T with that id.
    /// </summary>
    public T? GetReward<T>(string id) where T : RewardSO => RewardById(id) as T;

    public bool TryGetReward<T>(string id, [NotNullWhen(true)] out T? reward) where T : RewardSO =>
        (reward = GetReward<T>(id)) is not null;

    public T? GetRewardGeneric<T>() where T : RewardSO
    {
        foreach (var container in Rewards)
            if (container.HasReward<T>(out var reward)) return reward;
        return null;
    }

    public bool TryGetRewardGeneric<T>([NotNullWhen(true)] out T? reward) where T : RewardSO =>
        (reward = GetRewardGeneric<T>()) is not null;

    /// <summary>
    /// Distinct comes before the grouping, so one reward listed in two containers is no mistake,
    /// while two rewards with the id "x" give one message with both file names. Level currency and
    /// list rewards are exempt.
    /// </summary>
    public IEnumerable<string> FindMistakes() => Rewards
        .SelectMany(static r => r.RewardsEnumerable)
        .Where(static r => r is not LevelCurrencyReward and not ListRewardSO)
        .Distinct()
        .GroupBy(static r => r.Id)
        .Where(static same => same.Count() > 1)
        .Select(
            static same =>
                $"Several rewards have the id \"{same.Key}\": {string.Join(", ", same.Select(static r => r.FileName))}.");
}
