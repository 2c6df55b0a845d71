using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Saving;

namespace Farmstead.Festival;

/// <summary>
/// What earlier versions saved of their only festival building. The first level with such a building takes it over.
/// </summary>
[SaveName("FestivalBuildingSaveData")]
public sealed class FestivalBuildingSaveData : StovanicSaveData
{
    [StovanicSave] public ChangeableValue<float> CollectedAmount { get; private set; } = new();

    [StovanicSave] public int LastStageIndex { get; set; }

    public void HandOver(LevelFestivalBuildingSave level)
    {
        if (CollectedAmount.Value <= 0) return;
        if (level.CollectedAmount.Value <= 0) level.Migrate(CollectedAmount.Value, LastStageIndex);
        (CollectedAmount.Value, LastStageIndex) = (0, 0);
    }
}
