/*
 * Exercises the pay button, whose current state decides whether a click costs currency, a ticket,
 * an advert or nothing. The constructor prepares a shared button and 30 coins; its handlers write
 * down what happened and hand over one gem per success, so the gems count the deliveries. Some
 * tests use that button, others assemble a smaller one from the states and extensions they need.
 * Such a button gets its root before Create, and Create comes before Show.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Money;

/// <summary>The button of all windows that sell something, under an impatient hand.</summary>
[Collection(RunningGame.Name)]
public sealed class PayingTests : IDisposable
{
    private readonly MoneyGame _game = new();
    private readonly Hand _hand;
    private readonly MultiStateUiController _button;
    /// <summary>
    /// Holds "refused" for a failure, or the text of the change info for a success.
    /// </summary>
    private readonly List<string> _heard = [];

    public PayingTests()
    {
        _hand = new Hand(_game.Host, bringsEvents: false);
        _button = Content.Load<SceneObject>("Widgets/PayButton")!.Instantiate(ScreensManager.Instance.Object).Get<MultiStateUiController>()!;
        _button.VisualRoot = ScreensManager.Instance;
        // This purpose comes back in the change info of a payment, where the double click test
        // looks for "Purpose:hat".
        _button.PurposeExt = "hat";
        _button.Create();
        _button.Show();
        _button.OnFailedEvent += () => _heard.Add("refused");
        // A window gives what was paid for and closes, which hides its buttons at once.
        _button.OnSuccessEvent += () =>
        {
            _heard.Add(_button.ChangeInfo.ToString());
            // The gem is the goods. A second success would show as a balance of 2.
            new CommonRewardEntity(MoneyGame.Reward("Gems"), 1).Collect(_button.ChangeInfo);
            _button.Hide();
        };
        CoinsCurrencyHandler.Instance.SetResource(30, MoneyGame.Change);
        _game.Host.Step();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void APlainButtonPaysWhatItSays()
    {
        var face = Content.Load<SceneObject>("Widgets/ButtonFace")!.Instantiate(ScreensManager.Instance.Object);
        var (button, words) = (face.Add<SpendButton>(), face.Find("label")!.Get<TextUniversal>()!);
        // Switches the "tap" object on when the price is zero, through the extension added below.
        var free = face.Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher().With("enabledObjects", new List<SceneObject> { face.Find("tap")! }));
        button.With("exts", new List<SpendButtonExt> { new ZeroSpendButtonExt().With("zeroSpendSwitcher", free) });
        button.With("spendText", words).With("spendSettings", Content.Load<SpendSettingsBase>("Economy/Prices/Coins")).VisualRoot = _button.VisualRoot;
        var told = new List<string>();
        button.OnPreSuccess += () => told.Add("paid");
        button.OnSuccess += () => told.Add("done");
        button.Show();
        // The first click takes 20 of the 30 coins. The second finds only 10 and is refused, so
        // each event is told once.
        foreach (var price in (double[])[20, 20])
        {
            button.SetSpendValue(price);
            button.SimulateThisClick();
        }
        Assert.Equal((10, false), (CoinsCurrencyHandler.Instance.Balance, button.CanSpend.Result));
        Assert.Equal(["paid", "done"], told);
        Assert.False(face.Find("tap")!.Active);
        // The zero price switches the "tap" object on at once, without a click.
        button.SetSpendValue(0);
        Assert.True(face.Find("tap")!.Active);
        button.Hide();
    }

    [Theory]
    [InlineData("Gems")]
    [InlineData("Coins")]
    public void APriceShowsWhatItIsPaidWith(string currency)
    {
        _button.SpendImpl!.SetSpendInfo(new CommonSpendInfo { Value = 20, Settings = Content.Load<SpendSettingsBase>($"Economy/Prices/{currency}") }, true);
        Assert.Same(MoneyGame.Reward(currency).UiInfo("").Sprite, _button.SpendImpl.Object.Find("icon")!.Get<Image>()!.Sprite);
    }

    /// <summary>The counter of somebody who has 2104 says 2.1K.</summary>
    [Theory]
    [InlineData(2109, "2.11K")]
    [InlineData(2100, "2.1K")]
    [InlineData(10.2, "11")]
    [InlineData(999_900, "1M")]
    [InlineData(4.7e15, "4.7aa")]
    public void APriceNeverLooksLowerThanItIs(double price, string text)
    {
        // Prices are rounded up, here to three digits: 2109 becomes 2.11K, not 2.1K. 999,900 would
        // become 1000K and therefore moves on to 1M.
        _button.SpendImpl!.SetSpendInfo(new CommonSpendInfo { Value = price, Settings = Content.Load<SpendSettingsBase>("Economy/Prices/Coins") }, true);
        Assert.Equal(text, _button.SpendImpl.Object.Find("label")!.Get<TextUniversal>()!.Text);
    }

    [Theory]
    [InlineData(12395, 5, "12.395K")]
    [InlineData(12395, 2, "13K")]
    [InlineData(123950, 2, "124K")]
    public void APriceHasTheDigitsOfWhatPaysIt(double price, int digits, string text) =>
        Assert.Equal(text, new SpendPremiumValueSettings().With("amountNumbers", digits).GetText(price));

    /// <summary>A window names the currency first and then the price, and leaves the face as it is.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void APriceThatIsNotKnownYetIsNotFree(bool wasFree)
    {
        var price = _button.SpendImpl!;
        _button.SetSpecificState(price);
        // A known price of zero moves the button to its free state.
        if (wasFree) price.SetSpendValue(0, false);
        price.SetSpendSettings(Content.Load<SpendSettingsBase>("Economy/Prices/Coins")!, false);
        // Naming the currency leaves the state alone: free stays free, and a price with no value
        // yet is not taken for zero.
        Assert.Equal(wasFree, _button.CurrentState == _button.FreeImpl);
        price.SetSpendValue(20, false);
        Assert.Same(price, _button.CurrentState);
    }

    [Theory]
    [InlineData(0, 1, false)]
    [InlineData(1, 1, true)]
    [InlineData(1, 2, false)]
    [InlineData(2, 2, true)]
    public void TicketsReplaceAnAdvertWhileThereAreEnough(double tickets, double price, bool isReplaced)
    {
        var place = new SceneObject("button", ScreensManager.Instance.Object);
        var (advert, ticket) = (place.Add<AdMultiButtonStateComponent>(), place.Add<AdSkipMultiButtonStateComponent>());
        var button = place.Add<MultiStateUiController>()
            .With("components", new List<MultiButtonStateComponent> { advert, ticket }).With("defaultState", advert);
        button.VisualRoot = ScreensManager.Instance;
        button.Create();
        button.Show();
        ticket.SetSkipAdValue(price);
        // The tickets change only after the button is shown, so the state has to follow the
        // balance. It needs at least the price: one ticket does not cover a price of two.
        AdSkipHandler.Instance.SetResource(tickets, MoneyGame.Change);
        Assert.Same(isReplaced ? ticket : advert, button.CurrentState);
    }

    [Fact]
    public void TheLastTicketPaysAsATicketAndThenTheAdvertComesBack()
    {
        var place = new SceneObject("button", ScreensManager.Instance.Object);
        var (advert, ticket) = (place.Add<AdMultiButtonStateComponent>(), place.Add<AdSkipMultiButtonStateComponent>().With("button", place.Add<Button>()));
        var button = place.Add<MultiStateUiController>()
            .With("components", new List<MultiButtonStateComponent> { advert, ticket }).With("defaultState", advert);
        button.VisualRoot = ScreensManager.Instance;
        // Set before the button is created, so the ticket state is already current when the click
        // comes.
        AdSkipHandler.Instance.SetResource(1, MoneyGame.Change);
        button.Create();
        button.Show();
        var paidBy = "";
        // Read inside the event, because spending the last ticket also brings the advert state
        // back. The purchase must still be booked as "adskip".
        button.OnSuccessEvent += () => paidBy = button.ChangeInfo.PurchaseType;
        place.Get<Button>()!.Click();
        Assert.Equal(("adskip", 0), (paidBy, AdSkipHandler.Instance.Balance));
        Assert.Same(advert, button.CurrentState);
    }

    /// <summary>Somebody who has 30 coins, and something that cannot be bought yet.</summary>
    [Theory]
    [InlineData(20, true)]
    [InlineData(40, false)]
    public void AButtonCanShowThatTheMoneyWouldBeEnough(double price, bool isEnough)
    {
        var place = new SceneObject("button", ScreensManager.Instance.Object);
        var lamp = new SceneObject("lamp", place);
        var enough = place.Add<SwitchableUiGoElement>().With("gameObjectsSwitcher", new ObjectsSwitcher { EnabledObjects = [lamp] });
        var paid = place.Add<SpendMultiButtonStateComponent>().With("exts", new List<SpendButtonExt> { new OnlySettingsSwitcherSpendButtonExt().With("switchable", enough) });
        var button = place.Add<MultiStateUiController>().With("components", new List<MultiButtonStateComponent> { paid }).With("defaultState", paid);
        button.VisualRoot = ScreensManager.Instance;
        button.Create();
        button.Show();
        // CanSpend joins named conditions, and one that is false is enough to make the result
        // false, whatever the balance.
        paid.CanSpend.SetValue("closed", false);
        paid.SetSpendInfo(Price(price), true);
        // The lamp looks at the money alone: 30 coins light it for a price of 20 and not for 40,
        // while the button stays unpayable in both cases.
        Assert.Equal((isEnough, false), (lamp.Active, paid.CanSpend.Result));
    }

    /// <summary>Nobody should see a price that cannot be paid.</summary>
    [Fact]
    public void AButtonWithoutTheWantedFaceShowsNone()
    {
        _button.SetSpecificState(_button.FreeImpl);
        var face = _button.FreeImpl!.Object;
        Assert.True(face.Active);
        _button.SetSpecificState<LockedMultiButtonStateComponent>();
        // The button has no locked state to switch to. It ends with no state at all, and the free
        // face it showed before is hidden too.
        Assert.Equal((null, false), (_button.CurrentState, face.Active));
    }

    /// <summary>
    /// An offer is two words: "price" with its amount, or "advert" with how it ends. A price of 10
    /// leaves 20 of the 30 coins and brings one gem, while 31 is one coin too much and changes
    /// nothing.
    /// </summary>
    [Theory]
    [InlineData("price 10", 20, 1, "coins")]
    [InlineData("price 31", 30, 0, "refused")]
    [InlineData("price 0", 30, 1, "free")]
    [InlineData("advert watched", 30, 1, "ad")]
    [InlineData("advert closed", 30, 0, "refused")]
    public void ADoubleClickPaysOnceAndBringsOne(string offer, double coins, double gems, string heard)
    {
        var words = offer.Split(' ');
        if (words[0] == "advert") new AdMultiStateInfo().FullInitState(_button);
        else new SpendMultiStateInfo(Price(double.Parse(words[1], System.Globalization.CultureInfo.InvariantCulture))).FullInitState(_button);
        _game.Host.Step();

        // Taken before the first click, so that the second one lands on the same face even if the
        // button has moved on or hidden itself.
        var place = _button.CurrentState!.Object;
        // No step runs between the two clicks, so the second comes before any time has passed.
        for (var i = 0; i < 2; i++) _hand.Click(place);
        if (words[1] == "closed") ScreensManager.Instance.GetScreen<AdvertPopup>()!.CloseInteract();
        // Long enough for an advert that was left open to count as watched.
        _game.Wait(8);

        Assert.Equal((coins, gems), (CoinsCurrencyHandler.Instance.Balance, PremiumMoneyHandler.Instance.Balance));
        // Needed because Assert.All also passes on an empty list.
        Assert.NotEmpty(_heard);
        // A refusal may be heard more than once. That a success came only once is shown by the
        // single gem above.
        Assert.All(_heard, h => Assert.EndsWith(gems > 0 ? $"Purpose:hat PurchaseType:{heard}]" : heard, h));
    }

    [Fact]
    public void ThePriceIsGreyUntilTheMoneyIsThere()
    {
        new SpendMultiStateInfo(Price(50)).FullInitState(_button);
        _game.Host.Step();
        var face = _button.CurrentState!.Object;
        Assert.Equal(("50", "ButtonGrey"), (face.Find("label")!.Get<Text>()!.Value, face.Get<Image>()!.Sprite!.Name));
        CoinsCurrencyHandler.Instance.AddResource(20, MoneyGame.Change);
        // 30 + 20 just reaches the price of 50, and the face turns green with the change itself,
        // without another step.
        Assert.Equal("ButtonGreen", face.Get<Image>()!.Sprite!.Name);
        Assert.Equal("Coin", face.Find("icon")!.Get<Image>()!.Sprite!.Name);
    }

    [Fact]
    public void APriceStandsBesideWhatThePlayerHas()
    {
        var place = new SceneObject("balance", ScreensManager.Instance.Object);
        place.Add<Text>();
        var text = place.Add<TextUniversal>();
        var indicator = place.Add<IndicatorComponent>();
        var price = place.Add<SpendMultiButtonStateComponent>().With("exts", new List<SpendButtonExt>
        {
            new BalanceAndSpendValueSpendButtonExt().With("spendText", text),
            new IndicatorSpendButtonExt().With("indicator", indicator),
        });
        // The price state is the only component and the default, so its two extensions are at work
        // as soon as the button is shown.
        var button = place.Add<MultiStateUiController>()
            .With("components", new List<MultiButtonStateComponent> { price }).With("defaultState", price);
        button.VisualRoot = ScreensManager.Instance;
        button.Create();
        button.Show();
        price.SetSpendInfo(Price(2109), true);
        Assert.Equal(("30/2.11K", false), (text.Text, indicator.IsNotification.Value));
        CoinsCurrencyHandler.Instance.AddResource(3_000_000_000, MoneyGame.Change);
        // The balance is not rounded up as a price is: 3,000,000,030 reads 3B. The indicator
        // lights because the balance now covers the price.
        Assert.Equal(("3B/2.11K", true), (text.Text, indicator.IsNotification.Value));
        button.Hide();
        CoinsCurrencyHandler.Instance.SetResource(7, MoneyGame.Change);
        // A hidden button does not follow the balance. Showing it again brings both the text and
        // the indicator up to date.
        Assert.Equal("3B/2.11K", text.Text);
        button.Show();
        Assert.Equal(("7/2.11K", false), (text.Text, indicator.IsNotification.Value));
    }

    /// <summary>
    /// A price in coins. The settings come from the content, so they match those of the game's own
    /// offers.
    /// </summary>
    private static CommonSpendInfo Price(double value) =>
        new() { Value = value, Settings = Content.Load<SpendSettingsBase>("Economy/Prices/Coins") };
}
