using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>
/// Base of components that rest while the game stands still. One that is switched off meanwhile goes on with the first change of
/// speed after it was switched on again.
/// </summary>
public abstract class TimeScaleHandler : Component
{
    private bool _wasZero;

    protected override void OnEnabled() => TimeManager.Instance.OnValueChanged += OnTimeScaleChanged;

    protected override void OnDisabled()
    {
        if (TimeManager.IsCreated) TimeManager.Instance.OnValueChanged -= OnTimeScaleChanged;
    }

    /// <summary>Called with false when the game stops, and with true when it goes on.</summary>
    protected virtual void SwitchActivity(bool isActive) { }

    private void OnTimeScaleChanged(float scale)
    {
        var isZero = TimeManager.IsAbout(scale, TimeManager.ZeroTimeScale);
        if (isZero == _wasZero) return;
        _wasZero = isZero;
        SwitchActivity(!isZero);
    }
}
