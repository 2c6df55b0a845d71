using Farmstead.Cameras;
using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Life;

/// <summary>What belongs to the whole game, not to one scene: shared texts, the camera, places for new objects.</summary>
public class GameContainer : SingletonComponentResource<GameContainer>
{
    [Authored] public TextsSettings? TextsSettings { get; private set; }
    [Authored] private MultiPlatformDeviceSpecificSettingsStorage? _deviceSpecificSettings;
    /// <summary>
    /// Whether the engine's fixed steps grow and shrink with the game's speed, so that each frame always has as many.
    /// </summary>
    [Authored] public bool ShouldChangeFixedDeltaTimeInTimeManager { get; private set; } = true;
    [Authored] private Camera? _mainCamera;
    [Authored] private CameraController? _cameraController;
    [Authored] private SceneObject? _defaultSpawnObjectsRoot;
    [Authored] private SceneObject? _defaultUiSpawnObjectsRoot;

    public DeviceSpecificSettingsStorage? DeviceSpecificSettings => _deviceSpecificSettings?.Value;

    /// <summary>Whether this machine is weak, and should be spared what costs much.</summary>
    public bool IsWeakDevice => DeviceSpecificSettings?.CurrentDeviceSpecific is { ShouldConsiderWeak: true };

    /// <summary>The camera that shows the level: unless somebody set another one, the camera that is on.</summary>
    public virtual Camera? MainCamera
    {
        get => _mainCamera.Exists() ? _mainCamera : _cameraController.Exists() ? _cameraController.CurrentCamera : Camera.Level;
        set => _mainCamera = value;
    }

    /// <summary>The controller that moves the camera.</summary>
    public virtual CameraController? CameraController
    {
        get => _cameraController.Exists() ? _cameraController : null;
        set => _cameraController = value;
    }

    /// <summary>The parent of new objects when nobody names one.</summary>
    public virtual SceneObject? DefaultSpawnObjectsRoot
    {
        get => _defaultSpawnObjectsRoot.Exists() ? _defaultSpawnObjectsRoot : null;
        set => _defaultSpawnObjectsRoot = value;
    }

    /// <summary>The parent of new labels over the scene when nobody names one.</summary>
    public virtual SceneObject? DefaultUiSpawnObjectsRoot
    {
        get => _defaultUiSpawnObjectsRoot.Exists() ? _defaultUiSpawnObjectsRoot : null;
        set => _defaultUiSpawnObjectsRoot = value;
    }

    /// <summary>
    /// The middle of what the player sees, from where sounds in the scene are heard; none while there is nothing.
    /// </summary>
    public virtual Transform? PlayableGameCenterPoint => null;
}
