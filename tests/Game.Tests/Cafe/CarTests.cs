/*
 * Follows cars and buses from the road to the window, with the orders of whoever sits in them.
 * Most tests step the game until a wanted situation arises and then watch events, states or
 * positions; some force a shortage by locking the stalls' places. One test builds a queue of its
 * own and moves cars through it by hand, and another saves the traffic and creates the cars again.
 * Cars, CarsInRow and Traffic read the current level at each use, so they follow a visit to
 * another place, while the _traffic field stays with the first one.
 */
using Farmstead.Cafe;
using Farmstead.Economy;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Guests who come by car, in a place with a road.</summary>
[Collection(RunningGame.Name)]
public sealed class CarTests : IDisposable
{
    /// <summary>
    /// Has to stay above _traffic: initializers run from top to bottom, and Traffic needs the level
    /// that this one opens. The test class is created anew for each test, so each begins with a
    /// player of its own.
    /// </summary>
    private readonly Player _player = Player.At("valley3");
    private readonly CarCustomerContainer _traffic = Traffic;

    private static CarCustomerContainer Traffic => Player.Level.MainContainer!.ContainersEnumerable<CarCustomerContainer>().First();

    private static IEnumerable<CarCharacterImpl> Cars => Traffic.ImplsEnumerable<CarCharacterImpl>();

    /// <summary>Cars on their way to a window that others stand before.</summary>
    private static IEnumerable<CarCharacterImpl> CarsInRow =>
        Cars.Where(static car => car is { IsRolling: false, Character.MovingController.IsMoving.Value: true });

    public void Dispose() => _player.Dispose();

    [Fact]
    public void CarsComeAreServedAndLeaveWithWhoeverSitsInThem()
    {
        // Two stalls are open: more than two people never come in one car.
        _player.StepUntil(() => Cars.Any(static car => car.CharactersCount == 2), "No full car came.");
        var car = Cars.First(static car => car.CharactersCount == 2);
        Assert.Equal(2, car.SeatsCharacters.Count);

        // Both riders write into one list, so that it shows the order of events across the whole
        // car.
        var events = new List<string>();
        foreach (var rider in car.SeatsCharacters)
        {
            rider.OnFinishOrder += () => events.Add("served");
            rider.Character.OnKilled += _ => events.Add("gone");
        }
        // The positions of the cars are checked at every step on the way, not just at the end.
        _player.StepUntil(
            () =>
            {
                AssertNobodyStandsInAnother();
                return events.Contains("gone");
            },
            "The car did not leave.");
        // Nobody may go before both are served. The wait ends when the first is gone, so the
        // second has to go in the same moment.
        Assert.Equal(["served", "served", "gone", "gone"], events);
        // One car that gets through is not enough; the window has to be free for the next.
        _player.StepUntil(() => Cars.Any(static car => car.IsOrderFinished), "No other car was served.");
    }

    /// <summary>If cars that line up did not order yet, all cooks would wait for the one car at the window.</summary>
    [Fact]
    public void TheKitchenAlsoWorksForCarsThatLineUpButServesThemAtTheWindow()
    {
        _player.StepUntil(
            () => CarsInRow.Any(static car => car.SeatsCharacters.Any(static rider => rider.OrderExt!.OrderData.Value is { State: OrderState.AwaitCook })),
            "Nobody cooked for the second car.");
        // A thousand steps of 0.1 are 100 seconds of traffic.
        for (var i = 0; i < 1000; i++)
        {
            _player.Step(0.1);
            // Food may be cooked for a car in the row, but its order must not end before it stands
            // at the window.
            Assert.DoesNotContain(CarsInRow, static car => car.IsOrderFinished);
            // Between the windows nobody lines up.
            Assert.All(
                CarsInRow.Where(static car => car.OrderExt!.OrderData.Value is { State: OrderState.AwaitCook }),
                car => Assert.Equal(_traffic.TakeOrderPoint.CustomerPoint.Position.X, car.Character.Transform.Position.X, 0.01f));
        }
    }

