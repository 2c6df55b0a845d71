using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Cameras;

/// <summary>
/// Places the camera by the view that was chosen: the camera follows something or stays, looks at something or keeps its angle,
/// and eases from one view to the next. It takes no input; whoever wants another place, angle or size asks for it here.
/// </summary>
public sealed class CameraController : Component
{
    /// <summary>Whether the camera takes its default view as soon as it exists; if not, somebody chooses a view later.</summary>
    [Authored] private bool _shouldSetupAwake = true;

    [Authored] private string _defaultCameraType = CameraTypes.DefaultCamera;

    /// <summary>What the camera follows at first.</summary>
    [Authored] private SceneObject? _defaultTarget;

    [Authored] private VectorAxis _defaultControlPositionAxis = VectorAxis.All;
    [Authored] private VectorAxis _defaultControlRotationAxis = VectorAxis.All;
    [Authored] private List<CameraInfo> _cameraInfos = [];

    /// <summary>The camera that is moved; left out, the one on this same object.</summary>
    [Authored] private Camera? _currentCamera;

    /// <summary>The least distance at which it looks ahead, so that it always knows where.</summary>
    [Authored(Signed = true)] private float _lookTargetCorrectionOffset = 0.001f;

    /// <summary>How the camera shakes when no special way is asked for.</summary>
    [Authored] private CameraShakeInfo _defaultShakeInfo = CameraShakeInfo.Default;

    private readonly CameraShock _shock;
    private readonly CameraZoom _zoom;
    private readonly CameraJourney _journey;
    private string _prevCameraType = CameraTypes.Empty;
    private SceneObject? _currentTarget;
    private Vector3 _additionalForwardOffsetVector;
    private float _additionalPositionOffset;
    private bool _useTargetForwardForPosition;

    public CameraController()
    {
        _shock = new CameraShock(this);
        _zoom = new CameraZoom(this);
        _journey = new CameraJourney(this);
    }

    public Camera? CurrentCamera => _currentCamera ??= Get<Camera>();

    /// <summary>The chosen view; none until one was chosen.</summary>
    public CameraInfo? CurrentCameraInfo { get; private set; }

    public IReadOnlyList<CameraInfo> CameraInfos => _cameraInfos;

    /// <summary>The share of the way to its place that it goes in a second.</summary>
    public float CurrentFollowSpeed { get; set; }

    /// <summary>The share of the turn to its angle that it makes in a second.</summary>
    public float CurrentLookSpeed { get; set; }

    /// <summary>The camera's place in the world or within the parent object, wherever the view moves.</summary>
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

    /// <summary>Half the height of the view, or its opening angle. Whoever wants another size writes it here.</summary>
    public ChangeableValue<float> CameraSize { get; } = new();

    /// <summary>The camera keeps its present distance from it.</summary>
    public SceneObject? CurrentTarget
    {
        get => _currentTarget;
        set
        {
            _currentTarget = value;
            TargetPositionOffset = (Transform.Position - CurrentTargetPosition) / Scale;
        }
    }

    /// <summary>What the camera looks at; without it, the angle of the view counts.</summary>
    public SceneObject? CurrentLookTarget { get; set; }

    /// <summary>Whether the camera turns like its target, rather than towards it.</summary>
    public bool UseLookForward { get; set; }

    /// <summary>Degrees by which the camera is turned further, after everything else that turns it.</summary>
    public Vector3 AdditionalRotationOffset { get; set; }

    /// <summary>The factor of the distance from the target.</summary>
    public float Scale { get; set; } = 1;

    public VectorAxis CurrentControlledPositionAxis { get; set; } = VectorAxis.All;

    /// <summary>The axes about which it turns to look at its target.</summary>
    public VectorAxis CurrentControlledRotationAxis { get; set; } = VectorAxis.All;

    public Vector3 AdditionalPositionOffsetVector { get; set; }

    /// <summary>How much further back the camera stays, against the direction in which it looks.</summary>
    public float AdditionalPositionOffset
    {
        get => _additionalPositionOffset;
        set
        {
            _additionalPositionOffset = value;
            _additionalForwardOffsetVector = -value * Forward(CurrentCamera?.Transform ?? Transform);
        }
    }

    /// <summary>Whether the camera stays behind its target, wherever that turns.</summary>
    public bool UseTargetForwardForPosition
    {
        get => _useTargetForwardForPosition;
        set
        {
            _useTargetForwardForPosition = value;
            var axis = CurrentCameraInfo?.SwitchAxis ?? VectorAxis.All;
            if (value) TargetPositionOffset = CalculatePositionOffset(TargetPositionOffset, axis);
        }
    }

    /// <summary>How far from the target the present view is.</summary>
    internal Vector3 TargetPositionOffset { get; set; }

    /// <summary>How the view wants the camera to be turned.</summary>
    internal Quaternion TargetRotationOffset { get; set; } = Quaternion.Identity;

    private bool IsGlobal => CurrentCameraInfo?.UseGlobal ?? true;

    private float FollowDeltaTime => CurrentCameraInfo!.IsUnscaleFollowTime ? Clock.UnscaledDelta : Clock.Delta;

    private float LookDeltaTime => CurrentCameraInfo!.IsUnscaleLookTime ? Clock.UnscaledDelta : Clock.Delta;

    private Vector3 CurrentTargetPosition => _currentTarget.Exists() ? _currentTarget.Transform.Position : Vector3.Zero;

