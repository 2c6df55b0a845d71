/*
 * Debug buttons that add cards and recipes through the barn's manager, or upgrade the cards
 * directly.
 */
using Farmstead.DebugMenu;
using Farmstead.Economy;

namespace Farmstead.Cards;

/// <summary>Fills the barn.</summary>
public sealed class BarnDebugRows : DebugRows
{
    private static readonly ResourceChangeInfo Change = new("debug");

    private static BarnCardsManager Barn => BarnCardsManager.Instance;

    public override IEnumerable<ElementBase> Create()
    {
        yield return new CurrencyElement(BarnUpgradeCurrencyHandler.Instance);
        // Each pass has its own count, so the buttons still add 1, 10 and 100 when pressed after
        // the loop has ended.
        foreach (var count in (int[])[1, 10, 100])
            yield return new ButtonElement($"Every card x{count}", () => AddCards(count));
        yield return new ButtonElement("Every recipe", AddRecipes);
        yield return new ButtonElement("Best cards", UpgradeAll);
    }

    private static void AddCards(int count)
    {
        foreach (var card in Barn.Entities.Values) Barn.AddCard(new BarnCardCollectData(count, card.Reward), Change);
    }

    private static void AddRecipes()
    {
        foreach (var recipe in Barn.Blueprints.Values) Barn.AddBlueprint(new BlueprintCollectData(1, recipe.Reward), Change);
    }

    private static void UpgradeAll()
    {
        // The inner loop ends only when IsMax turns true, so UpgradeCardForce has to bring the
        // card forward; one already at its maximum is skipped.
        foreach (var card in Barn.Entities.Values)
            while (!card.Progression.IsMax) card.UpgradeCardForce();
    }
}
