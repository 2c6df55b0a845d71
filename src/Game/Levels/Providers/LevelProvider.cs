using System.Collections;
using System.Diagnostics.CodeAnalysis;
using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Levels;

/// <summary>
/// Makes the levels of one sequence, takes them through their life and remembers how far the player has come. Only the active
/// provider has a level.
/// </summary>
public class LevelProvider : IAnalyticsGlobalExt, IFollower
{
    public const string DefaultFinishType = "default";
    public const string DestroyFinishType = "destroy_level";

    private readonly LevelRuns _runs;
    private CommonLevel? _level;
    private CommonCreateLevelInfo _currentCreateInfo = CommonCreateLevelInfo.Default;

    public LevelProvider() => _runs = new LevelRuns(this);

    /// <summary>
    /// Raised when a level has started or ended, or when the count of the player's runs or won levels has changed.
    /// </summary>
    public event Action? OnDataRefreshed;

    /// <summary>Raised after every request for a level, with the level that there is then.</summary>
    public event Action<CommonLevel?>? OnLevelCreated;

    public event Action<CommonLevel>? OnLevelDisposed;

    public CommonLevel? CurrentLevel => _level;

    public ChangeableValueObject<CommonLevel> CurrentLevelListener { get; } = new();

    public LevelProviderSave Save { get; private set; } = null!;

    public CommonLocationsSettings Config { get; private set; } = null!;

    /// <summary>How many seconds the last run took that has ended.</summary>
    public int CompleteLevelTime { get; private set; }

    public CommonLevelInfo? CurrentLevelInfo { get; private set; }

    public CommonLocationInfo? CurrentLocationInfo { get; private set; }

    /// <summary>The last request for a level.</summary>
    public CommonCreateLevelInfo CurrentCreateLevelInfo => _currentCreateInfo;

    /// <summary>The request that made the current level.</summary>
    public CommonCreateLevelInfo? CreateLevelInfo { get; private set; }

    public ChangeableValue<bool> IsLevelStarted { get; } = new();

    public bool IsReplayLevel => _currentCreateInfo.IsLevelReplay;

    /// <summary>The task that loads the last requested template.</summary>
    public Task<CommonLevel?>? LoadLevelTask { get; private set; }

    /// <summary>Called once, before anything else.</summary>
    public void Setup(CommonLocationsSettings settings, LevelProviderSave save)
    {
        (Config, Save) = (settings, save);
        settings.FindAgain(save);
        AnalyticsManager.Instance.RegisterGlobalExt(this);
    }

    /// <summary>Called when this sequence of levels becomes the one that is played.</summary>
    public void Initialize()
    {
        this.Hear(Save.BattlesCount, IntValueChangedEvent);
        this.Hear(Save.CompletedLevelsCount, IntValueChangedEvent);
        ProviderInitializeImpl();
    }

    /// <summary>Called when another provider becomes active.</summary>
    public void Dispose()
    {
        this.StopFollowing();
        DestroyCurrentLevel();
        ProviderDisposeImpl();
    }

    /// <summary>Asks the level to end.</summary>
    public void FinishLevel(bool isWin, string finishType = "") => _level?.FinishLevel(isWin, finishType);

    public T? GetCurrentLevel<T>() where T : CommonLevel => _level as T;

    public bool TryGetCurrentLevel<T>([NotNullWhen(true)] out T? level) where T : CommonLevel =>
        (level = GetCurrentLevel<T>()) is not null;

    /// <summary>Switches the level's camera, and thereby whether the level itself is seen.</summary>
    public void SwitchCamera(bool isActive)
    {
        if (_level?.CameraController is { } camera) camera.Object.Active = isActive;
    }

    /// <summary>Adds to every event of the statistics how many levels were started, whichever sequence is being played.</summary>
    public virtual void FillGlobalParameters(Dictionary<string, object> source) =>
        source[Config.CountAnalyticsName.Length > 0 ? Config.CountAnalyticsName : AnalyticsKeys.Levels.CountParam] =
            Save.StartedLevelsCount;

    /// <summary>Adds to an event for the statistics the level in which it happened.</summary>
    public void FillCurrentLevelParameters(Dictionary<string, object> source)
    {
        if (_level is not null) _runs.Describe(_level, source);
    }

