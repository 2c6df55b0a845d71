using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>Lets code that shows money or asks for it follow a balance in one line.</summary>
public static class MoneyFollowing
{
    extension(IFollower follower)
    {
        /// <summary>Calls a handler whenever a currency's balance has changed, but not now.</summary>
        public void HearBalance(ICurrencyHandler currency, Action handler)
        {
            currency.OnUpdateBalanceEvent += handler;
            follower.AtEnd(() => currency.OnUpdateBalanceEvent -= handler);
        }

        /// <summary>Hands over each change of a currency's balance.</summary>
        public void HearBalance(ICurrencyHandler currency, Action<CurrencyUpdateData> handler)
        {
            currency.UpdateBalance += handler;
            follower.AtEnd(() => currency.UpdateBalance -= handler);
        }

        /// <summary>
        /// Calls a handler whenever a currency, or whatever else a price is paid with, may pay more or less than before; never
        /// where nothing pays.
        /// </summary>
        public void Hear(ISpendImplementation? payer, Action handler)
        {
            if (payer is null) return;
            payer.OnSpendImplRefresh += handler;
            follower.AtEnd(() => payer.OnSpendImplRefresh -= handler);
        }
    }
}
