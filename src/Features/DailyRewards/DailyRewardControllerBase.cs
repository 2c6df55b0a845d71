using Farmstead.Core;

namespace Farmstead.DailyRewards;

/// <summary>The part of the calendar that keeps its gifts, and begins anew when all have been collected.</summary>
public abstract class DailyRewardControllerBase(DailyRewardsManager manager) : IFollower
{
    /// <summary>Raised when something can be collected now, or has been.</summary>
    public event Action? OnEntitiesStateRefreshed;

    /// <summary>A new round has begun.</summary>
    public event Action? OnEntitiesCreated;

    public abstract bool HasNotification { get; }

    protected DailyRewardsManager Manager => manager;

    protected void RaiseStateRefreshed() => OnEntitiesStateRefreshed?.Invoke();

    protected void RaiseCreated() => OnEntitiesCreated?.Invoke();
}
