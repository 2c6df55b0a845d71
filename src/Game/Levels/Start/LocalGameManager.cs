using Farmstead.Economy;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Leads the player through the game: which level is there, and which screen lies over it.</summary>
[NeedsAsset("Screens/GameScreen")]
public sealed partial class LocalGameManager : Singleton<LocalGameManager>
{
    private const string MainScreen = "GameScreen";

    private CommonLocationsSettings _mainProviderConfig = null!;
    private MainLevelSaveData _mainLevelSaveData = null!;
    private CommonLevel? _queuedLevel;

    /// <summary>The farm's level is there and its screen is shown.</summary>
    public event Action? OnReturnedOnMainLevel;

    /// <summary>The screen over the current level.</summary>
    public LevelScreen? CurrentScreen { get; private set; }

    /// <summary>What the player is shown one after another.</summary>
    public GameSequential GameSequential { get; private set; } = null!;

    public override void Initialize()
    {
        base.Initialize();
        _mainLevelSaveData = StovanicSave.Instance.GetData<MainLevelSaveData>()!;
        _mainProviderConfig = LevelsManager.Instance.MainProvider.Config;
        GameSequential = new GameSequential();
        LevelsManager.Instance.OnLevelCreated += QueueLaunch;
        LevelsManager.Instance.OnLevelDisposed += BreakLaunch;
    }

    /// <summary>Makes the farm's level.</summary>
    public Task CreateMainLevel(StartLevelType type) => CreateMainLevel(new LocalCreateLevelInfo { StartLevelType = type });

    public async Task CreateMainLevel(LocalCreateLevelInfo request)
    {
        request.SaveData = _mainLevelSaveData.LevelSave ??= new LevelSaveData();
        request.Screen = ScreensManager.Instance.GetScreen<LevelScreen>(MainScreen)
            ?? throw new InvalidOperationException($"There is no screen called {MainScreen}.");
        request.CurrencyHandler = CoinsCurrencyHandler.Instance;
        request.ProviderConfig = _mainProviderConfig;
        await CreateCustomLevel(request);
        OnReturnedOnMainLevel?.Invoke();
    }

    /// <summary>Makes a level with a screen, a currency and a save of its own.</summary>
    public async Task CreateCustomLevel(LocalCreateLevelInfo request)
    {
        CurrentScreen = request.Screen;
        await ProcessLevelCreate(request);
        ShowGameScreen();
    }

    public async Task ProcessLevelCreate(LocalCreateLevelInfo request)
    {
        var provider = request.ProviderConfig.Provider;
        LevelsManager.Instance.SetupProvider(provider);
        await provider.CreateLevelAsync(request);
    }

    protected override void DestroyImpl()
    {
        if (LevelsManager.IsCreated)
        {
            LevelsManager.Instance.OnLevelCreated -= QueueLaunch;
            LevelsManager.Instance.OnLevelDisposed -= BreakLaunch;
        }
        base.DestroyImpl();
    }

    /// <summary>A new level begins with its launch; a request that made none has nothing to begin.</summary>
    private void QueueLaunch(CommonLevel? level)
    {
        if (level is null || level == _queuedLevel) return;
        _queuedLevel = level;
        GameSequential.SetLevel((level as Level)?.LaunchController);
    }

    private void BreakLaunch(CommonLevel level)
    {
        _queuedLevel = null;
        GameSequential.RemoveLevel();
    }
}
