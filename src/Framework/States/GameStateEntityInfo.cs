using Farmstead.Cameras;
using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.States;

/// <summary>Says which settings a state of the game has and which of them are used, such as those for the camera.</summary>
[Flags]
public enum GameStateEntityApplyInfo
{
    None = 0,

    /// <summary>The state has settings for the camera, which is left alone otherwise.</summary>
    HasCamera = 1,
    Camera = 2,
    CameraController = 4,
    CameraType = 8,
    CameraTargetPoint = 16,
    Fog = 1024,
    SkyboxMaterial = 2048,
    Ambient = 4096,
    SpawnRoot = 32768,
    SpawnUiRoot = 65536,
}

/// <summary>How the scene looks, and where new objects go, while the game is in one of its main states.</summary>
[Authored]
public sealed class GameStateEntityInfo
{
    public GameStateEntityApplyInfo ApplyInfo { get; set; }

    public Camera? Camera { get; set; }

    public CameraController? CameraController { get; set; }

    /// <summary>The view that the camera goes to.</summary>
    public string CameraType { get; set; } = "";

    /// <summary>The object that the camera follows.</summary>
    public SceneObject? CameraPoint { get; set; }

    public Fog Fog { get; set; }

    public Material? SkyboxMaterial { get; set; }

    public AmbientConfiguration Ambient { get; set; } = new();

    public SceneObject? SpawnRoot { get; set; }

    public SceneObject? UiSpawnRoot { get; set; }

    internal void Apply()
    {
        var container = GameContainer.Instance;
        if (Uses(GameStateEntityApplyInfo.HasCamera)) ApplyCamera(container);
        var look = EngineHost.Current.Drawing.Look;
        if (Uses(GameStateEntityApplyInfo.Fog)) RendererUtils.Apply(Fog);
        if (Uses(GameStateEntityApplyInfo.SkyboxMaterial)) look.Sky = SkyboxMaterial;
        if (Uses(GameStateEntityApplyInfo.Ambient)) Ambient.Apply();
        if (Uses(GameStateEntityApplyInfo.SpawnRoot)) container.DefaultSpawnObjectsRoot = SpawnRoot;
        if (Uses(GameStateEntityApplyInfo.SpawnUiRoot)) container.DefaultUiSpawnObjectsRoot = UiSpawnRoot;
    }

    /// <summary>
    /// Takes away the camera and the parents for new objects that this state has set. Fog, sky and light stay until somebody
    /// else sets them.
    /// </summary>
    internal void Revert()
    {
        var container = GameContainer.Instance;
        if (Uses(GameStateEntityApplyInfo.HasCamera | GameStateEntityApplyInfo.Camera)) container.MainCamera = null;
        if (Uses(GameStateEntityApplyInfo.HasCamera | GameStateEntityApplyInfo.CameraController))
        {
            container.CameraController = null;
            CameraController?.Dispose();
        }
        if (Uses(GameStateEntityApplyInfo.SpawnRoot)) container.DefaultSpawnObjectsRoot = null;
        if (Uses(GameStateEntityApplyInfo.SpawnUiRoot)) container.DefaultUiSpawnObjectsRoot = null;
    }

    private void ApplyCamera(GameContainer container)
    {
        if (Uses(GameStateEntityApplyInfo.Camera)) container.MainCamera = Camera;
        if (Uses(GameStateEntityApplyInfo.CameraController))
        {
            container.CameraController = CameraController;
            CameraController?.Initialize();
        }
        if (container.CameraController is not { } controller) return;
        if (Uses(GameStateEntityApplyInfo.CameraType)) controller.SetNewCameraInfo(CameraType);
        if (Uses(GameStateEntityApplyInfo.CameraTargetPoint)) controller.CurrentTarget = CameraPoint;
    }

    private bool Uses(GameStateEntityApplyInfo settings) => ApplyInfo.HasFlag(settings);
}
