namespace Farmstead.Core;

/// <summary>A part that its owner initialises and disposes, maybe again and again.</summary>
public abstract class LivingPart : IFollower
{
    /// <summary>
    /// Whether the part is in use: true as soon as its initialising begins, false as soon as its disposing begins.
    /// </summary>
    public bool IsInitialize { get; private set; }

    /// <summary>
    /// Whether the part is ready: true once it has been initialised, false once it has been disposed.
    /// </summary>
    public bool IsFullInitialized { get; private set; }

    public void Dispose()
    {
        IsInitialize = false;
        this.StopFollowing();
        DisposeImpl();
        IsFullInitialized = false;
    }

    protected void Begin()
    {
        IsInitialize = true;
        InitializeImpl();
        IsFullInitialized = true;
    }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}

/// <summary>A part of a larger object: its owner makes it once, and then lets it begin and end.</summary>
public abstract class OwnedPart<TOwner> : LivingPart
{
    /// <summary>
    /// The object that this part adds something to, such as a window. Derived classes show it under a name that says what it
    /// is.
    /// </summary>
    protected TOwner Owner { get; private set; } = default!;

    public void Create(TOwner owner)
    {
        Owner = owner;
        CreateImpl();
    }

    public void Initialize() => Begin();

    /// <summary>Called once, before the part begins to work for the first time.</summary>
    protected virtual void CreateImpl() { }
}
