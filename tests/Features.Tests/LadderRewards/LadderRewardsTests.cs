/*
 * Checks the reward ladders, which follow one another as apples, honey and blossom and rest once
 * all are climbed. Most steps are taken in code by Climb, which collects them past the window, and
 * See sums up the result as a short text such as "apples 2". The tests about prices, the chest and
 * the button for everything free press in the real window instead, and need a step of time after
 * ShopPopup before they look for its elements. Doors.Open("Ladder") comes first in each of them.
 */
using Farmstead.LadderRewards;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.LadderRewards;

[Collection(RunningGame.Name)]
public sealed class LadderRewardsTests
{
    private static LadderRewardsManager Manager => LadderRewardsManager.Instance;

    private static double Gems => PremiumMoneyHandler.Instance.Balance;

    /// <summary>A ladder rests whether the game is closed meanwhile or only waits, and also when the clock is set back.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALadderRestsAndComesBackWithItsFirstStep(bool restarts)
    {
        // The game is replaced by whatever Pass returns, so it cannot be a using variable and is
        // disposed by hand after the loop. It needs a disk for the runs that restart.
        var (game, now) = (new StartedGame(disk: new MemoryDisk()), 0);
        Doors.Open("Ladder");
        List<string> seen = [See()];
        // Whoever climbs all at once has to wait until they have rested.
        for (var others = 0; others < 2; others++)
        {
            // Seven steps are a whole ladder, so each round ends one and See already shows the
            // first step of the next.
            Climb(7);
            seen.Add(See());
        }
        Climb(7);
        // Hours count from the start, so the time that passes is the difference: 4, 9, 19, 2, -14,
        // 19, 2. At 13h apples are back and two steps are taken, at 32h "apples 2" is still there,
        // and at 34h its time has run out and honey begins. Going back to 20h changes nothing, and
        // at 41h honey has given way to blossom.
        foreach (var (hour, steps) in new[] { (4, 0), (13, 2), (32, 1), (34, 0), (20, 0), (39, 1), (41, 0) })
        {
            var gems = Gems;
            game = game.Pass(TimeSpan.FromHours(hour - now), restarts);
            now = hour;
            // Gems are compared across the pause alone, before the next climb, so a step paid out
            // by the mere passing of time would show here.
            Assert.Equal(gems, Gems);
            seen.Add($"{hour}h {See()}");
            Climb(steps);
        }
        game.Dispose();
        Assert.Equal("apples 0, honey 0, blossom 0, 4h none, 13h apples 0, 32h apples 2, 34h honey 0, 20h honey 0, 39h honey 0, 41h blossom 0", string.Join(", ", seen));
    }

    /// <summary>
    /// The ladder's time ran out while the player watched an advert for its last step. The next ladder would begin anew at each
    /// start.
    /// </summary>
    [Fact]
    public void ALastStepThatIsTakenTooLateLeavesTheNextLadderAlone()
    {
        using var game = new StartedGame();
        Doors.Open("Ladder");
        Climb(6);
        // Six steps are climbed, so index 6 is the seventh and last. It is held on to because the
        // entity changes while the player is away.
        var late = Manager.Entity.Value!.Infos[6];
        // One day and twelve hours, written as a TimeSpan.
        game.LeaveFor("1.12:00:00");
        late.Collect(ResourceChangeInfo.EmptyCollect);
        // Both are asked: the ladder that is shown and the id in the save. If the late step
        // cleared that id, honey would look right now and be lost at the next start.
        Assert.Equal(("honey 0", "honey"), (See(), Manager.SaveData.CurrentEntityId));
    }

    [Fact]
    public void TheHandLeadsToTheFirstStepAndTheOthersArePaid()
    {
        using var player = new Player();
        Doors.Open("Ladder");
        player.Learn("FirstLadder", place: "meadow3", steps: 2);
        Assert.Equal((7, null, true), (Gems, Newcomer.Hint, Manager.IsNotification.Value));

        // Coins for nothing, gems for an advert or its ticket, two tickets for three gems: those are asked for first.
        Player.GiveTickets(1);
        Manager.ShopPopup();
        player.Step(1);
        for (var presses = 0; presses < 4; presses++)
        {
            player.Press(ScreensManager.Instance.GetScreen<LadderRewardsPopup>()!.AvailableElement!.MultiButton.CurrentState!.Object, 2);
        }
        // One ticket is spent and two are bought: 1 - 1 + 2 = 2. Three gems pay for those, so the
        // step with the advert must have brought ten: 7 + 10 - 3 = 14. Four presses make three
        // steps, since the purchase is asked about first.
        Assert.Equal((14, 2, 4, false), (Gems, AdSkipHandler.Instance.Balance, Manager.Entity.Value!.SaveData.AvailableRewardIndex, Manager.IsNotification.Value));
    }

