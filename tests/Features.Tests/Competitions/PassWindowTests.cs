/*
 * Drives the season pass and its daily missions through a rich player who presses what is on the
 * screen, and then compares saved states, balances and texts. Most tests begin with Open, which
 * sets the gems and walks through the folded buttons to the pass, and use Take to press a single
 * gift. Progress set directly on a mission or a season needs a Step before the windows can be
 * expected to show it. Season and Window look up the current object at each use, because a season
 * can be replaced while a test runs.
 */
using Farmstead.Cards;
using Farmstead.Competitions;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Competitions;

/// <summary>The passes as the player uses them: by pressing.</summary>
[Collection(RunningGame.Name)]
public sealed class PassWindowTests : IDisposable
{
    /// <summary>
    /// xUnit makes a new instance of the class for each test, so each one starts with a player of
    /// its own and Dispose ends that game.
    /// </summary>
    private readonly Player _shopper = Player.Rich();

    /// <summary>
    /// Looked up at each use and not kept: after a season has ended the same expression gives the
    /// next one. A test that needs the old season has to store it first.
    /// </summary>
    private static BattlePass Season => RegularBattlePass.Instance.CurrentPass.Value!;

    private static BattlePassPopup Window => Player.Popup<BattlePassPopup>();

    public void Dispose() => _shopper.Dispose();

    [Fact]
    public void MissionsLeadToGifts()
    {
        Open(gems: 0);
        _shopper.Press(Window.Object.Find("season")!.Find("missions")!);
        var row = Player.Popup<DailyMissionsPopup>().Object.GetBelow<MissionsUiElement>()[0];
        var mission = (DailyMissionEntity)row.Entity!;
        Assert.False(row.CollectButton.Object.ActiveInHierarchy);
        mission.SetProgress(mission.Target);
        // One short of the second gift, which opens at 40, so that the reward of a single mission
        // is enough to cross the line.
        RegularBattlePass.Instance.CurrentPass.Value!.SaveData.CurrentProgress.Value = 39;
        _shopper.Step(1.5);
        _shopper.Press(row.CollectButton.Object);
        // The clovers fly to their counter first.
        Assert.Equal(39, Season.SaveData.CurrentProgress.Value);
        _shopper.Step(1.5);
        Assert.Equal(39 + mission.Config.MissionsInfos[0].Reward.Max, Season.SaveData.CurrentProgress.Value);
        Player.Popup<DailyMissionsPopup>().ClosePopup();
        _shopper.Step(2);
        Take(Season.Lines[0].Elements[1]);
        // The pass was opened with no gems, so the balance of 5 is the content of this gift alone.
        Assert.Equal((5, LineElementState.Collected), (PremiumMoneyHandler.Instance.Balance, Season.Lines[0].Elements[1].SaveData.State.Value));
        // The golden line is not theirs.
        Assert.Equal(LineElementState.None, Season.Lines[1].Elements[0].SaveData.State.Value);
    }

    /// <summary>In a wide window both passes lie open. A narrow one shows one of them again, under its own name.</summary>
    [Fact]
    public void InAWideWindowThatPressCollectsTheGiftsOfTheVillageAsWell()
    {
        var screen = _shopper.Host.Host.Screen;
        // The size is set before the pass is opened, so the window is wide from its first moment.
        // Narrowing it later tests the change of shape.
        screen.Fit(new Vector2(1280, 720));
        Open(gems: 0);
        var village = LevelBattlePass.Instance.Pass.Lines[0].Elements[0];
        _shopper.Press(Window.Object.Find("season")!.Find("all")!);
        Assert.Equal(LineElementState.Collected, Season.Lines[0].Elements[0].SaveData.State.Value);
        Assert.Equal(LineElementState.Collected, village.SaveData.State.Value);
        screen.Fit(new Vector2(1080, 1920));
        _shopper.Step(0.1);
        // Of the two sections the second stays open, and the ribbon below proves that it is the
        // season's and not the village's.
        Assert.Equal([false, true], Window.Sections.Sections.Select(static section => section.IsActive.Value));
        Assert.Equal(Texts.Get(Season.Config.Name), Window.Object.Find("ribbon")!.GetBelow<TextUniversal>()[0].Text);
    }

    /// <summary>The clovers need a moment to lead there.</summary>
    [Fact]
    public void OnePressAlsoCollectsTheGiftThatMissionsHaveJustOpened()
    {
        Open(gems: 0);
        Season.SaveData.CurrentProgress.Value = 39;
        _shopper.Step(3);
        var all = Window.Object.Find("season")!.Find("all")!;
        // Collects what is open already and thereby puts the button away. Its return can then only
        // come from the gift at 40.
        _shopper.Press(all);
        Assert.False(all.Active);
        // A progress beyond whatever target the mission has. Collecting through the manager pays
        // the clovers without opening the missions window.
        DailyMissionsManager.Instance.CurrentMissions[0].SetProgress(int.MaxValue);
        DailyMissionsManager.Instance.CurrentMissions[0].TryCollect(MoneyGame.Change);
        _shopper.Step(4);
        _shopper.Press(all);
        Assert.Equal((LineElementState.Collected, false), (Season.Lines[0].Elements[1].SaveData.State.Value, all.Active));
    }

