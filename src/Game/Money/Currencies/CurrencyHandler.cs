using Farmstead.Configs;
using Farmstead.Core;

namespace Farmstead.Money;

/// <summary>
/// A currency of the player. It stores whatever a change results in, also less than nothing: only paying asks whether there is
/// enough.
/// </summary>
public abstract class CurrencyHandler<TSelf>
    : ResourceHandler<TSelf, double>, ICurrencyHandler, ISpendImplementation, IConditionController
    where TSelf : CurrencyHandler<TSelf>, new()
{
    private CurrencyAccount _account = null!;

    public event Action<CurrencyUpdateData>? UpdateBalance;

    public event Action? OnUpdateBalanceEvent;

    public event Action? OnSpendImplRefresh;

    public event Action? OnConditionRefresh;

    public virtual double Balance => _account.Balance;

    public virtual CurrencyDataConfig CurrencyData => _account.Config;

    public virtual string MarketingName =>
        CurrencyData.MarketingName.Length > 0 ? CurrencyData.MarketingName : GetType().Name.Replace(HandlerKey, "");

    public virtual string AnalyticsName => _account.AnalyticsName;

    public virtual string AnalyticsPurchaseType => AnalyticsName;

    /// <summary>A part of the config's name.</summary>
    public abstract string DataConfigKey { get; }

    protected abstract CurrencyHandlerSaveData SaveDataImpl { get; }

    public override void Initialize()
    {
        _account = new CurrencyAccount(
            SaveDataImpl, GameConfigsProvider.Instance.GetOwnConfig<CurrencyDataConfig>(DataConfigKey));
        base.Initialize();
    }

    public virtual void RememberBalance() => _account.RememberBalance();

    public virtual bool CanSpendValue(double value) => value <= Balance;

    public virtual void TrySpendValue(SpendInfo spendInfo)
    {
        if (spendInfo.Callback is { } answer) answer(this.TrySpend(spendInfo));
    }

    protected override void AddResourceImpl(double addData, ResourceChangeInfo changeInfo) =>
        ChangeBalance(Balance + addData, changeInfo);

    protected override void RemoveResourceImpl(double removeData, ResourceChangeInfo changeInfo) =>
        ChangeBalance(Balance - removeData, changeInfo);

    protected override void SetResourceImpl(double setData, ResourceChangeInfo changeInfo) => ChangeBalance(setData, changeInfo);

    protected virtual void ChangeBalance(double newValue, ResourceChangeInfo changeInfo) =>
        _account.Report(_account.Store(newValue), changeInfo);

    protected override void RefreshHandlerImpl()
    {
        var change = _account.TakeChange();
        Listeners.Tell(UpdateBalance, change, this);
        Listeners.Tell(OnUpdateBalanceEvent, this);
        Listeners.Tell(OnSpendImplRefresh, this);
        Listeners.Tell(OnConditionRefresh, this);
    }
}
