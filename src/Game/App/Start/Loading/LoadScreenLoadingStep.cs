/*
 * Puts up the loading screen as a step of the start and fills its bars while the game loads. The
 * step begins loading the asset at initialization, creates the screen in ProcessStep with the
 * loading manager in the request, and hides it on disposal. The screen takes that controller from
 * the request and follows its progress events from show to hide.
 */
using System.Collections;
using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.App;

/// <summary>Shows the loading screen, which stays until the game is handed over.</summary>
public sealed class LoadScreenLoadingStep : CommonLoadingStepImpl
{
    [Authored] private ResourceAssetLink _loadingScreenAsset = new();

    private ScreenBase? _loadingScreen;

    public override IEnumerator? ProcessStep()
    {
        var request = new CommonGameLoadingScreenShowInfo { LoadingGameController = LoadingManager };
        _loadingScreen = LoadingManager.CreateScreen(_loadingScreenAsset, request);
        return null;
    }

    /// <summary>
    /// Does nothing if ProcessStep has not created the screen yet.
    /// </summary>
    public void HideScreen() => _loadingScreen?.HideScreen(ScreenBaseHideInfo.Force);

    protected override void InitializeImpl() => _loadingScreenAsset.LoadAsync();

    protected override void DisposeImpl() => HideScreen();
}

/// <summary>A request to show the loading screen.</summary>
public sealed class CommonGameLoadingScreenShowInfo : ScreenShowInfo
{
    public required ILoadingGameController LoadingGameController { get; init; }
}

/// <summary>Shows how far the game has loaded. The bars never go back.</summary>
public sealed class CommonGameLoadingScreen : ScreenBase
{
    /// <summary>Images that fill from one side.</summary>
    [Authored] private List<Image> _progressElements = [];

    private ILoadingGameController? _controller;

    public float CurrentProgress { get; private set; } = -1;

    public void RefreshProgress(float progress)
    {
        // At 0.6, a report of 0.4 or another 0.6 changes nothing.
        if (progress <= CurrentProgress) return;
        CurrentProgress = progress;
        foreach (var element in _progressElements) element.Amount = progress;
    }

    protected override void ShowImpl()
    {
        base.ShowImpl();
        _controller = (ShowData as CommonGameLoadingScreenShowInfo)?.LoadingGameController;
        if (_controller is not null) _controller.OnGameLoading += RefreshProgress;
        // Must precede the refresh: after an earlier showing that ended at 1, a start at 0 would
        // be dropped and the bars stay full.
        CurrentProgress = -1;
        RefreshProgress(_controller?.CurrentGameLoadProgress ?? 0);
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        if (_controller is not null) _controller.OnGameLoading -= RefreshProgress;
    }
}
