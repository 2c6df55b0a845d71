using Farmstead.Core;
using Farmstead.Effects;
using Farmstead.Levels;
using Farmstead.Ui;

namespace Farmstead.Economy;

/// <summary>How far a station is.</summary>
public enum StationState
{
    None = 0,

    /// <summary>Only its plot is there.</summary>
    Foundation = 1,

    /// <summary>It is built.</summary>
    Default = 2,

    /// <summary>It cannot get any better.</summary>
    MaxLevel = 3,
}

/// <summary>
/// A station of the level: the player builds it and then buys level after level, which sets what a piece costs to make and brings.
/// Levels count from 0 in here, and the player sees one more; -1 is the empty plot.
/// </summary>
public sealed partial class StationContainer : Component, IClickComponent
{
    /// <summary>What the rewards of its grades are given for.</summary>
    public const string Purpose = "station";

    /// <summary>How many pieces a guest orders, from the fewest to the most.</summary>
    [Authored] private MinMaxInt _orderAmount = MinMaxInt.One;

    /// <summary>How it grows in this level.</summary>
    [Authored] private LevelStationConfig _levelStationConfig = null!;

    /// <summary>What it makes.</summary>
    [Authored] private StationConfig _config = null!;

    /// <summary>What pays for the station and its levels.</summary>
    [Authored] private SpendSettingsBase _spendSettings = null!;

    /// <summary>Where its cooks work, in the order in which the grades add them.</summary>
    [Authored] private List<StationPoint> _points = [];

    /// <summary>How it springs up when the player builds it.</summary>
    [Authored] private DynamicUiElementsSequence? _buildSequence;

    /// <summary>What clears away the scenery or adorns the stall, in the order in which the grades ask for it.</summary>
    [Authored] private List<DynamicUiElementsSequence> _cleanGarbageSequences = [];

    /// <summary>Hears the taps. It grows with the station.</summary>
    [Authored(Own = true)] private BoxCollider _collider = null!;

    /// <summary>On while only the plot is there.</summary>
    [Authored] private SwitchableUiElementBase? _foundationSwitcher;

    [Authored] private StationTable _table = new();
    [Authored] private StationSign _sign = new();

    /// <summary>Where its popup points to.</summary>
    [Authored] private Transform _popupPoint = null!;

    /// <summary>Swells when it is tapped.</summary>
    [Authored] private Transform _root = null!;

    /// <summary>Further pictures of what it makes.</summary>
    [Authored] private List<Picture> _sprites = [];

    /// <summary>How far it swells when it is tapped, its spots as well.</summary>
    [Authored] private TweenInfo _clickTweenInfo = new() { Value = 1 };

    /// <summary>Felt and heard when it is built.</summary>
    [Authored] private GameImpactInfo _buildImpact = new();

    /// <summary>Felt and heard at a new level.</summary>
    [Authored] private GameImpactInfo _levelImpact = new();

    /// <summary>Felt and heard at a new grade.</summary>
    [Authored] private GameImpactInfo _gradeImpact = new();

    /// <summary>The same where luck has multiplied the gems.</summary>
    [Authored] private GameImpactInfo _gradeMultiplyImpact = new();

    /// <summary>Shows by how much luck has multiplied them.</summary>
    [Authored] private AnimatedNumberInfoUiElement? _extraGemsRewardAnimation;

    [Authored(Text = true)] private string _extraGemsRewardTextFormat = "x{0}";

    /// <summary>From a point to the box that is delivered there.</summary>
    [Authored] private Vector3 _boxPositionOffset;

    /// <summary>Deliveries that become spots when the player opens them.</summary>
    [Authored] private ContentBoxController _boxController = new();

    /// <summary>Tells what was in a delivery.</summary>
    [Authored] private AnimatedNumberInfoUiElement? _spotAnimation;

    /// <summary>What it tells of the first one, with which the station begins to work.</summary>
    [Authored(Text = true)] private string _firstSpotText = "";

    /// <summary>What it tells of all others.</summary>
    [Authored(Text = true)] private string _spotText = "";

    /// <summary>Tells that the next step can be paid.</summary>
    [Authored] private IndicatorComponent? _indicatorComponent;

    /// <summary>Shows the discount on all stations.</summary>
    [Authored] private LevelProfitView? _priceSaleProfit;

    /// <summary>Shows what makes all stations earn more.</summary>
    [Authored] private LevelProfitView? _profitIncomeProfit;

    /// <summary>How much larger than its picture the part that can be tapped is.</summary>
    [Authored] private Vector3 _defaultBoundsSizeOffset;

    /// <summary>Its row in the level's tables; left out, its place among the stations.</summary>
    [Authored] private int _overrideBalanceIndex = -1;

