/*
 * Plays races in a started game whose saves lie on a memory disk, and checks what is paid, saved
 * and shown in each state of an event. BeginRace skips the lesson and enters the first stage,
 * Catch adds fish, Play does one turn of whatever the current state asks for, and PlayUntil
 * repeats that up to a wanted state. Pass lets time go by, with or without a restart, and replaces
 * the game held in the field. Event and Race are therefore looked up at each use, and Race needs a
 * stage that has begun.
 */
using System.Collections;
using System.Globalization;
using System.Runtime.CompilerServices;
using Farmstead.Audio;
using Farmstead.Competitions;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Start;
using Farmstead.States;
using Farmstead.Tasks;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Competitions;

/// <summary>The races at the village fair in the real game: joined, won, lost, and followed by the next ones.</summary>
[Collection(RunningGame.Name)]
public sealed class RaceEventTests : IDisposable
{
    /// <summary>More turns than it takes to win all stages.</summary>
    private const int MostTurns = 100;

    /// <summary>
    /// Not readonly, because Pass puts the game that goes on after a restart here. Dispose then
    /// ends the one that is current.
    /// </summary>
    private StartedGame _game = new(disk: new MemoryDisk());

    private static RegularCompetitionManager Manager => RegularCompetitionManager.Instance;

    /// <summary>
    /// Gives the event of the moment. After the last stage or a long absence it is another one, so
    /// tests store the id or the prize they want to compare beforehand.
    /// </summary>
    private static RegularEntity Event => Manager.Entity.Value!;

    /// <summary>
    /// An event can be without a competition, for instance before its first stage. Reading members
    /// of it then throws, so BeginRace or PlayUntil has to come first.
    /// </summary>
    private static Competition Race => Event.Competition.Value!;

    private static double Gems => PremiumMoneyHandler.Instance.Balance;

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Runs the whole event twice, once without interruption and once with a restart at each new
    /// moment, to show that neither loses or repeats a prize.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverWinsAllStagesIsPaidOnceForEachAndTheNextEventComes(bool restarts)
    {
        var (first, gems, won) = (Event.Config.Id, Gems, 0.0);
        HashSet<string> seen = [];
        for (var turns = 0; Event.Config.Id == first; turns++)
        {
            Assert.True(turns < MostTurns, "The next event never came.");
            // Add comes first in the condition, so the moments are noted in both runs. It is true
            // once for each pair of state and stage, which gives one restart in each.
            if (seen.Add($"{Event.State!.GetType().Name} {Event.CurrentStage}") && restarts)
                Pass(TimeSpan.FromSeconds(10), restarts: true);
            // The prize is read before the turn, since Play wins the race and the event may have
            // moved on afterwards.
            if (Event.State is ProgressState) won += GemsFor(Race.Places[0]);
            Play();
        }
        var races = seen.Count(static moment => moment.StartsWith(nameof(ProgressState), StringComparison.Ordinal));
        // Three stages were raced, noted as ProgressState 0, 1 and 2, and two events were
        // launched: the one just won and its successor.
        Assert.Equal((gems + won, 3, 2), (Gems, races, Manager.SaveData.EventsLaunchCount));
        Assert.Equal("brook", Manager.LeagueController.League.Id);
        // The next race is announced first.
        Assert.IsType<WaitWelcomeState>(Event.State);
        // Eight hours are enough for the announced event to become an invitation.
        Pass(TimeSpan.FromHours(8), restarts);
        Assert.IsType<WelcomeState>(Event.State);
    }

    /// <summary>Today no window of the race leads on to offers: they would come each time the player has looked at it.</summary>
    [Fact]
    public void AWindowOfTheRaceCanLeadOnToOffers()
    {
        BeginRace();
        Event.TryShowCurrentPopup();
        _game.Host.Step(10);
        var popup = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<PopupBase>().First();
        var offers = new Offers();
        // Replaces the steps that run when the player is idle by a single one that counts its
        // runs, so that the test sees whether offers were reached.
        GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>()!.With("defaultIdleSequential", new SequentialExecutorContainer().With("sequential", offers));
        var view = popup.Object.GetBelow<RegularView>()[0].With("exts2", new List<RegularViewExt> { new ShowOfferPopupExt() });
        view.Show();
        // A change of shape may rebuild or hide the window. Neither must be taken for the player
        // closing it, so the count is still zero after both sizes.
        foreach (var size in new Vector2[] { new(1280, 720), new(720, 1280) })
        {
            _game.Host.Host.Screen.Fit(size);
            _game.Host.Step(10);
        }
        Assert.Equal(0, offers.Shown);
        popup.ClosePopup();
        _game.Host.Step(30);
        Assert.Equal(1, offers.Shown);
    }

    [Fact]
    public void RivalsWaitUntilThePlayerHasReadWhatTheFarmHasEarned()
    {
        BeginRace();
        // A station that has been bought makes the farm earn, and without earnings no greeting
        // would stand in the way of the rivals.
        Level.Current!.StationsController.Stations[0].Upgrade(default);
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(30);
        Pass(TimeSpan.FromHours(8), restarts: false);
        Assert.True(ScreensManager.Instance.IsPopupShowed<OfflineRewardPopup>());
        // So little time that a rival wins within the 300 steps if they are allowed to move. The
        // same 300 steps after the greeting is closed prove it.
        Race.SaveData.OpponentsSave.OpponentsTime = TimeSpan.FromSeconds(20);
        _game.Host.Step(300);
        Assert.False(Race.HasWinner.Value);
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(300);
        Assert.True(Race.HasWinner.Value);
    }

    /// <summary>Rivals rest while the player is away, and one of them wins afterwards.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverLosesGetsThePrizeThatIsShownAndTheNextEventComes(bool restarts)
    {
        BeginRace();
        Catch(2);
        Event.TryShowCurrentPopup();
        Pass(TimeSpan.FromHours(50), restarts);
        // The leader has 2 fish, just what the player has caught, so no rival has gone beyond that
        // in fifty hours of absence.
        Assert.Equal((typeof(ProgressState), 2), (Event.State!.GetType(), Race.SortedMembers[0].ValueProgress));
        Race.SaveData.OpponentsSave.OpponentsTime = TimeSpan.FromSeconds(20);
        _game.Host.Step(300);
        Assert.IsType<ShowResultState>(Event.State);
        // Expected gems and the id are taken while the result stands, before more time passes and
        // before Play collects the prize and leaves the event.
        var (gems, first) = (Gems + GemsFor(Race.Player.CurrentPlace.Value!), Event.Config.Id);
        Assert.False(Race.IsPlayerWinner);
        // Everybody would be further by now, but the prize is that of the result.
        Pass(TimeSpan.FromHours(50), restarts);
        Play();
        Assert.Equal(gems, Gems);
        Assert.NotEqual(first, Event.Config.Id);
    }

    /// <summary>
    /// The event ends during the absence, and the prize must be that of the place the player held
    /// on leaving.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverIsAwayAtTheEndSeesTheResultOnReturn(bool restarts)
    {
        BeginRace();
        Catch(2);
        var gems = Gems + GemsFor(Race.Player.CurrentPlace.Value!);
        Pass(TimeSpan.FromDays(10), restarts);
        // Other windows may come first on return. Each turn closes them and waits, at most ten
        // times, and if the result never appears the press below fails.
        for (var i = 0; i < 10 && ScreensManager.Instance.GetExistedScreen("RaceResult") is not { IsActive: true }; i++)
        {
            ScreensManager.Instance.CloseAllPopups();
            _game.Host.Step(20);
        }
        Press("RaceResult", "collect");
        Assert.Equal(gems, Gems);
    }

