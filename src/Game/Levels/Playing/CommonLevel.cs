using Farmstead.Cameras;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Levels;

/// <summary>The moments in the life of a level.</summary>
public enum CommonLevelState
{
    None = 0,
    Initialized = 1,
    Started = 2,
    Finished = 3,
    Disposed = 4,
}

/// <summary>The kinds of tutorial that a level can have.</summary>
public static class LevelTutorialTypes
{
    public const string None = "None";
    public const string Default = "Default";
    public const string EightInput = "EightInput";
    public const string TapInput = "TapInput";
}

/// <summary>How a level ended.</summary>
public class CommonLevelFinishInfo
{
    public bool IsWin { get; set; }

    public string FinishType { get; set; } = "";
}

/// <summary>An object below a level that wants to hear of the level's life.</summary>
public interface ICommonLevelEntity
{
    CommonLevel Level { get; set; }

    void LevelInitialize();

    void LevelDispose();

    void LevelStart();

    void LevelFinish(bool isWin);
}

/// <summary>A level. Its provider makes it and then creates, sets up, initialises, starts, finishes and disposes it.</summary>
public class CommonLevel : Component, IFollower
{
    /// <summary>Normal, Boss or Bonus.</summary>
    [Authored(Words = typeof(LevelTypes))] public string LevelType { get; private set; } = LevelTypes.Normal;

    /// <summary>The difficulty in the statistics.</summary>
    [Authored] private string _levelDifficulty = "normal";

    /// <summary>The kind of game in the statistics.</summary>
    [Authored] public string LevelGameMode { get; private set; } = "classic";

    /// <summary>The kind of tutorial that the level is: None, Default, EightInput or TapInput.</summary>
    [Authored(Words = typeof(LevelTutorialTypes))] public string TutorialType { get; private set; } = LevelTutorialTypes.None;

    /// <summary>
    /// What the level's own file says about it, such as its name; left out, what the list of all levels says.
    /// </summary>
    [Authored] private CommonLevelInfoImpl? _levelInfoExt;

    [Authored] public CameraController? CameraController { get; private set; }

    /// <summary>The parent of objects that come later.</summary>
    [Authored] private SceneObject? _spawnObjectsRoot;

    /// <summary>The parent of labels and bubbles.</summary>
    [Authored] private Rectangle? _canvasSpawnRoot;

    /// <summary>Brings further templates along.</summary>
    [Authored] private CommonLevelChildLoader? _childLoader;

    /// <summary>Measures how long a run takes.</summary>
    [Authored] private TimeUpdateType _levelTimeType = TimeUpdateType.Default;

    /// <summary>What features add, in this order.</summary>
    [Authored] private List<CommonLevelExt> _extensions = [];

    private readonly List<ICommonLevelEntity> _entities = [];
    private float _defaultProgress;
    private double _startTime;
    private CommonLevelFinishInfo? _finishInfo;
    private LevelExtensions? _exts;

    public event Action? OnLevelStarted;

    public event Action<CommonLevelFinishInfo>? OnLevelFinished;

    public event Action? OnLevelDisposed;

    public virtual string LevelDifficulty => _levelDifficulty;

    public bool IsTutorial => TutorialType != LevelTutorialTypes.None;

    public CommonLevelInfoImpl? LevelInfoExt => _levelInfoExt ?? LevelInfo?.LevelInfoExt;

    /// <summary>How far the player has come in the level, from 0 to 1.</summary>
    public virtual float Progress => _defaultProgress;

    public virtual SceneObject? SpawnObjectsRoot => _spawnObjectsRoot;

    public virtual Rectangle? CanvasUiSpawnObjectsRoot => _canvasSpawnRoot;

    public virtual Canvas? CanvasUiSpawnObjects { get; private set; }

    public virtual bool IsLevelFinished => CurrentState.Value == CommonLevelState.Finished;

    public virtual Transform? PlayableGameCenterPoint => CameraController?.Transform;

    /// <summary>How many levels were won before this one.</summary>
    public virtual int LevelIndex { get; set; }

    public bool IsBossLevel { get; private set; }

    public bool IsNormalLevel { get; private set; }

    public bool IsBonusLevel { get; private set; }

