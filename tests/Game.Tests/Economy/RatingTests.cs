/*
 * Checks the factor that tells how well a level earns, both as a number and as the player sees it.
 * Tests write bonuses into the shared ProfitService, buy stalls and upgrades or apply upgrade data
 * directly, and then read a LevelRatingController or the texts and bars that Find and Read fetch
 * from a screen. A Player is made for each test and disposed after it, since level, purse and
 * bonuses belong to the one running game.
 */
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>How well the level earns, as the player reads it below the money.</summary>
[Collection(RunningGame.Name)]
public sealed class RatingTests : IDisposable
{
    /// <summary>
    /// The test runner makes a new instance of the class for each test, so each begins with its own
    /// rich player.
    /// </summary>
    private readonly Player _shopper = Player.Rich();

    public void Dispose() => _shopper.Dispose();

    /// <summary>
    /// The range gives the factor at which the bar is full: 300 / 100 = 3. Income 2 is then (2 - 1)
    /// / (3 - 1) = 0.5 of the way, 5 stops at 1, and 2 with a festival of 0.5 makes 3 and fills the
    /// bar. Where both ends are equal there is no way to go, and the ratio is 1.
    /// </summary>
    [Theory]
    [InlineData(100, 300, 2, 0.5f)]
    [InlineData(150, 300, 1, 0)]
    [InlineData(100, 300, 5, 1)]
    [InlineData(200, 200, 1, 1)]
    [InlineData(100, 300, 2, 1, 0.5f)]
    public void BonusesCountBesideWhatTheLevelExpects(double fewest, double most, float income, float ratio, float festival = 0)
    {
        Player.Level.Setup.ProfitRatingRange = new MinMaxDouble(fewest, most);
        // Written less 1, because the bonus is added to a base of 1.
        ProfitService.Instance.IncomeProfit.WriteValue("hat", "skins", income - 1);
        var rating = new LevelRatingController();
        rating.Create(Player.Level);
        rating.Initialize();
        // Comes after Initialize on purpose: the rating has to take in a bonus that changes later,
        // and it multiplies, 2 * (1 + 0.5) = 3.
        ProfitService.Instance.AllStationsIncomeMult.WriteValue("fair", "festival", festival);
        Assert.Equal((income * (1 + festival), ratio), (rating.Current, rating.Ratio));
    }

    /// <summary>
    /// The greatest factor is 300 / 100 = 3, written as 300 in percent and as 3 plainly.
    /// </summary>
    [Theory]
    [InlineData(ValueVisualType.Percent, "up to 300")]
    [InlineData(ValueVisualType.None, "up to 3")]
    public void AViewCanSayWhatTheLevelExpects(ValueVisualType type, string expected)
    {
        Player.Level.Setup.ProfitRatingRange = new MinMaxDouble(100, 300);
        var rating = new LevelRatingController();
        rating.Create(Player.Level);
        rating.Initialize();
        var shown = Content.Load<SceneObject>("Widgets/Label")!.Instantiate(ScreensManager.Instance.Object);
        // The fields are set by name before Initialize, which writes the text that is checked.
        shown.Add<ProfitRatingView>().With("exts1", new List<ProfitRatingViewExt>
        {
            new MaxValueViewExt().With("text", shown.Get<TextUniversal>()).With("textFormat", "up to {0}").With("visualType", type),
        }).Initialize(rating, ScreensManager.Instance);
        Assert.Equal(expected, shown.Get<TextUniversal>()!.Text);
    }

    [Fact]
    public void WhatTheLevelEarnsIsSeenWhereOneBuysAndItsPricesAreExplained()
    {
        // There is nothing to tell of the income before the second stall, which brings the first boost.
        Assert.False(Find("GameScreen", "income").Find("pill")!.ActiveInHierarchy);
        foreach (var stall in new[] { "milk", "eggs" }) _shopper.Buy(stall);
        // Clicks the boxes open before the income is read.
        foreach (var box in Player.Level.Object.GetBelow<ContentBox>()) box.ProcessInputClick();
        _shopper.Step(2);
        // The second stall makes the pill appear, with an empty bar, as no upgrade has been
        // bought.
        Assert.Equal((Earned(), 0), Read("GameScreen"));
        _shopper.Press(Find("GameScreen", "upgrades"));
        var before = Earned();
        // The first element is looked up again for each press, since a purchase can change the
        // list.
        for (var i = 0; i < 2; i++) _shopper.Press(Player.Popup<BoostersPopup>().Elements[0].Object.Find("buy")!, 1);
        _shopper.Step(1);
        Assert.NotEqual(before, Earned());
        // The second one doubles what one of the stalls earns, which is half of its way.
        Assert.Equal((Earned(), MathF.Round(Player.Level.StationsController.StationWeight / 2, 3)), Read(nameof(BoostersPopup)));
        _shopper.Press(Find(nameof(BoostersPopup), "close"));

        // A boost doubles what is there.
        ProfitService.Instance.IncomeBooster.WriteValue("test", "boost", 2);
        _shopper.Press(Find("GameScreen", "income").Find("pill")!);
        // Clothes and cards add to the same sum.
        ProfitService.Instance.IncomeProfit.WriteValue("hat", "skins", 0.5f);
        ProfitService.Instance.IncomeProfit.WriteValue("goat", "barn", 0.3f);
        var rows = new[] { "worn", "cards", "talents", "boosts" }.Select(static row => Find(nameof(ProfitRatingPopup), row).Find("factor")!.Get<TextUniversal>()!.Text).ToArray();
        Assert.Equal(["+50%", "+30%", "+0%", "x2"], rows);
        // Bonuses of one kind are added and the boost multiplies the sum: (1 + 0.5 + 0.3) * 2 =
        // 3.6.
        Assert.Equal("= x3.6", Find(nameof(ProfitRatingPopup), "now").Get<TextUniversal>()!.Text);
        Assert.Equal(4, Find(nameof(ProfitRatingPopup), "clothes").Children.Count);

        static string Earned() => StringUtils.BigNumberToString(Player.Level.Earnings.InMinuteNow) + " a minute";
    }

