using System.Globalization;
using Farmstead.Configs;
using Farmstead.DebugMenu;
using Farmstead.Outside;
using Farmstead.Profile;
using Farmstead.Saving;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>
/// Starts what belongs to the main scene and then lets the player in. The loading scene drives this; where that scene is
/// missing this drives itself.
/// </summary>
public sealed class MainGameEntryPoint : GameEntryPointBase<MainGameEntryPoint>, IAnalyticsGlobalExt
{
    public const string CheaterParam = "cheater";

    public const string KorvelIdParam = "korvel_id";

    /// <summary>Configs that only the main scene needs.</summary>
    [Authored] private List<ConfigAsset> _gameConfigs = [];

    /// <summary>The game's services that are only started when the debug menu was asked for.</summary>
    [Authored] private GameInitializeSettings? _debugSettings;

    /// <summary>Raised when everything is loaded and the player may play.</summary>
    public event Action? OnGameFullLoadedEvent;

    public IReadOnlyList<ConfigAsset> GameConfigs => _gameConfigs;

    public override IReadOnlyList<GameInitializeSettings> InitializeSettings =>
        DebugStart.IsWanted && _debugSettings is not null
            ? [.. base.InitializeSettings, _debugSettings]
            : base.InitializeSettings;

    public bool IsLaunched { get; private set; }

    /// <summary>
    /// Whether the player may play in the very frame in which everything is loaded. The first picture of the level then shows
    /// the greeting already. Off where something comes in between, such as the story.
    /// </summary>
    public bool LaunchesAtOnce { private get; set; }

    public override void Initialize()
    {
        base.Initialize();
        GameConfigsProvider.Instance.RegisterConfigs(_gameConfigs, false);
    }

    public void AddMainSceneLoadingInfo(double seconds) =>
        TryAddLoadingData(string.Create(CultureInfo.InvariantCulture, $"Main scene loaded for time:{seconds:0.###}"));

    /// <summary>Called when the game has finished loading: from now on the player can press things.</summary>
    public void GameFinishInitialize()
    {
        IsLaunched = true;
        ScreensManager.Instance.SetActiveEventSystem(true);
        IsFirstStart = false;
        LoadStepIndex = 0;
        StovanicSave.Instance.OnSaveFailedEvent += static () => ToastManager.Instance.ShowCannotSave();
        Listeners.Tell(OnGameFullLoadedEvent, this);
    }

    public void FillGlobalParameters(Dictionary<string, object> source)
    {
        source[CheaterParam] = MarketingManager.IsCreated;
        if (Defaults.UserProfile is { } profile) source[KorvelIdParam] = profile.UserProfileId;
    }

    protected override void OnStarted()
    {
        CreateInitializeEntity();
        if (LoadingGameEntryPoint.IsCreated) return;
        LaunchesAtOnce = true;
        StartLoading(null);
    }

    protected override void FinishLoadEntities()
    {
        base.FinishLoadEntities();
        AnalyticsManager.Instance.RegisterGlobalExt(this);
        AnalyticsManager.Instance.RegisterGlobalExt(AuthService.Instance);
        ProfileStart.Begin(DebugStart.IsWanted);
        ServiceSettings.ReportUnknown();
        if (LaunchesAtOnce) GameFinishInitialize();
    }
}
