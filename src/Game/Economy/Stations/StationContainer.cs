using Farmstead.Audio;
using Farmstead.Core;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Rewards;
using Farmstead.Tasks;

namespace Farmstead.Economy;

/// <summary>
/// A station of the level: the player builds it and then buys level after level, which sets what a piece costs to make and
/// brings. Levels count from 0 in here, and the player sees one more; -1 is the empty plot.
/// </summary>
public sealed class StationContainer : Component, IClickComponent, IFollower
{
    /// <summary>What the gifts of grades are called in the statistics.</summary>
    public const string Purpose = "station";

    /// <summary>How many pieces a guest orders, from the fewest to the most.</summary>
    [Authored] private MinMaxInt _orderAmount = MinMaxInt.One;

    /// <summary>How the station grows in this level.</summary>
    [Authored] public LevelStationConfig LevelStationConfig { get; private set; } = null!;

    /// <summary>What the station makes.</summary>
    [Authored] private StationConfig _config = null!;

    /// <summary>What the station is paid with.</summary>
    [Authored] public SpendSettingsBase SpendSettings { get; private set; } = null!;

    /// <summary>Where the station's cooks work, in the order in which the grades add them.</summary>
    [Authored] private List<StationPoint> _points = [];

    /// <summary>The area in which taps on the station count. It grows with the station.</summary>
    [Authored(Own = true)] private BoxCollider _collider = null!;

    /// <summary>What the popup points to.</summary>
    [Authored] public Transform PopupPoint { get; private set; } = null!;

    [Authored] public StationLook Look { get; private set; } = new();

    [Authored] private StationFeedback _feedback = new();

    /// <summary>From the station to where its parcels lie; left out, the game finds free ground for them nearby.</summary>
    [Authored] private Vector2? _boxPositionOffset;

    /// <summary>The station's parcels, which become workplaces when the player opens them.</summary>
    [Authored] public ContentBoxController BoxController { get; private set; } = new();

    /// <summary>How much larger than the picture the part that can be tapped is.</summary>
    [Authored] private Vector3 _defaultBoundsSizeOffset;

    /// <summary>The row in the level's tables; left out, the place among the stations.</summary>
    [Authored(Signed = true)] private int _overrideBalanceIndex = -1;

    private readonly ExtController<StationExt> _exts;
    private readonly StationRewards _rewards = new();
    private StationGrowth _growth = null!;

    /// <summary>How many times as fast as usual the station is for a while.</summary>
    private float _haste = 1;

    public StationContainer() => _exts = ExtController.Of<StationExt, StationContainer>(this);

    /// <summary>Raised with the old state of the station and the new one.</summary>
    public event Action<StationContainer, StationState, StationState>? OnStateChanged;

    /// <summary>Raised when the station is built, and at the beginning of the level if it was built before.</summary>
    public event Action<StationContainer>? OnStationBuilt;

    /// <summary>Raised when the player has just built the station, not at the beginning of the level.</summary>
    public event Action<StationContainer>? OnUpgradeBuilt;

    /// <summary>Raised when a step has led to a new grade, whose level is already the current one.</summary>
    public event Action<StationContainer>? OnStationUpgradeWithGrade;

    public event Action<StationContainer>? OnStationClick;

    /// <summary>Raised when one more cook can work at the station.</summary>
    public event Action<StationEntity>? OnCreateEntity;

    /// <summary>Raised each time the station is raised, but not when it is built.</summary>
    public event Action<StationContainer>? OnStationUpgrade;

    /// <summary>Raised at each new level of the station, and at the beginning of the farm's level.</summary>
    public event Action<StationContainer, int>? OnStationLevelChanged;

    public event Action<StationContainer, bool>? OnMaxChanged;

    public Level Level { get; private set; } = null!;

    /// <summary>The station's place among those of the level's file, with those that are not active.</summary>
    public int StationIndex { get; internal set; }

    public LevelStationListener StationListener { get; private set; } = null!;

    /// <summary>Whether the station has all the content files that it needs.</summary>
    public bool IsComplete => _config is not null && LevelStationConfig is not null;

    public StationConfig StationConfig => _config;

    public IReadOnlyList<StationPoint> Points => _points;

    public StationSaveData SaveData { get; private set; } = null!;

    public StationSpots Spots { get; private set; } = null!;

    public StationTapArea TapArea { get; private set; } = null!;

