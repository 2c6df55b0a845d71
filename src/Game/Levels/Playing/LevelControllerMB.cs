using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// A part of a level that lies on an object below the level. It is a component, so that it cannot share the steps of
/// <see cref="LevelController"/>.
/// </summary>
public abstract class LevelControllerMB : Component, IAutoLevelComponent
{
    /// <summary>True from the start of this level part's initialisation to the start of its end.</summary>
    public bool IsInitialize { get; private set; }

    /// <summary>True from the moment in which this part of the level is fully initialised until it has fully ended.</summary>
    public bool IsFullInitialized { get; private set; }

    public virtual Level Level { get; private set; } = null!;

    public virtual void Refresh(float deltaTime) => RefreshImpl(deltaTime);

    public virtual void Create(Level level)
    {
        Level = level;
        CreateImpl();
    }

    public virtual void FinishSetup() => FinishSetupImpl();

    public virtual void PreInitialize() => PreInitializeImpl();

    public virtual void Initialize()
    {
        IsInitialize = true;
        InitializeImpl();
        IsFullInitialized = true;
    }

    public virtual void Dispose()
    {
        IsInitialize = false;
        this.StopFollowing();
        DisposeImpl();
        IsFullInitialized = false;
    }

    public virtual void StartLevel() => StartLevelImpl();

    public virtual void FinishLevel() => FinishLevelImpl();

    public virtual void TrySave() { }

    public virtual void TryLoadSave() { }

    protected virtual void CreateImpl() { }

    /// <summary>Called when the level knows what was saved of it.</summary>
    protected virtual void FinishSetupImpl() { }

    /// <summary>Called before any part of the level is initialised.</summary>
    protected virtual void PreInitializeImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void DisposeImpl() { }

    protected virtual void StartLevelImpl() { }

    protected virtual void FinishLevelImpl() { }

    protected virtual void RefreshImpl(float deltaTime) { }
}
