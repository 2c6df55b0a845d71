using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows the object of the player's current location, and hides those of all others.</summary>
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
