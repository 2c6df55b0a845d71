/*
 * Plays through the tutorials from a player's side and checks which lesson is current, where the
 * hand points, which windows are open and what has been learned. Some tests let a Newcomer follow
 * the hints with PlayUntil until a condition holds; others start a Player or a StartedGame, make
 * single lessons available and ask CommonTutorialManager to show them. Game time is moved on by
 * explicit calls of Step, StepUntil and PlayUntil, so an assertion belongs after enough steps for
 * the lesson to appear or leave. Managers are reached through their static Instance and lessons
 * are loaded by path, so a game has to be started before either is touched, and using ends it with
 * the test.
 */
using System.Collections.Concurrent;
using System.Globalization;
using Farmstead.Cards;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Perks;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Skins;
using Farmstead.Ui;
using Serilog;
using Serilog.Core;
using Serilog.Events;
using Log = Farmstead.Engine.Log;

namespace Farmstead.Game.Tests.Levels;

/// <summary>
/// xUnit runs the tests of one collection one after another. These need that, because two games at
/// once would share the same static managers.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class TutorialTests
{
    /// <summary>
    /// The way is cut into pieces by PlayUntil, so that something can get in the way between two
    /// lessons; the list at the end then shows that the lessons still came in order.
    /// </summary>
    [Fact]
    public void WhoOnlyFollowsHintsGetsToTheSecondLevelAndDressesRobinThere()
    {
        using var player = new Newcomer();
        Assert.True(player.PlayUntil(() => player.Learned.Contains("11_pay_road")));
        // Another hat like the one that Robin wears is nothing to change into.
        ((RewardSO)HeadSkinHandler.Instance.UsedSkinEntity!.Reward).Collect(ResourceChangeInfo.EmptyCollect);
        Assert.True(player.PlayUntil(() => player.Learned.Contains("12_open_wardrobe")));
        // Whoever is quicker than the hand and looks at what Robin wears is not left there.
        ScreensManager.Instance.ShowPopup<InventoryItemPopup>(new InventoryItemPopupShowInfo { SkinData = LocalSkinsHandler.Instance.Slots["head"].SkinReward! });
        Assert.True(player.PlayUntil(() => player.Learned.Contains("14_wear_piece")));
        // The last hint must have led to the new piece, although the window opened above showed
        // the hat that Robin already wears.
        Assert.Equal((2, "dungarees"), (Player.Level.LevelInfo!.Number, BodySkinHandler.Instance.UsedSkinEntity!.Id));
        // A chest may come at any time.
        Assert.Equal(
            ["01_choose_stall", "02_build_stall", "03_open_stall_box", "04_open_upgrades", "05_buy_upgrade", "06_open_hire_box", "07_start_boost", "08_open_shop", "09_take_free_coins", "10_open_road", "11_pay_road", "12_open_wardrobe", "13_select_piece", "14_wear_piece"],
            player.Learned.Where(static step => !step.EndsWith("_chest", StringComparison.Ordinal)));
    }

    /// <summary>The first lessons of all also wait below whatever opens together with them.</summary>
    [Fact]
    public void WindowsThatOpenTogetherWithLessonsKeepNobodyFromLearning()
    {
        using var player = new Newcomer();
        var opened = 0;
        // The handler opens a window from within the start event itself, so that each lesson meets
        // a window at the very moment it begins.
        CommonTutorialManager.Instance.OnTutorialStarted += _ =>
        {
            ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
            opened++;
        };
        Assert.True(player.PlayUntil(() => player.Learned.Contains("09_take_free_coins")));
        // At least five starts show that windows really came in the way; more than twelve would
        // mean that lessons begin again and again.
        Assert.InRange(opened, 5, 12);
    }

    /// <summary>
    /// Two hands never point, also before somebody slow, who leaves the goal's gift and lets each hand point for a while.
    /// </summary>
    [Fact]
    public void NeverDoTwoHandsPoint()
    {
        using var player = new Newcomer();
        // Holds the largest number of hands seen at one moment, kept apart by whether a hint was
        // given then (true) or not (false).
        var most = new Dictionary<bool, int>();
        Assert.True(player.PlayUntil(() =>
        {
            // The condition itself does the waiting: before each answer it looks nine times, with
            // ten host steps after each look. That makes the player slow and gives a second hand
            // time to turn up.
            for (var second = 0; second < 9; second++, player.Host.Step(10))
            {
                // A hand can be an Image on the screen or a Picture in the level, so both trees
                // are counted and added. Counting one alone would miss a pair with one hand in
                // each.
                var hands = ScreensManager.Instance.Object.GetBelow<Image>().Count(static image => IsPointing(image, image.Sprite))
                    + Player.Level.Object.GetBelow<Picture>().Count(static picture => IsPointing(picture, picture.Sprite));
                var isTaught = Newcomer.Hint is not null;
                // A key not seen yet counts as 0, so the first look sets the maximum and later
                // ones can only raise it. With looks of 1, 0 and 1 the entry stays 1.
                most[isTaught] = Math.Max(most.GetValueOrDefault(isTaught), hands);
            }
            return player.Learned.Contains("06_open_hire_box");
        }));
        // The gift calls when no lesson does.
        Assert.Equal((1, 1), (most[true], most[false]));

        // The amount of the scale decides, so a mirrored hand with a scale of -1 counts and one
        // shrunk to 0.1 or less does not. Without a sprite the comparison is null == true, which
        // is false.
        static bool IsPointing(Component thing, Sprite? sprite) =>
            sprite?.Name.EndsWith("Hand", StringComparison.Ordinal) == true && Math.Abs(thing.Transform.WorldScale.X) > 0.1f;
    }

    /// <summary>The first lesson stays until it is done.</summary>
    [Fact]
    public void TheGiftOfAGoalCanBeTakenDuringTheFirstLessons()
    {
        using var player = new Newcomer();
        // The lasting cover and the gift must be there in the same moment, or the press below
        // would say nothing about taking a gift during a lesson.
        Assert.True(player.PlayUntil(static () => CommonTutorialManager.Instance.LastingCover is not null && FindGift() is not null));
        player.Press(Hand.MiddleOf(FindGift()!.ActionButton.Object), 2);
        Assert.Null(FindGift());
        // Taking the gift must not end the lesson that was being shown.
        Assert.NotNull(Newcomer.Hint);

        // Finds a goal on the current screen that is ready to collect. Null serves twice: before
        // the press it means not there yet, after it already taken.
        static LevelQuestUiProgression? FindGift() => LocalGameManager.Instance.CurrentScreen!.Object.GetBelow<LevelQuestUiProgression>()
            .Find(static goal => goal.Quest?.AnimatedState.Value == LevelQuestState.ReadyToCollect);
    }

    [Fact]
    public void TheHandPointsAtAParcelThatWasStillClosedWhenThePlayerLeft()
    {
        // Both games use this one disk, so what the first leaves on it is what the second starts
        // from.
        var disk = new MemoryDisk();
        // The block ends the first game before the second one starts, because both are reached
        // through the same static managers.
        using (var game = new StartedGame(disk: disk))
        {
            var level = Player.Level;
            level.StationsController.Stations[0].Upgrade(default);
            level.BoostersController.Purchase(level.BoostersController.BoosterInfos.Single(static upgrade => upgrade.Id == "cook_1"), default);
            // Makes the lesson about the first hire available without following it, so that the
            // game is left with the lesson still open.
            CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstHire")!, true);
            game.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart(), isBeginner: true);
        next.Host.Step(50);
        // Windows that opened at the start would hold the hint back. They are closed first, and
        // the second round of steps gives the hand time to appear.
        ScreensManager.Instance.CloseAllPopups();
        next.Host.Step(50);
        Assert.NotNull(Newcomer.Hint);
    }

    [Fact]
    public void NoVisitorIsLostToALesson()
    {
        using var player = new Player();
        Player.WinAllBefore("meadow2");
        player.Learn("FirstClothes", place: "meadow2", steps: 0);
        player.Sell();
        // The new hat is handed over before the wardrobe opens, so that there is a piece to point
        // at when the lesson is asked for.
        Content.Load<RewardSO>("Clothes/Pieces/GardenHat")!.Collect(ResourceChangeInfo.EmptyCollect);
        Doors.Open("Wardrobe");
        player.Step(5);
        Assert.NotNull(Newcomer.Hint);
        // This keeps the object that holds the time, not the number, so later reads of time.Value
        // show the current count.
        var time = Player.Level.VipDirector!.Timer.Value;
        var before = time.Value;
        player.Step(5);
        // While the lesson is shown, five seconds pass without the visitor's timer moving at all.
        Assert.Equal(before, time.Value);
        CommonTutorialManager.Instance.CompleteTutorial(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstClothes")!, shouldHide: true);
        player.Step(5);
        // Once the lesson is completed, the timer runs again. From 60 it must now stand between 54
        // and 56: five seconds have passed, with one to spare on either side.
        Assert.InRange(time.Value, before - 6, before - 4);
    }

    [Fact]
    public void ALessonWaitsUntilTheStallsWindowIsClosed()
    {
        using var player = new Player();
        player.Learn("FirstClothes", place: "meadow2", steps: 0);
        player.Sell();
        Content.Load<RewardSO>("Clothes/Pieces/GardenHat")!.Collect(ResourceChangeInfo.EmptyCollect);
        // The window is opened before the wardrobe, so the lesson becomes due while the stall's
        // window already lies there.
        Player.Level.LevelPopupController.ShowStationPopup<LevelStationUpgradePopup>(Player.Level.StationsController.Stations[0]);
        Doors.Open("Wardrobe");
        player.Step(5);
        // The window must still be open too, otherwise the missing hint would not show that the
        // lesson waits for it.
        Assert.Equal((null, true), (Newcomer.Hint, ScreensManager.Instance.IsPopupShowed<LevelStationUpgradePopup>()));
        Player.Popup<LevelStationUpgradePopup>().ClosePopup();
        player.Step(3);
        Assert.NotNull(Newcomer.Hint);
    }

    /// <summary>The hand comes while the player looks at what Robin wears already.</summary>
    [Theory]
    [InlineData(1080, 1920)]
    [InlineData(1280, 720)]
    public void TheHandLeadsFromWhatIsWornToWhatIsNew(int width, int height)
    {
        using var player = new Player();
        // Runs once upright and once wide, since the places to press move with the shape of the
        // screen.
        player.Host.Host.Screen.Fit(new Vector2(width, height));
        player.Learn("FirstClothes", place: "meadow2", steps: 0);
        player.Sell();
        // Two pieces are needed: the hat is put on below and is then what Robin wears already,
        // while the dungarees remain the new one.
        foreach (var piece in (string[])["GardenHat", "Dungarees"])
            Content.Load<RewardSO>($"Clothes/Pieces/{piece}")!.Collect(ResourceChangeInfo.EmptyCollect);
        var hat = HeadSkinHandler.Instance.GetEntityForId("garden_hat", 0)!;
        hat.Use();
        Doors.Open("Wardrobe");
        // The lesson about the wardrobe is on its way already.
        player.Step(0.1);
        // The player goes ahead by hand and opens the window of the worn hat, before the lesson
        // could lead there itself.
        ScreensManager.Instance.ShowScreen<InventoryScreen>();
        var looked = new InventoryItemPopupShowInfo { SkinData = hat.Exts.GetExt<LocalCharacterSkinExt>()! };
        ScreensManager.Instance.ShowPopup<InventoryItemPopup>(looked);
        // Two hints are followed. The place is read anew before each click because the hand moves
        // on after the first; if no hint is given, Value throws and the test fails.
        for (var step = 0; step < 2; step++)
        {
            player.Step(2);
            player.Hand.Click(Newcomer.Hint!.Value);
        }
        player.Step(1);
        Assert.Equal(("dungarees", null), (BodySkinHandler.Instance.UsedSkinEntity!.Id, Newcomer.Hint));
    }

    /// <summary>The light around the first stall reaches over its neighbour, which nobody can pay yet.</summary>
    [Fact]
    public void APressOnTheNeighbourBuildsTheFirstStall()
    {
        using var player = new Newcomer();
        player.Host.StepUntil(static () => Newcomer.Hint is not null);
        // Sorted by price, the first station is the cheapest, which the lesson is about, and the
        // last one the dearest, which serves as the neighbour.
        var stations = Player.Level.StationsController.Stations.OrderBy(static station => station.BuildPrice).ToList();
        // The click goes straight to the neighbour, not through the hand, so it is certain which
        // station receives it.
        stations[^1].ProcessInputClick();
        player.Host.Step(2);
        // The first stall is no longer a foundation, and no window has opened for the neighbour
        // that was pressed.
        Assert.Equal((false, 0), (stations[0].State == StationState.Foundation, ScreensManager.Instance.NestingIndex.Value));
    }

    /// <summary>The next lesson waits for the first helper.</summary>
    [Fact]
    public void TheFirstHelperComesOutAlone()
    {
        using var player = new Newcomer();
        Assert.True(player.PlayUntil(() => player.Learned.Contains("05_buy_upgrade")));
        // Just the host is stepped here, with no PlayUntil to follow hints, and yet the next step
        // has to be learned by the end.
        player.Host.Step(200);
        Assert.Contains("06_open_hire_box", player.Learned);
    }

    /// <summary>Who has the money for another one is not kept from the one that costs nothing.</summary>
    [Fact]
    public void OnlyTheFreeUpgradeCanBeBoughtFirst()
    {
        using var player = new Newcomer();
        Assert.True(player.PlayUntil(() => player.Learned.Contains("04_open_upgrades")));
        // With this much money the price cannot be the reason why the other upgrades stay
        // unbought.
        LevelCurrencyHandler.Instance.AddResource(1e9, ResourceChangeInfo.EmptyCollect);
        player.Host.Step(10);
        var (hand, rows) = (player.Hand, ScreensManager.Instance.GetScreen<BoostersPopup>()!.Elements);
        var upgrades = Player.Level.BoostersController.BoosterInfos;
        // Takes the second to the fourth row and leaves out the first, the free one. ToArray
        // copies them, so the loop does not depend on the list staying the same while rows are
        // clicked.
        foreach (var row in rows.Skip(1).Take(3).ToArray())
        {
            hand.Click(row.MultiButton.Object);
            player.Host.Step(3);
        }
        Assert.DoesNotContain(upgrades, static upgrade => upgrade.IsPurchased.Value);
        hand.Click(Newcomer.Hint!.Value);
        player.Host.Step(3);
        // Following the hint buys the first upgrade and no other, so the clicks before it did not
        // take effect late either.
        Assert.Equal([upgrades[0]], upgrades.Where(static upgrade => upgrade.IsPurchased.Value));
    }

    /// <summary>Wherever a tutorial is, the next level begins as if there had been none, and what was not learned is taught there.</summary>
    [Theory]
    [InlineData("", "01_choose_stall")]
    [InlineData("02_build_stall", "04_open_upgrades")]
    [InlineData("04_open_upgrades", "05_buy_upgrade")]
    [InlineData("05_buy_upgrade", "06_open_hire_box")]
    public void MovingOnInTheMiddleLeavesNothingBehind(string lastLearned, string next)
    {
        using var player = new Newcomer();
        // In the row without a last lesson the condition holds from the beginning, so the player
        // moves on before having learned anything.
        player.PlayUntil(() => lastLearned.Length == 0 || player.Learned.Contains(lastLearned));
        player.Host.Step(10);
        // The shop opens on the way: its present is no tutorial.
        OffersManager.Instance.SaveData.FirstShowOnAvailableOffers.ExtractValue("opening").CanOnceShow = false;
        // Starts the move directly, without the road being paid, so that it can happen in the
        // middle of any lesson.
        LocationTransferManager.Instance.TransferStart();
        player.Host.Step(70);
        Assert.Equal(2, Player.Level.LevelInfo!.Number);
        // Neither a hint nor a running tutorial may come along to the second level.
        Assert.Equal((null, false), (Newcomer.Hint, CommonTutorialManager.Instance.IsTutorialInProgress.Value));
        Assert.True(ScreensManager.Instance.GetScreen<BoostersPopup>()!.Scroll.Enabled);
        // First the reward for going on, then the greeting.
        ScreensManager.Instance.CloseAllPopups();
        // The steps between the two closings are needed because the second window opens only after
        // the first has gone.
        player.Host.Step(3);
        ScreensManager.Instance.CloseAllPopups();
        player.Host.Step();
        Assert.Equal(0, ScreensManager.Instance.NestingIndex.Value);
        // Teaching goes on from where it stopped: whoever left after 02_build_stall must get to
        // 04_open_upgrades here.
        Assert.True(player.PlayUntil(() => player.Learned.Contains(next)));
    }

    /// <summary>Whoever can pay the road at once does not wait until the view has come down.</summary>
    [Fact]
    public void SettingOutWhileALevelStillBeginsLeavesNoHintThatNobodyCanFollow()
    {
        using var player = new Player();
        CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstTalent")!, true);
        // The returned value is dropped on purpose: the test goes on while the level is still
        // being set up.
        _ = LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon);
        player.Step(0.5);
        // Makes sure of the situation to be tested: after half a second the level has not finished
        // its launch when the move starts.
        Assert.False(Player.Level.LaunchController.IsComplete);
        LocationTransferManager.Instance.TransferStart();
        player.Step(1);
        // The lesson was made available before the move, but its door opens only now, while the
        // new level is coming up.
        Doors.Open("Talents");
        player.Step(9);
        player.Press(nameof(WelcomePopupLevel), "go");
        player.Sell();
        player.Step(3);
        // The hint is followed blindly. That the perks open shows that it points at something that
        // can really be pressed.
        player.Press(Newcomer.Hint!.Value, 1);
        Assert.True(ScreensManager.Instance.IsPopupShowed<PerksPopup>());
    }

    /// <summary>On the first day some minutes lie between two lessons, later at least an hour; hints that cover nothing come at once.</summary>
    [Theory]
    [InlineData("00:04", false)]
    [InlineData("00:06", true)]
    [InlineData("1.00:06", false)]
    [InlineData("1.01:01", true)]
    public void LessonsNeverComeInARow(string later, bool isTaught)
    {
        using var game = new StartedGame();
        Teach("FirstTalent");
        // Without seconds the text reads as hours and minutes, with days before the dot: "00:06"
        // is six minutes, "1.01:01" one day, one hour and one minute.
        var passes = TimeSpan.Parse(later, CultureInfo.InvariantCulture);
        // Whole days pass first, and then another lesson is taught, so that the pause is measured
        // from a lesson on the later day and not from the one on the first.
        if (passes.Days > 0)
        {
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(passes.Days));
            Assert.True(Teach("FirstLadder"));
        }
        // Straight after a lesson the next one is refused, but it stays available and can come
        // later. HoldButton is shown in spite of the pause.
        Assert.False(Teach("FirstShop"));
        Assert.True(Teach("HoldButton"));
        // Adds what is left without the days. "1.00:06" leaves 6 minutes, too few on a later day,
        // while "1.01:01" leaves 61, which is enough.
        CommonDateManager.Instance.AddDebugTime(passes - TimeSpan.FromDays(passes.Days));
        game.Host.Step(30);
        Assert.Equal(isTaught, IsTaught("FirstShop"));

        // Asks for a lesson and tells whether it was shown. A shown one is completed at once,
        // which starts the next pause; a refused one is left waiting.
        bool Teach(string name)
        {
            var (manager, lesson) = (CommonTutorialManager.Instance, Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{name}")!);
            manager.SetTutorialAvailable(lesson, true);
            manager.TryShowTutorial(lesson);
            game.Host.Step(10);
            if (!manager.IsCurrent(lesson)) return false;
            manager.CompleteTutorial(lesson, shouldHide: true);
            return true;
        }

        static bool IsTaught(string name) => CommonTutorialManager.Instance.IsCurrent(Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{name}")!);
    }

    /// <summary>A lesson that waits for its turn asks anew whenever the window of a stall is closed.</summary>
    [Fact]
    public void AHintStaysUntilTheNextLessonMayBegin()
    {
        using var game = new StartedGame();
        var manager = CommonTutorialManager.Instance;
        // The parts are evaluated from left to right: FirstTalent is shown at once, while the
        // other two are just loaded.
        var (last, hint, next) = (Ask("FirstTalent"), Lesson("HoldButton"), Lesson("FirstShop"));
        manager.CompleteTutorial(last, shouldHide: true);
        Ask("HoldButton");
        // This comes too early after FirstTalent, so the request has to wait and the hint keeps
        // its place.
        Ask("FirstShop");
        Assert.True(manager.IsCurrent(hint));
        // On the first day six minutes are enough of a pause. The waiting lesson then replaces the
        // hint without being asked for again here.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(6));
        game.Host.Step(30);
        Assert.True(manager.IsCurrent(next));

        CommonTutorialConfig Ask(string name)
        {
            var lesson = Lesson(name);
            manager.SetTutorialAvailable(lesson, true);
            manager.TryShowTutorial(lesson);
            game.Host.Step(10);
            return lesson;
        }

        static CommonTutorialConfig Lesson(string name) => Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{name}")!;
    }

    [Fact]
    public void ALessonSaysOnceWhatItIsGoodFor()
    {
        using var game = new StartedGame();
        var (manager, lesson) = (CommonTutorialManager.Instance, Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstTalent")!);
        var said = new List<bool>();
        // Two hours pass after each round, so the second showing is not refused for following the
        // first too closely.
        for (var i = 0; i < 2; i++, CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(2)))
        {
            // Completing the lesson ends its availability, so it is made available again for the
            // second round.
            manager.SetTutorialAvailable(lesson, true);
            manager.TryShowTutorial(lesson);
            game.Host.Step(30);
            // The plate carries the words. The mask is there both times, but the plate may be
            // active only the first time.
            said.Add(ScreensManager.Instance.GetScreen<CommonTutorialMaskPopup>()!.Object.Find("plate")!.ActiveInHierarchy);
            manager.CompleteTutorial(lesson, shouldHide: true);
        }
        Assert.Equal([true, false], said);
    }

    [Fact]
    public void TheLogTellsWhatBecomesOfATutorial()
    {
        using var player = new Newcomer();
        // Debug output has to be switched on in the tutorial controller of this level before its
        // lines can be collected.
        Player.Level.LocalProvider!.TutorialController!.With("isDebug", true);
        var lines = new LogLines();
        Log.WriteTo(new LoggerConfiguration().WriteTo.Sink(lines).CreateLogger());
        player.PlayUntil(() => player.Learned.Count == 3);
        // Takes the sink away before the lines are read, so that nothing is added meanwhile and
        // later tests do not write into this list.
        Log.WriteTo(Logger.None);
        // The order is what counts: the tutorial is reported complete after step 1, and step 2 and
        // the hiding still follow. Event lines are left out, and the name of the extension is cut
        // from the rest.
        Assert.Equal(
            ["ShowTutorial", "ShowProcess", "TryActivateTutorial Finish", "CompleteStep 0", "CompleteStep 1", "CompleteTutorial", "InstanceOnOnTutorialCompleted", "CompleteStep 2", "HideTutorial"],
            lines.Texts.Where(static line => !line.StartsWith("Event", StringComparison.Ordinal))
                .Select(static line => line.Replace($" {nameof(BuildsStationTutorialLevelExt)}", "")));
    }

    [Fact]
    public void TheFirstWayToANewPlaceIsPointedOut()
    {
        using var player = new Player();
        CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/NewPlace")!, true);
        Player.WinAllBefore("meadow4");
        player.GoTo("meadow4");
        // While the level is unfinished there is no way to point out, although the lesson is
        // already available.
        Assert.Null(Newcomer.Hint);
        player.FinishLevel();
        player.Step(1);
        // The gifts of the finished goals come first.
        Assert.Null(Newcomer.Hint);
        // Takes the gifts one by one and closes what each of them opens. The loop ends when the
        // current goal is not ready to collect or there is none, since the pattern does not match
        // null.
        while (Player.Level.QuestsController.CurrentQuest.Value is { State.Value: LevelQuestState.ReadyToCollect })
        {
            player.Press("GameScreen", "goal");
            ScreensManager.Instance.CloseAllPopups();
            player.Step(1);
        }
        Assert.Equal(Hand.MiddleOf(LocalGameManager.Instance.CurrentScreen!.Object.Find("map")!), Newcomer.Hint);
        // Nobody is led to what they cannot pay.
        var coins = LevelCurrencyHandler.Instance.Balance;
        // The balance is kept above and put back below, so that the hint can be seen to leave with
        // the money and return with it.
        LevelCurrencyHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
        player.Step(1);
        Assert.Null(Newcomer.Hint);
        LevelCurrencyHandler.Instance.SetResource(coins, ResourceChangeInfo.EmptyCollect);
        player.Step(2);
        player.Press("GameScreen", "map");
        Assert.Equal((null, true), (Newcomer.Hint, ScreensManager.Instance.IsPopupShowed<TransferToLevelPopup>()));
    }

    /// <summary>A beginner may not move the view yet.</summary>
    [Fact]
    public void TheViewComesDownToTheCafe()
    {
        using var player = new Newcomer();
        // The height goes from 1 at the start to 0 at the cafe; the wider tolerance at the start
        // allows for the first movement.
        var camera = Player.Level.CameraController!;
        // The view sets out in the first frame.
        Assert.Equal(1, camera.Position.Y, 0.05);
        player.Host.Step(20);
        Assert.Equal(0, camera.Position.Y, 0.01);
    }

    [Fact]
    public void WhoPressesTenTimesInARowIsToldOnceThatTheButtonCanBeHeld()
    {
        // The lesson is switched on from a listener that runs when the manager is created, because
        // the preparation comes before the game is up.
        using var shopper = Player.Rich(prepare: static () => CommonTutorialManager.AddCreateListener(static () =>
            CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/HoldButton")!, true)));
        shopper.Buy("milk", 1);
        shopper.Press(Player.Station("milk"));
        var buy = Player.Popup<LevelStationUpgradePopup>().Object.Find("buy")!;
        // Nine presses bring no hint, the tenth does. An eleventh leaves it standing, since
        // pressing is not what it teaches; holding the button ends it for good.
        for (var press = 0; press < 9; press++) shopper.Press(buy);
        Assert.Null(Newcomer.Hint);
        shopper.Press(buy);
        Assert.Equal(Hand.MiddleOf(buy), Newcomer.Hint);
        shopper.Press(buy);
        Assert.NotNull(Newcomer.Hint);
        shopper.Hold(buy, 1);
        Assert.Null(Newcomer.Hint);
        shopper.Press(buy);
        Assert.Null(Newcomer.Hint);
    }

    /// <summary>Whatever waits for a player's first window stays open when that is closed again.</summary>
    [Fact]
    public void WhatWasReachedOnceIsReachedForGood()
    {
        using var game = new StartedGame(() =>
        {
            // A lesson made for this test that may begin only at nesting index 1, that is, with
            // one window open.
            var lesson = new CommonTutorialConfig().With("key", "first_window").With("activateConditions", new List<CommonConditionBase> { new NestingIndexCondition().With("targetIndex", 1) });
            // Replaces the extensions of the farm's controller during preparation, so that the
            // level starts with this lesson as its only one.
            Content.Load<CommonTutorialController>("Tutorials/Parts/Farm")!.With("exts", new List<TutorialExt> { new ConditionOneTimeTutorExt().With("tutorial", lesson) });
        }, isBeginner: true);
        // Uses the lesson from the running controller, so the condition asks about the same object
        // that the extension watches.
        var reached = new TutorialActiveOrCompleteCondition().With("config", Player.Level.LocalProvider!.TutorialController!.Exts[0].Tutorial);
        game.Host.Step(15);
        Assert.False(CommonConditionsUtils.IsConditionsSuccess([reached]));
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        game.Host.Step(2);
        Assert.True(CommonConditionsUtils.IsConditionsSuccess([reached]));
        ScreensManager.Instance.CloseAllPopups();
        game.Host.Step(20);
        // No window is open any more, so the lesson's own condition fails again. The answer stays
        // true because it was met once.
        Assert.True(CommonConditionsUtils.IsConditionsSuccess([reached]));
    }

    /// <summary>What is missing for a widget alone does not keep it away; it only lends the words.</summary>
    [Theory]
    [InlineData("activateForUiConditions", true)]
    [InlineData("activateConditions", false)]
    public void AWidgetComesWhenItsTutorialMayBegin(string missing, bool isShown)
    {
        using var game = new StartedGame();
        // Index 5 is out of reach here, as no window is opened, so the condition fails in both
        // rows. They differ only in the list that holds it.
        var lesson = new CommonTutorialConfig().With("key", "later").With(missing, new List<CommonConditionBase> { new NestingIndexCondition().With("targetIndex", 5) });
        var widget = new SceneObject("widget");
        var shown = new SceneObject("shown", widget);
        var switcher = widget.Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher { EnabledObjects = [shown] });
        // Show comes last, because the widget needs its lesson and its switch before it can decide
        // what to enable.
        widget.Add<TutorialConditionComponent>().With("config", lesson).With("activateSwitchable", switcher).Show();
        Assert.Equal(isShown, shown.Active);
    }

    [Fact]
    public void OneIsShownAtATimeAndSomeMakeWayForGood()
    {
        using var game = new StartedGame();
        game.Host.Step(15);
        var manager = CommonTutorialManager.Instance;
        var (stall, upgrade, road) = (Renew("FirstStall"), Renew("FirstUpgrade"), Renew("FirstRoad"));
        manager.TryShowTutorial(road);
        Assert.True(manager.IsCurrent(road));
        manager.TryShowTutorial(stall);
        // The stall pushes the road aside, which also loses its availability, so asking for it
        // again is refused.
        Assert.Equal((true, false, false), (manager.IsCurrent(stall), manager.GetTutorialAvailable(road), manager.TryShowTutorial(road)));

        Renew("FirstRoad");
        manager.TryShowTutorial(road);
        manager.TryShowTutorial(upgrade);
        // This time the stall is already there: it stays current while the upgrade waits, and the
        // road, though renewed, is no longer available.
        Assert.Equal((true, false), (manager.IsCurrent(stall), manager.GetTutorialAvailable(road)));

        // Cancelling is not completing: the stall stays available, and the waiting upgrade takes
        // its place within two steps.
        manager.CancelTutorial(stall);
        game.Host.Step(2);
        Assert.Equal((true, true), (manager.IsCurrent(upgrade), manager.GetTutorialAvailable(stall)));

        CommonTutorialConfig Renew(string name)
        {
            var config = game.Host.Host.Content.Load<CommonTutorialConfig>($"Tutorials/Steps/{name}")!;
            manager.SetTutorialAvailable(config, true);
            return config;
        }
    }

    /// <summary>A chest comes while the player is in windows and cards are being unpacked: first all of that is closed.</summary>
    [Fact]
    public void AHintWaitsUntilWhatItPointsAtCanBePressed()
    {
        using var player = new Player();
        player.Learn("FirstChest", place: "meadow4", steps: 0);
        player.Sell();
        var popups = ScreensManager.Instance;
        popups.ShowPopup<CommonSettingsPopup>();
        Content.Load<CardPackReward>("Barn/Packs/FirstGoat")!.Collect(ResourceChangeInfo.EmptyCollect);
        new CommonRewardEntity(ChestsHandler.Instance.Container.FreeRewardsList.Rewards[0]).Collect(ResourceChangeInfo.EmptyCollect);
        player.Step(4);
        // The lesson has begun but keeps its hand back, because three windows are open at this
        // moment.
        Assert.Equal((true, 3, null), (CommonTutorialManager.Instance.IsTutorialInProgress.Value, popups.ShowedPopupsCount, Newcomer.Hint));
        // At most twenty presses, so that a window which does not close fails the test below and
        // does not hang it.
        for (var i = 0; i < 20 && popups.IsPopupShowed<ChestTovraRewardPopup>(); i++)
        {
            var cards = popups.GetExistedScreen("PacksPopup")!.Object;
            // Presses "take" as soon as it is there and active, and "on" until then, to get
            // through the cards one after another.
            player.Press(cards.Find("take") is { ActiveInHierarchy: true } take ? take : cards.Find("on")!, 1.5);
        }
        // The chest's window has gone, but the settings are still open, and that alone keeps the
        // hint away.
        Assert.Equal((false, null), (popups.IsPopupShowed<ChestTovraRewardPopup>(), Newcomer.Hint));
        player.Press(nameof(CommonSettingsPopup), "close");
        player.Press(Newcomer.Hint!.Value, 1);
        Assert.Equal((true, true), (popups.IsPopupShowed<ChestTovraRewardPopup>(), Newcomer.Hint is not null));
    }

    /// <summary>The bar rises with the first button that stands on it, also in a window that has changed its shape.</summary>
    [Fact]
    public void NobodySeesAnEmptyBarAtTheFirstStart()
    {
        using var game = new StartedGame(isBeginner: true);
        // The first size serves to make the second a change of shape; the bar is measured once,
        // after both.
        foreach (var size in new Vector2[] { new(540, 1200), new(1280, 720) })
        {
            game.Host.Host.Screen.Fit(size);
            game.Host.Step(5);
        }
        var bar = LocalGameManager.Instance.CurrentScreen!.Object.Find("bar")!.Rectangle!;
        // The upper edge of the bar may not be above 0, so nothing of it stands on the screen.
        // There is no lower limit.
        Assert.InRange(ComponentUtils.GetRectBounds(bar).Max.Y, float.MinValue, 0);
    }

    /// <summary>Who has looked at a piece and left it has decided; who never went there sees it on Robin.</summary>
    [Theory]
    [InlineData(true, "apron")]
    [InlineData(false, "dungarees")]
    public void TheEndOfTheLessonOnClothesDressesRobinOnlyInWhatWasNotSeen(bool wasThere, string worn)
    {
        using var game = new StartedGame(isBeginner: true);
        var lesson = Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstClothes")!;
        Content.Load<RewardSO>("Clothes/Pieces/Dungarees")!.Collect(ResourceChangeInfo.EmptyCollect);
        // Looking into the wardrobe does not end the lesson; going back to the game does, and then
        // Robin keeps the apron. In the other case the lesson is completed unseen, and Robin gets
        // the dungarees.
        if (wasThere)
        {
            LocalGameManager.Instance.ShowInventory();
            game.Host.Step(10);
            Assert.True(CommonTutorialManager.Instance.GetTutorialAvailable(lesson));
            LocalGameManager.Instance.ShowGameScreen();
        }
        else CommonTutorialManager.Instance.CompleteTutorial(lesson, shouldHide: true);
        game.Host.Step(10);
        Assert.Equal((false, worn), (CommonTutorialManager.Instance.GetTutorialAvailable(lesson), BodySkinHandler.Instance.UsedSkinEntity!.Id));
    }

    [Fact]
    public void OneThatCannotBeShownLeavesThePlayerAlone()
    {
        // The prefab is taken away during preparation, before the first lesson is asked for, so
        // showing it has to fail.
        using var game = new StartedGame(static () => Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstStall")!.With("prefab", null), isBeginner: true);
        game.Host.Step(400, 0.05);
        // The failure must be reported as an error, yet leave neither a running tutorial nor a
        // mask that would block the player.
        Assert.NotEmpty(game.Host.TakeErrors());
        Assert.Equal((false, false), (CommonTutorialManager.Instance.IsTutorialInProgress.Value, ScreensManager.Instance.IsPopupShowed<CommonTutorialMaskPopup>()));
    }

    [Fact]
    public void AStepPutsThePopupInItsPlaceAndTellsWhatWasAddedToIt()
    {
        using var game = new StartedGame();
        var config = Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstTalent")!;
        var popup = ScreensManager.Instance.ShowPopup<CommonTutorialMaskPopup>(new CommonTutorialShowInfo { TutorialConfig = config })!;
        var ear = new StepEar();
        popup.Exts.AddExt(ear);
        // Pairs of the index asked for and the place expected. 99 is more than there are
        // neighbours, so the popup ends up last: with five children, at index 4.
        foreach (var (asked, place) in new[] { (0, 0), (99, popup.Object.Parent!.Children.Count - 1) })
        {
            var step = new CommonTutorialUiInfo { SiblingIndex = asked };
            popup.RefreshStepInfo(step);
            Assert.Equal((place, step), (popup.Object.SiblingIndex, ear.Step));
        }
        popup.ClosePopup();
        game.Host.Step(10);
        // Closing the popup must also release what was added to it, which happens within the
        // following steps.
        Assert.False(ear.IsInitialize);
    }

    /// <summary>
    /// Added to the popup by the test above to catch the step that the popup passes on to its
    /// extensions.
    /// </summary>
    private sealed class StepEar : CommonTutorialPopupExt
    {
        public CommonTutorialUiInfo? Step { get; private set; }

        public override void RefreshInfo(CommonTutorialUiInfo info) => Step = info;
    }

    /// <summary>
    /// Collects log messages as plain text. The queue keeps their order and can be written to from
    /// several threads.
    /// </summary>
    private sealed class LogLines : ILogEventSink
    {
        public ConcurrentQueue<string> Texts { get; } = [];

        /// <summary>
        /// The invariant culture keeps numbers in the messages the same on machines with other
        /// regional settings.
        /// </summary>
        public void Emit(LogEvent logEvent) => Texts.Enqueue(logEvent.RenderMessage(CultureInfo.InvariantCulture));
    }
}
