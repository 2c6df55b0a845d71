using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>Follows the station at one place of a level's list, whichever level is played.</summary>
public sealed class LevelStationListener : IConditionController
{
    public event Action? OnConditionRefresh;

    /// <summary>Raised when the station that a condition watches has gone up by a level.</summary>
    public event Action? OnUpgraded;

    /// <summary>
    /// The kind of station that stands in the present level at the place of the list which a condition watches.
    /// </summary>
    public StationConfig? Station { get; set; }

    /// <summary>Called when the station that a condition watches has gone up by a level.</summary>
    public void Upgrade()
    {
        OnUpgraded?.Invoke();
        OnConditionRefresh?.Invoke();
    }

    /// <summary>Called when the station that conditions ask about is another one, or has just been set up.</summary>
    public void RefreshStation() => OnConditionRefresh?.Invoke();
}

/// <summary>Lets conditions look again when anything was built or raised, at whichever station.</summary>
public sealed class StationsSumUpgradeListener : IConditionController
{
    public event Action? OnConditionRefresh;

    public void Refresh() => OnConditionRefresh?.Invoke();
}
