/*
 * Tests the counters that show balances: the shared ones above a popup, a bubble that lists
 * rewards, and animations played when a balance changes or a reward lands. Each test puts its
 * extensions together by hand, initializes the container or counter, and then waits so that the
 * animations can end. The animation tests read the scale of an object whose tween runs from 1 to
 * 2, so 2 means that it has played. Screens and balances are singletons that belong to the running
 * MoneyGame.
 */
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Rewards;

[Collection(RunningGame.Name)]
public sealed class SharedCounterTests : IDisposable
{
    private readonly MoneyGame _game = new();

    private static ScreensManager Screens => ScreensManager.Instance;

    private static CommonUniversalScreen Shared => Screens.GetUniversalScreen<CommonUniversalScreen>()!;

    public void Dispose() => _game.Dispose();

    /// <summary>A popup that brings its own gems and keys: the shared gems make room until it closes.</summary>
    [Fact]
    public void APopupAddsCountersForAsLongAsItIsOpen()
    {
        // The shared screen shows the level's currency, which is set to coins here so that the
        // expected names are known.
        LevelCurrencyHandler.Instance.CurrentHandler.Value = CoinsCurrencyHandler.Instance;
        PremiumMoneyHandler.Instance.AddResource(7, MoneyGame.Change);
        var popup = Screens.GetScreen<LanguagesPopup>()!.With("hasUniversalScreen", true);
        var own = new SpawnInUniversalResourceVisualExt()
            .With("prefabContainerView", Container())
            .With("rewards", new ListAllRewardsContainerExt().With("list", new List<RewardSO> { MoneyGame.Reward("Gems"), MoneyGame.Reward("Keys") }));
        // The popup itself carries the extension, so its counters come and go with it and leave
        // the shared screen's setup alone.
        popup.CanvasExts.AddExt(own);
        Assert.False(Shared.IsActive);

        // The second round shows that closing has cleaned up: a counter left over from the first
        // would appear twice in the list.
        for (var i = 0; i < 2; i++)
        {
            Screens.ShowPopup(popup);
            _game.Wait(1);
            Assert.True(Shared.SortingOrder > popup.SortingOrder);
            // Gems appear once although both the shared screen and the popup have a counter for
            // them; keys come from the popup alone.
            Assert.Equal(["Coins", "Gems", "Keys"], Seen());
            Screens.HidePopup(popup, ScreenBaseHideInfo.Force);
            Assert.False(Shared.IsActive);
        }

        // Without the extension the same popup shows the shared counters only, and the shared gems
        // are back.
        popup.CanvasExts.RemoveExt(own);
        Screens.ShowPopup(popup);
        Assert.Equal(["Coins", "Gems"], Seen());
    }

    [Fact]
    public void ABubbleListsTheRewardsUntilTheNextClick()
    {
        var button = Hand.MakeArea("button", Screens.Object, new Vector2(200));
        var listed = Content.Load<SceneObject>("Widgets/WordsBubble")!;
        var bubble = listed.Get<UniversalInfoBubble>()!.With("exts1", new List<UniversalInfoBubbleExt>
        {
            new RewardsSpawnerUniversalInfoBubbleExt().With("rewardsSpawner", new RewardViewSpawnInfo().With("root", listed)),
        });
        var container = button.Add<ResourceContainerView>().With("exts", new List<ResourceContainerViewExt>
        {
            new OpenRewardsBubbleContainerViewExt().With("bubble", bubble).With("bubbleRoot", button.Rectangle).With("buttonListener", button.Add<ButtonListener>()),
        });
        container.Initialize([MoneyGame.Reward("Gems"), MoneyGame.Reward("Keys")], Screens);
        var hand = new Hand(_game.Host, bringsEvents: false);
        // Clicks on the same button take turns: the first opens the bubble with two rewards, the
        // second closes it, the third opens it again.
        int[] counts = [2, 0, 2];
        foreach (var count in counts)
        {
            hand.Click(button);
            _game.Wait(1);
            // Only views inside a bubble are counted, so reward views elsewhere on the screens do
            // not matter.
            Assert.Equal(count, Screens.Object.GetBelow<RewardView>().Count(view => view.Object.GetAbove<UniversalInfoBubble>() is not null));
        }
        container.Dispose();
    }