    private Vector3 TargetPosition => CurrentTargetPosition + CalculatePositionOffset(TargetPositionOffset) * Scale;

    private Vector3 TargetAngles => Angles.FromRotation(TargetRotationOffset) + AdditionalRotationOffset;

    private Quaternion TargetRotation
    {
        get
        {
            if (!CurrentLookTarget.Exists()) return Angles.ToRotation(TargetAngles);
            var (look, own) = UseLookForward
                ? (CurrentLookTarget.Transform.WorldAngles, AdditionalRotationOffset)
                : (Angles.Towards(LookDirection(CurrentLookTarget)), TargetAngles);
            return Angles.ToRotation(VectorUtills.CorrectAxis(look, CurrentControlledRotationAxis) + own);
        }
    }

    /// <summary>Puts the camera where the view wants it, at once.</summary>
    public void Refresh()
    {
        if (CurrentCameraInfo is not { } info) return;
        TargetPositionOffset = info.PositionOffset;
        Position = TargetPosition;
        TargetRotationOffset = Angles.ToRotation(info.Angle);
        Rotation = TargetRotation;
    }

    /// <summary>From now on, the view gets the size that others ask for.</summary>
    public void Initialize() => _zoom.Initialize();

    public void Dispose()
    {
        _journey.Stop();
        _zoom.Dispose();
    }

    /// <summary>Lets the view grow or shrink. A change of size that was under way ends.</summary>
    public Tween? SwitchSize(SwitchSizeCameraInfo info) => _zoom.Change(info);

    public Tween? SwitchSize(TweenInfo info, Action? callback = null, bool isForce = false) =>
        SwitchSize(new SwitchSizeCameraInfo
        {
            Duration = info.Duration, Value = info.Value, Curve = info.Curve, Callback = callback, IsForce = isForce,
        });

    public void Shake() => Shake(_defaultShakeInfo);

    /// <summary>Calls back when the view rests. The next shock takes the place of this one, callback included.</summary>
    public void Shake(CameraShakeInfo info, Action? callback = null) => _shock.Begin(info, callback);

    public void BreakShake() => _shock.End();

    /// <summary>Takes the camera to the one of its views that has this name; a name without a view changes nothing.</summary>
    /// <param name="switchCallback">Called when the camera has arrived; never when another view is chosen on the way.</param>
    /// <param name="setupCallback">Called before the camera sets off: the time to say what it shall look at.</param>
    /// <param name="isForce">The camera is there when this returns.</param>
    public void SetNewCameraInfo(string type, Action? switchCallback = null, Action? setupCallback = null, bool isForce = false)
    {
        if (_cameraInfos.Find(info => info.Type == type) is { } found)
            SetNewCameraInfo(found, switchCallback, setupCallback, isForce);
    }

    public void SetNewCameraInfo(
        CameraInfo info, Action? switchCallback = null, Action? setupCallback = null, bool isForce = false)
    {
        if (CurrentCameraInfo is not null) _prevCameraType = CurrentCameraInfo.Type;
        CurrentCameraInfo = info;
        ResetDefault();
        if (isForce) ApplyAtOnce(info, switchCallback, setupCallback);
        else _journey.Begin(info, _prevCameraType, switchCallback, setupCallback);
    }

    /// <summary>
    /// Forgets what the camera was told to look at, and every shift and direction that was asked for besides its usual view.
    /// </summary>
    public void ResetDefault()
    {
        CurrentLookTarget = null;
        UseLookForward = false;
        _useTargetForwardForPosition = false;
        AdditionalPositionOffset = 0;
        AdditionalPositionOffsetVector = Vector3.Zero;
        CurrentControlledPositionAxis = _defaultControlPositionAxis;
    }

    internal Vector3 CalculatePositionOffset(Vector3 offset, VectorAxis axis) =>
        VectorUtills.CorrectAxis(CalculatePositionOffset(offset), axis);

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
        // The camera also shakes while the player moves the view by hand.
        _shock.Update();
    }

    protected override void OnFixedUpdate()
    {
        if (CurrentCameraInfo?.UpdateType == EngineUpdateType.Fixed) UpdateCamera(Clock.FixedDelta, Clock.FixedDelta);
    }

    private static Vector3 Forward(Transform transform) => Vector3.Transform(Vector3.UnitZ, transform.Rotation);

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
    }

    private void ApplyAtOnce(CameraInfo info, Action? switchCallback, Action? setupCallback)
    {
        _journey.Stop();
        setupCallback?.Invoke();
        (CurrentFollowSpeed, CurrentLookSpeed) = (info.FollowSpeed, info.LookSpeed);
        Refresh();
        switchCallback?.Invoke();
    }

    private Vector3 CalculatePositionOffset(Vector3 offset)
    {
        if (!_useTargetForwardForPosition || !_currentTarget.Exists())
            return offset + _additionalForwardOffsetVector + AdditionalPositionOffsetVector;
        var distance = offset.Length() + _additionalForwardOffsetVector.Length();
        return new Vector3(0, offset.Y, 0) - Forward(_currentTarget.Transform) * distance;
    }

    private Vector3 LookDirection(SceneObject target)
    {
        var direction = target.Transform.Position - Transform.Position;
        return VectorUtills.IsEquals(direction, Vector3.Zero) ? -Vector3.UnitZ * _lookTargetCorrectionOffset : direction;
    }
}
