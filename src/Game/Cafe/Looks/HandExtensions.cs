using Farmstead.Economy;

namespace Farmstead.Cafe;

/// <summary>Puts goods into the hands of staff and guests, and takes them away again.</summary>
internal static class HandExtensions
{
    private const SkinType Hand = SkinType.HandR;

    public static void PutInHand(this Character character, StationConfig? goods)
    {
        character.ObjectSkinController?.SetSkin(goods?.PurchasedOrderSkinInfo, true);
        character.AnimatorController.IsCarrying = true;
    }

    /// <summary>Lets a figure put away the goods in its hand for a gesture, and take them again.</summary>
    public static void SwitchHand(this Character character, bool isHolding)
    {
        if (character.ObjectSkinController?.SkinElementForType(Hand) is not { CreatedObjects.Count: > 0 } hand) return;
        foreach (var goods in hand.CreatedObjects) goods.Active = isHolding;
        character.AnimatorController.IsCarrying = isHolding;
    }

    public static void EmptyHand(this Character character)
    {
        character.ObjectSkinController?.ClearSkinForType(Hand);
        character.AnimatorController.IsCarrying = false;
    }
}
