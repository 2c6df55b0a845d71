using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Life;

namespace Farmstead.Economy;

/// <summary>
/// Chooses the one station that bears the arrow: that of the current goal, else the next one to build, else the one whose next
/// level pays best. The arrow stays there until it was followed or left alone for a minute, or until a new one can be built.
/// </summary>
public sealed class BestStation(Level level) : IFollower
{
    private const double Patience = 60;

    private StationContainer? _marked;
    private double _since;

    /// <summary>The station that an arrow points out to the player; none while no next step can be paid.</summary>
    public StationContainer? Marked => _marked;

    public void Initialize()
    {
        this.EverySecond(Refresh);
        this.Hear(level.QuestsController.CurrentQuest, ChooseAgain);
        level.StationsController.OnStationLevelChanged += OnRaised;
        this.AtEnd(() => level.StationsController.OnStationLevelChanged -= OnRaised);
        Refresh();
    }

    private static double Gain(StationContainer station) =>
        (station.Worth.NextResultReward.Value - station.ResultReward.Value) / station.Duration.Value / station.Price.Value;

    private void OnRaised(StationContainer station, int stationLevel) => ChooseAgain();

    private void ChooseAgain()
    {
        _since = double.NegativeInfinity;
        Refresh();
    }

    private void Refresh()
    {
        var best = Choose();
        if (_marked is { CanPayNext: true } && Clock.Time - _since < Patience && !IsNewToBuild(best)) return;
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

    private bool IsNewToBuild(StationContainer? best) =>
        best is { State: StationState.Foundation } && _marked!.State != StationState.Foundation;

    private StationContainer? Choose()
    {
        // A goal that is reached no longer leads to a station, not even while its gift waits.
        var goal = level.QuestsController.CurrentQuest.Value is { State.Value: LevelQuestState.Progress } quest
            ? quest.Config.Impl as StationQuestImpl : null;
        StationContainer? best = null;
        foreach (var station in level.StationsController.Stations)
        {
            if (!station.CanPayNext) continue;
            if (goal is not null && station.StationConfig.Id == goal.Key) return station;
            if (best is null || IsBetter(station, best)) best = station;
        }
        return best;
    }

    private static bool IsBetter(StationContainer station, StationContainer than)
    {
        var (isNew, isOtherNew) = (station.State == StationState.Foundation, than.State == StationState.Foundation);
        if (isNew != isOtherNew) return isNew;
        return isNew ? station.BuildPrice < than.BuildPrice : Gain(station) > Gain(than);
    }
}
