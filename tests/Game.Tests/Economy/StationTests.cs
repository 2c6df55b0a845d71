using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Game.Tests.Economy;

/// <summary>A station that grows as a test wants, beside those of the running game.</summary>
[Collection(RunningGame.Name)]
public sealed class StationTests : IDisposable
{
    private readonly StartedGame _game = new();
    private readonly Level _level = LevelsManager.Instance.GetCurrentLevel<Level>()!;
    private readonly List<string> _events = [];

    public StationTests()
    {
        _level.Setup.StationsBuildPriceCf = 2;
        _level.Setup.StationsPriceCf = 3;
        _level.Exts.GetExt<LevelBalanceExt>()!.With("config", new LevelBalanceConfig().With("exts", new List<LevelBalanceConfigExt>
        {
            new StationPriceBalanceConfigExt().With("prices", new List<StationPriceInfo> { new(1, 1), new(100, 10) }),
            new StationIncomeBalanceConfigExt().With("incomes", new List<double> { 7 }),
        }));
    }

    /// <summary>What it costs to build it and to raise it from the first levels on, and what a piece brings there.</summary>
    public static TheoryData<string, LevelStationConfig, double[], double[]> Growths => new()
    {
        { "the last row of the tables, with the level's factors", Grow(), [200, 30, 45, 68, 102], [7, 9, 11, 13] },
        { "own numbers in place of the tables", Grow(new(5, 4), 100), [5, 4, 6, 9, 14], [100, 120, 144, 173] },
        { "chosen levels", Grow(new(5, 4), 100, from: 2, 1000, 2000), [5, 4, 1000, 2000, 14], [100, 1000, 2000, 173] },
    };

    public void Dispose() => _game.Dispose();

    [Theory, MemberData(nameof(Growths))]
    public void ItCostsAndEarnsWhatItsLevelSays(string rule, LevelStationConfig growth, double[] prices, double[] rewards)
    {
        var station = MakeStation(growth);
        Assert.Equal((rule, prices[0]), (rule, station.BuildPrice));
        Assert.Equal(prices[1..], Enumerable.Range(0, 4).Select(station.GetPriceForLevel));
        Assert.Equal(rewards, Enumerable.Range(0, 4).Select(station.GetRewardForLevel));
    }

    [Fact]
    public void EachStepIsToldInItsOrderAndOnlyOnce()
    {
        var station = MakeStation(Grow());
        Assert.Equal(["level -1"], _events);
        Upgrade("built", "level 0", "built by the player");
        Upgrade("level 1", "raised");
        Upgrade("level 2", "new grade", "raised");

        // What was delivered has its place, although nobody has opened it yet.
        Assert.Equal((0, 2), (station.EntitiesCount, station.BoxController.Count));
        station.BoxController.OpenAllBoxes();
        Assert.Equal(2, station.Entities.Select(entity => entity.CookPoint).Distinct().Count());

        for (var level = 3; level < 7; level++) Upgrade($"level {level}", "raised");
        Upgrade("at its best", "level 7", "new grade", "raised");
        // The last grade counts once more at its end.
        Assert.Equal((StationState.MaxLevel, 3 * 5 * 5), (station.State, station.Reward.Value / station.GetStartRewardForLevel(7)));

        void Upgrade(params string[] told)
        {
            _events.Clear();
            station.Upgrade(new StationUpgradeInfo(WithAnimation: false));
            Assert.Equal(told, _events);
        }
    }

    /// <summary>What was reached before the game was closed is not paid again.</summary>
    [Theory]
    [InlineData(0, 0, 7)]
    [InlineData(0, 1, 21)]
    [InlineData(2, 0, 2)]
    [InlineData(7, 1, 0)]
    public void EachGradePaysItsGemsOnceAndWithLuckThreeTimesAsMany(int savedLevel, float luck, double gems)
    {
        ProfitService.Instance.StationGemsChance.WriteValue("test", "test", luck);
        var growth = Grow();
        for (var i = 0; i < 2; i++) growth.GradeGroups[i].Grades[0].GradeRewards = [new(MoneyGame.Reward("Gems"), i == 0 ? 5 : 2)];
        var station = MakeStation(growth, savedLevel);
        while (!station.IsMax.Value) station.Upgrade(new StationUpgradeInfo(WithAnimation: true));
        Assert.Equal(gems, PremiumMoneyHandler.Instance.Balance);
    }

    [Fact]
    public void TheNextLevelBringsWhatWasPromised()
    {
        var station = MakeStation(Grow(), savedLevel: 0);
        while (!station.IsMax.Value)
        {
            var promised = station.FindNextResultReward();
            station.Upgrade(new StationUpgradeInfo(WithAnimation: false));
            Assert.Equal(promised, station.ResultReward.Value);
        }
    }

    [Theory]
    [InlineData(0, 2, 2)]
    [InlineData(5, 2, 2)]
    [InlineData(7, 2, 3)]
    public void GuestsAskAYoungStationForLittle(int level, int fewest, int most)
    {
        var station = MakeStation(Grow(), level, orders: new(2, 5));
        var amounts = Enumerable.Range(0, 100).Select(_ => station.GenerateOrderAmount()).ToList();
        Assert.Equal((fewest, most), (amounts.Min(), amounts.Max()));
    }

    private static LevelStationConfig Grow(StationPriceInfo? prices = null, double income = -1, int from = 1, params double[] chosen)
    {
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

    private StationContainer MakeStation(LevelStationConfig growth, int savedLevel = -1, MinMaxInt? orders = null)
    {
        var station = Content.Load<SceneObject>("Levels/Meadow1")!.Find("milk")!.Instantiate(_level.Object).Get<StationContainer>()!
            .With("levelStationConfig", growth).With("orderAmount", orders ?? new(1, 1));
        station.OnStationBuilt += _ => _events.Add("built");
        station.OnUpgradeBuilt += _ => _events.Add("built by the player");
        station.OnStationLevelChanged += (_, level) => _events.Add($"level {level}");
        station.OnMaxChanged += (_, isMax) => _events.AddRange(isMax ? ["at its best"] : []);
        station.OnStationUpgrade += _ => _events.Add("raised");
        station.OnStationUpgradeWithGrade += _ => _events.Add("new grade");
        station.Initialize(_level, 5, new StationSaveData { StationLevel = savedLevel });
        return station;
    }
}
