using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets the animal say something when it is tapped, and when it has just moved in.</summary>
public sealed class TalkingAnimalExt : AnimalExtension
{
    /// <summary>Seconds in which a further tap does not interrupt what the animal says.</summary>
    private const float Patience = 2.5f;

    [Authored] private SpokenWords _words = new();

    /// <summary>How high above the animal's feet the words appear.</summary>
    [Authored(Signed = true)] private float _height = 1.9f;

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
    /// The place above or below the animal where its words cover no guest's order, no price and nobody who does something to be
    /// seen, such as playing the drums.
    /// </summary>
    private Vector3 FindFreePlace(Vector3 place)
    {
        var middle = LevelEdges.KeepSeen(place, HalfSize.X).X;
        var taken = FindWhatMustBeSeen().Where(area => area.Min.X < middle + HalfSize.X && area.Max.X > middle - HalfSize.X)
            .Select(static area => (Below: area.Min.Y - HalfSize.Y, Above: area.Max.Y + HalfSize.Y)).ToList();
        var lowest = Camera.Level!.ScreenToWorld(Vector2.Zero).Y + BottomBar + HalfSize.Y;
        return place with
        {
            Y = taken.SelectMany(static area => new[] { area.Below, area.Above }).Where(y => y >= lowest).Append(place.Y)
                .Where(y => taken.TrueForAll(area => y <= area.Below || y >= area.Above))
                .MinBy(y => (IsBehindGoal(y), Math.Abs(y - place.Y))),
        };

        bool IsBehindGoal(float y) => LevelEdges.KeepBelowGoal(place with { Y = y }, HalfSize.Y).Y < y;
    }

    private IEnumerable<Area> FindWhatMustBeSeen()
    {
        var level = Main.Level!;
        foreach (var order in level.Object.GetBelow<CustomerOrderView>())
        {
            var size = order.Rectangle.Size / ScreenMetrics.UnitsPerLevelUnit;
            yield return new Area(order.Rectangle.Position.X - size.X / 2, order.Rectangle.Position.Y, size.X, size.Y);
        }
        foreach (var plate in level.Object.GetBelow<StationPlate>()) yield return plate.Area;
        foreach (var animal in level.AnimalsController.Animals)
            if (animal.Object.ActiveInHierarchy && animal.Get<BoxCollider>() is { } body) yield return body.WorldBounds;
    }
}
