using Farmstead.Life;

namespace Farmstead.Cameras;

/// <summary>Whose eyes a thing is seen with.</summary>
public enum ProjectCameraType
{
    /// <summary>The camera that shows the level.</summary>
    Default = 0,

    /// <summary>Those of the interface, which lies right on the screen.</summary>
    Gui = 1,
}

public static class CameraUtils
{
    /// <summary>None for the interface: a point of it is a point of the screen.</summary>
    public static Camera? GetCamera(ProjectCameraType type) =>
        type == ProjectCameraType.Gui ? null : GameContainer.Instance.MainCamera;
}
