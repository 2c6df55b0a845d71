using Farmstead.Cameras;
using Farmstead.Life;

namespace Farmstead.Levels;

/// <summary>Gives the camera and the parents of new objects: those of the current level, unless others were set.</summary>
public sealed class LocalGameContainer : GameContainer
{
    public override CameraController? CameraController => base.CameraController ?? CurrentLevel?.CameraController;

    public override SceneObject? DefaultSpawnObjectsRoot => base.DefaultSpawnObjectsRoot ?? CurrentLevel?.SpawnObjectsRoot;

    public override SceneObject? DefaultUiSpawnObjectsRoot =>
        base.DefaultUiSpawnObjectsRoot ?? CurrentLevel?.CanvasUiSpawnObjectsRoot?.Object;

    public override Transform? PlayableGameCenterPoint => CurrentLevel?.PlayableGameCenterPoint;

    private static CommonLevel? CurrentLevel => LevelsManager.IsCreated ? LevelsManager.Instance.Provider?.CurrentLevel : null;
}
