namespace Farmstead.Cafe;

/// <summary>
/// One thing that a figure can be busy with, such as cooking. It is made once for each life, by a node of the figure's plan.
/// </summary>
public abstract class CharacterStateBase
{
    public Character Character { get; private set; } = null!;

    /// <summary>The node of the figure's plan that made this state; it names what the figure may do next.</summary>
    public CharacterStateLinkBase Link { get; private set; } = null!;

    public CharacterStateController Controller { get; private set; } = null!;

    /// <summary>
    /// Whether the figure may enter this state now. The first state that says yes is entered, and may keep what it has found.
    /// </summary>
    public abstract bool CanEntry { get; }

    /// <summary>The figure may go on to one of the next states.</summary>
    public virtual bool CanExit { get; set; }

    public void Create(Character character, CharacterStateLinkBase link, CharacterStateController controller)
    {
        (Character, Link, Controller) = (character, link, controller);
        CreateImpl();
    }

    /// <summary>Called each time just before a figure, such as a guest, begins this state of its behaviour.</summary>
    public virtual void Initialize() { }

    public virtual void StateEntry() => CanExit = false;

    /// <summary>
    /// Called in each frame in which a figure is in this state, such as cooking, from the one after its beginning on.
    /// </summary>
    public virtual void UpdateState(float deltaTime) { }

    public virtual void StateExit() { }

    /// <summary>
    /// Called just after each exit of the state, and also when the figure leaves the level in the middle of it.
    /// </summary>
    public virtual void Dispose() { }

    /// <summary>
    /// Called once for each state of a figure, such as cooking: finds the parts of the figure that the state works with.
    /// </summary>
    protected virtual void CreateImpl() { }
}

/// <summary>A node of a figure's plan: which state it is, and which may follow.</summary>
public abstract class CharacterStateLinkBase : ConfigAsset
{
    /// <summary>What the figure may do next: nodes of its plan, tried in this order when the present state may end.</summary>
    [Authored] public List<CharacterStateLinkBase> NextLinks { get; private set; } = [];

    /// <summary>
    /// States of the figure that are tried after the usual next ones, also when the present one may not end yet.
    /// </summary>
    [Authored] public List<CharacterStateLinkBase> NextAnyTimeLinks { get; private set; } = [];

    /// <summary>Makes, each time that it is read, a new state for a figure, which says what the figure does.</summary>
    public abstract CharacterStateBase Implementation { get; }
}

/// <summary>A state in the plan of a figure's behaviour that needs no settings: its class says everything.</summary>
public abstract class CharacterStateLink<TState> : CharacterStateLinkBase where TState : CharacterStateBase, new()
{
    public override CharacterStateBase Implementation => new TState();
}

/// <summary>A state of a guest, who wants to buy something.</summary>
public abstract class CustomerStateBase : CharacterStateBase
{
    protected CustomerImpl? Customer { get; private set; }

    protected override void CreateImpl() => Customer = Character.Impl as CustomerImpl;
}

/// <summary>A state in the behaviour of one of the staff, such as a walk to the counter.</summary>
public abstract class EmployeeStateBase : CharacterStateBase
{
    protected EmployeeImpl? Employee { get; private set; }

    protected override void CreateImpl() => Employee = Character.Impl as EmployeeImpl;
}
