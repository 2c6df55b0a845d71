using Farmstead.Core;
using Farmstead.Rewards;

namespace Farmstead.Money;

/// <summary>Holds while the player has a certain amount of a currency.</summary>
public sealed class CurrencyBalanceCondition : OneCommonConditionBase
{
    /// <summary>
    /// The currency whose balance is asked for. A reward that is no currency has no balance, and the condition fails.
    /// </summary>
    [Authored] private RewardSO? _currency;

    /// <summary>The balances of the currency for which the condition holds, both ends included.</summary>
    [Authored(Needed = true)] private MinMaxDouble _balanceRange = MinMaxDouble.All;

    public override IConditionController? ConditionController => Handler as IConditionController;

    protected override bool IsSuccessImpl => Handler is { } handler && _balanceRange.IsInside(handler.Balance);

    private ICurrencyHandler? Handler => (_currency as ICurrencyReward)?.CurrencyHandler;
}