    /// <summary>What the station costs and earns. The most used numbers stand here as well.</summary>
    public StationWorth Worth { get; } = new();

    public ChangeableValue<double> Reward => Worth.Reward;

    public ChangeableValue<double> ResultReward => Worth.ResultReward;

    public ChangeableValue<double> Price => Worth.Price;

    public ChangeableValue<double> SourcePrice => Worth.SourcePrice;

    public ChangeableValue<float> IncomeMultiplier => Worth.IncomeMultiplier;

    public ChangeableValue<bool> HasIncomeBonusActive => Worth.HasIncomeBonusActive;

    public LevelProfitImpl ProfitIncomeMultiplier => Worth.ProfitIncomeMultiplier;

    public LevelProfitImpl ProfitPriceSale => Worth.ProfitPriceSale;

    public StationState State { get; private set; }

    /// <summary>Where the prices begin.</summary>
    public StationPriceInfo PriceInfo { get; private set; }

    /// <summary>What one piece brings on the first level.</summary>
    public double InitialIncome => _growth.InitialIncome;

    /// <summary>The level on which the station begins when it is built, from 0.</summary>
    public int FirstLevel => _growth.FirstLevel;

    public int MaxLevel => _growth.MaxLevel;

    /// <summary>The share of the way to the next grade that is behind.</summary>
    public float GradeProgress => CurrentGrade.Value!.LevelRange.RatioByValue(CurrentLevel.Value + 1);

    /// <summary>How many workplaces all grades bring.</summary>
    public int MaxEntitiesCount => _growth.Grades.Count(static grade => grade.ShouldAddEntity);

    /// <summary>How many upgrades have made the station faster.</summary>
    public int BoosterSpeedUpCount { get; set; }

    /// <summary>How many upgrades have made the station earn more.</summary>
    public int BoosterIncomeCount { get; set; }

    /// <summary>The station's level, from 0; -1 while only the plot is there.</summary>
    public ChangeableValue<int> CurrentLevel { get; } = new(-999);

    /// <summary>Seconds that one piece takes.</summary>
    public ChangeableValue<float> Duration { get; } = new();

    /// <summary>Seconds that one piece takes without what makes the station faster for a while.</summary>
    public float LastingDuration => Duration.Value * _haste;

    public ChangeableValue<bool> IsMax { get; } = new();

    public ChangeableValueObject<StationGrade> CurrentGrade { get; } = new();

    /// <summary>The group of the current grade.</summary>
    public ChangeableValue<int> CurrentGroupIndex { get; } = new();

    /// <summary>Whether a boost makes all stations faster.</summary>
    public ChangeableValue<bool> HasProduceBonusActive { get; } = new();

    public double BuildPrice => PriceInfo.BuildCost;

    public int EntitiesCount => Spots.Entities.Count;

    /// <summary>Where the next workplace will stand; those still in a box keep their points.</summary>
    public StationPoint CurrentPoint => Spots.NextPoint;

    /// <summary>By how much luck multiplies the gems of a grade.</summary>
    public double XRewardMultiplier => ProfitService.Instance.Config.StationGetRewardMultiplier;

    /// <summary>What the next step costs, be it to build the station or to raise it.</summary>
    public double DebugPrice => State == StationState.Foundation ? BuildPrice : Price.Value;

    public bool TakesTaps => !Spots.IsClickBlocked;

    public Transform? Answering => Look.Answering;

    /// <summary>Whether there is a next step, and money enough for it.</summary>
    public bool CanPayNext => !IsMax.Value && SpendSettings.CanSpendValue(DebugPrice);

    /// <summary>Sets the station up as the player left it.</summary>
    public void Initialize(Level level, StationSaveData saveData)
    {
        (Level, SaveData) = (level, saveData);
        StationListener = level.LocalProvider?.GetStationListener(StationIndex) ?? new LevelStationListener();
        _growth = StationGrowth.Read(LevelStationConfig, level.Exts.GetExt<LevelBalanceExt>()?.Config, BalanceRow,
            new StationPriceInfo(level.Setup.StationsBuildPriceCf, level.StationsPriceCf), Look.CleanUps);
        PriceInfo = _growth.Prices;
        Duration.Value = LevelStationConfig.InitialCookingTime;
        Worth.Initialize(_growth, SpendSettings);
        Look.Initialize(this);
        TapArea = new StationTapArea(Transform, _collider, Look.Stall, _defaultBoundsSizeOffset);
        Spots = new StationSpots(this, Look, TapArea, BoxController);
        Spots.OnCreated += TellSpot;
        Spots.OnUnpacked += () => _feedback.Unpacked(this);
        foreach (var grade in _growth.Grades) grade.Initialize();
        foreach (var ext in LevelStationConfig.Exts)
            if (ext is ICreateExt creator) _exts.AddExt(creator.CreateExt);
        _exts.Create();
        this.Hear(IsMax, isMax => Listeners.Tell(OnMaxChanged, isMax, (listener, max) => listener(this, max), this));
        var change = new WholeChange();
        // An earlier version of the game may have given this station more levels.
        GoTo(Math.Clamp(saveData.StationLevel, -1, MaxLevel), change);
        change.Finish();
        this.Hear(BoxController, RememberBoxes);
        FollowPayer();
        StationListener.RefreshStation();
        _exts.Initialize();
    }

