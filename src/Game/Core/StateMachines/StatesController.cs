namespace Farmstead.Core;

/// <summary>
/// Runs a machine of states that content files describe: from the current state it goes on to whichever of the next ones can be
/// entered.
/// </summary>
public class StatesController
{
    private readonly List<State> _states = [];
    private StateContainer _container = null!;
    private State? _anyTimeEntryState;
    private State? _left;

    /// <summary>Lets the owner set each state up, before any of them knows the machine.</summary>
    public event Action<State>? OnStateCreateEvent;

    /// <summary>Raised before the new state begins.</summary>
    public event Action<State>? OnStateChanged;

    /// <summary>The one before the current state.</summary>
    public State? PrevState { get; private set; }

    public ChangeableValueObject<State> CurrentState { get; } = new();

    /// <summary>In the order of the container.</summary>
    public IReadOnlyList<State> AllStates => _states;

    public void Create(StateContainer container)
    {
        _container = container;
        foreach (var data in container.States)
        {
            var state = data.CreateState();
            OnStateCreateEvent?.Invoke(state);
            _states.Add(state);
        }
        _anyTimeEntryState = GetState<AnyTimeEntryState>();
        foreach (var state in _states) state.Create(this);
    }

    /// <summary>Begins with the state that the owner has set, else with the first one.</summary>
    public void Initialize()
    {
        CurrentState.OnOldValueRemovedEvent += Leave;
        CurrentState.OnValueChangedEvent += Enter;
        InitializeImpl();
        if (CurrentState.Value is { } state) Enter(state);
        else SetState(_states[0]);
    }

    public void Update(float deltaTime)
    {
        CurrentState.Value?.UpdateState(deltaTime);
        foreach (var other in _states)
            if (other.StateData.IsAnyTimeUpdate && !other.IsCurrent) other.UpdateState(deltaTime);
        if (_anyTimeEntryState is { } anyTime)
        {
            TryTake(anyTime.StateData.DefaultTransitions);
            TryTake(anyTime.StateData.AnytimeExitTransitions);
        }
        if (CurrentState.Value is { } state) TryTake(state.StateData.AnytimeExitTransitions);
        TryChangeState();
    }

    public void Dispose()
    {
        SetState(null);
        CurrentState.OnOldValueRemovedEvent -= Leave;
        CurrentState.OnValueChangedEvent -= Enter;
        DisposeImpl();
    }

    /// <summary>Goes to a state whatever the ways are; none stops the machine.</summary>
    public void SetState(State? state)
    {
        if (_left is not null)
            throw new InvalidOperationException($"{_left.StateData.Name} is being left for another state: it cannot choose one now.");
        if (_container.IsDebug) Log.Info($"Change {CurrentState.Value?.StateData.Name} => {state?.StateData.Name}");
        CurrentState.Value = state;
    }

    /// <summary>Goes on if the current state is done, or if one of its ways is open at any time.</summary>
    public bool TryChangeState() =>
        CurrentState.Value is { } state
        && ((state.CanExit.Value && TryTake(state.StateData.DefaultTransitions)) || TryTake(state.StateData.AnytimeExitTransitions));

    public T? GetState<T>() where T : State => _states.OfType<T>().FirstOrDefault();

    /// <summary>The state of an asset, if it is of that class.</summary>
    public T? GetStateByDataT<T>(StateData data) where T : State => _states.Find(state => state.StateData == data) as T;

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }

    private bool TryTake(IReadOnlyList<StateData> transitions)
    {
        foreach (var next in transitions)
        {
            if (GetStateByDataT<State>(next) is not { CanEntry: true } state) continue;
            SetState(state);
            return true;
        }
        return false;
    }

    private void Leave(State? state)
    {
        PrevState = state;
        if (state is null) return;
        state.CanExit.OnValueChangedEvent -= OnCanExitChanged;
        _left = state;
        try
        {
            state.Dispose();
        }
        finally
        {
            _left = null;
        }
    }

    private void Enter(State? state)
    {
        if (state is null) return;
        OnStateChanged?.Invoke(state);
        state.Initialize();
        // It may have gone on already.
        if (CurrentState.Value != state) return;
        state.CanExit.OnValueChangedEvent += OnCanExitChanged;
        TryChangeState();
    }

    private void OnCanExitChanged(bool canExit) => TryChangeState();
}
