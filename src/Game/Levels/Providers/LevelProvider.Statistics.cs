/*
 * Builds the events that tell of a run's start and finish, and the parameters that describe the
 * current level. DescribeLevel makes the description; SendStart reads it from _analytics, while
 * SendFinish is handed it or a changed copy. Both fill the shared _parameters, let an Edit method
 * alter them and send them. SendFinish also stores the result through SaveLevelProgress, so
 * leaving it out would lose progress as well as an event.
 */
using System.Globalization;
using Farmstead.Outside;

namespace Farmstead.Levels;

// What the statistics learn of the levels.
public partial class LevelProvider
{
    private readonly Dictionary<string, object> _parameters = [];
    private CurrentLevelAnalyticsInfo _analytics;

    /// <summary>How many levels were started, for every event, whichever provider is active.</summary>
    public virtual void FillGlobalParameters(Dictionary<string, object> source) =>
        source[Config.CountAnalyticsName.Length > 0 ? Config.CountAnalyticsName : "level_count"] = Save.StartedLevelsCount;

    /// <summary>The level in which an event happened.</summary>
    public void FillCurrentLevelParameters(Dictionary<string, object> source)
    {
        // _analytics starts out with a null LevelName, so nothing is added before a level has been
        // described.
        if (_level is not { } level || string.IsNullOrEmpty(_analytics.LevelName)) return;
        source["level_name"] = _analytics.LevelName;
        source["level_loop"] = _analytics.LevelLoop;
        source["level_type"] = _analytics.LevelType ?? "";
        source["level_number"] = _analytics.LevelNumber;
        source["level_start_num"] = level.LevelProgress.AttemptCount;
        // A whole percentage, written alike in every language: 0.456 becomes 46.
        source["progress"] = (level.Progress * 100).ToString("F0", CultureInfo.InvariantCulture);
    }

    protected virtual void EditStartEventData(Dictionary<string, object> data) { }

    protected virtual void EditFinishEventData(Dictionary<string, object> data) { }

    protected virtual CurrentLevelAnalyticsInfo EditFinishAnalyticsProgress(CurrentLevelAnalyticsInfo info) => info;

    /// <summary>
    /// LevelCount is one above StartedLevelsCount because StartLevel raises that count only later.
    /// The loop tells how often the levels after the tutorial have been gone through: with 25
    /// levels, 5 of them tutorial, and 47 won, 42 / 20 + 1 gives loop 3.
    /// </summary>
    private CurrentLevelAnalyticsInfo DescribeLevel(CommonLevel level)
    {
        // At least 1, because the loop is found by dividing by it.
        var normalLevels = Math.Max(Config.LevelsCount - Config.TutorialLevelsCount, 1);
        var wonLevels = Math.Max(0, Save.FullCompletedLevelsCount - Config.TutorialLevelsCount);
        return new CurrentLevelAnalyticsInfo(
            level.LevelIndex + 1, level.Name, Save.StartedLevelsCount + 1, level.LevelDifficulty, wonLevels / normalLevels + 1,
            LevelRandom: false, level.LevelType.ToLowerInvariant(), level.LevelGameMode, level.LevelProgress, Result: null);
    }

    /// <summary>The game was left while a level ran: tell how that run went.</summary>
    private void ReportInterruptedRun(CommonLevel level, int runTime)
    {
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        Save.BattlesCount.Value++;
        // The interrupted run was counted when it started, so its number is one below that of the
        // run to come: with 5 started, the description says 6 and this copy 5.
        SendFinish(_analytics with
        {
            LevelCount = _analytics.LevelCount - 1,
            Result = "leave",
            ProgressInfo = level.LevelProgress with { IsCompleted = false, Time = runTime },
        });
    }

    private void SendStart()
    {
        _parameters.Clear();
        _parameters["level_diff"] = _analytics.LevelDiff ?? "";
        _parameters["level_random"] = _analytics.LevelRandom;
        _parameters["game_mode"] = _analytics.LevelGameMode ?? "";
        EditStartEventData(_parameters);
        AnalyticsManager.SendWhenActiveEvent("level_start", _parameters, AnalyticsType.CustomEvents, forceSend: true);
    }

    private void SendFinish(CurrentLevelAnalyticsInfo info)
    {
        info.ProgressInfo = info.ProgressInfo with { Progress = Math.Clamp(info.ProgressInfo.Progress, 0, 1) };
        // Stored before EditFinishAnalyticsProgress, so that an override changes what is sent and
        // not what is stored here.
        SaveLevelProgress(CurrentLevelInfo!.Name, info.ProgressInfo);
        info = EditFinishAnalyticsProgress(info);
        _parameters.Clear();
        _parameters["level_diff"] = info.LevelDiff ?? "";
        _parameters["level_loop"] = info.LevelLoop;
        _parameters["level_random"] = info.LevelRandom;
        _parameters["level_type"] = info.LevelType ?? "";
        _parameters["game_mode"] = info.LevelGameMode ?? "";
        _parameters["time"] = info.ProgressInfo.Time;
        _parameters["result"] = info.Result ?? "";
        // Called last, so that an override can replace the values above.
        EditFinishEventData(_parameters);
        AnalyticsManager.SendWhenActiveEvent("level_finish", _parameters, AnalyticsType.CustomEvents, forceSend: true);
    }
}
