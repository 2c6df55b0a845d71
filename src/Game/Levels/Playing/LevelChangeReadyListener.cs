using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Lets conditions look again when the level is complete, or the way on can be paid.</summary>
public sealed class LevelChangeReadyListener : IConditionController
{
    public LevelChangeReadyListener(Level level)
    {
        level.CanChangeLocation.OnValueChangedEvent += _ => OnConditionRefresh?.Invoke();
        level.ChangeLocationReady.OnValueChangedEvent += _ => OnConditionRefresh?.Invoke();
    }

    public event Action? OnConditionRefresh;
}
