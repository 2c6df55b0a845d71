/*
 * Checks the upgrades that a level sells: what they change, how the window lists and sells them,
 * what they cost, how purchases are restored from the save, and the special offer for an advert or
 * gems. Each test has its own player with money, and Upgrades leads to the controller of the level
 * being played. Tests either call Purchase directly or press buttons as a hand would. Build comes
 * first where all upgrades must be for sale, and an empty purse brings up the special offer.
 * Dispose followed by Initialize makes the controller read changed configs and saves again.
 */
using System.Globalization;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

[Collection(RunningGame.Name)]
public sealed class UpgradeTests : IDisposable
{
    private readonly Player _shopper = Player.Rich();

    /// <summary>
    /// Read anew at each use, because one test moves through all levels and each brings its own
    /// controller.
    /// </summary>
    private static LevelBoostersController Upgrades => Player.Level.BoostersController;

    public void Dispose() => _shopper.Dispose();

    [Fact]
    public void EachKindMakesTheCafeBetterInItsOwnWay()
    {
        var level = Player.Level;
        var (milk, eggs) = (Player.Station("milk"), Player.Station("eggs"));
        var (cooks, guests) = (Find<ChefsContainer>(), Find<DefaultCustomerContainer>());
        var old = Look();
        Apply("Stations/Milk/Income", new AddStationIncomeUpgradeData { Value = 3 });
        Apply("Upgrades/People/Stoves", new ReduceStationCookingTimeUpgradeData { Value = 0.8f });
        Apply("Upgrades/People/Cook", new AddEmployeeUpgradeData { Count = 2 }.With("container", cooks));
        // Without a Count the upgrade brings one cook, so with the two above three are expected.
        Apply("Upgrades/People/Pip", new AddEmployeeUpgradeData().With("container", cooks));
        Apply("Upgrades/People/Guests", new AddCustomerUpgradeData { Count = 2 }.With("container", guests));
        Apply("Upgrades/People/Shoes", new SpeedCharactersUpgradeData { SpeedValue = 1.5f }.With("container", cooks));
        cooks.BoxController.OpenAllBoxes();
        Assert.Equal((3 * old.Milk, old.Eggs, 0.8f * old.Time, old.Cooks + 3, old.Guests + 2, 1.5f * old.Speed), Look());

        (double Milk, double Eggs, float Time, int Cooks, int Guests, float Speed) Look() =>
            (milk.ResultReward.Value, eggs.ResultReward.Value, milk.Duration.Value, cooks.Count, guests.TargetCount, cooks.SpeedParameter.Value.Multiplication);
        T Find<T>() where T : LevelCharactersContainer => level.MainContainer!.ContainersEnumerable<T>().First();
        // Applies the data given here instead of the config's own, without buying, so the expected
        // factors stay the same if the configs change.
        void Apply(string config, UpgradeImplData data) => Content.Load<UpgradeConfig>(config)!.UpgradeImpl.Apply(level, data);
    }

    [Fact]
    public void WhomAnUpgradeShowsComesWithItInWhateverOrderTheyAreBought()
    {
        var cooks = Player.Level.MainContainer!.ContainersEnumerable<ChefsContainer>().First();
        // Bought from the last to the first, so that a cook whose looks went by the number of
        // cooks and not by the upgrade would be wrong.
        foreach (var upgrade in Upgrades.BoosterInfos.Where(static upgrade => upgrade.Id.StartsWith("cook_", StringComparison.Ordinal)).Reverse())
        {
            var shown = ((AddEmployeeUpgradeImpl)upgrade.Config.UpgradeImpl).FindSkin(upgrade);
            Upgrades.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
            cooks.BoxController.OpenAllBoxes();
            Assert.Equal(shown, ((SimpleSkeletalCharacterVisual)cooks[cooks.Count - 1].VisualController).Skin);
        }
    }

