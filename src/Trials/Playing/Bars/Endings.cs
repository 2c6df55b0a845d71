using Farmstead.Economy;
using Farmstead.Festival;
using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>
/// Watches whether a place still brings somebody or something new near its end: a person, an animal, a stall or a part of the
/// place, and not only the next level of what stands there.
/// </summary>
internal sealed class Endings
{
    private readonly HashSet<string> _known = [];
    private double _here;
    private double _newAt;

    /// <summary>For each place that the player has left: after which share of the time there the last such thing came.</summary>
    public List<double> LastNews { get; } = [];

    /// <param name="here">Seconds in this place so far.</param>
    public void Look(Level level, double here)
    {
        _here = here;
        foreach (var thing in Find(level))
            if (_known.Add(thing)) _newAt = here;
    }

    /// <summary>The player has gone on to the next place.</summary>
    public void Leave()
    {
        LastNews.Add(_newAt / _here);
        _known.Clear();
        _newAt = 0;
    }

    private static IEnumerable<string> Find(Level level)
    {
        foreach (var station in level.StationsController.Stations)
            if (station.State != StationState.Foundation) yield return station.StationConfig.Id;
        foreach (var staff in level.Employees) yield return $"{staff.Name} {staff.Count}";
        foreach (var animal in level.AnimalsController.Animals)
            if (animal.Object.Active) yield return animal.AnalyticsName;
        // What springs up or lights up while the stalls get on.
        if (level.Exts.GetExt<ProgressLightsLevelExt>() is { } lights) yield return $"light {lights.Count}";
        if (level.FestivalBuilding?.Building is { IsOpen: true } building) yield return $"{building.Id} {building.StepNumber}";
    }
}
