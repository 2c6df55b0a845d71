using Farmstead.Audio;
using Farmstead.Cafe;
using Farmstead.Configs;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Outside;
using Farmstead.Saving;
using PurchaseType = Farmstead.Outside.AnalyticsKeys.PurchaseType;
using Keys = Farmstead.Outside.AnalyticsKeys.LevelCustom;

namespace Farmstead.Levels;

/// <summary>Runs the farm's levels.</summary>
public sealed class LocalLevelProvider : LevelProvider
{
    private const string StartCurrencyPurpose = "level_start";

    private static readonly ResourceChangeInfo LevelStart = new("level", StartCurrencyPurpose, PurchaseType.Reset);

    private readonly Dictionary<int, LevelStationListener> _stationListeners = [];
    private readonly FollowPhase _levelTime = new();

    /// <summary>The farm's current level.</summary>
    public Level? Level { get; private set; }

    public CommonTutorialController? TutorialController { get; private set; }

    /// <summary>The save that holds what the farm's level remembers.</summary>
    public MainLevelSaveData MainSave { get; private set; } = null!;

    /// <summary>The save that holds what is the same in all levels.</summary>
    public LevelExtensionSaveData ExtensionSave { get; private set; } = null!;

    public LocalMetaConfig MetaConfig { get; private set; } = null!;

    public StationsSumUpgradeListener SumUpgradeListener { get; } = new();

    /// <summary>The sum of the levels of all stations.</summary>
    public int SumStationsLevels { get; private set; }

    /// <summary>Whether a level is set up and has not ended yet.</summary>
    public bool IsActive { get; private set; }

    /// <summary>
    /// Finds the listener that hears what happens to the station at one place of the list, through all levels.
    /// </summary>
    public LevelStationListener GetStationListener(int stationIndex)
    {
        if (_stationListeners.TryGetValue(stationIndex, out var known)) return known;
        var listener = _stationListeners[stationIndex] = new LevelStationListener();
        listener.OnConditionRefresh += SumUpgradeListener.Refresh;
        return listener;
    }

    protected override void ProviderInitializeImpl()
    {
        ExtensionSave = StovanicSave.Instance.GetData<LevelExtensionSaveData>()!;
        MainSave = StovanicSave.Instance.GetData<MainLevelSaveData>()!;
        MetaConfig = GameConfigsProvider.Instance.GetConfig<LocalMetaConfig>() ?? new LocalMetaConfig();
        // Tutorials point at things on the farm: other places have none.
        if (LevelsManager.Instance.MainProvider != this) return;
        // Tutorials are created beside the services: the scene of the levels may not be there yet.
        TutorialController = MetaConfig.LevelTutorials?.Instantiate(MainGameBehaviour.Instance.Object);
    }

    protected override void ProviderDisposeImpl()
    {
        TutorialController?.DisposeTutorial();
        TutorialController?.Object.Destroy();
        TutorialController = null;
    }

    protected override void SetupLevelImpl()
    {
        if (GetCurrentLevel<Level>() is not { } level) return;
        Level = level;
        level.LaunchController.OnLaunchStart += LevelOnLaunchStart;
        Bind(level);
        ApplyChange(level);
        foreach (var station in level.StationsController.Stations) GetStationListener(station.StationIndex).Station = station.StationConfig;
        _levelTime.Hear(level.StationsController.CurrentStationsLevel, OnStationsLevelChanged);
        OnStationsLevelChanged(0);
        IsActive = true;
        foreach (var listener in _stationListeners.Values) listener.RefreshStation();
    }

    protected override void PreLevelFinishImpl(CommonLevelFinishInfo finish)
    {
        IsActive = false;
        SumStationsLevels = 0;
        TutorialController?.DisposeTutorial();
        if (Level is not { } level) return;
        level.OrdersController.OnOrderComplete -= ShowTopUi;
        _levelTime.StopFollowing();
        if (finish.IsWin) SendComplete(level);
        level.LaunchController.OnLaunchStart -= LevelOnLaunchStart;
    }

