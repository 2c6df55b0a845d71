using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;

namespace Farmstead.Economy;

/// <summary>
/// Chooses the one station that bears the arrow: the next one to build, else the one whose next step brings most for its coins.
/// That of the current goal is preferred as long as it keeps up with the others. The arrow stays there until it was followed or
/// left alone for a minute, or until something clearly better can be paid.
/// </summary>
public sealed class BestStation(Level level) : IFollower
{
    private const double Patience = 60;

    /// <summary>
    /// How many times as much as the marked station another one has to bring for its coins until the arrow goes there at once.
    /// </summary>
    private const double ClearlyBetter = 1.2;

    /// <summary>The station of the goal may bring so many times less than others and still be preferred.</summary>
    private const double Preference = 2;

    private StationContainer? _marked;
    private double _since;

    /// <summary>The station that bears the arrow; none while no next step can be paid.</summary>
    public StationContainer? Marked => _marked;

    public void Initialize()
    {
        this.EverySecond(Refresh);
        this.Hear(level.QuestsController.CurrentQuest, ChooseAgain);
        level.StationsController.OnStationLevelChanged += OnRaised;
        this.AtEnd(() => level.StationsController.OnStationLevelChanged -= OnRaised);
        Refresh();
    }

    private void OnRaised(StationContainer station, int stationLevel) => ChooseAgain();

    private void ChooseAgain()
    {
        _since = double.NegativeInfinity;
        Refresh();
    }

    private void Refresh()
    {
        var best = Choose();
        if (_marked is { CanPayNext: true } && Clock.Time - _since < Patience && !IsClearlyBetter(best)) return;
        Mark(best);
    }

    private void Mark(StationContainer? station)
    {
        _since = Clock.Time;
        if (station == _marked) return;
        _marked?.Look.SwitchMark(false);
        _marked = station;
        _marked?.Look.SwitchMark(true);
    }

    private StationContainer? Choose()
    {
        StationContainer? best = null;
        foreach (var station in level.StationsController.Stations)
            if (station.CanPayNext && (best is null || IsBetter(station, best))) best = station;
        return best;
    }

    private bool IsClearlyBetter(StationContainer? best) => best is not null && IsBetter(best, _marked!, ClearlyBetter);

    private bool IsBetter(StationContainer station, StationContainer than, double times = 1)
    {
        var isNew = station.State == StationState.Foundation;
        return isNew == (than.State == StationState.Foundation) ? Value(station) > Value(than) * times : isNew;
    }

    /// <summary>
    /// What a coin brings there. Guests order from all stations alike, so a dish counts by what is paid for it, however long it
    /// takes. Of new stations the cheapest comes first.
    /// </summary>
    private double Value(StationContainer station)
    {
        var value = station.State == StationState.Foundation ? 1 / station.BuildPrice
            : (station.Worth.NextResultReward.Value - station.ResultReward.Value) / station.Price.Value;
        return IsWanted(station) ? value * Preference : value;
    }

    /// <summary>
    /// Whether the current goal leads there. A goal that is reached no longer does, not even while its gift waits.
    /// </summary>
    private bool IsWanted(StationContainer station) =>
        level.QuestsController.CurrentQuest.Value is { State.Value: LevelQuestState.Progress, Config.Impl: StationQuestImpl goal }
        && goal.Key == station.StationConfig.Id;
}
