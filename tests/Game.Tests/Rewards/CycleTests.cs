/*
 * Plays cycle rewards against a game whose clock is moved by hand. Most tests build a cycle
 * through Open, take its gift through Take and look at the state it moves to; others go through
 * the shop or the chest popup. A cycle lives only until it is disposed, while its save data stays
 * in the test, so opening it again stands for a restart. The game is reached through static
 * instances, which is why the class shares a collection that xUnit does not run in parallel.
 */
using Farmstead.Core;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Services;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Game.Tests.Rewards;

/// <summary>Gifts that come again, taken by somebody who is greedy and comes and goes.</summary>
[Collection(RunningGame.Name)]
public sealed class CycleTests : IDisposable
{
    private static readonly ResourceChangeInfo Taken = new("test");

    /// <summary>
    /// xUnit makes a new test object for each case, so progress is kept between cycles of one case
    /// but not between cases.
    /// </summary>
    private readonly CycleRewardSaveData _save = new();
    private StartedGame _game = new();

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// The game is closed meanwhile each time, and setting the clock back neither brings a gift nor makes it later.
    /// </summary>
    [Theory]
    [InlineData("Basket")]
    [InlineData("Can")]
    public void AGiftIsThereOnceInItsTime(string name)
    {
        // The wait is the unit for the steps below, so the same factors suit a gift of eight hours
        // and one of two.
        var (closed, gifts) = (name == "Basket" ? TimeSpan.FromHours(8) : TimeSpan.FromHours(2), 0);
        // After the gift at 0, a wait of 0.9 is too short and 0.2 more makes 1.1. Going back by 5
        // brings nothing, yet 0.9 and 0.2 after that are again enough, although the clock still
        // stands before the last gift. Thirty waits at once bring a single gift.
        foreach (var (away, isThere) in ((double, bool)[])[(0, true), (0.9, false), (0.2, true), (-5, false), (0.9, false), (0.2, true), (30, true)])
        {
            CommonDateManager.Instance.AddDebugTime(closed * away);
            var cycle = Open(name);
            // The factor is part of the comparison so that a failure tells which step it was. Only
            // the basket is expected to notify.
            Assert.Equal((away, isThere, isThere && name == "Basket"), (away, cycle.StatesController.CurrentState.Value is RewardState, cycle.IsNotification.Value));
            var before = See();
            var state = (CycleRewardBaseState)cycle.StatesController.CurrentState.Value!;
            if (state is RewardState)
            {
                // The second call reaches a state that has already been left, and must not push
                // the cycle out of its cooldown.
                state.CompleteState(Taken);
                state.CompleteState(Taken);
            }
            if (See() > before) gifts++;
            Assert.IsType<CooldownState>(cycle.StatesController.CurrentState.Value);
            cycle.Dispose();
        }
        Assert.Equal(4, gifts);

        static double See() => CoinsCurrencyHandler.Instance.Balance + PremiumMoneyHandler.Instance.Balance;
    }

    [Fact]
    public void TheGrowingChestFirstShowsTheLevelThatItHas()
    {
        var window = ScreensManager.Instance.ShowPopup<SpecialChestInfoPopup>(new SpecialChestInfoPopupShowInfo { ChestEntityExt = ShopManager.Instance.SpecialChest! })!;
        _game.Host.Step(5);
        // The first level is the one a new chest has, so its centre must lie inside the visible
        // list without any scrolling.
        var level = window.Object.GetBelow<SpecialChestInfoUiElement>()[0].Rectangle;
        Assert.True(ComponentUtils.GetRectBounds(window.Object.Find("list")!.Rectangle!).Contains(ComponentUtils.GetRectBounds(level).Center));
    }

    [Fact]
    public void TheShopKnowsAfterEachStartWhatWasTaken()
    {
        var disk = new MemoryDisk();
        // The hours count from one common start: 7.9 is too early for a wait of eight, 8.1 is
        // enough, and 8.2 is only 0.1 after the second gift.
        foreach (var (hours, isThere) in ((double, bool)[])[(0, true), (7.9, false), (8.1, true), (8.2, false)])
        {
            // The old game ends before the next one starts, because both use the same static
            // instances.
            _game.Dispose();
            _game = new StartedGame(disk: disk = disk.Restart(), later: TimeSpan.FromHours(hours));
            var basket = ShopManager.Instance.ChestSection.Entities.Exts.OfType<CycleRewardSectionEntity>().First().CycleRewardEntity;
            Assert.Equal((hours, isThere), (hours, basket.IsNotification.Value));
            if (isThere) Take<FreeState>(basket);
            _game.Host.Host.Application.Quit();
        }
    }

