namespace Farmstead.Ui;

/// <summary>The screens and popups that the player sees just now, and which of them lies above the others.</summary>
public static class ShownWindows
{
    extension(ScreensManager manager)
    {
        public int ShowedPopupsCount => manager.ShowedPopups.Count;

        public T? GetCurrentScreen<T>() where T : class => manager.CurrentScreen.Value as T;

        public bool IsPopupShowed<T>() where T : class => manager.ShowedPopups.Exists(static p => p is T);

        public bool IsPopupShowed(Type type) => manager.ShowedPopups.Exists(type.IsInstanceOfType);

        /// <summary>The window on top: of one sorting group, or of all with -1.</summary>
        public CanvasVisualBase? TopVisual(int sorting = -1)
        {
            CanvasVisualBase? top = manager.CurrentScreen.Value;
            foreach (var popup in manager.ShowedPopups)
            {
                if (sorting != -1 && popup.DefaultSortingIndex != sorting) continue;
                if (top is null || top.SortingOrder < popup.SortingOrder) top = popup;
            }
            return top;
        }

        /// <summary>The popups from the newest to the oldest, then the screen. They may be hidden meanwhile.</summary>
        public IEnumerable<CanvasVisualBase> AllVisualsIEnumeratorFromTop()
        {
            var popups = manager.ShowedPopups;
            for (var i = popups.Count - 1; i >= 0; i--)
                if (i < popups.Count) yield return popups[i];
            if (manager.CurrentScreen.Value is { } screen) yield return screen;
        }

        /// <summary>
        /// Whether the player gets at a window: it is shown, and nothing that must be closed first lies above it.
        /// </summary>
        /// <param name="except">Does not count.</param>
        public bool IsWithinReach(CanvasVisualBase window, CanvasVisualBase? except = null)
        {
            var isShown = window is PopupBase own ? manager.ShowedPopups.Contains(own) : manager.CurrentScreen.Value == window;
            if (!isShown) return false;
            foreach (var popup in manager.ShowedPopups)
                if (popup != except && popup.ShouldChangeNesting && popup.SortingOrder > window.SortingOrder) return false;
            return true;
        }

        /// <summary>The place of a popup that is about to be shown: above its group and never below the screen.</summary>
        public int GetPopupSortingIndex(CanvasVisualBase canvas)
        {
            var order = manager.CalculateSortingIndex(canvas.DefaultSortingIndex);
            if (manager.CurrentScreen.Value is { } screen) order = Math.Max(order, screen.SortingOrder);
            foreach (var popup in manager.ShowedPopups)
            {
                var isSameGroup = popup != canvas && popup.DefaultSortingIndex == canvas.DefaultSortingIndex;
                if (isSameGroup && popup.SortingOrder >= order) order = popup.SortingOrder + manager.InGroupSortingStep;
            }
            return order;
        }
    }
}
