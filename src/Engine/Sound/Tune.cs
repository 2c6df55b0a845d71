using System.Globalization;

namespace Farmstead.Engine;

/// <summary>Music: lines of notes for several instruments. An instrument is a sound written at C5.</summary>
public sealed class Tune : SoundClip
{
    private const string WrittenNote = "C5";

    private const int DeepestPhrase = 5;

    [Authored] private float _tempo = 100;
    [Authored(Needed = true, Most = 2)] private float _volume = 1;

    /// <summary>The place in the music where the second half of a beat begins: 0.5 is even, 0.6 dances.</summary>
    [Authored] private float _swing = 0.5f;

    /// <summary>
    /// Beats from one bar of the music to the next. The first beat is played loudest, what lies between beats softest.
    /// </summary>
    [Authored] private float _bar = 4;

    /// <summary>How much of a hall is heard around the instruments: 0 is none, 0.5 a lot.</summary>
    [Authored] private float _room;

    /// <summary>
    /// Phrases of the music: notes that come again, under a name that stands for them in the parts and in other phrases.
    /// </summary>
    [Authored] private Dictionary<string, string> _phrases = [];

    /// <summary>
    /// The notes, rests and phrases that each instrument plays. "C4+E4:2" is a chord, "walk*4" a phrase four times.
    /// </summary>
    [Authored(Needed = true)] private Dictionary<Sound, string> _parts = [];

    /// <summary>Whether the music goes round; what rings on at its end is then heard at its beginning.</summary>
    [Authored] public bool Loop { get; private set; } = true;

    /// <summary>
    /// The samples a second of music, half of the usual: nobody misses what is above 11,000 Hz, and minutes of music need a lot
    /// of memory.
    /// </summary>
    internal override int Rate => SampleRate / 2;

    internal override bool IsLong => true;

    private float LongestPart => _parts.Values.Select(Beats).DefaultIfEmpty(0).Max();

    public override IEnumerable<string> FindMistakes()
    {
        if (_tempo <= 0) yield return "The tempo must be above 0 beats a minute.";
        if (_swing is <= 0 or >= 1) yield return "The swing lies between 0 and 1; 0.5 is even.";
        if (_bar <= 0) yield return "A bar needs beats.";
        foreach (var (instrument, line) in _parts)
        {
            var part = $"The part of {instrument.Name}";
            foreach (var word in Words(line))
                if (!TryRead(word, [], out _))
                    yield return $"{part} has \"{word}\", which is neither a note (C5:2), a rest (-) nor a phrase.";
            if (Math.Abs(Beats(line) - LongestPart) > 0.01f)
                yield return FormattableString.Invariant($"{part} ends after {Beats(line)} beats, the tune after {LongestPart}.");
        }
    }

    internal override float Measure() => LongestPart * 60 / _tempo;

    internal override void Render(Span<float> left, Span<float> right)
    {
        if (left.Length == 0) return;
        foreach (var (instrument, line) in _parts) Play(instrument, line, left, right);
        if (_room > 0) Room.Add(left, right, _room, Rate, Loop);
    }

    private void Play(Sound instrument, string line, Span<float> left, Span<float> right)
    {
        var sounds = new Dictionary<(int Note, float Seconds), TemporarySamples>();
        var notes = new List<int>();
        // No musician strikes two notes alike, nor exactly on time.
        var hand = new Random(line.Length);
        var beat = 0f;
        foreach (var word in Words(line))
        {
            TryRead(word, notes, out var beats);
            var strike = Seconds(beat);
            var seconds = instrument.IsHeld ? MathF.Round(Seconds(beat + beats) - strike, 3) : 0;
            var volume = _volume * Accent(beat) * (0.9f + 0.1f * hand.NextSingle());
            strike += 0.01f * hand.NextSingle();
            foreach (var note in notes)
            {
                if (!sounds.TryGetValue((note, seconds), out var sound))
                    sounds.Add((note, seconds), sound = RenderNote(instrument, note, seconds));
                Mix(instrument, sound.Span, left, right, (int)(strike * Rate), volume);
                // The seconds that a musician's hand takes from one string to the next.
                strike += 0.012f;
            }
            beat += beats;
        }
        foreach (var sound in sounds.Values) sound.Dispose();
    }

