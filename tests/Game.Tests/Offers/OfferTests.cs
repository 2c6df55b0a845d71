/*
 * Checks the life of offers: when one becomes available, how long it holds, how lists choose among
 * them, how views and windows show them, and what buying, resting and restarts do to them. Most
 * tests bring about the conditions by hand, through levels won, gems set, saved flags or the debug
 * clock, then step the game so that CanShow is worked out again, and read CanShow, the purse or
 * the open windows. Offers come either from the game's content through Offer or are built on the
 * spot with Repeatable and List. A game has to run before either is used, as they rely on its
 * static services.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Offers;

/// <summary>
/// The collection keeps these tests from running side by side, as they share the static managers
/// and the loaded content.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class OfferTests
{
    /// <summary>
    /// The popup is looked up anew at each use, so it fits whichever game is running.
    /// </summary>
    private static OfferPopup Window => Player.Popup<OfferPopup>();

    /// <summary>An offer waits behind a button, however well the player could pay it.</summary>
    [Fact]
    public void AnOfferNeverComesByItselfAndIsGoneWhenItIsTaken()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        // The one showing that is saved for this offer is granted on purpose. If the window still
        // stays closed, it is not because the showing was used up.
        OffersManager.Instance.SaveData.LimitedOffers["parcel"].CanOnceShow = true;
        // With this one taken, a single view is left behind the button, which the Single below
        // relies on.
        Offer("Picnic").SaveData.IsTaken = true;
        PremiumMoneyHandler.Instance.SetResource(150, ResourceChangeInfo.EmptyCollect);
        Player.WinAllBefore("valley1");
        // Winning levels this way does not suffice: the conditions that ask for levels are looked
        // at again on this call.
        LevelsManager.Instance.InvokeRefreshCondition();
        shopper.Step(5);
        Assert.Equal((true, false), (Offer("Parcel").CanShow.Value, Window.IsActive));

        var folded = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.GetBelow<FoldedButtons>().Single();
        // The offers lie in a folded group, so it has to be opened before the view can be pressed.
        shopper.Press(folded.Opener.Object);
        shopper.Press(folded.Object.Find("offers")!.GetBelow<OfferView>().Single().Object);
        Assert.Equal("Winter parcel", Window.Object.Find("title")!.Get<Text>()!.Value);
        shopper.Pay(Window.Object.Find("buy")!);
        // 150 gems less the price of 130 leave 20. The other three numbers are the rewards of the
        // parcel: keys, tickets and chests.
        Assert.Equal((20, 3, 5, 2), (PremiumMoneyHandler.Instance.Balance, KeysCurrencyHandler.Instance.Balance, AdSkipHandler.Instance.Balance, ChestsHandler.Instance.Count.Value));
        Assert.False(Offer("Parcel").CanShow.Value);
        Assert.True(ScreensManager.Instance.IsPopupShowed<ChestTovraRewardPopup>());
    }

    [Fact]
    public void WhoComesBackIsLeftAloneWithOffers()
    {
        var disk = new MemoryDisk();
        using (var shopper = Player.Rich(disk))
        {
            // Something has to earn during the absence, so that the window for offline rewards
            // comes at the return.
            shopper.Buy("milk");
            PremiumMoneyHandler.Instance.SetResource(200, ResourceChangeInfo.EmptyCollect);
            Player.WinAllBefore("valley1");
            LevelsManager.Instance.InvokeRefreshCondition();
            shopper.Step(2);
            shopper.Host.Host.Application.Quit();
        }
        using var next = new StartedGame(disk: disk.Restart(), later: TimeSpan.FromHours(3));
        next.Host.Step(10);
        // The greeting has to be closed first. Otherwise the offer's window could be missing just
        // because another one is in front of it.
        ScreensManager.Instance.GetScreen<OfflineRewardPopup>()!.CloseInteract();
        next.Host.Step(20);
        // The offer is to be had and could be paid, so its closed window shows restraint and not a
        // condition that fails.
        Assert.Equal((true, false), (Offer("Parcel").CanShow.Value, Window.IsActive));
    }

    /// <summary>The offer's time holds whatever the player does with the clock or other rules say meanwhile.</summary>
    [Fact]
    public void ALimitedOfferHoldsForItsTimeAndNeverAgain()
    {
        using var game = new StartedGame();
        var seen = new List<bool>();
        // The hours add up on the clock. At 47 the offer holds; without its levels it is away, and
        // back with them. Then 47 - 30 = 17 leaves it there, and 17 + 32 = 49 ends it, so the
        // limit lies between 47 and 49 hours. Setting the clock back by 100 must not bring it
        // again.
        foreach (var (place, hours) in new[]
        {
            ("meadow1", 0), ("valley1", 0), ("valley1", 47), ("meadow1", 0), ("valley1", 0), ("valley1", -30), ("valley1", 32), ("valley1", -100),
        })
        {
            Player.WinAllBefore(place);
            LevelsManager.Instance.InvokeRefreshCondition();
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(hours));
            game.Host.Step(15);
            seen.Add(Offer("Parcel").CanShow.Value);
        }
        Assert.Equal([false, true, true, false, true, true, false, false], seen);
    }

    /// <summary>An offer comes to whoever has saved up for it, and does not go because they buy something else.</summary>
    [Fact]
    public void AnOfferWhoseTimeRunsStaysWhenGemsAreSpent()
    {
        using var game = new StartedGame();
        Player.WinAllBefore("meadow2");
        LevelsManager.Instance.InvokeRefreshCondition();
        var seen = new List<bool>();
        // 80 gems are too few for the offer to begin and 120 are enough. Once begun, it stays with
        // 80 after 29 hours, and has ended after 29 + 2 = 31 although the gems are there again.
        foreach (var (gems, hours) in new[] { (80, 0), (120, 0), (80, 29), (120, 2) })
        {
            PremiumMoneyHandler.Instance.SetResource(gems, ResourceChangeInfo.EmptyCollect);
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(hours));
            game.Host.Step(15);
            seen.Add(Offer("Picnic").CanShow.Value);
        }
        Assert.Equal([false, true, true, false], seen);
    }

    [Fact]
    public void AListOffersWhatWasNotSeenForTheLongestTimeAndThenRests()
    {
        using var game = new StartedGame();
        var offers = new[] { ("a", 10), ("b", 0), ("c", 9) }.Select(static entry =>
        {
            var offer = new OfferConfig().With("id", entry.Item1);
            // The numbers are days counted from 20 days ago: a was seen 10 days ago and c 11 days
            // ago. b has 0 and keeps no date, as one that was never shown.
            if (entry.Item2 > 0) offer.OfferEntity.SaveData.LastShowDate = CommonDateManager.Instance.Now.AddDays(entry.Item2 - 20);
            return offer;
        }).ToList();
        // Taking the smallest date gives the one never seen, then the 11 days, then the 10. The
        // other two kinds ignore the dates and take the first or the last of the list each time.
        Assert.Equal("b c a", Pick(ContainerExtractType.ExtractMin));
        Assert.Equal("a a a", Pick(ContainerExtractType.OrderIn));
        Assert.Equal("c c c", Pick(ContainerExtractType.OrderOut));

        // Each kind gets a list with its own id. The list rests for an hour after handing out an
        // offer, so the second question at once must fail, and an hour is added before the next
        // round.
        string Pick(ContainerExtractType type)
        {
            var list = new OffersListContainer().With("id", type.ToString()).With("offers", offers).With("extractType", type).With("commonCooldown", new TimeInfo(0, 1, 0, 0));
            var picked = new List<string>();
            for (var i = 0; i < 3; i++)
            {
                Assert.True(list.Container.TryGetAvailableOffer(out var offer));
                Assert.False(list.Container.TryGetAvailableOffer(out _));
                picked.Add(offer.Config.Id);
                CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(1));
            }
            return string.Join(' ', picked);
        }
    }

    [Theory]
    [InlineData(-15)]
    [InlineData(-240)]
    public void AClockThatWasSetBackMakesNobodyWaitLongerForTheNextBargain(int hours)
    {
        using var game = new StartedGame();
        // The same 20 hours are used for the list and for the offer in it, so both have to deal
        // with the clock.
        var rest = new TimeInfo(0, 20, 0, 0);
        var list = List("list", Repeatable("a", new ShowCooldownConfigExt().With("cooldown", rest))).With("commonCooldown", rest);
        Assert.True(list.Container.TryGetAvailableOffer(out _));
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(hours));
        // Counted from the saved moment, the wait would be 20 + 15 = 35 hours, or 260 in the other
        // row. It must not be more than the full rest of 20, and after these 20 hours the offer is
        // there again.
        Assert.Equal(TimeSpan.FromHours(20), list.Container.TimeToNext);
        Assert.False(list.Container.TryGetAvailableOffer(out _));
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(20));
        Assert.True(list.Container.TryGetAvailableOffer(out _));
    }

    /// <summary>
    /// One offer has a condition more where its window would open by itself, the other rests for an hour after each showing.
    /// </summary>
    [Fact]
    public void AnOfferThatMayNotComeNowLeavesItsTurnToTheNext()
    {
        using var game = new StartedGame();
        // The additional condition counts only for questions with this tag. Adverts are not
        // switched off here, so it fails there, while a question without the tag still gets the
        // offer.
        var picky = Repeatable("picky", new AdditionalConditionsConfigExt().With("tag", ConditionTag.PopupSequential).With("conditions", new List<CommonConditionBase> { new AdsDisabledCondition() }));
        var list = List("list", picky, Repeatable("tired", new ShowCooldownConfigExt().With("cooldown", new TimeInfo(0, 1, 0, 0))));
        var seen = new List<string>();
        // picky comes first in the list but may not answer the tagged question, so tired does.
        // Asked again, tired is resting and nobody is left. Without a tag picky may come, and an
        // hour later tired has rested enough.
        foreach (var (tag, hours) in new[] { (ConditionTag.PopupSequential, 0), (ConditionTag.PopupSequential, 0), ("", 0), (ConditionTag.PopupSequential, 1) })
        {
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(hours));
            game.Host.Step(15);
            seen.Add(list.Container.TryGetAvailableOffer(out var offer, tag) ? offer.Config.Id : "none");
        }
        Assert.Equal(["tired", "none", "picky", "tired"], seen);
    }

    /// <summary>Its window may have to wait until the player has closed another one.</summary>
    [Fact]
    public void AnOfferRestsOnlyOnceItWasSeen()
    {
        using var game = new StartedGame();
        var list = List("list", Repeatable("tired", new ShowCooldownConfigExt().With("cooldown", new TimeInfo(0, 1, 0, 0))));
        // Asked with isUnasked, the list hands the offer out without starting its rest, as the
        // window may still have to wait. MarkShowed starts it, and CanShow then turns false.
        Assert.True(list.Container.TryGetAvailableOffer(out var offer, isUnasked: true));
        // The pause gives the availability time to be worked out again, so a rest that began too
        // early would be noticed.
        game.Host.Step(15);
        Assert.True(offer.CanShow.Value);
        offer.MarkShowed();
        game.Host.Step(15);
        Assert.False(offer.CanShow.Value);
    }

    [Fact]
    public void AfterTheGreetingOfAnOfferTheOthersWait()
    {
        var disk = new MemoryDisk();
        using (var shopper = Player.Rich(disk))
        {
            shopper.Buy("milk", 3);
            // No absence lies behind this run and no lists are given, so there is nothing to greet
            // with.
            Assert.Null(new AfterOfflineOffersSequential().ProcessRoutine());
            shopper.Host.Host.Application.Quit();
        }
        // The three hours make this start a return, which the greeting depends on.
        using var game = new StartedGame(disk: disk.Restart(), later: TimeSpan.FromHours(3));
        game.Host.Step(10);
        // Two separate lists are needed: the first supplies the greeting, and the second shows
        // that the pause reaches offers that had no part in it.
        OffersListContainer[] lists = [List("first", Repeatable("a")), List("second", Repeatable("b"))];
        var greeting = new AfterOfflineOffersSequential().With("offers", lists.ToList()).With("timePenalty", new TimeInfo(0, 1, 0, 0));
        // The routine is not run here. The call alone already picks the offer and makes the others
        // wait for the hour of timePenalty.
        Assert.NotNull(greeting.ProcessRoutine());
        Assert.False(lists[1].Container.TryGetAvailableOffer(out _));
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(1));
        Assert.True(lists[1].Container.TryGetAvailableOffer(out _));
    }

    [Fact]
    public void TodaysBargainHasASecondOneThatTakesItsPlaceOnceItIsBought()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        PremiumMoneyHandler.Instance.SetResource(500, ResourceChangeInfo.EmptyCollect);
        LocalGameManager.Instance.ShowShop();
        var shop = ScreensManager.Instance.GetScreen<ShopScreen>()!;
        shopper.Step(1);
        shopper.Press(shop.Object.Find("offersTab")!);
        shopper.Step(2);
        var views = shop.Object.Find("daily")!.GetBelow<OfferView>();
        // The first view stands for itself. The second names it as its main one, which makes it
        // the second bargain of the pair.
        Assert.Equal([null, views[0]], views.Select(static view => view.MainView));
        // Entities and object are kept before anything is bought, because the views in the place
        // change afterwards.
        var (main, other, second) = (views[0].OfferEntity, views[1].OfferEntity, views[1].Object);
        Assert.True(second.Active && second.Find("new")!.Active);
        // Opening the window counts as having looked at the offer, so the mark for new things has
        // to be gone after it is closed.
        shopper.Press(second.Find("more")!);
        Assert.True(Window.IsActive);
        Window.ClosePopup();
        Assert.False(second.Find("new")!.Active);

        views[0].Take(ResourceChangeInfo.EmptyCollect, default);
        Assert.False(main.CanShow.Value);
        // One view is left. It shows the offer that was second, and it no longer has a main one,
        // so it has truly moved up and not merely stayed.
        Assert.Equal((other, null), shop.Object.Find("daily")!.GetBelow<OfferView>().Select(static view => (view.OfferEntity, view.MainView)).Single());

        // Whoever waits in the shop until the countdown ends sees the next bargain come.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(20));
        shopper.Step(2);
        Assert.Equal(Offer("DailyTickets"), shop.Object.Find("daily")!.GetBelow<OfferView>()[0].OfferEntity);
    }

    [Fact]
    public void ItsWindowHasTheSecondOneBelowItAndStaysWhenThatIsBought()
    {
        using var shopper = Player.Rich();
        // The second bargain costs 20 of these 60 gems, which gives the 40 below.
        PremiumMoneyHandler.Instance.SetResource(60, ResourceChangeInfo.EmptyCollect);
        Offer("DailyChest").ShowPopup();
        shopper.Step(1);
        var second = Window.Object.Find("second")!.GetBelow<OfferView>().Single();
        shopper.Pay(second.Object.Find("buy")!);
        shopper.Step(2);
        // Buying the second one hides its view but leaves the window open, since the offer that
        // the window was opened for has not been taken.
        Assert.Equal((40, true, false), (PremiumMoneyHandler.Instance.Balance, Window.IsActive, second.Object.Active));
        Window.ClosePopup();
        // An offer that has no second one must find the place empty, with nothing left over from
        // the window before.
        Offer("BesideChest").ShowPopup();
        Assert.Empty(Window.Object.Find("second")!.Children);
    }

    [Fact]
    public void AViewIsFittedToItsPlaceAndLeavesNothingBehindInThePool()
    {
        using var shopper = Player.Rich();
        Player.WinAllBefore("valley1");
        LevelsManager.Instance.InvokeRefreshCondition();
        var popup = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        // The neighbour is put below root before any view, so it would come first if the view were
        // not moved.
        SceneObject root = new("root", popup.Object), neighbour = new("neighbour", root), clock = Copy("Widgets/Label", popup.Object);
        root.Add<Rectangle>();
        var text = clock.Get<TextUniversal>()!;
        // The first list of extensions decides which offer is spawned, in which look and where.
        // The second one adjusts the view once it is there: size, timer and order among its
        // siblings.
        var place = new SceneObject("place", popup.Object).Add<OfferViewContainer>()
            .With("exts1", new List<ContainerExt> { new SpecificSpawnExt().With("viewTag", "Section").With("spawnRoot", root).With("offerConfig", Offer("Parcel").Config) })
            .With("exts2", new List<ContainerExt>
            {
                new ExpandParentCorrectSpawnedExt(), new BannerCorrectSpawnedExt(), new SetupLimiterTimerPopupExt().With("text", text),
                new ChangeSiblingCorrectSpawnedExt().With("siblingType", ChangeSiblingCorrectSpawnedExt.SiblingType.First),
            });
        // The place is not handed to the popup with AddRoot, so its screen has to be set by hand
        // before it is created and shown.
        place.VisualRoot = popup;
        place.Create();
        place.Show();
        var view = place.CurrentOffer.Value!;
        // The view has taken index 0 and pushed the neighbour to 1.
        Assert.Equal((0, 1), (view.Object.SiblingIndex, neighbour.SiblingIndex));
        Assert.Equal((330, 0), (root.Rectangle!.SizeDelta.Y, view.Rectangle.SizeDelta.X));
        // The time is told by the label outside, so the view's own one is hidden and must come
        // back when the view is used elsewhere.
        Assert.Equal((false, true), (view.Object.Find("left")!.Active, text.Text.Length > 0));
        // Hiding gives the view back to the pool. The next request below gets the very same
        // object, so a changed setting that was not undone would show there.
        place.Hide();
        place.With("exts2", new List<ContainerExt>());

        OfferView again = Offer("Parcel").CreateViewPrefab(root, "Section")!;
        popup.ComponentCaller!.AddRoot(again.Object);
        Assert.Equal((view, true), (again, again.Object.Find("left")!.Active));

        // A view that is missing is told, and does not hold up whoever shows others.
        foreach (var look in Offer("Parcel").Config.ConfigExts.OfType<CustomViewConfigExt>()) look.With("viewPrefab", new ResourceAssetLink());
        // Null and a logged error are the answer to a look without a prefab, not an exception, so
        // a caller that shows several offers can go on.
        Assert.Null(Offer("Parcel").CreateViewPrefab(root, "Section"));
        Assert.Contains("No offer prefab. Parcel", shopper.Host.TakeErrors());
    }

    [Fact]
    public void AViewThatStandsInItsWindowHoldsAnotherLookAndOneOfTheRewards()
    {
        using var shopper = Player.Rich();
        var popup = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        SceneObject holder = new("holder", popup.Object), root = new("root", holder);
        root.Add<Rectangle>();
        // This stands outside the view and is filled by one of its extensions with a single reward
        // of the offer.
        var reward = Copy("Shop/OfferViews/Along", holder).Get<RewardView>()!;
        // The view gets its offer from overrideConfig. Its first extension spawns a second view of
        // the same offer, in the look for the popup, into root.
        var view = Copy("Shop/OfferViews/Button", holder).Get<OfferView>()!.With("overrideConfig", Offer("Parcel").Config).With("exts2", new List<OfferViewExt>
        {
            new CreateViewExt().With("spawnTag", "Popup").With("spawnRoot", root), new NoAdsOfferViewExt().With("bonusReward", reward).With("bonusRewardIndex", 9),
        });
        // The view already stands in the scene, so nothing is spawned for the place itself. The
        // check for availability is off because the parcel's levels have not been won in this
        // test.
        var place = holder.Add<OfferViewContainer>().With("shouldCheckAvailable", false).With("exts1", new List<ContainerExt> { new ExistedViewContainerExt().With("view", view) });
        popup.ComponentCaller!.AddRoot(holder);
        Assert.Equal((view, 5), (place.CurrentOffer.Value, reward.RewardEntity.Value));
        // The root takes over the size of the look that was spawned into it.
        Assert.Equal(new Vector2(860, 1040), root.Rectangle!.SizeDelta);
        Assert.Equal(view.OfferEntity, root.GetBelow<OfferView>().Single().OfferEntity);
        // Leaving the popup has to clear away the spawned view as well, or another one would be
        // added at each showing.
        popup.ComponentCaller!.RemoveRoot(holder);
        Assert.Empty(root.Children);
    }

    [Fact]
    public void APlaceCanHaveConditionsOfItsOwn()
    {
        using var shopper = Player.Rich();
        var popup = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        var place = new SceneObject("place", popup.Object).Add<OfferViewContainer>();
        place.With("exts1", new List<ContainerExt>
        {
            new SpawnFromListExt().With("viewTag", "Section").With("spawnRoot", place.Object).With("offersContainer", List("here", Offer("DailyCook").Config))
                .With("localConditions", new List<CommonConditionBase> { new AdsDisabledCondition() }),
        });
        popup.ComponentCaller!.AddRoot(place.Object);
        // The offer itself could be shown, but the place's own condition asks for adverts to be
        // off, so it stays empty.
        Assert.Null(place.CurrentOffer.Value);
        // The place follows its condition by itself: the offer is there right after the change,
        // without a step.
        AdvertisementManager.Instance.IsAdsDisabledList.SetValue("test", true);
        Assert.Equal(Offer("DailyCook"), place.CurrentOffer.Value!.OfferEntity);
    }

    [Theory]
    [InlineData(true, "DailyTickets")]
    [InlineData(false, null)]
    public void ThePlaceOfAnOfferThatWasTakenGetsTheNextOneOrStaysEmpty(bool respawns, string? next)
    {
        using var shopper = Player.Rich();
        var popup = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        var place = new SceneObject("place", popup.Object).Add<OfferViewContainer>();
        place.With("exts1", new List<ContainerExt>
        {
            new SpawnFromListExt().With("viewTag", "Section").With("spawnRoot", place.Object).With("shouldRespawnAfterPurchase", respawns)
                .With("offersContainer", List("here", Offer("DailyCook").Config, Offer("DailyTickets").Config)),
        });
        popup.ComponentCaller!.AddRoot(place.Object);
        // This takes the offer without a purchase, so prices and gems play no part in what the
        // place does next.
        place.CurrentOffer.Value!.OfferEntity.MarkTaken();
        shopper.Step(2);
        // With respawning the place asks its list again and gets the second offer. Without it the
        // place stays empty, although that offer could still be had.
        Assert.Equal(next is null ? null : Offer(next), place.CurrentOffer.Value?.OfferEntity);
    }

    [Fact]
    public void ASecondOfferSaysHowLongTheFirstOneHolds()
    {
        using var shopper = Player.Rich();
        var popup = ScreensManager.Instance.ShowPopup<CommonSettingsPopup>()!;
        var (first, second) = (Offer("DailyCook"), Offer("DailyTickets"));
        first.MarkShowed();
        // The two offers are first seen five hours apart, so their own countdowns would differ by
        // that much.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(5));
        second.MarkShowed();
        var views = new[] { first, second }.Select(offer => offer.CreateViewPrefab(popup.Object, "Section")!).ToList();
        // The link is set before the views are added to the popup, so it is known when they show
        // their time. Both then count down the first offer's time, and one distinct text is left.
        views[1].MainView = views[0];
        foreach (var view in views) popup.ComponentCaller!.AddRoot(view.Object);
        Assert.Single(views.Select(static view => view.Object.Find("left")!.Find("time")!.Get<Text>()!.Value).Distinct());
    }

    [Fact]
    public void AnOfferThatWasBoughtIsNoLongerNew()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        PremiumMoneyHandler.Instance.SetResource(750, ResourceChangeInfo.EmptyCollect);
        var shop = OpenOffers(shopper);
        var treasure = shop.Object.GetBelow<OfferView>().Single(static view => view.OfferEntity == Offer("Treasure"));
        Assert.True(treasure.Object.Find("new")!.Active);
        // The offer is taken straight from the view, and the mark has to go at once, without a
        // step and without the window having been opened.
        treasure.Take(ResourceChangeInfo.EmptyCollect, default);
        Assert.False(treasure.Object.Find("new")!.Active);
    }

    /// <summary>A bargain that is taken is gone at once, and the next offer, with its own price, lies where it was.</summary>
    [Fact]
    public void ASecondPressBuysNothingElse()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        PremiumMoneyHandler.Instance.SetResource(500, ResourceChangeInfo.EmptyCollect);
        Player.WinAllBefore("valley1");
        LevelsManager.Instance.InvokeRefreshCondition();
        // These two are out of the way, so that the parcel is the offer whose fate is watched
        // below.
        foreach (var earlier in (string[])["Opening", "Picnic"]) Offer(earlier).MarkTaken();
        // With the chest marked as just seen, another bargain gets today's place: one that costs
        // 500 - 475 = 25 gems and gives 10 tickets.
        Offer("DailyChest").SaveData.LastShowDate = CommonDateManager.Instance.Now;
        var shop = OpenOffers(shopper);
        // The spot is worked out before the purchase, because the button is gone afterwards and
        // the later clicks have to land on whatever lies there.
        var button = Hand.MiddleOf(shop.Object.Find("daily")!.Find("buy")!);
        shopper.Press(button, 1);
        // These clicks hit the same spot while the bargain is leaving and the next offer is moving
        // in. The purse shows that one price was paid, and the parcel is still to be had.
        for (var i = 0; i < 3; i++) shopper.Hand.Click(button);
        shopper.Step(1);
        Assert.Equal((475, 10, true), (PremiumMoneyHandler.Instance.Balance, AdSkipHandler.Instance.Balance, Offer("Parcel").CanShow.Value));
        // The block that may catch the extra clicks has to be lifted again, or the shop would stay
        // dead.
        Assert.False(ScreensManager.Instance.IsUiBlocked);
    }

    [Fact]
    public void TheWindowOfAnOfferClosesWhenItsTimeIsOverButNotWhileThePlayerPays()
    {
        using var shopper = Player.Rich();
        Player.WinAllBefore("valley1");
        LevelsManager.Instance.InvokeRefreshCondition();
        Offer("Parcel").ShowPopup();
        shopper.Step(2);
        var payer = Window.Object.Find("buy")!.Get<MultiStateUiController>()!;
        // The button is put into its paying state by hand and stays there, as no answer comes
        // until the test gives one.
        payer.StartProcess();
        // 49 hours are more than the parcel holds, so from here on only the payment keeps the
        // window open.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(49));
        shopper.Step(3);
        Assert.True(Window.IsActive);
        // The payment ends without success, so it is the time that closes the window now and not a
        // purchase.
        payer.InvokeFullCallback(false, "");
        shopper.Step(3);
        Assert.False(Window.IsActive);
    }

    /// <summary>
    /// Where one reads what the bargain's chest can hold, it costs as much as the bargain, and is gone with it. Of the chest that
    /// is a surprise there is nothing to read.
    /// </summary>
    [Fact]
    public void AChestOnOfferCanBeBoughtWhereOneReadsAboutIt()
    {
        using var shopper = Player.Rich();
        Doors.OpenAll();
        PremiumMoneyHandler.Instance.SetResource(60, ResourceChangeInfo.EmptyCollect);
        var shop = OpenOffers(shopper);
        var present = shop.Object.GetBelow<OfferView>().Single(static view => view.OfferEntity == Offer("Opening"));
        // The chest in this present is a surprise, so its view offers nothing to read.
        Assert.False(present.Object.Find("info")!.Active);
        shopper.Press(shop.Object.Find("daily")!.Find("info")!);
        // The first button with several states in the chest's window is the one that buys. Its
        // current state is pressed, as the other states are not on show.
        shopper.Pay(Player.Popup<RandomRarityChestInfoPopup>().Object.GetBelow<MultiStateUiController>()[0].CurrentState!.Object);
        shopper.Step(2);
        // The chest costs 60 - 10 = 50 gems. It is counted once, and the bargain it belongs to is
        // no longer to be had.
        Assert.Equal((10, 1, false), (PremiumMoneyHandler.Instance.Balance, ChestsHandler.Instance.Count.Value, Offer("DailyChest").CanShow.Value));
        Assert.True(ScreensManager.Instance.IsPopupShowed<ChestTovraRewardPopup>());
    }

    /// <summary>The shop often opens while a gift is on the screen, which is a good moment to end the game.</summary>
    [Fact]
    public void APresentWhoseWindowDidNotComeInTimeComesAtTheNextStart()
    {
        var disk = new MemoryDisk();
        using (var shopper = Player.Rich(disk))
        {
            // The one showing saved for the present is granted here, and the settings window
            // opened next keeps it from being used.
            OffersManager.Instance.SaveData.FirstShowOnAvailableOffers["opening"].CanOnceShow = true;
            ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
            Doors.OpenAll();
            shopper.Step(2);
            Assert.Equal((true, false), (Offer("Opening").CanShow.Value, Window.IsActive));
            shopper.Host.Host.Application.Quit();
        }
        // The first start shows the window that did not get its turn, the second one must not show
        // it again. The disk is replaced within the call, so each run goes on from the save of the
        // one before.
        foreach (var comes in (bool[])[true, false])
        {
            using var next = new StartedGame(disk: disk = disk.Restart(), isBeginner: true);
            next.Host.Step(50);
            Assert.Equal(comes, Window.IsActive);
            next.Host.Host.Application.Quit();
        }
    }

    /// <summary>The player finds it before it is the turn of its window.</summary>
    [Fact]
    public void APresentThatWasLookedAtDoesNotOpenAgain()
    {
        using var shopper = Player.Rich();
        OffersManager.Instance.SaveData.FirstShowOnAvailableOffers["opening"].CanOnceShow = true;
        // This window blocks the present's own turn, so the turn is still waiting when the player
        // opens it by hand.
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        Doors.OpenAll();
        shopper.Step(2);
        // Looking at the offer uses up its showing. Once all windows are closed nothing is in the
        // way any more, and a turn that was still waiting would open it again.
        Offer("Opening").ShowPopup();
        shopper.Step(2);
        Assert.True(Window.IsActive);
        ScreensManager.Instance.CloseAllPopups();
        shopper.Step(3);
        Assert.False(Window.IsActive);
    }

    [Fact]
    public void ALimitedOfferIsShownUnaskedOnlyOnce()
    {
        using var game = new StartedGame();
        Player.WinAllBefore("valley1");
        LevelsManager.Instance.InvokeRefreshCondition();
        OffersManager.Instance.SaveData.LimitedOffers["parcel"].CanOnceShow = true;
        // The present stands first in the list but has no showing granted here, so the step has to
        // pass over it and come to the parcel.
        var step = new LimitedOnceSequential().With("limitedOffers", new List<OfferConfig> { Offer("Opening").Config, Offer("Parcel").Config });
        // Whoever cannot pay would see nothing.
        Assert.Null(step.ProcessRoutine());
        PremiumMoneyHandler.Instance.SetResource(500, ResourceChangeInfo.EmptyCollect);
        // The two calls run from left to right: the first hands out the showing and uses it up,
        // the second finds nothing more to do.
        Assert.Equal((true, false), (step.ProcessRoutine() is not null, step.ProcessRoutine() is not null));
    }

    /// <summary>The game may be closed while another window is open, and the offer's turn has not come.</summary>
    [Fact]
    public void ALimitedOfferCountsAsShownOnceItsWindowOpens()
    {
        using var shopper = Player.Rich();
        // This makes the offer open its window by itself as soon as it is available, which it does
        // not do in the other tests.
        Offer("Parcel").Config.GetExt<LimitedOfferConfigExt>()!.With("shouldShowWhenAvailable", true);
        // The record is the one the game goes on using, so its flag can be watched while the
        // window waits.
        var saved = OffersManager.Instance.SaveData.LimitedOffers["parcel"];
        saved.CanOnceShow = true;
        ScreensManager.Instance.ShowPopup<CommonSettingsPopup>();
        PremiumMoneyHandler.Instance.SetResource(500, ResourceChangeInfo.EmptyCollect);
        Player.WinAllBefore("valley1");
        LevelsManager.Instance.InvokeRefreshCondition();
        shopper.Step(3);
        // The offer is available and waits behind the settings. Its showing must not be used up
        // yet, or closing the game now would lose it.
        Assert.True(saved.CanOnceShow);
        ScreensManager.Instance.CloseAllPopups();
        shopper.Step(3);
        // With the other window gone, the offer's own one has opened, and this is what uses up the
        // showing.
        Assert.False(saved.CanOnceShow);
    }

    /// <summary>
    /// Opens the shop and goes to its offers. The steps between let the screen come in before the
    /// tab is pressed and the views settle before they are read.
    /// </summary>
    private static ShopScreen OpenOffers(Player shopper)
    {
        LocalGameManager.Instance.ShowShop();
        shopper.Step(1);
        var shop = ScreensManager.Instance.GetScreen<ShopScreen>()!;
        shopper.Press(shop.Object.Find("offersTab")!);
        shopper.Step(2);
        return shop;
    }

    /// <summary>
    /// Being repeatable, the offer can be handed out again and again, so what holds it back in a
    /// test is the extensions or the list, not an earlier showing.
    /// </summary>
    private static OfferConfig Repeatable(string id, params List<OfferConfigExt> exts) =>
        new OfferConfig().With("id", id).With("isRepeatable", true).With("configExts", exts);

    /// <summary>
    /// No way of choosing is set here, so a caller that cares about it adds one with With, as it
    /// does for a common rest.
    /// </summary>
    private static OffersListContainer List(string id, params List<OfferConfig> offers) => new OffersListContainer().With("id", id).With("offers", offers);

    /// <summary>
    /// The template is copied below the parent, so changes to the copy do not reach the loaded
    /// content.
    /// </summary>
    private static SceneObject Copy(string template, SceneObject parent) => Content.Load<SceneObject>(template)!.Instantiate(parent);

    /// <summary>
    /// Tests change the saved data of this entity and compare views with it, so they rely on
    /// getting the same entity for the same name within one game.
    /// </summary>
    private static OfferEntity Offer(string name) => Content.Load<OfferConfig>("Shop/Offers/" + name)!.OfferEntity;
}
