using Farmstead.Core;
using Farmstead.Start;

namespace Farmstead.Levels;

/// <summary>What is saved of the run of a level that the player is in.</summary>
/// <param name="Time">The seconds of the run up to the last save; negative when there is no run.</param>
/// <param name="FullTime">The seconds of the run with all runs before it.</param>
public record struct LastCommonLevelSavedProgressInfo(int Time, int FullTime, float Progress)
{
    public static readonly LastCommonLevelSavedProgressInfo Empty = new(-1, -1, -1);
    public static readonly LastCommonLevelSavedProgressInfo Start = new(0, 0, 0);
}

/// <summary>What the statistics learn about a level.</summary>
public record struct CurrentLevelAnalyticsInfo(
    int LevelNumber,
    string? LevelName,
    int LevelCount,
    string? LevelDiff,
    int LevelLoop,
    bool LevelRandom,
    string? LevelType,
    string? LevelGameMode,
    CommonLevelSaveInfo ProgressInfo,
    string? Result);

/// <summary>How far the player is in a sequence of levels.</summary>
public sealed class LevelProviderSave
{
    public LevelProviderSave() { }

    /// <summary>
    /// Takes over the player's progress from the places where earlier versions kept it. They forget it, so that each number
    /// counts once.
    /// </summary>
    public LevelProviderSave(CommonStatisticsManagerData statistics, CommonLevelsManagerSaveData run)
    {
        CurrentLevelProgressInfo = run.CurrentLevelProgressInfo;
        LevelsProgress = statistics.LevelsProgress ?? [];
        CompletedLevelsCount = statistics.CompletedLevelsCount;
        CompletedUntrackLevelsCount = statistics.CompletedBonusLevelsCount;
        StartedLevelsCount = statistics.StartedLevelsCount;
        IsFirstLocationStarted = statistics.IsFirstLocationStarted;
        BattlesCount = statistics.BattlesCount;
        CurrentLocationIndex = statistics.CurrentLocationIndex;
        CompletedLocationCount = statistics.CompletedLocationCount;
        CurrentLocationLevelIndex = statistics.CurrentLocationLevelIndex;
        LastLevelAnalyticsInfo = statistics.LastLevelAnalyticsInfo;
        statistics.LevelsProgress = null;
    }

    public LastCommonLevelSavedProgressInfo CurrentLevelProgressInfo { get; set; } = LastCommonLevelSavedProgressInfo.Empty;

    /// <summary>The player's best result in each level, by the level's name.</summary>
    public Dictionary<string, CommonLevelSaveInfo> LevelsProgress { get; set; } = [];

    /// <summary>How many levels were won for the first time.</summary>
    public ChangeableValue<int> CompletedLevelsCount { get; set; } = new(0);

    /// <summary>How many bonus levels were won that do not count with the other levels.</summary>
    public int CompletedUntrackLevelsCount { get; set; }

    public int StartedLevelsCount { get; set; }

    public bool IsFirstLocationStarted { get; set; }

    /// <summary>How many runs of levels have ended, in whatever way.</summary>
    public ChangeableValue<int> BattlesCount { get; set; } = new(0);

    /// <summary>The number of the player's location. It grows without end: the normal locations begin again.</summary>
    public int CurrentLocationIndex { get; set; }

    public int CompletedLocationCount { get; set; }

    /// <summary>Whether the village has already held its celebration for the player, with gifts for Robin.</summary>
    public bool IsCelebrated { get; set; }

    /// <summary>Whether the player has been at the feast at the end of the road.</summary>
    public bool HasFeasted { get; set; }

    /// <summary>The place of the player's level within its location.</summary>
    public int CurrentLocationLevelIndex { get; set; }

    /// <summary>
    /// The level that was made last. By its name the player finds it again, wherever it stands on the road by then.
    /// </summary>
    public CurrentLevelAnalyticsInfo LastLevelAnalyticsInfo { get; set; }

    public int FullCompletedLevelsCount => CompletedLevelsCount.Value + CompletedUntrackLevelsCount;
}
