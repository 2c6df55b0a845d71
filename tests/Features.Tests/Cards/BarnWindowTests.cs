/*
 * Drives the barn, its packs, cards and recipes through a running game and checks what the player
 * would see or own. Tests start a Player or StartedGame first, because Barn, Window and Packs
 * reach their objects through static Instance properties. Many then set up the state directly with
 * AddCard, AddBlueprint, SetResource or Give, open a window, let the game run with Step, and press
 * or read objects found by name. Without a step after a change, the windows have had no frame in
 * which to react. Tests about closing the game quit it and start another one on the restarted
 * disk. The shared collection keeps xUnit from running these classes at the same time, which
 * matters as the managers are static.
 */
using Farmstead.Cards;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Features.Tests.Cards;

/// <summary>The barn as a player uses it: by pressing.</summary>
[Collection(RunningGame.Name)]
public sealed class BarnWindowTests
{
    private static readonly ResourceChangeInfo Change = new("test");

    /// <summary>
    /// Looked up on each use and not kept in a field, because some tests start a second game after
    /// the first one.
    /// </summary>
    private static BarnCardsManager Barn => BarnCardsManager.Instance;

    /// <summary>
    /// The null-forgiving mark means that a barn window which the screens manager does not know
    /// fails the test at its first use. Tests therefore open the barn before they read this.
    /// </summary>
    private static BarnPopup Window => ScreensManager.Instance.GetScreen<BarnPopup>()!;

    /// <summary>
    /// Looked up by name as well as by type, so a chest popup under another name is not what is
    /// meant here. Tests read Packs.Chest only after a step has given the packs time to appear.
    /// </summary>
    private static ChestTovraRewardPopup Packs => ScreensManager.Instance.GetScreen<ChestTovraRewardPopup>("PacksPopup")!;

    [Fact]
    public void TheHandLeadsToTheFirstCards()
    {
        // The path runs from no hint at all, over two hinted clicks, to the opened packs, and from
        // there with one more hinted press to a card that can be upgraded. Pack offer 0 has to
        // stay hidden on the way and to be there at the end.
        using var player = new Player();
        CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstCards")!, true);
        Player.WinAllBefore("meadow3");
        player.GoTo("meadow3");
        // Before anything is sold, nobody is led away from the stalls.
        player.Step(8);
        Assert.Null(Newcomer.Hint);
        player.Sell();
        player.Step(8);
        // The sale and the eight seconds after it may have brought up other windows, and the hints
        // are to be followed without them.
        ScreensManager.Instance.CloseAllPopups();
        for (var steps = 0; steps < 2; steps++)
        {
            player.Step(1);
            // Nobody pays before they know what for.
            Assert.Null(Window.GetPackView(Barn.PackOffers[0]));
            player.Hand.Click(Newcomer.Hint!.Value);
        }
        player.Step(1);
        // Three cards count as found before OpenPacks takes any of them out, so finding happens
        // when the packs are given and not when they are looked at. There is no hint while the
        // chest waits to be opened.
        Assert.Equal((3, null), (Barn.FoundCount.Value, Newcomer.Hint));
        OpenPacks(player, player.Hand);
        player.Press(Newcomer.Hint!.Value, 4);
        Assert.Equal((true, null), (ScreensManager.Instance.IsPopupShowed<CardPopup>(), Newcomer.Hint));
        // What one learns about can be done there and then.
        Assert.True(ScreensManager.Instance.GetScreen<CardPopup>()!.View.Entity!.UpgradeAvailable.Value);
        Assert.NotNull(Window.GetPackView(Barn.PackOffers[0]));
    }

    /// <summary>The cards of the first packs are the player's by then, and are not given again.</summary>
    [Fact]
    public void WhoeverClosesTheGameWhileTheFirstPacksOpenIsStillShownWhatACardIsGoodFor()
    {
        // Declared outside the block because the second game needs the disk after the first player
        // is disposed.
        MemoryDisk disk;
        using (var player = new Player())
        {
            CommonTutorialManager.Instance.SetTutorialAvailable(Content.Load<CommonTutorialConfig>("Tutorials/Steps/FirstCards")!, true);
            Player.WinAllBefore("meadow3");
            player.Learn("FirstCards", place: "meadow3", steps: 2);
            // Makes sure that the quit below really falls into the opening of the packs; otherwise
            // the test would prove nothing about it.
            Assert.True(Packs.IsActive);
            player.Host.Host.Application.Quit();
            disk = (MemoryDisk)player.Host.Host.Disk;
        }
        using var next = new StartedGame(disk: disk.Restart(), isBeginner: true);
        for (var steps = 0; steps < 2; steps++)
        {
            // Waits for the hint frame by frame, as its moment after a start is not fixed. If none
            // comes within 100 frames, reading its value below fails the test.
            for (var i = 0; i < 100 && Newcomer.Hint is null; i++) next.Host.Step();
            next.Press(Newcomer.Hint!.Value, 1);
        }
        // Still three, so following the hints after the restart has given no further cards, and
        // the second press has led to the card window.
        Assert.Equal((3, true), (Barn.FoundCount.Value, ScreensManager.Instance.IsPopupShowed<CardPopup>()));
    }

