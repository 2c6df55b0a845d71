using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>
/// Counts the stars that stalls get in each minute of a visit. While a race goes on, these stars also bring fish.
/// </summary>
internal sealed class StarDiary
{
    private readonly List<int> _minutes = [];
    private double _time;
    private Level? _level;

    /// <summary>Watches the stars of the stalls. To be called after each frame.</summary>
    public void Look(double seconds)
    {
        if (_time >= _minutes.Count * 60) _minutes.Add(0);
        _time += seconds;
        if (Level.Current is not { IsInitialized: true } level || level == _level) return;
        _level = level;
        foreach (var station in level.StationsController.Stations) station.OnStationUpgradeWithGrade += _ => _minutes[^1]++;
    }

    /// <summary>The stars that stations have won, with one digit for each minute.</summary>
    public override string ToString() => string.Concat(_minutes.Select(static stars => Math.Min(stars, 9)));
}
