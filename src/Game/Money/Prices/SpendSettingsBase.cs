using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Rewards;

namespace Farmstead.Money;

/// <summary>How a thing is paid: the currency, and the price where nobody names another one.</summary>
[Choice]
public abstract class SpendSettingsBase : ConfigAsset
{
    /// <summary>How many digits of a price are shown.</summary>
    [Authored] private int _amountNumbers = 3;

    [Authored] private double _spendValue;

    private ISpendImplementation? _implementation;

    public virtual double SpendValue => _spendValue;

    /// <summary>A factor for prices that are calculated, such as those that rise in steps.</summary>
    public double SpendOffsetMultiplier { get; set; } = 1;

    /// <summary>
    /// The object that takes the price from what the player owns. This asset outlives restarts of the game, that object does
    /// not.
    /// </summary>
    public ISpendImplementation Implementation
    {
        get
        {
            if (_implementation is not null) return _implementation;
            GameManager.OnGameRestart += OnGameRestart;
            return _implementation = DefaultImplementation;
        }
    }

    public bool CanSpend => CanSpendValue(SpendValue);

    public string Text => GetText(SpendValue);

    protected abstract ISpendImplementation DefaultImplementation { get; }

    /// <summary>Whether the price is paid with what this reward brings.</summary>
    public virtual bool Takes(RewardSO reward) => false;

    public bool CanSpendValue(double value) => Implementation.CanSpendValue(value);

    /// <summary>Writes a price as a text, in the way of the currency that pays it.</summary>
    public virtual string GetText(double spendValue) => StringUtils.PriceToString(spendValue, _amountNumbers);

    /// <summary>The picture of the currency that pays; none when something else than a currency does.</summary>
    public Sprite? Sprite(string tag) => (Implementation as ICurrencyHandler)?.CurrencyData.DefaultReward?.UiInfo(tag).Sprite;

    /// <summary>Pays the price that a purchase asks for. Whoever asked for the payment hears first how it went.</summary>
    public virtual void TrySpendValue(SpendInfo spendInfo)
    {
        spendInfo.Callback += React;
        Implementation.TrySpendValue(spendInfo);
    }

    /// <summary>Pays the price that this asset names.</summary>
    public void TrySpendDefault(SpendInfo spendInfo) => TrySpendValue(spendInfo with { Value = SpendValue });

    protected virtual void FailSpend() { }

    protected virtual void SuccessSpend() { }

    private void React(bool isPaid)
    {
        if (isPaid) SuccessSpend();
        else FailSpend();
    }

    private void OnGameRestart(GameRestartState phase)
    {
        if (phase != GameRestartState.Clear) return;
        GameManager.OnGameRestart -= OnGameRestart;
        _implementation = null;
    }
}
