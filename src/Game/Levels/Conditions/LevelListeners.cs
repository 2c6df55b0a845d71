using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>Follows the station at one place of the list, whichever level is played.</summary>
public sealed class LevelStationListener : IConditionController
{
    public event Action? OnConditionRefresh;

    /// <summary>The station was raised by a level.</summary>
    public event Action? OnUpgraded;

    /// <summary>What the present level makes there.</summary>
    public StationConfig? Station { get; set; }

    /// <summary>The station tells that it was raised.</summary>
    public void Upgrade()
    {
        OnUpgraded?.Invoke();
        OnConditionRefresh?.Invoke();
    }

    /// <summary>The station is another one, or has just been set up.</summary>
    public void RefreshStation() => OnConditionRefresh?.Invoke();
}

/// <summary>Lets conditions look again when anything was built or raised, at whichever station.</summary>
public sealed class StationsListener : IConditionController
{
    public event Action? OnConditionRefresh;

    public void Refresh() => OnConditionRefresh?.Invoke();
}
