/*
 * Checks that money outlasts whatever happens between two runs of the game: a takeover from an
 * older kind of save, a normal close, a lost journal, odd numbers in a record, tips not yet
 * collected and a restart within one process. Most tests prepare a MemoryDisk or old saves, start
 * a game on it and read the balance of a currency handler. Where a second run is needed, the first
 * one has to be closed before Restart hands its disk on. The handlers are reached through static
 * instances, so they belong to the game that was started last.
 */
using Farmstead.Cafe;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;
using Farmstead.Saving;

namespace Farmstead.Game.Tests.Money;

/// <summary>
/// xUnit runs the tests of one collection one after another, which matters here because the games
/// share static instances.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class SavedMoneyTests
{
    [Theory]
    [InlineData(250d, 250)]
    [InlineData(250f, 250)]
    [InlineData(250, 250)]
    [InlineData("250", 0)]
    [InlineData(null, 0)]
    public void MoneyOfAnOlderGameIsTakenOverWhateverKindOfNumberItWas(object? saved, double expected)
    {
        // OldGame throws when it is asked for another type than the one it holds. A saved 250f
        // therefore has to be found although asking for a double fails, while the text "250" is no
        // number and leaves the purse at 0.
        using var game = new MoneyGame(prepare: () => OutsideServices.Current.LegacySaves = new OldGame(saved));
        Assert.Equal(expected, CoinsCurrencyHandler.Instance.Balance);
    }

    [Fact]
    public void MoneyIsThereAgainAfterTheGameWasClosed()
    {
        var disk = new MemoryDisk();
        var game = new MoneyGame(disk);
        PremiumMoneyHandler.Instance.AddResource(12, MoneyGame.Change);
        game.Close();
        using var next = new MoneyGame(disk.Restart());
        Assert.Equal(12, PremiumMoneyHandler.Instance.Balance);
    }

    /// <summary>Nothing is left of the save but its records' own files, and of those not even the one about the save itself.</summary>
    [Theory]
    [InlineData("{\"Balance\":340.5}", 340.5)]
    [InlineData("{\"Balance\":\"NaN\"}", 0)]
    [InlineData("{\"Balance\":\"Infinity\"}", 0)]
    public void ALostJournalCostsNoMoneyAndNoPurseHoldsWhatIsNoAmount(string saved, double expected)
    {
        var disk = new MemoryDisk();
        // The record is written straight to its own file and no journal is beside it, so the
        // balance has to come from this file alone. NaN and Infinity can be read as numbers but
        // must end as 0, since any later sum with them would be spoilt.
        disk.Replace("MainCurrencySaveData.stovasave", BinarySaveFormat.Write(saved));
        using var game = new MoneyGame(disk);
        Assert.Equal(expected, CoinsCurrencyHandler.Instance.Balance);
    }

    [Fact]
    public void HalfAGemInASaveIsAWholeOne()
    {
        var disk = new MemoryDisk();
        // 130.5 tells the ways of rounding apart: cutting off would give 130, and so would
        // rounding halves to the even number. 131 is expected, so that nobody loses half a gem.
        disk.Replace("PremiumCurrencySaveData.stovasave", BinarySaveFormat.Write("{\"Balance\":130.5}"));
        using var game = new MoneyGame(disk);
        Assert.Equal(131, PremiumMoneyHandler.Instance.Balance);
    }

    [Fact]
    public void TipsThatLieThereWhenTheGameClosesLieThereAtTheNextStart()
    {
        var disk = new MemoryDisk();
        double before;
        using (var game = new StartedGame(disk: disk))
        {
            var point = Player.Level.Object.GetBelow<CustomerCounter>()[0].PointsIEnumerable.First().TipsPoint!;
            // Added up and taken off again, these numbers leave a rest.
            foreach (var tip in new[] { 0.1, 0.2, 0.3 }) point.AddTips(new CommonRewardEntity(MoneyGame.Reward("LevelCurrency"), tip), false);
            // This collects the three small tips, so that the save can be checked for an entry
            // left over by the rest, and the balance can be noted before new tips are laid down.
            point.CurrentElement!.ProcessInputClick();
            game.Host.Step(20);
            Assert.Empty(Player.Level.SaveData.Tips);
            before = LevelCurrencyHandler.Instance.Balance;
            // These two tips are of different currencies and are left lying when the game quits.
            // They must be in neither purse at the next start, which is why the balance was noted
            // before them.
            point.AddTips(new CommonRewardEntity(MoneyGame.Reward("LevelCurrency"), 15), false);
            point.AddTips(new CommonRewardEntity(MoneyGame.Reward("Gems"), 2), false);
            game.Host.Host.Application.Quit();
        }
        // The first start only looks and quits, the second one collects. So the tips have to live
        // through a run in which nobody touched them, and must not be paid out by the start
        // itself.
        for (var start = 0; start < 2; start++)
        {
            disk = disk.Restart();
            using var next = new StartedGame(disk: disk);
            Assert.Equal((before, 0), (LevelCurrencyHandler.Instance.Balance, PremiumMoneyHandler.Instance.Balance));
            if (start == 1)
            {
                // Single also proves that both currencies lie in one element. One click collects
                // the 15 and the 2 gems, and the text is read while the tips are still on their
                // way to the purses.
                Player.Level.Object.GetBelow<TipElement>().Single().ProcessInputClick();
                next.Host.Step(4);
                Assert.Equal("+15", Player.Level.CanvasUiSpawnObjectsRoot!.Object.GetBelow<CollectOrderInfo>().Single().Text.Text);
                next.Host.Step(6);
                Assert.Equal((before + 15, 2), (LevelCurrencyHandler.Instance.Balance, PremiumMoneyHandler.Instance.Balance));
            }
            next.Host.Host.Application.Quit();
        }
    }

    [Fact]
    public void APriceIsPaidFromTheNewPurseAfterARestart()
    {
        using var game = new StartedGame();
        var price = Content.Load<SpendSettingsBase>("Economy/Prices/Coins")!;
        var old = price.Implementation;
        // The 30 is set before the restart and has to be carried over. If the price still held on
        // to the purse of the earlier run, the new balance would stay at 30 instead of falling to
        // 30 - 10 = 20.
        CoinsCurrencyHandler.Instance.SetResource(30, MoneyGame.Change);
        _ = GameManager.TryRestartGame();
        game.Host.Step();
        game.StepUntilPlayable();
        // The price object itself lives on through the restart, so it has to replace its
        // implementation, which belongs to the earlier run.
        Assert.NotSame(old, price.Implementation);
        price.TrySpendValue(new SpendInfo(null, 10, MoneyGame.Change));
        Assert.Equal(20, CoinsCurrencyHandler.Instance.Balance);
    }

    private sealed class OldGame(object? saved) : ILegacySaves
    {
        /// <summary>
        /// Other keys and a saved null get the default. A value of the type asked for is returned,
        /// and a value of another type throws: with the int 250, Load of a double fails and Load of
        /// an int succeeds.
        /// </summary>
        public T Load<T>(string key, string file, T defaultValue) =>
            key != "CURRENCY_MAIN" || saved is null ? defaultValue : saved is T value ? value : throw new InvalidOperationException();
    }
}
