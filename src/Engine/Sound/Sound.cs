namespace Farmstead.Engine;

/// <summary>A short sound: a few tones together.</summary>
public sealed class Sound : SoundClip
{
    /// <summary>Seconds until the echo cannot be heard any more.</summary>
    private const float EchoSeconds = 0.8f;

    [Authored(Needed = true, Most = 2)] private float _volume = 1;

    /// <summary>Where the sound is heard: -1 on the left only, 1 on the right only.</summary>
    [Authored(Signed = true)] private float _pan;

    /// <summary>
    /// How much of a small hall is heard around the sound: 0 is none, 0.5 a lot. A tune has a hall of its own.
    /// </summary>
    [Authored] private float _room;

    [Authored(Needed = true)] private List<Tone> _tones = [];

    /// <summary>Whether a note that the sound plays as an instrument lasts as long as it is written.</summary>
    internal bool IsHeld => _tones.Exists(tone => tone.Release > 0);

    public override IEnumerable<string> FindMistakes()
    {
        if (_tones.Count == 0) yield return "A sound needs at least one tone.";
        if (_pan is < -1 or > 1) yield return "A sound stands between -1, the left, and 1, the right.";
        foreach (var tone in _tones)
            if (!Pitch.TryParse(tone.Note, out _)) yield return $"\"{tone.Note}\" is no note; notes look like C5, F#4 or Bb3.";
    }

    internal override float Measure() => Measure(null) + (_room > 0 ? EchoSeconds : 0);

    internal override void Render(Span<float> left, Span<float> right)
    {
        using var note = RenderNote(0, null);
        Spread(note.Span, left, right, 0, 1);
        if (_room > 0) Room.Add(left, right, _room, Rate, isRound: false);
    }

    /// <summary>
    /// Plays the sound as an instrument: all tones moved by a number of half tones, and held for a number of seconds.
    /// </summary>
    internal TemporarySamples RenderNote(int halfTones, float? seconds)
    {
        var note = new TemporarySamples((int)(Measure(seconds) * SampleRate));
        for (var i = 0; i < _tones.Count; i++)
            _tones[i].Render(note.Span, _volume, halfTones, seconds ?? _tones[i].Length, seed: i + _tones.Count * halfTones);
        return note;
    }

    /// <summary>
    /// Adds the sound's samples to the left and the right loudspeaker, by how far to the left or right the sound is heard.
    /// </summary>
    internal void Spread(ReadOnlySpan<float> samples, Span<float> left, Span<float> right, int start, float volume)
    {
        var (toLeft, toRight) = (volume * MathF.Sqrt(1 - _pan), volume * MathF.Sqrt(1 + _pan));
        var count = Math.Min(samples.Length, left.Length - start);
        for (var i = 0; i < count; i++)
        {
            left[start + i] += samples[i] * toLeft;
            right[start + i] += samples[i] * toRight;
        }
    }

    private float Measure(float? seconds) =>
        _tones.Select(tone => tone.At + tone.LengthWhenHeld(seconds ?? tone.Length)).DefaultIfEmpty(0).Max();
}