    /// <summary>The bar of the main screen stays in sight below the window.</summary>
    [Fact]
    public void FromTheUpgradesOnePressLeadsToTheWardrobe()
    {
        Doors.Open("Wardrobe");
        _shopper.Step(2);
        var bar = ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object;
        _shopper.Press(bar.Find("upgrades")!);
        Assert.True(ScreensManager.Instance.IsPopupShowed<BoostersPopup>());
        // Pressed while the window is open: one press has to close it and lead to the other
        // screen.
        _shopper.Press(bar.Find("items")!);
        _shopper.Step(1);
        Assert.Equal((false, "InventoryScreen"), (ScreensManager.Instance.IsPopupShowed<BoostersPopup>(), ScreensManager.Instance.CurrentScreen.Value!.Name));
    }

    [Fact]
    public void AWindowOpenedFromAnotherOneMayBeClosedAtOnce()
    {
        Doors.Open("Shop");
        _shopper.Step(2);
        _shopper.Press("GameScreen", "upgrades");
        _shopper.Press("GameScreen", "shop", 0.2);
        Assert.True(ScreensManager.Instance.IsPopupShowed<ShopScreen>());
        _shopper.PressBack(0);
        Assert.False(ScreensManager.Instance.IsPopupShowed<ShopScreen>());
    }

    [Theory]
    [InlineData(PointerButton.Right)]
    [InlineData(PointerButton.Middle)]
    public void OnlyTheLeftMouseButtonLeadsFromTheUpgradesOn(PointerButton button)
    {
        Doors.Open("Shop");
        _shopper.Step(2);
        _shopper.Press("GameScreen", "upgrades");
        // Input is used directly because the mouse button has to be chosen. Down and up, each
        // followed by half a second, make a whole click.
        Input.MoveTo(Hand.MiddleOf(ScreensManager.Instance.GetExistedScreen("GameScreen")!.Object.Find("shop")!));
        foreach (var isDown in new[] { true, false })
        {
            Input.Press(button, isDown);
            _shopper.Step(0.5);
        }
        Assert.Equal((true, false), (ScreensManager.Instance.IsPopupShowed<BoostersPopup>(), ScreensManager.Instance.IsPopupShowed<ShopScreen>()));
    }

    [Theory]
    [InlineData(0.04)]
    [InlineData(0.9)]
    [InlineData(5)]
    public void HoweverFastOnePressesOnlyThatIsBoughtWhichStoodThere(double pause)
    {
        Build();
        _shopper.Press("GameScreen", "upgrades");
        // The list is made at once, so it keeps the places and upgrades as they were before the
        // first press. A lazy query would look at the rows again after each purchase.
        var rows = Player.Popup<BoostersPopup>().Elements.Take(5).Select(static row => (Hand.MiddleOf(row.Object.Find("buy")!), row.Info)).ToList();
        // Places 2, 0 and 3 are pressed a second time. That must buy nothing more, so of the five
        // only 0, 2 and 3 are bought, while 1 and 4, which might have moved up, are not.
        foreach (var i in (int[])[0, 2, 2, 3, 0, 3])
        {
            _shopper.Hand.Press(rows[i].Item1, 0.04);
            _shopper.Hand.Release(rows[i].Item1, 0.04);
            _shopper.Step(pause);
        }
        Assert.Equal([true, false, true, true, false], rows.Select(static row => row.Info!.IsPurchased.Value));
    }

    /// <summary>What a row has promised stands in the place of its price once it is paid, and only chance does not change it.</summary>
    [Fact]
    public void ARowSaysWhatItsUpgradeBringsBeforeAndAfterItIsPaid()
    {
        Build();
        _shopper.Press("GameScreen", "upgrades");
        // Of those that can be seen without scrolling.
        var row = Player.Popup<BoostersPopup>().Elements.Take(5).MaxBy(static row => row.Info!.Gain)!;
        var (upgrade, plate) = (row.Info!, row.Object.Find("gain")!);
        var promise = plate.Find("words")!.Get<Text>()!.Value;
        // The gain is shown in steps of five percent: 0.33 * 20 = 6.6 becomes 7, and 5 * 7 gives
        // "+35%".
        Assert.Equal((true, $"+{5 * Math.Round(upgrade.Gain * 20)}%"), (plate.Active, promise));
        // Meanwhile, guests buy something else.
        foreach (var stall in Player.Level.StationsController.Stations) stall.SaveData.SoldInMinute = 5e3 / stall.ResultReward.Value;
        _shopper.Press(row.Object.Find("buy")!, 1);
        Assert.Equal((false, promise), (plate.Active, row.Object.Find("result")!.Get<Text>()!.Value));
    }

