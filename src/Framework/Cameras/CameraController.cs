using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Cameras;

/// <summary>
/// Places the camera by the view that was chosen: it follows something or stays, looks at something or keeps its angle, and
/// eases from one view to the next. It takes no input; whoever wants another place, angle or size asks for it here.
/// </summary>
public sealed partial class CameraController : Component, IFollower
{
    /// <summary>Takes the default view as soon as it exists; else somebody chooses one later.</summary>
    [Authored] private bool _shouldSetupAwake = true;

    [Authored] private string _defaultCameraType = CameraTypes.DefaultCamera;

    /// <summary>What it follows at first.</summary>
    [Authored] private SceneObject? _defaultTarget;

    [Authored] private VectorAxis _defaultControlPositionAxis = VectorAxis.All;
    [Authored] private VectorAxis _defaultControlRotationAxis = VectorAxis.All;
    [Authored] private List<CameraInfo> _cameraInfos = [];

    /// <summary>Left out, the one on the own object.</summary>
    [Authored] private Camera? _currentCamera;

    /// <summary>Looks at least this far ahead, so that it always knows where.</summary>
    [Authored] private float _lookTargetCorrectionOffset = 0.001f;

    /// <summary>The shock of those who ask for no special one.</summary>
    [Authored] private CameraShakeInfo _defaultShakeInfo = CameraShakeInfo.Default;

    public Camera? CurrentCamera => _currentCamera ??= Get<Camera>();

    /// <summary>The view that holds now; none until one was chosen.</summary>
    public CameraInfo? CurrentCameraInfo { get; private set; }

    public IReadOnlyList<CameraInfo> CameraInfos => _cameraInfos;

    /// <summary>The share of the way to its place that it goes in a second.</summary>
    public float CurrentFollowSpeed { get; set; }

    /// <summary>The share of the turn to its angle that it makes in a second.</summary>
    public float CurrentLookSpeed { get; set; }

    /// <summary>In the space that the view moves in.</summary>
    public Vector3 Position
    {
        get => IsGlobal ? Transform.Position : Transform.LocalPosition;
        set
        {
            if (IsGlobal) Transform.Position = value;
            else Transform.LocalPosition = value;
        }
    }

    public Quaternion Rotation
    {
        get => IsGlobal ? Transform.Rotation : Transform.LocalRotation;
        set
        {
            if (IsGlobal) Transform.Rotation = value;
            else Transform.LocalRotation = value;
        }
    }

    private bool IsGlobal => CurrentCameraInfo?.UseGlobal ?? true;

    private float FollowDeltaTime => CurrentCameraInfo!.IsUnscaleFollowTime ? Clock.UnscaledDelta : Clock.Delta;

    private float LookDeltaTime => CurrentCameraInfo!.IsUnscaleLookTime ? Clock.UnscaledDelta : Clock.Delta;

    /// <summary>Is where the view wants it, at once.</summary>
    public void Refresh()
    {
        if (CurrentCameraInfo is not { } info) return;
        _targetPositionOffset = info.PositionOffset;
        Position = TargetPosition;
        _targetRotationOffset = Angles.ToRotation(info.Angle);
        Rotation = TargetRotation;
    }

    protected override void OnCreated()
    {
        ResetDefault();
        if (!_shouldSetupAwake) return;
        _currentTarget = _defaultTarget;
        CurrentControlledRotationAxis = _defaultControlRotationAxis;
        SetNewCameraInfo(_defaultCameraType);
        Refresh();
    }

    protected override void OnUpdate()
    {
        if (CurrentCameraInfo?.UpdateType == EngineUpdateType.Default) UpdateCamera(FollowDeltaTime, LookDeltaTime);
    }

    protected override void OnLateUpdate()
    {
        if (CurrentCameraInfo?.UpdateType == EngineUpdateType.Late) UpdateCamera(FollowDeltaTime, LookDeltaTime);
    }

    protected override void OnFixedUpdate()
    {
        if (CurrentCameraInfo?.UpdateType == EngineUpdateType.Fixed) UpdateCamera(Clock.FixedDelta, Clock.FixedDelta);
    }

    private void UpdateCamera(float followDelta, float lookDelta)
    {
        var info = CurrentCameraInfo!;
        if (info.ShouldClampDeltaTime)
        {
            followDelta = info.ClampFollowDeltaTime.Clamp(followDelta);
            lookDelta = info.ClampLookDeltaTime.Clamp(lookDelta);
        }
        Position = Vector3.Lerp(Position, TargetPosition, Math.Clamp(followDelta * CurrentFollowSpeed, 0, 1));
        Rotation = Quaternion.Slerp(Rotation, TargetRotation, Math.Clamp(lookDelta * CurrentLookSpeed, 0, 1));
        UpdateShake();
    }
}
