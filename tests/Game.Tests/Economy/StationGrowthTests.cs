/*
 * Checks the prices, rewards, grades and steps that StationGrowth works out from a station's
 * settings, without starting the game. Each test puts a LevelStationConfig together by hand,
 * through Grow or directly, passes it to StationGrowth.Read with or without balance tables, and
 * questions the result. Levels are counted from 0 in these calls, while the settings and the
 * player's view count from 1, so a star at level 30 takes effect at 29.
 */
using Farmstead.Economy;
using Farmstead.Money;

namespace Farmstead.Game.Tests.Economy;

/// <summary>What stations cost and bring, worked out without any game.</summary>
public sealed class StationGrowthTests
{
    /// <summary>
    /// The tables have two rows of prices and one of incomes. The test that uses them asks for row
    /// 5, beyond both, and so gets the last row of each.
    /// </summary>
    private static readonly LevelBalanceConfig Tables = new LevelBalanceConfig().With("exts", new List<LevelBalanceConfigExt>
    {
        new StationPriceBalanceConfigExt().With("prices", new List<StationPriceInfo> { new(1, 1), new(100, 10) }),
        new StationIncomeBalanceConfigExt().With("incomes", new List<double> { 7 }),
    });

    /// <summary>What it costs to build a station and to raise it from the first levels on, and what a piece brings there.</summary>
    public static TheoryData<string, LevelStationConfig, double[], double[]> Growths => new()
    {
        { "the last row of the tables, with the level's factors", Grow(), [200, 30, 45, 68, 102], [7, 9, 11, 13] },
        { "own numbers in place of the tables", Grow(new(5, 4), 100), [5, 4, 6, 9, 14], [100, 120, 144, 173] },
        { "chosen levels", Grow(new(5, 4), 100, from: 2, 1000, 2000), [5, 4, 1000, 2000, 14], [100, 1000, 2000, 173] },
    };

    /// <summary>Two grades in groups of their own, which end at the third and the eighth level.</summary>
    public static LevelStationConfig Grow(StationPriceInfo? prices = null, double income = -1, int from = 1, params double[] chosen)
    {
        // One object serves prices and incomes alike, so a chosen value shows up in both.
        var overrides = new DoubleStationOverrideInfo().With("overridesData", new List<StationSetupOverrideInfo<double>.OverrideData>
        {
            new() { FromLevel = from, Overrides = [.. chosen] },
        });
        return new LevelStationConfig()
            .With("overridePriceInfo", prices ?? StationPriceInfo.Empty).With("overrideInitialIncome", income)
            .With("priceOverrides", overrides).With("incomeOverrides", overrides)
            .With("increaseStationPriceCoefficient", 1.5).With("increaseIncomeCoefficient", 1.2)
            .With("gradeGroups", new List<StationGradeGroupInfo>
            {
                new() { Grades = [new() { RequiredLevel = 3, Profit = 3, ShouldAddEntity = true }] },
                new() { Grades = [new() { RequiredLevel = 8, Profit = 5, ShouldAddEntity = true }] },
            });
    }

    [Theory, MemberData(nameof(Growths))]
    public void ItCostsAndEarnsWhatItsLevelSays(string rule, LevelStationConfig config, double[] prices, double[] rewards)
    {
        var growth = StationGrowth.Read(config, Tables, row: 5, factors: new StationPriceInfo(2, 3));
        // The rule's name is part of the comparison, so a failure tells which case it was.
        Assert.Equal((rule, prices[0]), (rule, growth.Prices.BuildCost));
        Assert.Equal(prices[1..], Enumerable.Range(0, 4).Select(growth.PriceFor));
        // The grade's own profit of 3 from the third level on is not part of this reward: the
        // third value is 144, not 432.
        Assert.Equal(rewards, Enumerable.Range(0, 4).Select(growth.RewardFor));
    }

    /// <summary>From the 25th level on, a place may grow otherwise than before.</summary>
    [Fact]
    public void LaterLevelsGrowInTheirOwnWay()
    {
        // Coefficients of 1 keep the early levels flat, so what follows comes from the later ones
        // alone.
        var config = new LevelStationConfig()
            .With("overridePriceInfo", new StationPriceInfo(1, 1000)).With("increaseStationPriceCoefficient", 1).With("laterPriceCoefficient", 3.0)
            .With("overrideInitialIncome", 10).With("increaseIncomeCoefficient", 1).With("laterIncomeCoefficient", 2.0)
            .With("gradeGroups", new List<StationGradeGroupInfo> { new() { Grades = [new() { RequiredLevel = 50 }] } });
        var growth = StationGrowth.Read(config, tables: null, row: 0, factors: default);
        var levels = new[] { 0, 24, 25, 27 };
        // Index 24 is level 25 and still costs 1000. From there each level triples the price:
        // index 25 gives 3000 and index 27 gives 1000 * 3 * 3 * 3 = 27000.
        Assert.Equal([1000, 1000, 3000, 27000], levels.Select(growth.PriceFor));
        Assert.Equal([10, 10, 20, 80], levels.Select(growth.RewardFor));
    }

