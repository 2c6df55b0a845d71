using System.Diagnostics.CodeAnalysis;

namespace Farmstead.States;

// The states and how to find them.
public partial class StatesController
{
    private readonly List<State> _states = [];
    private readonly Dictionary<string, State> _statesById = [];

    /// <summary>In the order of the container.</summary>
    public IReadOnlyList<State> AllStates => _states;

    public void SetStateFromData(StateData stateData) => SetState(GetStateByData(stateData));

    public void SetStateFromId(string stateId) => SetState(GetStateById(stateId));

    /// <summary>Goes to the first state of a class.</summary>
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

    /// <summary>The state of an asset, if it is of that class.</summary>
    public T? GetStateByDataT<T>(StateData stateData) where T : State => GetStateByData(stateData) as T;

    private void Add(State state)
    {
        _statesById.Add(state.StateData.StateId, state);
        _states.Add(state);
    }
}