    /// <summary>The same upgrade lies in the list, and is offered without coins.</summary>
    [Fact]
    public void ABargainPromisesWhatItsRowDoesAlsoWhenAnotherIsBought()
    {
        Build();
        _shopper.BuyUpgrades(3);
        // An upgrade that cannot be paid is what brings the special offer, so the purse is emptied
        // before the window opens.
        Player.Purse.SetResource(0, MoneyGame.Change);
        _shopper.Press("GameScreen", "upgrades", 1);
        var popup = Player.Popup<BoostersPopup>();
        var row = popup.Elements.First(static row => row.Info == Upgrades.SpecialController.CurrentSpecialUpgrade.Value);
        var before = Words(row.Object);
        // Sets the sales so that SoldInMinute times the reward is 5000 for each stall: one paying
        // 50 gets 100. This shifts what the upgrades are worth.
        foreach (var stall in Player.Level.StationsController.Stations) stall.SaveData.SoldInMinute = 5e3 / stall.ResultReward.Value;
        Upgrades.Purchase(popup.Elements.First(other => other != row).Info!, MoneyGame.Change);
        // The words must really have changed, or the equality below would also hold for two texts
        // that were never refreshed.
        Assert.NotEqual(before, Words(row.Object));
        Assert.Equal(Words(row.Object), Words(popup.Object.Find("bottom")!));

        static string Words(SceneObject row) => row.Find("gain")!.Find("words")!.Get<Text>()!.Value;
    }

    [Fact]
    public void ARowCanSayHowMuchItsUpgradeAdds()
    {
        Build();
        var upgrade = Upgrades.BoosterInfos.First(static upgrade => upgrade.ImplData is AddStationIncomeUpgradeData);
        upgrade.Config.With("shouldShowValueInUi", true);
        var row = Content.Load<UpgradeElementView>("Popups/Rows/Upgrades/UpgradeRow")!.Instantiate(Player.Popup<BoostersPopup>().Object);
        var words = row.Object.Find("first")!.Get<TextUniversal>()!;
        row.With("valueText", words).Initialize(upgrade, Player.Popup<BoostersPopup>());
        Assert.Equal("+" + upgrade.ImplData.UiValueText, words.Text);
    }

    /// <summary>The last row of the table holds for all that follow.</summary>
    [Fact]
    public void AnUpgradeWithoutAPriceTakesThatOfItsLevel()
    {
        var tables = Player.Level.Exts.GetExt<LevelBalanceExt>()!.Config!;
        // Only two prices stand in the table, so the upgrade at index 3 has to take the last one.
        tables.Exts.Add(new UpgradesBalanceConfigExt().With("prices", new List<double> { 10, 40 }));
        // A price of 0 means none of its own; index 2 is left out to show that an own price is
        // kept.
        foreach (var i in (int[])[0, 1, 3]) Upgrades.BoosterInfos[i].With("price", 0.0);
        var kept = Upgrades.BoosterInfos[2].SourcePrice.Value;
        Upgrades.Dispose();
        Upgrades.Initialize();
        // The level may scale the table, so one unit is worked out from the first upgrade, and
        // only the ratio of 10 to 40 is checked.
        var unit = Upgrades.BoosterInfos[0].SourcePrice.Value / 10;
        Assert.Equal([10 * unit, 40 * unit, kept, 40 * unit], Upgrades.BoosterInfos.Take(4).Select(static upgrade => upgrade.SourcePrice.Value));
    }

    /// <summary>What has only got another id is found again, however dear it is.</summary>
    [Fact]
    public void WhatAnUpdateTakesAwayIsMadeGoodWithTheCheapestOthers()
    {
        Build();
        var byPrice = Upgrades.BoosterInfos.OrderBy(static upgrade => upgrade.SourcePrice.Value).ToList();
        var ids = byPrice.ConvertAll(static upgrade => upgrade.Id);
        byPrice[^1].With("formerId", "renamed");
        // Of the four saved ids one is known, and "renamed" leads to the dearest through its
        // formerId. "gone" and "lost" fit nothing, so two others are given, the cheapest not yet
        // bought: ids[0] and ids[2].
        Upgrades.SaveData.Purchased.AddRange([ids[1], "gone", "renamed", "lost"]);
        Upgrades.Dispose();
        Upgrades.Initialize();
        Assert.Equal([ids[0], ids[1], ids[2], ids[^1]], Upgrades.BoosterInfos.Where(static upgrade => upgrade.IsPurchased.Value)
            .OrderBy(static upgrade => upgrade.SourcePrice.Value).Select(static upgrade => upgrade.Id));
    }

