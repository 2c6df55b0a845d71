namespace Farmstead.Money;

/// <summary>A payer of prices: a currency, several prices together, or an advert.</summary>
public interface ISpendImplementation
{
    /// <summary>Raised when a currency, or whatever else pays a price, can perhaps pay more or less than before.</summary>
    event Action? OnSpendImplRefresh;

    /// <summary>What the statistics call this way to pay, such as an advert.</summary>
    string AnalyticsPurchaseType { get; }

    bool CanSpendValue(double value);

    /// <summary>
    /// Pays a price if that is possible, and answers through the request's callback: money at once, an advert when it is over.
    /// </summary>
    void TrySpendValue(SpendInfo spendInfo);
}

/// <summary>A request to pay a price.</summary>
/// <param name="Callback">Told whether the price was paid. Without a listener nothing is paid.</param>
public record struct SpendInfo(Action<bool>? Callback, double Value, ResourceChangeInfo ChangeInfo);
