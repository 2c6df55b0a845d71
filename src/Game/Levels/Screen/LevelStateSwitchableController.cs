using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Levels;

public sealed class LevelStateSwitchableUiElement : StateSwitchableUiElement<CommonLevelState>;

/// <summary>Switches objects by how far the current level is.</summary>
public sealed class LevelStateSwitchableController : StateSwitchableController<LevelStateSwitchableUiElement, CommonLevelState>
{
    public override void Show()
    {
        if (LevelsManager.Instance.Provider.CurrentLevel is not { } level) return;
        this.Follow(level.CurrentState, ApplyState);
        // The level may go before the screen that shows its state does.
        level.OnLevelDisposed += Hide;
        this.AtEnd(() => level.OnLevelDisposed -= Hide);
    }
}
