/*
 * Drives the shop of a running game by presses and reads the outcome back from balances, texts and
 * which objects are active. The state under test sits in singletons and loaded configs, so each
 * test starts a game of its own and disposes of it at the end. Most tests then go through
 * OpenShop, which leaves the coins tab open, no coins in the purse and exactly the gems asked for;
 * the expected sums are what remains of those gems after the prices. Presses and steps of game
 * time alternate on purpose: whether time passes between two presses is often the very thing that
 * is tested.
 */
using System.Text;
using System.Text.RegularExpressions;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Offers;

/// <summary>The shop as the player uses it: by pressing.</summary>
[Collection(RunningGame.Name)]
public sealed class ShopTests
{
    private static SceneObject MainScreen => ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object;

    /// <summary>
    /// Looked up anew at each use, so a test may close and reopen the shop, or resize the window,
    /// without holding on to an old object.
    /// </summary>
    private static SceneObject Shop => Player.Popup<ShopScreen>().Object;

    private static double Tickets => AdSkipHandler.Instance.Balance;

    /// <summary>
    /// Follows one purse through three purchases, a refused fourth and a restart from the same
    /// disk. Of 65 gems, 10 go for coins, 20 for tickets and 20 for the small chest, which leaves
    /// 15.
    /// </summary>
    [Fact]
    public void WhatGemsHaveBoughtIsThereAtOnceAndAfterTheNextStart()
    {
        var disk = new MemoryDisk();
        using (var shopper = Player.Rich(disk))
        {
            OpenShop(shopper, gems: 65);
            var coins = Player.Purse.Balance;
            shopper.Pay(Shop.Find("exchange")!.Find("buy")!);
            Assert.True(Player.Purse.Balance > coins);
            shopper.Pay(Find("five_skip_tickets"));
            shopper.Pay(Shop.Find("small")!.Find("buy")!);
            // Not enough for another one: nothing is taken and nothing given, but the player is told what is missing.
            shopper.Press(Find("five_skip_tickets"));
            // The tickets cost 20 and 15 gems are left, so the balances stand still and the bubble
            // ends with the missing 5.
            Assert.Equal((15, 5), (PremiumMoneyHandler.Instance.Balance, Tickets));
            Assert.EndsWith(" 5", ScreensManager.Instance.Object.GetBelow<UniversalInfoBubble>().Single().Object.Find("words")!.Get<Text>()!.Value);
            Assert.Equal(2, ProfitService.Instance.IncomeBooster.Value);
            shopper.Press(Shop.Find("close")!);
            // What the first tickets are good for is said when the shop is closed.
            Assert.DoesNotContain(ScreensManager.Instance.ShowedPopups, static window => window is not ToastPopup);
            // The game is quit and disposed of before the disk is used again, so the next game can
            // know the purchases from nothing but what was stored there.
            shopper.Host.Host.Application.Quit();
        }
        // A second game on the restarted disk. The same three values as before must come back, and
        // the shop button must be there without the door being opened again by the test.
        using var next = new StartedGame(disk: disk.Restart());
        Assert.Equal((15, 5, 2), (PremiumMoneyHandler.Instance.Balance, Tickets, ProfitService.Instance.IncomeBooster.Value));
        Assert.True(MainScreen.Find("shop")!.ActiveInHierarchy);
    }

    /// <summary>The player sees that what was bought has come.</summary>
    [Fact]
    public void WhatIsForSaleFliesToACounter()
    {
        using var shopper = Player.Rich();
        Doors.Open("Barn");
        OpenShop(shopper, gems: 0);
        var rewards = Shop.GetBelow<ShopUiElement>().SelectMany(static thing => thing.Element.Exts.GetExt<RewardElementExt>()!.Rewards.Entities).ToList();
        // The count comes first because a check of all elements also passes on an empty list;
        // without it, a shop that shows nothing would pass.
        Assert.Equal(4, rewards.Count);
        Assert.All(rewards, static reward => Assert.True(ScreensManager.Instance.CurrenciesController.HasCounter(reward.SourceReward.Reward)));
    }

