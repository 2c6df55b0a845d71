namespace Farmstead.Cameras;

/// <summary>Lets whoever builds a level see a whole zone of it at once, as wide as the window.</summary>
public sealed class CameraResolutionFitter : Component
{
    /// <summary>The camera that shall show the whole zone.</summary>
    [Authored] private CameraController _cameraController = null!;

    /// <summary>The zone of the level that the camera shows from edge to edge.</summary>
    [Authored] private BoundsContainer _boundsContainer = null!;

    private float? _usualSize;

    /// <summary>Shows the zone in its whole width.</summary>
    public void Fit()
    {
        var size = _cameraController.CameraSize;
        _usualSize ??= size.Value;
        size.Value *= _boundsContainer.Bounds.Width / SeenWidth(_cameraController.CurrentCamera!);
    }

    /// <summary>Shows the zone, or, when it is shown already, as much of the level as before.</summary>
    public void Switch()
    {
        if (_usualSize is not { } usual) Fit();
        else
        {
            _cameraController.CameraSize.Value = usual;
            _usualSize = null;
        }
    }

    private static float SeenWidth(Camera camera) => camera.ScreenToWorld(Screen.Seen.Max).X - camera.ScreenToWorld(Screen.Seen.Min).X;
}
