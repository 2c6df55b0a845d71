using Farmstead.Saving;

namespace Farmstead.Levels;

/// <summary>
/// How the player came to the level. Earlier versions saved it apart from the level; the farm's next level takes it over.
/// </summary>
[SaveName("LocalLevelsManagerSaveData")]
public sealed class LocalLevelsManagerSaveData : StovanicSaveData
{
    [StovanicSave] public LocationChangeType LevelChangeType { get; set; } = LocationChangeType.NextLevel;

    [StovanicSave] public LocationChangeState ChangeState { get; set; }
}
