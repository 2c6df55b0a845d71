/*
 * Runs cards, income while away, fever, characteristics and bonuses inside a started game, with
 * settings loaded from below Debug/Resting. Most tests build a manager by hand, act on its models
 * or click in its popup, and compare levels, prices and balances. StartedGame gives the steps of
 * time and the hand that clicks, while purse, save, date and BonusManager are shared instances
 * that the managers work with too. The card tests therefore set the purse before they read a state
 * that depends on it, and the bonus test ends what it has begun.
 */
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>Features that no part of the game opens yet, with the numbers of the debug menu.</summary>
[Collection(RunningGame.Name)]
public sealed class RestingFeatureTests : IDisposable
{
    /// <summary>
    /// Made anew for each test and disposed after it, as the test runner creates one instance of
    /// the class per test.
    /// </summary>
    private readonly StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void CardsGetDearerWaitForEachOtherAndBeginAnewAfterAReset()
    {
        Purse.SetResource(1000, default);
        PremiumMoneyHandler.Instance.SetResource(1000, default);
        var deck = new IdleProgressionManager(Load<IdleProgressionConfig>("Cards"));
        var (away, force, speed) = (deck.Models[0], deck.Models[1], deck.Models[2]);
        away.TryBuyCard();
        // The first level costs 100 of the 1000 coins. The card then reads level 2, asks 590 and
        // brings 20 a minute.
        Assert.Equal((900, 590, "2", 20.0), (Purse.Balance, away.Price, away.LevelText.Value, deck.OfflineIncomeInMinute));

        var refused = new List<IdleProgressionUiModel>();
        deck.OnFailureUpgradeEvent += refused.Add;
        // Three of the five tries succeed and lift the card from level 1 to 4. The other two are
        // refused, and the event names the card for each.
        for (var i = 0; i < 5; i++) force.TryBuyCard();
        Assert.Equal([force, force], refused);
        Assert.Equal((IdleProgressionCardState.LockedWithoutAdSpending, "4"), (force.State, force.LevelText.Value));
        // One purchase of another card is enough to unlock the one that had run ahead.
        speed.TryBuyCard();
        Assert.Equal(IdleProgressionCardState.Unlocked, force.State);

        // Set before the reset, so that the cards begin anew with five levels completed. The price
        // falls from 590 to 200 and the income to nothing.
        LevelsManager.Instance.MainProvider.Save.CompletedLevelsCount.Value = 5;
        deck.ResetLevels();
        Assert.Equal((200, "2", 0.0), (away.Price, away.LevelText.Value, deck.OfflineIncomeInMinute));
        deck.Dispose();
    }

    /// <summary>A card that brings better levels of its kind keeps what the player has bought.</summary>
    [Fact]
    public void AnotherCardTakesOverTheLevelsOfItsKind()
    {
        Purse.SetResource(5000, default);
        var deck = new IdleProgressionManager(Load<IdleProgressionConfig>("Cards"));
        // Three purchases make level 4, which the new card has to keep.
        for (var i = 0; i < 3; i++) deck.GetModelInfo(IdleProgressionType.Speed)!.TryBuyCard();
        // Plain curves and no simplified numbers, so the texts can be worked out by hand below.
        var better = new IdleProgressionConfigInfoBase().With("type", IdleProgressionType.Speed).With("spendSettings", Content.Load<SpendSettingsBase>("Economy/Prices/Coins"))
            .With("priceCurve", new Curve(new CurveKey(0, 1000), new CurveKey(10, 12500))).With("valueCurve", new Curve(new CurveKey(0, 0), new CurveKey(10, 4321)))
            .With("shouldSimplifyPrice", false).With("shouldSimplifyValue", false);
        deck.SetIdleInfo(better, withRefresh: true);
        // Fetched after the exchange: the new card takes the place of the old one in the list,
        // which stays at three.
        var model = deck.Models[2];
        // Level 4 is read at 3 on the curves. The price is 1000 + 3 * 1150 = 4450; the value is 3
        // * 432.1 = 1296.3, shown rounded up as 1297.
        Assert.Equal((3, better, "4", "1297", "4450"), (deck.Models.Count, model.Look, model.LevelText.Value, model.ValueText.Value, model.PriceText.Value));
        deck.Dispose();
    }

