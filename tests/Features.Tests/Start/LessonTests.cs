/*
 * Goes through the lessons of the game and checks that they begin at the right time, point at
 * something, can be left, cost no gems and give way to windows. Arrive makes a player who has all
 * features open; Teach then brings up one lesson by making it available, entering the place again
 * through Renew and letting the pause between lessons run out. Newcomer.Hint is where the hand
 * points, or null without a hand, and Top is the window below the lesson's mask. Tests over all
 * lessons collect faults and report them together, and complete each lesson before the next so
 * that only one is waiting.
 */
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.DailyRewards;
using Farmstead.Economy;
using Farmstead.LadderRewards;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Cafe;
using Farmstead.Skins;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Start;

/// <summary>All lessons that darken the screen, whatever they are about.</summary>
[Collection(RunningGame.Name)]
public sealed class LessonTests
{
    private static CommonTutorialManager Manager => CommonTutorialManager.Instance;

    /// <summary>Whoever presses everything may make an account, and the game begins anew with other screens.</summary>
    private static ScreensManager Screens => ScreensManager.Instance;

    /// <summary>
    /// Read from the controller of the current level, so the tests keep the list in a variable
    /// before they travel about. Opening lessons and those of other types are left out.
    /// </summary>
    private static List<CommonTutorialConfig> Lessons =>
        [.. Player.Level.LocalProvider!.TutorialController!.Exts.Select(static ext => ext.Tutorial)
            .Where(static lesson => lesson is { IsOpening: false, Type: CommonTutorialType.Default })];

    /// <summary>
    /// The mask of a lesson and passing messages lie above the windows, so they are skipped to find
    /// what the player is really looking at.
    /// </summary>
    private static CanvasVisualBase Top =>
        ScreensManager.Instance.AllVisualsIEnumeratorFromTop().First(static visual => visual is not (CommonTutorialMaskPopup or ToastPopup));

    /// <summary>
    /// No lesson begins before the new place has a stall, each points at something, and whoever does not want it gets out.
    /// </summary>
    [Fact]
    public void NoLessonHoldsAnybodyWhoLeaves()
    {
        using var player = Arrive();
        var lessons = Lessons;
        // All lessons wait at once, and still none may begin, because nothing has been built. They
        // are taken back below, so that Teach later brings only the one it is given.
        foreach (var lesson in lessons) Manager.SetTutorialAvailable(lesson, true);
        Renew(player);
        player.Step(20);
        Assert.Null(Newcomer.Hint);
        foreach (var lesson in lessons) Manager.SetTutorialAvailable(lesson, false);
        // Lessons need a stall, so this has to come before the first Teach.
        player.Sell();
        var faults = new List<string>();
        foreach (var lesson in lessons)
        {
            Teach(player, lesson);
            player.PressBack();
            if (Manager.IsTutorialInProgress.Value) faults.Add($"{lesson.Key} cannot be put aside.");
            Teach(player, lesson);
            // No press counts that was meant for what the lesson covers now.
            player.Step(1);
            PressBeside(player);
            if (!Manager.IsTutorialInProgress.Value) faults.Add($"{lesson.Key} ends with a slip.");
            // The first press beside the light is forgiven as a slip, and the second one ends the
            // lesson. Both halves are checked, so the two presses must stay separate.
            PressBeside(player);
            if (Manager.IsTutorialInProgress.Value) faults.Add($"{lesson.Key} stays for whoever presses elsewhere.");
            Teach(player, lesson);
            if (Newcomer.Hint is null) faults.Add($"{lesson.Key} points at nothing.");
            // Follows the hand and goes back, up to six times. A lesson that is still there after
            // that counts as one without an end.
            for (var i = 0; i < 6 && Manager.IsTutorialInProgress.Value; i++) LookAndLeave(player);
            if (Manager.IsTutorialInProgress.Value) faults.Add($"{lesson.Key} does not end.");
            Manager.CompleteTutorial(lesson, shouldHide: true);
        }
        // The count keeps the test from passing with an empty or shortened list, for which the
        // loop would find no faults.
        Assert.True(lessons.Count >= 13 && faults.Count == 0, string.Join("\n", faults));
    }

