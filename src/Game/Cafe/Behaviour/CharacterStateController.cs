namespace Farmstead.Cafe;

/// <summary>Lets a figure do one thing after the other, by a plan of linked states.</summary>
public sealed class CharacterStateController : CharacterController
{
    /// <summary>The state in which each figure's life begins.</summary>
    [Authored] private CharacterStateLinkBase? _startLink;

    private readonly Dictionary<CharacterStateLinkBase, CharacterStateBase> _states = [];
    private CharacterStateLinkBase? _ownStartLink;

    /// <summary>Where a life begins. One that is set before that counts until the figure has left.</summary>
    public CharacterStateLinkBase? StartLink
    {
        get => _startLink;
        set => _startLink = value;
    }

    public CharacterStateBase? CurrentState { get; private set; }

    public void Refresh(float deltaTime)
    {
        if (!TryChangeState()) CurrentState?.UpdateState(deltaTime);
    }

    /// <summary>Goes on to the first of the next states that may be entered now, if there is one.</summary>
    public bool TryChangeState() => CurrentState is { } state
        && ((state.CanExit && TryEnterOneOf(state.Link.NextLinks)) || TryEnterOneOf(state.Link.NextAnyTimeLinks));

    public void ChangeState(CharacterStateLinkBase link)
    {
        CurrentState?.StateExit();
        CurrentState?.Dispose();
        CurrentState = _states[link];
        CurrentState.Initialize();
        // The entry may lead on to another state, or take the figure out of the level: nothing may follow it here.
        CurrentState.StateEntry();
    }

    protected override void CreateImpl() => _ownStartLink = _startLink;

    protected override void InitialCreateImpl() => _startLink = _ownStartLink;

    protected override void InitializeImpl()
    {
        _states.Clear();
        if (_startLink is null) return;
        AddState(_startLink);
        ChangeState(_startLink);
    }

    protected override void DisposeImpl()
    {
        var last = CurrentState;
        CurrentState = null;
        last?.Dispose();
    }

    private void AddState(CharacterStateLinkBase link)
    {
        if (_states.ContainsKey(link)) return;
        var state = link.Implementation;
        state.Create(Character, link, this);
        _states.Add(link, state);
        foreach (var next in link.NextLinks) AddState(next);
        foreach (var next in link.NextAnyTimeLinks) AddState(next);
    }

    private bool TryEnterOneOf(List<CharacterStateLinkBase> links)
    {
        for (var i = 0; i < links.Count; i++)
        {
            if (!_states[links[i]].CanEntry) continue;
            ChangeState(links[i]);
            return true;
        }
        return false;
    }
}
