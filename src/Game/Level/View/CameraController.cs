using Farmstead.Core;

namespace Farmstead.Levels;

/// <summary>Places the camera by the view that was chosen, and holds its size.</summary>
public sealed partial class CameraController : Component
{
    [Authored] private string _defaultCameraType = CameraTypes.DefaultCamera;
    [Authored] private List<CameraInfo> _cameraInfos = [];

    /// <summary>Left out, the one on the own object.</summary>
    [Authored] private Camera? _currentCamera;

    public Camera? CurrentCamera => _currentCamera ??= Get<Camera>();

    public CameraInfo? CurrentCameraInfo { get; private set; }

    public IReadOnlyList<CameraInfo> CameraInfos => _cameraInfos;

    /// <summary>Half the height of the view, or its opening angle. Whoever wants another size writes it here.</summary>
    public ChangeableValue<float> CameraSize { get; } = new();

    public Vector3 Position
    {
        get => CurrentCameraInfo is { UseGlobal: false } ? Transform.LocalPosition : Transform.Position;
        set
        {
            if (CurrentCameraInfo is { UseGlobal: false }) Transform.LocalPosition = value;
            else Transform.Position = value;
        }
    }

    public void Initialize()
    {
        if (CurrentCamera is not { } camera) return;
        CameraSize.Value = camera.IsOrthographic ? camera.Size : camera.FieldOfView;
        CameraSize.OnValueChangedEvent += ApplySize;
    }

    public void Dispose() => CameraSize.OnValueChangedEvent -= ApplySize;

    protected override void OnCreated()
    {
        CurrentCameraInfo = _cameraInfos.Find(info => info.Type == _defaultCameraType);
        if (CurrentCameraInfo is { } info) Position = info.PositionOffset;
    }

    private void ApplySize(float size)
    {
        if (CurrentCamera is not { } camera) return;
        if (camera.IsOrthographic) camera.Size = size;
        else camera.FieldOfView = size;
    }
}
