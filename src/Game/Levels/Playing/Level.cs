using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Money;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A level of the farm: the café with its stations and people, and all that the player does there.</summary>
public sealed class Level : CommonLevel, ICanvasVisual, IPlacement, IOfflineController, ISelfChecking
{
    public const string LevelPlacement = "level";

    /// <summary>
    /// The largest share by which coins left over in the last place raise the gift of coins on arrival in the next one.
    /// </summary>
    public const double LargestGiftForLeftCoins = 0.5;

    /// <summary>The level's prices and start values.</summary>
    [Authored] public LevelSetup Setup { get; private set; } = new();

    [Authored] public LevelOrdersController OrdersController { get; private set; } = new();
    [Authored] public LevelStationsController StationsController { get; private set; } = new();

    /// <summary>The pool for people and things of the level that come again.</summary>
    [Authored] private OptimizedPoolConfig _poolConfig = new();

    [Authored] public LevelClickListener ClickListener { get; private set; } = new();
    [Authored] public LevelCameraController LocalCameraController { get; private set; } = new();
    [Authored] public LevelBoostersController BoostersController { get; private set; } = new();
    [Authored] public LevelPathController PathController { get; private set; } = new();
    [Authored] public LevelCrowdController CrowdController { get; private set; } = new();
    [Authored] public LevelQuestsController QuestsController { get; private set; } = new();
    [Authored] public LevelAnimalsController AnimalsController { get; private set; } = new();

    /// <summary>The music that plays from the start of the level to its end.</summary>
    [Authored] private AudioSystemUnit? _levelMusic;

    /// <summary>The group that holds everybody in the level, such as guests and staff.</summary>
    [Authored] public GroupCharactersContainer? MainContainer { get; private set; }

    /// <summary>Widgets within the level, shown when it is launched.</summary>
    [Authored] private List<ScreenComponentCallerBehaviour> _launchCallers = [];

    /// <summary>Parts of the level that are called before all others, in this order.</summary>
    [Authored] private List<LevelControllerMB> _controllersOrdering = [];

    [Authored] public LevelLaunchController LaunchController { get; private set; } = new();
    [Authored] public LevelIngameBoost IngameBoost { get; private set; } = new();
    [Authored] public LevelRatingController RatingController { get; private set; } = new();

    /// <summary>The coins that a guest leaves.</summary>
    [Authored] public TipElement? TipPrefab { get; private set; }

    private readonly LevelPopupController _popupController = new();
    private readonly LevelWocController _wocController = new();
    private readonly LevelEarnings _earnings = new();
    private readonly LevelReadiness _readiness = new();
    private readonly LevelParts _parts = new();
    private bool _isRunning;

    public LevelPopupController LevelPopupController => _popupController;

    public LevelWocController WocController => _wocController;

    public LevelEarnings Earnings => _earnings;

    /// <summary>All parts of the level, such as staff, guests and kitchens, in the order in which each has its turn.</summary>
    public IReadOnlyList<IAutoLevelComponent> LevelComponents => _parts.All;

    public IReadOnlyList<EmployeeContainer> Employees => _parts.Employees;

    public IReadOnlyList<CustomerDirector> CustomerControllers => _parts.CustomerControllers;

    public IReadOnlyList<CookZone> CookZones => _parts.CookZones;

    public SuperEmployeeDirector? SuperEmployeeDirector => _parts.SuperEmployeeDirector;

    /// <summary>Lets conditions look again when the player may go on to the next level.</summary>
    public LevelChangeReadyListener CompleteListener { get; private set; } = null!;

    public LevelCompleteAllCookingExt? CompleteAllCookingExt { get; private set; }

    /// <summary>The reward that pays for the time away from the level; none where that brings nothing.</summary>
    public OfflineRewardEntity? OfflineRewardEntity { get; private set; }

    public LocalLevelInfoImpl? LocalImpl => LevelInfoExt as LocalLevelInfoImpl;

    public LocalLevelProvider? LocalProvider => Provider as LocalLevelProvider;

    public AudioSystemSource? LevelMusic { get; private set; }

    /// <summary>The music that plays in place of the level's own for a while, such as that of a festival.</summary>
    public AudioSystemSource? MusicInstead { get; set; }

    public bool IsInitialized { get; private set; }

    /// <summary>The player has just come to this level, or begins it for the first time.</summary>
    public bool IsFirstLaunch { get; set; }

    /// <summary>Whether the player is still to be greeted in the level.</summary>
    public ChangeableValue<bool> IsWelcome { get; } = new();

    /// <summary>What is saved of the level. The level and its parts change it in place.</summary>
    public LevelSaveData SaveData { get; set; } = null!;

    /// <summary>Whether the level is saved, until the player is on the way to the next one.</summary>
    public bool IsSaveAvailable { get; private set; } = true;

    public ChangeableValue<bool> HasAnyStation { get; } = new();

    /// <summary>Whether every station of the level is at its best.</summary>
    public ChangeableValue<bool> CanChangeLocation { get; } = new();