    /// <summary>
    /// The second upgrade of a stall brings less than the first, but does not take back what that has brought. Stars are no
    /// upgrades.
    /// </summary>
    [Fact]
    public void UpgradesNeverMakeTheNumberSmaller()
    {
        _shopper.Buy("milk");
        // Stands for a star. It triples the income, yet must leave no trace in the rating below.
        Player.Level.StationsController.GetStation("milk")!.IncomeMultiplier.Value *= 3;
        var config = Content.Load<UpgradeConfig>("Stations/Milk/Income")!;
        foreach (var value in new[] { 2, 1.25f }) config.UpgradeImpl.Apply(Player.Level, new AddStationIncomeUpgradeData { Value = value });
        // The two upgrades multiply, 2 * 1.25 = 2.5, which is 1.5 above the base and counts by the
        // station's weight. If the second replaced the first, only 0.25 would be left.
        Assert.Equal(1 + 1.5 * Player.Level.StationsController.StationWeight, Player.Level.RatingController.Current, 0.001);
    }

    /// <summary>A second day would begin at once and add nothing.</summary>
    [Fact]
    public void ADayOfDoubleIncomeIsSoldOnceAndShowsHowLongItLasts()
    {
        Doors.Open("Shop");
        PremiumMoneyHandler.Instance.SetResource(200, ResourceChangeInfo.EmptyCollect);
        ScreensManager.Instance.ShowPopup<ProfitRatingPopup>();
        _shopper.Step(1);
        var offer = Find(nameof(ProfitRatingPopup), "double");
        var panel = Find(nameof(ProfitRatingPopup), "panel").Get<Rectangle>()!;
        // Remembered before the purchase, because the panel has to shrink once the offer is gone.
        var height = panel.Size.Y;
        _shopper.Pay(offer.Find("buy")!);
        _shopper.Step(1);
        // The day costs 90 of the 200, and its offer disappears from the open popup.
        Assert.Equal((110, false), (PremiumMoneyHandler.Instance.Balance, offer.Active));
        Assert.True(panel.Size.Y < height);
        // The time above the money is that of the boost which ends first.
        var day = Find(nameof(ProfitRatingPopup), "day");
        // A little time has passed since the purchase, so less than a full day is left.
        Assert.StartsWith("23h", day.GetBelow<Text>()[0].Words, StringComparison.Ordinal);
        Assert.True(day.GetBelow<Text>()[0].IsWhole);
        _shopper.Press(Find(nameof(ProfitRatingPopup), "close"));
        var left = ScreensManager.Instance.Object.Find("bought")!.Find("left")!.GetBelow<Text>()[0];
        Assert.Equal("1d", left.Words);
        Assert.True(left.IsWhole);
        // A whole day away uses the boost up. Popups that are open on return are closed by force,
        // so that the rating popup can be opened afresh with its offer back and the day hidden.
        _shopper.LeaveFor("1.00:00");
        ScreensManager.Instance.CloseAllPopupsForce();
        ScreensManager.Instance.ShowPopup<ProfitRatingPopup>();
        Assert.Equal((true, false), (Find(nameof(ProfitRatingPopup), "double").Active, day.ActiveInHierarchy));
    }

    /// <summary>
    /// The screen must have been made already: the exclamation marks check nothing, and a missing
    /// one ends the test with a null reference.
    /// </summary>
    private static SceneObject Find(string screen, string name) => ScreensManager.Instance.GetExistedScreen(screen)!.Object.Find(name)!;

    /// <summary>
    /// Rounds the bar to three places, so that it can be compared by equality within a tuple.
    /// </summary>
    private static (string Words, float Bar) Read(string screen)
    {
        var pill = Find(screen, "income").Find("pill")!;
        return (pill.Find("words")!.Get<TextUniversal>()!.Text, MathF.Round(pill.Find("fill")!.Get<Image>()!.Amount, 3));
    }
}
