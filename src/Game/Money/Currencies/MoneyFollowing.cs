using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>Lets code that shows money or asks for it say so once.</summary>
public static class MoneyFollowing
{
    extension(IFollower follower)
    {
        /// <summary>Calls a handler whenever the balance is another one, but not now.</summary>
        public void HearBalance(ICurrencyHandler currency, Action handler)
        {
            currency.OnUpdateBalanceEvent += handler;
            follower.AtEnd(() => currency.OnUpdateBalanceEvent -= handler);
        }

        /// <summary>Hands over each change of the balance.</summary>
        public void HearBalance(ICurrencyHandler currency, Action<CurrencyUpdateData> handler)
        {
            currency.UpdateBalance += handler;
            follower.AtEnd(() => currency.UpdateBalance -= handler);
        }

        /// <summary>
        /// Calls a handler whenever a payer may be able to pay more or less than before, if there is such a payer.
        /// </summary>
        public void Hear(ISpendImplementation? payer, Action handler)
        {
            if (payer is null) return;
            payer.OnSpendImplRefresh += handler;
            follower.AtEnd(() => payer.OnSpendImplRefresh -= handler);
        }
    }
}
