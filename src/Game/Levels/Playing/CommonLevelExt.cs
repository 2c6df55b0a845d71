using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>
/// What a feature adds to a level: written in the level's template, or added while it runs. An extension that comes late is
/// taken through everything that the others have behind them.
/// </summary>
public abstract class CommonLevelExt : IFollower
{
    /// <summary>Switches the level's extension off for good: nothing calls it and nobody finds it.</summary>
    [Authored] private bool _isDisabled;

    public CommonLevel Level { get; private set; } = null!;

    public bool IsDisabled => _isDisabled;

    public void Create(CommonLevel level)
    {
        if (_isDisabled) return;
        Level = level;
        CreateImpl();
    }

    public void FinishSetup()
    {
        if (!_isDisabled) FinishSetupImpl();
    }

    public void Initialize()
    {
        if (!_isDisabled) InitializeImpl();
    }

    public void PostInitialize()
    {
        if (!_isDisabled) PostInitializeImpl();
    }

    public void Dispose()
    {
        if (_isDisabled) return;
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
