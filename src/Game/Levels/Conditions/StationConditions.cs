using System.Globalization;
using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>A condition about the player's level on the farm, or only about one certain level.</summary>
public abstract class LocalLevelProviderCondition : OneCommonConditionBase, ICheckedAmongAll
{
    /// <summary>The level that the condition asks about, as the number of levels before it; -1 means any level.</summary>
    [Authored, WonLevels] private int _specificLevelIndex = -1;

    protected static LocalLevelProvider? Provider => LevelsManager.Instance.GetProvider<LocalLevelProvider>();

    protected override bool IsSuccessImpl => Provider is { IsActive: true };

    /// <summary>How many stations the level must have for the condition to make sense.</summary>
    protected virtual int LeastStations => 0;

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all)
    {
        var road = all.OfType<CommonLocationsSettings>()
            .FirstOrDefault(static road => road.ProviderKey == LevelsSaveDataMain.DefaultLevelKey);
        if (_specificLevelIndex >= road?.LevelsCount)
            yield return $"\"specificLevelIndex\" is {_specificLevelIndex}, but the road has {road.LevelsCount} levels, counted from 0: nobody would ever get there.";
        else if (_specificLevelIndex >= 0 && road?.LevelInfoByNumber(_specificLevelIndex + 1).Level?.Written is Level level
            && level.StationsController.Stations.Count is var stations && stations < LeastStations)
            yield return $"The condition asks for {LeastStations} stations, but {level.Object.Name} has {stations}.";
    }

    /// <summary>
    /// Compares the current level with the one that the condition asks about: -1 before that level, 0 on it, 1 after it.
    /// </summary>
    protected int CompareLevelIndex() =>
        _specificLevelIndex < 0 ? 0 : Math.Sign((Provider?.CurrentLevel?.LevelIndex ?? 0).CompareTo(_specificLevelIndex));
}

/// <summary>
/// Asks about one station. Players who are past the level that the condition asks about have it behind them, and a level
/// without such a station does not ask for it.
/// </summary>
public abstract class StationByIndexConditionBase : LocalLevelProviderCondition
{
    /// <summary>The station's place in the level's list.</summary>
    [Authored] private int _stationIndex;

    public override IConditionController? ConditionController => Listener;

    protected sealed override int LeastStations => _stationIndex + 1;

    protected LevelStationListener? Listener => Provider?.GetStationListener(_stationIndex);

    protected override bool IsSuccessImpl
    {
        get
        {
            if (!base.IsSuccessImpl || Provider?.Level is not { } level) return false;
            var order = CompareLevelIndex();
            if (order != 0) return order > 0;
            return level.StationsController.Stations.FirstOrDefault(station => station.StationIndex == _stationIndex) is not { } asked
                || IsStationCorrect(asked);
        }
    }

    protected abstract bool IsStationCorrect(StationContainer station);
}

/// <summary>Holds once a station was raised to a certain level.</summary>
public sealed class StationHasReachedLevelCondition : StationByIndexConditionBase
{
    /// <summary>The level that the station has to reach, counted from 0; players read it counted from 1.</summary>
    [Authored] private int _reachLevel;

    public override object[] FailTextValues(in ConditionFailInfo info) => [_reachLevel + 1, Listener?.Station?.Name ?? ""];

    protected override bool IsStationCorrect(StationContainer station) => station.CurrentLevel.Value >= _reachLevel;
}

/// <summary>Holds once a station is built and the box that came with it is open.</summary>
public sealed class StationWorksCondition : StationByIndexConditionBase
{
    protected override bool IsStationCorrect(StationContainer station) => station.EntitiesCount > 0;
}

/// <summary>Holds once so many of a level's stations are built, whichever, and the boxes that came with them are open.</summary>
public sealed class StationsWorkCondition : LocalLevelProviderCondition
{
    [Authored(Needed = true)] private int _count;

    public override IConditionController? ConditionController => Provider?.SumUpgradeListener;

    protected override int LeastStations => _count;

    public override string FailTextValue(in ConditionFailInfo info) => _count.ToString(CultureInfo.InvariantCulture);

    protected override bool IsSuccessImpl
    {
        get
        {
            if (!base.IsSuccessImpl || Provider?.Level is not { } level) return false;
            var order = CompareLevelIndex();
            return order == 0
                ? level.StationsController.Stations.Count(static station => station.EntitiesCount > 0) >= _count : order > 0;
        }
    }
}

/// <summary>Holds once the first station was raised so often since the condition was made.</summary>
public sealed class CustomStationUpgradesCondition : StationByIndexConditionBase
{
    private readonly int _targetCount;
    private int _currentCount;

    public CustomStationUpgradesCondition(int targetCount)
    {
        _targetCount = targetCount;
        if (Listener is { } listener) listener.OnUpgraded += () => _currentCount++;
    }

    protected override bool IsStationCorrect(StationContainer station) => _currentCount >= _targetCount;
}

/// <summary>Holds once all stations together were raised by so many levels.</summary>
public sealed class StationsSumUpgradeCondition : LocalLevelProviderCondition
{
    [Authored(Needed = true)] private int _sumUpgradeLevel;

    public override IConditionController? ConditionController => Provider?.SumUpgradeListener;

    protected override bool IsSuccessImpl
    {
        get
        {
            if (!base.IsSuccessImpl) return false;
            var order = CompareLevelIndex();
            return order == 0 ? Provider!.SumStationsLevels >= _sumUpgradeLevel : order > 0;
        }
    }
}

/// <summary>A condition that holds while the arrow for the next step to buy stands at one of the level's stations.</summary>
public sealed class StationMarkedCondition : OneCommonConditionBase
{
    public override IConditionController? ConditionController => null;

    protected override bool IsSuccessImpl =>
        Level.Current?.StationsController.Marked is not null;
}
