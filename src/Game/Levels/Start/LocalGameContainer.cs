using Farmstead.Cameras;
using Farmstead.Life;

namespace Farmstead.Levels;

/// <summary>Where nobody set anything else, the camera and the places for new objects are those of the current level.</summary>
public sealed class LocalGameContainer : GameContainer
{
    public override CameraController? CameraController => base.CameraController ?? CurrentLevel?.CameraController;

    public override SceneObject? DefaultSpawnObjectsRoot => base.DefaultSpawnObjectsRoot ?? CurrentLevel?.SpawnObjectsRoot;

    public override SceneObject? DefaultUiSpawnObjectsRoot =>
        base.DefaultUiSpawnObjectsRoot ?? CurrentLevel?.CanvasUiSpawnObjectsRoot?.Object;

    public override Transform? PlayableGameCenterPoint => CurrentLevel?.PlayableGameCenterPoint;

    private static CommonLevel? CurrentLevel => LevelsManager.IsCreated ? LevelsManager.Instance.Provider?.CurrentLevel : null;
}