    /// <summary>Makes a level whose template may still have to be loaded.</summary>
    public async Task CreateLevelAsync(CommonCreateLevelInfo? request = null)
    {
        request ??= CommonCreateLevelInfo.Default;
        request.ShouldLoadAsync = true;
        await CreateLevel(request);
    }

    public IEnumerator CreateLevelYield(CommonCreateLevelInfo? request = null)
    {
        yield return CreateLevelAsync(request);
    }

    /// <summary>Carries out a request; without one, makes the level at which the player is.</summary>
    public virtual async Task CreateLevel(CommonCreateLevelInfo? request = null)
    {
        request ??= CommonCreateLevelInfo.Default;
        _currentCreateInfo = request;
        request.LocationInfo ??= Config.CurrentLocation;
        request.LevelInfo ??= request.LocationInfo?.LevelByIndex(Save.CurrentLocationLevelIndex);
        if (request.Config.HasFlag(CommonLevelCreateConfig.DestroyOldLevel)) DestroyCurrentLevel();
        CreateLevelInfo = request;
        if (request.Config.HasFlag(CommonLevelCreateConfig.CreateNewLevel)) await CreateNewLevel(request);
        PostLevelCreated();
    }

    public virtual void DestroyCurrentLevel()
    {
        if (_level is not { } level) return;
        if (!level.IsLevelFinished) level.FinishLevel(false, DestroyFinishType);
        DisposeCurrentLevelImpl();
        level.Dispose();
        level.OnLevelFinished -= CurrentLevelOnOnLevelFinished;
        IsLevelStarted.Value = false;
        OnLevelDisposed?.Invoke(level);

        level.Object.Active = false;
        level.Object.Destroy();
        _level = null;
        CurrentLevelListener.Value = null;
        LoadLevelTask = null;
        CurrentLevelInfo?.Dispose();
        LetGoOfUnused();
    }

    /// <summary>Gives the present run up.</summary>
    public virtual async Task RestartLevel()
    {
        if (_level is null) return;
        _runs.GiveUp(_level);
        await CreateLevel();
    }

    /// <summary>Lets the player into the level.</summary>
    public virtual void StartLevel()
    {
        if (_level is not { } level) return;
        _runs.Start(level);
        level.StartLevel();
        IsLevelStarted.Value = true;
        RefreshData();
    }

    /// <summary>Remembers the present run before the game may end.</summary>
    public void TryExitSave()
    {
        if (_level is not { CurrentState.Value: CommonLevelState.Started } level) return;
        var run = level.ActualLevelProgress;
        Save.CurrentLevelProgressInfo = new LastCommonLevelSavedProgressInfo(run.Time, run.AttemptsTime, run.Progress);
    }

    /// <summary>Looks up at which level the player is.</summary>
    public void RefreshLevelInfo()
    {
        CurrentLocationInfo = Config.CurrentLocation;
        CurrentLevelInfo = CurrentLocationInfo?.LevelByIndex(Save.CurrentLocationLevelIndex);
    }

    /// <summary>Adds to what the statistics learn when a level begins.</summary>
    protected internal virtual void EditStartEventData(Dictionary<string, object> data) { }

    /// <summary>Adds to what the statistics learn when a level ends.</summary>
    protected internal virtual void EditFinishEventData(Dictionary<string, object> data) { }

    /// <summary>Changes what the statistics learn of how a level ended.</summary>
    protected internal virtual CurrentLevelAnalyticsInfo EditFinishAnalyticsProgress(CurrentLevelAnalyticsInfo info) => info;

    protected virtual void ProviderInitializeImpl() { }

    protected virtual void ProviderDisposeImpl() { }

    /// <summary>Called when there is a new level, before its set-up begins.</summary>
    protected virtual void PreSetupLevelImpl() { }

    /// <summary>Called when the level is created and not yet set up.</summary>
    protected virtual void SetupLevelImpl() { }

    /// <summary>Called when the level is ready to start.</summary>
    protected virtual void PostInitializeLevel() { }

    /// <summary>Called when the level has ended and nothing has been counted yet.</summary>
    protected virtual void PreLevelFinishImpl(CommonLevelFinishInfo finish) { }

    /// <summary>Called when the level has ended and everything is counted and saved.</summary>
    protected virtual void PostLevelFinishImpl(CommonLevelFinishInfo finish) { }

    protected virtual void DisposeCurrentLevelImpl() { }

