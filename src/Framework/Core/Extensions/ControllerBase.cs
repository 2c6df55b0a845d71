namespace Farmstead.Core;

/// <summary>An object that does a part of another object's work, and is initialised and disposed by it.</summary>
public abstract class ControllerBase<T> : LivingPart
{
    /// <summary>The owner that this controller works for; it stays known after the controller has ended.</summary>
    public T Main { get; private set; } = default!;

    public void Initialize(T owner)
    {
        Main = owner;
        Begin();
    }
}

/// <summary>A component that works for another object, its owner, which sets it up.</summary>
public abstract class ComponentControllerBase<T> : Component, IFollower
{
    public T Main { get; private set; } = default!;

    public void Initialize(T owner)
    {
        Main = owner;
        InitializeImpl();
    }

    public void Dispose()
    {
        this.StopFollowing();
        DisposeImpl();
    }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}
