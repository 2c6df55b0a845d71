/*
 * Plays a real game and checks the buttons that lie over a level: that they leave the stalls,
 * boxes and counters free, that presses reach what is meant, and that marks for news are shown in
 * the right order. Most tests open doors first, let the game step so that the screen settles, then
 * press with the game's hand and read popups, bubbles or marks. GoTo fills a level with as much as
 * it can show, and FindButtons and FindThings give the places to compare, both in screen
 * coordinates. The game is a field, while levels, popups and balances are reached through shared
 * instances that belong to the running game.
 */
using Farmstead.Cafe;
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Levels;

/// <summary>The buttons over a level leave it to the player.</summary>
[Collection(RunningGame.Name)]
public sealed class SideButtonTests : IDisposable
{
    /// <summary>As a share of a stall's picture: what lies around the stall itself.</summary>
    private const float Shadow = 0.11f;

    /// <summary>
    /// The test framework makes a new object of this class for each test and each row of data, so
    /// no test sees the doors, marks or money of another. Dispose ends the game again.
    /// </summary>
    private readonly StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Looked up on each use and not kept, because a journey or a popup may change which screen is
    /// current.
    /// </summary>
    private static SceneObject Screen => LocalGameManager.Instance.CurrentScreen!.Object;

    [Fact]
    public void NoButtonLiesOverWhatIsPressedInAnyPlace()
    {
        // Overlaps of all the places are gathered first, so that one failure lists every button
        // that has to move and not just the first.
        var covered = new List<string>();
        var provider = LevelsManager.Instance.MainProvider;
        for (var number = 1; number <= provider.Config.LevelsCount; number++)
        {
            GoTo(provider.Config.LevelInfoByNumber(number).Level!.Name);
            var things = FindThings(Player.Level).ToList();
            // Without enough things to compare, the search for overlaps would pass without having
            // tested anything.
            Assert.True(things.Count > 5);
            foreach (var (button, place) in FindButtons())
                covered.AddRange(things.Where(thing => thing.Place.Overlaps(place)).Select(thing => $"{number}: {button} lies over {thing.Name}"));
        }
        Assert.True(covered.Count == 0, string.Join("\n", covered));
    }

    /// <summary>
    /// Measures the car's way twice in the same level: on the screen as the game starts it, where
    /// the car must not move at all, and on one of 1920 by 1080, where it must ride between 5 and
    /// 20 units.
    /// </summary>
    [Fact]
    public void TheCableCarOnlyRidesWhereNoButtonsHideItsWay()
    {
        GoTo("valley4");
        var car = Player.Level.Object.Find("cableCar")!.Find("car")!;
        Assert.Equal(0, FindFarthest());
        _game.Host.Host.Screen.Fit(new Vector2(1920, 1080));
        Assert.InRange(FindFarthest(), 5, 20);

        float FindFarthest()
        {
            // Keeps the greatest distance from the car's own origin over 46 rounds of ten steps.
            // One look at the end could meet the car just when it is back at its start.
            var farthest = 0f;
            for (var second = 0; second < 46; second++)
            {
                _game.Host.Step(10);
                farthest = Math.Max(farthest, car.Transform.LocalPosition.Length());
            }
            return farthest;
        }
    }