    [Fact]
    public void ThereIsTimeToRaiseTheFirstStallOfAPlace()
    {
        using var player = Arrive();
        Manager.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstTalent")!, true);
        Renew(player);
        Player.Level.StationsController.Stations[0].Upgrade(default);
        player.Step(3);
        // A window that came with the stall would hold the lesson back and spoil the count.
        ScreensManager.Instance.CloseAllPopups();
        // Starts at 3 for the time already passed above. The loop gives up at 90, which lies
        // outside the range, so a lesson that does not come fails as surely as one that comes at
        // 10.
        var seconds = 3;
        for (; seconds < 90 && Newcomer.Hint is null; seconds++) player.Step(1);
        Assert.InRange(seconds, 40, 60);
    }

    /// <summary>A lesson that has waited for the window of a stall to close takes no press on the next stall.</summary>
    [Fact]
    public void WhoGoesFromStallToStallIsNotInterrupted()
    {
        using var player = Arrive();
        Manager.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstTalent")!, true);
        Renew(player);
        var (first, next) = (Player.Station("eggs"), Player.Station("corn"));
        first.Upgrade(default);
        player.Step(3);
        ScreensManager.Instance.CloseAllPopups();
        player.Press(first);
        // At least as long as the pause before a lesson may be, so the lesson is due while the
        // window of the stall still holds it back.
        player.Step(60);
        player.Press(first);
        // The press before closed the first window, and no step lies between. In just this moment
        // the lesson could step in and take the press, but the window of the next stall must open.
        player.Press(next);
        Assert.Equal((true, null), (ScreensManager.Instance.IsPopupShowed<LevelStationBuildPopup>(), Newcomer.Hint));
        player.Press(next);
        player.Step(3);
        Assert.NotNull(Newcomer.Hint);
    }

    /// <summary>The hand points at nothing that costs gems, and a window that it leads to closes as it always does.</summary>
    [Fact]
    public void NoLessonCostsGemsOrShutsTheWayOut()
    {
        using var player = Arrive();
        player.Sell();
        // With gems to spend, a hand that leads to a price would really lower the balance. Without
        // them the press would do nothing and the fault would stay hidden.
        PremiumMoneyHandler.Instance.SetResource(900, ResourceChangeInfo.EmptyCollect);
        var (faults, closed) = (new List<string>(), 0);
        foreach (var lesson in Lessons)
        {
            Teach(player, lesson);
            // Some windows open behind another button.
            for (var i = 0; i < 2 && IsAtFarm && Newcomer.Hint is { } way; i++)
            {
                player.Press(way, 2);
            }
            // Looks only at a window that is open while the lesson still runs and whose last close
            // button can be seen. Windows without one are passed over and not counted.
            if (Manager.IsCurrent(lesson) && Top is { CloseButtons: [.., { Object.ActiveInHierarchy: true } close] } window)
            {
                player.Press(Hand.MiddleOf(close.Object), 1);
                if (Top == window) faults.Add($"{lesson.Key} does not let its window be closed.");
                closed++;
            }
            Back(player);
            // The lesson is brought up again, since closing the window may have ended it. This
            // time the hand is followed as far as it goes, five presses at most.
            Teach(player, lesson);
            var gems = PremiumMoneyHandler.Instance.Balance;
            for (var i = 0; i < 5 && Manager.IsCurrent(lesson) && Newcomer.Hint is { } hint; i++)
            {
                player.Press(hint, 3);
            }
            // Gems may grow along the way, as some lessons end with a gift, but they must not
            // shrink.
            if (PremiumMoneyHandler.Instance.Balance < gems) faults.Add($"{lesson.Key} costs gems.");
            Manager.CompleteTutorial(lesson, shouldHide: true);
        }
        // At least eight windows must have been closed, or the first half could pass without
        // having tried anything.
        Assert.True(closed >= 8 && faults.Count == 0, $"{closed} closed\n" + string.Join("\n", faults));
    }

