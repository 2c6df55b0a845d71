using Farmstead.Core;
using Farmstead.Money;

namespace Farmstead.Economy;

/// <summary>
/// What a station is worth on each of its levels: its grade, what the next level costs and what one piece brings. Amounts are
/// whole numbers; multipliers are up to whoever asks.
/// </summary>
/// <param name="cleanUps">How many clean-ups the grades can ask for.</param>
public sealed class StationGrowth(LevelStationConfig config, StationPriceInfo prices, double initialIncome, int cleanUps)
{
    /// <summary>The shown level from which on one press can buy several levels, up to the end of a long step.</summary>
    private const int LongStepsFrom = 25;

    private const int LongStep = 5;

    /// <summary>
    /// How many times the price of several levels the player must have to buy them with one press: the button may come to offer
    /// them while somebody presses it again and again, and that should not cost a fortune.
    /// </summary>
    private const int Reserve = 4;

    /// <summary>Where the station's prices begin.</summary>
    public StationPriceInfo Prices => prices;

    /// <summary>What one piece brings on the first level.</summary>
    public double InitialIncome => initialIncome;

    /// <summary>All grades of the station, from the empty plot to its best.</summary>
    public IReadOnlyList<StationGrade> Grades { get; } = [.. StationGradesBuilder.Build(config, cleanUps)];

    /// <summary>The level on which the station begins when it is built, from 0.</summary>
    public int FirstLevel => config.FirstLevel - 1;

    public int MaxLevel => config.MaxLevel;

    /// <summary>Reads how a station grows: its own numbers win over the level's tables.</summary>
    /// <param name="row">The station's row in the tables.</param>
    /// <param name="factors">What the level multiplies the prices of its tables by.</param>
    public static StationGrowth Read(
        LevelStationConfig config, LevelBalanceConfig? tables, int row, StationPriceInfo factors, int cleanUps = 0)
    {
        var (prices, income) = (config.OverridePriceInfo, config.OverrideInitialIncome);
        if (prices.InitialCost <= 0 && tables?.GetExt<StationPriceBalanceConfigExt>() is { } costs)
        {
            var (build, initial) = costs.Prices.GetElementSafeByIndex(row, takeNearest: true);
            prices = new StationPriceInfo(build * factors.BuildCost, initial * factors.InitialCost);
        }
        if (income <= 0 && tables?.GetExt<StationIncomeBalanceConfigExt>() is { } incomes)
            income = incomes.Incomes.GetElementSafeByIndex(row, takeNearest: true);
        return new StationGrowth(config, prices, income, cleanUps);
    }

    public StationGrade GradeFor(int level)
    {
        if (level < 0) return Grades[0];
        foreach (var grade in Grades)
            if (grade.LevelRange.Max - 1 > level) return grade;
        return Grades[^1];
    }

    /// <summary>All grades that are new when the station reaches one of them.</summary>
    /// <param name="last">The grade that the station had; none at the beginning.</param>
    public IEnumerable<StationGrade> GradesOnTheWay(StationGrade? last, StationGrade next) =>
        Grades.Where(grade => (last is null || grade.Index > last.Index) && grade.Index <= next.Index);

    public StationState StateFor(int level) =>
        level < 0 ? StationState.Foundation : level >= MaxLevel ? StationState.MaxLevel : StationState.Default;

    /// <summary>To which one press leads: as far as the player can easily pay, at least by one and never past the next star.</summary>
    /// <param name="discount">Taken off the prices, from 0 to 1.</param>
    public int NextLevel(int level, ISpendImplementation? payer, double discount)
    {
        if (level < 0) return FirstLevel;
        var (next, end, price) = (level + 1, LongStepFrom(level), PriceFor(level));
        for (; next < end; next++)
        {
            price += PriceFor(next);
            if (payer?.CanSpendValue(Reserve * price * (1 - discount)) != true) break;
        }
        return next;
    }

    /// <summary>The price of one press, from one level to another.</summary>
    public double StepPriceFor(int level, int next)
    {
        var price = 0.0;
        for (; level < next; level++) price += PriceFor(level);
        return price;
    }

    /// <summary>What it costs to raise the station to this level.</summary>
    public double PriceFor(int level) => config.PriceOverrides.TryGetInfoByLevel(level, out var price)
        ? price
        : Math.Ceiling(prices.InitialCost * config.PriceGrowth(level));

    /// <summary>What one piece brings by the formula alone.</summary>
    public double StartRewardFor(int level) => Math.Ceiling(initialIncome * config.IncomeGrowth(level));

    /// <summary>What one piece brings on a level.</summary>
    public double RewardFor(int level) =>
        config.IncomeOverrides.TryGetInfoByLevel(level, out var income) ? income : StartRewardFor(level);

    private int LongStepFrom(int level)
    {
        var shown = level + 1;
        if (shown < LongStepsFrom || level >= MaxLevel) return level + 1;
        return Math.Min(level + LongStep - shown % LongStep, Math.Min(GradeFor(level).LevelRange.Max - 1, MaxLevel));
    }
}
