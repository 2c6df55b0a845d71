namespace Farmstead.Cameras;

/// <summary>Shakes the camera's view, less and less, until it rests.</summary>
internal sealed class CameraShock(CameraController camera)
{
    private CameraShakeInfo _info;
    private Action? _callback;
    private bool _isShaking;

    /// <summary>How far the shaking has moved the camera's view from where it would be.</summary>
    private Vector3 _shift;

    public void Begin(CameraShakeInfo info, Action? callback) => (_info, _callback, _isShaking) = (info, callback, true);

    public void End()
    {
        Shift(Vector3.Zero);
        _isShaking = false;
        _info.Duration = -1;
        var callback = _callback;
        _callback = null;
        callback?.Invoke();
    }

    public void Update()
    {
        if (_info.Duration <= 0)
        {
            if (_isShaking) End();
            return;
        }
        Shift(Chance.InSphere() * _info.Amount);
        var delta = _info.IsUnscale ? Clock.UnscaledDelta : Clock.Delta;
        _info.Duration -= delta;
        _info.Amount = Math.Max(0, _info.Amount - delta * _info.DecreaseFactor);
    }

    private void Shift(Vector3 shift)
    {
        if (shift == _shift) return;
        camera.Transform.LocalPosition += shift - _shift;
        _shift = shift;
    }
}
