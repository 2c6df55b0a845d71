using Farmstead.Skins;

namespace Farmstead.Desktop;

/// <summary>Knows what a player does in the wardrobe: puts on what earns most, and makes it better with what nobody needs.</summary>
internal static class Dressing
{
    /// <summary>There is something to do.</summary>
    public static bool IsWorthAVisit => LocalSkinsHandler.Instance.Handlers.Any(static store => FindPiece(store) is not null);

    /// <summary>What to press next, at last the way out.</summary>
    public static SceneObject Choose(InventoryScreen wardrobe)
    {
        foreach (var section in wardrobe.Sections.OfType<ItemsInventorySection>())
        {
            if (FindPiece((ICharacterSkinsHandler)section.SkinHandler) is not { } piece) continue;
            return section.IsActive.Value ? section.CreatedButtons.First(view => view.Entity == piece).Object : section.SelectSectionButton!.Object;
        }
        return wardrobe.Object.Find("close")!;
    }

    public static SceneObject Choose(InventoryItemPopup popup) =>
        popup.ShowData is not InventoryItemPopupShowInfo info ? popup.CloseButtons[0].Object
        : info.SkinData.Skin.IsUsed ? popup.UpgradeButton.Object
        : popup.WearButton.Object;

    public static SceneObject Choose(InventoryItemUpgradePopup popup, IReadOnlyList<SceneObject> seen) =>
        popup.ShowData is InventoryItemUpgradePopupShowInfo { SkinReward.CanUpgrade.Value: false } ? popup.CloseButtons[^1].Object
        : seen.FirstOrDefault(static thing => thing.Name == "all") ?? popup.Object.Find("grow")!;

    /// <summary>The best piece, when it is not worn or could get better.</summary>
    private static SkinRewardEntity? FindPiece(ICharacterSkinsHandler store)
    {
        var best = store.PurchasedSkinEntities.Values.SelectMany(static alike => alike).MaxBy(Income);
        if (best is null || store.UsedSkinEntity is not { } worn) return null;
        return Income(best) > Income(worn) ? best : store.UsedLocal!.CanUpgrade.Value ? worn : null;
    }

    private static float Income(SkinRewardEntity piece) =>
        piece.Reward is ILocalSkinReward reward ? reward.RarityConfig.IncomeProfit?.ValueCurveByLevel.Evaluate(reward.Level(piece)) ?? 0 : 0;
}
