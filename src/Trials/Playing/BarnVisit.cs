using Farmstead.Cards;
using Farmstead.Offers;

namespace Farmstead.Trials;

/// <summary>Knows what a player does in the barn: takes packs, makes cards better, and cooks after the recipes.</summary>
internal static class BarnVisit
{
    /// <summary>The barn has a free pack of cards to give away.</summary>
    public static bool HasGift =>
        Barn is { IsOpen: true } barn && barn.CycleRewardEntities.Exists(static gift => gift.IsNotification.Value);

    /// <summary>Whether there is something to do in the barn.</summary>
    public static bool IsWorthAVisit => HasGift || Barn is { IsOpen: true } barn
        && (CardPackHandler.Instance.ClosedCount.Value > 0
            || barn.UpgradablePack.UnCollectedProgressionReward.Value is not null
            || barn.Entities.Values.Any(static card => card.UpgradeAvailable.Value)
            || barn.Blueprints.Values.Any(static recipe => recipe.CanCreate.Value));

    /// <summary>Whether a button only sells stamps, though no card waits for any.</summary>
    public static bool IsUseless(SceneObject button) =>
        button.GetAbove<ShopUiElement>()?.ElementConfig.GetExt<RewardElementConfigExt>()?.RewardInfo.RewardsList is { } sold
        && sold.All(static thing => thing.Reward is BarnUpgradeCurrency)
        && !Barn.Entities.Values.Any(static card =>
            card is { SaveData.IsPurchased.Value: true, CanUpgradeByProgress: true, UpgradeAvailable.Value: false });

    private static BarnCardsManager Barn => BarnCardsManager.Instance;

    /// <summary>
    /// What to press in the barn: the present for better packs, a recipe or a card with which something can be done; none when
    /// nothing is left to do there.
    /// </summary>
    public static SceneObject? Choose(BarnPopup barn) =>
        Barn.UpgradablePack.UnCollectedProgressionReward.Value is not null ? barn.Object.Find("present")
        : barn.CardsContainer.CardViews.FirstOrDefault(static view => view switch
        {
            BarnBlueprintView recipe => recipe.Entity.CanCreate.Value,
            BarnCardView card => card.Entity.UpgradeAvailable.Value,
            _ => false,
        })?.CardViewRoot.Object;

    public static SceneObject Choose(BarnBlueprintPopup recipe) =>
        (recipe.View.Entity.CanCreate.Value ? recipe.Object.Find("make") : null) ?? recipe.CloseButtons[^1].Object;
}
