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
}
