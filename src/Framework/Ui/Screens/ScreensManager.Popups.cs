using Farmstead.Core;

namespace Farmstead.Ui;

// Popups stack: the last one shown lies on top, within its sorting group. Nothing waits here; what must come one after the other
// is queued by whoever shows it.
public sealed partial class ScreensManager
{
    /// <summary>The oldest first.</summary>
    private readonly List<PopupBase> _showedPopups = [];

    public int ShowedPopupsCount => _showedPopups.Count;

    public T? ShowPopup<[FoundByName("Popups")] T>(PopupShowInfo? data = null) where T : PopupBase => ShowFound(GetScreen<T>(), data);

    public T? ShowPopup<T>(Type type, PopupShowInfo? data = null) where T : PopupBase =>
        ShowFound(GetScreenByType(type) as T, data);

    public CanvasVisualBase? ShowPopup(Type type, PopupShowInfo? data = null) => ShowPopup<PopupBase>(type, data);

    public T? ShowPopup<T>(AssetLinkBase popupLink, PopupShowInfo? data = null) where T : PopupBase =>
        ShowFound(GetScreen<T>(popupLink), data);

    /// <summary>
    /// Shows a popup, or the one made from a template, above the others. One that is shown already only comes forward.
    /// </summary>
    public T ShowPopup<T>(T popup, PopupShowInfo? data = null) where T : PopupBase
    {
        popup = GetScreen(popup)!;
        data ??= new PopupShowInfo();
        // One that is just disappearing has done so before it gets its new place.
        popup.CompleteHide();
        var isShown = _showedPopups.Contains(popup);
        popup.Object.MoveToFront();
        if (isShown) return popup;

        popup.SortingOrder = GetPopupSortingIndex(popup);
        _showedPopups.Add(popup);
        popup.OnShown += data.VisualShownCallback;
        popup.Show(data);
        // It may have closed itself while it was being shown.
        if (!_showedPopups.Contains(popup)) return popup;
        if (popup.ShouldChangeNesting) _popupsNesting++;
        SetNesting(popup, NestingIndex.Value + (popup.ShouldChangeNesting ? 1 : 0));
        RefreshUniversalOrder();
        OnAnyShowHide?.Invoke();
        PopupsListener.Refresh();
        return popup;
    }

    public void HidePopup<T>(ScreenBaseHideInfo? data = null) where T : PopupBase
    {
        if (GetScreen<T>() is { } popup) HidePopup(popup, data);
    }

    public void HidePopup<T>(AssetLinkBase popupLink, ScreenBaseHideInfo? data = null) where T : PopupBase
    {
        if (GetScreen<T>(popupLink) is { } popup) HidePopup(popup, data);
    }

    public void HidePopup(PopupBase popup, ScreenBaseHideInfo? data = null)
    {
        if (!_showedPopups.Remove(popup)) return;
        data ??= ScreenBaseHideInfo.Default;
        var wasCounted = popup.NestingIndex >= 0;
        popup.NestingIndex = -1;
        // A listener may show it again, which counts anew.
        popup.HideScreen(data);
        if (popup.ShouldChangeNesting && wasCounted)
        {
            _popupsNesting--;
            NestingIndex.Value--;
        }
        OnAnyShowHide?.Invoke();
        if (data.ShouldUnBlockUiOnHide) UnBlockUi(DefaultKey);
        RefreshUniversalOrder();
        PopupsListener.Refresh();
    }

    /// <summary>Hides all popups that may be skipped, the newest first.</summary>
    public void CloseAllPopups(ScreenBaseHideInfo? data = null) => CloseAll(data, static popup => popup.IsSkippable);

    public void CloseAllPopupsForce(ScreenBaseHideInfo? data = null) => CloseAll(data, static _ => true);

    public bool IsPopupShowed<T>() where T : class => _showedPopups.Exists(static p => p is T);

    public bool IsPopupShowed(Type type) => _showedPopups.Exists(type.IsInstanceOfType);

    /// <summary>What lies on top: of one sorting group, or of all with -1.</summary>
    public CanvasVisualBase? TopVisual(int sorting = -1)
    {
        CanvasVisualBase? top = CurrentScreen.Value;
        foreach (var popup in _showedPopups)
        {
            if (sorting != -1 && popup.DefaultSortingIndex != sorting) continue;
            if (top is null || top.SortingOrder < popup.SortingOrder) top = popup;
        }
        return top;
    }

    /// <summary>The popups from the newest to the oldest, then the screen. They may be hidden meanwhile.</summary>
    public IEnumerable<CanvasVisualBase> AllVisualsIEnumeratorFromTop()
    {
        for (var i = _showedPopups.Count - 1; i >= 0; i--)
            if (i < _showedPopups.Count) yield return _showedPopups[i];
        if (CurrentScreen.Value is { } screen) yield return screen;
    }

    private T? ShowFound<T>(T? popup, PopupShowInfo? data) where T : PopupBase => popup is null ? null : ShowPopup(popup, data);

    private void CloseAll(ScreenBaseHideInfo? data, Predicate<PopupBase> isMeant)
    {
        for (var i = _showedPopups.Count - 1; i >= 0; i--)
            if (i < _showedPopups.Count && isMeant(_showedPopups[i])) HidePopup(_showedPopups[i], data);
        RefreshBlocker();
    }
}
