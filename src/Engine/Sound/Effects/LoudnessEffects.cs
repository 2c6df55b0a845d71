using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>Roughens the sound, as a loudspeaker does that is turned up too far.</summary>
internal sealed class DistortionEffect(int rate, string prefix) : GroupEffect(rate, prefix, new EffectSetting("Level", 0))
{
    protected override bool IsOn => Value(0) > 0;

    public override void Change(Span<float> stereo)
    {
        var level = Math.Min(Value(0), 0.99f);
        var drive = 2 * level / (1 - level);
        foreach (ref var sample in stereo) sample = (1 + drive) * sample / (1 + drive * MathF.Abs(sample));
    }
}

/// <summary>Holds loud moments down to a threshold, in decibels, and can make everything louder afterwards.</summary>
internal sealed class CompressorEffect(int rate, string prefix) : GroupEffect(
    rate, prefix, new EffectSetting("Threshold", 0), new EffectSetting("Attack", 50), new EffectSetting("Release", 50),
    new EffectSetting("MakeUpGain", 0))
{
    private float _loudness;

    protected override bool IsOn => Value(0) < 0 || Value(3) != 0;

    public override void Change(Span<float> stereo)
    {
        var (threshold, louder) = (Factor(Value(0)), Factor(Value(3)));
        var (attack, release) = (Step(Value(1)), Step(Value(2)));
        foreach (ref var sample in MemoryMarshal.Cast<float, Vector2>(stereo))
        {
            var now = Math.Max(MathF.Abs(sample.X), MathF.Abs(sample.Y));
            _loudness += (now > _loudness ? attack : release) * (now - _loudness);
            sample *= louder * (_loudness > threshold ? threshold / _loudness : 1);
        }
    }

    protected override void Forget() => _loudness = 0;

    /// <summary>The share of a change that one sample brings, when the change takes so many milliseconds.</summary>
    private float Step(float milliseconds) => 1 - MathF.Exp(-1000 / (Math.Max(milliseconds, 0.1f) * Rate));
}

/// <summary>
/// Makes soft sounds as loud as loud ones, up to so many times. What is softer than the lowest volume stays so.
/// </summary>
internal sealed class NormalizeEffect(int rate, string prefix) : GroupEffect(
    rate, prefix, new EffectSetting("FadeInTime", 5000), new EffectSetting("LowestVolume", 0.1f), new EffectSetting("MaximumAmp", 1))
{
    private float _gain = 1;

    protected override bool IsOn => Value(2) > 1;

    public override void Change(Span<float> stereo)
    {
        var step = (Value(2) - 1) * 1000 / (Math.Max(Value(0), 1) * Rate);
        foreach (ref var sample in MemoryMarshal.Cast<float, Vector2>(stereo))
        {
            var loudness = Math.Max(MathF.Abs(sample.X), MathF.Abs(sample.Y));
            if (loudness >= Value(1)) _gain = Math.Min(_gain + step, Math.Min(Value(2), 1 / loudness));
            sample *= _gain;
        }
    }

    protected override void Forget() => _gain = 1;
}
