/*
 * Buys everything in each place and then watches the people frame by frame for faults in how they
 * move and work. BuyEverything prepares the level, Watch gathers mistakes as a set of sentences,
 * and the test puts the place's name before them and reports them all together at the end. Watch
 * keeps its records per person: the last position, the frames spent busy or sunk, and a Turns
 * object that counts hasty turns.
 */
using Farmstead.Cafe;
using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;

namespace Farmstead.Game.Tests.Cafe;

/// <summary>Each place with all its stalls open and everybody hired, at 60 frames a second.</summary>
[Collection(RunningGame.Name)]
public sealed class BusyPlacesTests
{
    private const double Frame = 1 / 60.0;

    /// <summary>
    /// 150 seconds at 60 frames each, 9000 in all. The limits for idle staff and for the first turn
    /// are derived from it.
    /// </summary>
    private const int Frames = 150 * 60;

    [Fact]
    public void WhoeverIsHiredWorksAndNobodyLeapsFidgetsOrSinksBehindACounter()
    {
        using var player = Player.At("meadow1");
        var mistakes = new List<string>();
        foreach (var _ in player.TravelOn())
        {
            BuyEverything(Player.Level);
            // Ten seconds pass unwatched, so that the rush after buying everything at once is not
            // judged.
            player.Step(10);
            // AddRange runs the query at once, while Player.Level is still the place that was
            // watched.
            mistakes.AddRange(Watch(player).Select(static mistake => $"{Player.Level.Name}: {mistake}"));
        }
        Assert.True(mistakes.Count == 0, string.Join("\n", mistakes));
    }

    private static void BuyEverything(Level level)
    {
        foreach (var station in level.StationsController.Stations)
            if (station.State == StationState.Foundation) station.Upgrade(new StationUpgradeInfo());
        foreach (var upgrade in level.BoostersController.BoosterInfos)
            if (!upgrade.IsPurchased.Value) level.BoostersController.Purchase(upgrade, ResourceChangeInfo.EmptyCollect);
        // Boxes are opened after all purchases, so that those which a purchase brings are opened
        // as well.
        foreach (var station in level.StationsController.Stations) station.BoxController.OpenAllBoxes();
        foreach (var staff in level.Employees) staff.BoxController.OpenAllBoxes();
    }

    private static HashSet<string> Watch(Player player)
    {
        var level = Player.Level;
        var counters = level.Object.GetBelow<CustomerCounter>().SelectMany(static counter => counter.PointsIEnumerable).ToList();
        // The player's own character is left out, as it need not work or stand still like hired
        // staff.
        var hired = level.Employees.SelectMany(static staff => staff.CharactersEnumerable).Where(static person => !person.IsPlayer).ToList();
        var mistakes = new HashSet<string>();
        var busy = hired.ToDictionary(static person => person, static _ => 0);
        var last = new Dictionary<Character, Vector3>();
        var turns = hired.ToDictionary(static person => person, static _ => new Turns());
        var sunk = new Dictionary<Character, int>();
        for (var frame = 0; frame < Frames; frame++)
        {
            player.Host.Step(1, Frame);
            foreach (var person in level.MainContainer!.CharactersEnumerable)
            {
                // Somebody seen for the first time has no last position, so the present one stands
                // in and the distance is zero. Both ends of the step must be in view: whoever is
                // moved out of sight does not leap.
                var feet = person.Transform.Position;
                if (IsSeen(feet) && IsSeen(last.GetValueOrDefault(person, feet)) && Vector3.Distance(last.GetValueOrDefault(person, feet), feet) > 0.35f)
                    mistakes.Add($"{person.Name} leaps.");
                last[person] = feet;
                // Whoever lets others pass may take a corner slowly: for a fifth of a second, which nobody sees.
                sunk[person] = person.Impl is EmployeeImpl && counters.Exists(point => IsSunk(feet, point)) ? sunk.GetValueOrDefault(person) + 1 : 0;
                // The count falls back to zero as soon as the feet are clear, so this needs 13
                // sunk frames in a row.
                if (sunk[person] > 12) mistakes.Add($"{person.Name} sinks.");
            }
            foreach (var person in hired)
            {
                if (person.Impl is EmployeeImpl { IsFree: false }) busy[person]++;
                turns[person].Watch(((SkeletalCharacterVisual)person.VisualController).Skeleton.ScaleX, person.Transform.Position, frame);
            }
        }
        // Two who share little work may share it unevenly.
        mistakes.UnionWith(busy.Where(static work => work.Value < Frames / 33).Select(static work => $"{work.Key.Name} hardly works."));
        // Up to 15 hasty turns in the whole watch are let pass; the sixteenth makes a mistake.
        mistakes.UnionWith(turns.Where(static turn => turn.Value.Hasty > 15).Select(static turn => $"{turn.Key.Name} turns back and forth."));
        return mistakes;
    }

    private static bool IsSeen(Vector3 feet) => Math.Abs(feet.X) < 5.4f && Math.Abs(feet.Y) < 8;

    /// <summary>Between the place where the staff serve and the middle of a counter before them.</summary>
    private static bool IsSunk(Vector3 feet, CustomerCounterPoint point)
    {
        // With the server at height 0 and the guest at -2, the middle is -1. Feet at -0.9 within
        // 0.4 sideways are sunk; at -0.5 they are still near enough to the server, and at -1.2
        // they are past the middle.
        var (server, guest) = (point.ServePoint.Position, point.CustomerPoint.Position);
        return Math.Abs(feet.X - server.X) < 0.4f && server.Y - feet.Y > 0.75f && feet.Y > (server.Y + guest.Y) / 2;
    }

    private sealed class Turns
    {
        /// <summary>Whoever has gone so far since the last turn had a reason: carriers fetch things in a moment.</summary>
        private const float Errand = 1;

        private float _side;
        private Vector3 _place;
        /// <summary>
        /// Far enough back that the first side ever seen, which differs from the initial zero, is
        /// not taken for a hasty turn.
        /// </summary>
        private int _last = -Frames;

        /// <summary>How often somebody has turned right after having turned, without having gone anywhere.</summary>
        public int Hasty { get; private set; }

        /// <summary>
        /// Has to be called every frame with the current side. A turn is hasty if it comes less
        /// than 0.3 seconds, that is 18 frames, after the last one and less than one unit away from
        /// it. Each turn, hasty or not, becomes the one that the next is measured from.
        /// </summary>
        public void Watch(float side, Vector3 place, int frame)
        {
            if (side == _side) return;
            if (frame - _last < 0.3 / Frame && Vector3.Distance(place, _place) < Errand) Hasty++;
            (_side, _place, _last) = (side, place, frame);
        }
    }
}
