using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>A tutorial that wants to be shown.</summary>
public sealed class ShowTutorialResult(CommonTutorialConfig config, Action<ShowTutorialResult>? callback)
{
    public CommonTutorialConfig Config => config;

    /// <summary>None before it is shown.</summary>
    public CommonTutorialMaskPopup? Popup { get; set; }

    /// <summary>Over when the player has done with it.</summary>
    public WaitForComplete CompleteWaiter { get; } = new();

    public void TellShown() => callback?.Invoke(this);
}

// Who is shown, who waits, and who makes way.
public sealed partial class CommonTutorialManager
{
    private readonly List<ShowTutorialResult> _awaits = [];
    private ShowTutorialResult? _currentTutorial;

    /// <summary>Its turn has come, but it has still to be shown.</summary>
    private ShowTutorialResult? _currentAwaitShow;

    public bool IsCurrent(CommonTutorialConfig config) => _currentTutorial?.Config == config;

    /// <summary>Shows a tutorial now or when its turn comes.</summary>
    /// <param name="callback">Runs when it is shown.</param>
    /// <returns>False when there is nothing left to learn or to show.</returns>
    public bool TryShowTutorial(CommonTutorialConfig config, Action<ShowTutorialResult>? callback = null)
    {
        if (!GetTutorialAvailable(config) || config.UiInfos.Count == 0) return false;
        var request = new ShowTutorialResult(config, callback);
        while (_currentTutorial is { Config.Type: CommonTutorialType.Skippable } current)
            CompleteTutorial(current.Config, shouldHide: true);
        if (_currentTutorial is null && _currentAwaitShow is null)
        {
            ShowTutorial(request);
            return true;
        }
        foreach (var waiting in _awaits.FindAll(static other => other.Config.Type == CommonTutorialType.Skippable))
            CompleteTutorial(waiting.Config, shouldHide: true);
        _awaits.Add(request);
        return true;
    }

    /// <summary>Shows a tutorial whose time has come.</summary>
    public void ProcessShowTutorial(ShowTutorialResult request)
    {
        _currentAwaitShow = null;
        _currentTutorial = request;
        IsTutorialInProgress.Value = true;
        var showInfo = new CommonTutorialShowInfo { TutorialConfig = request.Config };
        request.Popup = request.Config.Popup.IsEmpty
            ? ScreensManager.Instance.ShowPopup<CommonTutorialMaskPopup>(showInfo)
            : ScreensManager.Instance.ShowPopup<CommonTutorialMaskPopup>(request.Config.Popup, showInfo);
        if (request.Popup is not { IsPointing: true })
        {
            if (request.Popup is { } broken) ScreensManager.Instance.HidePopup(broken, ScreenBaseHideInfo.Force);
            FinishTutorial();
            return;
        }
        request.Popup.OnHide += FinishTutorial;
        OnTutorialStarted?.Invoke(request.Config);
        request.TellShown();
    }

    /// <summary>The player has learned it.</summary>
    /// <param name="shouldHide">Otherwise it stays to be seen until somebody hides it.</param>
    public void CompleteTutorial(CommonTutorialConfig config, bool shouldHide)
    {
        SetTutorialAvailable(config, false);
        OnTutorialCompleted?.Invoke(config);
        if (shouldHide) CancelTutorial(config);
    }

    /// <summary>Hides a tutorial, or no longer lets it wait. What is still to be learned may be shown again.</summary>
    public void CancelTutorial(CommonTutorialConfig config)
    {
        _awaits.RemoveAll(request => request.Config == config);
        // At once: the next one may need the same popup.
        if (_currentTutorial is { Popup: { } popup } current && current.Config == config)
            ScreensManager.Instance.HidePopup(popup, ScreenBaseHideInfo.Force);
        if (_currentAwaitShow is not { } awaited || awaited.Config != config) return;
        _currentAwaitShow = null;
        config.ShowImpl!.Cancel(awaited);
        ShowNext();
    }

    private void ShowTutorial(ShowTutorialResult request)
    {
        if (request.Config.ShowImpl is not { } impl)
        {
            ProcessShowTutorial(request);
            return;
        }
        _currentAwaitShow = request;
        impl.Show(request);
    }

    /// <summary>The popup has gone, for whatever reason.</summary>
    private void FinishTutorial()
    {
        var finished = _currentTutorial!;
        _currentTutorial = null;
        IsTutorialInProgress.Value = false;
        finished.CompleteWaiter.Complete();
        OnTutorialCanceled?.Invoke(finished.Config);
        ShowNext();
    }

    private void ShowNext()
    {
        if (_awaits.Count == 0 || _currentTutorial is not null || _currentAwaitShow is not null) return;
        var next = _awaits[0];
        _awaits.RemoveAt(0);
        ShowTutorial(next);
    }
}
