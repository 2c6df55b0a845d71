using System.Collections;
using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>Tells how far the game has loaded.</summary>
public interface ILoadingGameController
{
    /// <summary>Raised with the progress of the loading, 0 to 1.</summary>
    event Action<float>? OnGameLoading;

    float CurrentGameLoadProgress { get; }
}

/// <summary>
/// Leads the start of the game: begins in the loading scene, brings up the services, loads the main scene beside it, hands over
/// and goes. A restart in place comes the same way.
/// </summary>
public sealed class LoadingGameEntryPoint : GameEntryPointBase<LoadingGameEntryPoint>, ILoadingGameController, ISelfChecking
{
    /// <summary>A scene that loads in the background stops at this progress until it is allowed to become active.</summary>
    private const float ReadyProgress = 0.9f;

    /// <summary>How full the loading bar is when the services are up.</summary>
    [Authored] private float _initializeSceneProgress = 0.1f;

    /// <summary>The part of the loading bar that loading the main scene fills.</summary>
    [Authored] private float _sceneLoadingProgress = 0.1f;

    /// <summary>The number of the main scene.</summary>
    [Authored] private int _nextSceneIndex = 1;

    [Authored] private Camera? _camera;

    /// <summary>
    /// What is seen behind the loading screen. It goes with that screen as soon as the level stands in its place.
    /// </summary>
    [Authored, ResourceLink(typeof(SceneObject))] private ResourceAssetLink? _scenery;

    /// <summary>The canvas where the splash and the loading screen appear.</summary>
    [Authored] private Canvas? _canvas;

    [Authored] public SoundListener? CurrentAudioListener { get; private set; }

    /// <summary>The ways to load the game. The first that fits is taken, or else the last.</summary>
    [Authored] private List<CommonLoadingContainer> _loadingContainers = [];

    private CommonLoadingContainer _currentLoadingContainer = null!;
    private Scene _currentScene = null!;
    private SceneObject? _shownScenery;
    private float _currentGameLoadProgress;
    private float _progressPerWeight;
    private double _loadingTimeStart;

    public event Action<float>? OnGameLoading;

    /// <summary>Raised when the main scene is there, and its work has begun.</summary>
    public event Action? OnSceneLoaded;

    public float CurrentGameLoadProgress
    {
        get => _currentGameLoadProgress;
        private set
        {
            _currentGameLoadProgress = value;
            Listeners.Tell(OnGameLoading, value, this);
        }
    }

    public CommonLoadingContainer CurrentLoadingContainer => _currentLoadingContainer;

    public override void Initialize()
    {
        base.Initialize();
        GameManager.IsStarting = true;
        _loadingTimeStart = Clock.RealTime;
        _currentScene = Scenes.Active;
        _currentLoadingContainer = _loadingContainers.Find(c => c.IsVerified) ?? _loadingContainers[^1];
        _currentLoadingContainer.Initialize(this);
        if (!_currentLoadingContainer.TryGetStep<SplashScreenLoadingStep>(out _)) ShowScenery();
        CurrentGameLoadProgress = 0;
        RecalculateProgressWeight(LoadingWeight, _initializeSceneProgress);
        StartRoutine(Load());
    }

    /// <summary>Starts the work of the loading scene.</summary>
    public void StartLoading()
    {
        LoadingTimeOffset += Clock.RealTime - _loadingTimeStart;
        StartLoading(EntityFinishLoading);
    }

    /// <summary>Loads the main scene and calls back when all its work is done.</summary>
    public void StartLoadGame(Action callback) => StartRoutine(LoadGame(callback));

    /// <summary>Hands over to the main scene and calls back when the loading scene is gone.</summary>
    public void LaunchGame(Action callback) => StartRoutine(Launch(callback));

    /// <summary>Lets every step of the present way of loading look after what the player does.</summary>
    public void Refresh() => _currentLoadingContainer.Refresh();

    /// <summary>Shows what lies behind the loading screen, which the splash screen covers at first.</summary>
    public void ShowScenery() => _shownScenery = _scenery?.GetLoadedAssetAs<SceneObject>()?.Instantiate();

