using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>The level's stations, and what they earn together.</summary>
public sealed class LevelStationsController : LevelController
{
    /// <summary>The cheapest first. Saves know a station by its place in this list: add at the end.</summary>
    [Authored] private List<StationContainer> _stations = [];

    private readonly List<StationContainer> _builtStations = [];

    public IReadOnlyList<StationContainer> Stations => _stations;

    /// <summary>How many are built.</summary>
    public int BuiltCount => _builtStations.Count;

    public LevelStationsSave SaveData { get; private set; } = null!;

    public StationContainer? GetStation(string id) => _stations.Find(station => station.StationConfig.Id == id);

    public StationContainer? GetStation(StationConfig config) => GetStation(config.Id);

    protected override void PreInitializeImpl()
    {
        base.PreInitializeImpl();
        SaveData = Main.SaveData.StationsSaveData;
        for (var i = 0; i < _stations.Count; i++)
        {
            var station = _stations[i];
            station.OnStationBuilt += _builtStations.Add;
            station.OnCreateEntity += OnCreateEntity;
            if (!SaveData.Stations.TryGetValue(i, out var save)) SaveData.Stations[i] = save = new StationSaveData();
            station.Initialize(Main, i, save);
        }
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        foreach (var station in _stations) station.Dispose();
    }

    private void OnCreateEntity(StationEntity entity) => Main.HasAnyStation.Value = true;
}
