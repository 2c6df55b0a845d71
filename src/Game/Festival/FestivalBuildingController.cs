using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>The festival's building in the level. There is no festival yet.</summary>
public sealed class FestivalBuildingController : LocalLevelExt
{
    /// <summary>Left out, the level has none.</summary>
    [Authored] private SceneObject? _building;

    public bool HasBuilding => _building is not null;
}

public static class FestivalLevel
{
    extension(Level level)
    {
        /// <summary>None in a level whose extensions do not name it.</summary>
        public FestivalBuildingController? FestivalBuilding => level.Exts.GetExt<FestivalBuildingController>();
    }
}

/// <summary>What is saved of it.</summary>
public sealed class LevelFestivalBuildingSave;
