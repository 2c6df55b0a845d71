using System.Globalization;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Money;

/// <summary>Adds behaviour around the price on a button.</summary>
public abstract class SpendButtonExt : OwnedPart<SpendMultiButtonStateComponent>
{
    public SpendMultiButtonStateComponent SpendComponent => Owner;

    public virtual void SetSpendValue(double value) { }

    /// <summary>Asked at each press on a price that could be paid: whether the player means it.</summary>
    public virtual bool IsMeant() => true;

    /// <summary>Called when the player has pressed the price on the button, and nothing was paid.</summary>
    public virtual void FailSpend(double target) { }
}

/// <summary>What a button for paying does when the player has too little of one of the named currencies.</summary>
public abstract class FailSpendButtonExt : SpendButtonExt
{
    [Authored] private SpendSettingsBase _targetSpend = null!;
    [Authored] private List<SpendSettingsBase> _additionalTargetSpends = [];

    /// <summary>Whether any other way to pay of the same class will do, in place of one of the named currencies.</summary>
    [Authored] private bool _checkTargetAssembly;

    public override void FailSpend(double target)
    {
        if (SpendComponent.SpendSettings?.Implementation is not { } payer) return;
        if (_additionalTargetSpends.Prepend(_targetSpend).Any(spend => IsSame(payer, spend.Implementation)))
            TargetFailSpendImpl(target);
    }

    protected abstract void TargetFailSpendImpl(double target);

    private bool IsSame(ISpendImplementation payer, ISpendImplementation wanted) =>
        payer == wanted || (_checkTargetAssembly && payer.GetType() == wanted.GetType());
}

/// <summary>Shows whether the money would be enough for the button's price, whatever else speaks against the payment.</summary>
public sealed class OnlySettingsSwitcherSpendButtonExt : SpendButtonExt
{
    [Authored] private SwitchableUiElementBase _switchable = null!;

    protected override void InitializeImpl()
    {
        SpendComponent.OnStateRefreshed += Refresh;
        this.AtEnd(() => SpendComponent.OnStateRefreshed -= Refresh);
    }

    private void Refresh() =>
        _switchable.SwitchActivity(SpendComponent.CanSpend.GetValue(SpendMultiButtonStateComponent.SpendKey));
}

/// <summary>Switches something on, such as the word "free", while the button's price is 0.</summary>
public sealed class ZeroSpendButtonExt : SpendButtonExt
{
    [Authored] private SwitchableUiElementBase _zeroSpendSwitcher = null!;

    public override void SetSpendValue(double value) => _zeroSpendSwitcher.SwitchActivity(MathUtils.IsEquals(value, 0));
}

/// <summary>Lights an indicator while the button's price can be paid.</summary>
public sealed class IndicatorSpendButtonExt : SpendButtonExt
{
    [Authored] private IndicatorComponent _indicator = null!;

    protected override void InitializeImpl() => this.Follow(SpendComponent.CanSpend, Refresh);

    private void Refresh() => _indicator.IsNotification.Value = SpendComponent.CanSpend.Result;
}

/// <summary>Writes the player's balance beside the price.</summary>
public sealed class BalanceAndSpendValueSpendButtonExt : SpendButtonExt
{
    [Authored] private TextUniversal _spendText = null!;

    /// <summary>The text of the price, with {0} for what the player has and {1} for the price.</summary>
    [Authored(Text = true)] private string _spendTextFormat = "{0}/{1}";

    /// <summary>Whether the numbers in the price are written short, such as 2.1K for 2104.</summary>
    [Authored] private bool _shouldSimplifyText = true;

    /// <summary>How many digits are left of a price that is written short.</summary>
    [Authored] private int _currencyAmountNumbers = 3;

    private readonly FollowPhase _payer = new();

    public override void SetSpendValue(double value) => Follow(SpendComponent.SpendSettings?.Implementation as ICurrencyHandler);

    protected override void InitializeImpl() => Follow(SpendComponent.SpendSettings?.Implementation as ICurrencyHandler);

    protected override void DisposeImpl() => _payer.StopFollowing();

    private void Follow(ICurrencyHandler? handler)
    {
        _payer.StopFollowing();
        if (handler is null) return;
        _payer.HearBalance(handler, change => Refresh(change.newBalance));
        Refresh(handler.Balance);
    }

    private void Refresh(double balance)
    {
        var text = _shouldSimplifyText
            ? StringUtils.BigNumberToString(balance, _currencyAmountNumbers)
            : Math.Truncate(balance).ToString("0", CultureInfo.InvariantCulture);
        _spendText.SetText(_spendTextFormat, text, SpendComponent.PriceText);
    }
}
