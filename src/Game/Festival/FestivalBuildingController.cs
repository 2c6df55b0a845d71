using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>The festival's building in the level. There is no festival yet.</summary>
public sealed class FestivalBuildingController : LevelController
{
    /// <summary>Left out, the level has none.</summary>
    [Authored] private SceneObject? _building;

    public bool HasBuilding => _building is not null;
}

/// <summary>What is saved of it.</summary>
public sealed class LevelFestivalBuildingSave;
