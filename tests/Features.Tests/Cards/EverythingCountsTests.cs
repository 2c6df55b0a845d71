/*
 * Takes each card in the content up to its highest level and reads the profits it brings. xUnit
 * creates the class anew for each test, so neither test sees cards the other has upgraded, and
 * Dispose ends the game.
 */
using Farmstead.Cards;
using Farmstead.Economy;

namespace Farmstead.Features.Tests.Cards;

/// <summary>Looks at all content: no upgrade is paid for nothing, and no bonus is only written about.</summary>
[Collection(RunningGame.Name)]
public sealed class EverythingCountsTests : IDisposable
{
    private readonly MoneyGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EachUpgradeOfACardReadsDifferently()
    {
        foreach (var card in BarnCardsManager.Instance.Entities.Values)
        {
            card.Purchase();
            // The text is read again after each upgrade, so each level is compared with the one
            // just before it.
            for (var before = Read(card); !card.Progression.IsMax; before = Read(card))
            {
                card.UpgradeCardForce();
                Assert.True(before != Read(card), $"{card.Reward.Id} reads {before} on level {card.Progression.CurrentLevel} as before");
            }
        }
    }

    /// <summary>What boosts and festivals raise is tried with them.</summary>
    [Fact]
    public void CardsRaiseEveryChannelThatClothesDoNot()
    {
        foreach (var card in BarnCardsManager.Instance.Entities.Values)
        {
            card.Purchase();
            while (!card.Progression.IsMax) card.UpgradeCardForce();
        }
        // These channels stay without an addition even with all cards at their best. A new one
        // fails here until a card raises it or it is listed, in sorted order.
        string[] byOthers = ["income_booster", "perfect_dish_main", "produce_speed_main", "stations_income", "worker_speed_main"];
        Assert.Equal(byOthers, ProfitService.Instance.AllProfits.Where(static p => p.AdditionalValue <= 0).Select(static p => p.Id).Order());
    }

    private static string Read(BarnCardEntity card) => string.Join(", ", card.Profits.Where(static p => p.IsOpened.Value)
        .Select(static p => p.Info.Config.ValueConvert.GetUiValue(p.CurrentProfitValue.Value)));
}
