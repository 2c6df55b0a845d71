using Farmstead.Core;
using Farmstead.Economy;

namespace Farmstead.Cafe;

/// <summary>Decides what a guest wants.</summary>
public abstract class GenerateOrderImpl : OwnedPart<LevelOrdersController>
{
    private readonly List<StationContainer> _buildStations = [];

    public LevelOrdersController Controller => Owner;

    /// <summary>Chooses the kind of goods that a guest wants, and how many.</summary>
    public abstract (StationConfig Station, int Count) Generate(IReadOnlyList<StationContainer> stations);

    /// <summary>
    /// The stations among which guests choose: those that are built, else the first one. Valid until the next call.
    /// </summary>
    protected List<StationContainer> BuildStations(IReadOnlyList<StationContainer> stations)
    {
        _buildStations.Clear();
        CharactersContainerUtils.GetOrderStation(stations, _buildStations);
        return _buildStations;
    }

    protected static (StationConfig Station, int Count) Order(StationContainer station) =>
        (station.StationConfig, station.GenerateOrderAmount());
}

/// <summary>Guests order from any station, by chance.</summary>
public sealed class SimpleGenerateOrderImpl : GenerateOrderImpl
{
    public override (StationConfig Station, int Count) Generate(IReadOnlyList<StationContainer> stations) =>
        Order(BuildStations(stations).GetRandomElement()!);
}

/// <summary>Guests choose the station with the least work waiting.</summary>
public sealed class OverloadGenerateOrderImpl : GenerateOrderImpl
{
    /// <summary>How the number of items for each cooking place is rounded before stations are compared.</summary>
    [Authored] private ValueRoundType _roundType = ValueRoundType.RoundDown;

    private readonly List<StationContainer> _leastLoaded = [];

    public override (StationConfig Station, int Count) Generate(IReadOnlyList<StationContainer> stations)
    {
        var least = int.MaxValue;
        foreach (var station in BuildStations(stations))
        {
            var load = MathUtils.RoundToInt((float)Controller.GetOrderCount(station) / Math.Max(station.EntitiesCount, 1), _roundType);
            if (load < least) _leastLoaded.Clear();
            least = Math.Min(load, least);
            if (load == least) _leastLoaded.Add(station);
        }
        return Order(_leastLoaded.GetRandomElement()!);
    }
}

/// <summary>Guests want something else from one to the next: stations come in rounds, each with many different ones.</summary>
public sealed class DifferentGenerateOrderImpl : GenerateOrderImpl
{
    /// <summary>Rounds of orders at the start of the level in which every station comes once, in its order.</summary>
    [Authored] private int _firstUniqueGenerate;

    /// <summary>The share of a round of orders that brings different stations; the rest is chance.</summary>
    [Authored] private float _diffRange = 0.7f;

    private readonly List<StationContainer> _stationsQueue = [];
    private int _uniqueGenerateLeft;

    public override (StationConfig Station, int Count) Generate(IReadOnlyList<StationContainer> stations)
    {
        // Others may be served by another kitchen: what comes next for them is none of this guest's choices.
        var next = _stationsQueue.FindIndex(stations.Contains);
        if (next < 0)
        {
            next = _stationsQueue.Count;
            Refill(BuildStations(stations));
        }
        var station = _stationsQueue[next];
        _stationsQueue.RemoveAt(next);
        return Order(station);
    }

    protected override void CreateImpl() => _uniqueGenerateLeft = _firstUniqueGenerate;

    private void Refill(List<StationContainer> stations)
    {
        var different = stations.Count;
        if (_uniqueGenerateLeft > 0) _uniqueGenerateLeft--;
        else
        {
            ListUtills.Shuffle(stations);
            different = Math.Clamp((int)(_diffRange * stations.Count), 1, stations.Count);
        }
        for (var i = 0; i < stations.Count; i++)
            _stationsQueue.Add(i < different ? stations[i] : stations.GetRandomElement()!);
    }
}
