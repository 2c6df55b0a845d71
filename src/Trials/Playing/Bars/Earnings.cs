using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>
/// Watches how steeply the income of a place grows: where a visit multiplies it too often, neither the order of buying nor a night
/// nor the way on matters.
/// </summary>
internal sealed class Earnings
{
    /// <summary>Seconds of a short visit to the game; the game needs some of them to begin.</summary>
    private const double Visit = 470;

    /// <summary>The number of the first place whose growth counts: the ones before are over too soon.</summary>
    private const int FirstPlace = 5;

    /// <summary>For each visit that began and ended in the same place, how many times as much that place earned then.</summary>
    private readonly List<(int Place, double Times)> _visits = [];

    /// <summary>
    /// By places, how many minutes the player needs for the way on, by what the finished place earns without boosts.
    /// </summary>
    private readonly SortedDictionary<int, double> _ways = [];

    /// <summary>Where and when the visit began, and what the place earned.</summary>
    private (int Place, double Time, double Income)? _start;

    /// <summary>To be called after each frame on the farm. A long sitting counts as several visits.</summary>
    /// <param name="time">Seconds of play so far.</param>
    public void Look(Level level, double time)
    {
        var (place, income) = (level.LevelIndex + 1, level.StationsController.IncomeInMinute);
        _start ??= (place, time, income);
        if (level.CanChangeLocation.Value)
            _ways[place] = level.GoNextLocationPrice.Value * ProfitService.Instance.OfflineIncome.Value / level.OfflineIncomeInMinute;
        if (time - _start.Value.Time < Visit) return;
        // Where nothing stood yet, nothing can be compared.
        if (_start.Value.Place == place && _start.Value.Income > 0) _visits.Add((place, income / _start.Value.Income));
        Leave();
    }

    /// <summary>The player closes the game, and the next visit begins anew.</summary>
    public void Leave() => _start = null;

    /// <param name="places">How many places there are: when the road begins anew, they go by too fast to be compared.</param>
    public void Print(int places)
    {
        PrintGrowth("before 4-1", 1000, FirstPlace, LongRun.FirstLatePlace);
        PrintGrowth("from 4-1 on", 300, LongRun.FirstLatePlace, places + 1);
        var ways = _ways.Where(way => way.Key <= places).ToList();
        var late = ways.Where(static way => way.Key >= LongRun.FirstLatePlace).Select(static way => way.Value).ToList();
        if (late.Count == 0) return;
        Bar.Print("the way on from 4-1 on, as the finished place earns, at least", late.Min(), "minutes", 0.5, 3);
        Bar.Print("the way on from 4-1 on, at most", late.Max(), "minutes", 0.5, 3);
        Bar.PrintPlaces(ways.Select(static way => Invariant($"level {way.Key} {way.Value:0.##}")));
    }

    private void PrintGrowth(string where, double most, int from, int to)
    {
        var visits = _visits.Where(visit => visit.Place >= from && visit.Place < to).ToList();
        if (visits.Count == 0) return;
        Bar.Print($"eight minutes of play multiply the income, {where}, median", FindMedian(visits), "times", 1, most);
        Bar.PrintPlaces(visits.GroupBy(static visit => visit.Place)
            .Select(static place => Invariant($"level {place.Key} {FindMedian(place):0}")));
    }

    private static double FindMedian(IEnumerable<(int Place, double Times)> visits)
    {
        var times = visits.Select(static visit => visit.Times).Order().ToList();
        return (times[(times.Count - 1) / 2] + times[times.Count / 2]) / 2;
    }
}
