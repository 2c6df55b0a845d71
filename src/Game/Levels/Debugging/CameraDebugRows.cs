using Farmstead.Cameras;
using Farmstead.DebugMenu;

namespace Farmstead.Levels;

/// <summary>Debug buttons that try out the views of the level's camera, and shake it.</summary>
public sealed class CameraDebugRows : DebugRows
{
    private static CameraController? Camera => Level.Current?.CameraController;

    public override IEnumerable<ElementBase> Create() =>
    [
        new ButtonElement("Next camera view", ShowNext),
        new ButtonElement("Show the whole level", static () => Camera?.Object.Get<CameraResolutionFitter>()?.Switch()),
        new ButtonElement("Shake the camera", static () => Camera?.Shake()),
    ];

    /// <summary>Shows the next view of the level's camera; after the last one comes the first one again.</summary>
    private static void ShowNext()
    {
        if (Camera is not { CameraInfos.Count: > 0 } camera) return;
        var views = camera.CameraInfos.ToList();
        camera.SetNewCameraInfo(views[(views.IndexOf(camera.CurrentCameraInfo!) + 1) % views.Count]);
    }
}
