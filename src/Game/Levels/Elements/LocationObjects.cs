using Farmstead.Ui;

namespace Farmstead.Levels;

/// <summary>Shows where the player is: of its objects only the one for the current location.</summary>
public sealed class LocationObjects : Component, IScreenComponent
{
    /// <summary>One for each location, in their order; the last one also stands for all that follow.</summary>
    [Authored] private List<SceneObject> _objects = [];

    public ICanvasVisual VisualRoot { get; set; } = null!;

    public void Show()
    {
        var location = LevelsManager.Instance.Provider.CurrentLocationInfo?.Index ?? 0;
        for (var i = 0; i < _objects.Count; i++) _objects[i].Active = i == Math.Min(location, _objects.Count - 1);
    }
}
