using Farmstead.Core;

namespace Farmstead.DailyRewards;

/// <summary>
/// A part of the calendar, its days or its chests, that keeps its gifts and begins anew when all have been collected.
/// </summary>
public abstract class DailyRewardControllerBase(DailyRewardsManager manager) : IFollower
{
    /// <summary>Raised when a gift of the calendar can be collected now, or has been.</summary>
    public event Action? OnEntitiesStateRefreshed;

    /// <summary>Raised when a new round of the calendar's gifts has begun.</summary>
    public event Action? OnEntitiesCreated;

    public abstract bool HasNotification { get; }

    protected DailyRewardsManager Manager => manager;

    protected void RaiseStateRefreshed() => OnEntitiesStateRefreshed?.Invoke();

    protected void RaiseCreated() => OnEntitiesCreated?.Invoke();
}
