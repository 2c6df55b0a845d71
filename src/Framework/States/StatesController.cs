using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;

namespace Farmstead.States;

/// <summary>
/// Runs a state machine that content files describe: from the current state it goes on to whichever of the next ones can be
/// entered.
/// </summary>
public class StatesController : IFollower
{
    private readonly List<State> _states = [];
    private readonly Dictionary<string, State> _statesById = [];

    /// <summary>Ends together with the current state.</summary>
    private readonly FollowPhase _current = new();

    private State? _anyTimeEntryState;
    private State? _left;
    private int _entries;

    /// <summary>Lets the owner set each state up, before any of the states knows the machine.</summary>
    public event Action<State>? OnStateCreateEvent;

    /// <summary>Raised before the new state begins.</summary>
    public event Action<State>? OnStateChanged;

    /// <summary>Raised after <see cref="OnStateChanged"/>, for listeners that do not ask which state it is.</summary>
    public event Action? OnStateChangedVoid;

    public StateContainer Container { get; private set; } = null!;

    /// <summary>The state before the current one.</summary>
    public State? PrevState { get; private set; }

    public ChangeableValueObject<State> CurrentState { get; } = new();

    /// <summary>Tells the machines of one owner apart in the log.</summary>
    public int DebugIndex { get; set; }

    /// <summary>All states, in the order in which the content files list them.</summary>
    public IReadOnlyList<State> AllStates => _states;

    public void Create(StateContainer container)
    {
        Container = container;
        foreach (var data in container.States)
        {
            var state = data.CreateState();
            OnStateCreateEvent?.Invoke(state);
            Add(state);
        }
        _anyTimeEntryState ??= GetState<AnyTimeEntryState>();
        foreach (var state in _states) state.Create(this);
    }

    /// <summary>Starts with the state that the owner has set, else with the first one.</summary>
    public void Initialize()
    {
        CurrentState.OnOldValueRemovedEvent += Leave;
        this.Hear(CurrentState, Enter);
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
        CurrentState.OnOldValueRemovedEvent -= Leave;
        this.StopFollowing();
        Leave(CurrentState.Value);
        DisposeImpl();
        SetState(null);
    }

    /// <summary>Enters a state, also where no transition leads there; none stops the machine.</summary>
    public void SetState(State? state)
    {
        if (_left is not null)
            throw new InvalidOperationException(
                $"{_left.StateData.Name} is being left for another state: it cannot choose one now.");
        if (Container.IsDebug)
            Log.Info($"Change =={DebugIndex}== {CurrentState.Value?.GetType().Name} => {state?.GetType().Name}");
        CurrentState.Value = state;
    }

    /// <summary>Goes on if the current state is done, or if one of its ways out is open at any time.</summary>
    public bool TryChangeState() =>
        CurrentState.Value is { } state
        && ((state.CanExit.Value && TryTake(state.StateData.DefaultTransitions))
            || TryTake(state.StateData.AnytimeExitTransitions));

    /// <summary>Does the same as <see cref="TryChangeState"/>, for events that want no answer.</summary>
    public void TryChangeStateVoid() => TryChangeState();

    public void SetStateFromData(StateData stateData) => SetState(GetStateByData(stateData));

    public void SetStateFromId(string stateId) => SetState(GetStateById(stateId));

    /// <summary>Takes the machine to its first state of a class.</summary>
    public void SetState<T>() where T : State =>
        SetState(GetState<T>() ?? throw new InvalidOperationException($"{Container.Name} has no {typeof(T).Name}."));

    public State GetStateById(string id) =>
        _statesById.GetValueOrDefault(id) ?? throw new ArgumentException($"{Container.Name} has no state \"{id}\".", nameof(id));

    public State GetStateByData(StateData stateData) => GetStateById(stateData.StateId);

    public T? GetState<T>() where T : State => _states.OfType<T>().FirstOrDefault();

    public bool TryGetState<T>([NotNullWhen(true)] out T? state) where T : State
    {
        state = GetState<T>();
        return state is not null;
    }

    /// <summary>The state that belongs to an asset, if it is of the wanted class.</summary>
    public T? GetStateByDataT<T>(StateData stateData) where T : State => GetStateByData(stateData) as T;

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
        if (state is { IsCurrent: true })
        {
            _current.StopFollowing();
            LogStep("Dispose", state);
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
        PrevState = state;
    }

    private void Enter(State? state)
    {
        var entry = ++_entries;
        if (state is null) return;
        OnStateChanged?.Invoke(state);
        OnStateChangedVoid?.Invoke();
        // A listener to the machine's new state may have led on to another one already, and so may the state itself below;
        // perhaps even back to it.
        if (entry != _entries || CurrentState.Value != state) return;
        LogStep("Initialize", state);
        state.Initialize();
        if (entry != _entries || CurrentState.Value != state) return;
        _current.Hear(state.CanExit, TryChangeStateVoid);
        TryChangeState();
    }

    private void LogStep(string step, State state)
    {
        if (Container.IsDebug) Log.Info($"{step} =={DebugIndex}== {state.GetType().Name}");
    }

    private void Add(State state)
    {
        _statesById.Add(state.StateData.StateId, state);
        _states.Add(state);
    }
}