    /// <summary>
    /// The greeting lists the prize, and hands it over: a window of its own would leave a prize in the list that is gone.
    /// </summary>
    [Fact]
    public void APrizeThatTheGreetingListsHasNoOtherWindow()
    {
        BeginRace();
        // The farm has to earn something, or there would be no greeting to list the prize.
        Level.Current!.StationsController.Stations[0].Upgrade(default);
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(30);
        Pass(TimeSpan.FromDays(10), restarts: false);
        var windows = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<PopupBase>();
        // Single fails if any second window is open. The state is still that of the result,
        // because the greeting has not been answered yet.
        Assert.Equal((typeof(ShowResultState), typeof(OfflineRewardPopup)), (Event.State!.GetType(), windows.Single().GetType()));
    }

    /// <summary>A rival needs minutes of play, the fair ends by the clock: what comes first for whoever plays every day is said.</summary>
    [Theory]
    [InlineData(60, 40)]
    [InlineData(20, 20 * 60)]
    public void TheRacesClockSaysWhenItEnds(int hoursOfEvent, int minutesSaid)
    {
        BeginRace();
        // Scales the rivals' time so that the win is 40 minutes away: if it were 80 minutes, the
        // factor would be 0.5.
        Race.SaveData.OpponentsSave.OpponentsTime *= TimeSpan.FromMinutes(40) / Race.TimeToWin;
        Event.SaveData.FinishDate.Value = CommonDateManager.Instance.Now.AddHours(hoursOfEvent);
        // With 60 hours left the rival's 40 minutes are said, with 20 hours left the fair's 1200
        // minutes. The last argument allows a minute of difference, as the clock runs on between
        // the lines.
        Assert.Equal(minutesSaid, Event.StageTimer.Value.TotalMinutes, 1.0);
    }

    [Fact]
    public void TheClockOfAWonRaceStandsStillAlsoAfterARestart()
    {
        BeginRace();
        _game.Host.Step(30);
        // Read before the win, because this is the moment at which the clock has to stop.
        var left = Event.StageTimer.Value;
        Catch(Race.Info.TargetValue);
        Pass(TimeSpan.FromHours(3), restarts: true);
        // The win is kept over the restart, and the event has not gone on to the next stage by
        // itself.
        Assert.Equal((true, 0), (Race.HasWinner.Value, Event.CurrentStage));
        Assert.Equal(left.TotalMinutes, Event.StageTimer.Value.TotalMinutes, 1.0);
    }

    /// <summary>A rival wins, or the time is over. Other news just before must not keep the result waiting.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoeverWatchesTheEndOfTheRaceSeesTheResult(bool hasWinner)
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        // An item that counts as news but has no window to show. It occupies the place of recent
        // news before the race ends.
        LocalGameManager.Instance.GameSequential.Add(new PopupSequentialExec(static () => null, isNews: true));
        _game.Host.Step(5);
        Event.TryShowCurrentPopup();
        _game.Host.Step(30);
        if (hasWinner) Race.SaveData.OpponentsSave.OpponentsTime = TimeSpan.FromSeconds(3);
        else Event.SaveData.FinishDate.Value = CommonDateManager.Instance.Now.AddSeconds(3);
        // Eighty steps cover the three seconds until the end and the change from the race's window
        // to that of the result.
        _game.Host.Step(80);
        Assert.Equal((hasWinner, false, true), (Race.HasWinner.Value, IsSeen("RaceProgress"), IsSeen("RaceResult")));

