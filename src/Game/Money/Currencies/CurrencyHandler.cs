/*
 * Keeps a currency's balance in a CurrencyAccount and its listeners in a CurrencyNews. Adding,
 * removing and setting all end in ChangeBalance, which stores the new balance and reports the
 * difference to the statistics, but tells no listener. Listeners hear of it through
 * RefreshHandlerImpl, which takes the change since the balance was last remembered. Initialize has
 * to run first, since it creates the account from which the balance is read.
 */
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
    private readonly CurrencyNews _news;
    private CurrencyAccount _account = null!;

    protected CurrencyHandler() => _news = new CurrencyNews(this);

    public event Action<CurrencyUpdateData>? UpdateBalance { add => _news.Updated += value; remove => _news.Updated -= value; }

    public event Action? OnUpdateBalanceEvent { add => _news.BalanceChanged += value; remove => _news.BalanceChanged -= value; }

    public event Action? OnSpendImplRefresh { add => _news.SpendingChanged += value; remove => _news.SpendingChanged -= value; }

    public event Action? OnConditionRefresh { add => _news.ConditionChanged += value; remove => _news.ConditionChanged -= value; }

    public virtual double Balance => _account.Balance;

    public virtual CurrencyDataConfig CurrencyData => _account.Config;

    public virtual string MarketingName => CurrencyData.MarketingNameOf(this);

    public virtual string AnalyticsName => _account.AnalyticsName;

    public virtual string AnalyticsPurchaseType => AnalyticsName;

    /// <summary>A part of the name of the file with the currency's settings.</summary>
    public abstract string DataConfigKey { get; }

    protected abstract CurrencyHandlerSaveData SaveDataImpl { get; }

    public override void Initialize()
    {
        _account = new CurrencyAccount(
            SaveDataImpl, GameConfigsProvider.Instance.GetOwnConfig<CurrencyDataConfig>(DataConfigKey));
        base.Initialize();
    }

    public virtual void RememberBalance() => _account.RememberBalance();

    /// <summary>
    /// An amount equal to the whole balance can still be paid.
    /// </summary>
    public virtual bool CanSpendValue(double value) => value <= Balance;

    /// <summary>
    /// Without a callback in spendInfo nothing is paid; with one, the money is removed before the
    /// callback hears true.
    /// </summary>
    public virtual void TrySpendValue(SpendInfo spendInfo) => this.SpendAndAnswer(spendInfo);

    protected override void AddResourceImpl(double addData, ResourceChangeInfo changeInfo) =>
        ChangeBalance(Balance + addData, changeInfo);

    protected override void RemoveResourceImpl(double removeData, ResourceChangeInfo changeInfo) =>
        ChangeBalance(Balance - removeData, changeInfo);

    protected override void SetResourceImpl(double setData, ResourceChangeInfo changeInfo) => ChangeBalance(setData, changeInfo);

    /// <summary>
    /// Store runs first, as an argument, and returns the signed difference: going from 10 to 7
    /// reports -3.
    /// </summary>
    protected virtual void ChangeBalance(double newValue, ResourceChangeInfo changeInfo) =>
        _account.Report(_account.Store(newValue), changeInfo);

    /// <summary>
    /// TakeChange also remembers the present balance, so changes since the last refresh merge: 10
    /// to 7 to 12 is told once, as 12 after 10.
    /// </summary>
    protected override void RefreshHandlerImpl() => _news.Tell(_account.TakeChange());
}
