namespace Farmstead.Engine;

/// <summary>Which animation plays when: states, and the changes between them that parameters bring about.</summary>
public sealed class AnimatorController : ConfigAsset, ILoaded, ISelfChecking
{
    /// <summary>The word for changes of an animator that lead on from any state.</summary>
    internal const string Any = "*";

    /// <summary>
    /// The inputs of an animator that code can set, with the value at the start: false or true, a number, or "trigger".
    /// </summary>
    [Authored(Signed = true)] private Dictionary<string, AnimatorInput> _parameters = [];

    /// <summary>The clip of each state of an animator, which starts in the first one.</summary>
    [Authored] private Dictionary<string, AnimationClip> _states = [];

    /// <summary>
    /// The changes between an animator's states, as rows of: from ("*" for any), to, conditions. All conditions must hold:
    /// "IsMoving", "!IsMoving", "Speed > 0.1", a trigger. A row without conditions follows at the end of the animation.
    /// </summary>
    [Authored] private List<string[]> _changes = [];

    /// <summary>The behaviours that hear when an animator enters or leaves a state. Each animator makes its own.</summary>
    [Authored] private Dictionary<string, List<AnimatorStateBehaviour>> _behaviours = [];

    private readonly List<string> _mistakes = [];

    public IReadOnlyList<AnimatorInput> Parameters { get; private set; } = [];

    /// <summary>The clips of all states of an animator.</summary>
    public IReadOnlyCollection<AnimationClip> Clips => _states.Values;

    internal AnimatorState[] States { get; private set; } = [];

    public void OnLoaded()
    {
        foreach (var (name, parameter) in _parameters) parameter.Name = name;
        Parameters = [.. _parameters.Values];
        States = [.. _states.Select(s => new AnimatorState(s.Key, s.Value, _behaviours.GetValueOrDefault(s.Key, [])))];
        foreach (var row in _changes)
        {
            if (Read(row) is not { } change) continue;
            foreach (var state in States)
                if (row[0] == Any || row[0] == state.Name) state.Changes.Add(change);
        }
    }

    internal int FindState(int id) => Array.FindIndex(States, state => state.Id == id);

    internal int FindParameter(int id)
    {
        for (var i = 0; i < Parameters.Count; i++)
            if (Parameters[i].Id == id) return i;
        return -1;
    }

    IEnumerable<string> ISelfChecking.FindMistakes() => _mistakes;

    private AnimatorChange? Read(string[] row)
    {
        var text = $"[{string.Join(", ", row)}]";
        if (row.Length < 2)
        {
            _mistakes.Add($"The change {text} needs a state to come from and one to go to.");
            return null;
        }
        if (row[0] != Any && !_states.ContainsKey(row[0]))
            _mistakes.Add($"The change {text} comes from a state that is missing.");
        var target = Array.FindIndex(States, state => state.Name == row[1]);
        if (target < 0) _mistakes.Add($"The change {text} leads to a state that is missing.");

        var conditions = new AnimatorCondition[row.Length - 2];
        for (var i = 0; i < conditions.Length; i++)
        {
            if (AnimatorCondition.TryRead(row[i + 2], Parameters, out conditions[i])) continue;
            _mistakes.Add($"The change {text} has a condition that cannot be read: \"{row[i + 2]}\".");
            return null;
        }
        return target < 0 ? null : new AnimatorChange(target, conditions);
    }
}
