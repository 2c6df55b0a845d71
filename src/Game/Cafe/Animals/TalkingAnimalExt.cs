using Farmstead.Levels;

namespace Farmstead.Cafe;

/// <summary>Lets the animal say something when it is tapped, and when it has just moved in.</summary>
public sealed class TalkingAnimalExt : AnimalExtension
{
    /// <summary>Seconds in which a further tap does not interrupt what the animal says.</summary>
    private const float Patience = 2.5f;

    /// <summary>How far the animal's words reach to each side, and up and down.</summary>
    private static readonly Vector2 HalfSize = new(2.25f, 0.55f);

    [Authored] private SpokenWords _words = new();

    /// <summary>How high above the animal's feet the words appear.</summary>
    [Authored] private float _height = 1.9f;

    private double _busyUntil;

    public override void Click()
    {
        base.Click();
        Talk();
    }

    public void Talk()
    {
        if (Clock.Time < _busyUntil) return;
        _busyUntil = Clock.Time + Patience;
        _words.Say(FindFreePlace(Main.Transform.Position + new Vector3(0, _height, 0)));
    }

    /// <summary>The place right above or below the given one where the animal's words cover no guest's order.</summary>
    private Vector3 FindFreePlace(Vector3 place)
    {
        var middle = LevelEdges.KeepSeen(place, HalfSize.X).X;
        var orders = Main.Level!.Object.GetBelow<CustomerOrderView>().Select(static order => order.Rectangle)
            .Where(order => Math.Abs(order.Position.X - middle) < HalfSize.X + order.Size.X / 2 / ScreenMetrics.UnitsPerLevelUnit)
            .Select(static order => (Lowest: order.Position.Y, Highest: order.Position.Y + order.Size.Y / ScreenMetrics.UnitsPerLevelUnit))
            .ToList();
        return place with
        {
            Y = orders.SelectMany(static order => new[] { order.Lowest - HalfSize.Y, order.Highest + HalfSize.Y }).Append(place.Y)
                .Where(y => orders.TrueForAll(order => y <= order.Lowest - HalfSize.Y || y >= order.Highest + HalfSize.Y))
                .MinBy(y => Math.Abs(y - place.Y)),
        };
    }
}