    [Fact]
    public void WhatStillWaitsForItsStallMakesNothingGood()
    {
        Player.Level.StationsController.Stations[0].Upgrade(default);
        // A price of 1 puts this among the cheapest, so a choice by price alone would fall on it.
        var waiting = Upgrades.BoosterInfos.First(static upgrade => upgrade.MissingStation.Value is not null).With("price", 1.0);
        Upgrades.SaveData.Purchased.Add("gone");
        Upgrades.Dispose();
        Upgrades.Initialize();
        Assert.Equal((false, 1), (waiting.IsPurchased.Value, Upgrades.BoosterInfos.Count(static upgrade => upgrade.IsPurchased.Value)));
    }

    /// <summary>An upgrade for a station or people that the level does not have would cost money and bring nothing.</summary>
    [Fact]
    public void NoLevelSellsAnUpgradeThatChangesNothing()
    {
        var provider = LevelsManager.Instance.Provider;
        for (var place = 0; place < provider.Config.LocationInfos.Count; place++)
            for (var i = 0; i < provider.Config.LocationInfos[place].LevelInfos.Count; i++)
            {
                (provider.Save.CurrentLocationIndex, provider.Save.CurrentLocationLevelIndex) = (place, i);
                // Without this the new level could take up the save of the one before instead of
                // starting empty.
                StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = null;
                _ = LocalGameManager.Instance.CreateMainLevel(StartLevelType.ReturnInCommon);
                _shopper.Step(2);
                // Makes sure that the wanted level is open, or the loop could check one level
                // again and again.
                Assert.Equal(provider.Config.LocationInfos[place].LevelInfos[i].Name, Player.Level.Name);
                var before = Look();
                // The upgrades pile up: each is compared with the state that the one before has
                // left, so it must change something even on top of the others.
                foreach (var upgrade in Upgrades.BoosterInfos)
                {
                    var rating = Player.Level.RatingController.LocalValues.Sum;
                    Upgrades.Purchase(upgrade, MoneyGame.Change);
                    foreach (var staff in Player.Level.Employees) staff.BoxController.OpenAllBoxes();
                    var after = Look();
                    Assert.True(after != before, $"{upgrade.Id} of {Player.Level.Name}");
                    if (upgrade.ImplData is AddStationIncomeUpgradeData more)
                    {
                        // A quarter more must not be written "x1".
                        Assert.Equal(more.Value, float.Parse(more.UiValueText, CultureInfo.InvariantCulture));
                        Assert.True(Player.Level.RatingController.LocalValues.Sum > rating, $"{upgrade.Id} of {Player.Level.Name} does not count for the income's number");
                    }
                    before = after;
                }
            }

        // Writes what an upgrade may change into one text: reward and duration of stations, number
        // and speed of staff, target number of guests. An upgrade that changes something else
        // needs its value here, or the test fails for it.
        static string Look() => string.Join(' ', Player.Level.StationsController.Stations.Select(s => (s.ResultReward.Value, s.Duration.Value)))
            + string.Join(' ', Player.Level.Employees.Select(staff => (staff.Count, staff.SpeedParameter.Value.Multiplication)))
            + string.Join(' ', Player.Level.MainContainer!.ContainersEnumerable<CustomerContainer>().Select(guests => guests.TargetCount));
    }

