/*
 * Prepares the player's barn and the show info with which barn windows can be shown as examples.
 * Find picks the info by the type of the window. For the barn and its total profits it fills the
 * barn first and returns null. All of this changes the player's real barn data.
 */
using Farmstead.DebugMenu;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Cards;

public sealed class BarnExamples : WindowExamples
{
    private static BarnCardsManager Barn => BarnCardsManager.Instance;

    private static BarnBlueprintEntity Recipe => Barn.Blueprints.Values.First();

    protected override PopupShowInfo? Find(CanvasVisualBase window)
    {
        if (window is BarnPopup or BarnTotalProfitsPopup) Fill();
        return window switch
        {
            CardPopup => new CardPopupShowInfo { Card = Give(Barn.Entities.Values.First()) },
            BarnBlueprintPopup => new BarnBlueprintPopupShowInfo { BlueprintData = Recipe },
            CreateBarnBlueprintPopup => new CreateBarnBlueprintPopupShowInfo { Blueprint = Recipe },
            UpgradablePackInfoPopup => new UpgradablePackInfoPopupShowInfo { Controller = Barn.UpgradablePack },
            FakeUpgradablePackInfoPopup => new FakeUpgradablePackInfoShowInfo { Controller = Barn.UpgradablePack },
            _ => null,
        };
    }

    /// <summary>Gives the player three of four cards, some of them on higher levels, as after a few weeks.</summary>
    private static void Fill()
    {
        Barn.SaveData.IsFirstGiftLeft = Barn.FirstGift.IsLeft.Value = false;
        BarnUpgradeCurrencyHandler.Instance.SetResource(184, ResourceChangeInfo.EmptyCollect);
        // With ten or more cards found, cards and recipes stay as they are, so repeated calls do
        // not pile up copies.
        if (Barn.FoundCount.Value > 9) return;
        foreach (var (i, card) in Barn.Entities.Values.OrderBy(static card => card.Reward.Rarity.Priority).Index())
        {
            if (i % 4 == 2) continue;
            Barn.AddCard(new BarnCardCollectData(1, card.Reward), ResourceChangeInfo.EmptyCollect);
            // Card 7, for example, gets 7 % 5 = 2 upgrades, fewer if it reaches its best level
            // before.
            for (var level = 0; level < i % 5 && !card.Progression.IsMax; level++) card.UpgradeCardForce();
            // Replaces whatever count the steps above left with none, half or all of the next
            // level's copies: at i = 7 and a need of 5, 2.5 becomes 3.
            card.SaveData.CollectedExpValue.Value = MathF.Ceiling(card.Progression.ExpForNextLevel * (i % 3) / 2);
            if (card.SaveData.CurrentExpValue.Value > 0) card.ClearNew();
        }
        foreach (var recipe in Barn.Blueprints.Values.Take(2))
            Barn.AddBlueprint(new BlueprintCollectData(1, recipe.Reward), ResourceChangeInfo.EmptyCollect);
    }

    /// <summary>
    /// Adds four more copies at each call, without a step for packs.
    /// </summary>
    private static BarnCardEntity Give(BarnCardEntity card)
    {
        card.AddCollected(4, ResourceChangeInfo.EmptyCollect);
        return card;
    }
}
