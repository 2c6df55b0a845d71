/*
 * Follows each run of the provider's current level and turns it into saved counts and events.
 * SetupLevel calls Prepare, which fills Current, and then EndInterrupted if the save still holds a
 * run; StartLevel leads to Start. GiveUp, EndInterrupted and End each empty the saved run and pass
 * a changed copy of Current to Finish, which stores the result through the provider before sending
 * the event. Prepare has to come first, since the other steps read Current.
 */
using System.Globalization;
using Farmstead.Outside;
using Keys = Farmstead.Outside.AnalyticsKeys.Levels;

namespace Farmstead.Levels;

/// <summary>
/// Counts the runs of a provider's levels, and tells the statistics how each begins and ends. A run goes from the moment in which
/// the player is let into a level to that in which they win, give up or leave.
/// </summary>
internal sealed class LevelRuns(LevelProvider provider)
{
    /// <summary>
    /// Shared by both events, so each sender clears it first. Otherwise a key added by
    /// EditFinishEventData would turn up in the next start event.
    /// </summary>
    private readonly Dictionary<string, object> _parameters = [];

    /// <summary>What the statistics learn of the current level.</summary>
    public CurrentLevelAnalyticsInfo Current { get; private set; }

    /// <summary>
    /// Looked up at each use: the provider makes this object in its constructor, before Setup gives
    /// it a save.
    /// </summary>
    private LevelProviderSave Save => provider.Save;

    /// <summary>Begins to count the runs of this level.</summary>
    public void Prepare(CommonLevel level)
    {
        var config = provider.Config;
        var normalLevels = Math.Max(config.LevelsCount - config.TutorialLevelsCount, 1);
        // Tutorial wins are left out, bonus wins are not. With 13 levels, 3 of them tutorial, 12
        // wins give 9 / 10 + 1 = loop 1, and 13 wins give 10 / 10 + 1 = loop 2.
        var wonLevels = Math.Max(0, Save.FullCompletedLevelsCount - config.TutorialLevelsCount);
        Current = new CurrentLevelAnalyticsInfo(
            level.LevelIndex + 1, level.Name, Save.StartedLevelsCount + 1, level.LevelDifficulty, wonLevels / normalLevels + 1,
            LevelRandom: false, level.LevelType.ToLowerInvariant(), level.LevelGameMode, level.LevelProgress, Result: null);
    }

    /// <summary>Adds the level's name, number and progress to an event for the statistics.</summary>
    public void Describe(CommonLevel level, Dictionary<string, object> source)
    {
        if (string.IsNullOrEmpty(Current.LevelName)) return;
        source[Keys.NameParam] = Current.LevelName;
        source[Keys.Parameters.Loop] = Current.LevelLoop;
        source[Keys.Parameters.Type] = Current.LevelType ?? "";
        source[Keys.NumberParam] = Current.LevelNumber;
        // Taken from the level, because the copy in Current dates from Prepare, before Start
        // raised the attempts.
        source[Keys.StartNumParam] = level.LevelProgress.AttemptCount;
        source[Keys.ProgressParam] = (level.Progress * 100).ToString("F0", CultureInfo.InvariantCulture);
    }

    public void Start(CommonLevel level)
    {
        // Until the run ends, the saved time is now 0 or more. If SetupLevel finds such a time, it
        // takes the run for one during which the game was left.
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Start;
        Save.StartedLevelsCount++;
        level.LevelProgress = level.LevelProgress with { AttemptCount = level.LevelProgress.AttemptCount + 1 };
        Save.LevelsProgress[level.Name] = level.LevelProgress;
        SendStart();
    }

    /// <summary>Ends the run of a level which the player begins anew.</summary>
    public void GiveUp(CommonLevel level)
    {
        // Emptied before RestartLevel makes the next level, so that SetupLevel does not report
        // this run again as interrupted.
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        Finish(Current with { Result = Keys.Values.Reload, ProgressInfo = level.ActualLevelProgress });
    }

    /// <summary>The game was left while the level ran: the interrupted run ends now.</summary>
    public void EndInterrupted(CommonLevel level, int runTime)
    {
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        Save.BattlesCount.Value++;
        // Time is that of the interrupted run alone, which SetupLevel has already added to
        // AttemptsTime: after 100 earlier seconds and a run of 30, Time is 30 and AttemptsTime
        // 130. LevelCount drops by one because Prepare has numbered the run to come.
        Finish(Current with
        {
            LevelCount = Current.LevelCount - 1,
            Result = Keys.Values.Leave,
            ProgressInfo = level.LevelProgress with { IsCompleted = false, Time = runTime },
        });
    }

    public void End(CommonLevel level, CommonLevelSaveInfo progress)
    {
        Save.CurrentLevelProgressInfo = LastCommonLevelSavedProgressInfo.Empty;
        Finish(Current with { Result = progress.IsCompleted ? Keys.Values.Win : Keys.Values.Lose, ProgressInfo = progress });
        // Raised after Finish, so that whoever listens to this count finds the result already
        // stored.
        Save.BattlesCount.Value++;
        if (progress.IsCompleted) CountWin(level);
    }

    private void CountWin(CommonLevel level)
    {
        if (!provider.IsReplayLevel)
        {
            if (provider.Config.UseAnotherCounterForBonusLevel && level.IsBonusLevel) Save.CompletedUntrackLevelsCount++;
            else Save.CompletedLevelsCount.Value++;
            // Moves on for bonus levels too, whichever count they went into.
            Save.CurrentLocationLevelIndex++;
        }
        provider.ResetAttempts(level.Name);
    }

    private void Finish(CurrentLevelAnalyticsInfo run)
    {
        run.ProgressInfo = run.ProgressInfo with { Progress = Math.Clamp(run.ProgressInfo.Progress, 0, 1) };
        // Needs CurrentLevelInfo, which CreateNewLevel sets before the level is set up. SendFinish
        // follows, so what EditFinishAnalyticsProgress changes reaches the event and not this
        // stored result.
        provider.SaveLevelProgress(provider.CurrentLevelInfo!.Name, run.ProgressInfo);
        SendFinish(run);
    }

    private void SendStart()
    {
        _parameters.Clear();
        _parameters[Keys.Parameters.Diff] = Current.LevelDiff ?? "";
        _parameters[Keys.Parameters.Random] = Current.LevelRandom;
        _parameters[Keys.Parameters.GameMode] = Current.LevelGameMode ?? "";
        provider.EditStartEventData(_parameters);
        Send(Keys.StartEventName);
    }

    private void SendFinish(CurrentLevelAnalyticsInfo run)
    {
        run = provider.EditFinishAnalyticsProgress(run);
        _parameters.Clear();
        _parameters[Keys.Parameters.Diff] = run.LevelDiff ?? "";
        _parameters[Keys.Parameters.Loop] = run.LevelLoop;
        _parameters[Keys.Parameters.Random] = run.LevelRandom;
        _parameters[Keys.Parameters.Type] = run.LevelType ?? "";
        _parameters[Keys.Parameters.GameMode] = run.LevelGameMode ?? "";
        _parameters[Keys.Parameters.Time] = run.ProgressInfo.Time;
        _parameters[Keys.Parameters.Result] = run.Result ?? "";
        provider.EditFinishEventData(_parameters);
        Send(Keys.FinishEventName);
    }

    /// <summary>
    /// Sends whatever _parameters holds, so the caller must have cleared and filled it just before.
    /// </summary>
    private void Send(string name) =>
        AnalyticsManager.SendWhenActiveEvent(name, _parameters, forceSend: true);
}
