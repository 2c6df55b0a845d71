namespace Farmstead.Levels;

/// <summary>Lets an object bob, rock and breathe about the place where it is put, like a boat at anchor.</summary>
public sealed class SineTransform : Component
{
    /// <summary>How fast the object swings, in radians a second.</summary>
    [Authored(Signed = true)] private float _moveSpeed = 1;

    /// <summary>How far the bobbing object moves to either side.</summary>
    [Authored] private Vector3 _moveRange = new(0.1f);

    [Authored] private Vector3 _rotateSpeed = Vector3.One;

    /// <summary>How far the object rocks to either side about each axis, in degrees; pictures turn about the third.</summary>
    [Authored] private Vector3 _rotateRange = new(5);

    [Authored] private Vector3 _scaleSpeed = Vector3.One;

    /// <summary>How much an object of the scenery grows and shrinks while it seems to breathe.</summary>
    [Authored] private Vector3 _scaleRange = new(0.1f);

    private Vector3 _initialPosition;
    private Quaternion _initialRotation;
    private Vector3 _initialScale;
    private float _timeOffset;

    protected override void OnCreated()
    {
        (_initialPosition, _initialRotation, _initialScale) =
            (Transform.LocalPosition, Transform.LocalRotation, Transform.LocalScale);
        // Swaying things beside each other are out of step by where they stand. Scenery must not draw from the chance that
        // decides about guests.
        _timeOffset = 17 * Transform.Position.X + 29 * Transform.Position.Y;
    }

    protected override void OnUpdate()
    {
        var time = (float)Clock.Time + _timeOffset;
        Transform.LocalPosition = _initialPosition
            + Wave(_moveRange, new Vector3(_moveSpeed), time, new Vector3(1.23f, 2.45f, 3.67f));
        var turn = Wave(_rotateRange, _rotateSpeed, time, new Vector3(4.89f, 6.11f, 7.33f)) * (MathF.PI / 180);
        Transform.LocalRotation = _initialRotation * Quaternion.CreateFromYawPitchRoll(turn.Y, turn.X, turn.Z);
        Transform.LocalScale = _initialScale + Wave(_scaleRange, _scaleSpeed, time, new Vector3(8.55f, 9.77f, 10.99f));
    }

    /// <summary>
    /// Finds how far a swaying object of the scenery has moved. Each axis has a start of its own, so that they never move in
    /// step.
    /// </summary>
    private static Vector3 Wave(Vector3 range, Vector3 speed, float time, Vector3 start) => range * new Vector3(
        MathF.Sin(time * speed.X + start.X), MathF.Sin(time * speed.Y + start.Y), MathF.Sin(time * speed.Z + start.Z));
}
