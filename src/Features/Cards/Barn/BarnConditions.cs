using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Cards;

/// <summary>A condition that holds when a card of the barn has reached at least a certain level.</summary>
public sealed class BarnCardMinLevelCondition : OneCommonConditionBase
{
    [Authored] private BarnCardsReward _card = null!;

    /// <summary>The level that the card must have reached, counted from 0.</summary>
    [Authored] private int _minLevel;

    public override IConditionController ConditionController => Card;

    protected override bool IsSuccessImpl => Card.Progression.CurrentLevel >= _minLevel;

    private BarnCardEntity Card => BarnCardsManager.Instance.GetEntity(_card);

    public override string FailTextValue(in ConditionFailInfo info) => (_minLevel + 1).ToString(CultureInfo.InvariantCulture);
}

/// <summary>A condition that holds when the player has found any card of the barn.</summary>
public sealed class HasAnyBarnCardCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => BarnCardsManager.Instance.FoundCount;

    protected override bool IsSuccessImpl => BarnCardsManager.Instance.FoundCount.Value > 0;
}

/// <summary>A condition that holds while any card of the barn, found or not, is below its best level.</summary>
public sealed class UnfinishedBarnCardCondition : OneCommonConditionBase
{
    public override IConditionController? ConditionController => null;

    protected override bool IsSuccessImpl => BarnCardsManager.Instance.Entities.Values.Any(static card => !card.Progression.IsMax);
}
