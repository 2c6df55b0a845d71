namespace Farmstead.Ui;

/// <summary>Adds behaviour to the interface as a whole, for as long as it exists.</summary>
public abstract class ScreenManagerExt
{
    public ScreensManager Manager { get; private set; } = null!;

    public void Create(ScreensManager manager)
    {
        Manager = manager;
        CreateImpl();
    }

    public void Initialize() => InitializeImpl();

    public void Dispose() => DisposeImpl();

    protected virtual void CreateImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}
