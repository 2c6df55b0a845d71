using Farmstead.Core;

namespace Farmstead.States;

/// <summary>
/// A state of a state machine. It lives as long as the machine and may become the current one many times; when it has done its
/// part it says so by <see cref="CompleteState"/>.
/// </summary>
public abstract class State(StateData stateData)
{
    public StateData StateData { get; } = stateData;

    public StatesController Controller { get; private set; } = null!;

    /// <summary>Whether the state has done its part, so that the state machine may go on to the next one.</summary>
    public ChangeableValue<bool> CanExit { get; } = new();

    public bool IsCurrent { get; private set; }

    /// <summary>Whether the state machine may enter this state now.</summary>
    public abstract bool CanEntry { get; }

    public void CompleteState()
    {
        CompleteStateImpl();
        CanExit.Value = true;
    }

    internal void Create(StatesController controller)
    {
        Controller = controller;
        CreateImpl();
    }

    internal void Initialize()
    {
        IsCurrent = true;
        CanExit.Value = false;
        InitializeImpl();
    }

    internal void UpdateState(float deltaTime) => UpdateStateImpl(deltaTime);

    internal void Dispose()
    {
        DisposeImpl();
        IsCurrent = false;
    }

    /// <summary>Called when the state machine is made.</summary>
    protected virtual void CreateImpl() { }

    /// <summary>Called when the machine enters this state.</summary>
    protected virtual void InitializeImpl() { }

    protected virtual void UpdateStateImpl(float deltaTime) { }

    protected virtual void CompleteStateImpl() { }

    /// <summary>Called when the machine leaves this state.</summary>
    protected virtual void DisposeImpl() { }
}

internal sealed class EntryState(EntryStateData data) : State(data)
{
    public override bool CanEntry => true;

    protected override void InitializeImpl() => CanExit.Value = true;
}

internal sealed class AnyTimeEntryState(AnyTimeEntryStateData data) : State(data)
{
    public override bool CanEntry => false;

    // Only a state machine that begins with this state ever enters it, so it is complete from the start.
    protected override void InitializeImpl() => CompleteState();
}