    /// <summary>Where the present was there is a price at once.</summary>
    [Fact]
    public void WhoeverPressesTwiceForThePresentPaysNothing()
    {
        using var shopper = Player.Rich();
        // Making the lesson available is what puts the present in place of the price here; tests
        // that leave this out pay 10 gems for the same button.
        CommonTutorialManager.Instance.SetTutorialAvailable(ShopManager.Instance.Config.ShopTutorial!, true);
        OpenShop(shopper, gems: 65);
        // The point is measured once, before the first click, so all four clicks land on the same
        // spot even if the button changes under the hand.
        var (coins, button) = (Player.Purse.Balance, Hand.MiddleOf(Shop.Find("exchange")!.Find("buy")!));
        // No time passes between the clicks. The first takes the present, and the other three hit
        // the place where a price now stands: coins have risen, yet all 65 gems must remain.
        for (var i = 0; i < 4; i++) shopper.Hand.Click(button);
        Assert.Equal((true, 65), (Player.Purse.Balance > coins, PremiumMoneyHandler.Instance.Balance));
        shopper.Step(2);
        // Coins are counted again after the present, so that the difference below holds nothing
        // but the paid exchange. It must match the amount that was written on the offer before
        // paying: 65 - 10 leaves 55 gems.
        coins = Player.Purse.Balance;
        var offered = Shop.Find("exchange")!.Find("amount")!.GetBelow<Text>().Single().Words;
        shopper.Pay(Shop.Find("exchange")!.Find("buy")!);
        Assert.Equal((55, offered), (PremiumMoneyHandler.Instance.Balance, $"+{StringUtils.BigNumberToString(Player.Purse.Balance - coins)}"));
    }

    /// <summary>
    /// The first of the two presses answers the question before the payment, and whoever wants more of the thing is asked again.
    /// </summary>
    [Theory]
    [InlineData("exchange", 10)]
    [InlineData("small", 20)]
    public void TwoQuickPressesBuyOne(string thing, double price)
    {
        using var shopper = Player.Rich();
        OpenShop(shopper, gems: 100);
        var button = Shop.Find(thing)!.Find("buy")!;
        // This click only brings up the question, so the balance is still 100 afterwards.
        shopper.Hand.Click(button);
        Assert.Equal(100, PremiumMoneyHandler.Instance.Balance);
        shopper.Step(1);
        // The first click confirms and pays, the second follows with no time between and must be
        // ignored: 100 becomes 90 for the exchange and 80 for the small chest. After a second of
        // game time a full payment works again, which leaves 80 and 60.
        for (var i = 0; i < 2; i++) shopper.Hand.Click(button);
        Assert.Equal(100 - price, PremiumMoneyHandler.Instance.Balance);
        shopper.Step(1);
        shopper.Pay(button);
        Assert.Equal(100 - 2 * price, PremiumMoneyHandler.Instance.Balance);
    }

    /// <summary>The present also waits when the lesson about it has been left for good, which makes it no bigger.</summary>
    [Fact]
    public void ThePresentWaitsWhereTheShopOpensUntilItIsTaken()
    {
        using var shopper = Player.Rich();
        var lesson = ShopManager.Instance.Config.ShopTutorial!;
        var exchange = Content.Load<CurrencyExchangeConfig>("Shop/Goods/Coins")!;
        CommonTutorialManager.Instance.SetTutorialAvailable(lesson, true);
        // The object itself is kept, not its values. The same instance after the lesson is
        // completed means the present is unchanged; another instance at the end means it was
        // taken.
        var present = exchange.ResultMultiplierInfo;
        CommonTutorialManager.Instance.CompleteTutorial(lesson, shouldHide: true);
        Assert.Same(present, exchange.ResultMultiplierInfo);
        OpenShop(shopper, gems: 65);
        // In the first round the waiting present draws the shop to the coins tab, where taking it
        // costs nothing. In the second round it is gone, so the shop opens on the gifts tab, still
        // with 65 gems.
        foreach (var (tab, gems) in new[] { ("coins", 65), ("gifts", 65) })
        {
            shopper.Press(Shop.Find("close")!);
            shopper.Press(MainScreen.Find("shop")!);
            Assert.Equal(tab, Player.Popup<ShopScreen>().Sections.CurrentSection.Value!.SectionKey);
            shopper.Step(1);
            if (tab == "coins") shopper.Press(Shop.Find("exchange")!.Find("buy")!);
            Assert.Equal(gems, PremiumMoneyHandler.Instance.Balance);
        }
        Assert.NotSame(present, exchange.ResultMultiplierInfo);
    }

