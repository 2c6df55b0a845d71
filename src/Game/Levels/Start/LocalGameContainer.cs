using Farmstead.Cameras;
using Farmstead.Life;

namespace Farmstead.Levels;

/// <summary>Finds the camera and the places for new objects: those of the current level, where nobody set others.</summary>
public sealed class LocalGameContainer : GameContainer
{
    public override CameraController? CameraController => base.CameraController ?? CurrentLevel?.CameraController;

    public override SceneObject? DefaultSpawnObjectsRoot => base.DefaultSpawnObjectsRoot ?? CurrentLevel?.SpawnObjectsRoot;

    public override SceneObject? DefaultUiSpawnObjectsRoot =>
        base.DefaultUiSpawnObjectsRoot ?? CurrentLevel?.CanvasUiSpawnObjectsRoot?.Object;

    public override Transform? PlayableGameCenterPoint => CurrentLevel?.PlayableGameCenterPoint;

    private static CommonLevel? CurrentLevel => LevelsManager.IsCreated ? LevelsManager.Instance.Provider?.CurrentLevel : null;
}
