using Farmstead.Core;

namespace Farmstead.Audio;

/// <summary>
/// Joins everything that features want of one number of the mixer. Each wish counts as a share of the number's usual value, and
/// the shares multiply: so each wish can come and go without regard for the others.
/// </summary>
public sealed class AudioEffect
{
    public const string DefaultValueKey = "Default";

    private readonly Mixer _mixer;
    private readonly FloatValuesList _values = new();
    private readonly Dictionary<string, Tween> _tweens = [];

    public AudioEffect(AudioParameter parameter, Mixer mixer, float defaultValue)
    {
        _mixer = parameter.Mixer ?? mixer;
        ParameterName = parameter.ParameterName;
        DefaultValue = defaultValue;
        Range = new MinMaxFloat(parameter.Range.Min, defaultValue);
        _values.SetValue(DefaultValueKey, Range.RatioByValue(defaultValue));
        _values.OnValueRefreshed += () => _mixer.Set(ParameterName, Range.ValueByRatio(_values.Multiplication));
    }

    public string ParameterName { get; }

    /// <summary>The number's usual value, while no effect changes it.</summary>
    public float DefaultValue { get; }

    public MinMaxFloat Range { get; }

    public void SetEffect(ApplyEffectInfo info)
    {
        var key = info.ParameterInfo.Key;
        if (_tweens.Remove(key, out var running)) running.Kill();
        var end = Range.RatioByValue(info.Target);
        if (MathUtils.IsEquals(info.Duration, 0))
        {
            _values.SetValue(key, end);
            info.Callback?.Invoke();
            return;
        }
        var tween = Tween.To(() => Ratio(key), ratio => _values.SetValue(key, ratio), end, info.Duration)
            .WithEase(info.Curve is null ? Ease.Linear : Ease.Custom, info.Curve).InRealTime();
        if (info.Callback is { } callback) tween.OnComplete(callback);
        _tweens[key] = tween;
    }

    private float Ratio(string key) => _values.TryGetValue(key, out var ratio) ? ratio : 1;
}
