using System.Collections;
using Farmstead.Saving;

namespace Farmstead.Levels;

public partial class LevelProvider
{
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

    /// <summary>Carries out a request; without one it is the level at which the player is.</summary>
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
        CurrentLevelInfo?.Dispose();
    }

    /// <summary>Gives the run up and begins the level anew.</summary>
    public virtual async Task RestartLevel()
    {
        if (_level is null) return;
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        _analytics = _analytics with { Result = "restart", ProgressInfo = _level.ActualLevelProgress };
        SendFinish(_analytics);
        await CreateLevel();
    }

    private async Task CreateNewLevel(CommonCreateLevelInfo request)
    {
        if (request is not { LocationInfo: { } location, LevelInfo: { } info })
            throw new InvalidOperationException($"{Config.Name} has no level to play.");
        CommonLevelUtils.ApplyLocationSettings(location, request.Config);
        (CurrentLevelInfo, CurrentLocationInfo) = (info, location);
        Save.IsFirstLocationStarted = true;
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);

        // The only wait: from its first moment on, the level is a part of the frame.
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

    /// <summary>Takes away what there is of a level that could not be made: it neither counts as played nor stands in the next one's way.</summary>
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
        var saved = ProgressForLevel(level.Name);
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

        _analytics = DescribeLevel(level);
        if (runTime >= 0) ReportInterruptedRun(level, runTime);
        if (isInitialized) PostInitializeLevel();
        Save.LastLevelAnalyticsInfo = _analytics;
    }

    protected void SetCameraColor(Color color)
    {
        if (_level?.CameraController?.CurrentCamera is { } camera) camera.Background = color;
    }
}
