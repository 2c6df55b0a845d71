using Farmstead.Economy;

namespace Farmstead.Levels;

public sealed partial class Level : ISelfChecking
{
    /// <summary>The ground that a stall takes up, seen from the middle of its foot.</summary>
    private static readonly Area Foot = new(-1.6f, 0.1f, 3.2f, 0.5f);

    public IEnumerable<string> FindMistakes()
    {
        var complete = _stationsController.Stations.Where(static station => station.IsComplete).ToList();
        foreach (var same in complete.GroupBy(static station => station.StationConfig.Id).Where(static same => same.Count() > 1))
            yield return $"The stations {string.Join(" and ", same.Select(static station => station.Object.Name))} have the same id \"{same.Key}\".";

        var ways = FindCooksWays(complete).ToList();
        foreach (var station in complete)
            if (ways.Find(way => LeadsThrough(way.Places, station)) is { Places: not null } way)
                yield return $"Whoever goes from {way.From} to {way.To} walks through {station.Object.Name}: \"walk\" needs a way around it.";
    }

    /// <summary>Between all places where staff cook.</summary>
    private IEnumerable<(string From, string To, IReadOnlyList<Vector3> Places)> FindCooksWays(List<StationContainer> stations)
    {
        var places = stations.SelectMany(static station => station.Points.Where(static point => point.SelfServePoint is null), static (station, point) => (station.Object.Name, point.CookPoint.Position)).ToList();
        foreach (var (i, from) in places.Index())
            foreach (var to in places.Skip(i + 1))
                yield return (from.Name, to.Name, _pathController.GetPath(from.Position, to.Position));
    }

    private static bool LeadsThrough(IReadOnlyList<Vector3> way, StationContainer station)
    {
        const int Steps = 20;
        for (var i = 1; i < way.Count; i++)
            for (var step = 0; step <= Steps; step++)
            {
                var place = station.Transform.PointToLocal(Vector3.Lerp(way[i - 1], way[i], (float)step / Steps));
                if (Foot.Contains(new Vector2(place.X, place.Y))) return true;
            }
        return false;
    }
}
