using Farmstead.Outside;
using Keys = Farmstead.Outside.AnalyticsKeys.Currency;

namespace Farmstead.Money;

/// <summary>
/// Does the sums for a currency: changes its balance, reports every change, and knows which balance was last announced.
/// </summary>
internal sealed class CurrencyAccount : IAnalyticsGlobalExt
{
    private readonly ICurrencySaveData _saveData;
    private readonly Dictionary<string, object> _analyticsParams = [];
    private double _oldBalance;

    /// <summary>The balance that the last event told, and how.</summary>
    private (double Balance, string? Text) _told;

    public CurrencyAccount(ICurrencySaveData saveData, CurrencyDataConfig config)
    {
        (_saveData, Config) = (saveData, config);
        if (!double.IsFinite(saveData.Balance))
        {
            Log.Warning($"The balance of {config.Name} is {saveData.Balance}, which is no amount. It starts anew.");
            saveData.Balance = -1;
        }
        if (saveData.Balance < 0) saveData.Balance = config.DefaultValue;
        _oldBalance = saveData.Balance;
        if (config.BalanceAnalyticsName.Length > 0) AnalyticsManager.Instance.RegisterGlobalExt(this);
    }

    public CurrencyDataConfig Config { get; }

    public double Balance => _saveData.Balance;

    public string AnalyticsName => Config.DefaultReward?.AnalyticsName ?? "";

    /// <summary>Stores the currency's new balance and says by how much it differs from the old one.</summary>
    public double Store(double newValue)
    {
        var change = newValue - _saveData.Balance;
        _saveData.Balance = newValue;
        return change;
    }

    /// <param name="fillEvent">Adds what else there is to tell about the currency to the event for the statistics.</param>
    public void Report(double change, ResourceChangeInfo changeInfo, Action<Dictionary<string, object>>? fillEvent = null) =>
        Report(Config.ChangeAnalyticsName, change, changeInfo, fillEvent);

    public void Report(
        string eventName, double change, ResourceChangeInfo changeInfo, Action<Dictionary<string, object>>? fillEvent)
    {
        if (eventName.Length == 0) return;
        _analyticsParams.Clear();
        _analyticsParams[Keys.CategoryParameter] = changeInfo.Placement;
        _analyticsParams[Keys.SpendIdParameter] = changeInfo.Purpose;
        _analyticsParams[Keys.ValueParameter] = Config.ForAnalytics(change);
        fillEvent?.Invoke(_analyticsParams);
        AnalyticsManager.Instance.SendEvent(eventName, _analyticsParams);
    }

    /// <summary>Answers how the currency's balance has changed since the last time.</summary>
    public CurrencyUpdateData TakeChange()
    {
        var old = _oldBalance;
        RememberBalance();
        return new CurrencyUpdateData(Balance, old, false);
    }

    public void RememberBalance() => _oldBalance = Balance;

    public void FillGlobalParameters(Dictionary<string, object> source)
    {
        // Each event tells all balances, of which hardly any has changed since the one before.
        if (_told.Text is null || _told.Balance != Balance) _told = (Balance, Config.ForAnalytics(Balance));
        source[Config.BalanceAnalyticsName] = _told.Text;
    }
}
