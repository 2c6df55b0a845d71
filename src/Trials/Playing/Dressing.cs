using Farmstead.Skins;

namespace Farmstead.Trials;

/// <summary>
/// Knows what a player does in the wardrobe: puts on the clothes that earn most, and makes them better with those that nobody
/// needs.
/// </summary>
/// <param name="isPlain">Takes all that off again, for some of what is found is worn at once.</param>
internal sealed class Dressing(bool isPlain)
{
    /// <summary>Whether there is something to do in the wardrobe.</summary>
    public bool IsWorthAVisit => LocalSkinsHandler.Instance.Handlers.Any(store => FindPiece(store) is not null);

    /// <summary>The button to press next in the wardrobe, at last the way out.</summary>
    public SceneObject Choose(InventoryScreen wardrobe)
    {
        foreach (var section in wardrobe.Sections.OfType<ItemsInventorySection>())
        {
            if (FindPiece((ICharacterSkinsHandler)section.SkinHandler) is not { } piece) continue;
            return section.IsActive.Value
                ? section.FindView(piece)!.Object : section.SelectSectionButton!.Object;
        }
        return wardrobe.Object.Find("close")!;
    }

    public SceneObject Choose(InventoryItemPopup popup) =>
        popup.ShowData is not InventoryItemPopupShowInfo info ? popup.CloseButtons[0].Object
        : info.SkinData.Skin.IsUsed ? (isPlain ? popup.UnWearButton : popup.UpgradeButton).Object
        : popup.WearButton.Object;

    public static SceneObject Choose(InventoryItemUpgradePopup popup, IReadOnlyList<SceneObject> seen) =>
        popup.ShowData is InventoryItemUpgradePopupShowInfo { SkinReward.CanUpgrade.Value: false } ? popup.CloseButtons[^1].Object
        : seen.FirstOrDefault(static thing => thing.Name == "all") ?? popup.Object.Find("grow")!;

    /// <summary>
    /// The piece of clothing to press: the best one, when it is not worn or could get better. A player who goes without clothes
    /// takes off what they wear.
    /// </summary>
    private SkinRewardEntity? FindPiece(ICharacterSkinsHandler store)
    {
        if (store.UsedSkinEntity is not { } worn) return null;
        if (isPlain) return worn.Reward.IsDefault ? null : worn;
        if (store.PurchasedSkinEntities.Values.SelectMany(static alike => alike).MaxBy(Income) is not { } best) return null;
        return Income(best) > Income(worn) ? best : store.UsedLocal!.CanUpgrade.Value ? worn : null;
    }

    private static float Income(SkinRewardEntity piece) =>
        piece.Reward is ILocalSkinReward reward
        ? reward.RarityConfig.IncomeProfit?.ValueCurveByLevel.Evaluate(reward.Level(piece)) ?? 0 : 0;
}
