using System.Collections;
using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>Shows the splash screen, which goes by itself.</summary>
public sealed class SplashScreenLoadingStep : CommonLoadingStepImpl
{
    [Authored, ResourceLink(typeof(ScreenBase))] private ResourceAssetLink _splashAsset = new();

    /// <summary>Whether the game loads while the splash picture is seen, instead of afterwards.</summary>
    [Authored] private bool _loadsBehind;

    private ScreenBase? _splashScreen;

    public override IEnumerator ProcessStep()
    {
        var hidden = new WaitForComplete();
        var request = new CommonGameSplashScreenShowInfo { SplashCallback = hidden.Complete };
        _splashScreen = LoadingManager.CreateScreen(_splashAsset, request);
        // The first picture need not wait for what the splash screen covers.
        yield return null;
        LoadingManager.ShowScenery();
        if (_splashScreen is not null && !_loadsBehind) yield return hidden;
    }

    protected override void InitializeImpl() => _splashAsset.LoadAsync();

    protected override void DisposeImpl() => _splashScreen?.HideScreen(ScreenBaseHideInfo.Force);
}

/// <summary>A request to show the splash screen.</summary>
public sealed class CommonGameSplashScreenShowInfo : ScreenShowInfo
{
    /// <summary>Called when the splash picture covers the screen.</summary>
    public Action? ShowCallback { get; set; }

    /// <summary>Called when the splash picture has gone.</summary>
    public Action? SplashCallback { get; set; }
}

/// <summary>The first picture of the game: it comes and goes by itself.</summary>
public sealed class CommonGameSplashScreen : ScreenBase
{
    private CommonGameSplashScreenShowInfo? _showInfo;

    protected override void ShowImpl() => _showInfo = ShowData as CommonGameSplashScreenShowInfo;

    protected override void InvokeShowCallback()
    {
        _showInfo?.ShowCallback?.Invoke();
        HideScreen(ScreenBaseHideInfo.Default);
    }

    protected override void HideFinishImpl()
    {
        var showInfo = _showInfo;
        _showInfo = null;
        showInfo?.SplashCallback?.Invoke();
    }
}