    public void Dispose()
    {
        this.StopFollowing();
        Worth.StopFollowing();
        _exts.Dispose();
        Look.Dispose();
        _feedback.Close();
        _rewards.Clear();
        // A level whose setup has failed is disposed as well: these parts of its stations may be missing then.
        Spots?.Dispose();
        foreach (var grade in _growth?.Grades ?? []) grade.Rewards.Dispose();
    }

    /// <summary>The row in the level's tables, from 0.</summary>
    public int BalanceRow => _overrideBalanceIndex == -1 ? StationIndex : _overrideBalanceIndex;

    public StationGrade GradeForLevel(int level) => _growth.GradeFor(level);

    /// <summary>What the next level costs on a level, without any discount.</summary>
    public double GetPriceForLevel(int level) => _growth.PriceFor(level);

    /// <summary>What building the station and raising it to a level costs.</summary>
    public double FindPriceUpTo(int level) => State == StationState.Foundation
        ? BuildPrice + Worth.FindPrice(FirstLevel, level) : Worth.FindPrice(CurrentLevel.Value, level);

    /// <summary>How many stars the station has still to win. Those that come with building it are no prize.</summary>
    public int StarsLeft => _growth.Grades.Count(grade => grade.Index > _growth.GradeFor(Math.Max(CurrentLevel.Value, FirstLevel)).Index);

    /// <summary>What one piece brings on a level by the formula alone.</summary>
    public double GetStartRewardForLevel(int level) => _growth.StartRewardFor(level);

    /// <summary>What one piece brings on a level, with the grades and upgrades that there are now.</summary>
    public double GetRewardForLevel(int level) => Worth.RewardFor(level);

    /// <summary>Builds the station, or raises it to its next level. Whoever calls this has paid.</summary>
    public void Upgrade(StationUpgradeInfo info)
    {
        var last = CurrentGrade.Value!;
        var levels = last.IsFoundation ? 1 : Worth.NextLevel - CurrentLevel.Value;
        var change = new WholeChange();
        GoTo(Worth.NextLevel, change);
        if (last.IsFoundation) _feedback.Built();
        else if (CurrentGrade.Value == last) _feedback.NewLevel(GradeProgress);
        else StationRewards.Pay(last, info, _feedback);
        change.Add(() => ReportUpgrade(levels));
        change.Add(() => TellUpgrade(last));
        change.Add(StationListener.Upgrade);
        change.Finish();
    }

    /// <summary>The player builds the station for nothing.</summary>
    public void SetFreeBuild()
    {
        PriceInfo = PriceInfo with { BuildCost = 0 };
        Look.ShowStep(this);
    }

    /// <summary>Makes the station so many times as fast for a while, or takes that back.</summary>
    public void SwitchProduceSpeedProfitActivity(bool isActive, float value)
    {
        var lasting = LastingDuration;
        _haste = isActive ? value : 1;
        Duration.Value = lasting / _haste;
    }

    /// <summary>Adds a reward to every grade from now on.</summary>
    public void AddAdditionalReward(CommonRewardEntity reward) => _rewards.Add(reward, CurrentGrade.Value);

    public void RemoveAdditionalReward(CommonRewardEntity reward) => _rewards.Remove(reward, CurrentGrade.Value);

    /// <summary>How many pieces the next guest orders.</summary>
    public int GenerateOrderAmount() => Math.Min(_orderAmount.RandomValue, FindMostOrdered(CurrentGrade.Value));

