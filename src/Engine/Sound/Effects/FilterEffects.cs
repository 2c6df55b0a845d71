using System.Runtime.InteropServices;

namespace Farmstead.Engine;

/// <summary>A biquad filter: it makes some notes louder or softer than others, by two samples of the past.</summary>
internal abstract class FilterEffect(int rate, string prefix, params EffectSetting[] settings)
    : GroupEffect(rate, prefix, settings)
{
    private (float Now, float Last, float Earlier, float HeardLast, float HeardEarlier) _coefficients;
    private (Vector2 Last, Vector2 Earlier) _played;
    private (Vector2 Last, Vector2 Earlier) _heard;

    public override void Change(Span<float> stereo)
    {
        var (now, last, earlier, heardLast, heardEarlier) = _coefficients;
        foreach (ref var sample in MemoryMarshal.Cast<float, Vector2>(stereo))
        {
            var heard = now * sample + last * _played.Last + earlier * _played.Earlier
                - heardLast * _heard.Last - heardEarlier * _heard.Earlier;
            _played = (sample, _played.Last);
            _heard = (heard, _heard.Last);
            sample = heard;
        }
    }

    /// <summary>The angle of a frequency, which can be at most nearly half of the samples of a second.</summary>
    protected float Angle(float hertz) => MathF.Tau * Math.Clamp(hertz, 10, 0.49f * Rate) / Rate;

    /// <summary>Takes the coefficients of three played samples and of three heard ones, the latest first.</summary>
    protected void SetCoefficients(Vector3 played, Vector3 heard) => _coefficients =
        (played.X / heard.X, played.Y / heard.X, played.Z / heard.X, heard.Y / heard.X, heard.Z / heard.X);

    protected override void Forget() => (_played, _heard) = (default, default);
}

/// <summary>A low-pass or a high-pass filter: cuts the high notes or the low ones. Resonance makes those at the border louder.</summary>
internal sealed class CutEffect(int rate, string prefix, bool isHighCut) : FilterEffect(
    rate, prefix, new EffectSetting("CutoffFreq", isHighCut ? Highest : Lowest), new EffectSetting("Resonance", 1))
{
    private const float Lowest = 10;
    private const float Highest = 22000;

    protected override bool IsOn => isHighCut ? Value(0) < Highest : Value(0) > Lowest;

    protected override void Prepare()
    {
        var (sine, cosine) = MathF.SinCos(Angle(Value(0)));
        var width = sine / (MathF.Sqrt(2) * Math.Max(Value(1), 0.1f));
        var edge = isHighCut ? 1 - cosine : 1 + cosine;
        SetCoefficients(new Vector3(edge / 2, isHighCut ? edge : -edge, edge / 2), new Vector3(1 + width, -2 * cosine, 1 - width));
    }
}

/// <summary>A peaking filter: makes the notes around one frequency louder or softer, so many octaves wide.</summary>
internal sealed class ParamEqEffect(int rate, string prefix) : FilterEffect(
    rate, prefix, new EffectSetting("CenterFreq", 8000), new EffectSetting("OctaveRange", 1), new EffectSetting("FrequencyGain", 1))
{
    protected override bool IsOn => Value(2) != 1;

    protected override void Prepare()
    {
        var angle = Angle(Value(0));
        var (sine, cosine) = MathF.SinCos(angle);
        var width = sine * MathF.Sinh(MathF.Log(2) / 2 * Math.Max(Value(1), 0.1f) * angle / sine);
        var gain = MathF.Sqrt(Math.Max(Value(2), 0.01f));
        SetCoefficients(
            new Vector3(1 + width * gain, -2 * cosine, 1 - width * gain), new Vector3(1 + width / gain, -2 * cosine, 1 - width / gain));
    }
}
