/*
 * Changes a figure's skin and its animator's carrying flag together, so that what it holds and how
 * it moves agree.
 */
using Farmstead.Economy;

namespace Farmstead.Service;

/// <summary>Goods in the hands of staff and guests.</summary>
internal static class HandExtensions
{
    private const SkinType Hand = SkinType.HandR;

    /// <summary>
    /// Null goods hand on a null skin, yet IsCarrying still becomes true.
    /// </summary>
    public static void PutInHand(this Character character, StationConfig? goods)
    {
        character.ObjectSkinController?.SetSkin(goods?.PurchasedOrderSkinInfo, true);
        character.AnimatorController.IsCarrying = true;
    }

    public static void EmptyHand(this Character character)
    {
        character.ObjectSkinController?.ClearSkinForType(Hand);
        character.AnimatorController.IsCarrying = false;
    }
}
