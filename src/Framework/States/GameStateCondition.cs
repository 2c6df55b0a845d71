using Farmstead.Core;

namespace Farmstead.States;

/// <summary>A condition that holds in any of these states of the game.</summary>
public sealed class GameStateCondition : OneCommonConditionBase
{
    [Authored] private List<GameState> _states = [];

    public override IConditionController ConditionController => GameStateManager.Instance;

    protected override bool IsSuccessImpl => _states.Contains(GameStateManager.Instance.GameState);
}