    /// <summary>
    /// From a great star on everything is larger, so the station does not run away from others. The ornament that is left over
    /// comes with the first one.
    /// </summary>
    [Fact]
    public void GreatStarsLieBetweenTheOthers()
    {
        var config = new LevelStationConfig()
            .With("overridePriceInfo", new StationPriceInfo(1, 1000)).With("increaseStationPriceCoefficient", 1).With("greatStars", new List<int> { 30, 40 })
            .With("gradeGroups", new List<StationGradeGroupInfo>
            {
                new() { Grades = [new() { RequiredLevel = 10, ShouldAddEntity = true }, new() { RequiredLevel = 50, ShouldAddEntity = true, ShouldCleanGarbage = true }] },
            });
        var growth = StationGrowth.Read(config, tables: null, row: 0, factors: default, cleanUps: 3);
        // The great stars are sorted in between the grades of the group, with a profit of 5
        // instead of 2 and no added entity. The three clean-ups are numbered 0 to 2 and fall on
        // 10, 30 and 50; -1 means none. Skip leaves out the entry before that of level 0.
        Assert.Equal(
            [(0, 2, true, -1), (10, 2, true, 0), (30, 5, false, 1), (40, 5, false, -1), (50, 2, false, 2)],
            growth.Grades.Skip(1).Select(static grade =>
                (grade.LevelRange.Min, (int)grade.Profit, grade.ShouldAddEntity, grade.GarbageIndex)));
        // Each great star multiplies the price by 5 from its own level on: index 29 is level 30,
        // and at index 39 both count, 1000 * 5 * 5.
        Assert.Equal([1000, 1000, 5000, 5000, 25000], new[] { 0, 28, 29, 38, 39 }.Select(growth.PriceFor));
    }

    /// <summary>Nobody is told of later levels where there are none, or none that differ.</summary>
    [Theory]
    [InlineData(2, 50, 25)]
    [InlineData(1, 50)]
    [InlineData(2, 25)]
    public void TheStarBeforeLaterLevelsTellsThatTheyBringMore(double later, int last, params int[] telling)
    {
        var growth = StationGrowth.Read(
            new LevelStationConfig().With("laterIncomeCoefficient", later).With("gradeGroups", new List<StationGradeGroupInfo>
            {
                new() { Grades = [.. new[] { 10, 25, 50 }.Where(level => level <= last).Select(static level => new StationGradeInfo { RequiredLevel = level })] },
            }),
            tables: null, row: 0, factors: default);
        Assert.Equal(telling, growth.Grades.Where(static grade => grade.GrowsFaster).Select(static grade => grade.LevelRange.Min));
    }

    /// <summary>
    /// Levels as the player reads them: before such steps begin, the first one, with money for less or for nothing, after an odd
    /// level, and before a star.
    /// </summary>
    [Theory]
    [InlineData(24, 9, 25)]
    [InlineData(25, 9, 30)]
    [InlineData(25, 3, 28)]
    [InlineData(25, 0, 26)]
    [InlineData(57, 9, 60)]
    [InlineData(60, 9, 63)]
    public void LaterOnOnePressRaisesAsManyLevelsAsAQuarterOfTheMoneyPays(int shown, int payable, int next)
    {
        var growth = StationGrowth.Read(new LevelStationConfig()
            .With("overridePriceInfo", new StationPriceInfo(1, 10)).With("increaseStationPriceCoefficient", 1)
            .With("gradeGroups", new List<StationGradeGroupInfo> { new() { Grades = [new() { RequiredLevel = 63 }, new() { RequiredLevel = 78 }] } }),
            tables: null, row: 0, factors: default);
        // Half price for everything.
        var reached = growth.NextLevel(shown - 1, new Purse(4 * payable * 5), discount: 0.5);
        // The price of the step is asked without the discount, so it is 10 for each level gained.
        Assert.Equal((next, 10.0 * (next - shown)), (reached + 1, growth.StepPriceFor(shown - 1, reached)));
    }

    /// <summary>
    /// The grades end at levels 3 and 8, which are index 2 and 7. The new grade holds from that
    /// index on, and past the last one both state and grade stay as they are. -1 is a station not
    /// yet built.
    /// </summary>
    [Theory]
    [InlineData(-1, StationState.Foundation, -1)]
    [InlineData(0, StationState.Default, 0)]
    [InlineData(1, StationState.Default, 0)]
    [InlineData(2, StationState.Default, 1)]
    [InlineData(6, StationState.Default, 1)]
    [InlineData(7, StationState.MaxLevel, 2)]
    [InlineData(9, StationState.MaxLevel, 2)]
    public void AGradeBeginsWhereTheLastOneEnds(int level, StationState state, int grade)
    {
        // No tables are needed, as state and grade follow from the levels in the settings alone.
        var growth = StationGrowth.Read(Grow(), tables: null, row: 0, factors: default);
        Assert.Equal((state, grade), (growth.StateFor(level), growth.GradeFor(level).Index));
    }

    /// <summary>
    /// A purse that only answers whether a sum can be paid, the exact amount included. Spending
    /// changes nothing, and the event drops its listeners, since the balance stays the same.
    /// </summary>
    private sealed class Purse(double coins) : ISpendImplementation
    {
        public event Action? OnSpendImplRefresh { add { } remove { } }

        public string AnalyticsPurchaseType => "";

        public bool CanSpendValue(double value) => value <= coins;

        public void TrySpendValue(SpendInfo spendInfo) { }
    }
}
