using Farmstead.App;
using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Ui;
using Stovanic.Save;

namespace Farmstead.Levels;

/// <summary>Leads the player through the game: which level is there, and which screen lies over it.</summary>
public sealed class LocalGameManager : Singleton<LocalGameManager>
{
    private const string MainScreen = "GameScreen";

    private CommonLocationsSettings _mainProviderConfig = null!;
    private MainLevelSaveData _mainLevelSaveData = null!;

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

    /// <summary>Back to the level.</summary>
    public void ShowGameScreen()
    {
        if (CurrentScreen is null) return;
        ScreensManager.Instance.ShowScreen(CurrentScreen, new LevelScreenShowInfo
        {
            Level = LevelsManager.Instance.GetCurrentLevel<Level>()!,
            ChestsHandler = ChestsHandler.Instance,
            BonusManager = BonusManager.Instance,
            ShopManager = ShopManager.Instance,
            LocalSkinsHandler = LocalSkinsHandler.Instance,
        });
    }
}
