using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>A building that a village puts up for its festivals. Goals and missions know it by this config.</summary>
public sealed class FestivalBuildingConfig : ConfigAsset
{
    [Authored, Guid] public string Id { get; private set; } = "";

    /// <summary>
    /// Conditions that must all hold before the festival building is begun; until then only its site is there.
    /// </summary>
    [Authored] public List<CommonConditionBase> UnlockConditions { get; private set; } = [];
}

/// <summary>Tells the player that the village begins to build for its festivals in the next level.</summary>
public sealed class FestivalLevelDescriptionExt : LevelDescriptionExt
{
    [Authored] private FestivalBuildingConfig _config = null!;

    protected override IReadOnlyList<CommonConditionBase> Conditions => _config.UnlockConditions;
}
