using Farmstead.Core;
using Farmstead.Levels;

namespace Farmstead.App;

/// <summary>What belongs to the whole game, not to one level: shared texts, the camera, places for new objects.</summary>
public class GameContainer : SingletonComponentResource<GameContainer>
{
    [Authored] private TextsSettings? _textsSettings;
    [Authored] private MultiPlatformDeviceSpecificSettingsStorage? _deviceSpecificSettings;
    [Authored] private bool _shouldChangeFixedDeltaTimeInTimeManager = true;
    [Authored] private Camera? _mainCamera;
    [Authored] private CameraController? _cameraController;
    [Authored] private SceneObject? _defaultSpawnObjectsRoot;
    [Authored] private SceneObject? _defaultUiSpawnObjectsRoot;

    public TextsSettings? TextsSettings => _textsSettings;

    public DeviceSpecificSettingsStorage? DeviceSpecificSettings => _deviceSpecificSettings?.Value;

    /// <summary>The machine should be spared what costs much.</summary>
    public bool IsWeakDevice => DeviceSpecificSettings?.CurrentDeviceSpecific is { ShouldConsiderWeak: true };

    /// <summary>Whether fixed steps grow and shrink with the game's speed, so that a frame always has as many.</summary>
    public bool ShouldChangeFixedDeltaTimeInTimeManager => _shouldChangeFixedDeltaTimeInTimeManager;

    /// <summary>Shows the level. Unless somebody set another one, the camera that is on.</summary>
    public virtual Camera? MainCamera
    {
        get => _mainCamera.Exists() ? _mainCamera : _cameraController.Exists() ? _cameraController.CurrentCamera : Camera.Level;
        set => _mainCamera = value;
    }

    /// <summary>Moves the camera. Unless somebody set another one, the level's own.</summary>
    public virtual CameraController? CameraController
    {
        get => _cameraController.Exists() ? _cameraController : CurrentLevel?.CameraController;
        set => _cameraController = value;
    }

    /// <summary>Where things of the level are made when nobody says where: a place of the level itself.</summary>
    public virtual SceneObject? DefaultSpawnObjectsRoot
    {
        get => _defaultSpawnObjectsRoot.Exists() ? _defaultSpawnObjectsRoot : CurrentLevel?.SpawnObjectsRoot;
        set => _defaultSpawnObjectsRoot = value;
    }

    /// <summary>Where labels over the level are made when nobody says where: a place of the level itself.</summary>
    public virtual SceneObject? DefaultUiSpawnObjectsRoot
    {
        get => _defaultUiSpawnObjectsRoot.Exists() ? _defaultUiSpawnObjectsRoot : CurrentLevel?.CanvasUiSpawnObjectsRoot?.Object;
        set => _defaultUiSpawnObjectsRoot = value;
    }

    /// <summary>The middle of what the player sees of the level, from where its sounds are heard; none between levels.</summary>
    public virtual Transform? PlayableGameCenterPoint => CurrentLevel?.PlayableGameCenterPoint;

    private static CommonLevel? CurrentLevel => LevelsManager.IsCreated ? LevelsManager.Instance.Provider?.CurrentLevel : null;
}
