using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// What a feature adds to a level: written in the level's template, or added while it runs. An extension that comes late is
/// taken through everything that the others have behind them.
/// </summary>
public abstract class CommonLevelExt : IFollower
{
    /// <summary>Switches the level's extension off for good: nothing calls it and nobody finds it.</summary>
    [Authored] public bool IsDisabled { get; private set; }

    public CommonLevel Level { get; private set; } = null!;

    public void Create(CommonLevel level)
    {
        if (IsDisabled) return;
        Level = level;
        CreateImpl();
    }

    public void FinishSetup()
    {
        if (!IsDisabled) FinishSetupImpl();
    }

    public void Initialize()
    {
        if (!IsDisabled) InitializeImpl();
    }

    public void PostInitialize()
    {
        if (!IsDisabled) PostInitializeImpl();
    }

    public void Dispose()
    {
        if (IsDisabled) return;
        this.StopFollowing();
        DisposeImpl();
    }

    /// <summary>Called in every frame, also before the level starts.</summary>
    public virtual void Update() { }

    public virtual void StartLevel() { }

    /// <summary>Called when the level ends and nothing is counted yet.</summary>
    public virtual void PreFinishLevel() { }

    protected virtual void CreateImpl() { }

    /// <summary>Called when the level knows what was saved of it.</summary>
    protected virtual void FinishSetupImpl() { }

    /// <summary>Called before the level's controllers are initialised.</summary>
    protected virtual void InitializeImpl() { }

    /// <summary>Called after the level's controllers are initialised.</summary>
    protected virtual void PostInitializeImpl() { }

    protected virtual void DisposeImpl() { }
}
