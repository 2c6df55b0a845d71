using Farmstead.Core;

namespace Farmstead.Rewards;

/// <summary>Holds while the player has a closed chest.</summary>
public sealed class HasChestCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => ChestsHandler.Instance.Count;

    protected override bool IsSuccessImpl => ChestsHandler.Instance.Count.Value > 0;
}
