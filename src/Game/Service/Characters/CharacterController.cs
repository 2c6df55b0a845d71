namespace Farmstead.Service;

/// <summary>
/// A part of a figure. Figures are used again and again: a part is created once, reset at every new life, and initialised and
/// disposed around each life in a level.
/// </summary>
public abstract class CharacterController
{
    public Character Character { get; private set; } = null!;

    /// <summary>From the start of its initialisation to the start of its end.</summary>
    public bool IsInitialize { get; private set; }

    /// <summary>From the end of its initialisation to the end of its end.</summary>
    public bool IsFullInitialized { get; private set; }

    public void AwakeCreate(Character character)
    {
        Character = character;
        CreateImpl();
    }

    public void InitialCreate() => InitialCreateImpl();

    public void Initialize()
    {
        IsInitialize = true;
        InitializeImpl();
        IsFullInitialized = true;
    }

    public void Dispose()
    {
        IsInitialize = false;
        DisposeImpl();
        IsFullInitialized = false;
    }

    /// <summary>Once: finds the parts that it works with.</summary>
    protected virtual void CreateImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }

    /// <summary>At the start of each life, before anybody else adjusts the figure: forgets the last one.</summary>
    protected virtual void InitialCreateImpl() { }
}

/// <summary>What a figure is: a guest, one of the staff, a special visitor.</summary>
public abstract class CharacterImpl : CharacterController
{
    /// <summary>The figure is about to leave the level for good.</summary>
    public virtual void Kill() { }
}

/// <summary>Something that a figure is able to do.</summary>
public abstract class CharacterExtension : CharacterController;
