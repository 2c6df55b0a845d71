using Farmstead.Core;
using Farmstead.Economy;
using Farmstead.Life;
using Farmstead.Money;
using Farmstead.Offers;
using Farmstead.Rewards;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Skins;
using Farmstead.Start;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>How the screen is covered while a level is exchanged.</summary>
public enum TransitionType
{
    Default = 0,
    Black = 1,
}

/// <summary>Leads the player through the game: which level is there, and which screen lies over it.</summary>
[NeedsAsset("Screens/GameScreen")]
public sealed class LocalGameManager : Singleton<LocalGameManager>
{
    public const string MainScreen = "GameScreen";
    private CommonLocationsSettings _mainProviderConfig = null!;
    private MainLevelSaveData _mainLevelSaveData = null!;
    private CommonLevel? _queuedLevel;

    /// <summary>Raised when the farm's level is there and its screen is shown.</summary>
    public event Action? OnReturnedOnMainLevel;

    /// <summary>The screen with the buttons that lies over the current level.</summary>
    public LevelScreen? CurrentScreen { get; private set; }

    /// <summary>What the statistics call the screen on which the player gets what the level gives.</summary>
    public string Placement => CurrentScreen?.VisualAnalyticsId ?? "";

    /// <summary>The queue of everything that the player is shown one after another.</summary>
    public GameSequential GameSequential { get; private set; } = null!;

    public override void Initialize()
    {
        _mainLevelSaveData = StovanicSave.Instance.GetData<MainLevelSaveData>()!;
        _mainProviderConfig = LevelsManager.Instance.MainProvider.Config;
        GameSequential = new GameSequential();
        this.EverySecond(GameSequential.LookAgain);
        this.HearReturn(GameSequential.Arrive);
        var levels = LevelsManager.Instance;
        levels.OnLevelCreated += QueueLaunch;
        levels.OnLevelDisposed += BreakLaunch;
        this.AtEnd(() =>
        {
            levels.OnLevelCreated -= QueueLaunch;
            levels.OnLevelDisposed -= BreakLaunch;
        });
    }

    /// <summary>Makes the farm's level.</summary>
    public Task CreateMainLevel(StartLevelType type) => CreateMainLevel(new LocalCreateLevelInfo { StartLevelType = type });

    public async Task CreateMainLevel(LocalCreateLevelInfo request)
    {
        request.SaveData = _mainLevelSaveData.OpenLevelSave();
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

    /// <summary>
    /// Brings the player back to the level's screen, if there still is a level: the game may have restarted while the level was
    /// made.
    /// </summary>
    public void ShowGameScreen()
    {
        if (CurrentScreen is null || Level.Current is not { } level) return;
        ScreensManager.Instance.ShowScreen(CurrentScreen, new LevelScreenShowInfo
        {
            Level = level,
            ChestsHandler = ChestsHandler.Instance,
            BonusManager = BonusManager.Instance,
            ShopManager = ShopManager.Instance,
            LocalSkinsHandler = LocalSkinsHandler.Instance,
        });
    }

    /// <summary>Opens Robin's wardrobe in place of the level's screen.</summary>
    public InventoryScreen? ShowInventory() =>
        ScreensManager.Instance.ShowScreen<InventoryScreen>(
            new InventoryScreenShowInfo { Level = Level.Current });

    /// <summary>Sells the upgrades of the current level.</summary>
    public void ShowBoosters()
    {
        if (Level.Current?.BoostersController is { } boosters)
            ScreensManager.Instance.ShowPopup<BoostersPopup>(new BoostersPopupShowInfo { BoostersController = boosters });
    }

    /// <summary>Opens the shop in place of all other windows, or leads to another of its tabs when it is open.</summary>
    public void ShowShop(ShopScreenShowInfo? info = null)
    {
        info ??= new ShopScreenShowInfo();
        (info.ChestsHandler, info.Level, info.ShopManager) =
            (ChestsHandler.Instance, Level.Current, ShopManager.Instance);
        if (ScreensManager.Instance.GetScreen<ShopScreen>() is not { } shop) return;
        if (shop.IsActive)
        {
            shop.Focus(info.OpenType);
            return;
        }
        ScreensManager.Instance.CloseAllPopups();
        ScreensManager.Instance.ShowPopup(shop, info);
    }

    /// <summary>Opens the chests that wait. Without any, leads to where the shop sells them.</summary>
    public void ShowChests()
    {
        if (ChestsHandler.Instance is { HasAnyChest: true } chests) chests.AllShow.Show(canClose: false);
        else if (ShopManager.Instance.CanShowShop) ShowShop(new ShopScreenShowInfo { OpenType = ShopScreenOpenType.Chest });
    }

    public DynamicTransitionPopup? GetTransition(TransitionType type) => type == TransitionType.Black
        ? ScreensManager.Instance.GetScreen<TransitionPopupBlack>()
        : ScreensManager.Instance.GetScreen<TransitionPopup>();

    /// <summary>Covers the screen, calls back, and uncovers the screen.</summary>
    public void ShowTransition(TransitionType type, Action? callback = null) => ShowTransitionTask(
        () =>
        {
            callback?.Invoke();
            return Task.CompletedTask;
        }, type);

    /// <summary>Covers the screen for as long as some work takes. It is uncovered also when the work fails.</summary>
    public void ShowTransitionTask(Func<Task> work, TransitionType type)
    {
        var cover = GetTransition(type);
        if (cover is null) Begin();
        else ScreensManager.Instance.ShowPopup(cover, new CommonTransitionPopupShowInfo { ShowCallback = Begin });

        void Begin()
        {
            // Gifts on their way to the purse would fly across the cover, and land in the purse of the next place.
            ScreensManager.Instance.CurrenciesController.LandAll();
            Run(work, cover).Forget();
        }
    }

    /// <summary>Leads the player back to the farm from a place outside its own levels.</summary>
    public void BackToMainLevel() => ShowTransitionTask(
        async () =>
        {
            await CreateMainLevel(StartLevelType.ReturnInCommon);
            // Where the player pressed to come back, the farm has the button for journeys.
            ScreensManager.Instance.BlockUiFor("back_to_farm");
        }, TransitionType.Black);

    private static async Task Run(Func<Task> work, PopupBase? cover)
    {
        try
        {
            await work();
        }
        catch (Exception failure)
        {
            Log.Error(failure, "Work behind a covered screen");
        }
        cover?.ClosePopup();
    }

    /// <summary>
    /// Queues the launch of a new level for the player to see. A request that has made no new level has nothing to launch.
    /// </summary>
    private void QueueLaunch(CommonLevel? level)
    {
        if (level is null || level == _queuedLevel) return;
        _queuedLevel = level;
        // News waits for the return to the farm: other places are short visits.
        GameSequential.IsPlayerBusy.SetValue("visit", !LevelsManager.Instance.IsOnFarm);
        GameSequential.SetLevel((level as Level)?.LaunchController);
    }

    private void BreakLaunch(CommonLevel level)
    {
        _queuedLevel = null;
        GameSequential.RemoveLevel();
    }
}
