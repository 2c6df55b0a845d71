using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>
/// Of several objects, one for each location of the game, shows only the one of the location where the player is.
/// </summary>
public sealed class LocationObjects : Component, IScreenComponent
{
    /// <summary>
    /// One object for each location, in their order, of which that of the current location is seen. Several may share one;
    /// those that follow are the same at another hour.
    /// </summary>
    [Authored] private List<SceneObject> _objects = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        var location = LevelsManager.Instance.Provider.CurrentLocationInfo?.Index ?? 0;
        var shown = _objects[location % _objects.Count];
        foreach (var other in _objects) other.Active = other == shown;
    }
}
