/*
 * Runs small cafes whose level data is changed by JSON fragments, and one started game, to check
 * other divisions of work: carriers, self-service, pairs, crews that come by boat, and stalls that
 * open late. Each test steps the simulation and samples its state along the way, because what
 * matters is often visible only for a moment. The final assertions then judge the collected sets,
 * counts and peaks.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Money;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Levels whose people share the work in other ways than the first one.</summary>
[Collection(RunningGame.Name)]
public sealed class WaysToServeTests
{
    /// <summary>
    /// Splits serving into three jobs and checks that each is really done by its own people.
    /// </summary>
    [Fact]
    public void CooksPutTheirDishesDownAndCarriersBringThem()
    {
        // Cooks and carriers are both listed as kitchen users, but only carriers may pick up;
        // waiters are in neither list. The cooks' spawn data is replaced as well, so that they use
        // the kitchen prefab.
        using var cafe = new OpenCafe(stations: 2, waiters: 1, cooks: 2, """
            "people/cooks/ChefsContainer.defaultSpawnData": { "spawnPrefab": "@Characters/People/KitchenCook" },
            "people/whoServes/ContainersList.containers": [ "#waiters" ],
            "people/whoCooks/ContainersList.containers": [ "#cooks" ],
            "people": { "children": [
              { "name": "carriers", "with": [ { "class": "EmployeeContainer", "defaultCount": 1, "spawnPoints": [ [0, -1] ],
                  "defaultSpawnData": { "spawnPrefab": "@Characters/People/Carrier" } } ] },
              { "name": "whoUsesKitchen", "with": [
                  "GroupCharactersContainer", { "class": "ContainersList", "containers": [ "#cooks", "#carriers" ] } ] },
              { "name": "kitchen", "with": [
                  { "class": "KitchenCounter", "allKitchenWorkers": "#whoUsesKitchen", "pickupWorkers": "#carriers", "datas": [
                      { "waiterPoint": [0.5, -1], "chefPoint": [0.5, 0], "orderPoint": [0.5, -0.5] },
                      { "waiterPoint": [1.5, -1], "chefPoint": [1.5, 0], "orderPoint": [1.5, -0.5] } ] } ] },
            ] }
            """);
        var kitchen = cafe.Level.Object.GetBelow<KitchenCounter>().Single();
        var (onCounter, carriers) = (0, new HashSet<Character>());
        // Each workplace can add two entries, one with LacksHands true and one with it false.
        // Three workplaces seen in both conditions therefore give the 6 asserted below; one that
        // was always busy or always short would leave 5.
        var waiting = new HashSet<(IWorkplace, bool)>();
        for (var i = 0; i < 2400; i++)
        {
            cafe.Step();
            foreach (var place in cafe.Level.LevelComponents.OfType<IWorkplace>()) waiting.Add((place, place.LacksHands));
            // Dishes lie on the counter only for a while, so the highest number seen in a step is
            // kept rather than the last one.
            onCounter = Math.Max(onCounter, kitchen.Points.Sum(point => point.Orders.Count));
            // Collects whoever is ever seen bringing an order to a guest. With one carrier hired,
            // a second character in this set would mean that a waiter or cook had done the
            // carrying too.
            carriers.UnionWith(cafe.Everybody.Where(f => f.StateController.CurrentState is ReturnToCustomerWithOrderEmplState));
        }
        Assert.True(onCounter > 0);
        Assert.Single(carriers);
        // Whoever takes orders, cooks or carries is at times free, and at times missing.
        Assert.Equal(3 * 2, waiting.Count);
        Assert.True(cafe.GuestsServed >= 8, $"Only {cafe.GuestsServed} guests were served.");
    }

    /// <summary>
    /// The number of carriers follows the cooks through worksFor: none without a cook, and no more
    /// than defaultCount afterwards.
    /// </summary>
    [Fact]
    public void CarriersComeWithTheFirstCook()
    {
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "people": { "children": [
              { "name": "carriers", "with": [ { "class": "EmployeeContainer", "id": "carriers", "defaultCount": 1, "worksFor": "#cooks", "spawnPoints": [ [0, -1] ],
                  "defaultSpawnData": { "spawnPrefab": "@Characters/People/Carrier" } } ] },
            ] }
            """);
        var people = cafe.Level.Object.Find("people")!;
        var (cooks, carriers) = (people.Find("cooks")!.Get<ChefsContainer>()!, people.Find("carriers")!.Get<EmployeeContainer>()!);
        for (var hired = 0; hired < 3; hired++)
        {
            // Checked before each hiring, so the expected pairs of cooks and carriers are (0, 0),
            // (1, 1) and (2, 1).
            Assert.Equal((hired, Math.Min(hired, 1)), (cooks.Count, carriers.Count));
            cooks.CreateEmployee();
            // A new employee arrives in a box, which has to be opened before the next round counts
            // the staff.
            cooks.BoxController.OpenAllBoxes();
            cafe.Wait(2);
        }
    }

    /// <summary>A table is taken before its stall is there, but nobody asks for what cannot be had.</summary>
    [Fact]
    public void FirstGuestsWaitForTheirStall()
    {
        // The guests' kitchen cooks only eggs, and that stall is not built yet. Three guests come
        // at first although the regular target is 1.
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "people/guests/DefaultCustomerContainer": { "comesFor": "#people/zones/kitchen", "startTargetCount": 1, "firstGuests": 3 },
            "people/zones/kitchen.cookStations": [ "#stations/eggs" ]
            """);
        var first = Seated();
        Assert.Equal(3, first.Count);
        cafe.Wait(30);
        // Compares the guests themselves and their order, so replacing one by another would fail
        // even with the count still at 3.
        Assert.Equal(first, Seated());

        cafe.Level.StationsController.GetStation("eggs")!.Upgrade(new StationUpgradeInfo());
        // Five served means the first three and two more. A single guest is left then, which shows
        // that the place has gone from firstGuests back to its regular target of 1.
        cafe.StepUntil(() => cafe.GuestsServed == 5);
        Assert.Equal(1, cafe.Guests.Count);

        List<CustomerImpl> Seated() => [.. cafe.Guests.ImplsEnumerable<CustomerImpl>().Where(static guest => guest.OrderExt!.OrderData.Value is { State: OrderState.AwaitToTake })];
    }

    /// <summary>Plots can be bought in any order, and guests come for whichever stall of their kitchen opens first.</summary>
    [Theory]
    [InlineData("valley1thaw", "cocoa", "eggs")]
    [InlineData("valley2thaw", "waffles", "honey")]
    [InlineData("valley2thaw", "waffles", "chestnuts")]
    public void NoStallWaitsForAnotherOne(string place, string first, string next)
    {
        using var game = new StartedGame();
        game.GoTo(place);
        var sold = 0;
        // Counts only orders for the second stall; those for the first add 0, so a busy first
        // stall cannot make the test pass.
        Player.Level.OrdersController.OnOrderComplete += order => sold += order.OrderStationConfig!.Id == next ? 1 : 0;
        foreach (var stall in new[] { first, next })
        {
            Player.Station(stall).Upgrade(default);
            game.Host.Step(100);
        }
        game.Host.Step(1200);
        Assert.True(sold > 2, $"Only {sold} guests were served.");
    }

    /// <summary>The next pair comes when both have what they want.</summary>
    [Fact]
    public void WhoeverComesTogetherWantsTheSame()
    {
        using var cafe = new OpenCafe(stations: 2, waiters: 1, cooks: 2, """
            "people/guests/DefaultCustomerContainer": { "startTargetCount": 2, "defaultSpawnData": { "spawnPrefab": "@Characters/People/Child" } },
            "people/zones/CustomerDirector.isGroup": true
            """);
        cafe.StepUntil(() => Orders().Count == 2);
        // Gathers the orders in the order they appear, which the comparison by pairs at the end
        // relies on.
        var all = Orders();
        for (var i = 0; i < 7000 && all.Count < 20; i++)
        {
            cafe.Step();
            var waiting = Orders();
            var next = waiting.Except(all).ToList();
            // An even count means that the last pair is complete and a new one begins, so the new
            // orders must be the only ones present. If a guest of the old pair still had order A
            // when C appeared, waiting would be A and C but next only C, and this fails. With an
            // odd count the second guest is just joining the first, so nothing is compared.
            if (next.Count > 0 && all.Count % 2 == 0) Assert.Equal(next, waiting);
            all.AddRange(next);
        }
        Assert.Equal(20, all.Count);
        var wishes = all.Select(static order => order.OrderStationConfig!.Id).ToList();
        // Cuts the 20 wishes into ten pairs by arrival: first with second, third with fourth, and
        // so on.
        Assert.All(wishes.Chunk(2), static pair => Assert.Equal(pair[0], pair[1]));
        // Both stalls must have been wished for; otherwise equal pairs would prove nothing.
        Assert.Equal(2, wishes.Distinct().Count());

        // OfType drops guests whose order is still null.
        List<OrderData> Orders() => [.. cafe.Guests.ImplsEnumerable<CustomerImpl>().Select(static guest => guest.OrderExt!.OrderData.Value).OfType<OrderData>()];
    }

    /// <summary>Guests who wait for eggs must not see one on the counter that nobody sells yet.</summary>
    [Fact]
    public void GoodsLieOnTheCounterOnceTheirStallIsThere()
    {
        using var cafe = new OpenCafe(stations: 1);
        // Maps each thing's name to its first child, the object that is switched on and off. A
        // lookup allows several things with one name, while Single below insists on one.
        var things = cafe.Level.Object.GetBelow<GoodsOnCounter>().ToLookup(thing => thing.Name, thing => thing.Object.Children[0]);
        var nest = things["eggNest"].Single();
        Assert.Equal((true, false), (things["flowerPotRed"].Single().Active, nest.Active));
        // Only the first stall was opened at the start, so this opens the second. The nest found
        // earlier is read again, without a new search.
        cafe.Stations[1].Upgrade(default);
        Assert.True(nest.Active);
    }

    /// <summary>
    /// The same container is named as both workers and customers of the cook zone, so guests
    /// prepare their own orders at the oven.
    /// </summary>
    [Fact]
    public void SomeGuestsCookForThemselves()
    {
        // Ordinary guests are set to 0, so those served here are the hungry ones. The order amount
        // is fixed at 3 to make the number of payments predictable.
        using var cafe = new OpenCafe(stations: 1, levelChanges: """
            "stations/milk/StationContainer.orderAmount": [3, 3],
            "stations/milk/StationContainer.points": [ { "point": [1.6, -0.1], "cookPoint": [1.6, -0.4], "selfServePoint": "#oven" } ],
            "stations/milk": { "children": [ { "name": "oven", "with": [
                { "class": "SelfServeStationPoint", "counterPoint": { "customerPoint": [1.6, -0.4], "servePoint": [1.6, 0] } } ] } ] },
            "people/guests/DefaultCustomerContainer.startTargetCount": 0,
            "people": { "children": [
              { "name": "hungry", "with": [
                  { "class": "SelfServeCustomerContainer", "cookZone": "#ovens", "startTargetCount": 1,
                    "defaultSpawnData": { "spawnPrefab": "@Characters/People/HungryGuest" },
                    "spawnPoints": [ [0, -2] ], "despawnPoint": [ [2, -2] ] } ] },
              { "name": "ovens", "with": [
                  { "class": "CookZone", "workers": "#hungry", "customers": "#hungry", "cookStations": [ "#stations/milk" ] },
                  { "class": "CustomerDirector", "container": "#hungry" } ] },
            ] }
            """);
        var earned = LevelCurrencyHandler.Instance.Balance;
        // Holds each distinct gain since the start: 0 at first, then one new value per payment, so
        // three payments give 4. The balance is read after the step and before the loop's
        // condition, so a payment made in the step that completes the guest is included.
        var balances = new HashSet<double>();
        for (var i = 0; i < 1200 && cafe.GuestsServed == 0; i++)
        {
            cafe.Step();
            balances.Add(LevelCurrencyHandler.Instance.Balance - earned);
        }
        // The order had three items, each paid when it was done; and the place is free for the next one.
        Assert.Equal(4, balances.Count);
        cafe.Wait(40);
        Assert.True(cafe.GuestsServed >= 2);
    }

    /// <summary>
    /// A crew comes as a group by ferry, and the next boat may land only when nobody of the last
    /// crew is left.
    /// </summary>
    [Fact]
    public void ABoatBringsAHungryCrewAndTheNextOneWhenAllHaveEaten()
    {
        using var cafe = new OpenCafe(stations: 1, waiters: 2, cooks: 2, """
            "stations/milk/StationContainer.orderAmount": [1, 1],
            "people/guests/DefaultCustomerContainer.defaultSpawnData.spawnPrefab": "@Characters/People/HungryCrew",
            "people/zones/CustomerDirector": { "isGroup": true, "ferry": "#boat", "landing": 15 },
            "animals": { "children": [ { "name": "boat", "use": "@Levels/Moonlight/FishingBoat" } ] },
            "level.questsController.infos": [ { "id": "others", "questConfig": "@Quests/Farm/Trays", "target": 99 },
              { "id": "crew", "questConfig": "@Quests/Farm/Crew", "target": 99 } ]
            """);
        var goals = cafe.Level.QuestsController.Quests;
        Assert.Equal(0, cafe.Guests.Count);

        var (orders, landings, before) = (new HashSet<int>(), 0, 0);
        for (var i = 0; i < 3000; i++)
        {
            cafe.Step();
            // A landing is the change from no guests to some, so a crew that appears one by one
            // counts once. This relies on the cafe being empty at the start, as asserted above.
            if (before == 0 && cafe.Guests.Count > 0) landings++;
            before = cafe.Guests.Count;
            // Reads the amount while the order is still in its first state, and the set then shows
            // whether all such amounts agree. They must be 4 although the stall's own orderAmount
            // is 1.
            foreach (var guest in cafe.Guests.ImplsEnumerable<CustomerImpl>())
                if (guest.OrderExt!.OrderData.Value is { State: OrderState.None } order) orders.Add(order.Count.Value);
        }
        Assert.Equal([4], orders);
        // Whole crews served must equal the landings, less the crew still present. With crews of
        // 3, for example, 7 served and a third boat in: 7 / 3 is 2, and 3 - 1 is 2. The second
        // value demands that these guests do not advance the first quest.
        Assert.Equal((cafe.GuestsServed / cafe.Guests.TargetCount, 0), (landings - (before > 0 ? 1 : 0), (int)goals[0].RealProgress.Value));
        Assert.True(landings >= 2, $"Only {landings} boats came.");
    }
}
