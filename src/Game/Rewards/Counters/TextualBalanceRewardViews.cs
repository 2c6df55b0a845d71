using System.Globalization;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Rewards;

/// <summary>Writes how much the player has of a currency.</summary>
public sealed class TextualBalanceHandlerRewardView : CurrencyHandlerRewardUiExt
{
    [Authored] private TextUniversal _currencyText = null!;

    /// <summary>How the player's balance is written, with {0} for the amount.</summary>
    [Authored] private string _currencyTextFormat = BalanceTexts.AmountAlone;

    /// <summary>The number format in which the amount of the player's money is written, where it is not shortened.</summary>
    [Authored] private string _stringFormat = "F0";

    /// <summary>Whether large balances are written short.</summary>
    [Authored] private bool _shouldSimplifyText = true;

    [Authored] private int _currencyAmountNumbers = 3;

    protected override void RefreshBalanceImpl(double balance, bool isAnimate) => _currencyText.SetBalance(
        _currencyTextFormat,
        _shouldSimplifyText
            ? StringUtils.BigNumberToString(balance, _currencyAmountNumbers)
            : BalanceTexts.Write(balance, _stringFormat));
}

/// <summary>Counts up, or down, to the player's balance.</summary>
public abstract class BalanceAnimateChangeRewardView : CurrencyHandlerRewardUiExt
{
    /// <summary>Seconds that the counting takes.</summary>
    [Authored] private float _durationOfAccrual = 0.5f;

    private Tween? _changeBalanceTween;
    private double _lastBalance;

    protected override void RefreshBalanceImpl(double balance, bool isAnimate)
    {
        _changeBalanceTween?.Kill();
        if (!isAnimate || _durationOfAccrual <= 0)
        {
            Apply(balance);
            return;
        }
        // The player's balance may have changed again before the animation ends.
        _changeBalanceTween = Tween.To(() => _lastBalance, Apply, balance, _durationOfAccrual)
            .InRealTime().WithTag(RewardView).OnComplete(RefreshBalanceForce);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _changeBalanceTween?.Kill();
    }

    protected abstract void ApplyAnimateBalanceImpl(double balance);

    private void Apply(double balance)
    {
        _lastBalance = balance;
        ApplyAnimateBalanceImpl(balance);
    }
}

/// <summary>Writes the player's balance, and counts when that changes.</summary>
public sealed class TextualBalanceAnimateRewardView : BalanceAnimateChangeRewardView
{
    [Authored] private TextUniversal _currencyText = null!;

    /// <summary>The text of the balance, with {0} for the amount.</summary>
    [Authored] private string _currencyTextFormat = BalanceTexts.AmountAlone;

    /// <summary>The format of the balance's amount, where it is not shortened.</summary>
    [Authored] private string _stringFormat = "F0";

    /// <summary>Whether large balances are written short.</summary>
    [Authored] private bool _shouldSimplifyText = true;

    [Authored] private int _currencyAmountNumbers = 3;

    protected override void ApplyAnimateBalanceImpl(double balance) => _currencyText.SetBalance(
        _currencyTextFormat,
        _shouldSimplifyText
            ? StringUtils.BigNumberToString(balance, _currencyAmountNumbers)
            : BalanceTexts.Write(balance, _stringFormat));
}

internal static class BalanceTexts
{
    public const string AmountAlone = "{0}";

    public static string Write(double balance, string format) => balance.ToString(format, CultureInfo.InvariantCulture);

    /// <summary>
    /// Writes a balance into a text. Most counters show nothing but the amount, which then needs no new text.
    /// </summary>
    public static void SetBalance(this TextUniversal text, string format, string amount)
    {
        if (format == AmountAlone) text.SetText(amount, false);
        else text.SetText(format, amount);
    }
}
