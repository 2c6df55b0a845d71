using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Competitions;

// What the figures in a race do while one looks at them. The content files say which state follows which.

/// <summary>A state of a figure in a race: something that the figure does.</summary>
public sealed class MemberStateData : StateData
{
    [Authored] private Type _state = null!;

    /// <summary>The animation that the figure plays as long as the state lasts.</summary>
    [Authored] public string Animation { get; private set; } = "";

    /// <summary>Seconds for which the figure rests.</summary>
    [Authored] public MinMaxFloat TimerDuration { get; private set; }

    /// <summary>Seconds until the figure rests: for so long it goes on with what it did before.</summary>
    [Authored] public MinMaxFloat TimerDelay { get; private set; }

    /// <summary>The share of the race's way that a boat goes in a second.</summary>
    [Authored] public float ActionSpeed { get; private set; }

    /// <summary>Seconds from the first stroke of the oars until the boat moves.</summary>
    [Authored] public MinMaxFloat ActionDelay { get; private set; }

    public override State CreateState() => (State)Activator.CreateInstance(_state, this)!;
}

public abstract class MemberState(MemberStateData data) : State(data)
{
    public override bool CanEntry => true;

    protected Road Road { get; private set; } = null!;

    protected MemberStateData Link => data;

    public void Setup(Road road) => Road = road;

    protected override void InitializeImpl() => Road.Play(data.Animation);
}

/// <summary>A state in which a member of the race stays where it is, and for longer when there is nothing else to do.</summary>
public sealed class IdleState(MemberStateData data) : MemberState(data)
{
    private float _left;
    private float _delay;

    protected override void InitializeImpl()
    {
        (_left, _delay) = (Link.TimerDuration.RandomValue, Link.TimerDelay.RandomValue);
        if (_delay <= 0) base.InitializeImpl();
    }

    protected override void UpdateStateImpl(float deltaTime)
    {
        if (_delay > 0 && (_delay -= deltaTime) <= 0) base.InitializeImpl();
        if ((_left -= deltaTime) <= 0) CompleteState();
    }
}

/// <summary>Moves the boat of a race's member on to where the member's catch has brought it by now.</summary>
public sealed class ActionState(MemberStateData data) : MemberState(data)
{
    private float _delay;

    public override bool CanEntry => !Road.HasArrived;

    protected override void InitializeImpl()
    {
        base.InitializeImpl();
        _delay = Link.ActionDelay.RandomValue;
    }

    protected override void UpdateStateImpl(float deltaTime)
    {
        if ((_delay -= deltaTime) > 0) return;
        Road.Move(Link.ActionSpeed * deltaTime);
        if (Road.HasArrived) CompleteState();
    }
}
