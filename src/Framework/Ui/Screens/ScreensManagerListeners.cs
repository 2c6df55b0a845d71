using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>Lets conditions be checked again when a window opens above the others, or closes.</summary>
public sealed class ScreensManagerNestingListener : IConditionController
{
    public ScreensManagerNestingListener(ScreensManager manager) =>
        manager.NestingIndex.OnValueChangedEvent += _ => OnConditionRefresh?.Invoke();

    public event Action? OnConditionRefresh;
}

/// <summary>Lets conditions look again when another screen is the current one.</summary>
public sealed class ScreensManagerScreenListener : IConditionController
{
    public ScreensManagerScreenListener(ScreensManager manager) =>
        manager.CurrentScreen.OnValueChangedEvent += _ => OnConditionRefresh?.Invoke();

    public event Action? OnConditionRefresh;
}

/// <summary>Lets conditions look again when a popup was shown or hidden.</summary>
public sealed class ScreensManagerPopupsListener : IConditionController
{
    public event Action? OnConditionRefresh;

    public void Refresh() => OnConditionRefresh?.Invoke();
}