    /// <summary>After a night, ten gems would buy next to nothing.</summary>
    [Theory, InlineData(10, true), InlineData(30, false)]
    public void CoinsAreOnlySoldToWhoDoesNotHaveFarMoreOfThem(int times, bool isSold)
    {
        using var shopper = Player.Rich();
        // The present has to be out of the way, or the press below would be free and the balance
        // would say nothing about whether coins are sold.
        ShopManager.Instance.TakePresent();
        OpenShop(shopper, gems: 65);
        // The amount on offer grows with the income, so the purse is filled in multiples of it
        // instead of with a fixed sum. Ten times the offer still allows the purchase (65 - 10 =
        // 55); at thirty times the same amount is shown but no gems are taken.
        var coins = Math.Round(35 * ProfitService.Instance.GiftIncome.Value);
        Player.Purse.SetResource(times * coins, ResourceChangeInfo.EmptyCollect);
        shopper.Step(1);
        Assert.Equal($"+{StringUtils.BigNumberToString(coins)}", Shop.Find("exchange")!.Find("amount")!.Get<TextUniversal>()!.Text);
        shopper.Pay(Shop.Find("exchange")!.Find("buy")!);
        Assert.Equal(isSold ? 55 : 65, PremiumMoneyHandler.Instance.Balance);
    }

    /// <summary>
    /// The shop opens on the tab where it was left: what a hand remembers is there, and a hand that was too quick pays nothing.
    /// </summary>
    [Fact]
    public void ItOpensOnTheSameTabEachTime()
    {
        using var shopper = Player.Rich();
        OpenShop(shopper, gems: 65);
        // Whichever of the three tabs was open at closing, the next opening must show the gifts.
        foreach (var tab in new[] { "coinsTab", "giftsTab", "offersTab" })
        {
            shopper.Press(Shop.Find(tab)!);
            shopper.Press(Shop.Find("close")!);
            shopper.Hand.Click(MainScreen.Find("shop")!);
            Assert.Equal("gifts", Player.Popup<ShopScreen>().Sections.CurrentSection.Value!.SectionKey);
            // A single press on the first chest right after the opening must not pay. The full
            // payment after the loop does, and takes 25 of the 65 gems.
            shopper.Press(Shop.Find("chests")!.Children[0].Find("buy")!, 1);
            Assert.Equal(65, PremiumMoneyHandler.Instance.Balance);
        }
        shopper.Pay(Shop.Find("chests")!.Children[0].Find("buy")!);
        Assert.Equal(40, PremiumMoneyHandler.Instance.Balance);
    }

    /// <summary>
    /// The mark goes from off to on once the shop has been opened, and off again as soon as the
    /// offer is marked as taken, with no game time needed in between.
    /// </summary>
    [Fact]
    public void APresentAmongTheOffersIsMarkedUntilItIsTaken()
    {
        using var shopper = Player.Rich();
        Assert.False(ShopManager.Instance.IsOffersSectionNotification.Value);
        OpenShop(shopper, gems: 0);
        Assert.True(Shop.Find("offersTab")!.Find("dot")!.Active);
        Content.Load<OfferConfig>("Shop/Offers/Opening")!.OfferEntity.MarkTaken();
        Assert.False(Shop.Find("offersTab")!.Find("dot")!.Active);
    }