    [Fact]
    public void WhoCannotPayIsOfferedTheNextOneForAnAdvertOrGems()
    {
        var special = Upgrades.SpecialController;
        Build();
        _shopper.BuyUpgrades(Upgrades.BoosterInfos.Count - 3);
        Assert.Null(special.CurrentSpecialUpgrade.Value);
        Player.Purse.SetResource(0, MoneyGame.Change);
        Upgrades.SpecialController.AdsLeft.Value = 1;
        Assert.Null(special.TimeToAdvert);
        Assert.Equal("3 AdMultiStateInfo", Take());
        // Taking the advert starts a wait of 75 minutes, during which the next offer asks for
        // gems.
        Assert.Equal(TimeSpan.FromMinutes(75), special.TimeToAdvert);
        Assert.Equal("2 SpendMultiStateInfo", Take());
        // The clock may be wrong meanwhile.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(-30));
        // Four hours outlast the 75 minutes. As the date has been set back by 30 days, the wait
        // must go by elapsed time and not by the calendar.
        _shopper.Host.Time.Advance(TimeSpan.FromHours(4));
        _shopper.Step(1);
        // The last upgrade is never given for an advert.
        Assert.Null(special.TimeToAdvert);
        // The tuple is worked out from left to right, so AdsLeft is read before Take uses up the
        // offer.
        Assert.Equal((1, "1 SpendMultiStateInfo"), (Upgrades.SpecialController.AdsLeft.Value, Take()));
        Assert.Null(special.CurrentSpecialUpgrade.Value);
        // Gems have paid for it, so the advert is still there for the next place.
        Assert.Equal(1, special.AdsLeft.Value);

        string Take()
        {
            // Written down before ActivateSpecial, which moves on to the next offer. The number
            // counts the upgrades from this one to the end: with 20 upgrades, index 17 gives 3.
            var offer = $"{Upgrades.BoosterInfos.Count - special.CurrentSpecialUpgrade.Value?.Index} {special.CurrentStateInfo.Value?.GetType().Name}";
            special.ActivateSpecial(MoneyGame.Change);
            return offer;
        }
    }

    /// <summary>What comes later lies where another row was, and a quick press was still meant for that.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ABargainAnswersAtOnceUnlessItComesUnderTheHand(bool isThereBefore)
    {
        Build();
        _shopper.BuyUpgrades(3);
        Player.GiveTickets(1);
        // Emptying the purse first lets the offer be there when the window opens; otherwise the
        // player can still pay, and it comes only with the next SetResource.
        if (isThereBefore) Player.Purse.SetResource(0, MoneyGame.Change);
        _shopper.Press("GameScreen", "upgrades", isThereBefore ? 0.1 : 1);
        Player.Purse.SetResource(0, MoneyGame.Change);
        // No Step lies between emptying the purse and this click. If the offer has just come, the
        // ticket must be kept and the balance stays 1; if it was there before, the ticket is
        // spent.
        _shopper.Hand.Click(Player.Popup<BoostersPopup>().Object.Find("bottom")!.Find("buy")!);
        Assert.Equal(isThereBefore ? 0 : 1, AdSkipHandler.Instance.Balance);
    }

    /// <summary>The button for gems comes to where another row's was, or a tip in the level. It asks before it takes any.</summary>
    [Fact]
    public void AHastyPressOnAnUpgradeCostsNoGems()
    {
        Build();
        _shopper.BuyUpgrades(3);
        Upgrades.SpecialController.AdsLeft.Value = 0;
        Player.Purse.SetResource(0, MoneyGame.Change);
        PremiumMoneyHandler.Instance.SetResource(1000, MoneyGame.Change);
        _shopper.Press("GameScreen", "upgrades", 0.1);
        var bargain = Player.Popup<BoostersPopup>().Object.Find("bottom")!;
        // Five hasty clicks, with a tenth of a second after each, must take no gems; they may at
        // most bring up the question.
        for (var i = 0; i < 5; i++, _shopper.Step(0.1)) _shopper.Hand.Click(bargain.Find("buy")!);
        Assert.Equal(1000, PremiumMoneyHandler.Instance.Balance);
        // A press that was still meant for what has just gone is no answer.
        _shopper.Step(0.5);
        // Begins the rest after a press again, so the click that follows at once must not pay.
        PremiumMoneyHandler.Instance.RestAfterPress();
        _shopper.Hand.Click(bargain.Find("buy")!);
        Assert.Equal(1000, PremiumMoneyHandler.Instance.Balance);
        // Who has read the question answers half a second later.
        _shopper.Step(0.5);
        _shopper.Hand.Click(bargain.Find("buy")!);
        Assert.True(PremiumMoneyHandler.Instance.Balance < 1000);
    }