    /// <summary>In a wide window buttons are larger: what lies bright can be pressed up to its edge.</summary>
    [Fact]
    public void AllOfTheButtonThatALessonShowsCanBePressed()
    {
        using var player = Arrive();
        player.Sell();
        player.Host.Host.Screen.Fit(new Vector2(1280, 720));
        Teach(player, Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstRace")!);
        // The window opens behind another button.
        for (var i = 0; i < 2 && IsAtFarm && Newcomer.Hint is { } way; i++)
        {
            player.Press(way, 2);
        }
        var (join, races) = (Assert.IsType<RaceWelcomePopup>(Top).JoinButton.Rectangle, RegularCompetitionManager.Instance);
        // A point 40 units inside the left edge, at half height. It is measured in the button's
        // own space and then turned into the world's, so the larger scale of a wide window is
        // included.
        var edge = join.PointToWorld(new Vector3(join.Area.Min.X + 40, join.Area.Center.Y, 0));
        player.Press(new Vector2(edge.X, edge.Y), 1);
        Assert.NotNull(races.Entity.Value!.Competition.Value);
    }

    /// <summary>
    /// A window that comes in the same moment as a lesson, or over it, is used and closed as ever, however hastily. Then the
    /// lesson goes on.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALessonWaitsBelowAnyWindow(bool comesTogether)
    {
        using var player = Arrive();
        player.Sell();
        var screens = ScreensManager.Instance;
        var (faults, lessons) = (new List<string>(), Lessons);
        foreach (var lesson in lessons)
        {
            // The window opens from within the event, in the very moment the lesson starts. The
            // handler is taken off right after Teach, or it would also open windows later;
            // removing it when it was not added does nothing.
            if (comesTogether) Manager.OnTutorialStarted += Open;
            Teach(player, lesson);
            Manager.OnTutorialStarted -= Open;
            // A settings window that came with the level was closed with its greetings.
            if (!screens.IsPopupShowed<CommonSettingsPopup>()) Open(lesson);
            player.Step(1);
            // Four things must hold together: no hand, no hold on the player, the settings on top,
            // and a press in the middle that really reaches them. A mask that cannot be seen but
            // takes presses would fail only the last.
            Check(Newcomer.Hint is null && !Manager.IsPlayerHeld && screens.TopVisual() is CommonSettingsPopup && IsTouched<CommonSettingsPopup>(), "lies over the window");
            // The back key may close only the window. The lesson below has to be the current one
            // still and show its hand again.
            player.PressBack();
            Check(!screens.IsPopupShowed<CommonSettingsPopup>(), "keeps the window open");
            Check(Manager.IsCurrent(lesson) && Newcomer.Hint is not null, "does not go on after the back key");
            Open(lesson);
            player.Step(1);
            var close = Hand.MiddleOf(screens.GetScreen<CommonSettingsPopup>()!.CloseButtons[^1].Object);
            // Three clicks without a step between: the first closes the window, and the others
            // fall on what lies beneath. They must not count as presses beside the lesson, of
            // which two would end it.
            for (var i = 0; i < 3; i++) player.Hand.Click(close);
            player.Step(1);
            Check(Manager.IsCurrent(lesson) && Newcomer.Hint is not null, "does not go on after a hasty press");
            Manager.CompleteTutorial(lesson, shouldHide: true);

            // Notes the fault and goes on, so that one run names all lessons that fail and what
            // they fail at.
            void Check(bool isRight, string fault)
            {
                if (!isRight) faults.Add($"{lesson.Key} {fault}.");
            }
        }
        Assert.True(lessons.Count >= 13 && faults.Count == 0, string.Join("\n", faults));

        // Takes a lesson only to fit the event, and does not use it.
        static void Open(CommonTutorialConfig lesson) => ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
    }

    /// <summary>
    /// Windows open by themselves while somebody follows hands and presses whatever else there is: afterwards there is a hand to
    /// follow, or nothing in the way.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    public void NoLessonHoldsAnybodyInHaste(int seed)
    {
        using var player = Arrive();
        // The seed makes a run repeatable: a failure with seed 2 presses the same again.
        var (chance, seen) = (new Random(seed), 0);
        var (faults, lessons) = (new List<string>(), Lessons);
        foreach (var lesson in lessons)
        {
            Manager.SetTutorialAvailable(lesson, true);
            // The seed also chooses the place: seeds 0, 1 and 2 lead to places 1, 2 and 3. A stall
            // is built there only if there is none, since lessons need one.
            player.GoTo(seed % 3 + 1);
            if (Player.Level.StationsController.BuiltCount == 0) player.Sell();
            // Two hours are more than the pause after the last lesson, so the next one may begin
            // at once.
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(2));
            for (var i = 0; i < 10 && !Manager.IsCurrent(lesson); i++)
            {
                player.Step(1);
                Screens.CloseAllPopups();
            }
            for (var i = 0; i < 25; i++)
            {
                if (Manager.IsCurrent(lesson)) seen++;
                PressInHaste(player, chance);
            }
            // Leaves with the back key alone, as somebody who is lost would. Forty presses are the
            // limit, so a screen that cannot be left ends in a fault and not in an endless loop.
            for (var i = 0; i < 40 && (Screens.IsUiBlocked || !IsAtFarm); i++) player.PressBack();
            player.Step(3);
            // The player is stuck if the screen is still blocked, or if windows are open and no
            // hand shows the way. Windows with a hand are allowed. The fault lists what lies on
            // the screen from the top down.
            if (Screens.IsUiBlocked || (Newcomer.Hint is null && Screens.NestingIndex.Value > 0))
                faults.Add($"{lesson.Key}: {string.Join(' ', Screens.AllVisualsIEnumeratorFromTop().Select(static visual => visual.Name))}");
            Manager.CompleteTutorial(lesson, shouldHide: true);
        }
        // More than five presses for each lesson must have fallen into a running one: with 13
        // lessons that is at least 66. Otherwise the haste would have tested mostly an empty farm.
        Assert.True(seen > 5 * lessons.Count && faults.Count == 0, $"{seen} presses during lessons\n" + string.Join("\n", faults));
    }

