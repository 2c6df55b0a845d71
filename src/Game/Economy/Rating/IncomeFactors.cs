using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>
/// What multiplies each price of a level, by where it comes from. Each factor is as exact as the player reads it, so that all of
/// them together give the number that stands beside them.
/// </summary>
public sealed class IncomeFactors
{
    private const int Decimals = 2;

    private readonly Dictionary<string, double> _factors = [];

    public double Total { get; private set; } = 1;

    /// <summary>What one source alone would multiply the income by; 1 where it adds nothing.</summary>
    public double this[string source] => _factors.GetValueOrDefault(source, 1);

    internal void Refresh(ProfitService profits)
    {
        _factors.Clear();
        Total = Read(IncomeBoosterController.Key, Math.Max(1, profits.IncomeBooster.Value) * profits.AllStationsIncomeMult.Value);
        // What the player wears and owns adds up before it multiplies anything.
        Total *= 1 + profits.IncomeProfit.Groups.Sum(bonus => Read(bonus.Group, 1 + bonus.Added) - 1);
    }

    private double Read(string source, double factor) => _factors[source] = MathUtils.Round(factor, Decimals);
}
