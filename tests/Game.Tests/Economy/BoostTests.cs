/*
 * Checks how long income boosts last, how they follow one another and what they do to the income,
 * with the clock moved forwards, backwards and across restarts. Activate buys whatever the main
 * screen has to give at that moment, Pass and Restart move the time, and the saved state lives on
 * the memory disk shared by the games of one test. The main screen's boost is compared as a tuple
 * of its current entity, the minutes left and the adverts left.
 */
using Farmstead.Economy;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Economy;

/// <summary>The real boosts: the first one brings 3 minutes, an advert 12, then it rests for six.</summary>
[Collection(RunningGame.Name)]
public sealed class BoostTests : IDisposable
{
    private readonly MemoryDisk _disk = new();
    private MoneyGame _game;

    public BoostTests() => _game = new MoneyGame(_disk);

    private static IncomeBoosterController Boosts => ProfitService.Instance.IncomeBoosterController;

    private static InGameBoosterController MainScreen => Boosts.InGameBoosterController;

    private static (EntityType, int, int) MainScreenState =>
        (MainScreen.CurrentEntity.Value!.Type, (int)Math.Ceiling(MainScreen.TimeLeft.Value.TotalMinutes), MainScreen.InGameSaveData.LimitedLeft.Value);

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheBoostOfTheMainScreenIsFreeOnceThenForAdvertsAndThenRests()
    {
        Assert.Equal((EntityType.Free, 0, 1), MainScreenState);
        Activate(1);
        Assert.Equal((EntityType.Limited, 3, 1), MainScreenState);
        // The free boost is left to run out first, so the 12 minutes are those of the advert
        // alone.
        _game.Pass(TimeSpan.FromMinutes(3));
        Activate(1);
        Assert.Equal((EntityType.Offer, 12, 0), MainScreenState);
        Assert.True(MainScreen.OfferEntity.IsNotification.Value);

        // Time goes on while the game is closed: 12 - 5 = 7 minutes are left.
        _game = _game.Restart(_disk, TimeSpan.FromMinutes(5));
        Assert.Equal((EntityType.Offer, 7, 0), MainScreenState);
        Assert.True(MainScreen.OfferEntity.IsNotification.Value);
        // 13 minutes after the advert the boost is over but the rest is not; the next five make up
        // the 18 after which an advert is free again.
        _game.Pass(TimeSpan.FromMinutes(8));
        Assert.Equal((EntityType.Offer, 0, 0), MainScreenState);
        _game.Pass(TimeSpan.FromMinutes(5));
        Assert.Equal((EntityType.Limited, 0, 1), MainScreenState);
    }