    /// <summary>The second at which a beat of the music is played.</summary>
    private float Seconds(float beat)
    {
        var whole = MathF.Floor(beat);
        var part = beat - whole;
        return (whole + (part < 0.5f ? part * 2 * _swing : 1 - (1 - part) * 2 * (1 - _swing))) * 60 / _tempo;
    }

    private float Accent(float beat)
    {
        const float almost = 0.01f;
        var place = (beat + almost) % _bar;
        return place < 2 * almost ? 1 : place % 1 < 2 * almost ? 0.88f : 0.75f;
    }

    /// <summary>
    /// Mixes a note into the music. What rings on at the end of music that goes round is heard at its beginning.
    /// </summary>
    private void Mix(Sound instrument, ReadOnlySpan<float> sound, Span<float> left, Span<float> right, int start, float volume)
    {
        for (start %= left.Length; sound.Length > 0; start = 0)
        {
            instrument.Spread(sound, left, right, start, volume);
            if (!Loop) return;
            sound = sound[Math.Min(left.Length - start, sound.Length)..];
        }
    }

    /// <summary>
    /// Plays one note with every second sample. Notes too high for that are removed first, since they would come back as wrong
    /// ones.
    /// </summary>
    private static TemporarySamples RenderNote(Sound instrument, int note, float seconds)
    {
        using var whole = instrument.RenderNote(note - Pitch.Parse(WrittenNote), seconds);
        var half = new TemporarySamples(whole.Span.Length / 2);
        Halve(whole.Span, half.Span);
        return half;
    }

    private static void Halve(ReadOnlySpan<float> samples, Span<float> half)
    {
        for (var i = 0; i < half.Length; i++)
            half[i] = At(samples, 2 * i) / 2 + (9 * (At(samples, 2 * i - 1) + At(samples, 2 * i + 1))
                - At(samples, 2 * i - 3) - At(samples, 2 * i + 3)) / 32;

        static float At(ReadOnlySpan<float> samples, int place) => place >= 0 && place < samples.Length ? samples[place] : 0;
    }

    private float Beats(string line)
    {
        var notes = new List<int>();
        return Words(line).Sum(word => TryRead(word, notes, out var beats) ? beats : 0);
    }

    /// <summary>The notes and rests of a line of music, with those of phrases in place of their names.</summary>
    private IEnumerable<string> Words(string line, int depth = 0)
    {
        foreach (var word in Split(line))
        {
            var star = word.IndexOf('*');
            var times = 1;
            var isCounted = star < 0 || int.TryParse(word.AsSpan(star + 1), CultureInfo.InvariantCulture, out times);
            // A phrase of music that contains itself is followed only to this depth, and then reported as an unknown word.
            if (isCounted && depth < DeepestPhrase && _phrases.TryGetValue(star < 0 ? word : word[..star], out var phrase))
            {
                for (; times > 0; times--)
                    foreach (var note in Words(phrase, depth + 1)) yield return note;
            }
            else yield return word;
        }
    }

    private static IEnumerable<string> Split(string line) =>
        line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(w => w != "|");

    /// <summary>Reads a note or rest of the music, such as "C5", "C5:2", "C4+E4+G4:2", "-" or "-:0.5".</summary>
    private static bool TryRead(string word, List<int> notes, out float beats)
    {
        notes.Clear();
        beats = 1;
        var colon = word.IndexOf(':');
        var names = colon < 0 ? word : word[..colon];
        if (colon >= 0 && !float.TryParse(word.AsSpan(colon + 1), CultureInfo.InvariantCulture, out beats)) return false;
        if (names == "-") return true;
        foreach (var name in names.Split('+'))
        {
            if (!Pitch.TryParse(name, out var note)) return false;
            notes.Add(note);
        }
        return true;
    }
}
