/*
 * Prepares example contents for the wardrobe's windows. Find chooses by the type of the window:
 * some have the whole wardrobe filled first, and popups about one piece get that piece in their
 * show info. FillWardrobe and Give collect through the shared stores, so showing an example
 * changes what the player has.
 */
using Farmstead.DebugMenu;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Skins;

public sealed class SkinExamples : WindowExamples
{
    /// <summary>A piece of clothing that is made from a drawing.</summary>
    private static IItemSkinReward Clothing => LocalSkinsHandler.Instance.AvailableWearItems.Values
        .SelectMany(static alike => alike).First(static piece => piece.CharacterSkinInfo.BlueprintReward is not null);

    /// <summary>
    /// Cannot be null, since Clothing picks only a piece whose BlueprintReward is set.
    /// </summary>
    private static ISkinReward Drawing => Clothing.CharacterSkinInfo.BlueprintReward!;

    protected override PopupShowInfo? Find(CanvasVisualBase window)
    {
        // InventoryScreen, for one, gets null from the switch below: the filled stores are its
        // whole example.
        if (window is InventoryScreen or InventoryItemPopup or InventoryItemUpgradePopup
            or InventoryKitsPopup or InventoryFullProfitPopup)
            FillWardrobe();
        return window switch
        {
            ProgressSkinPopup => new ProgressSkinPopupShowInfo { Reward = Clothing },
            EarnedPiecePopup => new EarnedPiecePopupShowInfo { Piece = Give<LocalCharacterSkinExt>(Content.Load<HeadSkinReward>("Clothes/Pieces/ChickNest")!) },
            InventoryItemPopup => new InventoryItemPopupShowInfo { SkinData = Give<LocalCharacterSkinExt>(Clothing) },
            InventoryItemUpgradePopup => new InventoryItemUpgradePopupShowInfo { SkinReward = Give<LocalCharacterSkinExt>(Clothing) },
            InventoryBlueprintPopup => new InventoryBlueprintPopupShowInfo { BlueprintData = Give<BlueprintSkinExt>(Drawing) },
            CreateBlueprintPopup => new CreateBlueprintPopupShowInfo { BlueprintSkinData = Give<BlueprintSkinExt>(Drawing) },
            _ => null,
        };
    }

    /// <summary>Gives Robin everything that chests hold, and some of it twice, and lets him wear a whole set.</summary>
    private static void FillWardrobe()
    {
        var pieces = LocalSkinsHandler.Instance.Handlers.SelectMany(static store => store.AvailableSkinsRewards.Values)
            .Where(static piece => piece is { IsDefault: false, OfferTag: not { Length: > 0 } }).ToList();
        // The pieces at places 0, 3, 6 and so on are collected a second time, so seven pieces make
        // ten collections.
        foreach (var piece in pieces.Concat(pieces.Where(static (_, i) => i % 3 == 0)))
            piece.LockedData.Collect(ResourceChangeInfo.EmptyCollect);
        // The skip counts across a whole store, not per id, so only its first two pieces are left
        // as they were.
        foreach (var store in LocalSkinsHandler.Instance.Handlers)
            foreach (var piece in store.PurchasedSkinEntities.Values.SelectMany(static alike => alike).Skip(2)) piece.SetNew(false);
        // The list is copied, so that putting a piece on cannot disturb the loop.
        foreach (var piece in LocalSkinsHandler.Instance.KitsController.Kits.Values.First().BestPieces.ToList()) piece.Skin.Use();
    }

    private static T Give<T>(ISkinReward piece) where T : SkinEntityExt
    {
        piece.LockedData.Collect(ResourceChangeInfo.EmptyCollect);
        // Index 0 is the oldest copy, which exists once the piece is collected. T has to be an
        // extension that this kind of piece carries.
        return piece.SkinEntity(0).Exts.GetExt<T>()!;
    }
}
