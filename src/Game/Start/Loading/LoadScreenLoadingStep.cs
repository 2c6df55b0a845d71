using System.Collections;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>A background of the loading screen, drawn for windows of a certain shape.</summary>
[Authored]
public sealed class LoadingSpriteData
{
    /// <summary>The height of the window for which the background is drawn, for a width of 1.</summary>
    public float AspectRatio { get; set; }

    public Sprite? SpriteAsset { get; set; }

    /// <summary>Finds the background that fits the window best; of two that fit alike the first.</summary>
    public static LoadingSpriteData? FindNearest(IEnumerable<LoadingSpriteData> datas, Vector2 window) =>
        datas.MinBy(data => MathF.Abs(data.AspectRatio - window.Y / window.X));
}

/// <summary>Shows the loading screen, which stays until the game is handed over.</summary>
public sealed class LoadScreenLoadingStep : CommonLoadingStepImpl
{
    [Authored, ResourceLink(typeof(ScreenBase))] private ResourceAssetLink _loadingScreenAsset = new();

    /// <summary>Backgrounds for windows of different shapes; none where the scene behind the screen is to be seen.</summary>
    [Authored] private List<LoadingSpriteData> _loadingSpriteDatas = [];

    private ScreenBase? _loadingScreen;

    public override IEnumerator? ProcessStep()
    {
        var request = new CommonGameLoadingScreenShowInfo
        {
            LoadingGameController = LoadingManager,
            LoadingSprite = LoadingSpriteData.FindNearest(_loadingSpriteDatas, Screen.Size)?.SpriteAsset,
        };
        _loadingScreen = LoadingManager.CreateScreen(_loadingScreenAsset, request);
        return null;
    }

    public void HideScreen() => _loadingScreen?.HideScreen(ScreenBaseHideInfo.Force);

    protected override void InitializeImpl() => _loadingScreenAsset.LoadAsync();

    protected override void DisposeImpl() => HideScreen();
}

/// <summary>A request to show the loading screen.</summary>
public sealed class CommonGameLoadingScreenShowInfo : ScreenShowInfo
{
    public required ILoadingGameController LoadingGameController { get; init; }

    public Sprite? LoadingSprite { get; init; }
}

/// <summary>A screen that shows how far the game has loaded. The bar never goes back.</summary>
public sealed class CommonGameLoadingScreen : ScreenBase
{
    [Authored] private List<ProgressUiElementBase> _progressElements = [];

    /// <summary>The image that bears the background of the loading screen; left out, there is none.</summary>
    [Authored] private Image? _loadingSprite;

    /// <summary>Lets the background fill the loading screen.</summary>
    [Authored] private ImageScaler? _loadingSpriteScaler;

    public float CurrentProgress { get; private set; } = -1;

    public void RefreshProgress(float progress)
    {
        if (progress <= CurrentProgress) return;
        CurrentProgress = progress;
        foreach (var element in _progressElements) element.ApplyProgress(progress);
    }

    protected override void ShowImpl()
    {
        var request = ShowData as CommonGameLoadingScreenShowInfo;
        CurrentProgress = -1;
        RefreshProgress(request?.LoadingGameController.CurrentGameLoadProgress ?? 0);
        if (request is not { LoadingGameController: var game }) return;
        game.OnGameLoading += RefreshProgress;
        this.AtEnd(() => game.OnGameLoading -= RefreshProgress);
        if (_loadingSprite is not null) _loadingSprite.Sprite = request.LoadingSprite;
        _loadingSpriteScaler?.Refresh();
    }
}