    protected override void DisposeCurrentLevelImpl() => Level = null;

    protected internal override void EditStartEventData(Dictionary<string, object> data)
    {
        Level?.FillCommonAnalytics(data);
        Level?.FillLifeCycleAnalytics(data);
    }

    protected internal override void EditFinishEventData(Dictionary<string, object> data)
    {
        Level?.FillCommonAnalytics(data);
        Level?.FillLifeCycleAnalytics(data);
        Level?.FillFinishAnalytics(data);
        if (!AudioSystemManager.IsCreated) return;
        foreach (var channel in AudioSystemManager.Instance.Entities)
            data[channel.Config.AnalyticsName] = channel.AnalyticsVolume;
    }

    /// <summary>
    /// No level of the farm can be lost: players who have not won it went elsewhere, and the statistics say so.
    /// </summary>
    protected internal override CurrentLevelAnalyticsInfo EditFinishAnalyticsProgress(CurrentLevelAnalyticsInfo info) =>
        base.EditFinishAnalyticsProgress(
            info.Result == AnalyticsKeys.Levels.Values.Lose ? info with { Result = Keys.ChangeResultParam } : info);

    private static void SendComplete(Level level)
    {
        var data = new Dictionary<string, object> { [AnalyticsKeys.Levels.Parameters.Time] = level.LevelProgress.AttemptsTime };
        level.FillCommonAnalytics(data);
        level.FillLifeCycleAnalytics(data);
        level.FillFinishAnalytics(data);
        level.FillCompleteAnalytics(data);
        AnalyticsManager.Instance.SendEvent(Keys.CompleteEventName, data);
    }

    private void OnStationsLevelChanged(int sum)
    {
        SumStationsLevels = sum;
        SumUpgradeListener.Refresh();
    }

    /// <summary>Gives the level its save and the money that is earned in it.</summary>
    private void Bind(Level level)
    {
        if (CurrentCreateLevelInfo is not LocalCreateLevelInfo request)
        {
            Log.Error("Level created not through LocalCreateLevelInfo");
            // The level can be played, but none of its progress is saved.
            level.SaveData = new LevelSaveData();
            return;
        }
        level.SaveData = request.SaveData;
        LevelCurrencyHandler.Instance.CurrentHandler.Value = request.CurrencyHandler;
        if (level.Exts.GetExt<AutoPlayLevelExt>() is not { ShouldResetProgress: true }) return;
        level.SaveData = new LevelSaveData();
        LevelCurrencyHandler.Instance.SetResource(0, ResourceChangeInfo.EmptyCollect);
    }

    /// <summary>Gets the level ready for a player who has just come to it, and who is then greeted there.</summary>
    private void ApplyChange(Level level)
    {
        var change = level.SaveData.Manager;
        level.IsFirstLaunch = change.LevelChangeType != LocationChangeType.None;
        if (!level.IsFirstLaunch) return;
        level.IsWelcome.Value = true;
        if (change.ChangeState.HasFlag(LocationChangeState.GetReward)) LevelCurrencyHandler.Instance.SetResource(0, LevelStart);
        StovanicSave.Instance.SaveAll(SaveType.FileSystem);
    }

    private void LevelOnLaunchStart()
    {
        if (Level is not { } level) return;
        if (level.LevelInfo?.Number > 1) ExtensionSave.CanShowTopUi.Value = true;
        if (!ExtensionSave.CanShowTopUi.Value) level.OrdersController.OnOrderComplete += ShowTopUi;
        level.Launch();
    }

    /// <summary>The first guest was served: now the player sees the upper part of the screen.</summary>
    private void ShowTopUi(OrderData order)
    {
        if (Level is { } level) level.OrdersController.OnOrderComplete -= ShowTopUi;
        ExtensionSave.CanShowTopUi.Value = true;
    }
}