    /// <summary>In a wide window nothing waits behind a tab, and what is bought was bought where it lies.</summary>
    [Fact]
    public void AWideWindowShowsAllTabsAtOnce()
    {
        var disk = new MemoryDisk();
        using var shopper = Player.Rich(disk);
        // The size is set before the shop is opened, so it is laid out wide from the start; the
        // change to narrow is tested further down.
        shopper.Host.Host.Screen.Fit(new Vector2(1280, 720));
        OpenShop(shopper, gems: 50);
        Assert.DoesNotContain(new[] { "giftsTab", "coinsTab", "offersTab" }, static tab => Shop.Find(tab)!.Find("dot")!.Active);
        shopper.Pay(Shop.Find("exchange")!.Find("buy")!);
        shopper.Pay(Find("five_skip_tickets"));
        // The second offer under the daily ones costs 20, so 50 - 10 - 20 - 20 leaves exactly
        // nothing.
        shopper.Pay(Shop.Find("daily")!.GetBelow<OfferView>()[1].Object.Find("buy")!);
        Assert.Equal((0, 5), (PremiumMoneyHandler.Instance.Balance, Tickets));
        // Events are held back in a buffer, so they must be sent and given a moment before the
        // file on the disk can be read.
        OutsideServices.Current.Events.SendBuffered();
        shopper.Step(0.5);
        // Each purchase names the tab its goods belong to, in the order of buying: coins and
        // tickets both lie under coins, the daily offer under offers. With all tabs in view, that
        // can't be taken from which one is open.
        var tabs = Regex.Matches(Encoding.UTF8.GetString(disk.Read(EventFile.Name)!), "\"tab_id\":\"(\\w+)").Select(static found => found.Groups[1].Value);
        Assert.Equal(["coins", "coins", "offers"], tabs);
        // In a narrow window again, only the one tab is left.
        shopper.Host.Host.Screen.Fit(new Vector2(540, 960));
        shopper.Step(0.5);
        Assert.Single(Player.Popup<ShopScreen>().Sections.Sections, static tab => tab.IsActive.Value);
    }

    /// <summary>
    /// When the next bargain comes is told in one place in narrow windows and in another in wide ones, where a chest that has grown
    /// up needs no bar.
    /// </summary>
    [Fact]
    public void NothingOfOneFormIsLeftInTheOther()
    {
        using var shopper = Player.Rich();
        // Set before the shop is opened, so the chest is already grown up when its view is first
        // filled.
        StovanicSave.Instance.GetData<SpecialChestSaveData>()!.Exp.Value = 100;
        OpenShop(shopper, gems: 0);
        // Both forms come up twice, so each change is made from the other form and not just from a
        // fresh shop. An object left over from the form before would break the expected triple.
        foreach (var (width, isWide) in ((int, bool)[])[(400, false), (1280, true), (400, false), (1280, true)])
        {
            shopper.Host.Host.Screen.Fit(new Vector2(width, 720));
            shopper.Step(0.5);
            Assert.Equal((isWide, !isWide, !isWide), (Shop.Find("van")!.Active, Shop.Find("soon")!.Active, Shop.Find("growth")!.Find("bar")!.Active));
        }
    }

