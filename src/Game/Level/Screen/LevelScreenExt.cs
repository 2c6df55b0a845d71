namespace Farmstead.Levels;

/// <summary>What a feature adds to the main screen.</summary>
public abstract class LevelScreenExt
{
    public LevelScreen MainScreen { get; private set; } = null!;

    /// <summary>From the start of its show to the start of its hide.</summary>
    public bool IsInitialize { get; private set; }

    /// <summary>From the end of its show to the end of its hide.</summary>
    public bool IsFullInitialized { get; private set; }

    public void Create(LevelScreen screen)
    {
        MainScreen = screen;
        CreateImpl();
    }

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

    protected virtual void CreateImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }
}
