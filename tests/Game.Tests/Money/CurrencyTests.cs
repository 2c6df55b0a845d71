/*
 * Checks the money handlers through their static instances: how a balance changes, when listeners
 * are told, and when a payment is refused. Coins and gems hold balances of their own, while the
 * level's money passes calls on to whichever handler is set as its current one. A test brings the
 * balance to a known value, changes it, then compares the balance with the collected updates. An
 * update carries the new balance, the one last told, and a flag that is true when the handler was
 * swapped.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Money;

/// <summary>
/// The handlers are shared static instances, so the collection matters: xUnit runs the tests of one
/// collection one after another, and two tests cannot move the same balance at once.
/// </summary>
[Collection(RunningGame.Name)]
public sealed class CurrencyTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each test case, so each case starts with its
    /// own game and disposes it afterwards.
    /// </summary>
    private readonly MoneyGame _game = new();

    /// <summary>
    /// A property, not a field, so the instance is looked up at each use and none is kept from an
    /// earlier game.
    /// </summary>
    private static CoinsCurrencyHandler Coins => CoinsCurrencyHandler.Instance;

    private static PremiumMoneyHandler Gems => PremiumMoneyHandler.Instance;

    private static LevelCurrencyHandler LevelMoney => LevelCurrencyHandler.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TheBalanceIsTheSumOfAllReportedChanges()
    {
        // With coins as the current handler, the reward in level currency and the spending through
        // LevelMoney also end up in the coins, so one sum covers all branches below.
        LevelMoney.CurrentHandler.Value = Coins;
        var reward = new CommonRewardEntity(MoneyGame.Reward("LevelCurrency"), 70);
        for (var i = 0; i < 200; i++)
        {
            var amount = Chance.Range(1, 60);
            switch (Chance.Range(0, 7))
            {
                case 0: Coins.AddResource(amount, MoneyGame.Change); break;
                case 1: Coins.RemoveResource(amount, MoneyGame.Change); break;
                case 2: Coins.SetResource(amount, MoneyGame.Change); break;
                case 3: Coins.CollectWithoutUpdateBalance(amount, MoneyGame.Change); break;
                case 4: Coins.TrySpend(new SpendInfo(null, amount, MoneyGame.Change)); break;
                case 5: reward.CollectSilent(MoneyGame.Change); break;
                default: LevelMoney.TrySpendValue(new SpendInfo(static _ => { }, amount, MoneyGame.Change)); break;
            }
        }
        Assert.Equal(Coins.Balance, _game.Changes["coins_change"].Sum());
        Assert.Equal(Coins.Balance, LevelMoney.Balance);

        // What is given in silence is told with the next change.
        var updates = new List<CurrencyUpdateData>();
        // Emptied before the listener is added, so this change is not recorded. The silent 70 and
        // the 5 then arrive as one update from 0 to 75.
        Coins.SetResource(0, MoneyGame.Change);
        Coins.UpdateBalance += updates.Add;
        reward.CollectSilent(MoneyGame.Change);
        Coins.AddResource(5, MoneyGame.Change);
        Assert.Equal([new CurrencyUpdateData(75, 0, false)], updates);
    }

    [Theory]
    [InlineData(10, 10, true, 0)]
    [InlineData(10, 10.5, false, 10)]
    [InlineData(10, 0, true, 10)]
    public void OnlyPayingAsksWhetherThereIsEnough(double balance, double price, bool isPaid, double left)
    {
        Coins.SetResource(balance, MoneyGame.Change);
        var answers = new List<bool>();
        Coins.TrySpendValue(new SpendInfo(answers.Add, price, MoneyGame.Change));
        Assert.Equal([isPaid], answers);
        Assert.Equal(left, Coins.Balance);
        // Without a callback nothing is taken: with 10 in hand and 0.5 asked, the balance is still
        // 10.
        Coins.TrySpendValue(new SpendInfo(null, 0.5, MoneyGame.Change));
        Assert.Equal(left, Coins.Balance);
        // Removing does not ask for cover, so 0 becomes -20 and 10 becomes -10.
        Coins.RemoveResource(20, MoneyGame.Change);
        Assert.Equal(left - 20, Coins.Balance);
    }

    [Fact]
    public void WhatIsPaidForComesWhateverACounterDoes()
    {
        LevelMoney.CurrentHandler.Value = Coins;
        Coins.SetResource(10, MoneyGame.Change);
        LevelMoney.OnUpdateBalanceEvent += static () => throw new InvalidOperationException("It shows the balance and fails.");
        var answers = new List<bool>();
        LevelMoney.TrySpendValue(new SpendInfo(answers.Add, 4, MoneyGame.Change));
        // The payer gets the answer although a listener threw. The exception ends up among the
        // host's errors, exactly once.
        Assert.Equal([true], answers);
        Assert.Contains("shows the balance and fails", Assert.Single(_game.Host.TakeErrors()));
    }

    [Fact]
    public void AConditionFollowsTheBalance()
    {
        var condition = new CurrencyBalanceCondition().With("currency", MoneyGame.Reward("Coins")).With("balanceRange", new MinMaxDouble(10, 20));
        // The result is live: it is read again after each new balance, without building the
        // container anew.
        var answer = new ConditionsContainer([condition]).IsSuccess;
        var answers = new[] { 9.0, 10, 20, 21 }.Select(balance =>
        {
            Coins.SetResource(balance, MoneyGame.Change);
            return answer.Value;
        });
        // Both ends of the range belong to it: 10 and 20 pass, 9 and 21 do not.
        Assert.Equal([false, true, true, false], answers);
        // A condition that was given no currency fails instead of passing.
        Assert.False(CommonConditionsUtils.IsConditionsSuccess([new CurrencyBalanceCondition()]));
    }

    [Fact]
    public void AHeldStoreTellsAllChangesAtOnceWhenItIsLetGo()
    {
        Coins.SetResource(10, MoneyGame.Change);
        var updates = new List<CurrencyUpdateData>();
        Coins.UpdateBalance += updates.Add;
        Coins.SwitchHandlerRefresh(false, true);
        // Holding twice needs only one release, so holds are not counted.
        Coins.SwitchHandlerRefresh(false, true);
        Coins.AddResource(5, MoneyGame.Change);
        Coins.AddResource(7, MoneyGame.Change);
        // The balance moves at once, 10 + 5 + 7 = 22; only the telling waits.
        Assert.Equal((22, 0), (Coins.Balance, updates.Count));
        ((IRefreshableHandler)Coins).EnableHandlerRefresh();
        Assert.Equal([new CurrencyUpdateData(22, 10, false)], updates);
    }

    [Fact]
    public void TheLevelsMoneyIsThatOfTheLevelInPlay()
    {
        Coins.SetResource(3, MoneyGame.Change);
        Gems.SetResource(8, MoneyGame.Change);
        // Events are counted before there is a level.
        AnalyticsManager.Instance.SendEvent("test");
        LevelMoney.CurrentHandler.Value = Coins;
        var updates = new List<CurrencyUpdateData>();
        LevelMoney.UpdateBalance += updates.Add;
        LevelMoney.CurrentHandler.Value = Gems;
        Coins.AddResource(1, MoneyGame.Change);
        // The swap itself is told as 8 to 8 with the flag set. The coin added after it is not
        // heard, because the level's money no longer follows the coins.
        Assert.Equal([new CurrencyUpdateData(8, 8, true)], updates);
        LevelMoney.AddResource(2, MoneyGame.Change);
        Assert.Equal((4, 10), (Coins.Balance, Gems.Balance));
        Assert.Equal(new CurrencyUpdateData(10, 8, false), updates[1]);
        Assert.Equal("gems", MoneyGame.Reward("LevelCurrency").Id);

        // Whoever holds the level's money holds it for nobody else.
        Gems.UpdateBalance += updates.Add;
        // The hold is placed while gems are current and then the handler is swapped. The gems must
        // still tell their own change from 10 to 11, and the single entry shows that LevelMoney
        // adds nothing to it.
        LevelMoney.SwitchHandlerRefresh(false, true);
        LevelMoney.CurrentHandler.Value = Coins;
        updates.Clear();
        Gems.AddResource(1, MoneyGame.Change);
        Assert.Equal([new CurrencyUpdateData(11, 10, false)], updates);
    }
}
