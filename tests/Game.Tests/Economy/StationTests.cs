/*
 * Checks how a station grows from unbuilt to its top level: what it tells its listeners, what it
 * pays and promises, and what its stall shows. MakeStation clones the milk stall, gives it the
 * growth and orders a test wants, attaches listeners that write into _events and only then
 * initializes it from a saved level. The tests upgrade it step by step and compare the result.
 * xUnit creates the class anew for each test case, so the game and _events start fresh.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>A station that grows as a test wants, beside those of the running game.</summary>
[Collection(RunningGame.Name)]
public sealed class StationTests : IDisposable
{
    /// <summary>
    /// Field initializers run from top to bottom, so the game must be started here before _level
    /// reads its level.
    /// </summary>
    private readonly StartedGame _game = new();
    private readonly Level _level = Player.Level;
    private readonly List<string> _events = [];

    public void Dispose() => _game.Dispose();

    [Fact]
    public void EachStepIsToldInItsOrderAndOnlyOnce()
    {
        var station = MakeStation(StationGrowthTests.Grow(new(5, 4), 7));
        // Level -1 is a station that is not built yet. Loading it already tells its level, which
        // is noted because the listeners are attached before Initialize.
        Assert.Equal(["level -1"], _events);
        Upgrade("built", "level 0", "built by the player");
        Upgrade("level 1", "raised");
        Upgrade("level 2", "new grade", "raised");

        // What was delivered has its place, although nobody has opened it yet.
        Assert.Equal((0, 2), (station.EntitiesCount, station.BoxController.Count));
        // The two workplaces wait in boxes and become entities only when these are opened.
        // Distinct cook points then prove that they do not share a place.
        station.BoxController.OpenAllBoxes();
        Assert.Equal(2, station.Spots.Entities.Select(entity => entity.CookPoint).Distinct().Count());

        for (var level = 3; level < 7; level++) Upgrade($"level {level}", "raised");
        Upgrade("at its best", "level 7", "new grade", "raised");
        // The last grade counts once more at its end.
        Assert.Equal((StationState.MaxLevel, 3 * 5 * 5), (station.State, station.Reward.Value / station.GetStartRewardForLevel(7)));

        // The list is emptied before the upgrade, so told must name all events of this one step,
        // in their order and without repeats.
        void Upgrade(params string[] told)
        {
            _events.Clear();
            station.Upgrade(new StationUpgradeInfo(WithAnimation: false));
            Assert.Equal(told, _events);
        }
    }

    /// <summary>Listeners see the finished station in whatever order they are called, and although one of them fails.</summary>
    [Fact]
    public void WhoeverListensSeesTheFinishedStation()
    {
        var station = MakeStation(StationGrowthTests.Grow(new(5, 4), 7), savedLevel: 1);
        var seen = new HashSet<string>();
        var calls = 0;
        // Attached before Look, so that the failing listener comes first and would cut Look off if
        // its exception stopped the others.
        station.Reward.OnValueChangedEvent += () => throw new TimeoutException("gone");
        foreach (var value in new[] { station.Reward, station.ResultReward, station.Worth.NextResultReward, station.Price, station.SourcePrice })
            value.OnValueChangedEvent += Look;
        station.CurrentLevel.OnValueChangedEvent += Look;
        station.CurrentGrade.OnValueChangedEvent += _ => Look();
        station.OnStationLevelChanged += (_, _) => throw new TimeoutException("gone");
        station.OnStationLevelChanged += (_, _) => Look();
        station.OnStationUpgradeWithGrade += _ => Look();
        station.Upgrade(default);
        // Nine calls are the five rewards and prices, the level, the grade and the two station
        // events, each once. One entry in seen means that all nine read the same state. The two
        // errors come from the two listeners that throw.
        Assert.Equal((9, 1), (calls, seen.Count));
        Assert.Equal(2, _game.Host.TakeErrors().Length);

        void Look()
        {
            calls++;
            seen.Add($"{station.CurrentLevel.Value} {station.CurrentGrade.Value!.Index} {station.Reward.Value} {station.ResultReward.Value} "
                + $"{station.Worth.NextResultReward.Value} {station.Price.Value} {station.State} {station.BoxController.Count}");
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
        var growth = StationGrowthTests.Grow(new(5, 4), 7);
        // The first grade group pays 5 gems and the second 2: from level 0 that makes 7, or 3 * 7
        // = 21 with luck. A station saved at level 2 has the first payment behind it and gets 2;
        // one saved at level 7 is at its maximum, so the loop below never runs.
        for (var i = 0; i < 2; i++) growth.GradeGroups[i].Grades[0].GradeRewards = [new(MoneyGame.Reward("Gems"), i == 0 ? 5 : 2)];
        var station = MakeStation(growth, savedLevel);
        while (!station.IsMax.Value) station.Upgrade(new StationUpgradeInfo(WithAnimation: true));
        Assert.Equal(gems, PremiumMoneyHandler.Instance.Balance);
    }

    [Fact]
    public void TheNextLevelBringsWhatWasPromised()
    {
        var station = MakeStation(StationGrowthTests.Grow(new(5, 4), 7), savedLevel: 0);
        while (!station.IsMax.Value)
        {
            var promised = station.Worth.NextResultReward.Value;
            station.Upgrade(new StationUpgradeInfo(WithAnimation: false));
            Assert.Equal(promised, station.ResultReward.Value);
        }
    }

    /// <summary>The stars up to there come with it: they are no prize in a race, but bring their workplaces and what guests pay.</summary>
    [Theory]
    [InlineData(1, 2, 1)]
    [InlineData(3, 1, 2)]
    [InlineData(7, 1, 2)]
    public void ItBeginsOnItsFirstLevel(int firstLevel, int starsLeft, int workplaces)
    {
        var station = MakeStation(StationGrowthTests.Grow(new(5, 4), 7).With("firstLevel", firstLevel));
        // Taken before the station is built: the stars it will start with must already be missing
        // from StarsLeft, so that building does not change the count.
        var (promised, stars) = (station.Worth.NextResultReward.Value, station.StarsLeft);
        station.Upgrade(default);
        // Building leads to firstLevel - 1, as levels count from 0: a first level of 3 gives level
        // 2 with two workplaces. The next upgrade adds one.
        Assert.Equal((firstLevel - 1, starsLeft, workplaces), (station.CurrentLevel.Value, station.StarsLeft, station.BoxController.Count));
        Assert.Equal((promised, stars), (station.ResultReward.Value, station.StarsLeft));
        station.Upgrade(default);
        Assert.Equal(firstLevel, station.CurrentLevel.Value);
    }

    [Theory]
    [InlineData(0, 2, 2)]
    [InlineData(5, 2, 2)]
    [InlineData(7, 2, 3)]
    public void GuestsAskAYoungStationForLittle(int level, int fewest, int most)
    {
        var station = MakeStation(StationGrowthTests.Grow(new(5, 4), 7), level, orders: new(2, 5));
        // The amounts vary, so a hundred are drawn to let both ends of the range turn up. Although
        // the orders allow 2 to 5, only 2 is asked at levels 0 and 5, and at most 3 at level 7.
        var amounts = Enumerable.Range(0, 100).Select(_ => station.GenerateOrderAmount()).ToList();
        Assert.Equal((fewest, most), (amounts.Min(), amounts.Max()));
    }

    /// <summary>Where a place wants it, its stalls say what makes them cheaper and what makes them earn more.</summary>
    [Fact]
    public void AStallCanShowItsDiscountAndItsBonus()
    {
        var station = MakeStation(StationGrowthTests.Grow(new(5, 4), 7), savedLevel: 1);
        var (sale, income) = (MakeMark(), MakeMark());
        var look = new StationLook().With("root", station.Transform).With("priceSaleProfit", sale).With("profitIncomeProfit", income);
        // Initialized before the two values are written, so the marks have to follow later
        // changes. Each write may move only its own mark: 0.2 turns the sale to 20% while the
        // income stays at 0%.
        look.Initialize(station);
        ProfitService.Instance.AllStationsUpgradeSaleMult.WriteValue("hat", "skins", 0.2f);
        Assert.Equal(("20%", "0%"), (Read(sale), Read(income)));
        ProfitService.Instance.AllStationsIncomeMult.WriteValue("fair", "festival", 0.5f);
        Assert.Equal(("20%", "50%"), (Read(sale), Read(income)));
        look.Dispose();

        static string Read(LevelProfitView mark) => mark.Object.Get<TextUniversal>()!.Text;

        static LevelProfitView MakeMark()
        {
            var label = Content.Load<SceneObject>("Widgets/Label")!.Instantiate(ScreensManager.Instance.Object);
            return label.Add<LevelProfitView>().With("exts1", new List<LevelProfitViewExt> { new AdditionalValueProfitViewExt().With("valueText", label.Get<TextUniversal>()) });
        }
    }

    private StationContainer MakeStation(LevelStationConfig growth, int savedLevel = -1, MinMaxInt? orders = null)
    {
        // The growth and the orders must be in place before Initialize. Without orders the range
        // is 1 to 1.
        var station = Content.Load<SceneObject>("Levels/Meadow1")!.Find("milk")!.Instantiate(_level.Object).Get<StationContainer>()!
            .With("levelStationConfig", growth).With("orderAmount", orders ?? new(1, 1));
        station.OnStationBuilt += _ => _events.Add("built");
        station.OnUpgradeBuilt += _ => _events.Add("built by the player");
        station.OnStationLevelChanged += (_, level) => _events.Add($"level {level}");
        station.OnMaxChanged += (_, isMax) => _events.AddRange(isMax ? ["at its best"] : []);
        station.OnStationUpgrade += _ => _events.Add("raised");
        station.OnStationUpgradeWithGrade += _ => _events.Add("new grade");
        station.StationIndex = 5;
        station.Initialize(_level, new StationSaveData { StationLevel = savedLevel });
        return station;
    }
}
