using Farmstead.Core;
using Farmstead.Saving;

namespace Farmstead.Levels;

/// <summary>What the level's extensions save for all levels together.</summary>
[SaveName("LevelExtensionSaveData")]
public sealed class LevelExtensionSaveData : StovanicSaveData, IConditionController
{
    public event Action? OnConditionRefresh;

    /// <summary>The upper part of the main screen appears once the first guest was served.</summary>
    [StovanicSave] public ChangeableValue<bool> CanShowTopUi { get; private set; } = new(false);

    public override void Create() => CanShowTopUi.OnValueChangedEvent += _ => OnConditionRefresh?.Invoke();

    public override void ProcessApplicationUpdate(AppVersion old, AppVersion next) => CanShowTopUi.Value = true;
}
