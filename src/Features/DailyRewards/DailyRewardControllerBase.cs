using Farmstead.Core;

namespace Farmstead.DailyRewards;

/// <summary>Keeps what there is to collect, and begins anew when everything has been.</summary>
public abstract class DailyRewardControllerBase(DailyRewardsManager manager) : IFollower
{
    /// <summary>Something can be collected now, or has been.</summary>
    public event Action? OnEntitiesStateRefreshed;

    /// <summary>A new round has begun.</summary>
    public event Action? OnEntitiesCreated;

    public abstract bool HasNotification { get; }

    protected DailyRewardsManager Manager => manager;

    protected void RaiseStateRefreshed() => OnEntitiesStateRefreshed?.Invoke();

    protected void RaiseCreated() => OnEntitiesCreated?.Invoke();

    /// <summary>
    /// What is saved of an entry; those that a later version has added share the last one until the next round.
    /// </summary>
    protected static RewardSaveInfo SavedAt(List<RewardSaveInfo> saved, int index) => saved[Math.Min(index, saved.Count - 1)];
}