    [Fact]
    public void APartOfAStepBeginsAndEndsWithIt()
    {
        var cycle = Open("Basket");
        var (free, part) = ((CycleRewardBaseState)cycle.StatesController.CurrentState.Value!, new StepPart());
        // The state is already running when the part is added, so the part has to begin at once.
        // After the end it still knows its state.
        free.Exts.AddExt(part);
        Assert.True(part.IsFullInitialized);
        free.CompleteState(Taken);
        Assert.Equal((false, free), (part.IsFullInitialized, part.State));
    }

    /// <summary>Who does not want the advert's gift gets the next free one all the same.</summary>
    [Fact]
    public void AGiftThatNobodyTakesHoldsUpNoOther()
    {
        var cycle = Open("Sprout");
        Take<FreeState>(cycle);
        Assert.Equal("SproutAdvert", cycle.StatesController.CurrentState.Value!.StateData.Name.Split('/')[^1]);
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(16.1));
        // This cycle stays open instead of being built anew, so the game has to run for the passed
        // time to be noticed.
        _game.Host.Step(20);
        Take<FreeState>(cycle);
        Assert.Equal(2, ChestsHandler.Instance.Count.Value);
    }

    /// <summary>Closing the game after both gifts of a round neither ends the chest nor its wait.</summary>
    [Fact]
    public void AChestTakenTwiceComesBackAfterItsWait()
    {
        var cycle = Open("Sprout");
        Take<FreeState>(cycle);
        Take<RewardState>(cycle);
        cycle.Dispose();
        cycle = Open("Sprout");
        Assert.IsType<CooldownState>(cycle.StatesController.CurrentState.Value);
        cycle.Dispose();
        CommonDateManager.Instance.AddDebugTime(TimeSpan.FromHours(16.1));
        Take<FreeState>(Open("Sprout"));
    }

    /// <summary>The round waits for nothing: whoever goes on from the gift begins anew.</summary>
    [Fact]
    public void ARoundWithoutAWaitBeginsAnewAtOnce()
    {
        var cycle = Open("Basket");
        var free = (FreeStateData)cycle.StatesController.CurrentState.Value!.StateData;
        cycle.Dispose();
        // The free step leads to the reset and the reset back to the free step, so three gifts can
        // be taken without moving the clock. The fields are named by strings, which the compiler
        // does not check.
        var again = new ResetStateData().With("defaultTransitions", new List<StateData> { free });
        free.With("defaultTransitions", new List<StateData> { again });
        cycle = new CycleRewardEntity(new CycleRewardConfig().With("stateContainer", new StateContainer().With("states", new List<StateData> { free, again, free.CooldownState })), _save);
        for (var i = 0; i < 3; i++) Take<FreeState>(cycle);
    }

    [Fact]
    public void TheChestGrowsWithEachOpening()
    {
        var cycle = Open("Sprout");
        Assert.True(cycle.TryGetExt<SpecialChestEntityExt>(out var chest));
        // The level is read before the experience rises, so the digit at position n belongs to n
        // openings: level 1 begins at 5 and level 3 at 32. The query is lazy and changes the save,
        // so it may be enumerated only once.
        var levels = Enumerable.Range(0, 34).Select(_ =>
        {
            var level = chest.Config.LevelInfos.IndexOf(chest.CurrentInfo.Value!);
            chest.SaveData.Exp.Value++;
            return level;
        });
        Assert.Equal("0000011111111112222222222222222233", string.Concat(levels));
    }

    /// <summary>
    /// IsType wants exactly T, so Take&lt;RewardState&gt; fails on a FreeState, although the
    /// constraint makes that a RewardState too.
    /// </summary>
    private static void Take<T>(CycleRewardEntity cycle) where T : RewardState => Assert.IsType<T>(cycle.StatesController.CurrentState.Value).CompleteState(Taken);

    private CycleRewardEntity Open(string name) => new(Content.Load<CycleRewardConfig>($"Chests/Cycles/{name}")!, _save);

    private sealed class StepPart : CycleRewardStateExt;
}