    /// <summary>
    /// An upgrade that is not near costs about as many gems as the player would have to wait minutes, whoever has come and whatever
    /// helps for a while.
    /// </summary>
    [Fact]
    public void AnUpgradeCostsAsManyGemsAsItSavesMinutes()
    {
        _shopper.Buy("milk", 10);
        _shopper.Buy("eggs", 3);
        _shopper.Buy("corn", 3);
        _shopper.BuyUpgrades(4);
        foreach (var station in Player.Level.StationsController.Stations) station.BoxController.OpenAllBoxes();
        foreach (var staff in Player.Level.Employees) staff.BoxController.OpenAllBoxes();
        Upgrades.SpecialController.AdsLeft.Value = 0;
        Player.Purse.SetResource(0, MoneyGame.Change);
        var special = Upgrades.SpecialController;
        var gems = FindGems();
        var price = special.CurrentSpecialUpgrade.Value!.ResultPrice.Value;
        _shopper.Step(20);
        var before = Player.Purse.Balance;
        _shopper.Step(600);
        // 600 seconds are ten minutes: a price of 3000 and 1000 earned give 3000 / 1000 * 10 = 30
        // minutes.
        var minutes = price / (Player.Purse.Balance - before) * 10;
        // The minutes are measured from what guests happened to pay, so the range is wide: 30
        // minutes allow 18 to 51 gems.
        Assert.InRange(gems, 0.6 * minutes, 1.7 * minutes);
        ProduceSpeedProfitService.Instance.ActivateForTime(600);
        ProfitService.Instance.IncomeBoosterController.InGameBoosterController.CurrentEntity.Value!.ProcessPurchase(MoneyGame.Change);
        // Emptied as before the first reading, so that the coins earned meanwhile do not come into
        // the comparison.
        Player.Purse.SetResource(0, MoneyGame.Change);
        Assert.Equal(gems, FindGems());

        double FindGems() => ((SpendMultiStateInfo)special.CurrentStateInfo.Value!).SpendInfo.Value;
    }

    [Fact]
    public void TheGemsForAnUpgradeAreWholeAndFiveAtLeast()
    {
        _shopper.Buy("milk");
        var last = Upgrades.BoosterInfos.Last(static upgrade => upgrade.MissingStation.Value is null);
        foreach (var upgrade in Upgrades.BoosterInfos.Where(upgrade => upgrade != last)) Upgrades.Purchase(upgrade, MoneyGame.Change);
        Upgrades.SpecialController.AdsLeft.Value = 0;
        var prices = new HashSet<double>();
        for (var i = 0; i < 60; i++)
        {
            // The stall grows while the upgrade on offer stays the same, so the gems fall until
            // they reach their lower limit.
            Player.Station("milk").Upgrade(default);
            Player.Purse.SetResource(i % 2, MoneyGame.Change);
            prices.Add(((SpendMultiStateInfo)Upgrades.SpecialController.CurrentStateInfo.Value!).SpendInfo.Value);
        }
        // Many different prices must have been seen, or the checks below would prove little.
        Assert.True(prices.Count > 9);
        Assert.All(prices, static price => Assert.True(double.IsInteger(price)));
        Assert.Equal(5, prices.Min());
    }

    [Theory]
    [InlineData(-1, false)]
    [InlineData(0, true)]
    public void TheBadgeSaysWhetherTheNextOneCanBePaid(double more, bool isShown)
    {
        // One coin short shows no badge; exactly the price is enough.
        Player.Purse.SetResource(Upgrades.BoosterInfos[0].ResultPrice.Value + more, MoneyGame.Change);
        Assert.Equal(isShown, Upgrades.HasNotification.Value);
    }

    /// <summary>Builds all stalls: only then are all upgrades for sale.</summary>
    private void Build()
    {
        foreach (var station in Player.Level.StationsController.Stations)
        {
            station.Upgrade(default);
            _shopper.Step(2);
            // Closes what building a stall may have brought up, so that it does not lie over the
            // buttons a test presses next.
            ScreensManager.Instance.CloseAllPopups();
        }
        _shopper.Step(1);
    }
}