    [Fact]
    public void TheSecondOfTwoQuickPressesLeavesTheBoughtChestClosed()
    {
        using var shopper = Player.Rich();
        Doors.Open("Ladder");
        shopper.Step(1);
        Climb(6);
        var gems = 100.0;
        // Set after the climb, so that gems from the first six steps do not disturb the sum.
        PremiumMoneyHandler.Instance.SetResource(gems, ResourceChangeInfo.EmptyCollect);
        Manager.ShopPopup();
        shopper.Step(1);
        // The place is measured once, before anything is bought. The later clicks go to the same
        // spot, whatever has come to lie there.
        var (hand, price) = (shopper.Hand, Hand.MiddleOf(Player.Popup<LadderRewardsPopup>().AvailableElement!.MultiButton.Object));
        hand.Click(price);
        shopper.Step(1);
        // The click before only raised the question. This one pays 40 gems, and the next follows
        // without a step between: it must neither pay again nor open the chest that now covers the
        // button.
        hand.Click(price);
        hand.Click(price);
        shopper.Step(1);
        var chest = Player.Popup<ChestTovraRewardPopup>();
        Assert.Equal((gems - 40, true, false), (Gems, chest.IsActive, chest.IsOpened));
        hand.Click(price);
        Assert.True(chest.IsOpened);
    }

    [Fact]
    public void AllThatCostsNothingCanBeTakenAtOnce()
    {
        using var shopper = Player.Rich();
        Doors.Open("Ladder");
        shopper.Step(1);
        Manager.ShopPopup();
        shopper.Step(1);
        var all = Player.Popup<LadderRewardsPopup>().Object.Find("all")!;
        shopper.Press(all);
        // The first two steps cost nothing. The ladder then waits at index 2, and the button goes
        // away because the next step has its price.
        Assert.Equal((7, "apples 2", false), (Gems, See(), all.Active));
        // Coins on a step grow with the income: what was taken no longer says how much.
        Assert.Equal([false, false, true], ((int[])[1, 2, 3]).Select(static step => Player.Popup<LadderRewardsPopup>().Object.Find($"step{step}")!.Find("amount")!.ActiveInHierarchy));
    }

    /// <summary>None of today's ladders has more steps than there is room for.</summary>
    [Fact]
    public void ALongLadderShowsWhereOneCanGoOn()
    {
        using var shopper = Player.Rich();
        Doors.Open("Ladder");
        shopper.Step(1);
        Manager.ShopPopup();
        var popup = Player.Popup<LadderRewardsPopup>();
        var steps = popup.Object.Find("step1")!.Parent!;
        // The steps are made three times as large and put into a scroll area of the test's own.
        // The window is closed and opened again after that, so that it opens with the scroll area
        // in place.
        steps.Transform.LocalScale = new Vector3(3, 3, 1);
        var scroll = steps.Parent!.Add<CustomScrollRect>().With("content", steps.Rectangle);
        popup.With("scroll", scroll);
        popup.ClosePopup();
        shopper.Step(1);
        Manager.ShopPopup();
        shopper.Step(1);
        var first = scroll.NormalizedPosition.Y;
        Climb(6);
        // Climb goes past the window, so the window has to be told to look for the next step. The
        // position runs from 0 at the first steps to 1 at the last.
        popup.FocusOnAvailable();
        shopper.Step(1);
        Assert.InRange(first, 0, 0.2f);
        Assert.InRange(scroll.NormalizedPosition.Y, 0.8f, 1);
    }

    /// <summary>Earlier versions had only one ladder, and kept it elsewhere.</summary>
    [Fact]
    public void TheLadderOfAnEarlierVersionGoesOn()
    {
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk))
        {
            Doors.Open("Ladder");
            game.Host.Step(20);
            // Honey is not the ladder a new game begins with, and 3 is not its first step, so
            // "honey 3" can only come from this record. It ends in five hours, so it is still
            // running after the restart.
            var old = new EntitySaveData { EntityId = "honey", AvailableRewardIndex = 3, FinishTime = CommonDateManager.Instance.Now.AddHours(5) };
            old.State.Value = EntityState.Active;
            // The newer records are removed and the current id emptied, so that the next start
            // finds the old single record alone.
            Manager.SaveData.EntitiesSaves.Clear();
            (Manager.SaveData.EntitySave, Manager.SaveData.CurrentEntityId) = (old, "");
            game.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        Assert.Equal("honey 3", See());
    }

    private static string See() => Manager.Entity.Value is { } ladder ? $"{ladder.Config.Id} {ladder.SaveData.AvailableRewardIndex}" : "none";

    /// <summary>
    /// The ladder is read once and its index at each turn, since Collect moves it on. A climb
    /// therefore stays on one ladder even if its last step brings the next. With zero steps nothing
    /// is touched, so it may be called while no ladder is there.
    /// </summary>
    private static void Climb(int steps)
    {
        var ladder = Manager.Entity.Value;
        for (; steps > 0; steps--) ladder!.Infos[ladder.SaveData.AvailableRewardIndex].Collect(ResourceChangeInfo.EmptyCollect);
    }
}
