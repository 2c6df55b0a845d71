using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets the animal say something when it is tapped, and when it has just moved in.</summary>
public sealed class TalkingAnimalExt : AnimalExtension
{
    /// <summary>Seconds in which a further tap does not interrupt what the animal says.</summary>
    private const float Patience = 2.5f;

    /// <summary>How far down from a guest's order the face below it reaches.</summary>
    private const float Face = 0.85f;

    /// <summary>How far aside the words may hang and still belong to the animal, as a share of half their width.</summary>
    private static readonly float[] Shifts = [0, -0.4f, 0.4f, -0.8f, 0.8f];

    [Authored] private SpokenWords _words = new();

    /// <summary>How high above the animal's feet the words appear.</summary>
    [Authored(Signed = true)] private float _height = 1.9f;

    /// <summary>Whether other animals may speak over this one: it is small, and does nothing to be seen.</summary>
    [Authored] private bool _canBeCovered;

    private double _busyUntil;

    /// <summary>How far the animal's words reach to each side, and up and down.</summary>
    private static Vector2 HalfSize => Screen.IsWide ? new Vector2(2.95f, 0.67f) : new Vector2(2.25f, 0.55f);

    /// <summary>How high the buttons at the lower edge of the screen are.</summary>
    private static float BottomBar => Screen.IsWide ? 2.4f : 1.9f;

    public override void Click() => Talk();

    public void Talk()
    {
        if (Clock.Time < _busyUntil) return;
        _busyUntil = Clock.Time + Patience;
        _words.Say(FindFreePlace(Main.Transform.Position + new Vector3(0, _height, 0)));
    }

    /// <summary>
    /// The nearest place to the animal where its words cover no guest's face or order, no price and nobody who does something to
    /// be seen, such as playing the drums.
    /// </summary>
    private Vector3 FindFreePlace(Vector3 place)
    {
        var taken = FindWhatMustBeSeen().ToList();
        return Shifts.Select(aside => FindFreeHeight(LevelEdges.KeepSeen(place with { X = place.X + aside * HalfSize.X }, HalfSize.X), taken))
            .MinBy(free => (IsBehindGoal(free), Vector3.Distance(free, place)));
    }

    /// <summary>The nearest free place above or below this one.</summary>
    private static Vector3 FindFreeHeight(Vector3 place, List<Area> areas)
    {
        var taken = areas.Where(area => area.Min.X < place.X + HalfSize.X && area.Max.X > place.X - HalfSize.X)
            .Select(static area => (Below: area.Min.Y - HalfSize.Y, Above: area.Max.Y + HalfSize.Y)).ToList();
        var lowest = Camera.Level!.ScreenToWorld(Vector2.Zero).Y + BottomBar + HalfSize.Y;
        return taken.SelectMany(static area => new[] { area.Below, area.Above }).Where(y => y >= lowest).Append(place.Y)
            .Where(y => taken.TrueForAll(area => y <= area.Below || y >= area.Above))
            .Select(y => place with { Y = y }).MinBy(free => (IsBehindGoal(free), Math.Abs(free.Y - place.Y)));
    }

    private static bool IsBehindGoal(Vector3 place) => LevelEdges.KeepBelowGoal(place, HalfSize.Y).Y < place.Y;

    private IEnumerable<Area> FindWhatMustBeSeen()
    {
        var level = Main.Level!;
        foreach (var order in level.Object.GetBelow<CustomerOrderView>())
        {
            var size = order.Rectangle.Size / ScreenMetrics.UnitsPerLevelUnit;
            yield return new Area(order.Rectangle.Position.X - size.X / 2, order.Rectangle.Position.Y - Face, size.X, size.Y + Face);
        }
        foreach (var plate in level.Object.GetBelow<StationPlate>()) yield return plate.Area;
        foreach (var animal in level.AnimalsController.Animals)
            if (animal.Object.ActiveInHierarchy && !(animal.TryGetExt<TalkingAnimalExt>(out var other) && other._canBeCovered)
                && animal.Get<BoxCollider>()?.WorldBounds is { } body)
                // Words may touch the ears of who speaks them.
                yield return animal == Main ? new Area(body.Min, body.Size with { Y = body.Size.Y / 2 }) : body;
    }
}