    /// <summary>The card for 900 coins, of which the player has 1000.</summary>
    [Fact]
    public void TheListOfCardsIsPressedWhereItSaysTheKind()
    {
        Purse.SetResource(1000, default);
        var deck = new IdleProgressionManager(Load<IdleProgressionConfig>("Cards"));
        // The popup gets its manager through Deck, so a click in it changes the very models that
        // are checked below.
        var popup = ScreensManager.Instance.ShowPopup(Load<SceneObject>("CardsPopup").Get<PopupBase>()!, new Deck(deck))!;
        _game.Host.Step(10);
        var list = popup.Object.GetBelow<IdleProgressionUiController>().Single();
        Assert.True(list.TryGetElement(IdleProgressionType.Speed, out var row));
        _game.Hand.Click(row.Object.Find("buy")!);
        // Only the third card has risen, so the row found by its kind belongs to the right model.
        Assert.Equal(["1", "1", "2"], deck.Models.Select(static card => card.LevelText.Value));
        // A kind without a card gives false and no exception.
        Assert.False(list.TryGetElement(IdleProgressionType.None, out _));
        // The purchase leaves 900 coins. A price of exactly 900 can be paid and 901 cannot, while
        // "Gems" is refused even at a price of 0.
        Assert.Equal([true, false, false], new[] { ("Main", 900.0), ("Main", 901.0), ("Gems", 0.0) }.Select(static price => IdleProgressionManager.IsEnoughMoneyToUnlock(price.Item1, price.Item2)));
        deck.Dispose();
    }

    [Fact]
    public void WhoCannotPayACardWatchesAnAdvertForTheLastOne()
    {
        Purse.SetResource(0, default);
        _game.Host.Step(100);
        var deck = new IdleProgressionManager(Load<IdleProgressionConfig>("Cards"));
        // With an empty purse just one of the three cards offers an advert; the others stay
        // locked.
        Assert.Equal([IdleProgressionCardState.ADS, IdleProgressionCardState.Locked, IdleProgressionCardState.Locked], deck.Models.Select(static card => card.State));
        deck.Dispose();
    }

    /// <summary>
    /// The card brings 20 an hour. Half an hour already pays for one, five hours bring 100, and 30
    /// hours stop at 480, which is 24 hours. Two minutes bring nothing, and neither does a clock
    /// set back.
    /// </summary>
    [Theory]
    [InlineData(2, 0)]
    [InlineData(30, 20)]
    [InlineData(5 * 60, 100)]
    [InlineData(30 * 60, 480)]
    [InlineData(-60, 0)]
    public void IncomeCardsPayForWholeHoursAway(int minutes, int income)
    {
        Purse.SetResource(1000, default);
        var cards = new IdleController(Load<IdleConfig>("Income"));
        cards.Models[0].TryBuyCard();
        cards.Models[0].TryBuyCard();
        // The two purchases cost 250 together, and the third would cost 200.
        Assert.Equal((750, 200), (Purse.Balance, cards.Models[0].Price));
        // Moves the date only after the cards are bought, so the time away is counted with their
        // income.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromMinutes(minutes));
        Assert.Equal(income, cards.CalculatePassiveIncome());
    }

    /// <summary>The first versions kept income cards in a file of their own.</summary>
    [Fact]
    public void IncomeCardsOfAnOldGameAreTakenOverAndARuleCanForbidAdverts()
    {
        // Has to be in place before SaveMigrate, which reads the old values through it.
        OutsideServices.Current.LegacySaves = new OldCards();
        var saved = StovanicSave.Instance.GetData<IdleControllerPlayerData>()!;
        saved.SaveMigrate();
        var cards = new IdleController(Load<IdleConfig>("Income"));
        // Level 3 of the old file becomes 25 an hour with a next price of 250. Of the 2.5 hours
        // away two are paid: 2 * 25 = 50.
        Assert.Equal((new IdleLevelInfo(25, 250), 50), (cards.GetIdleInfo("Moneys"), cards.CalculatePassiveIncome()));
        Purse.SetResource(0, default);
        _game.Host.Step(100);
        // The purse was emptied after the cards were made, so their state is worked out again
        // before it is read.
        cards.Refresh();
        Assert.Equal(IdleProgressionCardState.ADS, cards.Models[0].State);
        // A second controller with the same purse and the same saved level; only the added rule
        // turns the advert into a locked card.
        cards = new IdleController(Load<IdleConfig>("Income").With("exts", new List<IdleConfigExt> { new NoAdverts() }));
        Assert.Equal(IdleProgressionCardState.Locked, cards.Models[0].State);

        cards.CheckIdlePopup();
        var plain = Player.Popup<IdlePopUp>().Object.Find("once")!;
        _game.Host.Step(15);
        // The button to take the income once cannot be pressed at first; it is ready after the
        // further steps below.
        Assert.False(plain.Get<CanvasGroup>()!.Interactable);
        _game.Host.Step(20);
        _game.Press(plain, 4);
        // Taking the income pays the 50 and starts the count again, so nothing is left to take a
        // second time.
        Assert.Equal((50, 0), (Purse.Balance, cards.CalculatePassiveIncome()));
    }

