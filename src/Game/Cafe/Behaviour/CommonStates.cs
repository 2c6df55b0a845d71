namespace Farmstead.Cafe;

/// <summary>A state in a figure's behaviour that passes on to the next one as soon as any may be entered.</summary>
public abstract class PassingStateBase : CharacterStateBase
{
    public override bool CanEntry => true;

    public override void StateEntry()
    {
        base.StateEntry();
        CanExit = true;
    }
}

/// <summary>The state in which the behaviour of a figure, such as a guest, begins.</summary>
public sealed class CharacterStartStateLink : CharacterStateLink<CharacterStartState>;

public sealed class CharacterStartState : PassingStateBase;

/// <summary>A state in which the figure waits until something can follow.</summary>
public sealed class CharacterAwaitStateLink : CharacterStateLink<CharacterAwaitState>;

public class CharacterAwaitState : PassingStateBase;

/// <summary>A state in which the figure leaves the level for good.</summary>
public sealed class DespawnCharacterStateLink : CharacterStateLink<DespawnCharacterState>;

public sealed class DespawnCharacterState : CharacterStateBase
{
    public override bool CanEntry => true;

    public override void StateEntry()
    {
        base.StateEntry();
        Character.Kill();
    }
}