    /// <summary>
    /// Goes through the life of the folded sheet: closed with a mark, opened by the opener, closed
    /// by a press beside it, by a second press on the opener, and by choosing a button in it.
    /// </summary>
    [Fact]
    public void SeldomNeededButtonsUnfoldAndTellFromOutsideThatSomethingWaits()
    {
        Doors.OpenAll();
        _game.Host.Step(5);
        var folded = Screen.GetBelow<FoldedButtons>().Single();
        var talents = folded.Object.GetBelow<PerksUiButton>().Single().Object;
        // Beside what is the player's already, one present at a time has a dot; the others wait.
        var marked = Screen.GetBelow<IndicatorComponent>(includeInactive: true).Where(static mark => mark is { IsHeldBack: false, IsLasting: false, IsNotification.Value: true } && mark.Object.GetAbove<FoldedButtons>(includeSelf: false) is null);
        // The query for the marks runs only here, when they are counted. It leaves out those held
        // back, the lasting ones and those inside the sheet, so the sheet's own mark can be among
        // the counted.
        Assert.Equal((false, true, 1), (folded.IsUnfolded, folded.Get<IndicatorComponent>()!.IsNotification.Value, marked.Count()));

        // Clicks where the talents button lies while the sheet is still closed: a hidden button
        // must not answer.
        _game.Hand.Click(talents);
        Assert.False(ScreensManager.Instance.IsPopupShowed<PerksPopup>());
        // The press went through to the level.
        ScreensManager.Instance.CloseAllPopups();
        _game.Host.Step(5);
        _game.Press(folded.Opener.Object);
        Assert.True(folded.IsUnfolded);
        // A point beside the sheet. The press folds it and must do no more than that, so no window
        // may be open afterwards.
        _game.Hand.Click(new Vector2(540, 700));
        Assert.Equal((false, 0), (folded.IsUnfolded, ScreensManager.Instance.NestingIndex.Value));

        // Two clicks in a row, with the first unfolding and the second folding the sheet again.
        _game.Hand.Click(folded.Opener.Object);
        _game.Hand.Click(folded.Opener.Object);
        Assert.False(folded.IsUnfolded);

        // Choosing a button inside opens its window and folds the sheet in the same press, so the
        // sheet does not stay open behind the window.
        _game.Press(folded.Opener.Object);
        _game.Press(talents);
        Assert.Equal((true, false), (ScreensManager.Instance.IsPopupShowed<PerksPopup>(), folded.IsUnfolded));
    }

    /// <summary>
    /// No message lies over a button but the words that the player has asked for, and a press goes through those.
    /// </summary>
    [Theory]
    [InlineData("opened")]
    [InlineData("finished")]
    [InlineData("calls")]
    [InlineData("purse")]
    public void AMessageCostsNoPress(string message)
    {
        Doors.OpenAll();
        _game.Host.Step(30);
        // Counts the presses that really arrive at the goal's button, whatever is drawn above it.
        var pressed = 0;
        Screen.GetBelow<LevelQuestUiProgression>().Single().ActionButton.Clicked += () => pressed++;
        // Taken before the message comes up, so that the later click goes to where the player saw
        // the button, even if the message were to move it.
        var place = Hand.MiddleOf(Screen.Find("goal")!);
        // The purse's words are asked for by a press and may cover a button, so for them only the
        // press that goes through is checked. The other messages must also keep clear of the
        // buttons.
        if (message == "purse") _game.Hand.Click(Screen.Find(message)!);
        else
        {
            // A plate with news has no size before it comes up.
            Screen.Find(message)!.Get<NewsPlate>()?.Tell();
            _game.Host.Step(30);
            var words = ComponentUtils.GetRectBounds(Screen.Find(message)!.Rectangle!);
            Assert.DoesNotContain(
                FindButtons().Select(static button => button.Place)
                    // Also not over the hand that points at the goal's gift.
                    .Concat(new[] { Screen.Find("goal")!, Screen.Find("reminder")!.Find("hand")! }.Select(static thing => ComponentUtils.GetRectBounds(thing.Rectangle!))),
                place => place.Overlaps(words));
            // Even a part that is still hidden must not be a target for the pointer, as it would
            // swallow presses once it is shown.
            Assert.DoesNotContain(Screen.Find(message)!.GetBelow<Graphic>(includeInactive: true), static graphic => graphic.IsPointerTarget);
        }
        _game.Host.Step(10);
        _game.Hand.Click(place);
        // Exactly one: none would mean that the message took the press, and two that it was
        // counted twice.
        Assert.Equal(1, pressed);
    }

    /// <summary>
    /// The same press on the purse gives different words by the amount: 3450 coins are explained by
    /// their use, 2e12 by the letters that stand for large numbers.
    /// </summary>
    [Theory]
    [InlineData("gems", 0, "gems_use")]
    [InlineData("purse", 3450, "coins_use")]
    [InlineData("purse", 2e12, "coins_letters")]
    public void TheMoneySaysWhatItIsFor(string counter, double coins, string words)
    {
        // The balance is set and the game stepped before the press, because the answer depends on
        // how many coins there are at that moment.
        LevelCurrencyHandler.Instance.SetResource(coins, ResourceChangeInfo.EmptyCollect);
        _game.Step(10);
        _game.Press(Screen.Find(counter)!);
        var answer = ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>().Single();
        Assert.Equal(Texts.Get(words), answer.Exts.GetExt<TextualUniversalInfoBubbleExt>()!.Text.Text);
    }