    [Fact]
    public void AFeverFillsIsBegunAndEnds()
    {
        var fever = new FeverModeInfo(Load<FeverModeSettings>("FeverSettings"));
        var told = new List<string>();
        // The four listeners write into one list, so the last check covers the order of events as
        // well as their number.
        fever.OnReadyToActivate.Add(() => told.Add("ready"));
        fever.OnActivated.Add(() => told.Add("begun"));
        fever.OnFinished.Add(() => told.Add("over"));
        fever.OnActivationCountEmptied.Add(() => told.Add("spent"));
        fever.Initialize();
        fever.AddDefaultValue();
        fever.Update(4);
        Assert.Equal(30, fever.CurrentValue);
        // Counts the activations left, three at the start. Four additions fill the fever even from
        // 0, as the later rounds show.
        for (var left = 3; left > 0; left--)
        {
            for (var i = 0; i < 4; i++) fever.AddDefaultValue();
            fever.Update(5);
            Assert.Equal((1, true), (fever.RelativeValue, fever.AllowActivation));
            fever.Activate();
            // Added while the fever runs; it must not be carried over, so the value is 0 once the
            // fever has ended.
            fever.AddDefaultValue();
            _game.Host.Step(110);
            Assert.Equal((0, false, left - 1), (fever.CurrentValue, fever.IsActive, fever.ActivationCountLeft));
        }
        // With no activation left, an addition has no effect.
        fever.AddDefaultValue();
        Assert.Equal(0, fever.CurrentValue);
        // "ready" comes once per filling, although the first round adds more often, and "spent"
        // comes after the last fever is over, not when it begins.
        Assert.Equal(["ready", "begun", "over", "ready", "begun", "over", "ready", "begun", "over", "spent"], told);
    }

    [Fact]
    public void CharacteristicsAddUpToTheirMostAndCanBeTriedOn()
    {
        var player = new PlayerCharacteristicsManager(Load<PlayerCharacteristicsConfig>("Characteristics"));
        var speed = player.PlayerCharacteristics[PlayerCharacteristicsType.Speed];
        var boots = new PlayerCharacteristicsInfo { Type = PlayerCharacteristicsType.Speed, Value = 9, Id = Load<PlayerCharacteristicsId>("Boots") };
        player.SetPartCharacteristics(boots);
        // The base of 4 and the boots' 9 make 13; the clamped value stops at the most allowed, 10.
        Assert.Equal((13, 10), (speed.FullValue, speed.ClampedValue));
        // The same id replaces the earlier boots instead of adding to them: 4 + 1 = 5.
        player.SetPartCharacteristics(boots with { Value = 1 });
        var seen = new List<float>();
        player.OnStatChangedEvent += changed => seen.Add(changed.VisibleValue);
        // Trying on changes only the visible value. The tried boots stand in for the worn ones, 4
        // + 3 = 7, while the clamped value stays 5.
        player.AddListTemporary([boots with { Value = 3 }]);
        Assert.Equal((5, 7), (speed.ClampedValue, speed.VisibleValue));
        // Takes the place of the pair tried on before, so the base of 4 is seen: 4 + 0.
        player.AddOneTemporary(boots with { Value = 0 });
        Assert.Equal(4, speed.VisibleValue);
        player.CleanTemporary();
        // One event for each change of what is tried on; the last 5 is the worn pair coming back.
        Assert.Equal([7, 4, 5], seen);
        player.RemovePartCharacteristics("boots", PlayerCharacteristicsType.Speed);
        Assert.Equal((4, 4), (speed.FullValue, speed.VisibleValue));
    }

