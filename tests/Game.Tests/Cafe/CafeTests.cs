/*
 * Runs a small café frame by frame and checks what a player would see: how guests come, order, pay
 * and leave. Watcher is called after each step and compares every figure with its last look,
 * collecting mistakes, guests' skins and the sides they come from. The other tests drive the same
 * OpenCafe themselves and listen to the events of an order or note guests' positions. The
 * watcher's clock and counters advance by one frame per look, so steps and looks have to
 * alternate.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Money;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>The café at work, as a player sees it.</summary>
[Collection(RunningGame.Name)]
public sealed class CafeTests
{
    [Theory]
    [InlineData(1, 0, 0)]
    [InlineData(3, 3, 3)]
    public void TenMinutesOfWorkLookRight(int stations, int waiters, int cooks)
    {
        using var cafe = new OpenCafe(stations, waiters, cooks);
        var watch = new Watcher(cafe);
        // The balance at the start is taken off again below, so only what came in during the ten
        // minutes counts.
        var earned = LevelCurrencyHandler.Instance.Balance;
        for (var time = 0.0; time < 600; time += OpenCafe.Frame)
        {
            cafe.Step();
            watch.Look();
        }

        Assert.Empty(watch.Mistakes);
        Assert.True(watch.Looks.Count >= 12, $"Only {watch.Looks.Count} kinds of guests came.");
        Assert.Equal(["east", "west"], watch.Sides.Order());
        // If the places were never all taken, the value is still double.MaxValue and falls out of
        // the range.
        Assert.InRange(watch.AllPlacesTakenAfter, 0, 60);
        Assert.True(cafe.GuestsServed > 40, $"Only {cafe.GuestsServed} guests were served.");
        Assert.True(LevelCurrencyHandler.Instance.Balance - earned >= 2 * cafe.GuestsServed);
    }

    /// <summary>Features rely on this order: a tip needs the place, and the next guest needs it free.</summary>
    [Fact]
    public void TheLastItemEndsAnOrderStepByStep()
    {
        using var cafe = new OpenCafe(stations: 1);
        var guest = cafe.Guests.ImplsEnumerable<CustomerImpl>().First();
        // The order is fetched before the café steps on, so that the listeners hear it from its
        // first change of state.
        var order = guest.OrderExt!.OrderData.Value!;
        var steps = new List<string>();
        order.OnStateChanged += (_, state) => steps.Add(state.ToString());
        // This event tells of all orders, so those of other guests are filtered out.
        cafe.Level.OrdersController.OnOrderComplete += done => steps.AddRange(done == order ? ["forgotten"] : []);
        order.OnOrderCompleted += _ => steps.Add("closed");
        // Whether the place is free is read at the moment of payment; asking after the loop would
        // not show the order of the two.
        guest.OnFinishOrder += () => steps.Add(guest.Point is null ? "paid, place free" : "paid");
        var balance = LevelCurrencyHandler.Instance.Balance;
        // Ends when the guest has no order any more, or after 2000 frames, so that a stuck order
        // fails the comparison instead of hanging the test.
        for (var i = 0; i < 2000 && guest.OrderExt.HasOrder; i++) cafe.Step();

        Assert.Equal(
            ["AwaitToTake", "TakingOrder", "FinishTake", "AwaitTakeCook", "AwaitCook",
                "forgotten", "Finish", "paid, place free", "closed"], steps);
        // Other guests may have paid meanwhile, so the balance may have grown by more than this
        // one reward.
        Assert.True(LevelCurrencyHandler.Instance.Balance >= balance + cafe.Stations[0].ResultReward.Value);
    }

    /// <summary>Guests who leave on the other side would walk into those who come.</summary>
    [Fact]
    public void GuestsLeaveOnTheSideWhereTheyStood()
    {
        using var cafe = new OpenCafe(stations: 2, waiters: 2, cooks: 2);
        var (places, left) = (new Dictionary<Character, float>(), new List<(float Place, float Exit)>());
        for (var time = 0.0; time < 200; time += OpenCafe.Frame)
        {
            cafe.Step();
            foreach (var guest in cafe.Guests.CharactersEnumerable)
            {
                var x = guest.Transform.Position.X;
                // The place is written anew while a guest stands at the counter, so the last one
                // counts. Removing it beyond 6 units records each departure once and ignores
                // guests who are still on their way in. Someone who stood at -1.5 and passes -6.1
                // has left on the right side.
                if (guest is { Impl: CustomerImpl { Point: not null }, MovingController.IsMoving.Value: false }) places[guest] = x;
                else if (Math.Abs(x) > 6 && places.Remove(guest, out var place)) left.Add((place, x));
            }
        }
        Assert.True(left.Count > 8, $"Only {left.Count} left.");
        Assert.All(left, static guest => Assert.Equal(Math.Sign(guest.Place), Math.Sign(guest.Exit)));
    }

    /// <summary>Sees what a player would complain about.</summary>
    private sealed class Watcher(OpenCafe cafe)
    {
        /// <summary>
        /// Wrong counts the looks in a row at which the feet and the animation disagreed.
        /// </summary>
        private readonly Dictionary<Character, (Vector3 Place, int Wrong)> _last = [];
        /// <summary>
        /// How long each pair has stood too close without a break, in seconds.
        /// </summary>
        private readonly Dictionary<(Character, Character), double> _close = [];
        private double _time;

        public HashSet<string> Mistakes { get; } = [];

        public HashSet<string> Looks { get; } = [];

        public HashSet<string> Sides { get; } = [];

        public double AllPlacesTakenAfter { get; private set; } = double.MaxValue;

        /// <summary>
        /// Must be called once after each step of the café, as it adds one frame to the clock.
        /// </summary>
        public void Look()
        {
            _time += OpenCafe.Frame;
            var everybody = cafe.Everybody;
            foreach (var figure in everybody)
            {
                // Whoever leaps out of a parcel passes over whatever lies between.
                if (figure.MovingController.IsLeaping) continue;
                LookAtFeet(figure);
                LookAtWay(figure);
                if (figure.Impl is CustomerImpl) Looks.Add(((SimpleSkeletalCharacterVisual)figure.VisualController).Skin);
            }
            for (var i = 0; i < everybody.Count; i++)
                for (var j = i + 1; j < everybody.Count; j++) LookAtDistance(everybody[i], everybody[j]);
            var standing = everybody.Where(figure => !figure.MovingController.IsMoving.Value);
            var atCounter = standing.Count(figure => figure.Impl is CustomerImpl { Point: not null });
            // Four guests standing at the counter fill it. Min keeps the first time this happened.
            if (atCounter == 4) AllPlacesTakenAfter = Math.Min(AllPlacesTakenAfter, _time);
        }

        private void LookAtFeet(Character figure)
        {
            var place = figure.Transform.Position;
            if (!_last.TryGetValue(figure, out var last))
            {
                // Taken at the first look at a figure, so it tells where somebody came from and
                // not where they went later.
                Sides.Add(place.X < 0 ? "west" : "east");
                last = (place, 0);
            }
            // Moving more than 0.005 without a walking animation is gliding, and a walking
            // animation without moving is walking on the spot. The third such look in a row is
            // reported, and one good look starts the count again. A distance of 1 or more counts
            // as a new beginning elsewhere.
            var distance = Vector3.Distance(place, last.Place);
            var isWalking = figure.Get<Animator>()!.CurrentState?.Name is "walk" or "carry";
            // The feet may be late by a moment, and whoever comes again begins elsewhere.
            var wrong = distance < 1 && distance > 0.005f != isWalking ? last.Wrong + 1 : 0;
            if (wrong == 3) Mistakes.Add($"{figure.Name} {(isWalking ? "walks on the spot" : "glides")} at {place}");
            _last[figure] = (place, wrong);
        }

        private void LookAtWay(Character figure)
        {
            var place = figure.Transform.Position;
            foreach (var station in cafe.Stations)
            {
                // Measured from the stall's own position: 1.6 to either side, and from just above
                // its base up to 2.3.
                var seen = place - station.Transform.Position;
                // Further behind, heads are seen above the stall.
                if (Math.Abs(seen.X) < 1.6f && seen.Y is > 0.1f and < 2.3f)
                    Mistakes.Add($"{figure.Name} walks through {station.Name}");
            }
            if (Math.Abs(place.X) < 4.5f && place.Y is > -4.4f and < -3.2f)
                Mistakes.Add($"{figure.Name} walks through the counter");
        }

        private void LookAtDistance(Character one, Character other)
        {
            var isClose = !one.MovingController.IsMoving.Value && !other.MovingController.IsMoving.Value
                && Vector3.Distance(one.Transform.Position, other.Transform.Position) < 0.5f;
            // Time adds up only while both stand still within half a unit of each other; as soon
            // as one moves or goes further off, it starts from zero. People who stop beside each
            // other for less than a second are therefore not reported.
            var time = _close[(one, other)] = isClose ? _close.GetValueOrDefault((one, other)) + OpenCafe.Frame : 0;
            if (time > 1) Mistakes.Add($"{one.Name} and {other.Name} stand in one place: {one.Transform.Position}");
        }
    }

    /// <summary>Everybody has waited for what is cheapest to begin with.</summary>
    [Fact]
    public void WhoeverBeginsWithAnotherStallIsPaidToo()
    {
        using var cafe = new OpenCafe(stations: 0, waiters: 1, cooks: 1);
        // Guests come while no stall is open, so some already wait when the second stall, and not
        // the first, is bought.
        cafe.Wait(20);
        cafe.Stations[1].Upgrade(new StationUpgradeInfo());
        cafe.Wait(2);
        // The new stall has to be unpacked before anything can be made there.
        cafe.Stations[1].BoxController.OpenAllBoxes();
        cafe.Wait(60);
        Assert.NotEqual(0, cafe.GuestsServed);
    }
}