    /// <summary>Whether all stations are finished, and the player can pay the way on.</summary>
    public ChangeableValue<bool> ChangeLocationReady { get; } = new();

    public ChangeableValue<double> GoNextLocationPrice { get; } = new();

    public CanvasVisualAnalyticsData CanvasAnalyticsData => default;

    public Component CanvasBehaviour => this;

    public string Placement
    {
        get => LevelPlacement;
        set { }
    }

    public override float Progress => SaveData.FullProgression.Value;

    /// <summary>What a new level gives the player to begin with.</summary>
    public double StartCurrencyValue => Math.Max(
        Setup.StationsBuildPriceCf * Setup.StartCurrencyValue * Setup.StartCurrencyMultiplier * CoinScale,
        // With fewer coins than this, the player could buy nothing in a later place.
        SecondStallPrice);

    /// <summary>The factor of every amount of coins that the level names.</summary>
    public double CoinScale => Exts.GetExt<LevelBalanceExt>()?.Config?.Scale ?? 1;

    /// <summary>What the prices of raising stations are multiplied by in this level.</summary>
    public double StationsPriceCf =>
        Setup.StationsPriceCf * (LevelProgress.IsCompleted ? Setup.AgainPriceCf : 1);

    /// <summary>
    /// What the level earns in a minute while the game is closed. What the player wears and owns makes it more, as during play.
    /// </summary>
    public double OfflineIncomeInMinute => _earnings.InMinute * ProfitService.Instance.OfflineIncome.Value;

    public bool IsTravelling => !IsSaveAvailable || IsWelcome.Value;

    private double SecondStallPrice =>
        StationsController.Stations.Select(static station => station.BuildPrice).Order().ElementAtOrDefault(1);

    /// <summary>
    /// By what share the coins that are left over in the last place raise the gift of coins on arrival in the next one: by half
    /// at most.
    /// </summary>
    /// <param name="left">What the player has when the way is paid.</param>
    public double FindGiftForLeftCoins(double left) =>
        LargestGiftForLeftCoins * Math.Clamp(left / Math.Max(GoNextLocationPrice.Value, 1), 0, 1);

    /// <summary>A visitor has made an offer.</summary>
    public void ShowLimitedOffer(string key) => SaveData.LimitedOffers.GetLimitedOfferSave(key).ShowCount++;

    /// <summary>
    /// In cheap places a night pays for a share of the things that are still to buy: more with each stall that stands, and more again for
    /// what the player wears and owns.
    /// </summary>
    public double FindPayInMinute(OfflineRewardConfig config)
    {
        if (!IsCheapPlace(config)) return OfflineIncomeInMinute * config.IncomeMultiplier;
        var ((least, most), built) = (config.CheapPlaceRange, (double)StationsController.BuiltCount / StationsController.Stations.Count);
        // Stalls lead to the middle of the range only, so that clothes and cards are felt to the end.
        var night = this.FindPriceOf(least + built * (most - least) / 2);
        return night * ProfitService.Instance.OfflineIncome.Value / config.OfflineMinutesRange.Max;
    }

    /// <summary>
    /// A night after a journey pays the place's second stall at least. In cheap places it pays the next thing, and only a share of the
    /// things that are still to buy unless that is a single thing.
    /// </summary>
    public (double Least, double Most) FindNightLimits(OfflineRewardConfig config)
    {
        if (!IsCheapPlace(config)) return (LevelIndex == 0 ? 0 : SecondStallPrice, double.PositiveInfinity);
        var next = this.FindNextPrice();
        return (next, Math.Max(this.FindPriceOf(config.CheapPlaceRange.Max), next));
    }

    /// <summary>The player has taken a visitor's offer.</summary>
    public void CollectLimitedOffer(string key) => SaveData.LimitedOffers.GetLimitedOfferSave(key).CollectCount++;

    public IEnumerable<string> FindMistakes()
    {
        var complete = StationsController.Stations.Where(static station => station.IsComplete).ToList();
        foreach (var same in complete.GroupBy(static station => station.StationConfig.Id).Where(static same => same.Count() > 1))
            yield return $"The stations {string.Join(" and ", same.Select(static station => station.Object.Name))} have the same id \"{same.Key}\".";
        var staff = Object.GetBelow<EmployeeContainer>();
        foreach (var mistake in LevelGround.FindMistakes(complete, staff, PathController, Setup.Water)) yield return mistake;
        if (complete.Count > 0 && QuestsController.LeadsOn && Setup.GoNextLocationPrice <= 0)
            yield return "The level needs a \"goNextLocationPrice\": the way on would cost nothing.";
        foreach (var mistake in LevelFit.FindMistakes(this, [.. WrittenExtensions.OfType<LevelBalanceExt>()])) yield return mistake;
    }

    /// <summary>The player is let into the level: the widgets within it appear.</summary>
    public void Launch()
    {
        foreach (var caller in _launchCallers) caller.Caller.Show(this);
    }

    /// <summary>Gives the next level what the player has earned here and not taken.</summary>
    public void LeaveGifts(LocalLevelsManagerSave next)
    {
        QuestsController.LeaveGifts(next);
        SaveData.LeaveTips(next);
        foreach (var ext in Exts.Exts) (ext as LocalLevelExt)?.LeaveGifts(next);
    }