    [Fact]
    public void BonusesComeOneAfterTheOther()
    {
        var bonuses = BonusManager.Instance;
        bonuses.Begin(Load<BonusContainerConfig>("Bonuses"));
        Assert.Equal(("gems", 30, AvailableBonusState.Available), (bonuses.AvailableBonus.Value!.Config.Key, bonuses.AvailableBonus.Value.TimeLeft.Value, bonuses.BonusState));
        var screen = LocalGameManager.Instance.CurrentScreen!;
        // The place for bonus buttons is added by hand to the current screen, and the buttons are
        // looked for below that screen.
        screen.ComponentCaller!.AddRoot(Load<BonusUiController>("BonusPlace").Instantiate(screen.Object).Object);
        // Long enough for the first bonus, with its 30 on the clock, to run out and give way to
        // the second.
        _game.Host.Step(310);
        var (second, delays) = (bonuses.AvailableBonus.Value!, new HashSet<float>());
        Assert.InRange(second.TimeLeft.Value, 18, 40);
        // The old button is still on its way out.
        Assert.Single(screen.Object.GetBelow<BonusUiElement>());
        _game.Host.Step(10);
        Assert.Equal(second.Config.Icon, screen.Object.GetBelow<BonusUiElement>().Single().Object.Find("icon")!.Get<Image>()!.Sprite);
        for (var i = 0; i < 3; i++)
        {
            bonuses.SetNewAvailableBonus();
            // A set keeps equal times once. Two different ones out of three are enough, as two of
            // them may coincide.
            delays.Add(bonuses.AvailableBonus.Value!.TimeLeft.Value);
        }
        Assert.True(delays.Count >= 2);
        // The bonus runs out while the player watches the advert for it.
        var late = new BonusPopupShowInfo { Bonus = bonuses.AvailableBonus.Value!, BonusManager = bonuses };
        var popup = ScreensManager.Instance.ShowPopup<BonusPopupBase>(late.Bonus.Config.Popup, late)!;
        _game.Host.Step(10);
        _game.Hand.Click(popup.Object.Find("take")!);
        bonuses.SetNewAvailableBonus();
        // Kept to show that the reward for the bonus that ran out during the advert closes the
        // popup without using up its successor.
        var next = bonuses.AvailableBonus.Value;
        _game.Host.Step(90);
        Assert.Equal((false, next), (popup.IsActive, bonuses.AvailableBonus.Value));
        // The bonus is gone with End; the further steps give its button time to leave the screen.
        bonuses.End();
        _game.Host.Step(10);
        Assert.Equal((null, AvailableBonusState.None), (bonuses.AvailableBonus.Value, bonuses.BonusState));
        Assert.Empty(screen.Object.GetBelow<BonusUiElement>());
    }

    private static CoinsCurrencyHandler Purse => CoinsCurrencyHandler.Instance;

    /// <summary>
    /// Carries the manager to the popup that is opened with it.
    /// </summary>
    private sealed class Deck(IIdleProgressionManager manager) : PopupShowInfo, IIdleProgressionUiShowInfo
    {
        public IIdleProgressionManager ProgressionManager => manager;
    }

    /// <summary>
    /// Plays an old save with income cards at level 3, last paid two and a half hours before the
    /// object is made.
    /// </summary>
    private sealed class OldCards : ILegacySaves
    {
        private readonly Dictionary<string, object> _file = new()
        {
            ["idle_level_Moneys"] = 3, ["last_receive_income_time"] = CommonDateManager.Instance.Now.AddHours(-2.5),
        };

        /// <summary>
        /// Answers only for the one file and the two known keys; anything else gets the caller's
        /// default. The cast unboxes, so T must be the very type stored, or it throws.
        /// </summary>
        public T Load<T>(string key, string file, T defaultValue) =>
            file == "IdleData.es3" && _file.TryGetValue(key, out var value) ? (T)value : defaultValue;
    }

    private sealed class NoAdverts : IdleConfigExt, ICreateIdleConfigExt
    {
        public IdleControllerExt CreateExt => new Rule();

        private sealed class Rule : IdleControllerExt, IAdIdleControllerExt
        {
            /// <summary>
            /// False as soon as the controller has a card, which forbids the advert in the test
            /// above. The rule is asked through its controller, so that has to be set by then.
            /// </summary>
            public bool CanShow => Controller.Models.Count == 0;
        }
    }

    /// <summary>
    /// Takes the name below the debug folder. The exclamation mark checks nothing, so a missing
    /// file shows up only where the result is used.
    /// </summary>
    private static T Load<T>(string name) where T : class => Content.Load<T>("Debug/Resting/" + name)!;
}