    /// <summary>The words of a closed button stand beside it: below it is the next one.</summary>
    [Fact]
    public void AClosedButtonAnswersWithoutHidingItsNeighbour()
    {
        // The festival's door is not in this list, so its closed face is there to be pressed.
        Doors.Open("DoubleIncome", "Shop", "Wardrobe", "Calendar", "Animals", "Barn", "Missions", "Race", "ChestRoom");
        _game.Host.Step(30);
        _game.Press(Screen.Find("festivalDoor")!.Find("closed")!);
        var words = ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>().Single();
        Assert.DoesNotContain(FindButtons(), button => button.Place.Overlaps(ComponentUtils.GetRectBounds(words.Root)));
        // A second press lets the words go, and a third asks again.
        foreach (var isSaid in new[] { false, true })
        {
            _game.Press(Screen.Find("festivalDoor")!.Find("closed")!);
            Assert.Equal(isSaid, ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>().Count > 0);
        }
        var folded = Screen.GetBelow<FoldedButtons>().Single();
        // The words are showing at this point. The opener must still unfold with a single click,
        // and not lose it to closing the words.
        _game.Hand.Click(folded.Opener.Object);
        Assert.True(folded.IsUnfolded);
    }

    /// <summary>The words of both stand in the same place, beside the sheet.</summary>
    [Fact]
    public void TwoClosedButtonsBehindTheOpenerAnswerOneAfterTheOther()
    {
        // The doors to the missions and the season are left out, so both stand closed behind the
        // opener.
        Doors.Open("DoubleIncome", "Shop", "Wardrobe", "Calendar", "Animals", "Barn");
        _game.Host.Step(30);
        _game.Press(Screen.GetBelow<FoldedButtons>().Single().Opener.Object);
        foreach (var door in new[] { "missionsDoor", "seasonDoor" })
        {
            _game.Press(Screen.Find(door)!.Find("closed")!);
            // One bubble after each press: the words of the second door replace those of the first
            // and do not lie on top of them.
            Assert.Single(ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>());
        }
    }

    [Fact]
    public void AStallsWindowMakesWayForTheButtonsBehindTheOpener()
    {
        Doors.OpenAll();
        _game.Host.Step(5);
        var level = Player.Level;
        // A stall that is still a foundation, since the window for building is shown for it.
        var station = level.StationsController.Stations.First(static station => station.State == StationState.Foundation);
        level.LevelPopupController.ShowStationPopup<LevelStationBuildPopup>(station);
        _game.Host.Step(30);
        Assert.True(ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>());
        var folded = Screen.GetBelow<FoldedButtons>().Single();
        // One click has to do both: unfold the sheet and close the stall's window. Otherwise the
        // two would cover each other.
        _game.Hand.Click(folded.Opener.Object);
        Assert.Equal((true, false), (folded.IsUnfolded, ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>()));
    }

    /// <summary>Other buttons have news all the time, and take turns.</summary>
    [Fact]
    public void EarnedGiftsAreToldInsideAndOutsideUntilTheyAreTaken()
    {
        Doors.OpenAll();
        _game.Host.Step(50);
        // Puts each of the day's missions at its full target, so that there are gifts to fetch for
        // as long as the test looks.
        foreach (var mission in DailyMissionsManager.Instance.CurrentMissions) mission.SetProgress(mission.MaxTarget);
        var folded = Screen.GetBelow<FoldedButtons>().Single();
        // A hundred steps are ten seconds, as the message below reckons, so the mark is watched
        // for 200 seconds. That leaves other buttons time for several turns.
        for (var i = 0; i < 20; i++)
        {
            _game.Host.Step(100);
            Assert.True(IsMarked(folded.Opener.Object), $"{10 * i} s");
        }
        new Hand(_game.Host, bringsEvents: false).Click(folded.Opener.Object);
        _game.Host.Step(5);
        // Once the sheet is open, the mark must be found on the very buttons that hold the gifts,
        // or the player would not know where to press.
        Assert.True(IsMarked(folded.Object.GetBelow<DailyMissionsUiButton>().Single().Object) && IsMarked(folded.Object.GetBelow<BattlePassButton>().Single().Object));

        // Asks whether the dot is active together with its parents, so a dot that is switched on
        // under a hidden parent does not count.
        static bool IsMarked(SceneObject button) => button.Find("dot")!.ActiveInHierarchy;
    }

