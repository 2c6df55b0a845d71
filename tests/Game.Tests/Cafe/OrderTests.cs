/*
 * Checks how orders are chosen, restored from a save, shown above a guest's head, counted and
 * paid. xUnit makes a new instance for each test, so each gets its own café, where the first two
 * stations sell milk and eggs and the third, corn, is still a plot. Some tests ask a generating
 * rule or the level's OrdersController directly, without letting time pass. The others step the
 * game until guests, bubbles or payments reach the state in question.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Rewards;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>What guests want, in a café with two stalls and a plot.</summary>
[Collection(RunningGame.Name)]
public sealed class OrderTests : IDisposable
{
    private readonly OpenCafe _cafe = new(stations: 2);

    /// <summary>
    /// Read anew from the container at each use, so whoever compares guests over time has to keep a
    /// list.
    /// </summary>
    private IEnumerable<CustomerImpl> Guests => _cafe.Guests.ImplsEnumerable<CustomerImpl>();

    /// <summary>
    /// Whoever is first at the moment of the call. Tests keep the result in a local, since another
    /// guest may be first after a few steps.
    /// </summary>
    private CustomerImpl Guest => Guests.First();

    public void Dispose() => _cafe.Dispose();

    [Fact]
    public void GuestsWantSomethingElseFromTimeToTime()
    {
        var different = new DifferentGenerateOrderImpl().With("firstUniqueGenerate", 1).With("diffRange", 1f);
        different.Create(_cafe.Level.OrdersController);
        Assert.Equal(["milk", "eggs"], Generate(different, 2));
        // The rule keeps its memory between rounds, so either stall may come first in a pair.
        // Sorting leaves just the demand that both occur.
        for (var round = 0; round < 10; round++) Assert.Equal(["eggs", "milk"], Generate(different, 2).Order());

        // Two kitchens take turns: nobody orders what another one makes.
        var (milk, eggs) = (_cafe.Stations.Where(static s => s.StationConfig.Id == "milk").ToList(), _cafe.Stations.Where(static s => s.StationConfig.Id == "eggs").ToList());
        // Each list holds a single station, so the answer has to come from the list passed in,
        // whatever the same rule gave out the turn before.
        for (var round = 0; round < 10; round++)
            Assert.Equal(("milk", "eggs"), (different.Generate(milk).Station.Id, different.Generate(eggs).Station.Id));

        // Nothing is built yet: guests ask for what comes first.
        var plots = _cafe.Stations.Where(s => s.State == StationState.Foundation).ToList();
        Assert.Equal("corn", new SimpleGenerateOrderImpl().Generate(plots).Station.Id);
    }

    [Fact]
    public void GuestsWantWhatHasTheLeastWorkWaiting()
    {
        // All present guests now want two of what the first station makes, which leaves the second
        // without any work.
        foreach (var guest in Guests)
            guest.OrderExt!.OrderData.Value!.SetOrderData(_cafe.Stations[0].StationConfig, 2);
        var overload = new OverloadGenerateOrderImpl();
        overload.Create(_cafe.Level.OrdersController);
        // Ten answers shrink to one name, so a single order for the busy station would fail the
        // test.
        Assert.Equal(["eggs"], Generate(overload, 10).Distinct());
    }

    /// <summary>What the farm earns in a minute must not show who happened to be lucky.</summary>
    [Fact]
    public void AnOrderKnowsWhatItsKindBringsOnAverage()
    {
        var (profits, orders) = (ProfitService.Instance, new List<OrderData>());
        // Each chance gets a contribution of one half minus its present value, which brings it to
        // 0.5 whatever the game starts with.
        foreach (var luck in new[] { profits.MakePerfectItem, profits.DoubleIncomeChance }) luck.WriteValue("test", "test", 0.5f - luck.Value);
        _cafe.Level.OrdersController.OnOrderComplete += orders.Add;
        // The first one may have been cooked before.
        _cafe.StepUntil(() => orders.Count == 3);
        // An even chance of double income brings 0.5 * 1 + 0.5 * 2 = 1.5 on average, and perfect
        // items account for the factor 2. The value must be this average even if the order itself
        // had no luck.
        Assert.Equal(2 * 1.5, orders[2].UsualLuck, 1e-6);
    }

    /// <summary>Whoever has paid for a stall wants to see it used.</summary>
    [Fact]
    public void TheNextGuestAsksForWhatHasJustOpened()
    {
        // Both other stalls have work, so that it is no chance.
        _cafe.StepUntil(() => Guests.Count() >= 2);
        // A fixed list of those who are here before the stall opens. The newcomer is recognised by
        // not being in it.
        var guests = Guests.ToList();
        // The guests take turns: the first wants three of milk, the second three of eggs, the
        // third milk again.
        for (var i = 0; i < guests.Count; i++) guests[i].OrderExt!.OrderData.Value!.SetOrderData(_cafe.Stations[i % 2].StationConfig, 3);
        _cafe.Stations[2].Upgrade(default);
        _cafe.Stations[2].BoxController.OpenAllBoxes();
        CustomerImpl? next = null;
        // At most 2000 frames, which is 100 seconds of game time. If nobody comes, next stays null
        // and the comparison with "corn" fails.
        for (var i = 0; i < 2000 && next is null; i++)
        {
            _cafe.Step();
            next = Guests.FirstOrDefault(guest => !guests.Contains(guest));
        }
        Assert.Equal("corn", next?.OrderExt!.OrderData.Value!.OrderStationConfig!.Id);
    }

    /// <summary>
    /// A state in which somebody was at work goes back to the waiting state before it, because
    /// after loading nobody is on the way any more. Thus TakingOrder becomes AwaitToTake and
    /// AwaitCook becomes AwaitTakeCook. The last value says whether the guest shows the order at
    /// once.
    /// </summary>
    [Theory]
    [InlineData(OrderState.None, OrderState.None, false)]
    [InlineData(OrderState.TakingOrder, OrderState.AwaitToTake, false)]
    [InlineData(OrderState.FinishTake, OrderState.AwaitToTake, true)]
    [InlineData(OrderState.AwaitCook, OrderState.AwaitTakeCook, true)]
    public void ASavedOrderBeginsAnewWhereSomebodyWasBusyWithIt(OrderState saved, OrderState restored, bool isShown)
    {
        var guest = Guest;
        // The bubble and the order the guest came with have to go first, or the checks below could
        // be met by them instead of the restored order.
        guest.Character.InfoController.HideCurrentForce();
        guest.OrderExt!.OrderData.Value = null;
        var order = _cafe.Level.OrdersController.CreateOrderForCustomer(guest, new OrderSave(saved, "eggs", 2));

        Assert.Equal((restored, "eggs", 2), (order.State, order.OrderStationConfig!.Id, order.AwaitCount));
        Assert.Equal(isShown, guest.Character.InfoController.CurrentInfo is CustomerOrderView);
    }

    [Fact]
    public void ASavedOrderForAPlotBecomesAnother()
    {
        var guest = Guest;
        guest.OrderExt!.OrderData.Value = null;
        // Corn belongs to the third station, which is not built here, so the saved wish cannot be
        // kept and one of the two open stalls takes its place.
        var order = _cafe.Level.OrdersController.CreateOrderForCustomer(guest, new OrderSave(OrderState.AwaitToTake, "corn", 1));
        Assert.Contains(order.OrderStationConfig!.Id, new[] { "milk", "eggs" });
    }

    /// <summary>Players look above the head for what to cook, and a clock beside a cheering guest tells them that they were late.</summary>
    [Fact]
    public void AClockMakesRoomForTheOrderAndEndsWithIt()
    {
        var guest = (DefaultCustomerImpl)Guest;
        var bubbles = guest.Character.InfoController;
        var clock = guest.AngryReaction!.Reactions[0];
        _cafe.StepUntil(() => bubbles.CurrentInfo is CustomerOrderView);
        // The reaction takes the place of the order bubble. Half a second later the clock is seen,
        // and after two more seconds the order must be back.
        guest.CustomerInfo!.ShowReaction(guest.AngryReaction);
        _cafe.Wait(0.5);
        Assert.True(ShowsClock());
        _cafe.Wait(2);
        Assert.IsType<CustomerOrderView>(bubbles.CurrentInfo);

        // The clock is called up again whenever the order returns, so that the order is likely to
        // end while a reaction is running.
        while (guest.OrderExt!.HasOrder)
        {
            if (bubbles.CurrentInfo is CustomerOrderView) guest.CustomerInfo.ShowReaction(guest.AngryReaction);
            _cafe.Wait(0.3);
        }
        Assert.False(ShowsClock());
        // A second look after half a second catches a clock that comes up late, when the order is
        // already gone.
        _cafe.Wait(0.5);
        Assert.False(ShowsClock());

        // Searches the pictures themselves and not CurrentInfo, so a clock that is still drawn
        // counts even when the controller has moved on.
        bool ShowsClock() => bubbles.InfoRoot!.GetBelow<Image>().Any(image => image.Sprite == clock);
    }

    [Fact]
    public void TheOrderComesBackAfterASecondReactionInTheLastMomentOfTheFirst()
    {
        var guest = (DefaultCustomerImpl)Guest;
        var (bubbles, reaction) = (guest.Character.InfoController, guest.AngryReaction!);
        // Nobody serves so large an order meanwhile.
        guest.OrderExt!.OrderData.Value!.SetOrderData(_cafe.Stations[0].StationConfig, 99);
        _cafe.StepUntil(() => bubbles.CurrentInfo is CustomerOrderView);
        guest.CustomerInfo!.ShowReaction(reaction);
        _cafe.StepUntil(() => bubbles.CurrentInfo is ReactionCharacterInfo);
        // Stops about two frames before the first reaction runs out, so the second starts while
        // the first is still there. The end of the first must then not keep the order from coming
        // back after the second.
        _cafe.Wait(reaction.Duration - 0.1);
        guest.CustomerInfo.ShowReaction(reaction);
        _cafe.Wait(reaction.Duration + 1);
        Assert.IsType<CustomerOrderView>(bubbles.CurrentInfo);
    }

    [Fact]
    public void AnOrderThatIsGivenUpIsForgotten()
    {
        var controller = _cafe.Level.OrdersController;
        var guest = Guest;
        var station = _cafe.Stations.First(s => s.StationConfig == guest.OrderExt!.OrderData.Value!.OrderStationConfig);
        // What the other guests want from this station. If it counts 5 and this guest wants 2,
        // then 3 must remain; no step runs in between, so nothing else can change the number.
        var others = controller.GetOrderCount(station) - guest.OrderExt!.OrderData.Value!.Count.Value;
        guest.OrderExt.OrderData.Value = null;
        Assert.Equal(others, controller.GetOrderCount(station));
    }

    /// <summary>With many guests the counter would vanish behind numbers.</summary>
    [Fact]
    public void WhatIsPaidCloseTogetherRisesAsOneNumberAfterAPause()
    {
        var guest = (DefaultCustomerImpl)Guest;
        // The payment is played once the guest has a place at the counter.
        _cafe.StepUntil(() => guest.Point is not null);
        Pay(10);
        Assert.Equal(["+10"], Rising());
        // The first sum rises at once. The 15 and 5 paid half a second later are held back: at 1.5
        // seconds nothing is seen, and at 2.5 seconds they rise together as +20.
        _cafe.Wait(0.5);
        Pay(15);
        Pay(5);
        Assert.Equal(["+10"], Rising());
        _cafe.Wait(1);
        Assert.Empty(Rising());
        _cafe.Wait(1);
        Assert.Equal(["+20"], Rising());

        void Pay(double amount) => guest.PlayCollect(new CommonRewardEntity(MoneyGame.Reward("LevelCurrency"), amount), 1, null);
        // Evaluated when the assertion reads it, so each call shows the numbers on the canvas at
        // that moment.
        IEnumerable<string> Rising() => _cafe.Level.CanvasUiSpawnObjectsRoot!.Object.GetBelow<CollectOrderInfo>().Select(sum => sum.Text.Text);
    }

    /// <summary>
    /// Passes the plot along with the two stalls, so leaving it out is up to the rule. Calls run in
    /// order on the same rule, and what it remembers carries over.
    /// </summary>
    private List<string> Generate(GenerateOrderImpl rule, int count) =>
        [.. Enumerable.Range(0, count).Select(_ => rule.Generate(_cafe.Stations).Station.Id)];
}