    /// <summary>
    /// Cards from elsewhere do not take the place of the first gift, and one of its own cards may be among them.
    /// </summary>
    [Theory]
    [InlineData("goat")]
    [InlineData("dog")]
    public void TheFirstGiftWaitsForWhoeverHasOtherCardsAndComesOnce(string card)
    {
        // The first game only leaves one card on the disk. The two rounds after it are two
        // separate starts: in the first the gift is still waiting and is taken, in the second it
        // has gone.
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk))
        {
            Barn.AddCard(new BarnCardCollectData(1, Barn.Entities["card_" + card].Reward), Change);
            game.Host.Host.Application.Quit();
        }
        foreach (var isLeft in new[] { true, false })
        {
            disk = disk.Restart();
            using var shopper = Player.Rich(disk);
            Barn.Entities["card_cat"].ShowCardPopup();
            shopper.Step(1);
            // The card window of the cat, which nobody gave, is used as a second witness: its
            // banner holds no rewards while the gift is left, and some once it has been taken.
            Assert.Equal(!isLeft, Player.Popup<CardPopup>().Object.Find("banner")!.GetBelow<CycleRewardView>().Count > 0);
            ScreensManager.Instance.CloseAllPopups();
            Barn.ShowPopup();
            shopper.Step(1);
            Assert.Equal(isLeft, Window.GetPackView(Barn.FirstGift.Offer) is not null);
            if (isLeft) shopper.Press(Window.GetPackView(Barn.FirstGift.Offer)!.MultiStateUi.Object);
            // Both counts are 1 in both rounds. The first round brings the copies, and the second
            // shows that they were kept and not given again.
            Assert.Equal((1, 1), (Copies("cow"), Copies("watering_can")));
            // Quitting comes before the next round restarts the disk, so that the next start finds
            // what this one did.
            shopper.Host.Host.Application.Quit();
        }
    }

    /// <summary>All packs of one moment are opened together, whenever the game is closed meanwhile.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(8)]
    public void PacksOfOneMomentOpenTogetherAndNoneIsLost(int frames)
    {
        // One FirstGoat pack holds three goats, so three packs make nine. With 0 frames the game
        // ends before the packs had a turn, and the next start must open them. With 1 or 8 frames
        // they were already open and counted, and the next start must neither open them again nor
        // add to the nine.
        var disk = new MemoryDisk();
        using (var game = new StartedGame(disk: disk))
        {
            Give("FirstGoat", 3);
            game.Host.Step(frames);
            // Without a frame there is no open window to look at, so this holds only for the other
            // two cases.
            if (frames > 0) Assert.Equal((true, 3, 9), (Packs.IsActive, Packs.Chest!.Rewards.Count, Copies("goat")));
            game.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart());
        next.Host.Step(2);
        // A pack that had no turn in the last game is opened without waiting for another one.
        Assert.Equal((frames == 0, 9), (Packs.IsActive, Copies("goat")));
        ScreensManager.Instance.CloseAllPopups();
        Give("FirstCan", 1);
        next.Host.Step(2);
        // The new pack is alone in its chest and the goats stay at nine, so nothing from the
        // earlier game is mixed into it or counted twice.
        Assert.Equal((1, 9, 1), (Packs.Chest!.Rewards.Count, Copies("goat"), Copies("watering_can")));
    }

    /// <summary>
    /// Packs given at the same moment share a chest, but one that comes a step later does not join
    /// the chest that is already open. Its card is not even counted until its own turn.
    /// </summary>
    [Fact]
    public void APackThatComesWhileAnotherPresentIsOpenedWaits()
    {
        using var player = new Player();
        Give("FirstGoat", 1);
        player.Step(1);
        Give("FirstCan", 1);
        player.Step(1);
        Assert.Equal((1, 3, 0), (Packs.Chest!.Rewards.Count, Copies("goat"), Copies("watering_can")));
        // With isOne the helper stops when the first window starts to hide, and its last step
        // gives the next window time to appear. Without it, the loop could go on into the second
        // pack and leave nothing to check.
        OpenPacks(player, player.Hand, isOne: true);
        Assert.Equal((true, 1), (Packs.IsActive, Copies("watering_can")));
        OpenPacks(player, player.Hand, isOne: true);
        Assert.Equal(0, ScreensManager.Instance.ShowedPopupsCount);
    }

    [Fact]
    public void AtTheEndEachCardLiesThereOnceAndIsNewOnlyOnce()
    {
        using var player = new Player();
        // Round one gives 3 packs, so one view with the value 9 that is marked as new. Round two
        // gives 2 packs, so one view with the value 6 and no mark, although the goats of round one
        // were never looked at in the barn.
        foreach (var (packs, isNew) in new[] { (3, true), (2, false) })
        {
            Give("FirstGoat", packs);
            player.Step(1);
            var chest = Packs.Chest!.Object;
            // Presses on until the button for taking everything is there, which is when all cards
            // lie side by side. The limit of 20 keeps a chest that never gets there from running
            // forever.
            for (var i = 0; i < 20 && !chest.Find("take")!.ActiveInHierarchy; i++)
            {
                player.Press(chest.Find("on")!, 1.5);
            }
            // Single is the point here: nine copies must be gathered into one view and not be laid
            // out pack by pack.
            var goat = Assert.Single(chest.Find("things")!.GetBelow<RewardView>());
            Assert.Equal((packs * 3, isNew), (goat.RewardEntity.Value, goat.Object.Find("fresh")!.ActiveInHierarchy));
            OpenPacks(player, player.Hand);
        }
    }

    /// <summary>A rare card also shines among things that come out one after another, where its turn is a second later.</summary>
    [Theory]
    [InlineData("Goat", 0)]
    [InlineData("Rooster", 1)]
    public void ARareCardShinesWhenItComesOut(string card, float shine)
    {
        // Shows one card view on its own, without a chest, so that only its delay decides when it
        // appears.
        using var game = new StartedGame();
        var view = Content.Load<RewardView>("Barn/Found/Card")!.Instantiate(LocalGameManager.Instance.CurrentScreen!.Object);
        view.Initialize(new CommonRewardEntity(Content.Load<RewardSO>($"Barn/Cards/{card}")!, 1), LocalGameManager.Instance.CurrentScreen!, null);
        view.CurrentExts.GetExt<IAnimatedRewardUiExt>()!.SetShowDelay(1);
        var seen = new List<float>();
        // The second look comes 10 frames after the first, so the samples are taken after 9 and 19
        // frames. At the first the shine has no size for either card; at the second it has grown
        // to 1 for the rooster and is still 0 for the goat.
        foreach (var frames in new[] { 9, 10 })
        {
            game.Host.Step(frames);
            seen.Add(view.Object.Find("shine")!.Transform.LocalScale.X);
        }
        Assert.Equal([0, shine], seen);
        // The view was instantiated by the test and belongs to no window that would clear it away,
        // so it is disposed here.
        view.Dispose();
    }

    [Fact]
    public void ARecipeThatComesOutOfAPackIsNewOnlyOnce()
    {
        using var player = new Player();
        var recipe = new CommonRewardEntity(Barn.Blueprints["waffle_recipe"].Reward, 1);
        var packs = CardPackHandler.Instance.MetaConfig;
        // The window is opened by hand with the same recipe twice. ShouldCollectReward is off, so
        // the window does not collect them and the test does it itself below.
        ScreensManager.Instance.ShowPopup<ChestTovraRewardPopup>(packs.PacksPopupAsset, new ChestTovraRewardPopupShowInfo
        {
            Rewards = [recipe, new CommonRewardEntity(recipe)],
            ChestPrefab = packs.PacksChestAsset.GetLoadedAssetAs<RewardChestUiController>()!,
            ShouldCollectReward = false,
        });
        // Both are collected before either comes out of the chest. The recipe is therefore owned
        // already when the first one is shown, and that one must still be marked as new, while the
        // second must not.
        foreach (var reward in Packs.Chest!.Rewards) reward.Collect(Change);
        var chest = Packs.Chest.Object;
        foreach (var isNew in new[] { true, false })
        {
            player.Step(1.5);
            player.Press(chest.Find("on")!, 1.5);
            Assert.Equal(isNew, chest.Find("one")!.Find("recipe")!.Find("fresh")!.ActiveInHierarchy);
        }
    }

    /// <summary>Stamps pay for the next level, which nobody buys where a card is only looked at.</summary>
    [Theory]
    [InlineData(true, 1)]
    [InlineData(true, 0)]
    [InlineData(false, 1)]
    public void ACardThatCanBeUpgradedIsShownWithTheStampsForIt(bool isInteractable, int copies)
    {
        // The stamps are there only if both conditions hold: one copy in a window that can be used
        // shows them, no copy or a window for looking only hides them.
        using var player = new Player();
        var card = Barn.Entities["card_goat"];
        if (copies > 0) Barn.AddCard(new BarnCardCollectData(copies, card.Reward), Change);
        card.ShowCardPopup(new CardPopupShowInfo { IsInteractable = isInteractable });
        player.Step(1);
        var stamps = ScreensManager.Instance.GetScreen<CardPopup>()!.Object.Find("purse")!.Find("stamps")!;
        Assert.Equal(isInteractable && copies > 0, stamps.ActiveInHierarchy);
    }

    [Fact]
    public void ADishThatWasMadeIsNamedWithWhatItIsGoodFor()
    {
        using var player = new Player();
        var recipe = Barn.Blueprints.Values.First();
        // Gives each ingredient in just the number that the recipe asks for, and then the recipe
        // itself, so that nothing is missing when the dish is made.
        foreach (var card in recipe.MergeCards) Barn.AddCard(new BarnCardCollectData(card.TargetCount, card.TargetCard.Reward), Change);
        Barn.AddBlueprint(new BlueprintCollectData(1, recipe.Reward), Change);
        recipe.ShowCreatePopup();
        // Six seconds leave time for the making to play to its end; the name and the effect are
        // read after it.
        player.Step(6);
        var about = ScreensManager.Instance.GetScreen<CreateBarnBlueprintPopup>()!.Object.Find("about")!;
        Assert.Equal((true, Texts.Get(recipe.TargetCard.Reward.Name)), (recipe.TargetCard.SaveData.IsPurchased.Value, about.Find("name")!.Get<Text>()!.Value));
        // Only the sign is compared, because the amount depends on the card that the first recipe
        // happens to make.
        Assert.StartsWith("+", about.Find("effect")!.Get<Text>()!.Value, StringComparison.Ordinal);
    }

    [Fact]
    public void ARecipeCountsAsFoundAlsoWhenNoneIsLeft()
    {
        using var player = new Player();
        var recipe = Barn.Blueprints.Values.First();
        Barn.AddCard(new BarnCardCollectData(1, Barn.Entities["card_goat"].Reward), Change);
        Barn.AddBlueprint(new BlueprintCollectData(1, recipe.Reward), Change);
        // The recipe is taken away again before the window opens. The text must still say 2, one
        // for the goat and one for the recipe, out of as many as there are views in the grid.
        Barn.RemoveBlueprint(new BlueprintCollectData(1, recipe.Reward), Change);
        Barn.ShowPopup();
        player.Step(1);
        Assert.Equal($"2 of {Window.CardsContainer.CardViews.Count} found", Window.Object.Find("found")!.Find("words")!.Get<Text>()!.Value);
    }

    /// <summary>Whoever opens packs in the barn looks at its front for what came out of them.</summary>
    [Fact]
    public void ARecipeMovesAsSoonAsItIsFoundOrUsedUp()
    {
        // The barn stays open throughout, so the grid has to sort itself again when a recipe comes
        // or goes, and not only when the window is shown.
        using var player = new Player();
        var recipe = Barn.Blueprints.Values.First();
        Barn.ShowPopup();
        player.Step(1);
        foreach (var isFound in new[] { true, false })
        {
            var change = new BlueprintCollectData(1, recipe.Reward);
            if (isFound) Barn.AddBlueprint(change, Change);
            else Barn.RemoveBlueprint(change, Change);
            player.Step(1);
            // A found recipe stands at the very front. Once it is used up, the first view is
            // either something else or a recipe that is not owned.
            Assert.Equal(isFound, Window.CardsContainer.CardViews[0] is BarnBlueprintView { IsPurchased: true });
        }
    }

    /// <summary>The first copies may have come from elsewhere, long before the first pack that holds more.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACardThatWasSeenInTheBarnIsNoLongerNewInAPack(bool wasSeen)
    {
        using var player = new Player();
        // Seen means that the barn was opened with the copies in it and closed again. Only then
        // does the goat from the pack come without its mark; without that visit it is new.
        if (wasSeen)
        {
            Barn.AddCard(new BarnCardCollectData(2, Barn.Entities["card_goat"].Reward), Change);
            Barn.ShowPopup();
            player.Step(1);
            ScreensManager.Instance.CloseAllPopups();
            player.Step(1);
        }
        Give("FirstGoat", 1);
        player.Step(1);
        var one = Packs.Chest!.Object.Find("one")!;
        // Presses until the first card lies in the place for single cards. If nothing has come
        // after 20 presses, Single below fails.
        for (var i = 0; i < 20 && one.GetBelow<RewardView>().Count == 0; i++)
        {
            player.Press(Packs.Chest.Object.Find("on")!, 1.5);
        }
        Assert.Equal(!wasSeen, Assert.Single(one.GetBelow<RewardView>()).Object.Find("fresh")!.ActiveInHierarchy);
    }

    /// <summary>The mark goes on while the levels of packs are shown, and makes the row of the present level higher.</summary>
    [Fact]
    public void TheLevelsOfPacksFillTheWindowThatCelebratesThem()
    {
        using var player = new Player();
        var popup = Barn.UpgradablePack.ShowFakeInfoPopup(startLevel: 1)!;
        player.Step(0.2);
        // Look returns a finished list and not a lazy query, so these sizes stay as they were when
        // the rows change afterwards.
        var before = Look();
        // The higher row, 196 instead of 168, moves from the second place to the third, while the
        // other rows go back to the common height.
        popup.SetTargetVisual();
        player.Step(0.2);
        Assert.Equal(["860x168", "860x196", "860x168"], before);
        Assert.Equal(["860x168", "860x168", "860x196"], Look());

        List<string> Look() => [.. popup.Object.GetBelow<LevelInfoView>().Select(static row => $"{row.Rectangle.Size.X}x{row.Rectangle.Size.Y}")];
    }

    [Fact]
    public void APackCanOpenByItself()
    {
        using var player = new Player();
        // Adds the extension for opening by itself to FirstGoat only, so that FirstCow shows the
        // usual behaviour beside it.
        Content.Load<CardPackReward>("Barn/Packs/FirstGoat")!.With("exts", new List<CardPackRewardConfigExt> { new AutoOpenPackConfigExt() });
        foreach (var (pack, isOpen) in new[] { ("FirstCow", false), ("FirstGoat", true) })
        {
            Give(pack, 1);
            player.Step(3);
            // Nobody presses anything in the three seconds before, so a chest in another state
            // than None has been opened by the game itself.
            Assert.Equal(isOpen, Packs.Chest!.State != RewardPopupChestState.None);
            ScreensManager.Instance.CloseAllPopups();
            player.Step(1);
        }
    }

    [Fact]
    public void OnePressMakesAsManyCardsBetterAsStampsPayFor()
    {
        using var shopper = Player.Rich();
        var cards = new[] { "goat", "dog", "cat" }.Select(static name => Barn.Entities["card_" + name]).ToList();
        foreach (var card in cards) Barn.AddCard(new BarnCardCollectData(2, card.Reward), Change);
        // Enough for two upgrades with one stamp over, while all three cards have the copies for
        // one. Two cards therefore reach level 1, one stamp remains, and the button goes off. The
        // sum works out because these cards cost the same at this level.
        BarnUpgradeCurrencyHandler.Instance.SetResource(cards[0].UpgradeValue.Value * 2 + 1, Change);
        Barn.ShowPopup();
        shopper.Step(1);
        var all = Window.Object.Find("all")!;
        shopper.Hand.Click(all);
        Assert.Equal((2, 1, false), (cards.Count(static card => card.Progression.CurrentLevel == 1), BarnUpgradeCurrencyHandler.Instance.Balance, all.Active));
        // The second click of a double click is not meant for the card below the button, which has gone.
        shopper.Hand.Click(Hand.MiddleOf(all) + new Vector2(100, 0));
        Assert.False(ScreensManager.Instance.IsPopupShowed<CardPopup>());
    }

    /// <summary>A present brings stamps for a second upgrade, which fly for a second until they count.</summary>
    [Theory]
    [InlineData(0, 25)]
    [InlineData(2, 50)]
    public void OnePressTakesTheStampsThatTheButtonNames(double wait, int price)
    {
        // With 30 stamps one upgrade at 25 can be paid, although two cards have the copies. The
        // present adds 40. Pressed at once, the button still names 25 and takes 25, which leaves
        // 45; after two seconds it names 50 and takes 50, which leaves 20.
        using var shopper = Player.Rich();
        foreach (var name in new[] { "goat", "dog" }) Barn.AddCard(new BarnCardCollectData(2, Barn.Entities["card_" + name].Reward), Change);
        BarnUpgradeCurrencyHandler.Instance.SetResource(30, Change);
        // Brings the pack's progression far enough for the present to be pressed below.
        Barn.UpgradablePack.SaveData.CurrentProgression.Value = 8;
        Barn.ShowPopup();
        shopper.Step(1);
        shopper.Press(Window.Object.Find("present")!, wait);
        var all = Window.Object.Find("all")!;
        // The space before the price matters, as it keeps a longer number with the same last
        // digits from passing.
        Assert.EndsWith($" {price}", all.GetBelow<TextUniversal>()[0].Text, StringComparison.Ordinal);
        shopper.Press(all);
        Assert.Equal(30 + 40 - price, BarnUpgradeCurrencyHandler.Instance.Balance);
    }

    [Fact]
    public void TheCopiesThatARecipeTakesAreNotUsedUpByAnotherPress()
    {
        using var shopper = Player.Rich();
        Barn.AddCard(new BarnCardCollectData(18, Barn.Entities["card_milk_can"].Reward), Change);
        // The count is set in the save itself, so the player owns the recipe without going through
        // AddBlueprint.
        Barn.Blueprints["waffle_recipe"].Save.Count.Value = 1;
        BarnUpgradeCurrencyHandler.Instance.SetResource(200, Change);
        Barn.ShowPopup();
        shopper.Step(1);
        var all = Window.Object.Find("all")!;
        shopper.Press(all, 1);
        Assert.False(all.ActiveInHierarchy);
        // One upgrade has taken 2 of the 18 copies and 25 of the 200 stamps. The button has then
        // gone although 16 copies and 175 stamps are left, so what the recipe takes is not up for
        // another press.
        Assert.Equal((16, 175), (Barn.Entities["card_milk_can"].SaveData.CollectedExpValue.Value, BarnUpgradeCurrencyHandler.Instance.Balance));
    }

    /// <summary>Plain cards lie below the others.</summary>
    [Fact]
    public void TheGridShowsWhatOnePressMadeBetter()
    {
        using var shopper = Player.Rich();
        // Each card gets one copy and the cat a second one, and the stamps suffice for the cat
        // alone. The press can therefore improve only this card, which lies far down in the grid.
        foreach (var card in Barn.Entities.Values) Barn.AddCard(new BarnCardCollectData(1, card.Reward), Change);
        var last = Barn.Entities["card_cat"];
        Barn.AddCard(new BarnCardCollectData(1, last.Reward), Change);
        BarnUpgradeCurrencyHandler.Instance.SetResource(last.UpgradeValue.Value, Change);
        Barn.ShowPopup();
        shopper.Step(1);
        shopper.Press(Window.Object.Find("all")!);
        shopper.Step(1);
        var scroll = Window.CardsContainer.Scroll;
        var view = Window.CardsContainer.CardViews.OfType<BarnCardView>().First(view => view.Entity == last);
        // The position of the card is turned into the coordinates of the visible part of the grid,
        // so that Contains below tells whether the player can see it without scrolling.
        var place = scroll.ViewRect.PointToLocal(view.Transform.Position);
        Assert.Equal((1, true), (last.Progression.CurrentLevel, scroll.ViewRect.Area.Contains(new Vector2(place.X, place.Y))));
    }

    /// <summary>The recipe takes three milk cans, and the next level two.</summary>
    [Theory]
    [InlineData(1, false, false)]
    [InlineData(4, false, true)]
    [InlineData(5, true, false)]
    public void WhoeverCannotUpgradeAllReadsWhy(int copies, bool canUpgrade, bool isKept)
    {
        // One copy is too few for the level, so there is nothing to explain. Of four copies the
        // level would leave two, which is less than the recipe's three, so the button is off and
        // the reason is shown. Of five it leaves exactly three, and the upgrade is allowed.
        using var shopper = Player.Rich();
        BarnUpgradeCurrencyHandler.Instance.SetResource(1000, Change);
        Barn.AddCard(new BarnCardCollectData(copies, Barn.Entities["card_milk_can"].Reward), Change);
        Barn.Blueprints["waffle_recipe"].Reward.CollectValue(1, Change);
        Barn.ShowPopup();
        shopper.Step(1);
        Assert.Equal((canUpgrade, isKept), (Window.Object.Find("all")!.Active, Window.Object.Find("kept")!.Active));
        // Whoever makes a card better by hand reads which recipe will lack its copies.
        Barn.Entities["card_milk_can"].ShowCardPopup();
        shopper.Step(1);
        // The card's own window warns in the same case only: with four copies the upgrade would
        // take what the recipe needs, with five it would not, and with one there is no upgrade
        // yet.
        Assert.Equal(isKept, Player.Popup<CardPopup>().Object.Find("needed")!.Active);
    }

    /// <summary>Nobody is sold stamps for a card that also lacks copies.</summary>
    [Theory]
    [InlineData(2, true)]
    [InlineData(1, false)]
    public void StampsAreForSaleWhereOnlyTheyAreMissing(int copies, bool isForSale)
    {
        using var shopper = Player.Rich();
        var goat = Barn.Entities["card_goat"];
        Barn.AddCard(new BarnCardCollectData(copies, goat.Reward), Change);
        // Stamps are set to zero so that they are missing in both cases, and only the number of
        // copies tells the cases apart.
        BarnUpgradeCurrencyHandler.Instance.SetResource(0, Change);
        goat.ShowCardPopup();
        shopper.Step(1);
        shopper.Press(Player.Popup<CardPopup>().Object.Find("upgrade")!);
        // Two copies fill the progress, and the press offers stamps. One copy leaves the progress
        // below 1, and the same press opens no offer.
        Assert.Equal((!isForSale, isForSale), (goat.ProgressToNext.Value < 1, ScreensManager.Instance.IsPopupShowed<SpendBuyPopup>()));
    }

    [Fact]
    public void TheShopSellsStampsUntilAllCardsAreAtTheirBest()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        var goat = Barn.Entities["card_goat"];
        // One card below its best is enough to keep the stamps in the shop, which is why the goat
        // is left out until the first check is done.
        foreach (var card in Barn.Entities.Values.Where(card => card != goat)) Perfect(card);
        Assert.True(IsForSale());
        Perfect(goat);
        Assert.False(IsForSale());

        bool IsForSale()
        {
            // The shop is closed and opened again for each look, so the answer comes from a list
            // that was filled after the last change.
            ScreensManager.Instance.CloseAllPopups();
            shopper.Step(1);
            LocalGameManager.Instance.ShowShop();
            shopper.Step(1);
            shopper.Press(Player.Popup<ShopScreen>().Object.Find("coinsTab")!);
            return Player.Popup<ShopScreen>().Object.GetBelow<ShopUiElement>().Exists(static thing => thing.Id == "some_barn_stamps");
        }
    }

    [Fact]
    public void TheBarnSellsPacksWhileTheyBringAnything()
    {
        using var shopper = Player.Rich();
        // Takes away the other things a pack could be good for: the first gift is marked as gone
        // and the pack's own progression is full. What remains are the cards and one recipe that
        // is skipped on purpose.
        Barn.FirstGift.IsLeft.Value = false;
        Barn.UpgradablePack.SaveData.CurrentProgression.Value = Barn.UpgradablePack.Progression.Settings.MaxValue;
        foreach (var recipe in Barn.Blueprints.Values.Skip(1)) Barn.AddBlueprint(new BlueprintCollectData(1, recipe.Reward), Change);
        Assert.True(IsForSale());
        foreach (var card in Barn.Entities.Values) Perfect(card);
        // All cards are at their best here, and the single missing recipe alone keeps the packs
        // for sale. Only when it is added does the offer go.
        Assert.True(IsForSale());
        Barn.AddBlueprint(new BlueprintCollectData(1, Barn.Blueprints.Values.First().Reward), Change);
        Assert.False(IsForSale());

        bool IsForSale()
        {
            ScreensManager.Instance.CloseAllPopups();
            shopper.Step(1);
            Barn.ShowPopup();
            return Window.GetPackView(Barn.PackOffers[0]) is not null;
        }
    }

    /// <summary>The price of the next packs lies where one presses to go on.</summary>
    [Theory, InlineData(0.7), InlineData(1.5)]
    public void WhoeverKeepsPressingThroughPacksPaysForNoOthers(double pause)
    {
        using var shopper = Player.Rich();
        Barn.FirstGift.IsLeft.Value = false;
        PremiumMoneyHandler.Instance.SetResource(100, Change);
        Barn.ShowPopup();
        shopper.Step(3);
        var buy = Window.GetPackView(Barn.PackOffers[0])!.Object.Find("buy")!;
        shopper.Pay(buy);
        // The place is kept as a point and not as the button, so the presses below hit whatever
        // lies there at the time, be it the chest or the price.
        var (left, place) = (PremiumMoneyHandler.Instance.Balance, Hand.MiddleOf(buy));
        // Less than 100 shows that the first purchase went through, and at least 1 that something
        // is left which the later presses could have spent.
        Assert.InRange(left, 1, 99);
        for (var i = 0; i < 60; i++) shopper.Press(place, pause);
        Assert.Equal((left, false), (PremiumMoneyHandler.Instance.Balance, Packs.IsActive));
        // A pause of three seconds ends the row of presses. The purchase after it must work again,
        // which also shows that the money would have sufficed all along.
        shopper.Step(3);
        shopper.Pay(buy);
        Assert.True(PremiumMoneyHandler.Instance.Balance < left);
    }

    /// <summary>One press that closes a window is no row of presses.</summary>
    [Fact]
    public void WhoeverClosesAWindowOverAPriceMayPayItAtOnce()
    {
        using var shopper = Player.Rich();
        Barn.FirstGift.IsLeft.Value = false;
        PremiumMoneyHandler.Instance.SetResource(100, Change);
        Barn.ShowPopup();
        shopper.Step(3);
        var buy = Window.GetPackView(Barn.PackOffers[0])!.Object.Find("buy")!;
        var above = ScreensManager.Instance.ShowPopup<TransferFailedPopup>()!;
        shopper.Step(3);
        // The pointer already lies over the price when the window above it closes, as it would
        // after a press on that window.
        shopper.Hand.MoveTo(Hand.MiddleOf(buy));
        ScreensManager.Instance.HidePopup(above);
        // The same 0.7 seconds as the shorter pause between the many presses above, but here it
        // must not hold the payment back.
        shopper.Step(0.7);
        shopper.Pay(buy);
        Assert.InRange(PremiumMoneyHandler.Instance.Balance, 0, 99);
    }

    /// <summary>The second press would only be told that copies are missing now.</summary>
    [Fact]
    public void ADoublePressOnUpgradeOnlyUpgrades()
    {
        using var shopper = Player.Rich();
        var goat = Barn.Entities["card_goat"];
        Barn.AddCard(new BarnCardCollectData(2, goat.Reward), Change);
        BarnUpgradeCurrencyHandler.Instance.SetResource(1000, Change);
        goat.ShowCardPopup();
        shopper.Step(1);
        var (button, level, refusals) = (Player.Popup<CardPopup>().Object.Find("upgrade")!, goat.Progression.CurrentLevel, 0);
        // Counts the times the button turns a press down, as a refusal would leave the level
        // unchanged and go unnoticed otherwise.
        button.Get<MultiStateUiController>()!.OnFailedEvent += () => refusals++;
        // Click is used without a step in between, so both clicks fall together. The first one
        // spends the two copies; the second must neither upgrade nor be refused.
        for (var i = 0; i < 2; i++) shopper.Hand.Click(button);
        Assert.Equal((level + 1, 0), (goat.Progression.CurrentLevel, refusals));
    }

    [Fact]
    public void StampsStayForSaleUntilThereAreEnough()
    {
        using var shopper = Player.Rich();
        var pie = Barn.Entities["card_apple_pie"];
        Barn.AddCard(new BarnCardCollectData(2, pie.Reward), Change);
        // The player lacks one stamp more than the smaller pack holds.
        BarnUpgradeCurrencyHandler.Instance.SetResource(pie.UpgradeValue.Value - 61, Change);
        PremiumMoneyHandler.Instance.SetResource(100, Change);
        pie.ShowCardPopup();
        shopper.Step(1);
        shopper.Press(Player.Popup<CardPopup>().Object.Find("upgrade")!);
        // With 61 stamps missing, the first purchase brings 60 and leaves one missing, so the
        // offer stays. The second covers it, and the offer closes by itself.
        foreach (var isLeft in new[] { true, false })
        {
            shopper.Step(1);
            shopper.Pay(Player.Popup<SpendBuyPopup>().Object.GetBelow<MultiStateUiController>()[0].Object);
            Assert.Equal(isLeft, ScreensManager.Instance.IsPopupShowed<SpendBuyPopup>());
        }
    }

    /// <summary>The window knows it, too, when the card comes while it is open.</summary>
    [Fact]
    public void OnlyACardThatWasFoundCanBeMadeBetter()
    {
        using var shopper = Player.Rich();
        var pie = Barn.Entities["card_apple_pie"];
        pie.ShowCardPopup();
        // The card is added at the end of the first round with its window still open, so the
        // second round checks that this same window changes from the unknown card to one with a
        // level and an upgrade button.
        foreach (var isFound in new[] { false, true })
        {
            shopper.Step(1);
            var window = Player.Popup<CardPopup>().Object;
            Assert.Equal((isFound, isFound, !isFound), (window.Find("level")!.ActiveInHierarchy, window.Find("upgrade")!.ActiveInHierarchy, window.Find("unknown")!.ActiveInHierarchy));
            Barn.AddCard(new BarnCardCollectData(1, pie.Reward), Change);
        }
    }

    [Fact]
    public void WhoeverLeavesTheBarnHasSeenWhatWasNew()
    {
        using var shopper = Player.Rich();
        Barn.AddCard(new BarnCardCollectData(2, Barn.Entities["card_goat"].Reward), Change);
        // The first visit shows the mark and leaving clears it, so the second visit finds the same
        // card without one. The notification has to be off after both.
        foreach (var isNew in new[] { true, false })
        {
            Barn.ShowPopup();
            shopper.Step(1);
            Assert.Equal(isNew, Window.CardsContainer.OwnedCardView!.Object.Find("fresh")!.ActiveInHierarchy);
            Window.ClosePopup();
            shopper.Step(1);
            Assert.False(Barn.News.IsDisableableNotification.Value);
        }
    }

    /// <summary>Further copies are no finds.</summary>
    [Fact]
    public void OnTheDoorsHangTheCardThatWasFoundLastAndTheLargestBonuses()
    {
        using var shopper = Player.Rich();
        // The goat comes first and again at the end. The second goat is only a copy, so the dog
        // remains the last find.
        foreach (var name in new[] { "goat", "watering_can", "dog", "goat" }) Barn.AddCard(new BarnCardCollectData(1, Barn.Entities["card_" + name].Reward), Change);
        Barn.ShowPopup();
        shopper.Step(1);
        // The places for bonuses may be switched off or unfilled, so inactive views are included
        // and those without an entity are dropped.
        var bonuses = Window.Object.Find("largest")!.GetBelow<LevelProfitView>(includeInactive: true).Where(static view => view.Entity is not null);
        Assert.Equal(
            ("card_dog", "OfflineIncome, Income"),
            (Window.Object.Find("latest")!.Get<BarnCardView>()!.Entity.Reward.Id, string.Join(", ", bonuses.Select(static view => view.Entity.Config.Name))));
    }

    [Fact]
    public void TheDoorHasRoomForTwoThingsThatACardAddsAndItsWindowForAll()
    {
        using var shopper = Player.Rich();
        var card = Barn.Entities["card_weathercock"];
        Barn.AddCard(new BarnCardCollectData(1, card.Reward), Change);
        Barn.ShowPopup();
        card.ShowCardPopup();
        shopper.Step(1);
        // Sequences are compared, so the order counts too: the door shows the first two profits of
        // the card and the window shows all of them in the order of the card.
        Assert.Equal(card.Profits.Take(2), Added(Window.Object.Find("latest")!));
        Assert.Equal(card.Profits, Added(Player.Popup<CardPopup>().Object));

        static IEnumerable<BarnCardProfit> Added(SceneObject place) => place.GetBelow<BarnProfitView>(includeInactive: true).Select(static view => view.Entity);
    }

    /// <summary>
    /// Goes through the reward of the pack, as the game does, and not through AddCard. The packs
    /// window appears only with the next step.
    /// </summary>
    private static void Give(string pack, int count) => Content.Load<CardPackReward>("Barn/Packs/" + pack)!.CollectValue(count, Change);

    /// <summary>
    /// Forces level after level until the maximum, so callers need to provide neither copies nor
    /// stamps. A card that is already there stays as it is.
    /// </summary>
    private static void Perfect(BarnCardEntity card)
    {
        while (!card.Progression.IsMax) card.UpgradeCardForce();
    }

    /// <summary>
    /// These are the copies still at hand: an upgrade takes its share away, so this is not the
    /// number ever found.
    /// </summary>
    private static float Copies(string card) => Barn.Entities["card_" + card].SaveData.CollectedExpValue.Value;

    /// <summary>Takes out card after card, until the barn is there again.</summary>
    private static void OpenPacks(Player player, Hand hand, bool isOne = false)
    {
        var isOver = false;
        // With isOne the loop ends as soon as the window starts to hide. Otherwise the flag stays
        // false, and the loop goes on while Packs is active, also for a window that follows.
        Packs.OnStartHide += () => isOver = isOne;
        for (var i = 0; i < 20 && Packs.IsActive && !isOver; i++)
        {
            var chest = Packs.Chest!.Object;
            // The button for taking everything is preferred once it is visible; until then each
            // click brings out the next card.
            hand.Click(chest.Find(chest.Find("take")!.ActiveInHierarchy ? "take" : "on")!);
            player.Step(1.5);
        }
        // Lets the closing end and gives a pack that was waiting the time to show its own window.
        player.Step(1);
    }
}
