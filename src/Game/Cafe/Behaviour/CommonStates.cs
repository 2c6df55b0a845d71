namespace Farmstead.Cafe;

/// <summary>Passes on to the next state as soon as any may be entered.</summary>
public abstract class PassingStateBase : CharacterStateBase
{
    public override bool CanEntry => true;

    public override void StateEntry()
    {
        base.StateEntry();
        CanExit = true;
    }
}

/// <summary>Where the behaviour begins.</summary>
public sealed class CharacterStartStateLink : CharacterStateLink<CharacterStartState>;

public sealed class CharacterStartState : PassingStateBase;

/// <summary>Waits until something can follow.</summary>
public sealed class CharacterAwaitStateLink : CharacterStateLink<CharacterAwaitState>;

public class CharacterAwaitState : PassingStateBase;

/// <summary>Leaves the level for good.</summary>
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