    /// <summary>
    /// The bargain is the same for the whole day; once it is bought there is none until the next day, and then another.
    /// </summary>
    [Fact]
    public void EachDayHasItsBargain()
    {
        using var shopper = Player.Rich();
        OpenShop(shopper, gems: 60);
        var seen = new List<string>();
        // Added up, the visits fall at 0, 7, 7.5, 27.5, 36 and 56 hours. The bargain changes
        // between 7.5 and 27.5 and between 36 and 56, and stays the same inside each day. Only the
        // second visit buys: 60 gems less 50 leaves 10.
        foreach (var (wait, isBought) in new[] { ("00:00:00", false), ("07:00:00", true), ("00:30:00", false), ("20:00:00", false), ("08:30:00", false), ("20:00:00", false) })
        {
            shopper.LeaveFor(wait);
            ScreensManager.Instance.CloseAllPopups();
            shopper.Step(1);
            shopper.Press(MainScreen.Find("shop")!);
            shopper.Press(Shop.Find("offersTab")!);
            var bargains = Shop.Find("daily")!.GetBelow<OfferView>();
            var bargain = bargains.FirstOrDefault();
            // Once the bargain is bought, the smaller offer moves up to the first place, which is
            // why the third visit reads "beside_chest" and not "none".
            seen.Add(bargain?.OfferEntity.Config.Id ?? "none");
            // Reading about the small one below it takes nobody's turn.
            if (bargains.Count > 1)
            {
                shopper.Press(bargains[1].Object.Find("more")!);
                Player.Popup<OfferPopup>().ClosePopup();
                shopper.Step(1);
            }
            if (isBought) shopper.Pay(bargain!.Object.Find("buy")!);
        }
        Assert.Equal(["daily_chest", "daily_chest", "beside_chest", "daily_tickets", "daily_tickets", "daily_cook"], seen);
        Assert.Equal(10, PremiumMoneyHandler.Instance.Balance);
    }

    /// <summary>
    /// The second daily offer is the help, and its text must carry the duration in short form.
    /// </summary>
    [Fact]
    public void WhoBuysHelpReadsHowLongItLasts()
    {
        using var shopper = Player.Rich();
        OpenShop(shopper, gems: 60);
        shopper.Press(Shop.Find("offersTab")!);
        var help = Shop.Find("daily")!.GetBelow<OfferView>()[1];
        Assert.Contains("for 15m", help.Object.Find("words")!.Get<TextUniversal>()!.Text, StringComparison.Ordinal);
    }

    /// <summary>
    /// Does not open the shop's door by hand, unlike the tests that use OpenShop, because the
    /// condition for it is what is checked: two stalls are not enough, the third with its boxes
    /// opened is.
    /// </summary>
    [Fact]
    public void ItOpensWhenAllStallsStand()
    {
        using var shopper = Player.Rich();
        shopper.Buy("milk");
        shopper.Buy("eggs");
        shopper.Step(2);
        Assert.False(MainScreen.Find("shop")!.ActiveInHierarchy);
        shopper.Buy("corn");
        Player.Level.StationsController.Stations[2].BoxController.OpenAllBoxes();
        shopper.Step(2);
        Assert.True(MainScreen.Find("shop")!.ActiveInHierarchy);
    }