    /// <summary>
    /// Gives up what the level remembers, so that the next one begins anew. From now on the level runs on what it holds itself.
    /// </summary>
    public void PrepareForTransfer(LocationChangeType changeType)
    {
        IsSaveAvailable = false;
        foreach (var staff in Employees) staff.OpenParcels();
        var next = new LevelSaveData();
        (next.Manager.LevelChangeType, next.Manager.ChangeState) = (changeType, LocationChangeState.All);
        next.Manager.GiftForLeftCoins = FindGiftForLeftCoins(LevelCurrencyHandler.Instance.Balance);
        LeaveGifts(next.Manager);
        QuestsController.EndReached();
        StovanicSave.Instance.GetData<MainLevelSaveData>()!.LevelSave = next;
        StovanicSave.Instance.GetData<LevelExtensionSaveData>()!.CanShowTopUi.Value = true;
        // The loop goes through a copy of the extensions: one of the level that ends now may take others out of the list.
        foreach (var ext in Exts.Exts.ToArray()) (ext as LocalLevelExt)?.PrepareForTransfer();
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
    }

    /// <summary>Lets everybody in the level cheer. Whoever walks goes on: a cheer would slide over the floor.</summary>
    public void CheerAll()
    {
        foreach (var character in MainContainer?.CharactersEnumerable ?? [])
            if (!character.MovingController.IsMoving.Value) character.AnimatorController.Cheer();
    }

    /// <summary>Begins the level's music, unless it plays already.</summary>
    public void PlayMusic()
    {
        LevelMusic = AudioSystemManager.Instance.PlayExisted(_levelMusic);
        if (LevelMusic is not null) WindowMusic.LeaveToLevel(LevelMusic);
    }

    public override T? GetWorldObjectConnector<T>(string type) where T : class =>
        Object.GetBelow<TransformWocConnector>().Find(connector => connector.Type == type) as T;

    protected override void OnUpdate()
    {
        if (_isRunning) _parts.Refresh(Clock.Delta);
        base.OnUpdate();
    }

    protected override void CreateImpl()
    {
        CompleteListener = new LevelChangeReadyListener(this);
        _readiness.Create(this);
        _parts.Create(this, _controllersOrdering, [
            _wocController, QuestsController, StationsController, OrdersController, LocalCameraController, AnimalsController,
            LaunchController, BoostersController, ClickListener, IngameBoost, RatingController, CrowdController,
            _earnings]);
        foreach (var caller in _launchCallers) caller.Caller.CheckState(ScreenComponentCaller.State.Created, this);
        CompleteAllCookingExt = Exts.GetExt<LevelCompleteAllCookingExt>();
    }

    protected override void FinishSetupImpl()
    {
        foreach (var component in _parts.All) component.FinishSetup();
    }

    protected override void InitializeImpl()
    {
        IsInitialized = false;
        OptimizedPoolUtils.Initialize(_poolConfig);
        _readiness.Initialize();
        foreach (var component in _parts.All) component.PreInitialize();
        _popupController.Initialize(this);
        if (LocalImpl?.OfflineConfig is { } offline)
        {
            OfflineRewardEntity = new OfflineRewardEntity(offline, this);
            var longer = ProfitService.Instance.OfflineDurationMult;
            this.Follow(longer.OnVoidRefreshed, () => OfflineRewardEntity.SetRangeMaxMultiplier(longer.Value));
            OfflineRewardEntity.Initialize();
        }
        QuestsController.RefreshCurrentQuest();
        foreach (var component in _parts.All) component.Initialize();
        IsInitialized = true;
        BonusManager.Instance.ResetBonus();
        _readiness.Refresh();
    }

    protected override void PreStartLevelImpl()
    {
        PlayMusic();
        _isRunning = true;
    }

    protected override void StartLevelImpl()
    {
        foreach (var component in _parts.All) component.StartLevel();
    }

    protected override void PreFinishImpl(bool isWin)
    {
        base.PreFinishImpl(isWin);
        AudioUtils.Stop(LevelMusic);
        foreach (var component in _parts.All) component.FinishLevel();
    }

    protected override void DisposeImpl()
    {
        base.DisposeImpl();
        _readiness.Dispose();
        OfflineRewardEntity?.Dispose();
        _popupController.Dispose();
        _parts.Dispose();
        foreach (var caller in _launchCallers)
            if (caller.Caller.IsInitialized) caller.Caller.Hide();
        StopRoutines();
        Enabled = false;
        OptimizedPoolUtils.Dispose(_poolConfig);
    }

    /// <summary>
    /// Whether something stands here that earns, and a night of it could pay for all stalls. Where they are finished, little is left
    /// to buy, and a share of it would be less than a night before.
    /// </summary>
    private bool IsCheapPlace(OfflineRewardConfig config) =>
        LevelIndex < config.CheapPlaces && StationsController is { BuiltCount: > 0, NotMaxCount.Value: > 0 };
}