    [Fact]
    public void ChestsAmongTheGiftsAreOpenedAtOnce()
    {
        Open(gems: 0);
        // Progress for the last gift of the free line opens all gifts before it as well, the
        // chests among them.
        Season.SaveData.CurrentProgress.Value = (float)Season.Lines[0].Elements[^1].ProgressForOpen;
        _shopper.Step(3);
        _shopper.Press(Window.Object.Find("season")!.Find("all")!);
        Assert.NotEqual(0, ChestsHandler.Instance.Count.Value);
        // The bound of 60 turns lets a chest that never finishes fail the assertion below instead
        // of hanging the test.
        for (var i = 0; i < 60 && ChestsHandler.Instance.IsChestShowing; i++)
        {
            _shopper.Step(1);
            var chest = Player.Popup<ChestTovraRewardPopup>().Chest?.Object;
            // Each button is looked up just before its press, so one turn can press several if one
            // press reveals the next. Without a chest the turn only waits.
            foreach (var name in (ReadOnlySpan<string>)["open", "on", "take"])
                if (chest?.Find(name) is { ActiveInHierarchy: true } button) _shopper.Press(button);
        }
        Assert.Equal(0, ChestsHandler.Instance.Count.Value);
    }

    [Fact]
    public void OnePressAlsoCollectsThemInTheirOwnWindow()
    {
        Doors.Open("Missions");
        _shopper.Step(1);
        var window = ScreensManager.Instance.ShowPopup<DailyMissionsPopup>()!;
        var all = window.Object.Find("all")!;
        // At the head of each turn the button must be hidden: with no mission done, and then with
        // one. After the second it is pressed.
        foreach (var mission in DailyMissionsManager.Instance.CurrentMissions.Take(2))
        {
            Assert.False(all.Active);
            mission.SetProgress(mission.Target);
        }
        _shopper.Step(1.5);
        _shopper.Press(all);
        Assert.Equal((0, false), (DailyMissionsManager.Instance.ReadyCount.Value, all.Active));
        // The clovers fly to the season's bar.
        var bar = window.Object.GetBelow<SeasonBar>()[0];
        Assert.Equal(0, bar.CurrentValue.Value);
        // The second press of two does not close the window.
        _shopper.Press(all);
        Assert.True(window.IsActive);
        _shopper.Step(3);
        Assert.Equal((float)DailyMissionsCurrencyHandler.Instance.Balance, bar.CurrentValue.Value);
        // Without this check the comparison above would also hold if bar and balance had both
        // stayed at zero.
        Assert.NotEqual(0, bar.CurrentValue.Value);
    }

    [Fact]
    public void ASecondPressOnCollectLeavesTheWindowOpen()
    {
        Doors.Open("Missions");
        _shopper.Step(1);
        var window = ScreensManager.Instance.ShowPopup<DailyMissionsPopup>()!;
        _shopper.Step(1);
        foreach (var row in window.Object.GetBelow<MissionsUiElement>())
        {
            row.Entity!.SetProgress(row.Entity.Target);
            // A short wait, long enough for the button to appear once the mission has reached its
            // target.
            _shopper.Step(0.2);
            // The whole row helps with what is still to be done, and takes the second press.
            _shopper.Press(row.CollectButton.Object);
            if (row.Object.ActiveInHierarchy) _shopper.Press(row.Object);
            Assert.True(window.IsActive);
            _shopper.Step(1);
        }
    }

    [Fact]
    public void WhoPaysAtTheEndOfASeasonHasTheLineOfTheNext()
    {
        Open(gems: 300);
        var old = Season;
        // The controller swaps the object of its current state, so the button is read from it
        // again for each press: the first asks the question, the second answers it.
        var buy = Window.Object.Find("golden")!.Find("buy")!.Get<MultiStateUiController>()!;
        _shopper.Press(buy.CurrentState!.Object);
        _shopper.Step(0.3);
        // The season ends, and the player answers the question before the game has noticed.
        _shopper.Host.Time.Advance(RegularBattlePass.Instance.RegularExt!.Timer.Value);
        _shopper.Press(buy.CurrentState!.Object);
        Assert.NotSame(old, Season);
        // The 300 gems are spent to the last one, the line belongs to the new season, and there is
        // nothing left to buy.
        Assert.Equal((0, true, false), (PremiumMoneyHandler.Instance.Balance, Season.Lines[1].IsActive.Value, buy.Object.ActiveInHierarchy));
        _shopper.Step(1.5);
        Take(Season.Lines[1].Elements[0]);
        Assert.Equal(LineElementState.Collected, Season.Lines[1].Elements[0].SaveData.State.Value);
    }

    [Fact]
    public void AGiftThatLiesAheadSaysWhatIsMissing()
    {
        Open(gems: 0);
        // The second gift opens at 40, so 40 - 15 = 25 are missing, the number with which the
        // bubble begins.
        Season.SaveData.CurrentProgress.Value = 15;
        _shopper.Step(3);
        Take(Season.Lines[0].Elements[1]);
        Assert.StartsWith("25 ", Words(), StringComparison.Ordinal);
        Take(Season.Lines[1].Elements[1]);
        Assert.Equal("Comes with the golden line", Words());

        // Single demands that exactly one bubble exists, so the second answer must have taken the
        // place of the first.
        static string Words() => ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>().Single().Object.GetBelow<TextUniversal>()[0].Text;
    }

    private void Open(double gems)
    {
        Doors.Open("Missions");
        PremiumMoneyHandler.Instance.SetResource(gems, ResourceChangeInfo.EmptyCollect);
        _shopper.Step(1);
        var season = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("season")!;
        // The season's button lies in a folded group and cannot be pressed until the opener has
        // unfolded it.
        _shopper.Press(season.GetAbove<FoldedButtons>()!.Opener.Object);
        _shopper.Press(season);
        _shopper.Step(1.5);
    }

    private void Take(PassLineElement step)
    {
        // Finds the view by the reward object that it shows, not by its position. The gift must be
        // in the window exactly once, or Single throws.
        var gift = Window.Object.GetBelow<RewardView>().Single(view => view.GetExt<PassLineRewardUiExt>()?.ElementReward == step.Rewards[0]);
        _shopper.Press(gift.Object);
        _shopper.Step(1.5);
    }
}
