/*
 * Raises a currency's four events, either together through Tell, as CurrencyHandler does, or
 * singly, as ComplexCurrencyHandler needs when it hooks these methods to the events of the
 * currency it stands for.
 */
namespace Farmstead.Money;

/// <summary>Tells listeners how the balance of a currency changes.</summary>
internal sealed class CurrencyNews(ICurrencyHandler currency)
{
    public event Action<CurrencyUpdateData>? Updated;

    public event Action? BalanceChanged;

    public event Action? SpendingChanged;

    public event Action? ConditionChanged;

    public void Tell(CurrencyUpdateData change)
    {
        // Listeners that get the amounts are told before those of the events without data.
        TellUpdate(change);
        TellBalance();
        TellSpending();
        TellCondition();
    }

    public void TellUpdate(CurrencyUpdateData change) => Listeners.Tell(Updated, change, currency);

    public void TellBalance() => Listeners.Tell(BalanceChanged, currency);

    public void TellSpending() => Listeners.Tell(SpendingChanged, currency);

    public void TellCondition() => Listeners.Tell(ConditionChanged, currency);
}
