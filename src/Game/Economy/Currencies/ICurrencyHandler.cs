namespace Farmstead.Economy;

/// <summary>What a currency tells those who show it.</summary>
/// <param name="isForce">Another currency has taken the place of the old one: there is no change to animate.</param>
public readonly record struct CurrencyUpdateData(double newBalance, double oldBalance, bool isForce);

/// <summary>A store of money.</summary>
public interface ICurrencyHandler : IResourceHandler<double>
{
    /// <summary>With the balance now and at the last time.</summary>
    event Action<CurrencyUpdateData>? UpdateBalance;

    event Action? OnUpdateBalanceEvent;

    double Balance { get; }

    CurrencyDataConfig CurrencyData { get; }

    string MarketingName { get; }

    string AnalyticsName { get; }

    /// <summary>Lets the next announcement begin from the present balance.</summary>
    void RememberBalance();
}

/// <summary>Stands for another currency, which can be exchanged.</summary>
public interface IComplexHandler
{
    event Action? OnPreComplexRefreshed;

    event Action? OnComplexRefreshed;
}
