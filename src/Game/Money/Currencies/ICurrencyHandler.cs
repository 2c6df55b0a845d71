namespace Farmstead.Money;

/// <summary>What a currency tells those who show its balance.</summary>
/// <param name="isForce">Another currency has taken the place of the old one: there is no change to animate.</param>
public readonly record struct CurrencyUpdateData(double newBalance, double oldBalance, bool isForce);

/// <summary>Keeps the player's money of one currency.</summary>
public interface ICurrencyHandler : IResourceHandler<double>
{
    /// <summary>Raised with the currency's balance now and at the last time.</summary>
    event Action<CurrencyUpdateData>? UpdateBalance;

    event Action? OnUpdateBalanceEvent;

    double Balance { get; }

    CurrencyDataConfig CurrencyData { get; }

    string MarketingName { get; }

    string AnalyticsName { get; }

    /// <summary>Remembers the currency's present balance: the next change that is announced counts from there.</summary>
    void RememberBalance();
}

/// <summary>Pays from a currency at once, whatever kind of store the money lies in.</summary>
public static class CurrencyPaying
{
    extension<T>(T currency) where T : ICurrencyHandler, ISpendImplementation
    {
        public bool IsEnoughCurrency(double needAmount) => currency.CanSpendValue(needAmount);

        /// <summary>Pays from a currency; false when there is not enough, and then nothing changes.</summary>
        public bool TrySpend(SpendInfo spendInfo)
        {
            if (!currency.CanSpendValue(spendInfo.Value)) return false;
            currency.RemoveResource(spendInfo.Value, spendInfo.ChangeInfo);
            return true;
        }

        /// <summary>Pays from a currency, but only for somebody who waits for the answer.</summary>
        internal void SpendAndAnswer(SpendInfo spendInfo)
        {
            if (spendInfo.Callback is { } answer) answer(currency.TrySpend(spendInfo));
        }
    }
}

/// <summary>A currency that stands for another one, which can be exchanged.</summary>
public interface IComplexHandler
{
    event Action? OnPreComplexRefreshed;

    event Action? OnComplexRefreshed;
}