    [Fact]
    public void APresentIsMarkedBeforeWhatIsForSaleAndUntilItIsTaken()
    {
        Doors.Open("Shop", "Wardrobe");
        _game.Host.Step(5);
        var (shop, clothes) = (Mark("shop"), Mark("items"));
        // Begins with the clothes as the one mark that wants to be seen, so that what happens next
        // is due to the shop alone.
        foreach (var mark in Screen.GetBelow<IndicatorComponent>(includeInactive: true)) mark.IsNotification.Value = mark == clothes;
        // Whoever comes back has seen no mark lately.
        _game.LeaveFor("00:00:10");
        Assert.False(clothes.IsHeldBack);
        shop.IsNotification.Value = true;
        // Opening and closing the shop twice does not use up its mark: the present is still there,
        // so the clothes stay held back.
        for (var i = 0; i < 2; i++)
        {
            Assert.Equal((false, true), (shop.IsHeldBack, clothes.IsHeldBack));
            _game.Hand.Click(shop.Object);
            ScreensManager.Instance.CloseAllPopups();
            _game.Host.Step(10);
        }
        // Stands for taking the present. The clothes get their mark back at once, with no step in
        // between.
        shop.IsNotification.Value = false;
        Assert.False(clothes.IsHeldBack);

        static IndicatorComponent Mark(string button) => Screen.Find(button)!.Get<IndicatorComponent>()!;
    }

    /// <summary>
    /// Presents are marked whatever becomes known first, and also while a stall is marked. What greets the player may take its time.
    /// </summary>
    [Theory]
    [InlineData(false, 4)]
    [InlineData(true, 40)]
    public void WhoComesBackSeesAtOnceWherePresentsWait(bool isGreeted, int steps)
    {
        Doors.OpenAll();
        _game.Host.Step(30);
        // The order of this array matters, as the checks below go by position: the first two are
        // to be shown and the other three held back.
        var marks = new[] { "daily", "shop", "upgrades", "barn", "more" }.Select(static button => Screen.Find(button)!.Get<IndicatorComponent>()!).ToArray();
        foreach (var mark in Screen.GetBelow<IndicatorComponent>(includeInactive: true)) mark.IsNotification.Value = false;
        _game.LeaveFor("00:00:10");
        if (isGreeted) ScreensManager.Instance.ShowPopup<BoostersPopup>();
        // News becomes known in the opposite order, from "more" to "daily", so whoever simply
        // marked the first to arrive would show the wrong ones.
        foreach (var mark in marks.Reverse())
        {
            // Only adds: marks set in earlier rounds stay on, and after the last round all five
            // want to be seen.
            foreach (var other in marks) other.IsNotification.Value |= other == mark;
            // The wait is longer where a popup greets the player, so that much more time passes
            // before the last news is known.
            _game.Host.Step(steps);
        }
        ScreensManager.Instance.CloseAllPopups();
        Assert.Equal([false, false, true, true, true], marks.Select(static mark => mark.IsHeldBack));
        // What was used makes room in the same moment.
        marks[0].IsNotification.Value = false;
        // With the day's gift gone, the shop and the upgrades are shown while the barn and "more"
        // still wait. Thus two are shown again, as before.
        Assert.Equal([false, false, true, true], marks.Skip(1).Select(static mark => mark.IsHeldBack));
    }

    /// <summary>Other marks that are left alone give way after a minute.</summary>
    [Fact]
    public void AnUpgradeThatCanBePaidKeepsItsMarkUntilThePlayerHasLooked()
    {
        Doors.OpenAll();
        _game.Host.Step(30);
        string[] buttons = ["shop", "upgrades", "barn"];
        // Beside the day's gift one more button is marked at a time.
        foreach (var mark in Screen.GetBelow<IndicatorComponent>(includeInactive: true))
            mark.IsNotification.Value = mark.Name == "daily" || buttons.Contains(mark.Name);
        // Coming back starts the turns afresh, so the first round does not depend on what was
        // marked before.
        _game.LeaveFor("00:00:10");
        var marked = new List<string>();
        // The shop is noted first and gives way after 61 seconds. The upgrades are then noted
        // three times, as two more waits do not move them; the press in the fourth round does, and
        // the fifth notes the barn.
        foreach (var isLooking in new[] { false, false, false, true, false })
        {
            // Notes all that are shown at this moment, before the round's wait or press. Two at
            // once would make the list too long and fail the comparison.
            marked.AddRange(buttons.Where(static button => !Screen.Find(button)!.Get<IndicatorComponent>()!.IsHeldBack));
            if (isLooking) _game.Press(Screen.Find("upgrades")!);
            else _game.Host.Step(1, 61);
            ScreensManager.Instance.CloseAllPopups();
            _game.Host.Step(10);
        }
        Assert.Equal(["shop", "upgrades", "upgrades", "upgrades", "barn"], marked);
    }