    protected virtual void PostLevelCreated() => OnLevelCreated?.Invoke(_level);

    protected void RefreshData() => OnDataRefreshed?.Invoke();

    protected void SetCameraColor(Color color)
    {
        if (_level?.CameraController?.CurrentCamera is { } camera) camera.Background = color;
    }

    /// <summary>Frees the memory for things that lie ready to be used again: between two levels nobody misses them.</summary>
    private static void LetGoOfUnused()
    {
        if (DefaultPoolManager.IsCreated) DefaultPoolManager.Instance.DestroyIdle();
        if (AudioSystemManager.IsCreated) AudioSystemManager.Instance.DestroyFreeSources();
        Content.ReleaseTemplates();
    }

    private void IntValueChangedEvent(int value) => RefreshData();

    private async Task CreateNewLevel(CommonCreateLevelInfo request)
    {
        if (request is not { LocationInfo: { } location, LevelInfo: { } info })
            throw new InvalidOperationException($"{Config.Name} has no level to play.");
        CommonLevelUtils.ApplyLocationSettings(location, request.Config);
        (CurrentLevelInfo, CurrentLocationInfo) = (info, location);
        Save.IsFirstLocationStarted = true;
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);

        // Nothing may wait after the level's template is loaded: from its first moment on, the level is updated in every
        // frame.
        var template = request.ShouldLoadAsync ? await (LoadLevelTask = info.LoadAsync()) : info.Load();
        if (template is null) throw new InvalidOperationException($"The level {info.LevelPrefabAsset.Name} cannot be loaded.");
        try
        {
            SetupLevel(template.Instantiate(), template.Name, request);
        }
        catch
        {
            Abandon();
            throw;
        }
    }

    /// <summary>
    /// Takes away what there is of a level that could not be made: it neither counts as played nor stands in the next one's way.
    /// </summary>
    private void Abandon()
    {
        if (_level is not { } level) return;
        _level = null;
        CurrentLevelListener.Value = null;
        try
        {
            DisposeCurrentLevelImpl();
            level.Dispose();
        }
        catch (Exception failure)
        {
            Log.Warning($"{level.Name} was only half there: {failure.Message}");
        }
        level.Object.Destroy();
        CurrentLevelInfo?.Dispose();
    }

    private void SetupLevel(CommonLevel level, string name, CommonCreateLevelInfo request)
    {
        _level = level;
        level.Name = name.ToLowerInvariant();
        level.OnLevelFinished += CurrentLevelOnOnLevelFinished;
        level.LevelIndex = request.IsLevelReplay
            ? Config.LevelNumber(CurrentLocationInfo!, CurrentLevelInfo!) - 1
            : Save.FullCompletedLevelsCount;
        (level.CreateLevelInfo, level.Provider) = (request, this);
        (level.LevelInfo, level.LocationInfo) = (CurrentLevelInfo, CurrentLocationInfo);

        var runTime = Save.CurrentLevelProgressInfo.Time;
        var saved = this.ProgressForLevel(level.Name);
        saved.AttemptsTime += Math.Max(runTime, 0);
        (level.LevelProgress, level.StartAttemptsTime) = (saved, saved.AttemptsTime);
        if (request.Config.HasFlag(CommonLevelCreateConfig.ApplyCameraColor)) SetCameraColor(CurrentLocationInfo!.CameraColor);

        PreSetupLevelImpl();
        level.Create();
        SetupLevelImpl();
        level.FinishSetup();
        CurrentLevelListener.Value = level;
        var isInitialized = request.Config.HasFlag(CommonLevelCreateConfig.InitializeLevel);
        if (isInitialized) level.Initialize();

        _runs.Prepare(level);
        if (runTime >= 0) _runs.EndInterrupted(level, runTime);
        if (isInitialized) PostInitializeLevel();
        Save.LastLevelAnalyticsInfo = _runs.Current;
    }

    private void CurrentLevelOnOnLevelFinished(CommonLevelFinishInfo finish)
    {
        var level = _level!;
        var progress = level.ActualLevelProgress with { IsCompleted = finish.IsWin };
        PreLevelFinishImpl(finish);
        CompleteLevelTime = progress.Time;
        _runs.End(level, progress);
        IsLevelStarted.Value = false;
        RefreshData();
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
        PostLevelFinishImpl(finish);
    }
}
