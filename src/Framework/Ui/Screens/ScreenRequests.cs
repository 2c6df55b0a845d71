/*
 * Lets callers reach a screen or popup by class, Type, name or asset link. The requests that show
 * something, and those that hide a popup, first turn that key into an instance, which is made at
 * the first lookup and reused afterwards. The instance then goes through ShowFound or HideFound,
 * which do nothing when the lookup gave null. A caller therefore has to expect null from whatever
 * shows or finds a window.
 */
using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// The short ways to a screen or popup: whoever wants one names its class, which is also the name of its template, or links to
/// it.
/// </summary>
public static class ScreenRequests
{
    extension(ScreensManager manager)
    {
        public T? ShowScreen<[FoundByName("Screens")] T>(ScreenShowInfo? data = null) where T : ScreenBase =>
            manager.ShowFound(manager.GetScreen<T>(), data);

        // A type that is a window but no T is still looked up, and made if need be; the cast then
        // gives null and nothing is shown.
        public T? ShowScreen<T>(Type type, ScreenShowInfo? data = null) where T : ScreenBase =>
            manager.ShowFound(manager.GetScreenByType(type) as T, data);

        public T? ShowScreen<T>(AssetLinkBase screenLink, ScreenShowInfo? data = null) where T : ScreenBase =>
            manager.ShowFound(manager.GetScreen<T>(screenLink), data);

        public void HideScreen<T>(ScreenBaseHideInfo? data = null) where T : ScreenBase =>
            manager.HideScreen(manager.GetScreen<T>(), null, data);

        public T? ShowPopup<[FoundByName("Popups")] T>(PopupShowInfo? data = null) where T : PopupBase =>
            manager.ShowFound(manager.GetScreen<T>(), data);

        public T? ShowPopup<T>(Type type, PopupShowInfo? data = null) where T : PopupBase =>
            manager.ShowFound(manager.GetScreenByType(type) as T, data);

        public CanvasVisualBase? ShowPopup(Type type, PopupShowInfo? data = null) => manager.ShowPopup<PopupBase>(type, data);

        public T? ShowPopup<T>(AssetLinkBase popupLink, PopupShowInfo? data = null) where T : PopupBase =>
            manager.ShowFound(manager.GetScreen<T>(popupLink), data);

        // The lookup makes a popup that does not exist yet; hiding it then ends at once, as it is
        // not among the shown ones.
        public void HidePopup<T>(ScreenBaseHideInfo? data = null) where T : PopupBase =>
            manager.HideFound(manager.GetScreen<T>(), data);

        public void HidePopup<T>(AssetLinkBase popupLink, ScreenBaseHideInfo? data = null) where T : PopupBase =>
            manager.HideFound(manager.GetScreen<T>(popupLink), data);

        public T? GetScreen<[FoundByName("Popups", "Screens")] T>() where T : class
        {
            // Asks for the base class, so that a template with the right name but the wrong class
            // is found and can be reported below.
            var screen = manager.GetScreen<CanvasVisualBase>(typeof(T).Name);
            // Null is let through without a message here, because the failed lookup has logged its
            // own.
            if (screen is not (null or T))
                Log.Error($"{screen.Name} is a {screen.GetType().Name}: its file has to name the class {typeof(T).Name}");
            return screen as T;
        }

        // A window of another class gives null without a log entry.
        public T? GetScreen<T>(string screenName) where T : class => manager.Library.Get(screenName) as T;

        /// <summary>
        /// The screen or popup that was made from the template, or a new one. A finished screen that is given in place of a
        /// template comes back itself.
        /// </summary>
        public T? GetScreen<T>(T screenPrefab) where T : CanvasVisualBase =>
            (manager.GetExistedScreen(screenPrefab.Name) ?? manager.SetupPrefab(screenPrefab)) as T;

        public T? GetScreen<T>(AssetLinkBase link) where T : CanvasVisualBase =>
            link.GetLoadedAssetAs<T>() is { } template ? manager.GetScreen(template) : null;

        public CanvasVisualBase? GetScreenByType(Type type)
        {
            // Only the short name counts, without the namespace, so two window classes of the same
            // name would share one instance.
            if (typeof(CanvasVisualBase).IsAssignableFrom(type)) return manager.GetScreen<CanvasVisualBase>(type.Name);
            Log.Error($"{type} must derived from CanvasVisualBase. Or:\n{type.Name} is no screen that can be shown.");
            return null;
        }

        public CanvasVisualBase? GetExistedScreen(string screenName) => manager.Library.FindMade(screenName);

        // Compares names only: true tells neither that the window was made nor that its template
        // is a T.
        public bool HasAsset<T>() => manager.Library.Has(typeof(T).Name);

        private T? ShowFound<T>(T? screen, ScreenShowInfo? data) where T : ScreenBase =>
            screen is null ? null : manager.ShowScreen(screen, data);

        // Differs from the overload above by the type of the data, since constraints are not part
        // of a signature.
        private T? ShowFound<T>(T? popup, PopupShowInfo? data) where T : PopupBase =>
            popup is null ? null : manager.ShowPopup(popup, data);

        private void HideFound(PopupBase? popup, ScreenBaseHideInfo? data)
        {
            if (popup is not null) manager.HidePopup(popup, data);
        }
    }
}
