using Farmstead.States;

namespace Farmstead.Levels;

public sealed class LevelStateSwitchableUiElement : StateSwitchableUiElement<CommonLevelState>;

/// <summary>Follows how far the current level is.</summary>
public sealed class LevelStateSwitchableController : StateSwitchableController<LevelStateSwitchableUiElement, CommonLevelState>
{
    private CommonLevel? _level;

    public override void Show()
    {
        _level = LevelsManager.Instance.Provider.CurrentLevel;
        if (_level is null) return;
        _level.CurrentState.OnValueChangedEvent += ApplyState;
        _level.OnLevelDisposed += Hide;
        ApplyState(_level.CurrentState.Value);
    }

    public override void Hide()
    {
        if (_level is null) return;
        _level.CurrentState.OnValueChangedEvent -= ApplyState;
        _level.OnLevelDisposed -= Hide;
        _level = null;
    }
}