    /// <summary>The third tab is the one that asks for it, an hour after it was seen.</summary>
    [Fact]
    public void TheShopOpensOnATabThatWasNotSeenForLong()
    {
        using var shopper = Player.Rich();
        OpenShop(shopper, gems: 0);
        // The third section gets a priority with a cooldown of one hour. It has not been seen yet,
        // so the first opening goes to index 2; straight afterwards it rests and index 0 comes up;
        // an hour later it is its turn again.
        var tabs = Shop.Get<SectionsComponent>()!;
        ((ShopSectionBase)tabs.Sections[2]).Controller.Entities.AddExt(new CooldownPrioritySectionInfo().With("cooldownTime", new TimeInfo(0, 1, 0, 0)).CreateEntity());
        var seen = new List<int>();
        foreach (var hours in new[] { 0, 0, 1 })
        {
            Player.Popup<ShopScreen>().ClosePopup();
            shopper.Step(1);
            CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(hours));
            LocalGameManager.Instance.ShowShop();
            shopper.Step(1);
            seen.Add(tabs.CurrentSectionIndex);
        }
        Assert.Equal([2, 0, 2], seen);
    }

    /// <summary>A window may have its own view of a thing, and a thing may name another amount than it brings.</summary>
    [Theory]
    [InlineData("", null)]
    [InlineData("bubble", "1.2K")]
    public void AThingLooksAsItsPlaceSays(string place, string? amount)
    {
        using var game = new StartedGame();
        var ticket = new SceneObject("ticket").Add<ShopUiElement>();
        var words = Content.Load<SceneObject>("Widgets/Label")!.Instantiate(ticket.Object);
        // A view built by hand, with a label that the extension fills and switches on, so finding
        // the text proves that this view was chosen and not the usual one.
        ticket.With("exts1", new List<ShopElementViewExt>
        {
            new FakeRewardViewExt().With("fakeRewardText", words.Get<TextUniversal>()).With("fakeRewardSwitcher", ticket.Object.Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher { EnabledObjects = [words] })),
        });
        var sold = Content.Load<ShopElementConfig>("Shop/Goods/FiveTickets")!;
        // The config names the view for the tag "bubble". Asked for with that place, the thing
        // shows 1200 as "1.2K"; asked for with an empty place, it gets its usual view, which has
        // no such extension, hence null.
        sold.Exts.AddRange([new FakeRewardConfigExt().With("fakeRewardValue", 1200.0), new OverrideViewElementConfigExt().With("tag", "bubble").With("overrideViewPrefab", ticket)]);
        var view = sold.CreateView(ScreensManager.Instance.Object, place);
        view.Initialize(sold, ScreensManager.Instance);
        Assert.Equal(amount, view.Exts.GetExt<FakeRewardViewExt>() is null ? null : view.Object.GetBelow<TextUniversal>()[0].Text);
        view.Dispose();
    }

    /// <summary>
    /// Builds a pay button outside the shop, with a price of 5 gems that the player does not have.
    /// Clicking it must open the shop at the section for chests, which is the first one.
    /// </summary>
    [Fact]
    public void WhoCannotPayIsLedToWhereItCanBeHad()
    {
        using var shopper = Player.Rich();
        Doors.Open("Shop");
        var gems = Content.Load<SpendSettingsBase>("Economy/Prices/Gems")!;
        var button = Content.Load<SceneObject>("Widgets/PayButton")!.Instantiate(ScreensManager.Instance.Object).Get<MultiStateUiController>()!;
        // Searched among inactive objects too, since the button has not been created or shown yet
        // and its paying state may still be switched off.
        button.Object.GetBelow<SpendMultiButtonStateComponent>(includeInactive: true).Single().With("exts", new List<SpendButtonExt> { new OpenShopSpendButtonExt().With("targetSpend", gems).With("openType", ShopScreenOpenType.Chest) });
        button.VisualRoot = ScreensManager.Instance;
        button.Create();
        button.Show();
        button.SpendImpl!.SetSpendInfo(new CommonSpendInfo { Value = 5, Settings = gems }, true);
        button.CurrentState!.Object.Get<Button>()!.Click();
        shopper.Step(1);
        Assert.Equal((true, 0), (Player.Popup<ShopScreen>().IsActive, Shop.Get<SectionsComponent>()!.CurrentSectionIndex));
        button.Hide();
    }

    /// <summary>
    /// The common start of most tests; it needs a running game. The stall is bought before the
    /// purse is emptied, since afterwards there would be no coins for it. The last press makes the
    /// coins tab the open one wherever the shop came up, so a test about another tab has to go
    /// there itself.
    /// </summary>
    private static void OpenShop(Player shopper, double gems)
    {
        Doors.Open("Shop");
        shopper.Buy("milk");
        // Whoever is rich is sold no coins.
        Player.Purse.SetResource(0, ResourceChangeInfo.EmptyCollect);
        // Sets the balance rather than adding to it, so that tests can check what is left to the
        // gem.
        PremiumMoneyHandler.Instance.SetResource(gems, ResourceChangeInfo.EmptyCollect);
        shopper.Step(1);
        shopper.Press(MainScreen.Find("shop")!);
        shopper.Press(Shop.Find("coinsTab")!);
    }

    /// <summary>
    /// Gives the buy button of the goods with this id, not the goods themselves. Exactly one must
    /// be found: none or two make Single throw, which fails the test at once.
    /// </summary>
    private static SceneObject Find(string id) => Shop.GetBelow<ShopUiElement>().Single(element => element.Id == id).Object.Find("buy")!;
}
