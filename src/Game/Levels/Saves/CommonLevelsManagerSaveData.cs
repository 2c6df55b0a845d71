using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Levels;

/// <summary>The run of a level that the player was in, as earlier versions kept it.</summary>
[SaveName("CommonLevelsManagerSaveData")]
public sealed class CommonLevelsManagerSaveData : StovanicSaveData
{
    [StovanicSave] public LastCommonLevelSavedProgressInfo CurrentLevelProgressInfo { get; private set; } =
        LastCommonLevelSavedProgressInfo.Empty;

    public override void SaveMigrate()
    {
        CurrentLevelProgressInfo = OutsideServices.Current.LegacySaves.Load(
            "last_started_level_info", ILegacySaves.CommonFile, LastCommonLevelSavedProgressInfo.Empty);
    }
}
