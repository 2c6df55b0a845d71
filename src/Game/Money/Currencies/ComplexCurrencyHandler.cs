using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Outside;

namespace Farmstead.Money;

/// <summary>
/// A currency without a balance of its own that stands for another one, which can be exchanged while the game runs. A change is
/// announced twice: by that currency, and once more without a difference.
/// </summary>
public abstract class ComplexCurrencyHandler<TSelf> : ResourceHandler<TSelf, double>,
    ICurrencyHandler, ISpendImplementation, IAnalyticsGlobalExt, IConditionController, IComplexHandler
    where TSelf : ComplexCurrencyHandler<TSelf>, new()
{
    private readonly CurrencyNews _news;
    private CurrencyDataConfig _complexCurrencyData = null!;

    protected ComplexCurrencyHandler() => _news = new CurrencyNews(this);

    public event Action<CurrencyUpdateData>? UpdateBalance { add => _news.Updated += value; remove => _news.Updated -= value; }

    public event Action? OnUpdateBalanceEvent { add => _news.BalanceChanged += value; remove => _news.BalanceChanged -= value; }

    public event Action? OnSpendImplRefresh { add => _news.SpendingChanged += value; remove => _news.SpendingChanged -= value; }

    public event Action? OnConditionRefresh { add => _news.ConditionChanged += value; remove => _news.ConditionChanged -= value; }

    public event Action? OnPreComplexRefreshed;

    public event Action? OnComplexRefreshed;

    /// <summary>The currency that this stand-in for a currency passes everything on to; none until somebody sets it.</summary>
    public ChangeableValueObject<ICurrencyHandler> CurrentHandler { get; } = new();

    public virtual double Balance => Inner.Balance;

    public virtual CurrencyDataConfig CurrencyData => Inner.CurrencyData;

    public virtual string MarketingName => Inner.MarketingName;

    public virtual string AnalyticsName => Inner.AnalyticsName;

    public virtual string AnalyticsPurchaseType => AnalyticsName;

    /// <summary>A part of the name by which the currency's own config is found.</summary>
    public abstract string ComplexDataConfigKey { get; }

    private ICurrencyHandler Inner =>
        CurrentHandler.Value ?? throw new InvalidOperationException($"{GetType().Name} stands for no currency yet.");

    public override void Initialize()
    {
        base.Initialize();
        _complexCurrencyData = GameConfigsProvider.Instance.GetOwnConfig<CurrencyDataConfig>(ComplexDataConfigKey);
        CurrentHandler.OnOldValueRemovedEvent += Leave;
        CurrentHandler.OnValueChangedEvent += Follow;
        if (_complexCurrencyData.BalanceAnalyticsName.Length > 0) AnalyticsManager.Instance.RegisterGlobalExt(this);
    }

    public virtual void RememberBalance() => CurrentHandler.Value?.RememberBalance();

    public virtual bool CanSpendValue(double value) => ((ISpendImplementation)Inner).CanSpendValue(value);

    public virtual void TrySpendValue(SpendInfo spendInfo) =>
        (CurrentHandler.Value as ISpendImplementation)?.TrySpendValue(spendInfo);

    public override void RefreshHandler()
    {
        base.RefreshHandler();
        (CurrentHandler.Value as IRefreshableHandler)?.RefreshHandler();
    }

    public override void SwitchHandlerRefresh(bool canRefresh, bool withRefresh)
    {
        base.SwitchHandlerRefresh(canRefresh, withRefresh);
        (CurrentHandler.Value as IRefreshableHandler)?.SwitchHandlerRefresh(canRefresh, withRefresh);
    }

    public virtual void FillGlobalParameters(Dictionary<string, object> source)
    {
        // The money of the current level may be missing yet: events are sent from the start on, the first level comes later.
        if (CurrentHandler.Value is { } inner)
            source[_complexCurrencyData.BalanceAnalyticsName] = _complexCurrencyData.ForAnalytics(inner.Balance);
    }

    protected override void AddResourceImpl(double addData, ResourceChangeInfo changeInfo) =>
        CurrentHandler.Value?.AddResource(addData, changeInfo);

    protected override void RemoveResourceImpl(double removeData, ResourceChangeInfo changeInfo) =>
        CurrentHandler.Value?.RemoveResource(removeData, changeInfo);

    protected override void SetResourceImpl(double setData, ResourceChangeInfo changeInfo) =>
        CurrentHandler.Value?.SetResource(setData, changeInfo);

    private void Leave(ICurrencyHandler? old)
    {
        if (old is null) return;
        old.UpdateBalance -= _news.TellUpdate;
        old.OnUpdateBalanceEvent -= _news.TellBalance;
        if (old is ISpendImplementation payer) payer.OnSpendImplRefresh -= _news.TellSpending;
        if (old is IConditionController watched) watched.OnConditionRefresh -= _news.TellCondition;
        // Whoever holds back news of the current level's money will release only that of the next level: the old one is
        // released here.
        SwitchHandlerRefresh(true, true);
    }

    private void Follow(ICurrencyHandler? inner)
    {
        if (inner is null) return;
        inner.OnUpdateBalanceEvent += _news.TellBalance;
        inner.UpdateBalance += _news.TellUpdate;
        if (inner is ISpendImplementation payer) payer.OnSpendImplRefresh += _news.TellSpending;
        if (inner is IConditionController watched) watched.OnConditionRefresh += _news.TellCondition;

        _news.TellSpending();
        _news.TellCondition();
        _news.TellUpdate(new CurrencyUpdateData(inner.Balance, inner.Balance, isForce: true));
        _news.TellBalance();
        Listeners.Tell(OnPreComplexRefreshed, this);
        Listeners.Tell(OnComplexRefreshed, this);
    }
}
