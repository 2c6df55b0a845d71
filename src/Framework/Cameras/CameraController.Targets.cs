using Farmstead.Core;

namespace Farmstead.Cameras;

// What the camera follows and looks at, and how far from it it stays.
public sealed partial class CameraController
{
    private SceneObject? _currentTarget;
    private Vector3 _targetPositionOffset;
    private Quaternion _targetRotationOffset = Quaternion.Identity;
    private Vector3 _additionalForwardOffsetVector;
    private float _additionalPositionOffset;
    private bool _useTargetForwardForPosition;

    /// <summary>What it follows. It keeps its present distance.</summary>
    public SceneObject? CurrentTarget
    {
        get => _currentTarget;
        set
        {
            _currentTarget = value;
            _targetPositionOffset = (Transform.Position - CurrentTargetPosition) / Scale;
        }
    }

    /// <summary>What it looks at; without it, the view's angle counts.</summary>
    public SceneObject? CurrentLookTarget { get; set; }

    /// <summary>Turns like what it looks at, rather than towards it.</summary>
    public bool UseLookForward { get; set; }

    /// <summary>Degrees on top of everything.</summary>
    public Vector3 AdditionalRotationOffset { get; set; }

    /// <summary>Multiplies the distance from what it follows.</summary>
    public float Scale { get; set; } = 1;

    public VectorAxis CurrentControlledPositionAxis { get; set; } = VectorAxis.All;

    /// <summary>The axes about which what it looks at turns it.</summary>
    public VectorAxis CurrentControlledRotationAxis { get; set; } = VectorAxis.All;

    public Vector3 AdditionalPositionOffsetVector { get; set; }

    /// <summary>How much further back along its view it stays.</summary>
    public float AdditionalPositionOffset
    {
        get => _additionalPositionOffset;
        set
        {
            _additionalPositionOffset = value;
            _additionalForwardOffsetVector = -value * Forward(CurrentCamera?.Transform ?? Transform);
        }
    }

    /// <summary>Stays behind what it follows, wherever that turns.</summary>
    public bool UseTargetForwardForPosition
    {
        get => _useTargetForwardForPosition;
        set
        {
            _useTargetForwardForPosition = value;
            var axis = CurrentCameraInfo?.SwitchAxis ?? VectorAxis.All;
            if (value) _targetPositionOffset = CalculatePositionOffset(_targetPositionOffset, axis);
        }
    }

    private Vector3 CurrentTargetPosition => _currentTarget.Exists() ? _currentTarget.Transform.Position : Vector3.Zero;

    private Vector3 TargetPosition => CurrentTargetPosition + CalculatePositionOffset(_targetPositionOffset) * Scale;

    private Vector3 TargetAngles => Angles.FromRotation(_targetRotationOffset) + AdditionalRotationOffset;

    private Quaternion TargetRotation
    {
        get
        {
            if (!CurrentLookTarget.Exists()) return Angles.ToRotation(TargetAngles);
            var (look, own) = UseLookForward
                ? (CurrentLookTarget.Transform.WorldAngles, AdditionalRotationOffset)
                : (LookAngles(CurrentLookTarget), TargetAngles);
            return Angles.ToRotation(VectorUtills.CorrectAxis(look, CurrentControlledRotationAxis) + own);
        }
    }

    /// <summary>Forgets everything that was asked for beyond the view itself.</summary>
    public void ResetDefault()
    {
        CurrentLookTarget = null;
        UseLookForward = false;
        _useTargetForwardForPosition = false;
        AdditionalPositionOffset = 0;
        AdditionalPositionOffsetVector = Vector3.Zero;
        CurrentControlledPositionAxis = _defaultControlPositionAxis;
    }

    private static Vector3 Forward(Transform transform) => Vector3.Transform(Vector3.UnitZ, transform.Rotation);

    private Vector3 CalculatePositionOffset(Vector3 offset)
    {
        if (!_useTargetForwardForPosition || !_currentTarget.Exists())
            return offset + _additionalForwardOffsetVector + AdditionalPositionOffsetVector;
        var distance = offset.Length() + _additionalForwardOffsetVector.Length();
        return new Vector3(0, offset.Y, 0) - Forward(_currentTarget.Transform) * distance;
    }

    private Vector3 CalculatePositionOffset(Vector3 offset, VectorAxis axis) =>
        VectorUtills.CorrectAxis(CalculatePositionOffset(offset), axis);

    private Vector3 LookAngles(SceneObject target)
    {
        var direction = target.Transform.Position - Transform.Position;
        if (VectorUtills.IsEquals(direction, Vector3.Zero)) direction -= Vector3.UnitZ * _lookTargetCorrectionOffset;
        var flat = new Vector2(direction.X, direction.Z).Length();
        return new Vector3(MathF.Atan2(-direction.Y, flat), MathF.Atan2(direction.X, direction.Z), 0) * (180 / MathF.PI);
    }
}
