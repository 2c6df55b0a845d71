using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Start;

/// <summary>
/// What is saved of the player's name, and of how near they are to earning clothes. The rest is what earlier versions counted
/// here; the levels take their part over once.
/// </summary>
[SaveName("CommonStatisticsManagerData")]
public sealed class CommonStatisticsManagerData : StovanicSaveData
{
    /// <summary>How often the player was shown that a piece of clothing has come a step nearer.</summary>
    [StovanicSave] public int OpenedGettingSkinsScreenCount { get; set; }

    [StovanicSave] public ChangeableValueObject<string> PlayerName { get; private set; } = new("");

    [StovanicSave] public AdType LastAdType { get; private set; }

    [StovanicSave] public string LastAdPlacement { get; private set; } = "";

    /// <summary>
    /// How far the player came in each level, as earlier versions counted it. None for players who never had such a version,
    /// and for those whose levels have taken it over.
    /// </summary>
    [StovanicSave] public Dictionary<string, CommonLevelSaveInfo>? LevelsProgress { get; set; }

    [StovanicSave] public ChangeableValue<int> CompletedLevelsCount { get; private set; } = new(0);

    [StovanicSave] public int CompletedBonusLevelsCount { get; private set; }

    [StovanicSave] public int StartedLevelsCount { get; private set; }

    [StovanicSave] public bool IsFirstLocationStarted { get; private set; }

    [StovanicSave] public ChangeableValue<int> BattlesCount { get; private set; } = new(0);

    [StovanicSave] public int CurrentLocationIndex { get; private set; }

    [StovanicSave] public int CompletedLocationCount { get; private set; }

    [StovanicSave] public int CurrentLocationLevelIndex { get; private set; }

    [StovanicSave] public CurrentLevelAnalyticsInfo LastLevelAnalyticsInfo { get; private set; }

    public override void SaveMigrate()
    {
        OpenedGettingSkinsScreenCount = Load("opened_getting_skins_screen_count", 0);
        PlayerName.Value = Load("player_name", "");
        LastAdType = Load("last_ad_type", AdType.None);
        LastAdPlacement = Load("last_ad_placement", "");
        LevelsProgress = Load<Dictionary<string, CommonLevelSaveInfo>?>("common_levels_progress", null);
        CompletedLevelsCount.Value = Load("completed_levels_count", 0);
        CompletedBonusLevelsCount = Load("completed_bonus_levels_count", 0);
        StartedLevelsCount = Load("started_levels_count", 0);
        BattlesCount.Value = Load("battles_count", 0);
        CurrentLocationIndex = Load("current_location_index", 0);
        CurrentLocationLevelIndex = Load("current_location_level_index", 0);
        LastLevelAnalyticsInfo = Load("current_Level_Analytics_Info", default(CurrentLevelAnalyticsInfo));
        CompletedLocationCount = CurrentLocationIndex;
    }

    private static T Load<T>(string key, T missing) =>
        OutsideServices.Current.LegacySaves.Load(key, ILegacySaves.CommonFile, missing);
}
