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

    /// <summary>The name of the note, such as "E6", "C#5" or "Bb3".</summary>
    public string Note { get; set; } = "C5";

    /// <summary>When the tone begins, in seconds of the sound.</summary>
    public float At { get; set; }

    [Authored(Needed = true)] public float Length { get; set; } = 0.2f;

    /// <summary>Seconds until the tone is at its loudest.</summary>
    public float Attack { get; set; } = 0.002f;

    /// <summary>How the tone fades: evenly with 0; larger values fall at once and ring on softly, like wood and bells.</summary>
    public float Decay { get; set; } = 5;

    /// <summary>
    /// Seconds in which it ends once it is let go, like a flute. Until then it sounds: an instrument as long as its note is
    /// written, every other sound for its length. 0 fades from the beginning, like a bell.
    /// </summary>
    public float Release { get; set; }

    public float Volume { get; set; } = 1;

    /// <summary>How many half tones the tone moves up or down until its end.</summary>
    [Authored(Signed = true)] public float Glide { get; set; }

    /// <summary>Half tones by which the tone trembles, like a voice that holds a note.</summary>
    public float Vibrato { get; set; }

    /// <summary>The frequency in hertz above which it is cut; 0 leaves it.</summary>
    public float LowPass { get; set; }

    /// <summary>The frequency in hertz below which it is cut; 0 leaves it.</summary>
    public float HighPass { get; set; }

    /// <summary>Seconds from the tone's beginning to silence, when it is let go after a number of seconds.</summary>
    internal float LengthWhenHeld(float seconds) => Release > 0 ? seconds + Release : Length;

    /// <summary>Adds the tone to the samples, moved by a number of half tones.</summary>
    /// <param name="held">Seconds until the tone is let go.</param>
    /// <param name="seed">No two noises are alike that have another one.</param>
    internal void Render(Span<float> samples, float volume, int halfTones, float held, int seed)
    {
        var start = (int)(At * SoundClip.SampleRate);
        var count = Math.Min((int)(LengthWhenHeld(held) * SoundClip.SampleRate), samples.Length - start);
        var (smooth, rough) = (Follow(LowPass, none: 1), Follow(HighPass, none: 0));
        var bend = Math.Pow(2, Glide / 12 / Math.Max(count, 1));
        var shape = new Swell(this, count, held);
        // The random noise in a tone starts from an odd number, since from 0 it would stay at 0 for ever.
        var noise = 0x9E3779B9u * (uint)(2 * seed + 1);
        double phase = 0, step = Pitch.Frequency(Pitch.Parse(Note) + halfTones) / SoundClip.SampleRate;
        float heard = 0, low = 0;
        for (var i = 0; i < count; i++)
        {
            phase += Vibrato > 0 ? step * Tremble(i) : step;
            if (phase >= 1) phase -= 1;
            step *= bend;
            heard += smooth * (Sample((float)phase, ref noise) - heard);
            low += rough * (heard - low);
            samples[start + i] += (heard - low) * volume * Volume * shape.Next(i);
        }
    }

    /// <summary>
    /// How closely a filter that cuts high or low notes follows the sound: the share of the way that it goes with each sample.
    /// </summary>
    private static float Follow(float hertz, float none) =>
        hertz <= 0 ? none : 1 - MathF.Exp(-MathF.Tau * hertz / SoundClip.SampleRate);

    /// <summary>Five times a second, and only once the note stands.</summary>
    private float Tremble(int sample)
    {
        const float halfTone = 0.0578f;
        var time = sample / (float)SoundClip.SampleRate;
        return 1 + halfTone * Vibrato * Math.Min(2 * time, 1) * MathF.Sin(MathF.Tau * 5 * time);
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

    /// <summary>How loud a tone is from its first sample to its last.</summary>
    private struct Swell
    {
        private readonly float _attack;
        private readonly float _letGo;
        private readonly float _end;
        private readonly float _decay;
        private float _ring = 1;

        public Swell(Tone tone, int count, float held)
        {
            _attack = tone.Attack * SoundClip.SampleRate;
            _letGo = tone.Release > 0 ? held * SoundClip.SampleRate : _attack;
            _end = Math.Max(count - _letGo, 1);
            _decay = MathF.Exp(-tone.Decay / Math.Max(tone.Release > 0 ? _letGo : _end, 1));
        }

        public float Next(int sample)
        {
            if (sample >= _attack) _ring *= _decay;
            return _ring * Math.Min(sample / Math.Max(_attack, 1), 1) * (sample < _letGo ? 1 : 1 - (sample - _letGo) / _end);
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
