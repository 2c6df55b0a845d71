/*
 * Takes the current level through a run and keeps the results in Save. StartLevel marks the run as
 * begun and counts it, TryExitSave copies its times into that mark, and
 * CurrentLevelOnOnLevelFinished clears the mark, reports and stores the result, counts the run and
 * has everything saved. Results are kept by level name. SaveLevelProgress lets a result in only if
 * it compares as equal or better, while the start and the resets write directly.
 */
using Farmstead.Saving;

namespace Farmstead.Levels;

public partial class LevelProvider
{
    /// <summary>Lets the player into the level.</summary>
    public virtual void StartLevel()
    {
        if (_level is not { } level) return;
        // A time of 0 means that a run is going on; Empty holds -1 for none.
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Start;
        Save.StartedLevelsCount++;
        level.LevelProgress = level.LevelProgress with { AttemptCount = level.LevelProgress.AttemptCount + 1 };
        Save.LevelsProgress[level.Name] = level.LevelProgress;
        SendStart();
        level.StartLevel();
        IsLevelStarted.Value = true;
        RefreshData();
    }

    /// <summary>Remembers the run before the game may end.</summary>
    public void TryExitSave()
    {
        if (_level is not { CurrentState.Value: CommonLevelState.Started } level) return;
        var run = level.ActualLevelProgress;
        Save.CurrentLevelProgressInfo = new LastCommonLevelSavedProgressInfo(run.Time, run.AttemptsTime, run.Progress);
    }

    /// <summary>The best so far.</summary>
    public CommonLevelSaveInfo ProgressForLevel(string levelName)
    {
        if (!Save.LevelsProgress.TryGetValue(levelName, out var info)) return CommonLevelSaveInfo.Empty;
        return info with { Progress = Math.Clamp(info.Progress, 0, 1) };
    }

    public bool IsLevelComplete(string levelName) => ProgressForLevel(levelName).IsCompleted;

    /// <summary>Remembers a result unless there is a better one.</summary>
    public void SaveLevelProgress(string levelName, CommonLevelSaveInfo progress)
    {
        if (progress.IsCompleted) progress.Reset();
        // A tie goes to the newcomer, so of two equal results the later one is kept.
        if (progress.CompareTo(ProgressForLevel(levelName)) >= 0) Save.LevelsProgress[levelName] = progress;
    }

    public void ResetAttempts(string levelName)
    {
        var progress = ProgressForLevel(levelName);
        progress.Reset();
        Save.LevelsProgress[levelName] = progress;
    }

    public void ResetLevelProgress(string levelName) => Save.LevelsProgress[levelName] = CommonLevelSaveInfo.Empty;

    /// <summary>Back to the first level of the first location.</summary>
    public void ResetLevelsProgress()
    {
        // The counts of started, won and ended levels stay; only the results and the player's
        // place begin again.
        Save.LevelsProgress.Clear();
        (Save.CurrentLocationIndex, Save.CurrentLocationLevelIndex) = (0, 0);
    }

    /// <summary>Looks up where the player is.</summary>
    public void RefreshLevelInfo()
    {
        CurrentLocationInfo = Config.CurrentLocation;
        CurrentLevelInfo = CurrentLocationInfo?.LevelByIndex(Save.CurrentLocationLevelIndex);
    }

    private void CurrentLevelOnOnLevelFinished(CommonLevelFinishInfo finish)
    {
        // Read before the hook runs; IsCompleted is set only after it, from finish.IsWin.
        _analytics.ProgressInfo = _level!.ActualLevelProgress;
        PreLevelFinishImpl(finish);
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        _analytics.ProgressInfo = _analytics.ProgressInfo with { IsCompleted = finish.IsWin };
        _analytics.Result = finish.IsWin ? "win" : "lose";
        SendFinish(_analytics);
        CompleteLevelTime = _analytics.ProgressInfo.Time;
        Save.BattlesCount.Value++;
        if (finish.IsWin) CountWin(_level);
        IsLevelStarted.Value = false;
        RefreshData();
        // Comes after the counting, so that the win and the player's new place are saved with it.
        // What PostLevelFinishImpl changes is not part of this save.
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
        PostLevelFinishImpl(finish);
    }

    private void CountWin(CommonLevel level)
    {
        // A replayed win moves neither the counts nor the player's place, but its attempts are
        // still reset below.
        if (!IsReplayLevel)
        {
            if (Config.UseAnotherCounterForBonusLevel && level.IsBonusLevel) Save.CompletedUntrackLevelsCount++;
            else Save.CompletedLevelsCount.Value++;
            Save.CurrentLocationLevelIndex++;
        }
        ResetAttempts(level.Name);
    }
}
