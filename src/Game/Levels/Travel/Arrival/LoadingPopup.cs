using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A request to cover some work with a picture and a bar that fills.</summary>
public sealed class LoadingPopupShowInfo : PopupShowInfo
{
    /// <summary>Starts the work.</summary>
    public Func<Task> LoadingTask { get; set; } = null!;

    /// <summary>Left out, the last one stays.</summary>
    public Sprite? Landscape { get; set; }

    /// <summary>The work is done. Without one, the popup closes by itself.</summary>
    public Action? Callback { get; set; }
}

/// <summary>
/// Covers the way to the next location. The work begins when the bar has filled, so that it never stands still half-way.
/// </summary>
public sealed class LoadingPopup : PopupBase
{
    /// <summary>Seconds before the work begins, at the least.</summary>
    [Authored] private float _startLoadingDelay;

    /// <summary>Seconds that the bar takes to fill.</summary>
    [Authored] private float _minLoadingTime = 1.5f;

    [Authored] private ProgressUiElementBase _loadingSprite = null!;

    [Authored] private Image _landscape = null!;

    private LoadingPopupShowInfo? _showInfo;
    private Tween? _loadingTweener;

    protected override void ShowImpl()
    {
        base.ShowImpl();
        if (ShowData is not LoadingPopupShowInfo info) return;
        _showInfo = info;
        if (info.Landscape is { } landscape) _landscape.Sprite = landscape;
        _loadingSprite.ApplyProgress(0);
        _loadingTweener = Tween.To(static () => 0f, _loadingSprite.ApplyProgress, 1, _minLoadingTime).InRealTime();
        DelayManager.Instance.ExecuteInTimeUnscaled(Math.Max(_startLoadingDelay, _minLoadingTime), () => Load(info).Forget());
    }

    protected override void HideImpl()
    {
        base.HideImpl();
        _loadingTweener?.Kill();
        (_loadingTweener, _showInfo) = (null, null);
    }

    private async Task Load(LoadingPopupShowInfo info)
    {
        try
        {
            await info.LoadingTask();
        }
        catch (Exception failure)
        {
            // Whoever waits for the work knows what is missing; nobody could take the popup away.
            Log.Error(failure, "Work behind the loading picture");
        }
        if (info.Callback is { } callback) callback();
        else if (_showInfo == info) ClosePopup();
    }
}
