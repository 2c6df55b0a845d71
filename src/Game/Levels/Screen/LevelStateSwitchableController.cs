using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Levels;

public sealed class LevelStateSwitchableUiElement : StateSwitchableUiElement<CommonLevelState>;

/// <summary>Switches objects on and off by how far the player is with the current level.</summary>
public sealed class LevelStateSwitchableController : StateSwitchableController<LevelStateSwitchableUiElement, CommonLevelState>
{
    public override void Show()
    {
        if (LevelsManager.Instance.Provider.CurrentLevel is not { } level) return;
        this.Follow(level.CurrentState, ApplyState);
        // The level may be closed before the screen that shows the level's state is.
        level.OnLevelDisposed += Hide;
        this.AtEnd(() => level.OnLevelDisposed -= Hide);
    }
}
