/*
 * Fills the barn from debug buttons, working on the cards and recipes that BarnCardsManager has
 * already created. The adding buttons go through its AddCard and AddBlueprint, so packs get better
 * too. The upgrade button works on the card entities directly and leaves the progress of packs
 * alone.
 */
using Farmstead.DebugMenu;

namespace Farmstead.Cards;

/// <summary>Fills the barn with cards, from the debug menu.</summary>
public sealed class BarnDebugRows : DebugRows
{
    private static BarnCardsManager Barn => BarnCardsManager.Instance;

    public override IEnumerable<ElementBase> Create()
    {
        yield return new ButtonElement("Add all barn cards", static () => AddCards(1));
        yield return new ButtonElement("Add all barn cards x10", static () => AddCards(10));
        yield return new ButtonElement("Add all barn cards x100", static () => AddCards(100));
        yield return new ButtonElement("UPGRADE MAX all barn cards", UpgradeAll);
        yield return new ButtonElement("Add all barn blueprints", AddRecipes);
    }

    /// <summary>
    /// Packs gain one step per card, whatever the count: with 20 cards, x100 adds 2000 copies but
    /// only 20 steps.
    /// </summary>
    private static void AddCards(int count)
    {
        foreach (var card in Barn.Entities.Values)
            Barn.AddCard(new BarnCardCollectData(count, card.Reward), MarketingManager.ChangeInfo);
    }

    private static void AddRecipes()
    {
        foreach (var recipe in Barn.Blueprints.Values)
            Barn.AddBlueprint(new BlueprintCollectData(1, recipe.Reward), MarketingManager.ChangeInfo);
    }

    private static void UpgradeAll()
    {
        foreach (var card in Barn.Entities.Values)
        {
            if (!card.SaveData.IsPurchased.Value) card.Purchase();
            while (!card.Progression.IsMax) card.UpgradeCardForce();
            // Forced upgrades use up copies that the player never had: the count must not stay below 1.
            card.SaveData.CollectedExpValue.Value = Math.Max(1, card.SaveData.CollectedExpValue.Value);
        }
    }
}
