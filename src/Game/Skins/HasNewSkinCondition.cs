using Farmstead.Core;

namespace Farmstead.Skins;

/// <summary>Holds once the player has a piece of clothing of their own.</summary>
public sealed class HasNewSkinCondition : OneCommonConditionBase
{
    public override IConditionController ConditionController => LocalSkinsHandler.Instance.HasSkinListener;

    protected override bool IsSuccessImpl => LocalSkinsHandler.Instance.SpareClothes.Any();
}
