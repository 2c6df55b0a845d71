using Farmstead.Life;

namespace Farmstead.Cameras;

/// <summary>Names the camera with which something is seen, such as that of the level.</summary>
public enum ProjectCameraType
{
    /// <summary>The camera that shows the level.</summary>
    Default = 0,

    /// <summary>The camera that shows the interface, where every point is a point of the screen.</summary>
    Gui = 1,
}

public static class CameraUtils
{
    /// <summary>
    /// The camera that a thing is seen with; none for the interface, where every point is a point of the screen.
    /// </summary>
    public static Camera? GetCamera(ProjectCameraType type) =>
        type == ProjectCameraType.Gui ? null : GameContainer.Instance.MainCamera;
}
