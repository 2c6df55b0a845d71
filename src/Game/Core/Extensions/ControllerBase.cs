namespace Farmstead.Core;

/// <summary>Works for an owner, between being initialised and disposed by it.</summary>
public abstract class ControllerBase<T>
{
    /// <summary>The owner; it stays known after the end.</summary>
    public T Main { get; private set; } = default!;

    /// <summary>True from the start of the first hook to the start of the last.</summary>
    public bool IsInitialize { get; private set; }

    /// <summary>True from the end of the first hook to the end of the last.</summary>
    public bool IsFullInitialized { get; private set; }

    public void Initialize(T owner)
    {
        Main = owner;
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

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}

/// <summary>A component that works for an owner.</summary>
public abstract class ComponentControllerBase<T> : Component
{
    public T Main { get; private set; } = default!;

    public void Initialize(T owner)
    {
        Main = owner;
        InitializeImpl();
    }

    public void Dispose() => DisposeImpl();

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}
