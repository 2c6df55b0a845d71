using Farmstead.Core;

namespace Farmstead.Cafe;

/// <summary>
/// A part of a figure. Figures are used again and again: a part is created once, reset at every new life, and initialised and
/// disposed around each life in a level.
/// </summary>
public abstract class CharacterController : OwnedPart<Character>
{
    public Character Character => Owner;

    public void AwakeCreate(Character character) => Create(character);

    public void InitialCreate() => InitialCreateImpl();

    /// <summary>Called at each new life, before anybody else adjusts the figure: forgets its last stay.</summary>
    protected virtual void InitialCreateImpl() { }
}

/// <summary>What a figure is: a guest, one of the staff, a special visitor.</summary>
public abstract class CharacterImpl : CharacterController
{
    /// <summary>The figure is about to leave the level for good.</summary>
    public virtual void Kill() { }
}

/// <summary>Something that the figure is able to do.</summary>
public abstract class CharacterExtension : CharacterController;
