namespace Farmstead.Engine;

public enum Wave
{
    Sine,
    Triangle,
    Square,
    Saw,
    Noise,
}

/// <summary>One tone of a sound: it swells, then fades until its end.</summary>
[Authored]
public sealed class Tone
{
    public Wave Wave { get; set; } = Wave.Sine;

    /// <summary>"E6", "C#5", "Bb3".</summary>
    public string Note { get; set; } = "C5";

    /// <summary>When it begins, in seconds.</summary>
    public float At { get; set; }

    public float Length { get; set; } = 0.2f;

    /// <summary>Seconds until it is at its loudest.</summary>
    public float Attack { get; set; } = 0.005f;

    /// <summary>0 fades evenly; larger values fall at once and ring on softly, like wood and bells.</summary>
    public float Decay { get; set; } = 4;

    public float Volume { get; set; } = 1;

    /// <summary>Half tones that it has moved by at its end.</summary>
    public float Glide { get; set; }

    /// <summary>Cuts what is above so many hertz; 0 leaves it.</summary>
    public float LowPass { get; set; }

    /// <summary>Adds the tone to the samples, moved by so many half tones.</summary>
    internal void Render(float[] samples, float volume, int halfTones)
    {
        var start = (int)(At * SoundClip.SampleRate);
        var count = Math.Min((int)(Length * SoundClip.SampleRate), samples.Length - start);
        var frequency = Pitch.Frequency(Pitch.Parse(Note) + halfTones);
        var smooth = LowPass <= 0 ? 1 : 1 - MathF.Exp(-MathF.Tau * LowPass / SoundClip.SampleRate);
        var bend = Math.Pow(2, Glide / 12 / Math.Max(count, 1));
        var swell = Attack * SoundClip.SampleRate;
        var rest = Math.Max(Length * SoundClip.SampleRate - swell, 1);
        var decay = MathF.Exp(-Decay / rest);
        var noise = 0x9E3779B9u;
        double phase = 0, step = frequency / SoundClip.SampleRate;
        float heard = 0, ring = volume * Volume;
        for (var i = 0; i < count; i++)
        {
            phase += step;
            if (phase >= 1) phase -= 1;
            step *= bend;
            heard += smooth * (Sample((float)phase, ref noise) - heard);
            if (i >= swell) ring *= decay;
            samples[start + i] += heard * ring * (i < swell ? i / swell : 1 - (i - swell) / rest);
        }
    }

    private float Sample(float phase, ref uint noise)
    {
        switch (Wave)
        {
            case Wave.Triangle: return 1 - 4 * MathF.Abs(phase - 0.5f);
            case Wave.Square: return phase < 0.5f ? 0.6f : -0.6f;
            case Wave.Saw: return 2 * phase - 1;
            case Wave.Noise:
                noise ^= noise << 13;
                noise ^= noise >> 17;
                noise ^= noise << 5;
                return noise / (float)uint.MaxValue * 2 - 1;
            default: return MathF.Sin(phase * MathF.Tau);
        }
    }
}

/// <summary>Notes by name and as half tones from C0.</summary>
internal static class Pitch
{
    public static bool TryParse(ReadOnlySpan<char> name, out int halfTones)
    {
        halfTones = 0;
        if (name.Length is < 2 or > 3) return false;
        ReadOnlySpan<sbyte> steps = [9, 11, 0, 2, 4, 5, 7];
        if (name[0] is < 'A' or > 'G' || !char.IsAsciiDigit(name[^1])) return false;
        halfTones = steps[name[0] - 'A'] + 12 * (name[^1] - '0');
        if (name.Length == 2) return true;
        halfTones += name[1] == '#' ? 1 : -1;
        return name[1] is '#' or 'b';
    }

    public static int Parse(string name) => TryParse(name, out var halfTones)
        ? halfTones
        : throw new FormatException($"\"{name}\" is no note; notes look like C5, F#4 or Bb3.");

    public static float Frequency(float halfTones) => 440 * MathF.Pow(2, (halfTones - 57) / 12);
}
