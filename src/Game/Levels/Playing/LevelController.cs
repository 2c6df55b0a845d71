using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// A part that every level of the farm has, such as the one for its stations, and that is written in the level's own file.
/// </summary>
public abstract class LevelController : IAutoLevelComponent
{
    public Level Main { get; private set; } = null!;

    public virtual void Refresh(float deltaTime) => RefreshImpl(deltaTime);

    public virtual void Create(Level level)
    {
        Main = level;
        CreateImpl();
    }

    public virtual void FinishSetup() => FinishSetupImpl();

    public virtual void PreInitialize() => PreInitializeImpl();

    public virtual void Initialize() => InitializeImpl();

    public virtual void Dispose()
    {
        this.StopFollowing();
        DisposeImpl();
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
