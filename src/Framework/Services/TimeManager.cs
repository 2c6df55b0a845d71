using Farmstead.Core;
using Farmstead.Life;

namespace Farmstead.Services;

/// <summary>
/// The speed of the game: the product of what everybody asks for under a key of their own. Whoever sets 0 stops the game until
/// the key is removed or gets another value.
/// </summary>
public sealed class TimeManager : Singleton<TimeManager>
{
    public const float DefaultTimeScale = 1;
    public const float ZeroTimeScale = 0;
    public const string DefaultKey = "default";

    private const float Accuracy = 0.001f;

    private readonly FloatValuesList _timeScale = new();
    private readonly Dictionary<string, Tween> _activeTweens = [];
    private bool _shouldChangeFixedDelta;

    public event Action? OnZeroTimeScaleSet;

    public event Action? OnDefaultTimeScaleSet;

    /// <summary>Raised with the game's new speed, while <see cref="CurrentValue"/> is still the old one.</summary>
    public event Action<float>? OnValueChanged;

    public float CurrentValue => Clock.Scale;

    // The default lengths of a step are constants: the clock's live values may be those of a game that was stopped when a
    // restart tore it down.
    public float DefaultMaxDeltaTime => FrameClock.DefaultMaximumDelta;

    public float DefaultFixedDeltaTime => FrameClock.DefaultFixedDelta;

    public override void Initialize()
    {
        _shouldChangeFixedDelta = GameContainer.Instance.ShouldChangeFixedDeltaTimeInTimeManager;
        _timeScale.SetValue(DefaultKey, DefaultTimeScale);
        _timeScale.OnValueRefreshed += Apply;
        Apply();
    }

    public void SetTimeScale(float value, string key)
    {
        StopTween(key);
        _timeScale.SetValue(key, value);
    }

    public void SetZeroImmediate(string key) => SetTimeScale(ZeroTimeScale, key);

    public void SetDefaultImmediate(string key) => SetTimeScale(DefaultTimeScale, key);

    public void RemoveTimeScale(string key)
    {
        StopTween(key);
        _timeScale.RemoveValue(key);
    }

    /// <summary>
    /// Changes over real time how much the owner of a key slows the game down or speeds it up. A key without a value starts
    /// from 0.
    /// </summary>
    public Tween SetTimeScaleTween(TimeChangeInfo changeInfo, string key, Action? onComplete = null)
    {
        StopTween(key);
        var tween = Tween.To(Get, Set, changeInfo.TimeScale, changeInfo.SwitchDuration)
            .WithEase(changeInfo.Ease, changeInfo.SwitchCurve)
            .InRealTime();
        if (onComplete is not null) tween.OnComplete(onComplete);
        _activeTweens[key] = tween;
        return tween;

        float Get() => _timeScale.GetValue(key);
        void Set(float value) => _timeScale.SetValue(key, value);
    }

    public Tween SetDefaultTween(float duration, string key, Action? onComplete = null) =>
        SetTimeScaleTween(new TimeChangeInfo { TimeScale = DefaultTimeScale, SwitchDuration = duration }, key, onComplete);

    public void StopTween(string key)
    {
        if (_activeTweens.Remove(key, out var tween)) tween.Kill();
    }

    public double GetTime(bool isUnscaled) => isUnscaled ? Clock.RealTime : Clock.Time;

    internal static bool IsAbout(float value, float other) => MathF.Abs(value - other) <= Accuracy;

    private void Apply()
    {
        var product = _timeScale.Multiplication;
        var isZero = IsAbout(product, ZeroTimeScale);
        Clock.MaximumDelta = isZero ? 0 : DefaultMaxDeltaTime * product;
        if (!isZero && _shouldChangeFixedDelta) Clock.FixedDelta = DefaultFixedDeltaTime * product;

        if (IsAbout(product, DefaultTimeScale)) Listeners.Tell(OnDefaultTimeScaleSet, this);
        else if (isZero) Listeners.Tell(OnZeroTimeScaleSet, this);
        Listeners.Tell(OnValueChanged, product, this);
        Clock.Scale = product;
    }
}
