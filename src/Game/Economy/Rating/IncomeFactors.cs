using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>
/// What multiplies the income of a level, by where it comes from. Each factor is as exact as the player reads it, so that all of
/// them together give the number that stands above them.
/// </summary>
public sealed class IncomeFactors
{
    /// <summary>The name of the factor that the level's own stations add to its income.</summary>
    public const string Upgrades = "upgrades";

    private const int Decimals = 2;

    private readonly Dictionary<string, double> _factors = [];

    public double Total { get; private set; } = 1;

    /// <summary>The factor that one source adds to the income; 1 where it adds nothing.</summary>
    public double this[string source] => _factors.GetValueOrDefault(source, 1);

    internal void Refresh(ProfitService profits, double upgrades)
    {
        _factors.Clear();
        Total = 1;
        Add(Upgrades, upgrades);
        Add(IncomeBoosterController.Key, Math.Max(1, profits.IncomeBooster.Value) * profits.AllStationsIncomeMult.Value);
        // These income bonuses are added up: each multiplies the sum of those before it.
        double sum = profits.IncomeProfit.DefaultValue;
        foreach (var (source, added) in profits.IncomeProfit.Groups)
        {
            Add(source, (sum + added) / sum);
            sum += added;
        }
    }

    private void Add(string source, double factor)
    {
        _factors[source] = MathUtils.Round(factor, Decimals);
        Total *= _factors[source];
    }
}
