namespace Farmstead.Cafe;

/// <summary>
/// One thing that a figure can be busy with, such as cooking. It is made once for each life, by a node of the figure's plan.
/// </summary>
public abstract class CharacterStateBase
{
    public Character Character { get; private set; } = null!;

    /// <summary>The node that made this state; it names what may follow.</summary>
    public CharacterStateLinkBase Link { get; private set; } = null!;

    public CharacterStateController Controller { get; private set; } = null!;

    /// <summary>
    /// Whether the state may begin now. The first one that says yes is entered, and may keep what it has found.
    /// </summary>
    public abstract bool CanEntry { get; }

    /// <summary>Whether one of the next states may follow.</summary>
    public virtual bool CanExit { get; set; }

    public void Create(Character character, CharacterStateLinkBase link, CharacterStateController controller)
    {
        (Character, Link, Controller) = (character, link, controller);
        CreateImpl();
    }

    /// <summary>Called each time just before the entry.</summary>
    public virtual void Initialize() { }

    public virtual void StateEntry() => CanExit = false;

    /// <summary>Called in each frame from the one after the entry on.</summary>
    public virtual void UpdateState(float deltaTime) { }

    public virtual void StateExit() { }

    /// <summary>Called just after each exit, and also when the figure leaves the level in the middle of the state.</summary>
    public virtual void Dispose() { }

    /// <summary>Called once: finds the parts of the figure that the state works with.</summary>
    protected virtual void CreateImpl() { }
}

/// <summary>A node of a figure's plan: which state it is, and which may follow.</summary>
public abstract class CharacterStateLinkBase : ConfigAsset
{
    /// <summary>Tried in this order when the present state may end.</summary>
    [Authored] public List<CharacterStateLinkBase> NextLinks { get; private set; } = [];

    /// <summary>States that are tried after the next ones, also when the present state may not end yet.</summary>
    [Authored] public List<CharacterStateLinkBase> NextAnyTimeLinks { get; private set; } = [];

    /// <summary>Makes a new state each time.</summary>
    public abstract CharacterStateBase Implementation { get; }
}

/// <summary>A node without settings: its class says everything.</summary>
public abstract class CharacterStateLink<TState> : CharacterStateLinkBase where TState : CharacterStateBase, new()
{
    public override CharacterStateBase Implementation => new TState();
}

/// <summary>A state of a guest.</summary>
public abstract class CustomerStateBase : CharacterStateBase
{
    protected CustomerImpl? Customer { get; private set; }

    protected override void CreateImpl() => Customer = Character.Impl as CustomerImpl;
}

/// <summary>A state of one of the staff.</summary>
public abstract class EmployeeStateBase : CharacterStateBase
{
    protected EmployeeImpl? Employee { get; private set; }

    protected override void CreateImpl() => Employee = Character.Impl as EmployeeImpl;
}
