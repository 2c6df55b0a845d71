using Farmstead.Core;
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
        this.Follow(_level.CurrentState, ApplyState);
        _level.OnLevelDisposed += Hide;
    }

    public override void Hide()
    {
        if (_level is null) return;
        // Not only its screen ends it.
        this.StopFollowing();
        _level.OnLevelDisposed -= Hide;
        _level = null;
    }
}