    /// <summary>How many pieces guests order on average; where only the plot is there, how many they will at first.</summary>
    public double FindUsualOrder()
    {
        var (sum, most) = (0.0, FindMostOrdered(GradeForLevel(Math.Max(CurrentLevel.Value, FirstLevel))));
        for (var amount = _orderAmount.Min; amount <= _orderAmount.Max; amount++) sum += Math.Min(amount, most);
        return sum / (_orderAmount.Max - _orderAmount.Min + 1);
    }

    /// <summary>Where the next parcel for the station will lie.</summary>
    public Vector3 FindParcelPlace() =>
        _boxPositionOffset is { } offset ? Transform.PointToWorld(new Vector3(offset, 0)) : ParcelGround.FindNear(this);

    /// <summary>The first workplace at which nobody works.</summary>
    public StationEntity? GetFreeStation() => Spots.FindFree();

    /// <summary>Adds a workplace at the next free point.</summary>
    public StationEntity CreateStation() => CreateStation(CurrentPoint);

    public StationEntity CreateStation(StationPoint point) => Spots.Create(point);

    public void ProcessInputClick()
    {
        if (!TakesTaps) return;
        Look.Click();
        if (State != StationState.Foundation) AudioUtils.Play(StationConfig.TapSound);
        Spots.Click();
        OnStationClick?.Invoke(this);
    }

    public void ResetBlockClick() => Spots.IsClickBlocked = false;

    /// <summary>A young station is not asked for many.</summary>
    private int FindMostOrdered(StationGrade? grade) => Math.Max(_orderAmount.Min, (grade?.Index ?? -1) + 1);

    private void FollowPayer()
    {
        this.Follow(ProduceSpeedProfitService.Instance.IsActive, HasProduceBonusActive.SetValue);
        this.Follow(Price, ShowStep);
        this.Hear(SpendSettings.Implementation, ShowStep);
    }

    private void RememberBoxes() => SaveData.ClosedBoxes = BoxController.Count;

    private void ShowStep() => Look.ShowStep(this);

    private void GoTo(int level, WholeChange change)
    {
        var (last, lastState) = (CurrentGrade.Value, State);
        var grade = _growth.GradeFor(level);
        SaveData.StationLevel = level;
        State = _growth.StateFor(level);
        change.Set(CurrentLevel, level);
        change.Set(CurrentGrade, grade);
        change.Set(CurrentGroupIndex, grade.Group);
        change.Set(IsMax, State == StationState.MaxLevel);
        var reached = grade == last ? [] : _growth.GradesOnTheWay(last, grade).ToList();
        Worth.GoTo(level, reached, change);
        if (Level.IsInitialized)
            foreach (var next in reached) Spots.Arrive(next);
        else Spots.Restore(reached, SaveData.ClosedBoxes, change);
        if (grade != last) _rewards.Begin(grade);
        if (State != lastState) Look.ShowState(State);
        ShowStep();
        if (State != lastState) change.Add(() => TellState(lastState));
        change.Add(() => Listeners.Tell(OnStationLevelChanged, level, (listener, news) => listener(this, news), this));
    }

    private void ReportUpgrade(int levels)
    {
        var quests = Level.QuestsController;
        if (IsMax.Value) quests.SetProgress<StationUpgradeQuestImpl>(double.MaxValue, _config.Id);
        else quests.AddProgress<StationUpgradeQuestImpl>(levels, _config.Id);
        TasksManager.Instance.AddProgress<UpgradeAnyStationTaskImpl>(levels);
        TasksManager.Instance.AddProgress<UpgradeStationTaskImpl>(levels, _config.Id);
    }

    private void TellSpot(StationEntity entity)
    {
        Listeners.Tell(OnCreateEntity, entity, this);
        StationListener.RefreshStation();
    }

    private void TellState(StationState last)
    {
        Listeners.Tell(OnStateChanged, State, (listener, state) => listener(this, last, state), this);
        if (last <= StationState.Foundation && State > StationState.Foundation) Listeners.Tell(OnStationBuilt, this, this);
    }

    private void TellUpgrade(StationGrade last)
    {
        if (last.IsFoundation)
        {
            Listeners.Tell(OnUpgradeBuilt, this, this);
            foreach (var ext in _exts.Exts) (ext as ISuccessOpenExt)?.SuccessOpenStation();
            return;
        }
        if (CurrentGrade.Value != last) Listeners.Tell(OnStationUpgradeWithGrade, this, this);
        Listeners.Tell(OnStationUpgrade, this, this);
    }
}