    /// <summary>Shows a screen of the loading scene; none where content has no such screen.</summary>
    public ScreenBase? CreateScreen(ResourceAssetLink asset, ScreenShowInfo info)
    {
        if (asset.GetLoadedAssetAs<ScreenBase>() is not { } template || _canvas is null) return null;
        var screen = template.Instantiate(_canvas.Object);
        // The player has not opened this loading screen, and may not have agreed to statistics yet.
        screen.CanSendAnalytics = false;
        screen.Create();
        screen.Show(info);
        return screen;
    }

    public IEnumerable<string> FindMistakes()
    {
        if (!EngineHost.Current.Content.HasScene(_nextSceneIndex))
            yield return $"There is no scene {_nextSceneIndex}: the game could not go on.";
    }

    protected override void OnStarted()
    {
        CreateInitializeEntity();
        // After a restart the old services are torn down when the new loading scene is already at work.
        CancelRestartDestroy();
    }

    protected override void OnUpdate() => Refresh();

    private IEnumerator Load()
    {
        // Until a restart of the game is over, every service that answers is still one of the old run.
        yield return Wait.Until(static () => !GameManager.IsRestart);
        foreach (var step in _currentLoadingContainer.Steps)
            if (step.ProcessStep() is { } routine) yield return routine;
    }

    private IEnumerator LoadGame(Action callback)
    {
        yield return null;
        var startTime = Clock.RealTime;
        var startProgress = CurrentGameLoadProgress;
        var load = Scenes.LoadBeside(_nextSceneIndex, mayActivate: false);
        while (!load.IsDone)
        {
            CurrentGameLoadProgress = startProgress + _sceneLoadingProgress * load.Progress;
            load.MayActivate = load.Progress >= ReadyProgress;
            yield return null;
        }
        if (load.Scene is null)
        {
            Log.Error("The game ends: there is none without its main scene.");
            Application.GiveUp();
            yield break;
        }
        if (CurrentAudioListener is not null) CurrentAudioListener.Enabled = false;
        CurrentGameLoadProgress = startProgress + _sceneLoadingProgress;
        Scenes.Active = load.Scene;

        var game = MainGameEntryPoint.Instance;
        game.AddMainSceneLoadingInfo(Clock.RealTime - startTime);
        game.OnLoadedEvent += ClearView;
        game.OnLoadedEvent += callback;
        game.LaunchesAtOnce = !_currentLoadingContainer.TryGetStep<GameIntroLoadingStep>(out _);
        RecalculateProgressWeight(game.LoadingWeight, 1);
        game.StartLoading(EntityFinishLoading);
        Listeners.Tell(OnSceneLoaded, this);
    }

    /// <summary>
    /// Takes away what the player has seen while the game loaded: not one picture shows it together with the level, nor the
    /// level before the story.
    /// </summary>
    private void ClearView()
    {
        if (_shownScenery is not null) _shownScenery.Active = false;
        _currentLoadingContainer.TryHideLoadingScreen();
        if (_currentLoadingContainer.TryGetStep<GameIntroLoadingStep>(out var story)) story.CoverLevel();
    }

    private IEnumerator Launch(Action callback)
    {
        if (_canvas?.Get<Raycaster>() is { } raycaster) raycaster.Enabled = false;
        if (_camera is not null) _camera.Object.Active = false;
        // Whatever fails here, the start has to end: a change of account waits for that.
        Listeners.Tell(_currentLoadingContainer.Dispose, this);
        if (MainGameEntryPoint.Instance is { IsLaunched: false } game) Listeners.Tell(game.GameFinishInitialize, game);
        yield return Scenes.Unload(_currentScene);
        callback();
        GameManager.IsStarting = false;
        DestroyInstance();
    }

    /// <summary>
    /// Spreads the way of the loading bar from here to a point over the work at the start that is done before that point.
    /// </summary>
    private void RecalculateProgressWeight(float weight, float endValue)
    {
        if (weight > 0) _progressPerWeight = (endValue - CurrentGameLoadProgress) / weight;
        else CurrentGameLoadProgress = endValue;
    }

    private void EntityFinishLoading(GameInitializeEntityBase entity) =>
        CurrentGameLoadProgress += _progressPerWeight * entity.Weight;
}
