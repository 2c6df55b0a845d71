using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>Something that a village builds for its festivals. Goals and missions know it by this.</summary>
public sealed class FestivalBuildingConfig : ConfigAsset
{
    [Authored] public string Id { get; private set; } = "";

    /// <summary>Conditions that all hold when the building begins; until then only its site is there.</summary>
    [Authored] public List<CommonConditionBase> UnlockConditions { get; private set; } = [];
}

/// <summary>The village begins to build.</summary>
public sealed class FestivalLevelDescriptionExt : LevelDescriptionExt
{
    [Authored] private FestivalBuildingConfig _config = null!;

    protected override IReadOnlyList<CommonConditionBase> Conditions => _config.UnlockConditions;
}
