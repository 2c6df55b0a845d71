using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>
/// Measures whether a place earns less once it has a new stall: guests then also order what is still cheap. As soon as one can be
/// paid, the same farm is left alone with it and without it.
/// </summary>
internal sealed class NewStalls(Request request, string dataFolder)
{
    /// <summary>Minutes of play after which nobody waits for another stall.</summary>
    private const int Longest = 90;

    /// <summary>The change that players do not notice.</summary>
    private const double Least = -0.05;

    /// <summary>By how much chance alone can change what a farm earns in one trial.</summary>
    private const double Chance = 0.1;

    private const int MostTrials = 8;

    private readonly Crossroads _game = new(request, dataFolder);
    private readonly HashSet<string> _known = [];

    /// <summary>How many plots of the place were not tried yet.</summary>
    private int _plots = int.MaxValue;

    public int Run()
    {
        while (_plots > 0 && _game.PlayUntil(FindStall, Longest) is { } stall)
            Bar.Print($"level {request.Level}, new {stall}: the farm earns more by", FindChange(stall), "parts", Least, 100);
        return 0;
    }

    /// <summary>Finds a new stall that can be paid. The first one of a place is free, and nothing earns before.</summary>
    private string? FindStall(Level level)
    {
        var plots = level.StationsController.Stations.Where(static station => station.State == StationState.Foundation).ToList();
        var stall = level.StationsController.BuiltCount == 0 ? null
            : plots.Find(plot => plot.CanPayNext && _known.Add(plot.StationConfig.Id))?.StationConfig.Id;
        _plots = plots.Count(plot => !_known.Contains(plot.StationConfig.Id));
        return stall;
    }

    /// <summary>Tries again, with other guests, until it is clear on which side of the limit the change lies.</summary>
    private double FindChange(string stall)
    {
        var (before, after) = (0.0, 0.0);
        for (var trial = 1; ; trial++)
        {
            before += _game.Earn(static _ => { }, trial);
            after += _game.Earn(level => level.StationsController.GetStation(stall)!.Upgrade(default), trial);
            var change = after / before - 1;
            if (trial == MostTrials || Math.Abs(change - Least) > Chance / Math.Sqrt(trial)) return change;
        }
    }
}