    /// <summary>The counter stands still when it is shown.</summary>
    [Fact]
    public void ACounterCanMoveWhenTheBalanceChanges()
    {
        var counter = Content.Load<RewardView>("Economy/Counters/Gems")!.Instantiate(Screens.Object);
        var mark = Hand.MakeArea("mark", counter.Object, new Vector2(10));
        // The tween takes 0.2 seconds, so waiting for 1 leaves it finished at its end value of 2.
        mark.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { StartValue = 1, EndValue = 2, Duration = 0.2f } });
        counter.With("exts3", new List<RewardUiExt> { new DynamicBalanceChangeRewardView().With("changeBalanceAnimation", mark.Add<DynamicUiElementsSequence>()) });
        counter.Initialize(new CommonRewardEntity(MoneyGame.Reward("Gems"), 0), Screens, null);
        _game.Wait(1);
        // Still 1 after a whole second: setting the first amount must not count as a change of
        // balance.
        Assert.Equal(1, mark.Transform.LocalScale.X);
        PremiumMoneyHandler.Instance.AddResource(5, MoneyGame.Change);
        _game.Wait(1);
        Assert.Equal(2, mark.Transform.LocalScale.X);
        counter.Dispose();
    }

    [Fact]
    public void CountersThatStandTogetherMoveTogetherWhenSomethingLands()
    {
        var together = Hand.MakeArea("together", Screens.Object, new Vector2(400, 100));
        var gems = Content.Load<SceneObject>("Economy/Counters/Gems")!.Instantiate(together);
        // The tween sits on the parent and not on the gem counter, so a scale of 2 shows that the
        // whole group has moved.
        together.Add<DynamicUiElement>().With("animationsSettings", new List<UiTweenSettings> { new ScaleUiTweenSettings { StartValue = 1, EndValue = 2, Duration = 0.2f } });
        var container = together.Add<ResourceContainerView>().With("exts", new List<ResourceContainerViewExt>
        {
            new CallerResourceContainerViewExt(),
            new LinkRewardsContainerVewExt().With("rewardViews", new List<RewardView> { gems.Get<RewardView>()! }),
            new RegisterRewardsAnimationContainerViewExt().With("interactAnimation", together.Add<DynamicUiElementsSequence>()),
        });
        container.Initialize([MoneyGame.Reward("Gems")], Screens);
        Assert.Equal(1, together.Transform.LocalScale.X);
        // This plays the flight of five gems. The container learns of the landing through its
        // extensions, and the 40 frames leave time for the flight and the tween.
        new CommonRewardEntity(MoneyGame.Reward("Gems"), 5).TryPlayAnimation(new RewardAnimationInfo(RewardCollectType.Callback, MoneyGame.Change), CurrencyAnimationSpawnInfo.Default);
        _game.Host.Step(40);
        Assert.Equal(2, together.Transform.LocalScale.X);
        container.Dispose();
    }

    /// <summary>
    /// Hidden views are left out, so a shared counter that has made room for a popup's own does not
    /// appear. Names come in the order of the tree.
    /// </summary>
    private static IEnumerable<string> Seen() =>
        Shared.Object.GetBelow<RewardView>().Where(view => view.Object.ActiveInHierarchy).Select(view => view.Reward.FileName);

    /// <summary>
    /// Makes the template for a popup's counters. The object is its own spawn root, so the views
    /// made for the rewards lie directly below it.
    /// </summary>
    private static ResourceContainerView Container()
    {
        var made = new SceneObject("more");
        var views = new RewardViewSpawnInfo().With("root", made);
        return made.Add<ResourceContainerView>().With("exts", new List<ResourceContainerViewExt>
        {
            new CreateResourceContainerViewExt().With("spawner", views),
            new ParentContainerViewExt(),
            new MinCountSwitcherResContainerView().With("minCount", 0).With("switchable", made.Add<SwitchableUiGoElement>()),
            new EnabledMinSwitchResourceContainerViewExt().With("key", "popup"),
        });
    }
}
