using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Lets conditions be asked again when the player has completed a tutorial.</summary>
public sealed class CommonTutorialCompleteListener : IConditionController
{
    public CommonTutorialCompleteListener(CommonTutorialManager manager) =>
        manager.OnTutorialCompleted += _ => OnConditionRefresh?.Invoke();

    public event Action? OnConditionRefresh;
}

/// <summary>Lets conditions look again when the time of a tutorial has come, or tutorials come or go with a level.</summary>
public sealed class TutorialActivateListener : IConditionController
{
    public event Action? OnConditionRefresh;

    public void Refresh() => OnConditionRefresh?.Invoke();
}

/// <summary>Knows whether one tutorial has been shown or is done.</summary>
public sealed class TutorialActivateOrCompleteListener : IConditionController
{
    public TutorialActivateOrCompleteListener(CommonTutorialConfig config, CommonTutorialManager manager)
    {
        (Config, Manager) = (config, manager);
        manager.OnTutorialStarted += Refresh;
        manager.OnTutorialCompleted += Refresh;
        Refresh(config);
    }

    public event Action? OnConditionRefresh;

    public CommonTutorialConfig Config { get; }

    public CommonTutorialManager Manager { get; }

    public bool IsSuccess { get; private set; }

    private void Refresh(CommonTutorialConfig changed)
    {
        if (changed.Key != Config.Key) return;
        IsSuccess = Manager.IsCurrent(changed) || !Manager.GetTutorialAvailable(Config);
        OnConditionRefresh?.Invoke();
    }
}
