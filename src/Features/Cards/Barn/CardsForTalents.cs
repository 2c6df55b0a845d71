using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Perks;

namespace Farmstead.Cards;

/// <summary>Players from before the barn find cards there for the talents that Robin has.</summary>
internal static class CardsForTalents
{
    private static readonly ResourceChangeInfo Change = ResourceChangeInfo.Free("migrate", "migrate");

    public static void Give(BarnCardsManager barn)
    {
        foreach (var info in barn.Config.MigrationInfo)
        {
            if (PerksManager.Instance.GetPerk(info.Perk) is not { IsOwned: true } talent) continue;
            foreach (var card in info.CollectCards)
                Give(barn, barn.GetEntity(card), (float)talent.CurrentLevel.Value / talent.MaxLvl);
        }
    }

    /// <param name="share">How far the player has brought the talent, as a part of 1.</param>
    private static void Give(BarnCardsManager barn, BarnCardEntity card, float share)
    {
        card.Purchase();
        var level = MathUtils.RoundToInt(share * card.Progression.MaxLevel, ValueRoundType.RoundUp);
        var copies = card.Progression.ValueForLevel(level);
        card.SaveData.CurrentExpValue.Value += copies;
        barn.Reports.SendCardGet(card, MathUtils.RoundToInt(copies), isFirst: true, Change);
        barn.Reports.SendCardUpgrade(card, 0, level);
    }
}