    /// <summary>What waits meanwhile, such as the gift for a new stall, comes when the player is back on the farm.</summary>
    [Fact]
    public void NothingCoversTheWindowToWhichALessonHasLed()
    {
        using var player = Arrive();
        player.Sell();
        var lesson = Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstTalent")!;
        Teach(player, lesson);
        // Queued while the lesson runs, so it waits for its turn. It may not open when the lesson
        // ends, because the player is then in the window of the talents.
        LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(static () => Screens.ShowPopup<CommonSettingsPopup>()));
        for (var i = 0; i < 5 && Manager.IsCurrent(lesson) && Newcomer.Hint is { } hint; i++)
        {
            player.Press(hint, 3);
        }
        Assert.Equal((false, true, false), (Manager.IsCurrent(lesson), Screens.IsPopupShowed<PerksPopup>(), Screens.IsPopupShowed<CommonSettingsPopup>()));
        Screens.CloseAllPopups();
        player.Step(1);
        Assert.True(Screens.IsPopupShowed<CommonSettingsPopup>());
    }

    /// <summary>The light is round and larger than what it is meant for.</summary>
    [Fact]
    public void WhatLiesBesideTheHandCannotBePressed()
    {
        using var player = Arrive();
        player.Sell();
        Teach(player, Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstTalent")!);
        // The first press leads to the window of the talents, and the second hint then lies on the
        // free one.
        player.Press(Newcomer.Hint!.Value, 2);
        var talents = ScreensManager.Instance.GetScreen<PerksPopup>()!.UIElements;
        var (free, next) = (Hand.MiddleOf(talents[0].Object), Hand.MiddleOf(talents[1].Object));
        // A little more than half the way from the free talent to the next: with centres 200
        // apart, 106 from the first, and so on the side of its neighbour. The light still reaches
        // there, but the press must open nothing.
        player.Press(free + (next - free) * 0.53f, 1);
        Assert.False(ScreensManager.Instance.IsPopupShowed<PerkEntityPopup>());
        player.Press(Newcomer.Hint!.Value, 1);
        // The hand leads to the talent that costs nothing, which also shows that the neighbour was
        // not opened.
        Assert.Equal(0, ScreensManager.Instance.GetScreen<PerkEntityPopup>()!.PerkEntity!.Config.BuySpendInfo.Value);
    }

    /// <summary>Whoever has found something alone is not led there again.</summary>
    [Fact]
    public void NothingIsTaughtThatThePlayerHasDone()
    {
        using var player = Arrive();
        BarnCardsManager.Instance.FirstGift.Offer.Collect(ResourceChangeInfo.EmptyCollect);
        // For each lesson, what a player does who finds the thing alone. Most only open a window;
        // the shop asks for more, namely a press on the exchange.
        var uses = new Dictionary<string, Action>
        {
            ["FirstClothes"] = static () => ScreensManager.Instance.ShowScreen<InventoryScreen>(),
            ["FirstDay"] = static () => ScreensManager.Instance.ShowPopup<DailyRewardPopup>(),
            ["FirstSeason"] = static () => ScreensManager.Instance.ShowPopup<BattlePassPopup>(),
            ["FirstLadder"] = LadderRewardsManager.Instance.ShopPopup,
            ["FirstTalent"] = static () => ScreensManager.Instance.ShowPopup<PerksPopup>(),
            ["FirstCards"] = static () => ScreensManager.Instance.ShowPopup<BarnPopup>(),
            ["FirstShop"] = () =>
            {
                var shop = ScreensManager.Instance.ShowPopup<ShopScreen>()!;
                // Chosen without animation and followed by a step, so that the button lies in its
                // final place when it is clicked.
                shop.Sections.SelectSection(shop.DefaultSection.Index, isAnimate: false);
                player.Step(1);
                player.Hand.Click(shop.DefaultSection.Exchange.SpendButton.CurrentState!.Object);
            },
        };
        var lessons = uses.Keys.ToDictionary(static name => Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{name}")!);
        // Another lesson has just been: there is time to look around.
        var other = Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstRace")!;
        foreach (var lesson in lessons.Keys.Append(other)) Manager.SetTutorialAvailable(lesson, true);
        // The other lesson is begun and completed to start the pause. Without it one of the
        // waiting lessons could begin by itself and be used up by that, not by what the player
        // does.
        Manager.TryShowTutorial(other);
        player.Step(1);
        Manager.CompleteTutorial(other, shouldHide: true);
        Renew(player);
        player.Sell();
        foreach (var use in uses.Values)
        {
            use();
            player.Step(1);
            Back(player);
        }
        // Expects an empty list, so a failure names the lessons that would still be taught.
        Assert.Equal([], lessons.Where(static lesson => Manager.GetTutorialAvailable(lesson.Key)).Select(static lesson => lesson.Value));
    }

    /// <summary>Another lesson has just been, and this one has a present: who finds the way alone is not led there later.</summary>
    [Fact]
    public void ALessonBeginsWhereThePlayerHasGoneAlone()
    {
        using var player = Arrive();
        player.Sell();
        var cards = Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstCards")!;
        // This lesson is only there to start the pause, which keeps the one about cards from
        // beginning by itself.
        Teach(player, Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstTalent")!);
        Manager.SetTutorialAvailable(cards, true);
        Renew(player);
        player.PressBack();
        player.Step(5);
        Assert.False(Manager.IsCurrent(cards));
        // Opening the window alone must bring the lesson at once, although the pause still lasts
        // and the farm is not in front.
        ScreensManager.Instance.ShowPopup<BarnPopup>();
        player.Step(2);
        Assert.True(Manager.IsCurrent(cards) && Newcomer.Hint is not null);
    }

    /// <summary>A short visit has one lesson: the next one would never come.</summary>
    [Fact]
    public void WhoeverLeavesAPresentAtTwoVisitsIsNotLedThereAgain()
    {
        // Not a using variable, because Pass returns another player for the second visit. That one
        // is disposed through the using further down.
        var player = Arrive();
        player.Sell();
        var festival = Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstFestival")!;
        Teach(player, festival);
        player.PressBack();
        // Put aside once, the lesson ends but may come again. Only the second refusal, after the
        // restart, makes it unavailable.
        Assert.Equal((false, true), (Manager.IsCurrent(festival), Manager.GetTutorialAvailable(festival)));
        player = player.Pass(TimeSpan.FromHours(5), restarts: true);
        using var _ = player;
        Teach(player, festival);
        player.PressBack();
        Assert.Equal((false, false), (Manager.IsCurrent(festival), Manager.GetTutorialAvailable(festival)));
    }

    /// <summary>
    /// Prepares all that the lessons could point at: earlier places won, features opened, a market,
    /// clothes and a chest. A lesson whose subject is missing here would not begin and would look
    /// like a fault. The caller disposes the player.
    /// </summary>
    private static Player Arrive()
    {
        var player = new Player();
        Player.WinAllBefore("shore3");
        Doors.OpenAll();
        // The market stays for as long as all lessons take.
        MissionsMarathonManager.Instance.Entity.Value!.Begin(MarathonEntityState.Active, TimeSpan.FromDays(30));
        // The player has one piece to wear, and one to change into.
        foreach (var piece in (string[])["Dungarees", "StripedShirt"])
            Content.Load<RewardSO>($"Clothes/Pieces/{piece}")!.Collect(ResourceChangeInfo.EmptyCollect);
        new CommonRewardEntity(ChestsHandler.Instance.Container.FreeRewardsList.Rewards[0]).Collect(ResourceChangeInfo.EmptyCollect);
        return player;
    }

    /// <summary>
    /// Enters the place again, and if the lesson has not come by then, moves the clock on two hours
    /// to end the pause and waits up to 20 steps. It does not fail if the lesson stays away, so
    /// callers must check that themselves.
    /// </summary>
    private static void Teach(Player player, CommonTutorialConfig lesson)
    {
        Manager.SetTutorialAvailable(lesson, true);
        Renew(player);
        if (!Manager.IsCurrent(lesson)) CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(2));
        for (var i = 0; i < 20 && !Manager.IsCurrent(lesson); i++)
        {
            // The race that an earlier lesson has begun tells how it stands.
            ScreensManager.Instance.CloseAllPopups();
            player.Step(1);
        }
    }

    /// <summary>
    /// Lessons are chosen on arrival, so a change in what is available takes effect only after
    /// this. The windows that greet the player are closed, since they would hold a lesson back.
    /// </summary>
    private static void Renew(Player player)
    {
        player.GoTo("meadow3");
        player.Step(8);
        ScreensManager.Instance.CloseAllPopups();
        player.Step(1);
    }

    /// <summary>
    /// Clicks where the hand points, if there is one, gives the window time to open and returns to
    /// the farm.
    /// </summary>
    private static void LookAndLeave(Player player)
    {
        if (Newcomer.Hint is { } hint) player.Hand.Click(hint);
        player.Step(3);
        Back(player);
    }

    private static void PressInHaste(Player player, Random chance)
    {
        var screens = ScreensManager.Instance;
        Action[] windows =
        [
            () => screens.ShowPopup<CommonSettingsPopup>(), () => screens.ShowPopup<ShopScreen>(), () => screens.ShowPopup<BarnPopup>(),
            () => screens.ShowPopup<PerksPopup>(), () => screens.ShowPopup<DailyRewardPopup>(), () => screens.ShowPopup<BattlePassPopup>(),
            () => screens.ShowScreen<InventoryScreen>(), () => FeedableCurrencyManager.Instance.ShowFoodPopup(""),
        ];
        // One press in five also opens a window by surprise, but only when nothing blocks the
        // screen, as windows that come by themselves do.
        if (!screens.IsUiBlocked && chance.Next(5) == 0) windows[chance.Next(windows.Length)]();
        // The button named delete is left out, so that chance does not press it in the middle of a
        // run.
        var buttons = screens.AllVisualsIEnumeratorFromTop().SelectMany(static visual => visual.Object.GetBelow<Button>())
            .Where(static button => button.Object.ActiveInHierarchy && button.Name != "delete").ToList();
        // Follows the hand two times out of three while there is one. Otherwise it presses any
        // visible button, also one below other windows, or the middle of the screen if there is
        // none.
        var place = Newcomer.Hint is { } hint && chance.Next(3) > 0 ? hint
            : buttons.Count > 0 ? Hand.MiddleOf(buttons[chance.Next(buttons.Count)].Object) : Screen.Size / 2;
        player.Hand.Click(place);
        // Waits for less than one step, sometimes hardly at all, so that presses also fall into
        // animations.
        player.Step(chance.NextDouble());
    }

    /// <summary>
    /// Presses nothing if the farm is already in front, and gives up after four presses, so callers
    /// cannot rely on having arrived.
    /// </summary>
    private static void Back(Player player)
    {
        for (var i = 0; i < 4 && !IsAtFarm; i++) player.PressBack();
    }

    /// <summary>Presses at the lower edge of the screen or the upper one, whichever is dark.</summary>
    private static void PressBeside(Player player)
    {
        // A hand above the middle, say at 1200, gives a press at 420, and one at 300 gives 1500.
        // Without a hand the comparison with null is false, and the press goes to the upper edge.
        var y = Newcomer.Hint?.Y > 960 ? 420 : 1500;
        player.Press(new Vector2(540, y), 1);
    }

    /// <summary>A press in the middle of the screen meets the window.</summary>
    private static bool IsTouched<T>() where T : PopupBase => PointerHits.Find(Screen.Size / 2).Object?.GetAbove<CanvasVisualBase>() is T;

    /// <summary>
    /// Top skips the lesson's mask, so the farm also counts as in front while a lesson darkens it.
    /// </summary>
    private static bool IsAtFarm => Top is LevelScreen;
}
