/*
 * Checks the optional parts of reward views and the sorting of rewards among spawners. The first
 * test gives one card every part, shows gems with a festive look and then keys with a plain one,
 * and compares what Seen reads from the widgets. The second hands a mixed list to a complex
 * spawner and looks at which views came out. Both place their views on the current level screen of
 * a running game.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Rewards;

/// <summary>What the view of a reward can show besides, for whoever gives it a place: all of it on one view that shows one reward after the other.</summary>
[Collection(RunningGame.Name)]
public sealed class RestingRewardViewTests : IDisposable
{
    private readonly StartedGame _game = new();

    private static LevelScreen Screen => LocalGameManager.Instance.CurrentScreen!;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void AViewForgetsTheLastReward()
    {
        var view = Content.Load<SceneObject>("Economy/RewardViews/RewardCard")!.Instantiate(Screen.Object).Get<RewardView>()!;
        var icon = view.Object.Find("icon")!;
        // Each part gets a widget of its own, except that the balance and its colour share one
        // text.
        var (balance, rich, waits, single) = (Add<TextUniversal>(), Add<Switch>(), Add<Switch>(), Add<Switch>());
        view.With("exts1", new List<RewardUiExt>
        {
            new IconScaleRewardUiExt(), new ColoredTextRewardViewExt().With("text", balance),
            new ConditionRewardViewExt().With("switcher", waits), new CountSwitcherRewardUiExt().With("switchCount", 1.0).With("countSwitcher", single),
            new TextualBalanceHandlerRewardView().With("currencyText", balance), new ZeroBalanceSwitchCurrencyUiExt().With("hasBalanceSwitch", rich),
        });
        var festive = new RewardUiInfo().With("exts", new List<RewardUiInfoExt>
        {
            new IconScaleRewardUiInfoExt().With("iconScale", 2f), new ColoredTextRewardUiInfoExt().With("color", Color.Clear),
            new ConditionRewardUiInfo().With("conditions", new List<CommonConditionBase> { new HasChestCondition() }),
        });

        // Read before the first reward is shown, because the festive look changes the colour and
        // the end of the test needs the old one.
        var usual = balance.Color;
        view.Initialize(Make("Gems", 3), Screen, festive);
        // Three gems are not a single one, the balance is empty and there is no chest, so all
        // switches are off.
        Assert.Equal((2, "0", false, false, false), Seen());
        Assert.Equal(Color.Clear, balance.Color);
        PremiumMoneyHandler.Instance.SetResource(1500, ResourceChangeInfo.EmptyCollect);
        Content.Load<RewardSO>("Chests/Kinds/Wooden")!.Collect(ResourceChangeInfo.EmptyCollect);
        // The balance and the chest changed while the view was showing, so it must follow by
        // itself, without another Initialize.
        _game.Host.Step();
        Assert.Equal((2, "1.5K", true, true, false), Seen());

        view.Initialize(Make("Keys", 1), Screen, new RewardUiInfo());
        // These changes concern only the previous reward. A view still listening to gems would
        // show 2K, and one still bound to the chest condition would switch off when the chest
        // goes.
        PremiumMoneyHandler.Instance.SetResource(2000, ResourceChangeInfo.EmptyCollect);
        Content.Load<RewardSO>("Chests/Kinds/Wooden")!.UnCollect(ResourceChangeInfo.EmptyCollect);
        _game.Host.Step();
        // The plain look has no conditions, which counts as fulfilled, so that switch stays on
        // without a chest. One key is a single one, and no keys are owned.
        Assert.Equal((1, "0", false, true, true), Seen());
        Assert.Equal(usual, balance.Color);

        (float, string, bool, bool, bool) Seen() =>
            (icon.Transform.LocalScale.X, balance.Text, rich.IsOn, waits.IsOn, single.IsOn);

        T Add<T>() where T : Component, new()
        {
            var thing = Content.Load<SceneObject>("Widgets/Label")!.Instantiate(view.Object);
            // The label may bring the wanted component with it; otherwise it is added, as for
            // Switch, which exists only in this test.
            return thing.Get<T>() ?? thing.Add<T>();
        }
    }

    /// <summary>The first spawner that takes a reward shows it; what none takes is left out.</summary>
    [Fact]
    public void KindsOfRewardsGoToViewsOfTheirOwn()
    {
        var (money, clothes) = (Spawner(), Spawner());
        var all = new ComplexRewardViewSpawnInfo().With("complexInfos", new List<ComplexSpawnInfo>
        {
            new() { Spawner = money, Impl = new RewardTypeComplexSpawnImpl().With("reward", Make("Gems", 1).Reward) },
            new() { Spawner = clothes, Impl = new SkinComplexSpawnImpl() },
        });
        // The gems match although the amount is 5 and the sample has 1, since the kind of reward
        // decides. The beret goes to the clothes, and the key fits neither spawner.
        all.Spawn([new CommonRewardEntity(Content.Load<RewardSO>("Clothes/Pieces/Beret")!, 1), Make("Keys", 1), Make("Gems", 5)], Screen);
        Assert.Equal(["gems"], money.RewardsUis.Select(static view => view.Reward.Id));
        Assert.Equal(["beret"], clothes.RewardsUis.Select(static view => view.Reward.Id));
        all.DeSpawn();
        Assert.Empty(all.RewardsUis);

        static RewardViewSpawnInfo Spawner() => new RewardViewSpawnInfo().With("root", Screen.Object);
    }

    private static CommonRewardEntity Make(string name, double amount) => new(Content.Load<RewardSO>($"Economy/Rewards/{name}")!, amount);

    /// <summary>
    /// Stands in for a real switch and only remembers the last state that a part has set.
    /// </summary>
    private sealed class Switch : SwitchableUiElementBase
    {
        public bool IsOn { get; private set; }

        protected override void SetActivity(bool isActive) => IsOn = isActive;
    }
}