    /// <summary>Once, the staff all stood there with goods for the next car, and the one at the window got nothing for ever.</summary>
    [Fact]
    public void WhoBringsWhatTheyCookedNeverAllWaitForTheNextCar()
    {
        // The stalls are read after the visit, as they belong to the level that is current then.
        _player.Visit("valley3thaw");
        var stations = Player.Level.StationsController.Stations.Take(4).ToList();
        foreach (var station in stations.Where(static station => station.EntitiesCount == 0)) station.Upgrade(default);
        foreach (var station in stations) station.BoxController.OpenAllBoxes();
        var served = 0;
        Player.Level.OrdersController.OnOrderComplete += _ => served++;
        foreach (var station in stations)
        {
            // What a guest at the window may want cannot be made for a while.
            if (station.GetFreeStation() is not { } place) continue;
            // With its free place locked, the stall makes nothing, and orders for it pile up while
            // the others go on.
            place.LockStation();
            _player.Step(40);
            place.FreeStation();
            // Guests served from other stalls during the shortage do not count; somebody has to be
            // served in the 60 seconds after the place is free again.
            served = 0;
            _player.Step(60);
            Assert.True(served > 0, $"Nobody was served when {station.StationConfig.Id} could be made again.");
        }
    }

    /// <summary>Once, the cook kept the stall's only place until the next car came, and the one at the window wanted the same.</summary>
    [Fact]
    public void TheCarAtTheWindowGetsWhatWasMadeForTheNextOne()
    {
        _player.Visit("valley3thaw");
        Player.Level.StationsController.Stations[0].Upgrade(default);
        _player.StepUntil(() => Player.Level.OrdersController.HasSold, "Nobody was served.");
        var places = new List<StationEntity>();
        OrderData? first = null, next = null;
        // Each check locks whatever place has become free, so that nothing new is cooked. It goes
        // on until an order at the window and one in the row both wait for a cook.
        _player.StepUntil(
            () =>
            {
                foreach (var station in Player.Level.StationsController.Stations)
                {
                    if (station.GetFreeStation() is not { } place) continue;
                    place.LockStation();
                    places.Add(place);
                }
                return (first = FindWish(isAtWindow: true)) is not null && (next = FindWish(isAtWindow: false)) is not null;
            },
            "No cars lined up.");
        // Both now want the same thing, whatever they had asked for.
        next!.SetStation(first!.OrderStationConfig!);
        // Takes the order at the window out of those that wait for a cook, so that the one place
        // freed next goes to the car behind.
        first.State = OrderState.FinishTake;
        places.Find(place => place.Container.StationConfig == first.OrderStationConfig)!.FreeStation();
        _player.StepUntil(() => next.State == OrderState.AwaitCook, "Nobody cooked for the next car.");
        // Gives the cook time to finish the goods for the next car before the window asks for the
        // same.
        _player.Step(20);
        // The window's order waits again. The stall's other places are still locked, so it depends
        // on the goods or the place that the next car's order has taken up.
        first.State = OrderState.AwaitTakeCook;
        _player.StepUntil(() => first.State == OrderState.Finish, "The car at the window got nothing.");
        Assert.True(first.CurrentReward.Value > 0);

        // A rider with a point is at the window, one without is still in the row. The result is
        // null if none of them waits for a cook.
        OrderData? FindWish(bool isAtWindow) => Cars.SelectMany(static car => car.SeatsCharacters)
            .Where(rider => rider.Point is not null == isAtWindow).Select(static rider => rider.OrderExt!.OrderData.Value)
            .FirstOrDefault(static order => order is { State: OrderState.AwaitTakeCook });
    }

    [Fact]
    public void ASavedCarComesBackWithAllThatWasWantedInIt()
    {
        // The container is given an id before it saves, and the same one is in force when it
        // loads.
        _traffic.With("id", "cars");
        _player.StepUntil(() => Cars.Any(static car => car is { CharactersCount: 2, OrderExt.OrderData.Value.State: OrderState.CarAwaitMoveToPickUp or OrderState.AwaitCook }), "No full car ordered.");
        _traffic.TrySave();
        // Leaves the container a single kind of car to create, the one with the most seats among
        // those on the road.
        var bus = _traffic.CharactersEnumerable.MaxBy(static car => ((CarCharacterImpl)car.Impl).SeatsCount)!;
        _traffic.With("spawnDatas", new List<CustomerSpawnData> { (CustomerSpawnData)bus.SpawnData! });
        // Written down as text before the save is loaded, so that later changes to the cars cannot
        // alter what is expected.
        var saved = Cars.Where(static car => car.OrderExt!.HasOrder).Select(Describe).ToList();
        _traffic.TryLoadSave();
        // No delay while saved cars are still to be created. One is created for each description,
        // in the same order, and after the last the delay is back.
        Assert.False(_traffic.IsSpawnWithDelay);
        Assert.Equal(saved, saved.Select(_ => Describe((CarCharacterImpl)_traffic.CreateCharacter()!.Impl)).ToList());
        Assert.True(_traffic.IsSpawnWithDelay);

        // Position to two decimals, then stall and count for each rider who has an order; riders
        // without one are left out.
        static string Describe(CarCharacterImpl car) => $"{car.Character.Transform.Position:0.00} "
            + string.Join(" ", car.SeatsCharacters.Select(static rider => rider.OrderExt!.OrderData.Value).OfType<OrderData>().Select(static order => $"{order.OrderStationConfig!.Id}:{order.Count.Value}"));
    }

