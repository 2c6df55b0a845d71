using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Cafe;

[Collection(RunningGame.Name)]
public sealed class FeedingTests
{
    private static FeedableAnimalExt Rooster => Player.Level.AnimalsController.Animals.Select(static animal => animal.GetExt<FeedableAnimalExt>()).First(static ext => ext is not null)!;

    /// <summary>Otherwise players are sent to a place where they look for an animal in vain.</summary>
    [Fact]
    public void TheRoadKnowsWhoIsFedWhere()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            var living = FeedableCurrencyManager.Instance.FeedableCurrencies.Select(static food => food.Handler.Config)
                .Where(static animal => FeedableAnimalExt.FindInLevel(animal) is not null).Select(static animal => animal.Name).Order().ToList();
            var known = Player.Level.LocalImpl!.Animals.Select(static animal => animal.Name).Order();
            if (!living.SequenceEqual(known)) mistakes.Add($"{Player.Level.Name}: {string.Join(", ", living)}");
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    /// <summary>By the hand: the pot, the food, the animal. Also when the hand comes once more after it was put aside.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoFollowsHintsFeedsTheRooster(bool putsAside)
    {
        using var player = Arrive(isBeginner: true);
        player.Sell();
        // Feeding opens some minutes after the barn.
        Doors.Open("Animals");
        if (putsAside)
        {
            player.Step(5);
            Assert.NotNull(Newcomer.Hint);
            player.PressBack();
            Assert.Null(Newcomer.Hint);
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(2));
        }
        for (var i = 0; i < 40 && Player.Level.AnimalsController.FeedAnalyticsData.Length == 0; i++)
        {
            if (Newcomer.Hint is { } hint) player.Hand.Click(hint);
            player.Step(1);
        }
        Assert.Equal("rooster:1", Player.Level.AnimalsController.FeedAnalyticsData);
        player.Step(1);
        Assert.Equal((null, true, true), (Newcomer.Hint, Player.IsFree, LocalGameManager.Instance.CurrentScreen!.ScrollRect.Enabled));
    }

    /// <summary>What was ready is still ready, and nobody is led back to where they have just been.</summary>
    [Fact]
    public void WhoLooksIntoThePotBeforeTheLessonIsNotLedBackToIt()
    {
        using var player = Arrive(isBeginner: true);
        Player.Level.StationsController.Stations[0].Upgrade(default);
        player.Step(1);
        Player.Level.StationsController.Stations[0].BoxController.OpenAllBoxes();
        FeedableCurrencyManager.Instance.ShowFoodPopup("");
        player.Step(2);
        ScreensManager.Instance.CloseAllPopups();
        player.Step(1);
        Doors.Open("Animals");
        player.Step(10);
        Assert.Equal((null, FeedableCookState.Ready), (Newcomer.Hint, Rooster.Config.Handler.CurrentCookInfo.Value!.CookState.Value));
    }

    /// <summary>From the end of the road it goes on in the evening: the places before that never come again.</summary>
    [Fact]
    public void AtTheEndOfTheRoadOneReadsWhereTheNextRoundHasTheAnimals()
    {
        using var player = Player.At("valley4thaw");
        FeedableCurrencyManager.Instance.ShowFoodPopup("");
        player.Step(2);
        var homes = ScreensManager.Instance.GetScreen<FeedableCurrencyShopPopup>()!.Object.GetBelow<FeedableAnimalCard>()
            .Select(static card => card.Object.Find("elsewhere")!.Get<TextUniversal>()!.Text);
        // The rooster lives here.
        Assert.Equal(["", "You meet it in 4-4", "You meet it in 4-2"], homes);
    }

    [Fact]
    public void AHungryAnimalEatsAndGivesSomethingBack()
    {
        using var player = Arrive();
        var (rooster, food) = (Rooster, Rooster.Config.Handler);
        Content.Load<LevelQuestConfig>("Quests/Farm/Feed")!.Action.Interact(Player.Level, null);
        player.Step(2);
        Assert.Equal((0, true, true), (food.Balance, rooster.CanGetReward.Value, ScreensManager.Instance.IsPopupShowed<FeedableCurrencyShopPopup>()));
        Assert.Equal(3, ScreensManager.Instance.GetScreen<FeedableCurrencyShopPopup>()!.Elements.Count);
        ScreensManager.Instance.CloseAllPopups();

        food.AddResource(3, ResourceChangeInfo.EmptyCollect);
        ProfitService.Instance.CurrentIncome.Value = 150;
        var money = LevelCurrencyHandler.Instance.Balance;
        rooster.Main.ProcessInputClick();
        Assert.Equal((2, money + 150 * rooster.Config.FeedReward.Value, "rooster:1"), (food.Balance, LevelCurrencyHandler.Instance.Balance, Player.Level.AnimalsController.FeedAnalyticsData));

        // The animal is full, and says for how long; a touch beside it ends that.
        player.Step(1);
        rooster.Main.ProcessInputClick();
        Assert.IsType<IdleAnimalInfo>(rooster.Main.InfoController.CurrentInfo);
        player.Press(new Vector2(540, 1000), 1);
        Assert.Equal((2, null), (food.Balance, rooster.Main.InfoController.CurrentInfo));

        // A clock that was set back lets nobody wait longer.
        player.LeaveFor("-30.00:00:00");
        rooster.Main.Refresh();
        Assert.InRange(rooster.HungerTimeLeft.Value, TimeSpan.Zero, rooster.Config.FeedDuration.Time);
        player.LeaveFor("00:10:00");
        rooster.Main.Refresh();
        Assert.Equal((true, true), (rooster.CanGetReward.Value, rooster.Main.InfoController.CurrentInfo is FeedAnimalInfo));
        player.LeaveFor("-1.00:00:00");
        rooster.Main.Refresh();
        Assert.True(rooster.CanGetReward.Value);
    }

    /// <summary>Its button would take presses that are meant for the stall.</summary>
    [Fact]
    public void AFullAnimalBeforeAStallSpeaksBesideIt()
    {
        using var player = Player.At("shore2");
        foreach (var station in Player.Level.StationsController.Stations.Where(static station => station.State == StationState.Foundation)) station.Upgrade(default);
        var rooster = Rooster;
        rooster.Main.Collect();
        rooster.Refresh();
        player.Step(1);
        rooster.Click();
        player.Step(1);
        var bubble = (IdleAnimalInfo)rooster.Main.InfoController.CurrentInfo!;
        var now = ComponentUtils.GetRectBounds(bubble.Object.Find("now")!.Rectangle!);
        Assert.Same(bubble.Object, Colliders.FindTopmost(now.Center, ~0)?.Object);
        Assert.DoesNotContain(Player.Level.StationsController.Stations, station => station.TapArea.Stall.Overlaps(now));
    }

    /// <summary>Missions ask for strokes everywhere, and in some places this is the only animal.</summary>
    [Fact]
    public void AFullAnimalLikesToBeStroked()
    {
        using var player = Player.At("shore4");
        var stroked = ((ISkinReward)Content.Load<RewardSO>("Clothes/Pieces/KittenBag")!).LockedData.Exts.GetExt<FilledProgressSkinExt>()!.CurrentValue;
        Rooster.Main.Collect();
        player.Step(1);
        // Every other press puts the words away that say for how long it is full.
        foreach (var expected in (int[])[1, 1, 2, 2])
        {
            player.Press(Rooster.Main.Transform.Position + new Vector3(0, 0.4f, 0), 0.5f);
            Assert.Equal(expected, stroked.Value);
        }
    }

    /// <summary>Only wide windows show the animals beside a place.</summary>
    [Fact]
    public void AnimalsBesideAPlaceLikeToBeStrokedToo()
    {
        using var player = Player.At("meadow4");
        player.Host.Host.Screen.Fit(new Vector2(1920, 1080));
        player.Step(1);
        var stroked = ((ISkinReward)Content.Load<RewardSO>("Clothes/Pieces/KittenBag")!).LockedData.Exts.GetExt<FilledProgressSkinExt>()!.CurrentValue;
        var animals = Player.Level.Object.GetBelow<GrazingAnimal>().ToList();
        var heard = new List<string>();
        foreach (var group in AudioSystemManager.Instance.Groups.Values) group.OnPlayEvent += source => heard.Add(source.Unit!.Name);
        foreach (var animal in animals) player.Press(animal.Transform.Position + new Vector3(0, 0.4f, 0), 0.5f);
        // Sheep, ducks, and the cow of the milk stall
        Assert.Equal((6, 6), (animals.Count, stroked.Value));
        // Each answers, however much else is heard.
        Assert.True(heard.Count(static sound => sound is "Goat" or "Goose" or "Cow") >= animals.Count, string.Join(", ", heard));
    }

    [Fact]
    public void FoodCooksByItselfOneAfterAnother()
    {
        using var player = Arrive();
        var (food, manager) = (Rooster.Config.Handler, FeedableCurrencyManager.Instance);
        Assert.Equal([FeedableCookState.Ready, FeedableCookState.Locked, FeedableCookState.Locked], manager.FeedableCurrencies.Select(static info => info.Handler.CurrentCookInfo.Value!.CookState.Value));
        Assert.True(manager.HasNotificator.Value);
        food.PlayCookCollect(CurrencyAnimationSpawnInfo.Default, ResourceChangeInfo.EmptyCollect);
        Assert.Equal((1, FeedableCookState.Cooking, false), (food.Balance, food.CurrentCookInfo.Value!.CookState.Value, manager.HasNotificator.Value));
        player.LeaveFor((food.Config.CookDuration.Time / 2).ToString());
        Assert.Equal(0.5, food.CurrentCookInfo.Value.CookProgress, 0.01);
        player.LeaveFor(food.Config.CookDuration.Time.ToString());
        Assert.True(manager.HasNotificator.Value);
        // What is ready stays so, whatever happens to the clock.
        player.LeaveFor("-1.00:00:00");
        Assert.True(manager.HasNotificator.Value);
    }

    /// <summary>
    /// The country road in the evening has no animal to feed, the pond in the evening and the jetty under the moon have a goose.
    /// </summary>
    [Theory]
    [InlineData("meadow1evening", false)]
    [InlineData("meadow2evening", true)]
    [InlineData("shore1moon", true)]
    public void FoodCallsThePlayerOnlyWhereSomebodyEatsIt(string place, bool calls)
    {
        using var player = Player.At(place);
        Assert.All(FeedableCurrencyManager.Instance.FeedableCurrencies, static food => Assert.True(food.Handler.HasNotificator.Value));
        Assert.Equal(calls, FeedableCurrencyManager.Instance.HasNotificator.Value);
    }

    /// <summary>The way to cook faster lies where the food was taken.</summary>
    [Fact]
    public void ImpatientPressesOnFoodCostNoTicket()
    {
        using var player = Arrive();
        AdSkipHandler.Instance.SetResource(2, ResourceChangeInfo.EmptyCollect);
        FeedableCurrencyManager.Instance.ShowFoodPopup("");
        player.Step(2);
        var food = ScreensManager.Instance.GetScreen<FeedableCurrencyShopPopup>()!.Object.GetBelow<FeedableShopUiElement>()[0];
        var (hand, place) = (player.Hand, Hand.MiddleOf(food.CollectButton.Object));
        for (var i = 0; i < 3; i++) hand.Click(place);
        Assert.Equal((FeedableCookState.Cooking, 2), (food.CookInfo.CookState.Value, AdSkipHandler.Instance.Balance));
    }

    /// <summary>Whoever has hurried one food waits for the others, also in the next window.</summary>
    [Fact]
    public void FoodIsHurriedNowAndThen()
    {
        using var player = Arrive();
        var offer = Open();
        Player.GiveTickets(1);
        offer.CurrentState!.Press();
        Assert.Equal((0, null), (AdSkipHandler.Instance.Balance, offer.CurrentState));
        Assert.Null(Open().CurrentState);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(75));
        Assert.NotNull(Open().CurrentState);

        MultiStateUiController Open()
        {
            ScreensManager.Instance.CloseAllPopups();
            player.Step(1);
            Rooster.Config.Handler.SetCookReadyWithOffset(TimeSpan.FromMinutes(5));
            FeedableCurrencyManager.Instance.ShowFoodPopup("");
            player.Step(2);
            return ScreensManager.Instance.GetScreen<FeedableCurrencyShopPopup>()!.Elements[0].Object.Find("now")!.Get<MultiStateUiController>()!;
        }
    }

    [Fact]
    public void QuickPressesTakeEveryFoodAndWhoHasNoneIsToldWhereItIs()
    {
        using var player = Arrive();
        Player.WinAllBefore("shore2");
        FeedableCurrencyManager.Instance.ShowFoodPopup("");
        player.Step(2);
        var popup = ScreensManager.Instance.GetScreen<FeedableCurrencyShopPopup>()!;
        var card = popup.Elements[0].Object.GetBelow<FeedableAnimalCard>()[0];
        player.Press(card.Object.Find("feed")!, 1);
        Assert.Contains(ScreensManager.Instance.Object.GetBelow<TextUniversal>(), static text => text.Text.EndsWith("take it from the pot", StringComparison.Ordinal));
        foreach (var food in popup.Elements) player.Hand.Click(food.CollectButton.Object);
        Assert.Equal(3, Rooster.Config.Food.Balance);
    }

    /// <summary>The news come only when nothing but one more level is missing.</summary>
    [Theory]
    [InlineData("meadow2", "")]
    [InlineData("meadow3", "rooster_next")]
    [InlineData("meadow4", "goat_next")]
    [InlineData("shore1", "stage_next")]
    [InlineData("shore2", "")]
    public void TheWayToTheNextLevelTellsWhatIsNewThere(string next, string news)
    {
        using var player = new Player();
        Player.WinAllBefore(next);
        LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value--;
        Assert.Equal(news, Content.Load<LevelDescriptionsConfig>("Characters/Feeding/News")!.GetDescription());
    }

    /// <summary>Begins in the third level, as a player comes there.</summary>
    private static Player Arrive(bool isBeginner = false)
    {
        var player = new Player();
        Player.WinAllBefore("meadow3");
        CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstFeeding")!, isBeginner);
        player.GoTo("meadow3");
        player.Step(2);
        return player;
    }
}
