using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Festival;

/// <summary>Holds while steps of a festival building are left to build in the level.</summary>
public sealed class UnfinishedBuildingCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => LevelsManager.Instance;

    protected override bool IsSuccessImpl =>
        Level.Current?.FestivalBuilding is { Building.IsOpen: true, IsBuildingComplete: false };
}