    [Fact]
    public void CarsCloseUpTowardsTheWindow()
    {
        var root = new SceneObject("row");
        // Places at 0 and -3; the first child is the one at the window.
        for (var i = 0; i < 2; i++) new SceneObject($"place{i}", root).Transform.LocalPosition = new Vector3(-3 * i, 0, 0);
        var row = new CarQueueInfo { QueueRoot = root.Transform };
        row.Initialize();

        CarCharacterImpl one = new(), two = new(), three = new();
        var first = Enter(row, null, one);
        var second = Enter(row, null, two);
        Assert.Equal(-3, second.Point.Position.X);
        Assert.False(row.HasPointFor(three));
        // A full row still gives out its last place: the third car shares the point at -3 with the
        // second and waits for it to be left.
        Assert.Same(second, Enter(row, null, three));

        first.Leave(one);
        // The second car asks from its own point and is given the one ahead, now empty. It takes
        // that before it leaves the old one.
        Assert.Same(first, Enter(row, second, two));
        second.Leave(two);
        // The place ahead is taken by the second car, so the third stays where it is, now alone.
        // Both places are held again, and there is none for another car.
        Assert.Same(second, Enter(row, second, three));
        Assert.False(row.HasPointFor(one));
    }

    /// <summary>If the next bus asked for what the last one still waits for, the other stalls would never sell anything again.</summary>
    [Fact]
    public void EverybodyOnABusWantsTheSameAndEachBusSomethingNewWhileAnotherWaitsBehindIt()
    {
        _player.Visit("meadow3evening");
        foreach (var station in Player.Level.StationsController.Stations.Where(static station => station.EntitiesCount == 0)) station.Upgrade(default);
        var stops = Player.Level.MainContainer!.ContainersEnumerable<CarCustomerContainer>().Distinct().ToList();
        // Keyed by the order of the bus, so that a bus seen at many steps counts once.
        var wishes = stops.ToDictionary(static stop => stop, static _ => new Dictionary<OrderData, string>());
        foreach (var stop in stops) stop.AddTargetCount(1);
        _player.StepUntil(
            () =>
            {
                foreach (var stop in stops) Watch(stop);
                // Eight orders at every stop are enough to see whether the wishes change.
                return wishes.Values.All(static seen => seen.Count >= 8);
            },
            "Too few buses came.");
        Assert.All(wishes.Values, static seen => Assert.NotEqual(1, seen.Values.Distinct().Count()));

        void Watch(CarCustomerContainer stop)
        {
            var standing = stop.ImplsEnumerable<CarCharacterImpl>().Where(static bus => !bus.IsRolling).ToList();
            // Matches just when two buses are at the stop. Their centres must be further apart
            // than the front of one and the back of the other reach together.
            if (standing is [var one, var other])
                Assert.True(Vector3.Distance(one.Character.Transform.Position, other.Character.Transform.Position) > one.FrontReach + other.BackReach, "A bus stands in another one.");
            foreach (var bus in standing)
            {
                // Riders who have not ordered yet are left out, and a bus without any wish is
                // passed over. Otherwise all the riders' wishes have to come down to one stall.
                var wanted = bus.SeatsCharacters.Select(static rider => rider.OrderExt!.OrderData.Value?.OrderStationConfig?.Id).OfType<string>().Distinct().ToList();
                if (wanted.Count > 0) wishes[stop][bus.OrderExt!.OrderData.Value!] = Assert.Single(wanted);
            }
        }
    }

    /// <summary>
    /// Asks for a point and takes it in one go, as a car that moves up does. A null current point
    /// means that the car is not in the row yet.
    /// </summary>
    private static CarPointInfo Enter(CarQueueInfo row, CarPointInfo? current, CarCharacterImpl car)
    {
        var point = row.GetFreePoint(current);
        point.Take(car);
        return point;
    }

    private void AssertNobodyStandsInAnother()
    {
        // Moving cars are left out. Two standing cars at exactly the same position make the
        // distinct count smaller.
        var places = Cars.Where(static car => !car.Character.MovingController.IsMoving.Value).Select(static car => car.Character.Transform.Position).ToList();
        Assert.Equal(places.Count, places.Distinct().Count());
    }
}
