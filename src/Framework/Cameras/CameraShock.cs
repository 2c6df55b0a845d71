namespace Farmstead.Cameras;

/// <summary>Shakes the view, less and less, until it rests.</summary>
internal sealed class CameraShock(CameraController camera)
{
    private CameraShakeInfo _info;
    private Action? _callback;
    private bool _isShaking;

    public void Begin(CameraShakeInfo info, Action? callback) => (_info, _callback, _isShaking) = (info, callback, true);

    public void End()
    {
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
        camera.Transform.LocalPosition += Chance.InSphere() * _info.Amount;
        var delta = _info.IsUnscale ? Clock.UnscaledDelta : Clock.Delta;
        _info.Duration -= delta;
        _info.Amount = Math.Max(0, _info.Amount - delta * _info.DecreaseFactor);
    }
}
