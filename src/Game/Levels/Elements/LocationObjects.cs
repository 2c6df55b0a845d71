using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows where the player is: of its objects only the one for the current location.</summary>
public sealed class LocationObjects : Component, IScreenComponent
{
    /// <summary>One for each location, in their order, the same one for several if it suits them; those that follow are the same at another hour.</summary>
    [Authored] private List<SceneObject> _objects = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        var location = LevelsManager.Instance.Provider.CurrentLocationInfo?.Index ?? 0;
        var shown = _objects[location % _objects.Count];
        foreach (var other in _objects) other.Active = other == shown;
    }
}
