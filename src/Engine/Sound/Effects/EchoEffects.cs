using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>An effect that mixes the sound with what was heard a moment ago.</summary>
internal abstract class TapeEffect(int rate, string prefix, float seconds, params EffectSetting[] settings)
    : GroupEffect(rate, prefix, settings)
{
    /// <summary>The sounds of the last moments. The tape is made when it is first needed: most effects are never heard.</summary>
    private SoundTape? _tape;

    public sealed override void Change(Span<float> stereo)
    {
        var tape = _tape ??= new SoundTape((int)(seconds * Rate));
        foreach (ref var sample in MemoryMarshal.Cast<float, Vector2>(stereo)) sample = Hear(sample, tape);
    }

    /// <summary>Writes a sample onto the tape and says what is heard instead.</summary>
    protected abstract Vector2 Hear(Vector2 sample, SoundTape tape);

    protected override void Forget() => _tape?.Clear();
}

/// <summary>Repeats the sound again and again, each time softer. The delay is in milliseconds.</summary>
internal sealed class EchoEffect(int rate, string prefix) : TapeEffect(
    rate, prefix, LongestDelay, new EffectSetting("Delay", 500), new EffectSetting("Decay", 0.5f), new EffectSetting("DryMix", 1),
    new EffectSetting("WetMix", 0))
{
    private const float LongestDelay = 2;

    protected override bool IsOn => Value(3) > 0 || Value(2) != 1;

    protected override Vector2 Hear(Vector2 sample, SoundTape tape)
    {
        var echo = tape.Read(Value(0) * Rate / 1000);
        tape.Write(sample + Math.Min(Value(1), 0.95f) * echo);
        return Value(2) * sample + Value(3) * echo;
    }
}

/// <summary>Mixes the sound with itself, a little later and never equally late: it sweeps like a passing aeroplane.</summary>
internal sealed class FlangeEffect(int rate, string prefix) : TapeEffect(
    rate, prefix, 2 * Sweep, new EffectSetting("DryMix", 1), new EffectSetting("WetMix", 0), new EffectSetting("Depth", 1),
    new EffectSetting("Rate", 0.1f))
{
    /// <summary>The most seconds by which the second sound is later.</summary>
    private const float Sweep = 0.01f;

    private float _phase;

    protected override bool IsOn => Value(1) > 0 || Value(0) != 1;

    protected override Vector2 Hear(Vector2 sample, SoundTape tape)
    {
        tape.Write(sample);
        _phase = (_phase + Value(3) / Rate) % 1;
        return Value(0) * sample + Value(1) * tape.Read(Sweep * Rate * Value(2) * (0.5f + 0.5f * MathF.Sin(MathF.Tau * _phase)));
    }
}

/// <summary>Lets one instrument sound like several that are never quite together. The delay is in milliseconds.</summary>
internal sealed class ChorusEffect(int rate, string prefix) : TapeEffect(
    rate, prefix, LongestDelay, new EffectSetting("DryMix", 1), new EffectSetting("WetMix1", 0), new EffectSetting("WetMix2", 0),
    new EffectSetting("WetMix3", 0), new EffectSetting("Delay", 40), new EffectSetting("Rate", 0.8f), new EffectSetting("Depth", 0.03f),
    new EffectSetting("Feedback", 0))
{
    private const float LongestDelay = 0.25f;
    private const int Voices = 3;

    private float _phase;

    protected override bool IsOn => Value(1) > 0 || Value(2) > 0 || Value(3) > 0 || Value(0) != 1;

    protected override Vector2 Hear(Vector2 sample, SoundTape tape)
    {
        _phase = (_phase + Value(5) / Rate) % 1;
        var heard = Value(0) * sample;
        var first = Voice(tape, 0);
        for (var i = 0; i < Voices; i++) heard += Value(1 + i) * (i == 0 ? first : Voice(tape, i));
        tape.Write(sample + Math.Clamp(Value(7), -0.95f, 0.95f) * first);
        return heard;
    }

    private Vector2 Voice(SoundTape tape, int index) =>
        tape.Read(Value(4) * Rate / 1000 * (1 + Value(6) * MathF.Sin(MathF.Tau * (_phase + index * 0.25f))));
}

/// <summary>
/// Makes the sound higher or lower and leaves its speed: short pieces of it, of so many samples, are played faster or slower, and
/// each fades into the next. The larger the overlap setting, the shorter the fade.
/// </summary>
internal sealed class PitchShifterEffect(int rate, string prefix) : TapeEffect(
    rate, prefix, LongestPiece, new EffectSetting("Pitch", 1), new EffectSetting("FftSize", 2048), new EffectSetting("Overlap", 4))
{
    private const float LongestPiece = 0.2f;

    private float _phase;

    protected override bool IsOn => Value(0) != 1;

    protected override Vector2 Hear(Vector2 sample, SoundTape tape)
    {
        tape.Write(sample);
        var length = Math.Max(Value(1), 64);
        _phase = (_phase + (1 - Value(0)) / length + 1) % 1;
        var middle = 1 - MathF.Abs(2 * _phase - 1);
        var share = Math.Clamp(0.5f + (middle - 0.5f) * Math.Max(Value(2), 2) / 2, 0, 1);
        return Vector2.Lerp(tape.Read(1 + (_phase + 0.5f) % 1 * length), tape.Read(1 + _phase * length), share);
    }
}

/// <summary>Lets the sound ring as in a hall: how loud, in decibels, and for how many seconds.</summary>
internal sealed class ReverbEffect(int rate, string prefix) : GroupEffect(
    rate, prefix, new EffectSetting("DryLevel", 0), new EffectSetting("Room", Mixer.SilentDecibels), new EffectSetting("DecayTime", 1))
{
    private Room? _left;
    private Room? _right;

    protected override bool IsOn => Value(1) > Mixer.SilentDecibels || Value(0) != 0;

    public override void Change(Span<float> stereo)
    {
        _left ??= Room.OnLeft(Rate);
        _right ??= Room.OnRight(Rate);
        _left.DecayTime = _right.DecayTime = Value(2);
        var (dry, wet) = (Factor(Value(0)), Factor(Value(1)));
        foreach (ref var sample in MemoryMarshal.Cast<float, Vector2>(stereo))
            sample = dry * sample + wet * new Vector2(_left.Hear(sample.X), _right.Hear(sample.Y));
    }

    protected override void Forget() => _left = _right = null;
}
