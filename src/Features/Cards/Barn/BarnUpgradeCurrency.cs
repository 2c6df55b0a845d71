using Farmstead.Money;
using Farmstead.Rewards;

namespace Farmstead.Cards;

/// <summary>The currency that makes the cards of the barn better.</summary>
public sealed class BarnUpgradeCurrency() : OwnCurrencyReward<BarnUpgradeCurrencyHandler>(RewardTypes.BarnCurrency)
{
    public override bool CanCollect => BarnCardsManager.IsStarted && BarnCardsManager.Instance.IsOpen;
}