        static bool IsSeen(string name) => ScreensManager.Instance.GetExistedScreen(name) is { IsActive: true };
    }

    /// <summary>Nobody has caught enough in time, so not even the first one goes on.</summary>
    [Theory]
    [InlineData(1, "race_out")]
    [InlineData(3, "race_final_words")]
    public void NobodyWhoLosesTheFinalReadsOfANextStage(int stage, string expected)
    {
        Manager.SaveData.CanShowTutorial = false;
        // Stages count from zero, so stage 3 of the test data is CurrentStage 2, the final. The
        // player has caught nothing there and loses when a rival arrives.
        PlayUntil(() => Event.State is ProgressState && Event.CurrentStage >= stage - 1);
        Race.SaveData.OpponentsSave.OpponentsTime = TimeSpan.FromSeconds(3);
        _game.Host.Step(80);
        ScreensManager.Instance.CloseAllPopupsForce();
        Event.TryShowCurrentPopup();
        var words = ScreensManager.Instance.GetExistedScreen("RaceResult")!.Object.Find("outcome")!;
        Assert.Equal(Texts.Get(expected), words.Get<TextUniversal>()!.Text);
    }

    /// <summary>
    /// The first stage is won, but the event runs out during the absence. The result must speak of
    /// the time, not of a victory.
    /// </summary>
    [Fact]
    public void WhoeverWinsAStageAndComesBackTooLateForTheNextIsNoChampion()
    {
        BeginRace();
        Catch(Race.Info.TargetValue);
        Pass(TimeSpan.FromDays(10), restarts: true);
        ScreensManager.Instance.CloseAllPopupsForce();
        Event.TryShowCurrentPopup();
        var words = ScreensManager.Instance.GetExistedScreen("RaceResult")!.Object.Find("outcome")!;
        Assert.Equal(Texts.Get("race_time_up_words"), words.Get<TextUniversal>()!.Text);
    }

    /// <summary>
    /// Two fish put the player in the lead when time runs out, so the race calls them the winner.
    /// The target was not reached, and the bar of stages has to stay empty.
    /// </summary>
    [Fact]
    public void AStageThatTimeEndsIsNotShownAsWon()
    {
        BeginRace();
        Catch(2);
        Event.FinishNow();
        _game.Host.Step(5);
        Event.TryShowCurrentPopup();
        _game.Host.Step(20);
        Assert.True(Race.IsPlayerWinner);
        var stages = ScreensManager.Instance.GetExistedScreen("RaceResult")!.Object.Find("stages")!;
        Assert.Equal(0, stages.Find("fill")!.Get<Image>()!.Amount);
    }

    [Fact]
    public void TheWayReachesTheNextStageBeforeThatIsMarked()
    {
        // PlayUntil checks its condition before each turn, so it stops on entering this state and
        // the turn that would let the timeline run is not played.
        PlayUntil(static () => Event.State is WinTimelineState);
        var winner = ScreensManager.Instance.ShowPopup<PopupBase>(Event.Config.Popups.WinMember)!;
        _game.Host.Step(5);
        // Shortly after opening, the first mark still names the stage as the next one. It turns to
        // done only when the way has been drawn, which the check after 60 more steps proves.
        Assert.Equal(["StageNext", "StageLater", "StageLater"], FindMarks());
        _game.Host.Step(60);
        Assert.Equal(["StageDone", "StageNext", "StageLater"], FindMarks());

        IEnumerable<string> FindMarks() => winner.Object.GetBelow<StagesProgressUiElement>()
            .Select(static stage => stage.Object.Find("icon")!.Get<Image>()!.Sprite!.Name);
    }

    /// <summary>Both windows lie in the same place, so only the words change.</summary>
    [Fact]
    public void WhoeverWatchesTheWaitRunOutIsInvitedAtOnce()
    {
        // An announced event starts in the waiting state, whose window is then open when the
        // invitation falls due.
        Manager.GenerateNewEntity(isAnnounced: true);
        Event.TryShowCurrentPopup();
        _game.Host.Step(30);
        Event.SaveData.WelcomeDate = CommonDateManager.Instance.Now.AddSeconds(2);
        _game.Host.StepUntil(static () => Event.State is not WaitWelcomeState);
        var (wait, invitation) = (ScreensManager.Instance.GetExistedScreen("RacePreparing")!, ScreensManager.Instance.GetExistedScreen("RaceWelcomePopup")!);
        // Full opacity at the very step in which the state changes shows that the invitation is
        // not faded in over the window it replaces.
        Assert.Equal((false, true, 1), (wait.IsActive, invitation.IsActive, invitation.Object.Get<CanvasGroup>()!.Alpha));
    }

    [Fact]
    public void WhoeverLetsTheNextStageWaitTooLongFindsTheNextEvent()
    {
        var first = Event.Config.Id;
        PlayUntil(static () => Event.State is NextStageAwaitState);
        Event.TryShowCurrentPopup();
        // Nobody reads the key of a text.
        Assert.DoesNotContain(ScreensManager.Instance.GetExistedScreen("RaceNextStage")!.Object.GetBelow<Text>(), static text => Texts.Has(text.Words));
        // Ten days are longer than the event lasts, so the open stage is given up. The restart
        // makes the game find that out from its save.
        Pass(TimeSpan.FromDays(10), restarts: true);
        Assert.Equal((false, typeof(WaitWelcomeState)), (Event.Config.Id == first, Event.State!.GetType()));
    }

    /// <summary>
    /// Strangers wait in the boats until the rivals come. Time runs out while the player looks at them, but they can still go on.
    /// </summary>
    [Theory]
    [InlineData("begin", true)]
    [InlineData("later", false)]
    public void WhoeverReadsOfTheNextStageCanBeginItHoweverLateItIs(string answer, bool goesOn)
    {
        var first = Event.Config.Id;
        PlayUntil(static () => Event.State is NextStageAwaitState);
        Event.TryShowCurrentPopup();
        Event.FinishNow();
        _game.Host.Step(50);
        var window = ScreensManager.Instance.GetExistedScreen("RaceNextStage")!;
        // The four rivals are still unknown and appear as question marks, and the window has
        // outlasted the end of the event's time.
        Assert.Equal((true, 4), (window.IsActive, Names().Count(static name => name == "?")));
        _game.Press(window.Object.Find(answer)!, 4.5);
        // Both lists are sorted, because which boat a rival gets does not matter here, just that
        // everyone in the race is named once.
        if (goesOn) Assert.Equal(Race.Members.Select(static member => Texts.Get(member.Name)).Order(), Names().Order());
        _game.Host.Step(25);
        // Beginning keeps the event and enters the race, although time had run out. Putting it off
        // leads to another event.
        Assert.Equal((goesOn, goesOn), (Event.Config.Id == first, Event.State is ProgressState));

        IEnumerable<string> Names() =>
            window.Object.GetBelow<Text>().Where(static text => text.Object.Name == "who").Select(static text => text.Words);
    }

    /// <summary>Everybody casts off first, which takes a moment.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void NeitherBackNorAWindowOfAnotherShapeKeepsTheRaceFromBeginning(bool changesShape)
    {
        PlayUntil(static () => Event.State is NextStageAwaitState);
        Event.TryShowCurrentPopup();
        _game.Host.Step(10);
        // The short wait leaves the boats in the middle of casting off, which is when the change
        // of shape and the back button have to hit.
        _game.Press("RaceNextStage", "begin", 1);
        if (changesShape) _game.Host.Host.Screen.Fit(new Vector2(1280, 720));
        _game.PressBack(7);
        // The last value matters as much as the state: a start that is interrupted halfway could
        // leave the interface blocked.
        Assert.Equal((typeof(ProgressState), true, false), (Event.State!.GetType(), Race.IsStarted, ScreensManager.Instance.IsUiBlocked));
    }

    /// <summary>The button that leads back to the farm lies where the one was that began the stage.</summary>
    [Fact]
    public void ASecondPressOnTheStartDoesNotLeaveTheRace()
    {
        PlayUntil(static () => Event.State is NextStageAwaitState);
        Event.TryShowCurrentPopup();
        _game.Host.Step(10);
        // The place is measured while the button still exists. Both clicks then go to the same
        // point, whatever lies there the second time.
        var begin = Hand.MiddleOf(ScreensManager.Instance.GetExistedScreen("RaceNextStage")!.Object.Find("begin")!);
        _game.Hand.Click(begin);
        _game.Press(begin, 7);
        Assert.True(ScreensManager.Instance.GetExistedScreen("RaceProgress") is { IsActive: true });
    }

    /// <summary>A prize is paid once, however impatient the player is, and whenever the game is closed.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, 15)]
    [InlineData(false, 1)]
    [InlineData(false, 15)]
    public void APrizeIsPaidOnce(bool isWon, int framesUntilClosed)
    {
        BeginRace();
        // A won race is paid from the chest, a lost one from the result window. Ten days away end
        // the race without any fish.
        if (isWon) Play();
        else Pass(TimeSpan.FromDays(10), restarts: true);
        var (popup, button) = isWon ? (nameof(ChestTovraRewardPopup), "open") : ("RaceResult", "collect");
        PlayUntil(static () => Event.State is CollectState or ShowResultState);
        // The expected sum is fixed before the first click, while the place of the finished race
        // can still be read.
        var gems = Gems + GemsFor(Race.Player.CurrentPlace.Value!);
        ScreensManager.Instance.CloseAllPopupsForce();
        Event.TryShowCurrentPopup();
        _game.Host.Step(10);
        var place = Hand.MiddleOf(ScreensManager.Instance.GetExistedScreen(popup)!.Object.Find(button)!);
        // Three clicks at one point, with nothing in between, stand for the impatient player. They
        // must be worth one prize together.
        for (var i = 0; i < 3; i++) _game.Hand.Click(place);
        // With 1 the game closes right after the clicks, with 15 a little later. The sum has to be
        // the same after the restart in both cases.
        _game.Host.Step(framesUntilClosed);
        Pass(TimeSpan.FromSeconds(10), restarts: true);
        Assert.Equal(gems, Gems);
    }

    /// <summary>
    /// The result fixes its coins when it is shown. An income that triples afterwards must not
    /// change what is paid.
    /// </summary>
    [Fact]
    public void CoinsArePaidAsTheyWereShownWhateverTheFarmEarnsMeanwhile()
    {
        BeginRace();
        Event.FinishNow();
        ScreensManager.Instance.CloseAllPopupsForce();
        Event.TryShowCurrentPopup();
        var shown = Assert.IsType<ShowResultState>(Event.State).Prize.Rewards.Single(static prize => prize.Reward is LevelCurrencyReward).Value;
        var before = LevelCurrencyHandler.Instance.Balance;
        ProfitService.Instance.GiftIncome.Value *= 3;
        Press("RaceResult", "collect");
        // Coins are doubles, and a difference of large balances is not exact, so a millionth of
        // the sum is tolerated.
        Assert.Equal(shown, LevelCurrencyHandler.Instance.Balance - before, shown * 1e-6);
    }

    /// <summary>
    /// The farm earns less by the time at which the player opens the chest of a stage, or comes back for it. In a wide window the
    /// board beside the lake names the coins, and else the one beside the podium.
    /// </summary>
    [Theory]
    [InlineData(1920, 1080, false)]
    [InlineData(1080, 1920, true)]
    public void TheChestOfAStageHoldsTheCoinsThatWereNamed(int width, int height, bool restarts)
    {
        _game.Host.Host.Screen.Fit(new Vector2(width, height));
        BeginRace();
        PlayUntil(static () => Event.State is WinTimelineState);
        ScreensManager.Instance.CloseAllPopupsForce();
        Event.TryShowCurrentPopup();
        RewardView? coins = null;
        // The condition also stores what it finds: each step searches the open windows, and the
        // first view of coins remains in the variable.
        _game.Host.StepUntil(() => (coins = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<PopupBase>()
            .SelectMany(static popup => popup.Object.GetBelow<RewardView>()).FirstOrDefault(static view => view.Reward is LevelCurrencyReward)) is not null);
        var named = coins!.RewardEntity.Value;
        if (restarts) Pass(TimeSpan.FromMinutes(1), restarts: true);
        // If the chest worked its coins out again on opening, it would now hold a quarter of what
        // was named.
        ProfitService.Instance.GiftIncome.Value /= 4;
        PlayUntil(static () => Event.State is CollectState);
        ScreensManager.Instance.CloseAllPopupsForce();
        // Read after reaching the chest, so that the difference below covers the turn that opens
        // it and not what was earned on the way.
        var before = LevelCurrencyHandler.Instance.Balance;
        Play();
        Assert.Equal(named, LevelCurrencyHandler.Instance.Balance - before, named * 1e-6);
    }

    /// <summary>Whoever has read what they won takes it later, when the farm earns less: a boost is over, or they have moved.</summary>
    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0.25)]
    public void CoinsOfAPrizeStayAsTheyWereReadUntilThePlayerTravelsOn(bool travels, double share)
    {
        BeginRace();
        Event.FinishNow();
        ScreensManager.Instance.CloseAllPopupsForce();
        Event.TryShowCurrentPopup();
        var seen = Coins();
        Pass(TimeSpan.FromMinutes(1), restarts: true);
        ScreensManager.Instance.CloseAllPopupsForce();
        // One more completed level stands for the journey. After it the coins are worked out again
        // from the income of the new farm.
        if (travels) LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value++;
        ProfitService.Instance.GiftIncome.Value /= 4;
        Event.TryShowCurrentPopup();
        // If 100 coins were read, 80 to 120 are accepted for a player who stays, and 20 to 30 for
        // one who has travelled on.
        Assert.InRange(Coins(), seen * share * 0.8, seen * share * 1.2);

        static double Coins() =>
            Assert.IsType<ShowResultState>(Event.State).Prize.Rewards.Single(static prize => prize.Reward is LevelCurrencyReward).Value;
    }

    /// <summary>Since the last look, the player or the rivals have caught much, or the player as much as the rivals had.</summary>
    [Theory]
    [InlineData(1, 8, 3, 3, 0)]
    [InlineData(2, 2, 1, 11, 4)]
    [InlineData(0, 3, 3, 3, 0)]
    public void WhoeverComesToLookSeesAtOnceHowTheRaceStands(int seen, int caught, int rivalsSeen, int rivalsCaught, int place)
    {
        BeginRace();
        // In the second case the player has 2 and the four rivals 11 each, which makes place 4,
        // the last, counted from zero. In the third all have 3, and the player is first in a tie.
        foreach (var rival in Race.SaveData.OpponentsSave.Opponents)
        {
            // A step set to zero is due at once, so the number of zeros is the number of fish that
            // the rival has caught.
            for (var i = 0; i < rivalsCaught; i++) rival.Steps[i] = 0;
            // What was last seen is kept as a share of the target, unlike the count of fish, and
            // can lag behind it.
            rival.VisualProgress.Value = (float)rivalsSeen / Race.Info.TargetValue;
        }
        Race.SaveData.PlayerSave.VisualProgress.Value = (float)seen / Race.Info.TargetValue;
        Race.SaveData.VisualSetups = CompetitionVisualSetups.None;
        Catch(caught);
        Event.TryShowCurrentPopup();
        var window = ScreensManager.Instance.GetExistedScreen("RaceProgress")!;
        var medal = window.Object.Find("board")!.Find("medal")!.Get<Image>()!;
        // Checked at every step and not once at the end, so a medal or number that starts from the
        // old standing and then catches up fails.
        for (var frame = 0; frame < 40; frame++)
        {
            Assert.Equal(Race.Places[place].ViewInfo.Sprite, medal.Sprite);
            Assert.All(window.Get<CompetitionLevel>()!.Roads, static road => Assert.Equal(
                road.Member!.ValueProgress.ToString(CultureInfo.InvariantCulture), road.Object.Find("count")!.Find("label")!.Get<Text>()!.Words));
            _game.Host.Step(1);
        }
    }

    /// <summary>Boats carry the names, but where the lake lies across a wide window, signs at the ends of the lanes do.</summary>
    [Fact]
    public void WhoIsWhereCanBeReadWhileTheWindowChangesItsShape()
    {
        BeginRace();
        Race.SaveData.VisualSetups = CompetitionVisualSetups.None;
        foreach (var (place, rival) in Race.SaveData.OpponentsSave.Opponents.Index())
            for (var i = 0; i <= place * 2; i++) rival.Steps[i] = 0;
        Catch(4);
        Event.TryShowCurrentPopup();
        var window = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Object;
        // The third round returns to the first shape, which shows that the signs and prizes of the
        // wide window go away again.
        foreach (var (size, holder, prizes) in new[] { ((1080, 1920), "lanes", 0), ((1280, 720), "signs", 3), ((1080, 1920), "lanes", 0) })
        {
            _game.Host.Host.Screen.Fit(new Vector2(size.Item1, size.Item2));
            _game.Host.Step(100);
            var names = window.Find(holder)!.GetBelow<Text>().Where(static text => text.Object.Name == "who")
                .OrderByDescending(static text => text.Transform.Position.Y).Select(static text => text.Words).ToList();
            var lanes = window.GetBelow<Road>().OrderByDescending(static lane => lane.Transform.Position.Y).Select(static lane => lane.Member!);
            // Names are read from top to bottom. On the signs they follow the lanes, whereas in
            // the tall window they follow the standing in the race.
            Assert.Equal((holder == "signs" ? lanes : Race.SortedMembers).Select(static member => Texts.Get(member.Name)), names);
            Assert.Equal(prizes, window.GetBelow<PlaceRewardUiElement>().Count);
        }
    }

    /// <summary>
    /// The comparison is made in both directions: the words must be there without a fish and must
    /// be gone after the first.
    /// </summary>
    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void OnlyWhoHasCaughtNothingReadsOfAnEmptyTub(int caught, bool isEmpty)
    {
        BeginRace();
        Race.SaveData.VisualSetups = CompetitionVisualSetups.None;
        Catch(caught);
        Event.TryShowCurrentPopup();
        var words = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Object.Find("board")!.Find("saying")!;
        Assert.Equal(isEmpty, words.Get<TextUniversal>()!.Text == Texts.Get("race_no_fish"));
    }

    /// <summary>The news of the win still waits behind another window when the player looks for themselves.</summary>
    [Fact]
    public void AWinIsShownOnce()
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        // This window keeps the news of the win waiting in the queue while the test opens the same
        // window by hand.
        var other = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        Catch(Race.Info.TargetValue);
        Assert.IsType<WinTimelineState>(Event.State);
        var shown = 0;
        // The handler is added when the window is already open, so it counts further showings
        // alone, and zero means that it never came back.
        Event.TryShowCurrentPopup()!.OnShownGlobal += () => shown++;
        other.ClosePopup();
        _game.Host.Step(150);
        Assert.Equal((typeof(CollectState), 0), (Event.State!.GetType(), shown));
    }

    /// <summary>
    /// The window changes its shape while the player looks at the winner, or just when the last stretch of the race disappears.
    /// </summary>
    [Theory]
    [InlineData(60)]
    [InlineData(90)]
    public void WhoeverChangesTheWindowSeesTheirWinOnce(int frames)
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        Catch(Race.Info.TargetValue);
        Event.TryShowCurrentPopup();
        _game.Host.Step(frames);
        // Fetched before the change of shape, so that closing it and listening to it concern the
        // window the player was looking at.
        var (winner, shown) = ((PopupBase)ScreensManager.Instance.GetExistedScreen("RaceWinner")!, 0);
        _game.Host.Host.Screen.Fit(new Vector2(1280, 720));
        _game.Host.Step(1);
        winner.ClosePopup();
        // Subscribed after closing, so any count would mean that the same win is presented a
        // second time.
        winner.OnShownGlobal += () => shown++;
        _game.Host.Step(100);
        Assert.Equal((typeof(CollectState), 0), (Event.State!.GetType(), shown));
    }

    /// <summary>There was other news just before, and a festival runs. On the market the news waits for the return.</summary>
    [Theory]
    [InlineData(true, false)]
    [InlineData(true, true)]
    [InlineData(false, false)]
    public void TheEndOfARaceIsSeenAsSoonAsThePlayerRests(bool isWon, bool visitsMarket)
    {
        Doors.Open("Market");
        var market = MissionsMarathonManager.Instance.Entity.Value!;
        // An active festival puts its button on the farm and competes with the race for the
        // player's attention.
        market.Begin(MarathonEntityState.Active, TimeSpan.FromDays(1));
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        var steps = LocalGameManager.Instance.GameSequential;
        // The settings stand in for some other news. They have to be seen and closed first, so
        // that the race ends shortly after another window.
        steps.AddInCalm(new PopupSequentialExec(static () => ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()));
        _game.StepUntil(ScreensManager.Instance.IsPopupShowed<CommonSettingsPopup>, "Other news does not come.", 10);
        ScreensManager.Instance.CloseAllPopups();
        steps.IsPlayerBusy.SetValue("test", true);
        _game.Step(3);
        _game.Press("GameScreen", "opener", 1);
        // A win by the player comes at once, while a rival needs another second. The two ends are
        // told in different windows, which are chosen below.
        if (isWon) Catch(Race.Info.TargetValue);
        else Race.SaveData.OpponentsSave.OpponentsTime = TimeSpan.FromSeconds(1);
        if (visitsMarket)
        {
            _game.Press("GameScreen", "market", 1);
            _game.Press(market.Config.WelcomePopup.Name, "go", 10);
            // On the market the race has already ended, but no window may open there.
            Assert.Empty(ScreensManager.Instance.ShowedPopups);
            _game.Press("MarketScreen", "farm", 1);
        }
        var window = (isWon ? Event.Config.Popups.WinTimeline : Event.Config.Popups.Result).Name;
        _game.StepUntil(() => ScreensManager.Instance.GetExistedScreen(window) is { IsActive: true }, "Nobody tells how the race has ended.", 5);
    }

    /// <summary>The help stands in the place of the goal.</summary>
    [Theory]
    [InlineData(540, 960)]
    [InlineData(1280, 800)]
    public void HelpWithAGoalLeavesThePlaceInTheRaceInSight(int width, int height)
    {
        _game.Host.Host.Screen.Fit(new Vector2(width, height));
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        Catch(1);
        // Tell opens the help and returns its window. The ten steps let its bubble settle before
        // the rectangles are compared.
        var help = TaskInfoPopup.Tell("quest_serve_hint")!.Object.Find("bubble")!;
        _game.Host.Step(10);
        var place = ScreensManager.Instance.Object.GetBelow<RaceStandingButton>().Single().Object.Find("pill")!;
        Assert.False(ComponentUtils.GetRectBounds(place.Rectangle!).Overlaps(ComponentUtils.GetRectBounds(help.Rectangle!)));
    }

    /// <summary>Nobody loses a race to somebody whom they have not seen coming.</summary>
    [Fact]
    public void TowardsTheEndOneSeesOnTheFarmHowFarTheFirstRivalIs()
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(200);
        var standing = ScreensManager.Instance.Object.GetBelow<RaceStandingButton>().Single().Object;
        var (plate, rival) = (standing.Get<NewsPlate>()!, standing.Find("rival")!);
        // Early in the race the plate does not stay and no rival is named, which gives the later
        // check its meaning.
        Assert.Equal((false, false), (plate.IsStaying, rival.Active));
        // Moving the start back by four fifths of the time to win brings the end near: of 40
        // minutes, 32 would be over.
        Race.SaveData.StartDate -= Race.TimeToWin * 0.8;
        _game.Host.Step(200);
        Assert.True(plate.IsStaying && rival.Active);
        // The language changes while the plate is already standing, so its words have to be
        // renewed and not just extended.
        Texts.Language = "es";
        for (var words = rival.GetBelow<Text>().Single(); !Race.HasWinner.Value; _game.Host.Step(1))
        {
            // Among rivals who are level, MaxBy takes the first in the list. The plate has to
            // choose the same one at each step until somebody wins.
            var first = Race.OpponentMembers.MaxBy(static member => member.ValueProgress)!;
            Assert.Equal($"{Texts.Get(first.Name)} {first.ValueProgress}", words.Words);
        }
    }

    [Theory]
    [InlineData(540, 960)]
    [InlineData(1280, 800)]
    public void TheRivalsNameLeavesRoomForTheNumber(int width, int height)
    {
        _game.Host.Host.Screen.Fit(new Vector2(width, height));
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        Race.SaveData.StartDate -= Race.TimeToWin * 0.8;
        _game.Host.Step(200);
        var words = ScreensManager.Instance.Object.GetBelow<RaceStandingButton>().Single().Object.Find("rival")!.GetBelow<Text>().Single();
        foreach (var language in (string[])["en", "es"])
        {
            Texts.Language = language;
            foreach (var villager in Content.Load<OpponentsContainer>("Race/Villagers")!.Villagers)
            {
                // The text is set by hand to try each villager with a number of two digits,
                // without racing against all of them.
                words.Value = $"{Texts.Get(villager.Name)} 20";
                _game.Host.Step(1);
                // The tenth allows for rounding in the layout. On failure the message is the text
                // that did not fit.
                Assert.True(words.Rectangle.Size.X >= words.PreferredWidth - 0.1f, words.Value);
            }
        }
    }

    /// <summary>Two catches right after each other leave no old number beside the new one.</summary>
    [Fact]
    public void ACallOnTheFarmFollowsTheRaceWhileItIsRead()
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(20);
        var words = ScreensManager.Instance.Object.GetBelow<AnnouncerView>().Single().Object.GetBelow<TextUniversal>().Single();
        // Three fish remain, then two after the next catch. That one is checked without a step in
        // between, so the words must change in place at once.
        Catch(Race.Info.TargetValue - 3);
        _game.Host.Step(5);
        Assert.Contains("3", words.Text, StringComparison.Ordinal);
        Catch(1);
        Assert.Contains("2", words.Text, StringComparison.Ordinal);
    }

    /// <summary>
    /// Events by day are about fish, those in the evening about lanterns: on the farm as well as in the window.
    /// </summary>
    [Theory]
    [InlineData("great_catch", "Art/Products/Fish", "race_fish_name")]
    [InlineData("lantern_catch", "Art/Race/Lantern", "race_lanterns_name")]
    public void EverythingShowsWhatIsCaughtInTheEvent(string id, string picture, string name)
    {
        Manager.SaveData.CanShowTutorial = false;
        // Events follow one another, so new ones are made until the wanted one comes. Ten attempts
        // without it fail the assertion that follows.
        for (var i = 0; i < 10 && Event.Config.Id != id; i++) Manager.GenerateNewEntity(isAnnounced: false);
        Assert.Equal(id, Event.Config.Id);
        Event.GoNextStage();
        _game.Host.Step(5);
        // The list is filled here, before the window opens, and so holds the pictures of the farm.
        // Single then demands that all places in it show one and the same picture.
        var farm = Pictures();
        Event.TryShowCurrentPopup();
        _game.Host.Step(5);
        Assert.Equal((picture, picture), (Assert.Single(farm), Assert.Single(Pictures())));
        var hint = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Object.Find("hint")!.Get<Text>()!.Words;
        Assert.StartsWith(Texts.Get(name), hint, StringComparison.Ordinal);

        static List<string> Pictures() => [.. ScreensManager.Instance.Object.GetBelow<SetIconPopupComponent>()
            .Select(static shown => shown.Get<Image>()!.Sprite!.AssetPath!).Distinct()];
    }

    /// <summary>The player has left before the windows of the victory and of a new stall came.</summary>
    [Fact]
    public void TheNextGreetingWaitsUntilTheChestOfAWinIsOpen()
    {
        BeginRace();
        Catch(Race.Info.TargetValue);
        // A gift at the last station gives the next start a second window to show, besides the
        // chest of the win.
        Player.Level.StationsController.Stations[^1].SaveData.HasOpeningGift = true;
        Pass(TimeSpan.FromSeconds(10), restarts: true);
        _game.Host.Step(150);
        Assert.IsType<CollectState>(Event.State);
        // Single proves that the chest stands alone. Once it is closed, the window of the new
        // stall may follow.
        Assert.IsType<ChestTovraRewardPopup>(Assert.Single(ScreensManager.Instance.ShowedPopups));
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(5);
        Assert.IsType<SuccessOpenPopup>(Assert.Single(ScreensManager.Instance.ShowedPopups));
    }

    /// <summary>An update has taken away the event, its stage or a rival.</summary>
    [Theory]
    [InlineData("gone", 0, 4, -1)]
    [InlineData("great_catch", 3, 4, -1)]
    [InlineData("great_catch", 1, 3, 1)]
    public void WhatContentNoLongerHasMakesWayForWhatItHas(string id, int stage, int rivals, int expected)
    {
        PlayUntil(static () => Event.CurrentStage >= 1);
        var saved = Manager.SaveData.EntitySave!;
        (saved.EntityId, saved.CurrentStage) = (id, stage);
        saved.LastCompetition!.Id = "stage_2";
        // With 4 nothing is removed, with 3 the last of the four rivals goes.
        saved.LastCompetition.OpponentsSave.Opponents.RemoveRange(rivals, 4 - rivals);
        Pass(TimeSpan.FromMinutes(1), restarts: true);
        // Without a matching event or stage there is no race, and the stage is -1. A missing rival
        // is replaced, so the stage goes on with four.
        Assert.Equal((expected, expected < 0 ? null : (int?)4), (Event.CurrentStage, Event.Competition.Value?.OpponentMembers.Count));
    }

    /// <summary>
    /// The player looks in now and then, at first only while rivals are looked for, and once stays away for six hours.
    /// </summary>
    [Fact]
    public void NobodyIsMissingOrGoesFasterThanTheyCan()
    {
        BeginRace();
        // No rival wins meanwhile.
        Race.SaveData.OpponentsSave.OpponentsTime = TimeSpan.FromDays(2);
        var moved = 0;
        // Each number is the pause after a look, so the roads seen in a round show what the pause
        // of the round before has brought.
        foreach (var minutes in new[] { 1, 30, 360, 5 })
        {
            Event.TryShowCurrentPopup();
            var roads = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Get<CompetitionLevel>()!.Roads;
            for (var frame = 0; frame < 100; frame++)
            {
                var before = roads.Select(static road => road.Shown).ToList();
                // At first the rivals are still looked for.
                if (minutes == 1 && frame == 12) break;
                _game.Host.Step();
                if (minutes > 1) Assert.All(roads, static road => Assert.True(road.IsThere));
                // A boat may stand still but not go back, and in one step it covers at most a
                // tenth of its speed. The small surplus absorbs rounding.
                Assert.All(roads.Zip(before), static road =>
                    Assert.InRange(road.First.Shown - road.Second, 0, road.First.ActionSpeed * 0.1001f));
                moved += roads.Zip(before).Count(static road => road.First.Shown > road.Second);
            }
            if (minutes > 1) Assert.All(roads, static road => Assert.True(road.HasArrived));
            ScreensManager.Instance.CloseAllPopupsForce();
            Catch(2);
            Pass(TimeSpan.FromMinutes(minutes), restarts: false);
            ScreensManager.Instance.CloseAllPopupsForce();
        }
        // The limits above would also hold for boats that never move, so enough movements must
        // have been counted.
        Assert.True(moved > 10);
    }

    [Fact]
    public void ABoatMovesAfterTheFirstStrokeOfTheOars()
    {
        BeginRace();
        Race.SaveData.VisualSetups = CompetitionVisualSetups.None;
        Event.TryShowCurrentPopup();
        Catch(2);
        var road = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Get<CompetitionLevel>()!.PlayerRoad;
        // Stops at the very step in which the rowing starts, when the boat must still be at zero.
        // Six steps later it has to have moved.
        _game.Host.StepUntil(() => road.Object.Find("figure")!.Get<Skeleton>()!.Current?.Name == "row");
        Assert.Equal(0, road.Shown);
        _game.Host.Step(6);
        Assert.True(road.Shown > 0);
    }

    /// <summary>Today's figures rest at once.</summary>
    [Fact]
    public void AFigureCanGoOnForAMomentWhenItsBoatHasStopped()
    {
        // Least and greatest delay are the same, so chance plays no part. It is set before the
        // race begins, so that the figures can take it up.
        Content.Load<MemberStateData>("Race/Figures/Fish")!.With("timerDelay", new MinMaxFloat(1, 1));
        BeginRace();
        Race.SaveData.VisualSetups = CompetitionVisualSetups.None;
        Event.TryShowCurrentPopup();
        // The first rival overtakes nobody, and has nothing to cheer about.
        var road = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Get<CompetitionLevel>()!.Roads[1];
        // Moves a single rival a short way, and the test waits until the boat arrives. Two steps
        // later the figure must still be rowing.
        road.Member!.MemberData.CurrentProgress.Value = 0.02f;
        _game.Host.StepUntil(() => road.Shown >= 0.02f);
        _game.Host.Step(2);
        Assert.Equal("row", road.Object.Find("figure")!.Get<Skeleton>()!.Current!.Name);
    }

    /// <summary>Today's places all have one medal, and those with the same prize share a row.</summary>
    [Fact]
    public void APlaceCanHaveASmallMedalAndNoRowAmongThePrizes()
    {
        Manager.SaveData.CanShowTutorial = false;
        var places = Event.Config.StageInfos[0].Competition.PlaceConfig.PlaceInfos;
        // Content is changed before the stage begins, so that the button on the farm and the list
        // of prizes are built from it.
        places[1].ShouldShowRewardInInfo = false;
        var small = Event.Config.StageInfos[0].StageIcon;
        foreach (var place in places) place.GameScreenSprite = small;
        Event.GoNextStage();
        _game.Host.Step(5);
        Assert.Same(small, LocalGameManager.Instance.CurrentScreen!.Object.Find("race")!.Find("medal")!.Get<Image>()!.Sprite);
        var prizes = ScreensManager.Instance.ShowPopup(Content.Load<PopupBase>("Popups/Race/RaceStagePrizes")!);
        Assert.Equal(2, prizes.Object.GetBelow<PlaceRewardUiElement>().Count);
    }

    /// <summary>Coins are not among the prizes that are shown: how many they are depends on the farm.</summary>
    [Fact]
    public void AWindowCanShowWhatTheNextStageWins()
    {
        BeginRace();
        Event.TryShowCurrentPopup();
        var view = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Object.GetBelow<RegularView>()[0];
        // The spawner is filled by hand, with the race's window as the place for its views and a
        // tag that selects how they look.
        var spawner = new RewardViewSpawnInfo().With("root", view.Object).With("tag", "RegularCompetition");
        // The offset counts from the current stage, so 1 shows the prizes of the second while the
        // first is being raced.
        new StageRewardsViewExt().With("rewardsSpawner", spawner).With("stageIndexOffset", 1).Show(view, Event);
        Assert.Equal(
            ["gems 14", "keys 1"],
            spawner.RewardsUis.Select(static shown => $"{shown.Reward.Id} {shown.RewardEntity.Value}"));
    }

    [Fact]
    public void NobodyHasAPlaceBeforeTheFirstFishAndWhoHasNoneIsLastThen()
    {
        BeginRace();
        Event.TryShowCurrentPopup();
        var lake = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Get<CompetitionLevel>()!;
        var medal = lake.PlayerRoad.Object.Find("medal")!;
        Assert.False(medal.Active);
        // The last rival is the first to be seen moving. From then on there is an order, and the
        // player, who has nothing, gets the last medal.
        lake.Roads[^1].Member!.MemberData.VisualProgress.Value = 0.1f;
        Pass(TimeSpan.FromSeconds(1), restarts: false);
        Assert.True(medal.Active);
        Assert.Equal(Race.Places[^1].ViewInfo.Sprite, medal.Get<Image>()!.Sprite);
    }

    /// <summary>New stars bring fish while the window of the station is open.</summary>
    [Fact]
    public void WhatIsCalledOutBehindAWindowIsSaidAfterwards()
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(11);
        var call = ScreensManager.Instance.CurrentScreen.Value!.Object.Find("calls")!.Find("words")!.Get<Text>()!;
        var level = Player.Level;
        // The station must be bought before its upgrade window can be opened over the farm.
        level.StationsController.Stations[0].Upgrade(default);
        level.LevelPopupController.ShowStationPopup<LevelStationUpgradePopup>(level.StationsController.Stations[0]);
        _game.Host.Step(5);
        var before = call.Value;
        // Five fish remain, then four, both while the window covers the farm. After it closes the
        // call must name the four and not repeat the five.
        Catch(Race.Info.TargetValue - 5);
        _game.Host.Step(50);
        Catch(1);
        // Behind the window the old words stay untouched, although two calls have fallen due in
        // the meantime.
        Assert.Equal(before, call.Value);
        level.LevelPopupController.CloseCurrent(null, isAnimated: true);
        _game.Host.Step(5);
        Assert.Contains("4", call.Value, StringComparison.Ordinal);
        // Whoever has read the news does not hear them again, in the same words or in others.
        _game.Host.Step(20);
        level.LevelPopupController.ShowStationPopup<LevelStationUpgradePopup>(level.StationsController.Stations[0]);
        _game.Host.Step(5);
        level.LevelPopupController.CloseCurrent(null, isAnimated: true);
        _game.Host.Step(5);
        // After the same window has been opened and closed once more, the call is invisible: news
        // that was on view long enough is used up.
        Assert.Equal(0, call.Object.GetAbove<CanvasGroup>()!.Alpha);
    }

    /// <summary>Whoever opens one window after another sees a call for a moment in between.</summary>
    [Fact]
    public void ACallThatIsCutOffKeepsItsWordsAndEndsWhenItCouldBeRead()
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(11);
        var call = ScreensManager.Instance.CurrentScreen.Value!.Object.Find("calls")!;
        Catch(Race.Info.TargetValue / 2);
        _game.Host.Step(2);
        List<string> said = [];
        // Each turn notes the words and covers them for two steps. The limit of 20 ends the loop
        // if the call never goes away.
        while (call.Get<CanvasGroup>()!.Alpha > 0 && said.Count < 20)
        {
            said.Add(call.Find("words")!.Get<Text>()!.Value);
            ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
            _game.Host.Step(2);
            ScreensManager.Instance.CloseAllPopupsForce();
            _game.Host.Step(2);
        }
        Assert.Single(said.Distinct());
        // Fewer than 2 would mean that the interruption had swallowed the call, and more than 15
        // that it hardly counts the time it was visible.
        Assert.InRange(said.Count, 2, 15);
    }

    /// <summary>
    /// With 10 fish to go the call stays invisible, with 5 it is fully there.
    /// </summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(5, 1)]
    public void TheEndIsOnlySpokenOfNearIt(int left, float alpha)
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(11);
        Catch(Race.Info.TargetValue - left);
        _game.Host.Step(5);
        Assert.Equal(alpha, ScreensManager.Instance.CurrentScreen.Value!.Object.Find("calls")!.Get<CanvasGroup>()!.Alpha);
    }

    [Theory]
    [InlineData("opened")]
    [InlineData("finished")]
    public void WhatIsCalledOutMakesWayForOtherNewsInItsPlace(string news)
    {
        BeginRace();
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(11);
        var screen = ScreensManager.Instance.CurrentScreen.Value!.Object;
        var (call, plate) = (screen.Find("calls")!.Get<CanvasGroup>()!, screen.Find(news)!.Get<NewsPlate>()!);
        Catch(Race.Info.TargetValue - 5);
        _game.Host.Step(5);
        Assert.Equal(1, call.Alpha);
        plate.Tell();
        // The call must be hidden for as long as the plate speaks. The bound keeps a plate that
        // never ends from hanging the test.
        for (var i = 0; i < 600 && plate.IsTelling.Value; i++)
        {
            Assert.Equal(0, call.Alpha);
            _game.Host.Step(1);
        }
        _game.Host.Step(5);
        // The call was pushed aside and not dropped, so it comes back once its place is free.
        Assert.Equal(1, call.Alpha);
    }

    [Fact]
    public void AChestInThePrizeOfAStageIsOpenedNext()
    {
        BeginRace();
        ((List<CommonRewardEntity>)Race.Places[0].Prizes).Add(new CommonRewardEntity(Content.Load<LocalChestReward>("Chests/Kinds/Wooden")!, 1));
        // The chest was added to the first prize before the win, because the prize is handed out
        // from this list. The cast relies on it being a List.
        PlayUntil(static () => Event.State is CollectState);
        Event.TryShowCurrentPopup();
        var popup = ScreensManager.Instance.GetExistedScreen(nameof(ChestTovraRewardPopup))!;
        var hasOpened = false;
        for (var i = 0; i < 40 && popup.IsActive; i++)
        {
            // Whichever of the three buttons can be seen is pressed. The prize and the chest
            // inside it are worked through in the same window.
            foreach (var name in new[] { "open", "on", "take" })
                if (popup.Object.Find(name) is { ActiveInHierarchy: true }) Press(nameof(ChestTovraRewardPopup), name);
            _game.Host.Step(10);
            // Gathered over all turns, since the chest is showing for a part of the loop only and
            // is gone by the end.
            hasOpened |= ChestsHandler.Instance.IsChestShowing;
        }
        Assert.Equal((true, 0), (hasOpened, ChestsHandler.Instance.Count.Value));
        // The race goes on only after the chest.
        Assert.True(ScreensManager.Instance.GetExistedScreen("RaceNextStage") is { IsActive: true });
    }

    /// <summary>The race's tune also goes on while a chest is opened between two windows.</summary>
    [Fact]
    public void TheTuneGoesOnFromWindowToWindow()
    {
        var tune = Content.Load<AudioSystemUnit>("Sounds/Race")!;
        Event.TryShowCurrentPopup();
        Assert.True(AudioSystemManager.Instance.TryGetExisted(tune, out var source));
        // The index belongs to one playing of the tune. If it is unchanged at the end, the tune
        // was not stopped and started again in between.
        var play = source.PlayIndex;
        Press("RaceWelcomePopup", "join");
        // The lesson is not switched off in this test, so it comes between the invitation and the
        // race.
        Press("RaceLesson", "go");
        Catch(Race.Info.TargetValue);
        for (var i = 0; i < 300 && Event.State is not CollectState; i++) _game.Host.Step(1);
        Press(nameof(ChestTovraRewardPopup), "open");
        Press(nameof(ChestTovraRewardPopup), "take");
        Assert.True(ScreensManager.Instance.GetExistedScreen("RaceNextStage") is { IsActive: true });
        // Besides playing on, the tune must be back at its own volume and not be left halfway
        // through a fade.
        Assert.Equal((play, true, tune.Volume), (source.PlayIndex, source.IsPlaying, source.Volumes.Multiplication));
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(350);
        // With no window of the race open, the source has to be given back after the tune has
        // faded out.
        Assert.True(source.IsFree);
    }

    /// <summary>And whoever has won only the first stage stays in their league.</summary>
    [Fact]
    public void ARaceWithFewerRivalsLeavesLanesEmpty()
    {
        Manager.SaveData.CanShowTutorial = false;
        // Each stage gets two rivals. With the player that makes three lanes in use, while the
        // others must be switched off.
        foreach (var stage in Event.Config.StageInfos) stage.Competition.OpponentsCount = 2;
        Event.GoNextStage();
        Event.TryShowCurrentPopup();
        _game.Host.Step(100);
        Assert.Equal(3, ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Get<CompetitionLevel>()!.Roads.Count(static road => road.Object.Active));
        PlayUntil(static () => Event.State is NextStageAwaitState);
        Pass(TimeSpan.FromDays(10), restarts: false);
        // The league stays the first one, "pond". Winning all three stages leads to "brook".
        Assert.Equal((typeof(WaitWelcomeState), "pond"), (Event.State!.GetType(), Manager.LeagueController.League.Id));
    }

    [Fact]
    public void EachNameFindsRoomOnTheBoat()
    {
        StatisticsManager.Instance.SaveData.PlayerName.Value = "Marie Therese";
        BeginRace();
        Event.TryShowCurrentPopup();
        _game.Host.Step(100);
        var roads = ScreensManager.Instance.GetExistedScreen("RaceProgress")!.Get<CompetitionLevel>()!.Roads;
        var own = roads.Single(static road => road.Member!.IsPlayer).Object.Find("who")!.Get<Text>()!;
        // A long name may be shortened, but it has to fit the boat and still begin with the first
        // word.
        Assert.True(own.IsWhole && own.Words.StartsWith("Marie"), own.Words);
        // One label serves to measure all villagers in all languages. Names that do not fit are
        // gathered, so that a failure lists them together.
        var name = roads[0].Object.Find("who")!.Get<Text>()!;
        HashSet<string> cut = [];
        foreach (var language in Texts.Languages)
        {
            Texts.Language = language;
            foreach (var villager in Content.Load<OpponentsContainer>("Race/Villagers")!.Villagers)
            {
                name.Value = Texts.Get(villager.Name);
                if (!name.IsWhole) cut.Add(name.Words);
            }
        }
        Assert.Empty(cut);
    }

    /// <summary>Content can ask for an event that opens its window by itself. Today's does not.</summary>
    [Fact]
    public void TheFirstEventCanOpenItsWindowByItself()
    {
        // The condition has to be in the content when a game starts, so the first game is ended
        // and a new one takes its place in the field.
        _game.Dispose();
        _game = new StartedGame(static () => Content.Load<RegularCompetitionConfig>("Race/Events/All")!.SkipTutorialConditions.Add(new OrCondition().With("isRevert", true)));
        Doors.Open("Race");
        _game.Host.Step(30);
        Assert.True(ScreensManager.Instance.GetExistedScreen("RaceWelcomePopup") is RaceWelcomePopup { IsActive: true });
    }

    [Theory, InlineData(false), InlineData(true)]
    public void APauseEndsAtItsTimeHoweverOftenItIsEntered(bool restarts)
    {
        // A pause of two hours that no event contains. Its id stays the same at each entry, which
        // lets the saved beginning be found again.
        var pause = new RegularStateData().With("state", typeof(Farmstead.Competitions.CooldownState)).With("duration", new TimeInfo(0, 2, 0, 0)).With("stateId", "pause");
        Assert.False(Enter().CanExit.Value);
        Pass(TimeSpan.FromHours(1.5), restarts);
        Assert.False(Enter().CanExit.Value);
        // 1.5 and 0.6 hours make 2.1, just over two. If each entry began the pause anew, the 0.6
        // hours would not be enough.
        Pass(TimeSpan.FromHours(0.6), restarts);
        Assert.True(Enter().CanExit.Value);

        State Enter()
        {
            // A new machine each time imitates entering the state again. The handler must be
            // attached before the machine is created and initialized, since a state needs its
            // event from Setup.
            var machine = new StatesController();
            machine.OnStateCreateEvent += static state => ((RegularState)state).Setup(Event);
            machine.Create(new StateContainer().With("states", new List<StateData> { pause }));
            machine.Initialize();
            return machine.CurrentState.Value!;
        }
    }

    [Fact]
    public void NewStarsBringFishAsLongAsARaceGoesOn()
    {
        Manager.SaveData.CanShowTutorial = false;
        var station = Player.Level.StationsController.Stations[0];
        station.Upgrade(default);
        // A star brings no fish before the stage begins, one during the race, and none after the
        // end. The same station is used for all three.
        Assert.Equal(0, RaiseToStar());
        Event.GoNextStage();
        Assert.Equal(1, RaiseToStar());
        Event.FinishNow();
        Assert.Equal(0, RaiseToStar());

        double RaiseToStar()
        {
            var (fish, star) = (RegularFishingCurrencyHandler.Instance.Balance, station.CurrentGrade.Value);
            // Upgrades until the grade changes, since a star takes several of them, and gives up
            // after 100. The result is the fish gained on the way, not the total.
            for (var i = 0; i < 100 && station.CurrentGrade.Value == star; i++) station.Upgrade(default);
            return RegularFishingCurrencyHandler.Instance.Balance - fish;
        }
    }

    /// <summary>
    /// Adds up the gems among the prizes of a place. Other prizes are ignored, and a place without
    /// gems counts as zero.
    /// </summary>
    private static double GemsFor(PlaceInfo place) =>
        place.Prizes.Where(static prize => prize.Reward.Id == "gems").Sum(static prize => prize.Value);

    /// <summary>The player joins the race, whose lesson is over.</summary>
    private static void BeginRace()
    {
        // The flag has to be cleared before the stage begins, or the lesson would come in between.
        Manager.SaveData.CanShowTutorial = false;
        Event.GoNextStage();
    }

    /// <summary>
    /// Goes through the currency of the race, as new stars do, and takes effect at once: callers
    /// read the new state without a step.
    /// </summary>
    private static void Catch(int fish) =>
        RegularFishingCurrencyHandler.Instance.AddResource(fish, ResourceChangeInfo.EmptyCollect);

    /// <summary>Does what there is to do, in the window that the button on the farm opens.</summary>
    private void Play()
    {
        // During a race a turn means catching the whole target, which wins from any standing. It
        // returns early and leaves open windows alone.
        if (Event.State is ProgressState)
        {
            Catch(Race.Info.TargetValue);
            _game.Host.Step(11);
            return;
        }
        // Windows left over from before would cover the one that is needed, so they are closed
        // first and again after the turn.
        ScreensManager.Instance.CloseAllPopupsForce();
        Event.TryShowCurrentPopup();
        switch (Event.State)
        {
            case WelcomeState: Press("RaceWelcomePopup", "join"); break;
            // Nothing is pressed here: the windows of the victory run by themselves and need time.
            // States that are not listed just let eleven steps pass.
            case WinTimelineState: _game.Host.Step(150); break;
            case CollectState: Press(nameof(ChestTovraRewardPopup), "open"); break;
            case NextStageAwaitState: Press("RaceNextStage", "begin"); break;
            case ShowResultState: Press("RaceResult", "collect"); break;
        }
        ScreensManager.Instance.CloseAllPopupsForce();
        _game.Host.Step(11);
    }

    /// <summary>Plays until it is so. A race that never gets there fails the test, which says what never came.</summary>
    private void PlayUntil(Func<bool> condition, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        // The condition is checked before each turn, so nothing is played if it already holds. The
        // compiler supplies its source text for the message.
        for (var turns = 0; !condition(); turns++)
        {
            Assert.True(turns < MostTurns, $"This never came: {what}");
            Play();
        }
    }

    private void Press(string popup, string button)
    {
        // Ten steps let a window finish opening, since a button that is still moving or blocked
        // might miss the press.
        _game.Host.Step(10);
        _game.Press(popup, button, 7);
    }

    /// <summary>
    /// The returned game must be stored: after a restart the old one is over, and objects that were
    /// fetched from it before no longer belong to the running game.
    /// </summary>
    private void Pass(TimeSpan time, bool restarts) => _game = _game.Pass(time, restarts);

    /// <summary>
    /// Stands in for the offers in the queue of idle steps. It counts each run and returns no
    /// routine, so there is nothing to wait for.
    /// </summary>
    private sealed class Offers : SequentialExecutorImpl
    {
        public int Shown { get; private set; }

        public override IEnumerator? ProcessRoutine()
        {
            Shown++;
            return null;
        }
    }
}
