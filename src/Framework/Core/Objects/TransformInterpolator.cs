namespace Farmstead.Core;

/// <summary>Lets objects glide for a while to wherever others put them.</summary>
public sealed class TransformInterpolator : Component
{
    /// <summary>Seconds for which objects glide to their new places when nobody names a time.</summary>
    [Authored] private float _defaultInterpolateTime = 1;

    /// <summary>How much of the way to their new place the objects go in a frame, 0 to 1.</summary>
    [Authored] private float _interpolatePositionFactor = 1;

    /// <summary>How much of the turn to their new direction the objects make in a frame, 0 to 1.</summary>
    [Authored] private float _interpolateRotationFactor = 1;

    /// <summary>The objects that glide to each new place where other code puts them, rather than jump.</summary>
    [Authored] private List<Transform> _targetTransforms = [];

    private readonly List<(Vector3 Position, Quaternion Rotation)> _poses = [];
    private float _time;

    public void Interpolate() => Interpolate(_defaultInterpolateTime);

    public void Interpolate(float minTime)
    {
        _time = minTime;
        _poses.Clear();
        foreach (var target in _targetTransforms) _poses.Add((target.LocalPosition, target.LocalRotation));
        Enabled = true;
    }

    public void Disable() => Enabled = false;

    protected override void OnCreated() => Enabled = false;

    protected override void OnLateUpdate()
    {
        _time -= Clock.Delta;
        for (var i = 0; i < _poses.Count; i++)
        {
            var target = _targetTransforms[i];
            var position = Vector3.Lerp(_poses[i].Position, target.LocalPosition, Math.Clamp(_interpolatePositionFactor, 0, 1));
            var rotation = Quaternion.Slerp(
                _poses[i].Rotation, target.LocalRotation, Math.Clamp(_interpolateRotationFactor, 0, 1));
            (target.LocalPosition, target.LocalRotation) = (position, rotation);
            _poses[i] = (position, rotation);
        }
        if (_time < 0) Disable();
    }
}