    /// <summary>The chest and the gift keep their marks however many others take turns.</summary>
    [Fact]
    public void AChestThatWaitsAndTheDaysGiftKeepTheirMarks()
    {
        Doors.OpenAll();
        // Gives the player a chest that stays unopened. What pops up for it is closed below, so
        // that only the mark on the button is left.
        new CommonRewardEntity(Content.Load<LocalChestReward>("Chests/Kinds/Golden")!, 1).Collect(new ResourceChangeInfo("test"));
        _game.Host.Step(10);
        ScreensManager.Instance.CloseAllPopupsForce();
        // Every button wants to be marked, which is the hardest case for those that must never
        // lose their place.
        foreach (var mark in Screen.GetBelow<IndicatorComponent>(includeInactive: true)) mark.IsNotification.Value = true;
        // Six looks with 61 seconds before each, so the others have more than a minute for every
        // turn.
        for (var look = 0; look < 6; look++)
        {
            _game.Host.Step(1, 61);
            Assert.All(new[] { "more", "chests", "daily" }, static button => Assert.False(Screen.Find(button)!.Get<IndicatorComponent>()!.IsHeldBack));
        }
    }

    /// <summary>
    /// Opens the doors one by one and compares the order of the open buttons before and after each,
    /// because players find a button again by its place.
    /// </summary>
    [Fact]
    public void ButtonsBehindTheOpenerStayWhereTheyAreWhenAnotherOneComes()
    {
        var paper = Screen.GetBelow<FoldedButtons>().Single().Paper!.Object;
        List<string> before = [];
        foreach (var door in Content.Load<FeatureDoorsConfig>("Levels/Doors/All")!.Doors)
        {
            FeatureDoorsManager.Instance.Open(door);
            _game.Host.Step(2);
            // Takes the buttons in the order of the sheet's children and leaves out those that are
            // inactive or still closed.
            var now = paper.Children.Where(static button => button.Active && button.Get<FeatureDoorButton>() is { IsOpen: true }).Select(static button => button.Name).ToList();
            // The earlier list must be the beginning of the new one: after a, b the list a, b, c
            // passes, but a, c, b fails, since its first two are a, c.
            Assert.Equal(before, now.Take(before.Count));
            before = now;
        }
        // Makes sure that enough buttons came for their order to mean something.
        Assert.True(before.Count > 5);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    public void TheFreeChestBehindTheOthersIsOpenedForAnAdvertOrATicket(int tickets)
    {
        Doors.OpenAll();
        // Four hours away, after which a free chest has to be waiting. What greets the player on
        // the return is closed before the presses.
        _game.LeaveFor("04:00");
        ScreensManager.Instance.CloseAllPopups();
        AdSkipHandler.Instance.SetResource(tickets, ResourceChangeInfo.EmptyCollect);
        _game.Host.Step(5);
        Assert.True(ChestsHandler.Instance.HasFreeChest.Value);
        _game.Press(Screen.GetBelow<FoldedButtons>().Single().Opener.Object);
        _game.Press(Screen.Find("freeChest")!);
        var isPaid = tickets > 0;
        // With no ticket the advert opens and the chest is still there, as nothing has been paid
        // yet. With one ticket no advert comes, the chest is taken and the balance falls from 1 to
        // 0.
        Assert.Equal((!isPaid, !isPaid, 0), (ScreensManager.Instance.IsPopupShowed<AdvertPopup>(), ChestsHandler.Instance.HasFreeChest.Value, AdSkipHandler.Instance.Balance));
    }

    /// <summary>Nobody presses it in vain; with a ticket it needs no letter.</summary>
    [Theory]
    [InlineData(PostcardSupply.Ready, 0, false)]
    [InlineData(PostcardSupply.NoneReady, 0, true)]
    [InlineData(PostcardSupply.NoneReady, 1, false)]
    public void TheFreeChestIsGreyWhileNothingCanPayForIt(PostcardSupply supply, int tickets, bool isGrey)
    {
        Doors.OpenAll();
        ((PostcardAdvertisementSettings)AdvertisementManager.Instance.Settings).Supply = supply;
        _game.Step(2);
        // Set after the steps and read without another one, so the face has to follow the tickets
        // at once.
        AdSkipHandler.Instance.SetResource(tickets, ResourceChangeInfo.EmptyCollect);
        var face = Screen.Find("freeChest")!.Find("face")!;
        Assert.Equal(isGrey, face.Get<Image>()!.Materials.Contains(Content.Load<Material>("Screens/Bases/Doors/Grey")!));
    }

    /// <summary>
    /// Brings the level to its fullest state: all doors open, stalls upgraded twelve times, each
    /// button of both columns switched on and the news plates up. A button that covers nothing here
    /// has been tried against the most crowded view.
    /// </summary>
    private void GoTo(string level)
    {
        _game.GoTo(level);
        Doors.OpenAll();
        // Built stalls and the boxes that come with them.
        foreach (var station in Player.Level.StationsController.Stations)
            for (var i = 0; i < 12; i++) station.Upgrade(default);
        // Buttons that come and go are all there.
        foreach (var column in (string[])["left", "right"])
            foreach (var button in Screen.Find(column)!.Children) button.Active = true;
        // Lets stalls, boxes and buttons take their places before the plates are told to come up.
        _game.Host.Step(30);
        foreach (var plate in Screen.GetBelow<NewsPlate>()) plate.Tell();
        _game.Host.Step();
    }

    /// <summary>
    /// Gives the buttons in both columns one by one and the bar, the festivals and the standing as
    /// whole areas. Nothing is read until the result is gone through, so the places are those of
    /// that moment.
    /// </summary>
    private static IEnumerable<(string Name, Area Place)> FindButtons() =>
        new[] { "left", "right" }.SelectMany(static column => Screen.Find(column)!.Children).Concat([Screen.Find("bar")!, Screen.Find("festivals")!, Screen.Find("standing")!])
            .Select(static button => (button.Name, ComponentUtils.GetRectBounds(button.Rectangle!)));

    /// <summary>
    /// Yields what a player presses in a level: the stalls, then boxes, other clickable things and
    /// animals that can be fed, and at last the counters with tips.
    /// </summary>
    private static IEnumerable<(string Name, Area Place)> FindThings(Level level)
    {
        foreach (var station in level.StationsController.Stations)
        {
            var stall = station.Object.Find("stall")!.Get<Picture>()!.WorldBounds;
            // Cuts the shadow off on each side: a stall 2 wide begins 0.22 further in and is 2 *
            // 0.78 = 1.56 wide.
            yield return (station.Object.Name, OnScreen(new Area(stall.Min + stall.Size * Shadow, stall.Size * (1 - 2 * Shadow))));
        }
        foreach (var thing in level.Object.GetBelow<IClickComponent>())
            if ((thing is ContentBox or CommonClickableGameElement || thing is Animal animal && animal.TryGetExt<FeedableAnimalExt>(out _)) && thing is Component { Object: var seen })
                yield return (seen.Name, OnScreen(seen.Get<BoxCollider>()!.WorldBounds));
        foreach (var counter in level.Object.GetBelow<TipsPoint>())
        {
            // For a counter just the position is used, so a small square of 0.1 beside that point
            // stands for it.
            var place = counter.Transform.Position;
            yield return ("counter", OnScreen(new Area(place.X, place.Y, 0.1f, 0.1f)));
        }
    }

    /// <summary>
    /// Turns an area of the level into one of the screen by its two corners, since the buttons are
    /// measured there.
    /// </summary>
    private static Area OnScreen(Area place)
    {
        var (min, max) = (Camera.Level!.WorldToScreen(new Vector3(place.Min, 0)), Camera.Level.WorldToScreen(new Vector3(place.Max, 0)));
        return Area.Between(new Vector2(min.X, min.Y), new Vector2(max.X, max.Y));
    }
}