    [Fact]
    public void ItRestsNoLongerBecauseTheClockWasSetBack()
    {
        // The boosts are started on a clock 30 days ahead. Once it is set back, 19 minutes must be
        // enough for the 18 of boost and rest, or the button would be shut for a month.
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(30));
        Activate(2);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromDays(-30));
        _game.Pass(TimeSpan.FromMinutes(19));
        Assert.Equal((EntityType.Limited, 1), (MainScreen.CurrentEntity.Value!.Type, MainScreen.InGameSaveData.LimitedLeft.Value));
    }

    /// <summary>Earlier versions had two adverts before the rest.</summary>
    [Fact]
    public void AnotherNumberOfAdvertsCountsFromTheNextStartOn()
    {
        Activate(1);
        // The saved number is higher than the one in use now; the next start brings it down to 1
        // and leaves the running boost alone.
        MainScreen.InGameSaveData.LimitedLeft.Value = 2;
        _game = _game.Restart(_disk);
        Assert.Equal((EntityType.Limited, 3, 1), MainScreenState);
    }

    /// <summary>No advert is watched for nothing: the next one has to wait until there is room for all its minutes.</summary>
    [Fact]
    public void OwnersOfTheLastingBoostWatchAsManyAdvertsAsTheyLikeForAnHourAtMost()
    {
        Activate(1);
        MoneyGame.Reward("LastingBoost").Collect(MoneyGame.Change);
        // To the 3 minutes of the free boost come two adverts of 20 each, which makes 43. A third
        // would make 63, more than the hour, so the other attempts do nothing.
        Activate(9);
        Assert.Equal((EntityType.Full, 43, 1), MainScreenState);
        // Room for 20 more minutes comes when 40 are left, three minutes from now.
        Assert.Equal(3, MainScreen.FullEntity.RestTime.Value.TotalMinutes, 0.1);
        // A little more than three minutes leaves 39.9, so just one advert fits and the sum of
        // 59.9 is rounded up to 60.
        _game.Pass(TimeSpan.FromMinutes(3.1));
        Activate(9);
        Assert.Equal((EntityType.Full, 60, 1), MainScreenState);
        // Half as much again turns the 20 minutes of an advert into 30.
        ProfitService.Instance.DurationRewardsMult.WriteValue("hat", "skins", 0.5f);
        Assert.Equal(TimeSpan.FromMinutes(30), MainScreen.PremiumEntity.RealDuration.Value);
    }

    [Theory]
    [InlineData(0, 0, 60)]
    [InlineData(20, 0, 40)]
    [InlineData(90, 0, 30)]
    [InlineData(0, 3000, 60)]
    [InlineData(90, 3000, 30)]
    public void TheSecondPurchaseAddsToWhatIsLeftOfTheFirst(int minutesBetween, int minutesSetBack, int expected)
    {
        Boosts.SmallBooster.PurchaseSimple();
        _game.Pass(TimeSpan.FromMinutes(minutesBetween));
        _game.Pass(TimeSpan.FromMinutes(-minutesSetBack));
        Boosts.SmallBooster.PurchaseSimple();
        Assert.Equal(expected, Boosts.SmallBooster.TimeLeft.Value.TotalMinutes, 0.1);
    }

    [Fact]
    public void ATrialDayLastsADayWhateverTheClockSays()
    {
        MoneyGame.Reward("BoostTrial").Collect(MoneyGame.Change);
        // Going back in time neither ends the trial nor makes it longer: one further day finishes
        // it, and going back again does not revive it.
        _game.Pass(TimeSpan.FromDays(-30));
        Assert.True(Boosts.ForeverBooster.IsActive.Value);
        _game.Pass(TimeSpan.FromDays(1));
        Assert.False(Boosts.ForeverBooster.IsActive.Value);
        _game.Pass(TimeSpan.FromDays(-30));
        Assert.False(Boosts.ForeverBooster.IsActive.Value);
    }

    [Fact]
    public void BoostsThatRunTogetherAddUp()
    {
        var profits = ProfitService.Instance;
        var money = Content.Load<SceneObject>("Screens/Bases/SharedMoney")!.Instantiate(ScreensManager.Instance.Object);
        foreach (var shown in (IScreenComponent[])[money.GetBelow<BoosterMultiplierUiElement>()[0], money.GetBelow<BoughtBoostTimeUiElement>()[0]])
        {
            // The two parts are created and shown by hand, since here they stand outside a screen.
            shown.Create();
            shown.Show();
        }
        Assert.Equal(("", ""), (Read("factor"), Read("left")));
        Activate(1);
        // The main screen's boost doubles the income and makes the workers faster by a tenth; the
        // bought one below acts on the income alone.
        Assert.Equal((true, 2d, 1.1f, "x2"), (Boosts.IsActiveAd.Value, profits.IncomeMultiplier.Value, profits.WorkerSpeed.Value, Read("factor")));
        Boosts.LargeBooster.PurchaseSimple();
        Assert.Equal((4, "x4"), (profits.IncomeMultiplier.Value, Read("factor")));
        // The button shows the clock of the boost that was bought, though that of the main screen ends sooner.
        Assert.Equal("4h", Read("left"));
        // After an hour the main screen's boost is gone and the bought one goes on, so the factor
        // falls from 4 to 2 and the speed back to 1.
        _game.Pass(TimeSpan.FromHours(1));
        Assert.Equal((false, 2d, 1f, "x2"), (Boosts.IsActiveAd.Value, profits.IncomeMultiplier.Value, profits.WorkerSpeed.Value, Read("factor")));
        Assert.Equal("3h", Read("left"));
        _game.Pass(TimeSpan.FromHours(4));
        Assert.Equal(("", ""), (Read("factor"), Read("left")));

        // A part that is missing or switched off reads as an empty text, which is how the test
        // sees that nothing is shown.
        string Read(string name) => money.Find(name) is { Active: true } seen ? seen.GetBelow<TextUniversal>()[0].Text : "";
    }

    private static void Activate(int times)
    {
        // The entity is looked up on each round, because a purchase can change it: two rounds at
        // the start take the free boost and then the advert.
        for (; times > 0; times--) MainScreen.CurrentEntity.Value!.ProcessPurchase(MoneyGame.Change);
    }
}
