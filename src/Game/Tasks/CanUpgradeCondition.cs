using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Tasks;

/// <summary>
/// A condition that holds while the player can still buy so many upgrades in the level; also as long as there is no level to ask.
/// </summary>
public sealed class CanUpgradeCondition : OneCommonConditionBase
{
    [Authored(Needed = true)] private int _count;

    public override IConditionController ConditionController => LevelsManager.Instance;

    protected override bool IsSuccessImpl => Level.Current is not { } level
        || level.BoostersController.BoosterInfos.Count(static upgrade => !upgrade.IsPurchased.Value) >= _count;
}
