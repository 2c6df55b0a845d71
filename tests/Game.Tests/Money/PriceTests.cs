/*
 * Covers prices made of more than one part or that grow. A group asks each member for the same
 * amount and gives one answer for all of them, leaving no member charged when another fails. Each
 * test sets the balances, pays, and compares the answer with what is left.
 */
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Money;

[Collection(RunningGame.Name)]
public sealed class PriceTests : IDisposable
{
    private readonly MoneyGame _game = new();

    private static CoinsCurrencyHandler Coins => CoinsCurrencyHandler.Instance;

    private static KeysCurrencyHandler Keys => KeysCurrencyHandler.Instance;

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(10, 10, true, 0, 0)]
    [InlineData(10, 5, false, 10, 5)]
    public void AGroupIsPaidByAllOrByNobody(double coins, double keys, bool isPaid, double coinsLeft, double keysLeft)
    {
        Coins.SetResource(coins, MoneyGame.Change);
        Keys.SetResource(keys, MoneyGame.Change);
        var answers = new List<bool>();
        Price("Coins", "Keys").TrySpendValue(new SpendInfo(answers.Add, 10, MoneyGame.Change));
        Assert.Equal([isPaid], answers);
        // With 10 coins and 5 keys for a price of 10 each, the keys fall short and the coins stay
        // untouched.
        Assert.Equal((coinsLeft, keysLeft), (Coins.Balance, Keys.Balance));
    }

    /// <summary>Whoever sells counts the steps.</summary>
    [Theory]
    [InlineData(0, 10)]
    [InlineData(1, 15)]
    [InlineData(3, 25)]
    public void APriceRisesStepByStep(int steps, double price)
    {
        var settings = new IncreasedSpendMainValueSettings().With("mainCurrencyValue", 10).With("increaseDeltaValue", 5);
        // The price is 10 plus 5 for each step, so three steps give 25, the whole balance.
        settings.SpendOffsetMultiplier = steps;
        Coins.SetResource(25, MoneyGame.Change);
        // The amount in the SpendInfo is 0; what is taken comes from the settings.
        settings.TrySpendDefault(new SpendInfo(static isPaid => Assert.True(isPaid), 0, MoneyGame.Change));
        Assert.Equal((price, 25 - price), (settings.SpendValue, Coins.Balance));
    }

    /// <summary>The coins are paid before anybody knows whether the advert will be watched.</summary>
    [Theory]
    [InlineData(false, 25)]
    [InlineData(true, 15)]
    public void WhoGivesUpOnTheAdvertGetsTheCoinsBack(bool isWatched, double coinsLeft)
    {
        Coins.SetResource(25, MoneyGame.Change);
        var answers = new List<bool>();
        Price("Coins", "Advert").TrySpendValue(new SpendInfo(answers.Add, 10, MoneyGame.Change));
        // No answer comes while the advert is still open.
        Assert.Empty(answers);
        _game.Wait(isWatched ? 7 : 2);
        ScreensManager.Instance.GetScreen<AdvertPopup>()!.CloseInteract();
        _game.Wait(1);
        Assert.Equal([isWatched], answers);
        // A watched advert leaves 25 - 10 = 15. Closing it early gives the 10 back.
        Assert.Equal(coinsLeft, Coins.Balance);
    }

    private static GroupSpendValueSettings Price(params string[] members) => new GroupSpendValueSettings()
        .With("spends", members.Select(name => Content.Load<SpendSettingsBase>("Economy/Prices/" + name)!).ToList());
}
