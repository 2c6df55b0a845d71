using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Tasks;

/// <summary>A condition that holds while somebody can still be hired in the level.</summary>
public sealed class CanHireCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => LevelsManager.Instance;

    protected override bool IsSuccessImpl => Level.Current?.BoostersController.BoosterInfos
        .Any(static upgrade => upgrade is { ImplData: AddEmployeeUpgradeData, IsPurchased.Value: false }) == true;
}
