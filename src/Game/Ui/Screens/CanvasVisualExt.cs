namespace Farmstead.Ui;

/// <summary>Adds behaviour to a screen or popup: created once with it, initialised at each show, disposed at each hide.</summary>
public abstract class CanvasVisualExt
{
    public CanvasVisualBase Visual { get; private set; } = null!;

    public void Create(CanvasVisualBase visual)
    {
        Visual = visual;
        CreateImpl();
    }

    public void Initialize() => InitializeImpl();

    public void Dispose() => DisposeImpl();

    protected virtual void CreateImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}
