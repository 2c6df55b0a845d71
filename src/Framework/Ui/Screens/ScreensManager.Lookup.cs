using Farmstead.Core;

namespace Farmstead.Ui;

// Screens and popups are found by the name of their class, which is that of their template, too. Once made, they stay.
public sealed partial class ScreensManager
{
    private readonly List<CanvasVisualBase> _loadedScreens = [];

    public T? GetScreen<[FoundByName("Popups", "Screens")] T>() where T : class
    {
        var screen = GetScreen<CanvasVisualBase>(typeof(T).Name);
        if (screen is not (null or T)) Log.Error($"{screen.Name} is a {screen.GetType().Name}: its file has to name the class {typeof(T).Name}");
        return screen as T;
    }

    public T? GetScreen<T>(string screenName) where T : class
    {
        if (GetExistedScreen(screenName) is { } existing) return existing as T;
        var link = _screensAssets.Find(l => l.Name == screenName);
        if (link?.GetLoadedAssetAs<CanvasVisualBase>() is { } template) return SetupPrefab(template) as T;
        Log.Error($"Can't find screen {screenName}");
        return null;
    }

    /// <summary>The screen or popup that was made from the template, or a new one. One that was made already is itself.</summary>
    public T? GetScreen<T>(T screenPrefab) where T : CanvasVisualBase =>
        (GetExistedScreen(screenPrefab.Name) ?? SetupPrefab(screenPrefab)) as T;

    public T? GetScreen<T>(AssetLinkBase link) where T : CanvasVisualBase =>
        link.GetLoadedAssetAs<T>() is { } template ? GetScreen(template) : null;

    public CanvasVisualBase? GetExistedScreen(string screenName) => _loadedScreens.Find(s => s.Name == screenName);

    public CanvasVisualBase? GetScreenByType(Type type)
    {
        if (typeof(CanvasVisualBase).IsAssignableFrom(type)) return GetScreen<CanvasVisualBase>(type.Name);
        Log.Error($"{type} must derived from CanvasVisualBase. Or:\n{type.Name} is no screen that can be shown.");
        return null;
    }

    public T? GetCurrentScreen<T>() where T : class => CurrentScreen.Value as T;

    public T? GetUniversalScreen<T>() where T : class => _universalScreen as T;

    public bool HasAsset<T>() => _screensAssets.Exists(l => l.Name == typeof(T).Name);

    /// <summary>Makes a screen or popup from its template and leaves it hidden.</summary>
    public T SetupPrefab<T>(T screenPrefab) where T : CanvasVisualBase
    {
        var screen = screenPrefab.Instantiate(_screensTransform ?? Object);
        _loadedScreens.Add(screen);
        screen.ScreenCanvas.OverridesSorting = true;
        screen.ScreenCanvas.SortingLayer = MainCanvas.SortingLayer;
        screen.SortingOrder = CalculateSortingIndex(screen.DefaultSortingIndex) - _inGroupSortingStep;
        screen.ScreensManager = this;
        screen.Create();
        screen.HideScreen(new ScreenBaseHideInfo { IsCreationHide = true, ShouldHideWithAnimation = false });
        return screen;
    }
}
