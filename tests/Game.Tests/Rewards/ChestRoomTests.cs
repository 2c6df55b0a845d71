/*
 * Plays visits to the chest room through a simulated player: three keys pay for three boxes, and
 * the checks cover prizes, returned keys and what outlives a restart. Enter opens the doors, sets
 * the key balance and walks in by GoIn; after that a test opens boxes, steps the game and reads
 * Manager, Room and the currency handlers. A restart either quits the application and starts a new
 * game from the same MemoryDisk, or goes through Player.Pass.
 */
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Skins;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Rewards;

/// <summary>The chest room as the player uses it: by pressing.</summary>
[Collection(RunningGame.Name)]
public sealed class ChestRoomTests
{
    /// <summary>
    /// Looked up on each use, so that after a restart the tests ask for the manager anew and keep
    /// none from the game before.
    /// </summary>
    private static ChestRoomManager Manager => ChestRoomManager.Instance;

    private static ExampleChestRoomScreen Room => Player.Popup<ExampleChestRoomScreen>();

    [Fact]
    public void ThreeKeysOpenThreeBoxesAndWhatLayInThemIsThePlayers()
    {
        var disk = new MemoryDisk();
        var owned = new List<CommonRewardEntity>();
        using (var shopper = Player.Rich(disk))
        {
            Enter(shopper, keys: 5);
            Assert.Equal(2, KeysCurrencyHandler.Instance.Balance);
            Manager.OnRewardCollected += owned.Add;
            var best = Manager.BestReward!;
            // The fourth press comes with no opening left and must do nothing, which is why the
            // later round begins at that same box with Skip(3).
            foreach (var box in Room.ChestRoomElements.Take(4)) shopper.Press(box.Object);
            shopper.Step(3);
            Assert.Equal((3, 0), (owned.Count, Manager.CurrentChestData!.CanOpenSlotsCount));

            // An advert brings three more keys, and the board has room for them. Then the best prize is found, and Robin wears it.
            Player.GiveTickets(1);
            shopper.Press(Room.RewardedKeysButton.CurrentState!.Object);
            shopper.Step(1);
            var keys = Room.Object.Find("keys")!;
            Assert.Equal(3, keys.Children.Count(static key => key.Active));
            var board = ComponentUtils.GetRectBounds(keys.Rectangle!);
            Assert.All(keys.Children, key => Assert.True(board.Contains(Hand.MiddleOf(key)), "A key hangs beside the board."));
            foreach (var box in Room.ChestRoomElements.Skip(3)) shopper.Press(box.Object);
            shopper.Step(3);
            Assert.Equal(6, owned.Count);
            Assert.Contains(best, owned);
            Assert.Equal((false, true), (Room.Object.Find("best")!.Active, Room.Object.Find("found")!.Active));
            Assert.True(((ISkinReward)best.Reward).SkinEntity(0).IsUsed);
            shopper.Press(Room.Object.Find("leave")!);
            Assert.False(ScreensManager.Instance.IsPopupShowed<ExampleChestRoomScreen>());
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        // The gems found in boxes must be the whole premium balance after the restart, so one lost
        // in the save or paid twice would show here.
        var gems = owned.Where(static reward => reward.Reward is PremiumCurrencyRewardSO).Sum(static reward => reward.Value);
        Assert.Equal((2, gems), (KeysCurrencyHandler.Instance.Balance, PremiumMoneyHandler.Instance.Balance));
    }

    /// <summary>A prize belongs to the player from the press on, whether they see it or leave in that moment.</summary>
    [Fact]
    public void NothingIsLostInABoxThatIsStillSpringingOpen()
    {
        using var shopper = Player.Rich();
        Enter(shopper, keys: 3);
        var count = 0;
        Manager.OnRewardCollected += _ => count++;
        // The manager opens the slot without a press, and the box is then handed a known prize of
        // five gems, so the balance can be checked to the number. No step runs before the first
        // check: the gems have to be there at once, and closing must not add them again.
        Manager.TryOpenSlot(0);
        Room.ChestRoomElements[0].SetRewarded(new CommonRewardEntity(Content.Load<RewardSO>("Economy/Rewards/Gems")!, 5));
        Assert.Equal(5, PremiumMoneyHandler.Instance.Balance);
        Room.ClosePopup();
        shopper.Step(2);
        Assert.Equal((1, 5), (count, PremiumMoneyHandler.Instance.Balance));
    }

    /// <summary>So there is something better to win in each week.</summary>
    [Fact]
    public void TheBestPrizesWaitFartherAlongTheRoad()
    {
        using var game = new StartedGame();
        var best = -1;
        foreach (var places in (int[])[0, 10, 20])
        {
            LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value = places;
            var prizes = Enumerable.Range(0, 60).Select(static _ => Manager.ChestRoomSettings.GetRewards(true, 1).BestReward!.Reward).ToList();
            // The farthest prize of 60 draws must lie beyond that of the round before, yet at most
            // one place past those completed. With 0 places the range is 0 to 1; if that round
            // gives 1, ten places ask for 2 to 11.
            Assert.InRange(prizes.Max(static prize => prize.FirstPlace), best + 1, places + 1);
            best = prizes.Max(static prize => prize.FirstPlace);
        }
    }

    [Fact]
    public void TheSecondOfTwoPressesOnTheButtonOpensNoBox()
    {
        using var shopper = Player.Rich();
        Enter(shopper, keys: 3);
        // Leaving with no box opened gives the three keys back, and they pay for the second entry.
        shopper.PressBack();
        shopper.Hand.Click(Player.Popup<ShopScreen>().Object.Find("room")!);
        // No step lies between the click that enters and this press. Had it counted, two openings
        // would be left instead of three.
        shopper.Press(Room.ChestRoomElements[^1].Object, 1);
        Assert.Equal(3, Manager.CurrentChestData!.CanOpenSlotsCount);
    }

    /// <summary>
    /// Each opened box uses up one key, so opened and returned add up to three.
    /// </summary>
    [Theory]
    [InlineData(0, 3)]
    [InlineData(2, 1)]
    [InlineData(3, 0)]
    public void TheBackKeyLeavesTheRoomAndTakesTheOtherKeysAlong(int opened, int returned)
    {
        using var shopper = Player.Rich();
        Enter(shopper, keys: 3);
        foreach (var box in Room.ChestRoomElements.Take(opened)) shopper.Press(box.Object);
        shopper.Step(3);
        shopper.PressBack();
        var screens = ScreensManager.Instance;
        Assert.Equal((false, true), (screens.IsPopupShowed<ExampleChestRoomScreen>(), screens.IsPopupShowed<ShopScreen>()));
        // Only a whole visit brings a piece nearer.
        Assert.Equal((returned, returned == 0), (KeysCurrencyHandler.Instance.Balance, screens.IsPopupShowed<ProgressSkinPopup>()));

        // The room hears no further press: outside, the key leads out of the game.
        screens.CloseAllPopups();
        shopper.Step(1);
        shopper.PressBack();
        Assert.True(screens.IsPopupShowed<ToastPopup>());
    }

    /// <summary>The last hat may lie in a box while it is being earned. Its steps then count for something of another kind.</summary>
    [Fact]
    public void StepsTowardsAPieceThatCameFromElsewhereAreNotLost()
    {
        using var shopper = Player.Rich();
        var hats = HeadSkinHandler.Instance.Exts.GetExt<OneProgressSkinHandlerExt>()!;
        // Once all hats are collected below, these 34 steps have no hat left to go to. They must
        // join the 34 of the visit in the bar's 68%, and the hats keep none.
        hats.AddProgress(34);
        while (hats.GetProgressSkin() is { } hat) hat.LockedData.Collect(ResourceChangeInfo.EmptyCollect);
        Enter(shopper, keys: 3);
        foreach (var box in Room.ChestRoomElements.Take(3)) shopper.Press(box.Object);
        shopper.Step(3);
        shopper.PressBack();
        shopper.Step(2);
        Assert.Equal("68%", Player.Popup<ProgressSkinPopup>().Object.Find("bar")!.GetBelow<TextUniversal>()[0].Text);
        Assert.Equal(0, hats.CurrentValue);
    }

    /// <summary>Three boxes were paid with keys, the next three with a ticket.</summary>
    [Theory, InlineData(1, false), InlineData(1, true), InlineData(3, true), InlineData(4, false), InlineData(4, true)]
    public void WhoeverLeavesPaidBoxesClosedFindsTheVisitAsItWas(int opened, bool restarts)
    {
        var shopper = Player.Rich();
        Enter(shopper, keys: 3);
        foreach (var box in Room.ChestRoomElements.Skip(1).Take(opened))
        {
            // Only the fourth press gets here with nothing left; it buys three more openings.
            if (Manager.CurrentChestData!.CanOpenSlotsCount == 0) Manager.AddSlots();
            shopper.Press(box.Object);
        }
        // Three opened boxes have used up the keys, so a second payment is needed to leave paid
        // boxes closed: three in this case, two in the others.
        if (opened == 3) Manager.AddSlots();
        shopper.Step(3);
        var before = Look();
        if (!restarts) shopper.PressBack();
        Assert.Equal(restarts, ScreensManager.Instance.IsPopupShowed<ExampleChestRoomScreen>());
        using var next = restarts ? shopper.Pass(TimeSpan.FromMinutes(1), restarts) : shopper;
        GoIn(next);
        Assert.Equal(before, Look());
        // Keys that came back for closed boxes are taken again on entry: with one box opened, two
        // return and two are paid, which leaves 0.
        Assert.Equal(0, KeysCurrencyHandler.Instance.Balance);
        foreach (var box in Room.ChestRoomElements) next.Press(box.Object);
        next.Step(3);
        // One opened box and two paid ones make 3; 3 + 3 and 4 + 2 make 6. Presses beyond that
        // open nothing.
        Assert.Equal(opened < 3 ? 3 : 6, Room.ChestRoomElements.Count(static box => box.IsOpened));
        // With the sixth box the best prize is found in any case.
        if (opened >= 3) Assert.True(Room.Object.Find("found")!.Active);

        static string Look() => string.Join(
            ' ',
            [
                Manager.CurrentChestData!.CanOpenSlotsCount, Describe(Room.Object.Find("best")!),
                .. Room.ChestRoomElements.Select(static box => Describe(box.Object.Find("thing")!)),
            ]);

        // A number stands in a thing's picture or beside it.
        static string Describe(SceneObject thing) => !thing.Active ? "none"
            : $"{thing.Get<Image>()!.Sprite!.Name} {(thing.Find("amount") ?? thing.Parent!.Find("amount"))!.Get<TextUniversal>()!.Text}";
    }

    /// <summary>An update may take away the box that the player has opened before they come back.</summary>
    [Fact]
    public void ARoomWithFewerBoxesGoesOnWithTheVisitThatWasLeft()
    {
        using var shopper = Player.Rich();
        Enter(shopper, keys: 3);
        shopper.Press(Room.ChestRoomElements[^1].Object);
        shopper.Step(3);
        shopper.PressBack();
        // Takes the opened box off the screen between the two entries. Its key stays spent all the
        // same: three paid less one opened leaves two on the board.
        Room.With("chestRoomElements", Room.ChestRoomElements.SkipLast(1).ToList());
        GoIn(shopper);
        Assert.Equal(2, Room.Object.Find("keys")!.Children.Count(static key => key.Active));
    }

    [Theory, InlineData(0, 3), InlineData(2, 1), InlineData(3, 0), InlineData(3, 3, true)]
    public void KeysForClosedBoxesComeBackAfterTheGameEndedInTheRoom(int opened, int returned, bool isPaidAgain = false)
    {
        var disk = new MemoryDisk();
        using (var shopper = Player.Rich(disk))
        {
            Enter(shopper, keys: 3);
            // Opens the slots from the given number down to 1, so 3 stands for slots 3, 2 and 1.
            for (; opened > 0; opened--) Manager.TryOpenSlot(opened);
            // Three new openings, none of them used, so three keys are due although the first
            // three are spent.
            if (isPaidAgain) Manager.AddSlots();
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        Assert.Equal(returned, KeysCurrencyHandler.Instance.Balance);
    }

    [Fact]
    public void LeavingBeforeTheFirstBoxDrawsNoOtherPrize()
    {
        var disk = new MemoryDisk();
        string seen;
        using (var shopper = Player.Rich(disk))
        {
            Enter(shopper, keys: 3);
            seen = Manager.BestReward!.Reward.Id;
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        for (var visit = 0; visit < 5; visit++)
        {
            // With no box opened, each visit must offer the prize seen before the restart. Ids are
            // compared, as the prize object itself came from the game that has ended.
            Manager.OpenChestRoom();
            Assert.Equal(seen, Manager.BestReward!.Reward.Id);
            Manager.FinishChestRoom();
        }
    }

    /// <summary>When all clothes are won, money lies under the glass: one ticket would be no prize, twelve are.</summary>
    [Fact]
    public void WhoeverHasAllClothesOfTheRoomReadsHowMuchTheBestPrizeIs()
    {
        using var shopper = Player.Rich();
        Manager.OpenChestRoom();
        // Collecting the prize makes the next opening offer another, until one comes that is no
        // clothing. A piece that stayed on offer once owned would keep this loop running.
        for (; Manager.BestReward!.Reward is ISkinReward; Manager.OpenChestRoom()) Manager.BestReward.Collect(ResourceChangeInfo.EmptyCollect);
        Enter(shopper, keys: 3);
        var amount = Room.Object.Find("best")!.GetBelow<TextUniversal>().Single();
        Assert.Equal((true, Manager.BestReward!.ValueText), (amount.Object.ActiveInHierarchy, amount.Text));
    }

    [Fact]
    public void TheHandLeadsToTheFirstBoxAndBringsTheKeys()
    {
        using var player = new Player();
        Doors.Open("Shop", "ChestRoom");
        player.Learn("FirstKeys", place: "meadow4", steps: 3);
        // The lesson ends with one of three boxes opened, so two openings are left, and no hint
        // may remain on the screen.
        Assert.Equal((2, null), (Manager.CurrentChestData?.CanOpenSlotsCount, Newcomer.Hint));
    }

    private static void Enter(Player shopper, double keys)
    {
        Doors.Open("Shop", "ChestRoom");
        // Entry costs three keys, so a test that passes 3 goes on with a balance of 0, and one
        // that passes 5 with 2.
        KeysCurrencyHandler.Instance.SetResource(keys, ResourceChangeInfo.EmptyCollect);
        shopper.Step(1);
        GoIn(shopper);
    }

    private static void GoIn(Player shopper)
    {
        // The back key leads from the room into the shop, so on a second entry the shop is already
        // open and its button on the game screen is not pressed.
        if (!ScreensManager.Instance.IsPopupShowed<ShopScreen>()) shopper.Press("GameScreen", "shop");
        var shop = Player.Popup<ShopScreen>().Object;
        shopper.Press(shop.Find("giftsTab")!);
        shopper.Press(shop.Find("room")!);
        shopper.Step(1);
    }
}
