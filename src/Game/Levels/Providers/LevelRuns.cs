using System.Globalization;
using Farmstead.Outside;

namespace Farmstead.Levels;

/// <summary>
/// Counts the runs of a provider's levels, and tells the statistics how each begins and ends. A run goes from the moment in which
/// the player is let into a level to that in which they win, give up or leave.
/// </summary>
internal sealed class LevelRuns(LevelProvider provider)
{
    private readonly Dictionary<string, object> _parameters = [];

    /// <summary>What the statistics learn of the current level.</summary>
    public CurrentLevelAnalyticsInfo Current { get; private set; }

    private LevelProviderSave Save => provider.Save;

    /// <summary>Begins to count the runs of this level.</summary>
    public void Prepare(CommonLevel level)
    {
        var config = provider.Config;
        var normalLevels = Math.Max(config.LevelsCount - config.TutorialLevelsCount, 1);
        var wonLevels = Math.Max(0, Save.FullCompletedLevelsCount - config.TutorialLevelsCount);
        Current = new CurrentLevelAnalyticsInfo(
            level.LevelIndex + 1, level.Name, Save.StartedLevelsCount + 1, level.LevelDifficulty, wonLevels / normalLevels + 1,
            LevelRandom: false, level.LevelType.ToLowerInvariant(), level.LevelGameMode, level.LevelProgress, Result: null);
    }

    /// <summary>Adds the level's name, number and progress to an event for the statistics.</summary>
    public void Describe(CommonLevel level, Dictionary<string, object> source)
    {
        if (string.IsNullOrEmpty(Current.LevelName)) return;
        source["level_name"] = Current.LevelName;
        source["level_loop"] = Current.LevelLoop;
        source["level_type"] = Current.LevelType ?? "";
        source["level_number"] = Current.LevelNumber;
        source["level_start_num"] = level.LevelProgress.AttemptCount;
        source["progress"] = (level.Progress * 100).ToString("F0", CultureInfo.InvariantCulture);
    }

    public void Start(CommonLevel level)
    {
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Start;
        Save.StartedLevelsCount++;
        level.LevelProgress = level.LevelProgress with { AttemptCount = level.LevelProgress.AttemptCount + 1 };
        Save.LevelsProgress[level.Name] = level.LevelProgress;
        SendStart();
    }

    /// <summary>Ends the run of a level which the player begins anew.</summary>
    public void GiveUp(CommonLevel level)
    {
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        Finish(Current with { Result = "restart", ProgressInfo = level.ActualLevelProgress });
    }

    /// <summary>The game was left while the level ran: the interrupted run ends now.</summary>
    public void EndInterrupted(CommonLevel level, int runTime)
    {
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        Save.BattlesCount.Value++;
        Finish(Current with
        {
            LevelCount = Current.LevelCount - 1,
            Result = "leave",
            ProgressInfo = level.LevelProgress with { IsCompleted = false, Time = runTime },
        });
    }

    public void End(CommonLevel level, CommonLevelSaveInfo progress)
    {
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        Finish(Current with { Result = progress.IsCompleted ? "win" : "lose", ProgressInfo = progress });
        Save.BattlesCount.Value++;
        if (progress.IsCompleted) CountWin(level);
    }

    private void CountWin(CommonLevel level)
    {
        if (!provider.IsReplayLevel)
        {
            if (provider.Config.UseAnotherCounterForBonusLevel && level.IsBonusLevel) Save.CompletedUntrackLevelsCount++;
            else Save.CompletedLevelsCount.Value++;
            provider.Config.GoOn(Save);
        }
        provider.ResetAttempts(level.Name);
    }

    private void Finish(CurrentLevelAnalyticsInfo run)
    {
        run.ProgressInfo = run.ProgressInfo with { Progress = Math.Clamp(run.ProgressInfo.Progress, 0, 1) };
        provider.SaveLevelProgress(provider.CurrentLevelInfo!.Name, run.ProgressInfo);
        SendFinish(run);
    }

    private void SendStart()
    {
        _parameters.Clear();
        _parameters["level_diff"] = Current.LevelDiff ?? "";
        _parameters["level_random"] = Current.LevelRandom;
        _parameters["game_mode"] = Current.LevelGameMode ?? "";
        provider.EditStartEventData(_parameters);
        Send("level_start");
    }

    private void SendFinish(CurrentLevelAnalyticsInfo run)
    {
        run = provider.EditFinishAnalyticsProgress(run);
        _parameters.Clear();
        _parameters["level_diff"] = run.LevelDiff ?? "";
        _parameters["level_loop"] = run.LevelLoop;
        _parameters["level_random"] = run.LevelRandom;
        _parameters["level_type"] = run.LevelType ?? "";
        _parameters["game_mode"] = run.LevelGameMode ?? "";
        _parameters["time"] = run.ProgressInfo.Time;
        _parameters["result"] = run.Result ?? "";
        provider.EditFinishEventData(_parameters);
        Send("level_finish");
    }

    private void Send(string name) =>
        AnalyticsManager.SendWhenActiveEvent(name, _parameters, forceSend: true);
}
