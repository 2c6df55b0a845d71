namespace Farmstead.Levels;

/// <summary>
/// Lets a drawing sway like a plant in the wind, and more in a gust now and then. The drawing's foot stays where it is.
/// </summary>
public sealed class SimpleWind : Component
{
    /// <summary>How far the wind bends a thing to either side, in degrees.</summary>
    [Authored] private float _maxSwayAngle = 5;

    /// <summary>How fast the plant sways, in radians a second.</summary>
    [Authored] private float _swaySpeed = 1;

    /// <summary>How fast the plant sways in the strongest gust.</summary>
    [Authored] private float _maxGustSpeed = 3;

    /// <summary>Seconds from one gust of wind to the next, more or less.</summary>
    [Authored] private float _gustFrequency = 10;

    /// <summary>Seconds that a gust of wind lasts, more or less.</summary>
    [Authored] private float _gustDuration = 2;

    /// <summary>How quickly a gust of wind comes up and goes down.</summary>
    [Authored] private float _gustTransitionSpeed = 1;

    private Quaternion _restingRotation;
    private float _phase;
    private float _currentSwaySpeed;
    private float _targetSwaySpeed;
    private float _gustTimer;
    private bool _isGusting;

    protected override void OnCreated()
    {
        _restingRotation = Transform.LocalRotation;
        _phase = Chance.Range(0f, 10);
        _currentSwaySpeed = _targetSwaySpeed = _swaySpeed;
        _gustTimer = Chance.Range(0, _gustFrequency);
    }

    protected override void OnUpdate()
    {
        _gustTimer -= Clock.Delta;
        if (_gustTimer <= 0) ChangeWind();
        _currentSwaySpeed = float.Lerp(_currentSwaySpeed, _targetSwaySpeed, Math.Clamp(Clock.Delta * _gustTransitionSpeed, 0, 1));
        _phase += Clock.Delta * _currentSwaySpeed;
        var angle = float.DegreesToRadians(_maxSwayAngle) * MathF.Sin(_phase);
        Transform.LocalRotation = _restingRotation * Quaternion.CreateFromAxisAngle(Vector3.UnitZ, angle);
    }

    private void ChangeWind()
    {
        _isGusting = !_isGusting;
        _targetSwaySpeed = _isGusting ? Chance.Range(_swaySpeed, _maxGustSpeed) : _swaySpeed;
        _gustTimer = Chance.Range(0.5f, 1.5f) * (_isGusting ? _gustDuration : _gustFrequency);
    }
}
