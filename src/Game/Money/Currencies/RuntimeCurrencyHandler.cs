using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>
/// A currency of which there are several alike, such as the tickets of each festival: its owner makes and keeps it.
/// </summary>
public class RuntimeCurrencyHandler : RuntimeResourceHandler<double>, ICurrencyHandler, ISpendImplementation, IConditionController
{
    private readonly CurrencyNews _news;
    private readonly CurrencyAccount _account;

    public RuntimeCurrencyHandler(ICurrencySaveData saveData, CurrencyDataConfig currencyData) =>
        (_news, _account) = (new CurrencyNews(this), new CurrencyAccount(saveData, currencyData));

    public event Action<CurrencyUpdateData>? UpdateBalance { add => _news.Updated += value; remove => _news.Updated -= value; }

    public event Action? OnUpdateBalanceEvent { add => _news.BalanceChanged += value; remove => _news.BalanceChanged -= value; }

    public event Action? OnSpendImplRefresh { add => _news.SpendingChanged += value; remove => _news.SpendingChanged -= value; }

    public event Action? OnConditionRefresh { add => _news.ConditionChanged += value; remove => _news.ConditionChanged -= value; }

    public virtual double Balance => _account.Balance;

    public virtual CurrencyDataConfig CurrencyData => _account.Config;

    public virtual string MarketingName => CurrencyData.MarketingNameOf(this);

    public virtual string AnalyticsName => _account.AnalyticsName;

    public virtual string AnalyticsPurchaseType => AnalyticsName;

    public virtual void RememberBalance() => _account.RememberBalance();

    public virtual bool CanSpendValue(double value) => value <= Balance;

    public virtual void TrySpendValue(SpendInfo spendInfo) => this.SpendAndAnswer(spendInfo);

    protected override void AddResourceImpl(double addData, ResourceChangeInfo changeInfo) =>
        ChangeBalance(Balance + addData, changeInfo);

    protected override void RemoveResourceImpl(double removeData, ResourceChangeInfo changeInfo) =>
        ChangeBalance(Balance - removeData, changeInfo);

    protected override void SetResourceImpl(double setData, ResourceChangeInfo changeInfo) => ChangeBalance(setData, changeInfo);

    protected virtual void ChangeBalance(double newValue, ResourceChangeInfo changeInfo)
    {
        var change = _account.Store(newValue);
        ChangeBalanceImpl(change, newValue, changeInfo);
        _account.Report(change, changeInfo, SendChangeAnalyticsImpl);
    }

    /// <summary>Tells the statistics of a change in the player's money, under a name of the currency's own.</summary>
    protected void ReportChange(string eventName, double delta, ResourceChangeInfo changeInfo) =>
        _account.Report(eventName, delta, changeInfo, SendChangeAnalyticsImpl);

    /// <summary>Reacts to a change of the currency's balance.</summary>
    protected virtual void ChangeBalanceImpl(double delta, double newValue, ResourceChangeInfo changeInfo) { }

    /// <summary>Adds to the event that tells the statistics of a change in the currency's balance.</summary>
    protected virtual void SendChangeAnalyticsImpl(Dictionary<string, object> eventParams) { }

    protected override void RefreshHandlerImpl() => _news.Tell(_account.TakeChange());
}
