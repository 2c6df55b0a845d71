/*
 * Checks how a channel turns the bonuses written to it into the number the game reckons with, and
 * when it tells its listeners. A bonus is stored under a key and a group, is added to the
 * channel's start value, and stays until it is overwritten or removed. Some tests take the
 * channels of the shared ProfitService, which needs a running game; others build a LevelProfitImpl
 * from a bare config. The views at the end follow such channels: a mark that is switched on, and
 * an effect that takes their colours.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

[Collection(RunningGame.Name)]
public sealed class ChannelTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each case, so each case begins with a game of
    /// its own and disposes of it afterwards.
    /// </summary>
    private readonly MoneyGame _game = new();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData("a 0.2, b 0.3", 1.5)]
    [InlineData("a 0.2, b 0.3, a 0.1", 1.4)]
    [InlineData("a 0.2, b 0.3, a 0.1, b -", 1.1)]
    [InlineData("a 0, a -, a -", 1)]
    public void AdditionsAreSummedUpUnderTheirKeys(string writes, float expected)
    {
        // Writing a key again replaces its value: 0.2 and 0.3, then 0.1 for the first, give 1 +
        // 0.3 + 0.1 = 1.4. Removing a key twice does no harm.
        var channel = ProfitService.Instance.CustomerSpeed;
        var told = new List<float>();
        channel.OnRefreshed += c => told.Add(c.Value);
        foreach (var write in writes.Split(", ").Select(w => w.Split(' ')))
        {
            if (write[1] == "-") channel.RemoveValue(write[0], "group");
            else channel.WriteValue(write[0], "group", float.Parse(write[1], System.Globalization.CultureInfo.InvariantCulture));
        }
        Assert.Equal(expected, channel.Value, 0.0001f);
        // The last value told must be the final one. The index throws on an empty list, so even
        // the case that writes nothing but 0 has to tell at least once.
        Assert.Equal(expected, told[^1], 0.0001f);
        Assert.Equal(channel.AdditionalValue, channel.ProfitInfo.ValueCurveByLevel.Evaluate(0));
    }

    /// <summary>What was added stays stored while it does not count.</summary>
    [Fact]
    public void SomeChannelsCountOnlyInTheirLevels()
    {
        var only = new ActiveByLevelExtProfitConfigExt().With("targetExt", typeof(AllUpgradesSaleMultProfitLevelExt));
        var channel = new LevelProfitImpl(new ItemProfitConfig().With("exts", new List<ProfitConfigExt> { only }));
        // No level runs yet, and the bonus counts: 1 + 0.5.
        channel.Initialize();
        channel.WriteValue("test", "test", 0.5f);
        Assert.Equal(1.5f, channel.Value);
        using var game = new StartedGame();
        channel = new LevelProfitImpl(channel.Config);
        // Written before Initialize this time. The level that runs now lacks the extension named
        // in the config, so the value stays at 1.
        channel.WriteValue("test", "test", 0.5f);
        channel.Initialize();
        Assert.Equal(1, channel.Value);
        Player.Level.Exts.AddExt(new AllUpgradesSaleMultProfitLevelExt());
        // The 0.5 is not written again: it has to outlast Dispose, and counts once Initialize
        // finds the extension in the level.
        channel.Dispose();
        channel.Initialize();
        Assert.Equal(1.5f, channel.Value);
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(0.25, 250)]
    [InlineData(1.3, 1000)]
    public void AChanceHitsAsOftenAsItSays(float chance, int hits)
    {
        var channel = ProfitService.Instance.DoubleIncomeChance;
        channel.WriteValue("test", "test", chance);
        // The hits are random, hence the margin of 45. At a chance of 0.25 the standard deviation
        // is about 14 hits in 1000, so a sound channel misses the range only very rarely. A chance
        // above 1 counts as certain.
        Assert.Equal(hits, Enumerable.Range(0, 1000).Count(_ => channel.ChanceCheck), 45.0);
    }

    [Fact]
    public void AHeldChannelCountsAtOnceAndTellsLater()
    {
        var channel = ProfitService.Instance.IncomeProfit;
        var told = 0;
        channel.OnVoidRefreshed += () => told++;
        // The first false holds back the messages, not the value. Whoever reads the channel
        // meanwhile gets 1.5 already, and switching it on again makes up for the missed message
        // once.
        channel.SwitchHandlerRefresh(false, true);
        channel.WriteValue("card", "barn", 0.5f);
        Assert.Equal((1.5f, 0), (channel.Value, told));
        channel.SwitchHandlerRefresh(true, true);
        Assert.Equal(1, told);
    }

    [Theory]
    [InlineData(0, 1, 1)]
    [InlineData(0.5, 2, 2)]
    [InlineData(2, 1.5, 3)]
    [InlineData(4, 1, 4)]
    public void BoostsMultiplyTheIncomeButNeverLowerIt(float boosts, float income, double expected)
    {
        // The boost is the whole factor and not an addition to 1, and below 1 it counts as 1: a
        // boost of 0.5 with an income of 2 leaves 2, while 2 with 1.5 gives 3.
        var profits = ProfitService.Instance;
        profits.IncomeBooster.WriteValue("test", "boost", boosts);
        // This channel starts at 1, so one less is added.
        profits.IncomeProfit.WriteValue("test", "test", income - 1);
        Assert.Equal(expected, profits.IncomeMultiplier.Value, 0.0001);
    }

    [Fact]
    public void LuckForAllCooksReachesEveryCook()
    {
        var profits = ProfitService.Instance;
        profits.CookInstantAllChance.WriteValue("hat", "skins", 0.2f);
        profits.WorkerInstantChance_Main.WriteValue("hat", "skins", 0.1f);
        // The chance for all cooks reaches both channels, while the main cook's own 0.1 stays with
        // that cook: 0.1 + 0.2 = 0.3.
        Assert.Equal((0.2f, 0.3f), (profits.WorkerInstantChance.Value, profits.WorkerInstantChance_Main.Value));
    }

    [Fact]
    public void ABonusThatWasGivenIsShownUntilItIsTakenBack()
    {
        var channel = ProfitService.Instance.OfflineIncome;
        var reward = new ProfitServiceReward().With("profit", channel.Config).With("key", "night");
        var mark = new SceneObject("mark").Add<SwitchableUiGoElement>();
        // The mark switches its own object, so whether that object is active tells what the
        // switcher has chosen.
        mark.With("gameObjectsSwitcher", new ObjectsSwitcher().With("enabledObjects", new List<SceneObject> { mark.Object }));
        var shown = new OfflineBonusSwitcherPopupExt().With("reward", reward).With("switcher", mark);
        Check(0, isShown: false);
        reward.CollectValue(0.25, MoneyGame.Change);
        // Collecting again under the same key replaces the bonus: 0.5 is left, not 0.75.
        reward.CollectValue(0.5, MoneyGame.Change);
        Check(0.5f, isShown: true);
        reward.UnCollect(MoneyGame.Change);
        Check(0, isShown: false);

        void Check(float bonus, bool isShown)
        {
            // The bonus has changed since the last look, so the extension is shown again before
            // the mark is read.
            shown.Show();
            Assert.Equal((bonus, isShown), (channel.AdditionalValue, mark.Object.Active));
        }
    }

    [Fact]
    public void AnEffectHasTheColoursOfAllChannelsThatAreRaised()
    {
        var (mark, sparks, picture) = (new SceneObject("mark").Add<SwitchableUiGoElement>(), new SceneObject("sparks").Add<ParticleSystem>(), new SceneObject("glow").Add<Picture>());
        mark.With("gameObjectsSwitcher", new ObjectsSwitcher().With("enabledObjects", new List<SceneObject> { mark.Object }));
        var effect = new SceneObject("effect").Add<ColoredEffectView>().With("activitySwitcher", mark).With("targetParticleSystem", sparks).With("picture", picture);
        var channels = new[] { new Color(1, 0, 0), new Color(0, 0, 1) }.Select((color, i) => new LevelProfitImpl(new ItemProfitConfig()
            .With("analyticsName", $"{i}").With("exts", new List<ProfitConfigExt> { new ColoredEffectProfitConfigExt().With("color", color) }))).ToArray();
        foreach (var channel in channels)
        {
            var view = new SceneObject("view").Add<LevelProfitView>();
            // The extension has to be there before Initialize, which ties the view to its channel.
            view.Exts.AddExt(new ColoredEffectProfitView().With("coloredEffect", effect));
            view.Initialize(channel);
        }
        Assert.False(mark.Object.Active);
        foreach (var channel in channels) channel.WriteValue("hat", "skins", 0.1f);
        Assert.True(mark.Object.Active);
        Assert.Equal([new Color(1, 0, 0), new Color(0, 0, 1)], picture.Strips);
        // The particles take their colours in steps and not in a blend: at 0.2 it is still pure
        // red, at 0.9 pure blue.
        Assert.Equal((new Color(1, 0, 0), new Color(0, 0, 1)), (sparks.StartColors!.Evaluate(0.2f), sparks.StartColors.Evaluate(0.9f)));
        // A bonus of 0 counts as none, so the channel's colour goes.
        channels[0].WriteValue("hat", "skins", 0);
        Assert.Equal([new Color(0, 0, 1)], picture.Strips);
        // Twenty more colours are added, but the picture has no more than 16 strips.
        for (var i = 0; i < 20; i++) effect.AddColor($"{i}", new Color(0, i / 20f, 0));
        Assert.Equal(16, picture.Strips.Count);
    }

    /// <summary>A channel whose start value is wrong makes every chance hit or everything free.</summary>
    [Fact]
    public void WithoutAnyBonusTheRealChannelsChangeLittle()
    {
        var profits = ProfitService.Instance;
        // Whoever adds a channel with a config of its own to AllProfits has to raise this number.
        Assert.Equal(34, profits.AllProfits.Select(p => p.Config).Distinct().Count());
        // Factors start at 1, chances and other additions near 0. The id is there to name the
        // channel that fails.
        Assert.All(profits.AllProfits, p => Assert.True(p.DefaultValue is 1 or <= 0.3f, p.Id));
        Assert.Equal(1, profits.IncomeMultiplier.Value);
        Assert.Equal((0f, 0f), (profits.AllStationsUpgradeSaleMult.Value01, profits.AllUpgradesSaleMult.Value01));
    }
}
