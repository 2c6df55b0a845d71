using Farmstead.Cafe;
using Farmstead.Levels;

namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Sees who waits too long, who has left the level's ground, who does not get on, and who has no <see cref="Manners"/>.</summary>
internal sealed class Watch
{
    private const double LongestOrder = 90;

    private readonly Dictionary<OrderData, double> _orders = [];

    /// <summary>Where everybody was last seen to be in another place.</summary>
    private readonly Dictionary<Character, (Vector3 Place, double Since)> _places = [];
    private readonly List<Character> _figures = [];
    private readonly Manners _manners;
    private double _time;

    public Watch() => _manners = new Manners(Complaints);

    public HashSet<string> Complaints { get; } = [];

    public int GuestsServed { get; private set; }

    /// <summary>Looks at everybody. To be called after each frame.</summary>
    public void Look()
    {
        // People stand still while the game does.
        _time += Clock.Delta;
        // Nobody is served before the first stall is there, and a level that the player leaves stands still behind the map.
        if (Level.Current is not { HasAnyStation.Value: true, CurrentState.Value: CommonLevelState.Started } level) return;
        var ground = level.Object.GetBelow<LevelLocation>()[0].Get<BoxCollider>()!.WorldBounds;
        // Some people belong to several groups.
        _figures.Clear();
        _figures.AddRange(level.MainContainer!.CharactersEnumerable.Distinct());
        foreach (var figure in _figures)
        {
            var place = figure.Transform.Position;
            if (IsLost(figure, ground)) Complaints.Add($"{figure.Name} is lost at {place}");
            LookAtPlace(figure, place);
            if (figure.Impl is CustomerImpl { OrderExt.OrderData.Value: { State: > OrderState.None } order }) LookAtOrder(order);
        }
        _manners.Look(level, _figures, _time);
    }

    /// <summary>Guests begin and end their way beyond the edge of the ground, nobody else goes there.</summary>
    private static bool IsLost(Character figure, Area ground)
    {
        var beyond = figure.Transform.Position - new Vector3(ground.Center, 0);
        var starts = (figure.Container as LevelCharactersContainer)?.SpawnPoints ?? [];
        var width = starts.Select(start => Math.Abs(start.Position.X - ground.Center.X)).Append(ground.Width / 2).Max();
        return Math.Abs(beyond.X) > width + 1 || Math.Abs(beyond.Y) > ground.Height / 2 + 1;
    }

    private void LookAtPlace(Character figure, Vector3 place)
    {
        if (!_places.TryGetValue(figure, out var last) || last.Place != place) _places[figure] = (place, _time);
        else if (_time - last.Since > MayStand(figure)) Complaints.Add($"{figure.Name} is stuck at {place}");
    }

    /// <summary>Seconds after which somebody should have gone on.</summary>
    private static double MayStand(Character figure) => figure switch
    {
        { MovingController.IsMoving.Value: true } => 2,
        { Impl: EmployeeImpl { IsFree: true } } => double.PositiveInfinity,
        { Impl: EmployeeImpl } => 30,
        // A guest also stands for some seconds before and after the order.
        _ => LongestOrder + 10,
    };

    private void LookAtOrder(OrderData order)
    {
        if (_orders.TryAdd(order, _time)) order.OnOrderCompleted += _ => GuestsServed++;
        else if (_time - _orders[order] > LongestOrder) Complaints.Add($"{order.OrderStationConfig?.Id} for {order.Owner.Character.Name} takes longer than {LongestOrder} s");
    }
}
