using Farmstead.Cafe;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>A plan of states that a test writes, for a figure without a level.</summary>
[Collection(RunningGame.Name)]
public sealed class StateMachineTests : IDisposable
{
    private readonly TestContent _content = new TestContent().With("Figure", """{ "with": [ "Character" ] }""");
    private readonly List<string> _diary = [];
    private readonly Character _figure;

    public StateMachineTests()
    {
        _content.Game.Step();
        _figure = Content.Load<SceneObject>("Figure")!.Instantiate().Get<Character>()!;
    }

    public void Dispose() => _content.Dispose();

    [Fact]
    public void StatesFollowEachOtherByTheirLinks()
    {
        var start = new Link(_diary, "start") { CanExit = true };
        var closed = new Link(_diary, "closed") { CanEntry = false };
        var work = new Link(_diary, "work");
        var rest = new Link(_diary, "rest") { CanExit = true };
        var alarm = new Link(_diary, "alarm") { CanEntry = false };
        start.NextLinks.AddRange([closed, work, rest]);
        work.NextLinks.Add(rest);
        work.NextAnyTimeLinks.Add(alarm);
        alarm.NextLinks.Add(start);
        Live(start);

        // The first state that can be entered begins; it is busy from the next refresh on, and stays until it may end.
        Refresh(3);
        Assert.Equal(["start", "work", "work goes on", "work goes on"], Take());

        // A state that nothing can follow goes on as well.
        rest.CanEntry = false;
        work.State!.CanExit = true;
        Refresh(1);
        Assert.Equal(["work goes on"], Take());

        // An alarm does not wait until the work may end.
        work.State.CanExit = false;
        alarm.CanEntry = true;
        Refresh(1);
        Assert.Equal(["work ends", "alarm"], Take());
        Assert.Equal(1, rest.States);
    }

    [Fact]
    public void AFigureMayLeaveTheLevelInTheMiddleOfAChange()
    {
        var start = new Link(_diary, "start") { CanExit = true };
        var last = new Link(_diary, "last") { CanExit = true, OnEntry = _figure.Kill };
        start.NextLinks.Add(last);
        last.NextLinks.Add(start);
        _figure.OnKilled += figure => figure.Dispose();
        Live(start);
        Refresh(2);
        Assert.Equal(["start", "last"], Take());

        // The next life begins anew, and ends nothing of the last one.
        Live(start);
        Assert.Equal(["start"], Take());
        Assert.Equal(2, start.States);
    }

    private void Live(CharacterStateLinkBase start)
    {
        _figure.TryCreate();
        _figure.StateController.StartLink = start;
        _figure.Initialize(null);
    }

    private void Refresh(int times)
    {
        for (var i = 0; i < times; i++) _figure.Refresh(0.1f);
    }

    private string[] Take()
    {
        var lines = _diary.ToArray();
        _diary.Clear();
        return lines;
    }

    private sealed class Link(List<string> diary, string name) : CharacterStateLinkBase
    {
        public bool CanEntry { get; set; } = true;

        public bool CanExit { get; init; }

        public Action? OnEntry { get; init; }

        public State? State { get; private set; }

        public int States { get; private set; }

        public override CharacterStateBase Implementation
        {
            get
            {
                States++;
                return State = new State(this, diary, name);
            }
        }
    }

    private sealed class State(Link link, List<string> diary, string name) : CharacterStateBase
    {
        public override bool CanEntry => link.CanEntry;

        public override void StateEntry()
        {
            diary.Add(name);
            CanExit = link.CanExit;
            link.OnEntry?.Invoke();
        }

        public override void UpdateState(float deltaTime) => diary.Add($"{name} goes on");

        public override void StateExit()
        {
            if (!link.CanExit) diary.Add($"{name} ends");
        }
    }
}
