using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.States;

/// <summary>The main states of the game, by what the player is busy with: a menu, a level, the shop.</summary>
public enum GameState
{
    None = 0,
    Menu = 1,
    Game = 2,
    Shop = 3,
    Loading = 4,
    LevelsScreen = 5,
    Finish = 6,
    Guns = 7,
    Revive = 8,
    Shop1 = 9,
    Shop2 = 10,
    Shop3 = 11,
    Shop4 = 12,
    Shop5 = 13,
    MetaBuilding = 14,
}

/// <summary>Holds the game's state and announces a change in three steps: before, after, and for conditions.</summary>
public class GameStateManager : SingletonComponentResource<GameStateManager>, IConditionController
{
    private readonly Dictionary<GameState, List<GameStateSwitchInfo>> _registeredStates = [];
    private GameState _gameState;

    public event Action<GameState>? OnPreGameStateChanged;

    public event Action<GameState>? OnGameStateChanged;

    public event Action? OnConditionRefresh;

    public GameState PrevState { get; private set; }

    public GameState GameState
    {
        get => _gameState;
        set
        {
            if (value == _gameState) return;
            PrevState = _gameState;
            _gameState = value;
            Listeners.Tell(OnPreGameStateChanged, value, this);
            ApplyNewState(value);
            Listeners.Tell(OnGameStateChanged, _gameState, this);
            PostApplyNewState();
            Listeners.Tell(OnConditionRefresh, this);
        }
    }

    /// <summary>The game state manager as the class that is asked for; nothing when it is of another one.</summary>
    public static T? SpecificInstance<T>() where T : GameStateManager => Instance as T;

    /// <summary>Calls back when the game goes from one state to another: before and after the change's listeners.</summary>
    public void RegisterState(GameState state, GameState prevState, Action? callback, Action? postCallback = null) =>
        _registeredStates.ExtractValue(state).Add(new GameStateSwitchInfo(prevState, callback, postCallback));

    public void RegisterState(GameState state, IReadOnlyList<GameState> prevStates, Action? callback, Action? postCallback = null)
    {
        foreach (var prevState in prevStates) RegisterState(state, prevState, callback, postCallback);
    }

    /// <summary>
    /// Puts the game's new state into effect, after the change was announced and before its listeners are called.
    /// </summary>
    protected virtual void ApplyNewState(GameState state) => FindSwitch(state)?.Callback?.Invoke();

    /// <summary>Called after the listeners of the game's new state, before conditions are checked again.</summary>
    protected virtual void PostApplyNewState() => FindSwitch(_gameState)?.PostCallback?.Invoke();

    private GameStateSwitchInfo? FindSwitch(GameState state) =>
        _registeredStates.GetValueOrDefault(state)?.Find(info => info.PrevState == PrevState);

    private sealed record GameStateSwitchInfo(GameState PrevState, Action? Callback, Action? PostCallback);
}
