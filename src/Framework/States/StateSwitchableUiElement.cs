using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.States;

/// <summary>A part of the interface that is there in some states of its feature only.</summary>
public abstract class StateSwitchableUiElement<TState> : Component where TState : struct, Enum
{
    private const float FarAway = 100000;

    [Authored] private List<TState> _activeStates = [];

    private bool _isInitialized = true;

    public bool IsActive { get; private set; }

    public virtual void ApplyNewState(TState state)
    {
        IsActive = _activeStates.Contains(state);
        if (_isInitialized) SwitchActivity(IsActive);
    }

    /// <summary>
    /// Lets an element that begins hidden live for a frame where nobody sees it, so that it stands finished when it is needed.
    /// </summary>
    public virtual void CreateInitialize()
    {
        _isInitialized = false;
        Transform.Position += new Vector3(FarAway, 0, 0);
        SwitchActivity(true);
        DelayManager.Instance.ExecuteInOneFrame(() =>
        {
            _isInitialized = true;
            if (!this.Exists()) return;
            SwitchActivity(IsActive);
            Transform.Position -= new Vector3(FarAway, 0, 0);
        });
    }

    protected virtual void SwitchActivity(bool isActive) => Object.Active = isActive;
}

/// <summary>Shows and hides all parts of the interface below its object that are there in some states only.</summary>
public abstract class StateSwitchableController<TElement, TState> : Component, IScreenComponent
    where TElement : StateSwitchableUiElement<TState>
    where TState : struct, Enum
{
    private readonly List<TElement> _switchableUiElements = [];
    private bool _isStatesInitialized;

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public virtual void Create() => Object.GetBelow(_switchableUiElements, includeInactive: true);

    public abstract void Show();

    public void Hide() => this.StopFollowing();

    protected void ApplyState(TState state)
    {
        foreach (var element in _switchableUiElements) element.ApplyNewState(state);
        if (_isStatesInitialized) return;
        _isStatesInitialized = true;
        foreach (var element in _switchableUiElements)
            if (!element.IsActive) element.CreateInitialize();
    }
}

public sealed class GameStateSwitchableUiElement : StateSwitchableUiElement<GameState>;

/// <summary>Shows and hides elements of the interface by what the player is busy with.</summary>
public sealed class GameStateSwitchableController : StateSwitchableController<GameStateSwitchableUiElement, GameState>
{
    public override void Show()
    {
        var states = GameStateManager.Instance;
        states.OnGameStateChanged += ApplyState;
        this.AtEnd(() => states.OnGameStateChanged -= ApplyState);
        ApplyState(states.GameState);
    }
}
