using Farmstead.Economy;
using Farmstead.Saving;

namespace Farmstead.Levels;

/// <summary>The save that holds the farm's level.</summary>
[SaveName("MainLevelSaveData")]
public sealed class MainLevelSaveData : StovanicSaveData
{
    /// <summary>The save of the farm's level; none until the first one is made.</summary>
    [StovanicSave] public LevelSaveData? LevelSave { get; set; }

    /// <summary>
    /// Opens the save of the farm's level; for the first level, takes over what an earlier version has kept elsewhere.
    /// </summary>
    public LevelSaveData OpenLevelSave()
    {
        if (LevelSave is not null) return LevelSave;
        var stations = StovanicSave.Instance.GetData<StationsSaveData>()!;
        LevelSave = new LevelSaveData();
        if (stations.Stations.Count == 0) return LevelSave;
        LevelSave.StationsSaveData.Migrate(stations);
        LevelSave.BoostersSaveData.Migrate(StovanicSave.Instance.GetData<BoostersSaveData>()!);
        LevelSave.QuestsSaveData.Migrate(StovanicSave.Instance.GetData<LevelQuestsSaveData>()!);
        LevelSave.Manager.Migrate(StovanicSave.Instance.GetData<LocalLevelsManagerSaveData>()!);
        return LevelSave;
    }

    /// <summary>
    /// A new version may give people in the level other places and habits, so theirs are not kept; what they have earned is. So
    /// are unopened parcels: missions count only who comes out of one.
    /// </summary>
    public override void ProcessApplicationUpdate(AppVersion old, AppVersion next)
    {
        if (LevelSave is not null) LevelSave.StateSave = new LevelStateSave { Packed = LevelSave.StateSave.Packed };
    }
}
