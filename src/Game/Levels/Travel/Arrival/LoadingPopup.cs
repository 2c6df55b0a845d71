using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A request for the loading window, whose picture and bar hide some work until it is done.</summary>
public sealed class LoadingPopupShowInfo : PopupShowInfo
{
    /// <summary>Starts the work that is covered.</summary>
    public Func<Task> LoadingTask { get; set; } = null!;

    /// <summary>
    /// The landscape through which the car drives on the loading picture between two locations; left out, the usual one.
    /// </summary>
    public ProgressUiElementBase? Landscape { get; set; }

    /// <summary>
    /// Called when the work that the loading window covers is done. Without a callback, the window closes by itself.
    /// </summary>
    public Action? Callback { get; set; }
}

/// <summary>
/// Covers the way to the next location. The work begins when the bar has filled, so that it never stands still half-way.
/// </summary>
public sealed class LoadingPopup : PopupBase
{
    /// <summary>
    /// Seconds that the loading popup waits, at the least, before the work begins that it hides from the player.
    /// </summary>
    [Authored] private float _startLoadingDelay;

    /// <summary>Seconds that the bar takes to fill.</summary>
    [Authored] private float _minLoadingTime = 1.5f;

    [Authored] private ProgressUiElementBase _loadingSprite = null!;

    /// <summary>Holds the landscape of the loading picture, behind everything else.</summary>
    [Authored] private SceneObject _country = null!;

    [Authored] private ProgressUiElementBase _usualLandscape = null!;

    private ProgressUiElementBase? _landscape;
    private LoadingPopupShowInfo? _showInfo;
    private Tween? _loadingTweener;

    protected override void ShowImpl()
    {
        if (ShowData is not LoadingPopupShowInfo info) return;
        _showInfo = info;
        _landscape = PoolUtils.GetFromPool(info.Landscape ?? _usualLandscape, _country);
        ShowProgress(0);
        _loadingTweener = Tween.To(static () => 0f, ShowProgress, 1, _minLoadingTime).InRealTime();
        DelayManager.Instance.ExecuteInTimeUnscaled(Math.Max(_startLoadingDelay, _minLoadingTime), () => Load(info).Forget());
    }

    protected override void HideImpl()
    {
        _loadingTweener?.Kill();
        if (_landscape is not null) PoolUtils.ReturnObject(_landscape);
        (_loadingTweener, _showInfo, _landscape) = (null, null, null);
    }

    private void ShowProgress(float progress)
    {
        _loadingSprite.ApplyProgress(progress);
        _landscape?.ApplyProgress(progress);
    }

    private async Task Load(LoadingPopupShowInfo info)
    {
        try
        {
            await info.LoadingTask();
        }
        catch (Exception failure)
        {
            // The loading window goes also when its work has failed: by its callback, which finds out what is missing, or by
            // itself.
            Log.Error(failure, "Work behind the loading picture");
        }
        if (info.Callback is { } callback) callback();
        else if (_showInfo == info) ClosePopup();
    }
}
