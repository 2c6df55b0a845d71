using Farmstead.Core;

namespace Farmstead.Levels;

public partial class CommonLevel
{
    public void Create()
    {
        ResetExtLifecycleState();
        CreateExts();
        CanvasUiSpawnObjects = _canvasSpawnRoot?.Object.GetAbove<Canvas>();
        CreateImpl();
        Exts.Create();
    }

    public void FinishSetup()
    {
        FinishSetupImpl();
        ForEachExt(static ext => ext.FinishSetup());
        _isSetupFinished = true;
    }

    public void Initialize()
    {
        IsBossLevel = _levelType == LevelTypes.Boss;
        IsNormalLevel = _levelType == LevelTypes.Normal;
        IsBonusLevel = _levelType == LevelTypes.Bonus;
        _childLoader?.Load();
        CurrentState.Value = CommonLevelState.Initialized;
        _cameraController?.Initialize();
        Object.GetBelow(_entities);
        foreach (var entity in _entities)
        {
            entity.Level = this;
            entity.LevelInitialize();
        }
        _areExtsInitializing = true;
        Exts.Initialize();
        _areExtsInitializing = false;
        InitializeImpl();
        ForEachExt(static ext => ext.PostInitialize());
        _isPostInitialized = true;
    }

    public void StartLevel()
    {
        PreStartLevelImpl();
        CurrentState.Value = CommonLevelState.Started;
        _startTime = Core.TimeUtils.CurrentTime(_levelTimeType);
        OnLevelStarted?.Invoke();
        foreach (var entity in _entities) entity.LevelStart();
        ForEachExt(static ext => ext.StartLevel());
        _isStarted = true;
        StartLevelImpl();
    }

    /// <summary>Ends the run; a level ends only once.</summary>
    public void FinishLevel(bool isWin, string finishType = "")
    {
        if (CurrentState.Value is CommonLevelState.Finished or CommonLevelState.Disposed) return;
        FinishInfo.FinishType = string.IsNullOrEmpty(finishType) ? LevelProvider.DefaultFinishType : finishType;
        PreFinishImpl(isWin);
        PostFinishImpl(isWin);
    }

    public void Dispose()
    {
        if (CurrentState.Value == CommonLevelState.Disposed) return;
        CurrentState.Value = CommonLevelState.Disposed;
        foreach (var entity in _entities) entity.LevelDispose();
        Exts.Dispose();
        this.StopFollowing();
        DisposeImpl();
        OnLevelDisposed?.Invoke();
    }

    /// <summary>What marks the things of one kind on the screen; none in a plain level.</summary>
    public virtual T? GetWorldObjectConnector<T>(string type) where T : class => null;

    protected override void OnUpdate()
    {
        for (var i = 0; i < Exts.Count; i++)
            if (!Exts[i].IsDisabled) Exts[i].Update();
    }

    protected virtual void CreateImpl() { }

    /// <summary>The level knows what was saved of it.</summary>
    protected virtual void FinishSetupImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void PreStartLevelImpl() { }

    protected virtual void StartLevelImpl() { }

    protected virtual void PreFinishImpl(bool isWin)
    {
        FinishInfo.IsWin = isWin;
        _defaultProgress = isWin ? 1 : 0;
        CurrentState.Value = CommonLevelState.Finished;
        ForEachExt(static ext => ext.PreFinishLevel());
        _isPreFinished = true;
    }

    protected virtual void PostFinishImpl(bool isWin)
    {
        foreach (var entity in _entities) entity.LevelFinish(isWin);
        OnLevelFinished?.Invoke(FinishInfo);
    }

    protected virtual void DisposeImpl() => _cameraController?.Dispose();
}
