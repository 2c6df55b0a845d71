using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.States;

/// <summary>
/// A part of the scene that belongs to one main state of the game, such as the shop: it is shown with the state and brings its
/// look along.
/// </summary>
public abstract class GameStateEntity<T> : SingletonComponent<T> where T : GameStateEntity<T>, new()
{
    /// <summary>An object of the scene that is there only while the game is in a certain state.</summary>
    [Authored] private SceneObject? _stateObject;

    [Authored] private GameState _gameState;

    [Authored] public GameStateEntityInfo GameStateEntityInfo { get; private set; } = new();

    public bool IsActive { get; private set; }

    public override void Initialize()
    {
        var states = GameStateManager.Instance;
        states.OnPreGameStateChanged += OnPreGameStateChanged;
        states.OnGameStateChanged += OnGameStateChanged;
        this.AtEnd(() =>
        {
            states.OnPreGameStateChanged -= OnPreGameStateChanged;
            states.OnGameStateChanged -= OnGameStateChanged;
        });
        SwitchActivity(states.GameState == _gameState, isInitialize: true);
    }

    public virtual void Show()
    {
        SwitchActivity(true);
        GameStateEntityInfo.Apply();
    }

    public virtual void Hide()
    {
        SwitchActivity(false);
        GameStateEntityInfo.Revert();
    }

    public void TryShow()
    {
        if (!IsActive) Show();
    }

    public void TryHide()
    {
        if (IsActive) Hide();
    }

    /// <summary>Shows or hides the object of this game state, and leaves the look of the scene alone.</summary>
    /// <param name="isInitialize">Nothing was shown or hidden before.</param>
    public virtual void SwitchActivity(bool isActive, bool isInitialize = false)
    {
        IsActive = isActive;
        if (_stateObject.Exists()) _stateObject.Active = isActive;
    }

    private void OnPreGameStateChanged(GameState state)
    {
        if (state != _gameState) TryHide();
    }

    private void OnGameStateChanged(GameState state)
    {
        if (state == _gameState) TryShow();
    }
}
