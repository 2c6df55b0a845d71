/*
 * Checks the state machine: which state it enters, when it leaves one, and what happens if a
 * change is asked for in the middle of another. Start builds the machine from a list of Place
 * objects, each of which creates a Stay that reports its beginning, updates and end. Tests open or
 * close places and call Update, then compare the trace. Trace empties the list when read, so every
 * comparison covers only what happened since the last.
 */
using Farmstead.States;

namespace Farmstead.Framework.Tests.States;

public sealed class StatesControllerTests
{
    private readonly StatesController _machine = new();
    /// <summary>
    /// A bare name comes from OnStateChanged, "+" from the beginning of a state, "-" from its end,
    /// and a number is the time given to an update.
    /// </summary>
    private readonly List<string> _trace = [];

    [Fact]
    public void ItGoesToTheFirstStateThatCanBeEnteredWhenOneIsDone()
    {
        var (closed, first, second) = (new Place("closed") { IsOpen = false }, new Place("first"), new Place("second"));
        var start = new EntryStateData { Name = "start" }.With("defaultTransitions", new List<StateData> { closed, first, second });
        // "start" passes on at once: "closed" refuses, "first" is taken, and "second" is not
        // reached. From "first" the only way leads to the closed place.
        first.With("defaultTransitions", new List<StateData> { closed });
        Start(start, closed, first, second);
        Assert.Equal("start, first, + first", Trace());
        Assert.Equal("start", _machine.PrevState!.StateData.Name);

        // There is no state to go to yet: the machine waits where it is and looks again.
        _machine.CurrentState.Value!.CompleteState();
        _machine.Update(1);
        Assert.Equal("1 first", Trace());
        closed.IsOpen = true;
        // The state gets its update first and is left afterwards, so "1 first" comes before "-
        // first".
        _machine.Update(1);
        Assert.Equal("1 first, - first, closed, + closed", Trace());

        // Setting the current state again changes nothing: the trace holds only the end that
        // Dispose brings.
        _machine.SetState(_machine.CurrentState.Value);
        _machine.Dispose();
        Assert.Equal(("- closed", null), (Trace(), _machine.CurrentState.Value));
    }

    [Fact]
    public void SomeWaysAreOpenAtAnyTime()
    {
        var (work, rest, alarm) = (new Place("work"), new Place("rest") { IsOpen = false }, new Place("alarm") { IsOpen = false });
        // The way to "rest" is tried at each update without "work" being complete. The second
        // setting keeps "work" updated even when it is no longer the current state.
        work.With("anytimeExitTransitions", new List<StateData> { rest }).With("isAnyTimeUpdate", true);
        // Leads to "alarm" from whatever state is current, without belonging to any of them.
        var always = new AnyTimeEntryStateData { Name = "always" }.With("defaultTransitions", new List<StateData> { alarm });
        Start(work, rest, always, alarm);
        _machine.Update(1);
        Assert.Equal("work, + work, 1 work", Trace());
        rest.IsOpen = true;
        _machine.Update(2);
        Assert.Equal("2 work, - work, rest, + rest", Trace());
        alarm.IsOpen = true;
        _machine.Update(3);
        _machine.Update(4);
        // "work" still gets its updates behind the current state. In the second update "alarm" is
        // open as before but is not entered again, as it is already current.
        Assert.Equal("3 rest, 3 work, - rest, alarm, + alarm, 4 alarm, 4 work", Trace());
    }

    [Fact]
    public void AStateThatIsDoneAtOnceIsLeftAtOnce()
    {
        var (done, next) = (new Place("done") { IsDoneAtOnce = true }, new Place("next"));
        done.With("defaultTransitions", new List<StateData> { next });
        Start(done, next);
        Assert.Equal("done, + done, - done, next, + next", Trace());
        // The state that was left no longer counts.
        _machine.AllStates[0].CanExit.Value = false;
        _machine.AllStates[0].CompleteState();
        Assert.Equal("", Trace());
    }

    [Fact]
    public void AStateMayComeBackWhileItIsStillBeginning()
    {
        var (work, rest) = (new Place("work"), new Place("rest") { IsDoneAtOnce = true });
        rest.With("defaultTransitions", new List<StateData> { work });
        // Asks for another state from within the beginning of "work". Begins is cleared first,
        // because "rest" is done at once and leads back: otherwise the two would call each other
        // without end.
        work.Begins = () =>
        {
            work.Begins = null;
            _machine.SetStateFromId("rest");
        };
        Start(work, rest);
        Assert.Equal("work, + work, - work, rest, + rest, - rest, work, + work", Trace());
        // The second beginning of "work" ran inside the first. When the outer call returns, it
        // must not leave the state marked as left.
        Assert.True(_machine.CurrentState.Value!.IsCurrent);
    }

    [Fact]
    public void WhoHearsOfAStateMayGoOnBeforeItBegins()
    {
        // Added before Start, which already enters the first state. The change made here comes
        // before "stop" has begun, so "stop" gets neither a "+" nor a "-".
        _machine.OnStateChangedVoid += () =>
        {
            if (_machine.CurrentState.Value!.StateData.StateId == "stop") _machine.SetStateFromId("next");
        };
        Start(new Place("stop"), new Place("next"));
        Assert.Equal("stop, next, + next", Trace());
        Assert.Throws<ArgumentException>(() => _machine.SetStateFromId("none"));
    }

    /// <summary>
    /// The machine begins with the first state given. Both handlers are attached before Create and
    /// Initialize, since a Stay needs its trace before it begins and Initialize already enters a
    /// state.
    /// </summary>
    private void Start(params List<StateData> states)
    {
        _machine.OnStateCreateEvent += state => (state as Stay)?.Trace = _trace;
        _machine.OnStateChanged += state => _trace.Add(state.StateData.Name);
        var container = new StateContainer().With("states", states);
        Assert.Empty(container.FindMistakes());
        _machine.Create(container);
        _machine.Initialize();
    }

    private string Trace()
    {
        var trace = string.Join(", ", _trace);
        _trace.Clear();
        return trace;
    }

    private sealed class Place : StateData
    {
        public Place(string name) => Name = name;

        public bool IsOpen { get; set; } = true;

        public bool IsDoneAtOnce { get; init; }

        public Action? Begins { get; set; }

        public override State CreateState() => new Stay(this);
    }

    private sealed class Stay(Place place) : State(place)
    {
        public List<string>? Trace { get; set; }

        /// <summary>
        /// Asked anew at each attempt, so a test can open a place while the machine runs.
        /// </summary>
        public override bool CanEntry => place.IsOpen;

        protected override void InitializeImpl()
        {
            Trace!.Add($"+ {place.Name}");
            place.Begins?.Invoke();
            // Completes the state while it is still beginning, the case in which the machine must
            // move on at once.
            if (place.IsDoneAtOnce) CompleteState();
        }

        protected override void UpdateStateImpl(float deltaTime) => Trace!.Add($"{deltaTime} {place.Name}");

        protected override void DisposeImpl() => Trace!.Add($"- {place.Name}");
    }
}