    private readonly List<StationEntity> _entities = [];
    private readonly List<StationGrade> _grades = [];
    private StationSaveData _saveData = null!;

    /// <summary>With the old state and the new one.</summary>
    public event Action<StationContainer, StationState, StationState>? OnStateChanged;

    /// <summary>It stands there: also when the level begins with it.</summary>
    public event Action<StationContainer>? OnStationBuilt;

    /// <summary>The player has just built it.</summary>
    public event Action<StationContainer>? OnUpgradeBuilt;

    /// <summary>The player has raised it to a new grade, whose level is already the current one.</summary>
    public event Action<StationContainer>? OnStationUpgradeWithGrade;

    public event Action<StationContainer>? OnStationClick;

    /// <summary>Somebody more can work here.</summary>
    public event Action<StationEntity>? OnCreateEntity;

    /// <summary>The player has raised it by a level, other than by building it.</summary>
    public event Action<StationContainer>? OnStationUpgrade;

    /// <summary>With the level: also when the level begins.</summary>
    public event Action<StationContainer, int>? OnStationLevelChanged;

    public event Action<StationContainer, bool>? OnMaxChanged;

    public Level Level { get; private set; } = null!;

    /// <summary>Its place among the level's stations.</summary>
    public int StationIndex { get; private set; }

    public LevelStationListener StationListener { get; private set; } = null!;

    /// <summary>Its content files are in order.</summary>
    public bool IsComplete => _config is not null && _levelStationConfig is not null;

    public StationConfig StationConfig => _config;

    public LevelStationConfig LevelStationConfig => _levelStationConfig;

    public IReadOnlyList<StationPoint> Points => _points;

    public Transform PopupPoint => _popupPoint;

    public TweenInfo ClickTweenInfo => _clickTweenInfo;

    public ContentBoxController BoxController => _boxController;

    public StationState State { get; private set; }

    /// <summary>Where its prices begin.</summary>
    public StationPriceInfo PriceInfo { get; private set; }

    /// <summary>What one piece brings on the first level.</summary>
    public double InitialIncome { get; private set; }

    public int MaxLevel { get; private set; }

    /// <summary>How many spots all its grades bring.</summary>
    public int MaxEntitiesCount { get; private set; }

    /// <summary>How many upgrades have made it faster.</summary>
    public int BoosterSpeedUpCount { get; set; }

    /// <summary>How many upgrades have made it earn more.</summary>
    public int BoosterIncomeCount { get; set; }

    /// <summary>From 0; -1 while only the plot is there.</summary>
    public ChangeableValue<int> CurrentLevel { get; } = new(-999);

    /// <summary>What one piece brings by the station alone.</summary>
    public ChangeableValue<double> Reward { get; } = new();

    /// <summary>What a guest pays for one piece.</summary>
    public ChangeableValue<double> ResultReward { get; } = new();

    /// <summary>What the next level costs.</summary>
    public ChangeableValue<double> Price { get; } = new();

    /// <summary>The same without any discount.</summary>
    public ChangeableValue<double> SourcePrice { get; } = new();

    /// <summary>Seconds for one piece.</summary>
    public ChangeableValue<float> Duration { get; } = new();

    /// <summary>How many times as much as its levels alone say one piece brings, by grades and upgrades.</summary>
    public ChangeableValue<float> IncomeMultiplier { get; } = new(1);

    public ChangeableValue<bool> IsMax { get; } = new();

    public ChangeableValueObject<StationGrade> CurrentGrade { get; } = new();

    /// <summary>The group of the current grade.</summary>
    public ChangeableValue<int> CurrentGroupIndex { get; } = new();

    /// <summary>Something makes all stations earn more.</summary>
    public ChangeableValue<bool> HasIncomeBonusActive { get; } = new();

    /// <summary>Something makes all stations faster.</summary>
    public ChangeableValue<bool> HasProduceBonusActive { get; } = new();

    /// <summary>What multiplies the income of all stations.</summary>
    public LevelProfitImpl ProfitIncomeMultiplier { get; private set; } = null!;

    /// <summary>The discount on the levels of all stations.</summary>
    public LevelProfitImpl ProfitPriceSale { get; private set; } = null!;

    public SpendSettingsBase SpendSettings => _spendSettings;

    public double BuildPrice => PriceInfo.BuildCost;

    public IReadOnlyList<StationEntity> Entities => _entities;

    public int EntitiesCount => _entities.Count;

    /// <summary>Where the next spot will be. Deliveries keep theirs.</summary>
    public StationPoint CurrentPoint => _points.GetElementSafeByIndex(_entities.Count + _boxController.Count, takeNearest: true);
}
