/*
 * Checks help that lasts for a time, the fast kitchen and the star cook: how its seconds are
 * added, cut, run down or last through a restart, and what the popups and clocks say about it. The
 * tests collect a reward worth some seconds, let the game's time pass and read the service or the
 * text on the screen. On the farm the kitchen's time stands still until a stall is built, so tests
 * there call BuildFirstStall when they need it to run.
 */
using System.Globalization;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

[Collection(RunningGame.Name)]
public sealed class TemporaryHelpTests
{
    /// <summary>
    /// A property and not a field, so after a restart it asks for the service again.
    /// </summary>
    private static ProduceSpeedProfitService Kitchen => ProduceSpeedProfitService.Instance;

    /// <summary>What is left and how long it is altogether, in seconds; -1 when it has ended.</summary>
    [Theory]
    [InlineData("add 60", 60, 60)]
    [InlineData("add 60, pass 30, add 60", 90, 120)]
    [InlineData("add 60, pass 50, last 30", -1, 0)]
    [InlineData("add 60, pass 20, last 30", 10, 30)]
    [InlineData("add 300, pass 100, again", 300, 300)]
    [InlineData("add 60, remove 100", -1, 0)]
    [InlineData("add 60, pass 100, remove 10, add 30", 30, 30)]
    [InlineData("add 60, close 40", 20, 60)]
    [InlineData("add 60, close 70", -1, 0)]
    public void HelpForATimeEndsWhenItShould(string story, double left, double full)
    {
        var disk = new MemoryDisk();
        var game = new MoneyGame(disk);
        foreach (var step in story.Split(", ").Select(s => s.Split(' ')))
        {
            // A step without a number, such as "again", counts as 0.
            var seconds = step.Length > 1 ? int.Parse(step[1], CultureInfo.InvariantCulture) : 0;
            if (step[0] == "add") MoneyGame.Reward("FastKitchen").CollectValue(seconds, MoneyGame.Change);
            if (step[0] == "remove") Kitchen.RemoveActivatedTime(seconds);
            // This sets the whole length, counted from the start: after 20 seconds "last 30"
            // leaves 10 of 30, and after 50 it ends the help at once. Adding lengthens both
            // instead, as 60 - 30 + 60 = 90 left of 120 shows.
            if (step[0] == "last") Kitchen.ActivateForTime(seconds);
            if (step[0] == "again") Kitchen.Reactivate();
            // Pass is given two seconds fewer than the story counts: for "pass 30" it gets 28, and
            // yet 30 must be gone afterwards.
            if (step[0] == "pass") game.Pass(TimeSpan.FromSeconds(seconds - 2));
            if (step[0] == "close") game = game.Restart(disk, TimeSpan.FromSeconds(seconds));
        }
        using var _ = game;
        Assert.Equal(left > 0, Kitchen.IsActive.Value);
        if (left <= 0) return;
        Assert.Equal(left, Kitchen.TimeLeft.Value, 0.5);
        Assert.Equal(full, Kitchen.FullDuration, 0.5);
    }

    [Fact]
    public void AFastKitchenIsToldOnceForAMoment()
    {
        using var game = new MoneyGame();
        MoneyGame.Reward("FastKitchen").CollectValue(60, MoneyGame.Change);
        var popup = ScreensManager.Instance.GetExistedScreen(nameof(ProduceSpeedProfitPopup))!;
        game.Wait(2);
        Assert.True(popup.IsActive);
        Assert.Equal("0:58", popup.Object.Find("time")!.Find("label")!.Get<TextUniversal>()!.Text);
        // After 32 seconds the popup must have closed by itself, while 28 seconds of help are
        // left.
        game.Wait(30);
        Assert.False(popup.IsActive);
        Assert.True(Kitchen.IsActive.Value);
    }

    /// <summary>In the window of the upgrades the income stands in the same place.</summary>
    [Fact]
    public void WordsAboutAFastKitchenMakeWayForTheUpgrades()
    {
        using var shopper = Player.Rich();
        MoneyGame.Reward("FastKitchen").CollectValue(60, MoneyGame.Change);
        Assert.True(ScreensManager.Instance.IsPopupShowed<ProduceSpeedProfitPopup>());
        ScreensManager.Instance.ShowPopup<BoostersPopup>();
        Assert.False(ScreensManager.Instance.IsPopupShowed<ProduceSpeedProfitPopup>());
        MoneyGame.Reward("FastKitchen").CollectValue(60, MoneyGame.Change);
        Assert.False(ScreensManager.Instance.IsPopupShowed<ProduceSpeedProfitPopup>());
    }

    /// <summary>Nothing can be cooked before the first stall.</summary>
    [Fact]
    public void TheTimeOfAFastKitchenBeginsWithTheFirstStall()
    {
        using var shopper = Player.Rich();
        MoneyGame.Reward("FastKitchen").CollectValue(60, MoneyGame.Change);
        // Longer than the help lasts, so a clock that ran without a stall would have ended it.
        shopper.Step(70);
        Assert.Equal(60, Kitchen.TimeLeft.Value, 1.0);
        BuildFirstStall();
        shopper.Step(50);
        Assert.True(Kitchen.IsActive.Value);
        // 50 and 12 make 62 seconds since the stall was built, just over the 60 given.
        shopper.Step(12);
        Assert.False(Kitchen.IsActive.Value);
    }

    [Fact]
    public void TheWindowOfTheIncomeSaysForHowLongTheKitchenIsStillFast()
    {
        using var shopper = Player.Rich();
        BuildFirstStall();
        MoneyGame.Reward("FastKitchen").CollectValue(60, MoneyGame.Change);
        shopper.Step(19);
        Player.Level.RatingController.ShowPopup();
        shopper.Step(0.5);
        var pill = Player.Popup<ProfitRatingPopup>().Object.Find("fast")!;
        Assert.True(pill.Active);
        Assert.Equal("0:40", pill.Find("time")!.Get<TextUniversal>()!.Text);
        // Together 61.5 seconds have passed. The window is not opened again, so the pill has to
        // vanish by itself.
        shopper.Step(42);
        Assert.False(pill.Active);
    }

    [Fact]
    public void TheFarmSaysForHowLongTheStarCookStillHelps()
    {
        using var shopper = Player.Rich();
        BuildFirstStall();
        var clock = LocalGameManager.Instance.CurrentScreen!.Object.Find("helps")!.Find("star")!;
        Assert.False(clock.Active);
        MoneyGame.Reward("StarCook").CollectValue(60, MoneyGame.Change);
        shopper.Step(10);
        Assert.Equal((true, "0:51"), (clock.Active, clock.Find("time")!.Get<TextUniversal>()!.Text));
        shopper.Step(52);
        Assert.False(clock.Active);
    }

    /// <summary>
    /// The upgrade delivers the workplaces in boxes; until these are opened the stall has none.
    /// </summary>
    private static void BuildFirstStall()
    {
        Player.Station("milk").Upgrade(default);
        Player.Station("milk").BoxController.OpenAllBoxes();
    }
}
