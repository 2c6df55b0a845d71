using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Makes each screen and popup when it is first asked for. Once made, they stay, and are found by the name of their template.
/// </summary>
internal sealed class ScreensLibrary(ScreensManager manager, IReadOnlyList<ResourceAssetLink> assets, SceneObject parent)
{
    private readonly List<CanvasVisualBase> _made = [];

    public bool Has(string name) => assets.Any(link => link.Name == name);

    /// <summary>Finds a screen that was made. Some ask in every frame: a loop has nothing to allocate.</summary>
    public CanvasVisualBase? FindMade(string name)
    {
        foreach (var screen in _made)
            if (screen.Name == name) return screen;
        return null;
    }

    public CanvasVisualBase? Get(string name)
    {
        if (FindMade(name) is { } existing) return existing;
        if (assets.FirstOrDefault(link => link.Name == name)?.GetLoadedAssetAs<CanvasVisualBase>() is { } template)
            return Make(template);
        Log.Error($"Can't find screen {name}");
        return null;
    }

    /// <summary>Makes a screen or popup from its template and leaves it hidden.</summary>
    public T Make<T>(T template) where T : CanvasVisualBase
    {
        var screen = template.Instantiate(parent);
        _made.Add(screen);
        screen.ScreenCanvas.OverridesSorting = true;
        screen.ScreenCanvas.SortingLayer = manager.MainCanvas.SortingLayer;
        screen.SortingOrder = manager.CalculateSortingIndex(screen.DefaultSortingIndex) - manager.InGroupSortingStep;
        screen.ScreensManager = manager;
        screen.Create();
        screen.HideScreen(new ScreenBaseHideInfo { IsCreationHide = true, ShouldHideWithAnimation = false });
        return screen;
    }
}
