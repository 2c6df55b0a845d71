/*
 * Adds a random offset, scaled by a dwindling amount, to the camera's local position on each
 * update until the duration runs out or BreakShake ends it.
 */
namespace Farmstead.Cameras;

public sealed partial class CameraController
{
    private CameraShakeInfo _shake;
    private Action? _shakeCallback;
    private bool _isShaking;

    public void Shake() => Shake(_defaultShakeInfo);

    /// <summary>Shakes the view and calls back when it rests. The next shock takes its place, callback included.</summary>
    public void Shake(CameraShakeInfo info, Action? callback = null)
    {
        _shake = info;
        _shakeCallback = callback;
        _isShaking = true;
    }

    public void BreakShake()
    {
        _isShaking = false;
        _shake.Duration = -1;
        var callback = _shakeCallback;
        // Cleared before the call: a callback that starts another shake would otherwise lose the
        // new callback.
        _shakeCallback = null;
        callback?.Invoke();
    }

    private void UpdateShake()
    {
        if (_shake.Duration <= 0)
        {
            if (_isShaking) BreakShake();
            return;
        }
        Transform.LocalPosition += Chance.InSphere() * _shake.Amount;
        var delta = _shake.IsUnscale ? Clock.UnscaledDelta : Clock.Delta;
        _shake.Duration -= delta;
        // An amount of 0.6 with a factor of 2 is gone after 0.3 seconds, yet the callback waits
        // for the duration.
        _shake.Amount = Math.Max(0, _shake.Amount - delta * _shake.DecreaseFactor);
    }
}
