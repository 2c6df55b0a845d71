namespace Farmstead.States;

/// <summary>All states of a state machine. The first one is where the machine begins.</summary>
public sealed class StateContainer : ConfigAsset, ISelfChecking
{
    [Authored(Needed = true)] private List<StateData> _states = [];

    /// <summary>
    /// The class that every state of the machine must have if it does something; left out, any class will do.
    /// </summary>
    [Authored] public Type MainStateType { get; private set; } = typeof(State);

    /// <summary>Writes every change of a state machine's state into the log.</summary>
    [Authored] public bool IsDebug { get; private set; }

    public IReadOnlyList<StateData> States => _states;

    /// <summary>The place of a state in its state machine; -1 when it is not among the machine's states.</summary>
    public int StateIndex(StateData stateData) => _states.IndexOf(stateData);

    /// <summary>Finds states to which no other leads, for machines that only go on by themselves.</summary>
    public IEnumerable<string> FindUnreached() => _states.Skip(1)
        .Except(_states.SelectMany(static state => state.DefaultTransitions.Concat(state.AnytimeExitTransitions)))
        .Select(static state => $"No state leads to {state.StateName}: what happens there never would.");

    public IEnumerable<string> FindMistakes()
    {
        if (_states.Count == 0) yield return "A machine needs a state to begin with.";
        foreach (var id in _states.CountBy(state => state.StateId))
            if (id.Value > 1) yield return $"{id.Value} states are called \"{id.Key}\".";
        foreach (var state in _states)
        {
            if (state is not (EntryStateData or AnyTimeEntryStateData) && !MainStateType.IsInstanceOfType(state.CreateState()))
                yield return $"{state.StateName} is no {MainStateType.Name}.";
            foreach (var next in state.DefaultTransitions.Concat(state.AnytimeExitTransitions))
                if (StateIndex(next) < 0)
                    yield return $"{state.StateName} leads to {next.StateName}, which is not among the states.";
        }
    }
}

/// <summary>One state of a state machine, and the ways that lead out of it.</summary>
/// <param name="defaultName">The state's name when its file gives none; left out, that of the asset.</param>
public abstract class StateData(string defaultName = "") : ConfigAsset
{
    /// <summary>
    /// The state's name within its state machine, under which it is also saved; left out, the name of its asset.
    /// </summary>
    [Authored] private string _stateId = "";

    /// <summary>The state's name for developers who work on the state machine.</summary>
    [Authored] private string _stateName = defaultName;

    /// <summary>The states that may follow when this one is done. The first of them that can be entered does.</summary>
    [Authored] private List<StateData> _defaultTransitions = [];

    /// <summary>The next states that may begin as soon as they can be entered, whether this state is done or not.</summary>
    [Authored] private List<StateData> _anytimeExitTransitions = [];

    /// <summary>Whether this state goes on working while another state is the current one.</summary>
    [Authored] public bool IsAnyTimeUpdate { get; private set; }

    public string StateId => _stateId.Length > 0 ? _stateId : Name;

    public string StateName => _stateName.Length > 0 ? _stateName : Name;

    public IReadOnlyList<StateData> DefaultTransitions => _defaultTransitions;

    public IReadOnlyList<StateData> AnytimeExitTransitions => _anytimeExitTransitions;

    /// <summary>
    /// Makes the running state that these settings describe; each owner of a state machine gets one of its own.
    /// </summary>
    public abstract State CreateState();
}

/// <summary>The first state of a state machine, which leads on to another at once: for a beginning with several ways.</summary>
public sealed class EntryStateData() : StateData(DefaultName)
{
    public const string DefaultName = "Entry";

    public override State CreateState() => new EntryState(this);
}

/// <summary>A state of the state machine that is never entered itself; its ways out can be taken from every state.</summary>
public sealed class AnyTimeEntryStateData() : StateData(DefaultName)
{
    public const string DefaultName = "Any Time";

    public override State CreateState() => new AnyTimeEntryState(this);
}