    public CommonLevelSaveInfo LevelProgress { get; set; }

    /// <summary>Seconds that the runs before this one took.</summary>
    public int StartAttemptsTime { get; set; }

    public CommonLevelInfo? LevelInfo { get; set; }

    public CommonLocationInfo? LocationInfo { get; set; }

    /// <summary>The request with which it was made.</summary>
    public CommonCreateLevelInfo? CreateLevelInfo { get; set; }

    public LevelProvider? Provider { get; set; }

    public ChangeableValue<CommonLevelState> CurrentState { get; } = new();

    public CommonLevelFinishInfo FinishInfo => _finishInfo ??= DefaultFinishInfo;

    /// <summary>How far the player has come in the present run, and how long that took.</summary>
    public CommonLevelSaveInfo ActualLevelProgress
    {
        get
        {
            var time = (int)(TimeUtils.CurrentTime(_levelTimeType) - _startTime);
            LevelProgress = LevelProgress with { Progress = Progress, Time = time, AttemptsTime = time + StartAttemptsTime };
            return LevelProgress;
        }
    }

    public ExtController<CommonLevelExt> Exts => Extensions.All;

    protected virtual CommonLevelFinishInfo DefaultFinishInfo => new();

    /// <summary>The level's extensions as the file names them, also before there is a level.</summary>
    internal IReadOnlyList<CommonLevelExt> WrittenExtensions => _extensions;

    private LevelExtensions Extensions => _exts ??= new LevelExtensions(this, _extensions, GetExtPredicateImpl);

    /// <summary>Lets the extensions begin anew, from their creation on.</summary>
    public void ResetExtLifecycleState() => Extensions.Reset();

    public void Create()
    {
        ResetExtLifecycleState();
        CanvasUiSpawnObjects = _canvasSpawnRoot?.Object.GetAbove<Canvas>();
        CreateImpl();
        Exts.Create();
    }

    public void FinishSetup()
    {
        FinishSetupImpl();
        Extensions.FinishSetup();
    }

    public void Initialize()
    {
        IsBossLevel = LevelType == LevelTypes.Boss;
        IsNormalLevel = LevelType == LevelTypes.Normal;
        IsBonusLevel = LevelType == LevelTypes.Bonus;
        _childLoader?.Load();
        CurrentState.Value = CommonLevelState.Initialized;
        CameraController?.Initialize();
        Object.GetBelow(_entities);
        foreach (var entity in _entities)
        {
            entity.Level = this;
            entity.LevelInitialize();
        }
        Extensions.Initialize();
        InitializeImpl();
        Extensions.PostInitialize();
    }

    public void StartLevel()
    {
        PreStartLevelImpl();
        CurrentState.Value = CommonLevelState.Started;
        _startTime = TimeUtils.CurrentTime(_levelTimeType);
        OnLevelStarted?.Invoke();
        foreach (var entity in _entities) entity.LevelStart();
        Extensions.Start();
        StartLevelImpl();
    }

    /// <summary>A level ends only once.</summary>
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

    /// <summary>Finds what puts marks on the screen for things of one kind; none in a level without such marks.</summary>
    public virtual T? GetWorldObjectConnector<T>(string type) where T : class => null;

    /// <summary>Whether other features may find the extension.</summary>
    protected virtual bool GetExtPredicateImpl(CommonLevelExt ext) => true;

    protected override void OnUpdate() => Extensions.Update();

    protected virtual void CreateImpl() { }

    /// <summary>Called when the level knows what was saved of it.</summary>
    protected virtual void FinishSetupImpl() { }

    protected virtual void InitializeImpl() { }

    protected virtual void PreStartLevelImpl() { }

    protected virtual void StartLevelImpl() { }

    protected virtual void PreFinishImpl(bool isWin)
    {
        FinishInfo.IsWin = isWin;
        _defaultProgress = isWin ? 1 : 0;
        CurrentState.Value = CommonLevelState.Finished;
        Extensions.PreFinish();
    }

    protected virtual void PostFinishImpl(bool isWin)
    {
        foreach (var entity in _entities) entity.LevelFinish(isWin);
        OnLevelFinished?.Invoke(FinishInfo);
    }

    protected virtual void DisposeImpl() => CameraController?.Dispose();
}
