using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>The level's stations, and what they earn together: other amounts of the level go by that.</summary>
public sealed partial class LevelStationsController : LevelController
{
    /// <summary>The cheapest first. Saves know a station by its place in this list: add at the end.</summary>
    [Authored] private List<StationContainer> _stations = [];

    /// <summary>What counts as the level's income until something is built.</summary>
    [Authored] private double _defaultIncome = 1;

    /// <summary>What all cooks bring in a second, at the least.</summary>
    [Authored] private double _defaultComplexIncome = 1;

    /// <summary>Multiplies what the cooks bring, where visitors pay by it.</summary>
    [Authored] private double _complexMult = 1;

    /// <summary>Congratulates on a station that was built, unless the station has its own.</summary>
    [Authored] private ResourceAssetLink _successOpenPopup = new();

    /// <summary>How many times as much an advert makes of its gift.</summary>
    [Authored] private int _successOpenMultiplier = 3;

    private readonly List<StationContainer> _builtStations = [];
    private readonly List<StationContainer> _notMaxStations = [];
    private readonly IntValuesList _progresses = new();
    private readonly Dictionary<string, object> _analyticsParams = [];
    private ProfitService _profits = null!;
    private ProduceSpeedProfitService _produceSpeed = null!;

    /// <summary>With the level of the station.</summary>
    public event Action<StationContainer, int>? OnStationLevelChanged;

    public IReadOnlyList<StationContainer> Stations => _stations;

    public IReadOnlyList<StationContainer> NotMaxStations => _notMaxStations;

    /// <summary>How many are built.</summary>
    public int BuiltCount => _builtStations.Count;

    /// <summary>The share of one station in all.</summary>
    public float StationWeight { get; private set; }

    /// <summary>The highest levels of all stations together.</summary>
    public int SumStationsLevel { get; private set; }

    public ChangeableValue<int> NotMaxCount { get; } = new();

    /// <summary>The levels of all built stations together.</summary>
    public ChangeableValue<int> CurrentStationsLevel { get; } = new();

    public float StationsProgress => (float)CurrentStationsLevel.Value / SumStationsLevel;

    public ResourceAssetLink SuccessOpenPopup => _successOpenPopup;

    public int SuccessOpenMultiplier => _successOpenMultiplier;

    public LevelStationsSave SaveData { get; private set; } = null!;

    public StationContainer? GetStation(string id) => _stations.Find(station => station.StationConfig.Id == id);

    public StationContainer? GetStation(StationConfig config) => GetStation(config.Id);

    public StationContainer StationByIndex(int index) => _stations.GetElementSafeByIndex(index, takeNearest: true);

    protected override void PreInitializeImpl()
    {
        base.PreInitializeImpl();
        SaveData = Main.SaveData.StationsSaveData;
        _profits = ProfitService.Instance;
        _produceSpeed = ProduceSpeedProfitService.Instance;
        Main.HasAnyStation.Value = false;
        // A file with a mistake costs its station, not the level. The others are saved under the places that they have in the content.
        var authored = _stations.ToArray();
        _stations.RemoveAll(static station => !station.IsComplete);
        StationWeight = 1f / _stations.Count;
        SumStationsLevel = _stations.Sum(static station => station.LevelStationConfig.MaxLevel);
        SaveData.FullProgression.Value = 0;
        SaveData.FullProgression.OnValueChangedEvent += OnProgressChanged;
        _progresses.OnValueRefreshed += RefreshProgress;
        for (var i = 0; i < authored.Length; i++)
        {
            if (authored[i].IsComplete) Restore(authored[i], i);
            else authored[i].Object.Destroy();
        }
        // The first station is a gift.
        _stations.MinBy(static station => station.BuildPrice)?.SetFreeBuild();
        RefreshNotMax();
        RefreshIncome();
        _profits.IncomeMultiplier.OnValueChangedEvent += RefreshComplexIncome;
        foreach (var zone in Main.CookZones) zone.IncomeInSecond.OnValueChangedEvent += RefreshComplexIncome;
        RefreshComplexIncome();
        _produceSpeed.IsActive.OnValueChangedEvent += OnProduceSpeedChanged;
        if (_produceSpeed.IsActive.Value) OnProduceSpeedChanged(true);
        CurrentStationsLevel.OnValueChangedEvent += PublishStationsLevel;
        PublishStationsLevel(CurrentStationsLevel.Value);
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        CurrentStationsLevel.OnValueChangedEvent -= PublishStationsLevel;
        PublishStationsLevel(0);
        _profits.IncomeMultiplier.OnValueChangedEvent -= RefreshComplexIncome;
        foreach (var zone in Main.CookZones) zone.IncomeInSecond.OnValueChangedEvent -= RefreshComplexIncome;
        SaveData.FullProgression.OnValueChangedEvent -= OnProgressChanged;
        _progresses.OnValueRefreshed -= RefreshProgress;
        _produceSpeed.IsActive.OnValueChangedEvent -= OnProduceSpeedChanged;
        foreach (var station in _stations) Leave(station);
    }

    /// <summary>A station that the player has already built reports it while it is set up.</summary>
    private void Restore(StationContainer station, int index)
    {
        station.OnStationClick += OnStationClick;
        station.OnCreateEntity += OnCreateEntity;
        station.OnStationBuilt += OnStationBuilt;
        station.OnStationUpgrade += OnStationUpgrade;
        station.OnMaxChanged += OnMaxChanged;
        station.OnUpgradeBuilt += OnUpgradeBuilt;
        station.OnStationUpgradeWithGrade += OnStationUpgradeWithGrade;
        station.OnStationLevelChanged += OnLevelChanged;
        station.Reward.OnValueChangedEvent += RefreshIncome;
        _notMaxStations.Add(station);
        if (!SaveData.Stations.TryGetValue(index, out var save)) SaveData.Stations[index] = save = new StationSaveData();
        station.Initialize(Main, index, save);
        if (station.State != StationState.Foundation) CurrentStationsLevel.Value += station.CurrentLevel.Value;
    }

    private void Leave(StationContainer station)
    {
        station.OnStationClick -= OnStationClick;
        station.OnCreateEntity -= OnCreateEntity;
        station.OnStationBuilt -= OnStationBuilt;
        station.OnStationUpgrade -= OnStationUpgrade;
        station.OnMaxChanged -= OnMaxChanged;
        station.OnUpgradeBuilt -= OnUpgradeBuilt;
        station.OnStationUpgradeWithGrade -= OnStationUpgradeWithGrade;
        station.OnStationLevelChanged -= OnLevelChanged;
        station.Reward.OnValueChangedEvent -= RefreshIncome;
        station.Dispose();
    }

    private void OnProduceSpeedChanged(bool isActive)
    {
        foreach (var station in _stations) station.SwitchProduceSpeedProfitActivity(isActive, _produceSpeed.ProfitValue);
    }

    private void PublishStationsLevel(int level) => _profits.CurrentStationsLevel.Value = level;
}
