using System.Collections;
using Farmstead.Core;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Start;

/// <summary>A step of a queue that shows a popup and lasts until it is hidden.</summary>
public abstract class PopupSequentialExecBase : ISequentialExec
{
    private const string PauseKey = "popup_pause";

    /// <summary>Raised when a popup's turn in the queue has come; also when there is none to show after all.</summary>
    public event Action? OnShown;

    public virtual bool IsNews => false;

    public bool IsUrgent { get; init; }

    /// <summary>
    /// Seconds before the popup is shown, in which the player sees what was there before and can press nothing.
    /// </summary>
    public float Delay { get; init; }

    /// <summary>Whether there was a popup to show when its turn came.</summary>
    public bool HasShown { get; private set; }

    public IEnumerator ProcessRoutine()
    {
        if (Delay > 0) yield return Pause();
        var wasCovered = ScreensManager.Instance.IsScreenCovered;
        var popup = Show();
        HasShown = popup is not null;
        var hidden = new WaitForComplete();
        // Waiting for the popup's end begins before OnShown is raised, since a listener may hide the popup at once.
        popup?.OnHide += hidden.Complete;
        OnShown?.Invoke();
        if (popup is null) yield break;
        yield return hidden;
        // What the popup has led to, such as a chest that was won, is not covered by the next step. A popup that was there before
        // may wait for this one itself.
        while (!wasCovered && ScreensManager.Instance.IsScreenCovered) yield return null;
    }

    protected abstract PopupBase? Show();

    private IEnumerator Pause()
    {
        ScreensManager.Instance.BlockUi(PauseKey);
        try
        {
            yield return Wait.Seconds(Delay);
        }
        finally
        {
            ScreensManager.Instance.UnBlockUi(PauseKey);
        }
    }
}

/// <summary>
/// A step of the game's queue that shows a popup; a function decides on the popup when the step's turn comes.
/// </summary>
/// <param name="isNews">The player has not asked for it.</param>
public sealed class PopupSequentialExec(Func<PopupBase?> popupGetter, bool isNews = false) : PopupSequentialExecBase
{
    public override bool IsNews => isNews;

    protected override PopupBase? Show() => popupGetter();
}

/// <summary>A step of the game's queue that shows one certain popup.</summary>
public sealed class SpecificPopupSequentialExec : PopupSequentialExecBase
{
    [Authored] private ResourceAssetLink? _popupAsset;
    [Authored] private PopupBase? _popupTemplate;

    private readonly PopupShowInfo? _showInfo;

    public SpecificPopupSequentialExec() { }

    public SpecificPopupSequentialExec(PopupBase popupTemplate, PopupShowInfo? showInfo = null) =>
        (_popupTemplate, _showInfo) = (popupTemplate, showInfo);

    public SpecificPopupSequentialExec(ResourceAssetLink popupAsset, PopupShowInfo? showInfo = null) =>
        (_popupAsset, _showInfo) = (popupAsset, showInfo);

    protected override PopupBase? Show()
    {
        if (_popupAsset is { IsEmpty: false }) return ScreensManager.Instance.ShowPopup<PopupBase>(_popupAsset, _showInfo);
        return _popupTemplate is null ? null : ScreensManager.Instance.ShowPopup(_popupTemplate, _showInfo);
    }
}
