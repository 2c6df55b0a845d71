using System.Globalization;

namespace Farmstead.Engine;

/// <summary>Music: lines of notes for several instruments. An instrument is a sound written at C5.</summary>
public sealed class Tune : SoundClip
{
    private const string WrittenNote = "C5";

    private const int DeepestPhrase = 5;

    [Authored] private float _tempo = 100;
    [Authored] private float _volume = 1;

    /// <summary>How much of a hall is heard around the instruments: 0 is none, 0.5 a lot.</summary>
    [Authored] private float _room;

    /// <summary>Notes that come again, under a name that stands for them in the parts and in other phrases.</summary>
    [Authored] private Dictionary<string, string> _phrases = [];

    /// <summary>What each instrument plays: notes, rests, phrases. "C4+E4:2" is a chord, "walk*4" a phrase four times.</summary>
    [Authored] private Dictionary<Sound, string> _parts = [];

    /// <summary>Music that goes round; what rings on at its end is heard at its beginning.</summary>
    [Authored] public bool Loop { get; private set; } = true;

    private float LongestPart => _parts.Values.Select(Beats).DefaultIfEmpty(0).Max();

    public override IEnumerable<string> FindMistakes()
    {
        if (_tempo <= 0) yield return "The tempo must be above 0 beats a minute.";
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

    internal override void Render(float[] samples)
    {
        if (samples.Length == 0) return;
        foreach (var (instrument, line) in _parts) Play(instrument, line, samples);
        if (_room > 0) Room.Add(samples, _room, Loop);
    }

    private void Play(Sound instrument, string line, float[] samples)
    {
        var sounds = new Dictionary<int, float[]>();
        var notes = new List<int>();
        // No hand strikes twice alike, nor exactly on time.
        var hand = new Random(line.Length);
        var beat = 0f;
        foreach (var word in Words(line))
        {
            TryRead(word, notes, out var beats);
            var strike = beat * 60 / _tempo + 0.01f * hand.NextSingle();
            foreach (var note in notes)
            {
                if (!sounds.TryGetValue(note, out var sound))
                    sounds.Add(note, sound = instrument.RenderNote(note - Pitch.Parse(WrittenNote)));
                Mix(sound, samples, (int)(strike * SampleRate), _volume * (0.8f + 0.2f * hand.NextSingle()));
                // From one string to the next.
                strike += 0.012f;
            }
            beat += beats;
        }
    }

    private void Mix(float[] sound, float[] samples, int start, float volume)
    {
        var place = start % samples.Length;
        foreach (var sample in sound)
        {
            samples[place] += sample * volume;
            if (++place < samples.Length) continue;
            if (!Loop) return;
            place = 0;
        }
    }

    private float Beats(string line)
    {
        var notes = new List<int>();
        return Words(line).Sum(word => TryRead(word, notes, out var beats) ? beats : 0);
    }

    /// <summary>Notes and rests, with those of phrases in place of their names.</summary>
    private IEnumerable<string> Words(string line, int depth = 0)
    {
        foreach (var word in Split(line))
        {
            var star = word.IndexOf('*');
            var times = 1;
            var isCounted = star < 0 || int.TryParse(word.AsSpan(star + 1), CultureInfo.InvariantCulture, out times);
            // A phrase that plays itself ends here, and is reported as an unknown word.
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

    /// <summary>Reads "C5", "C5:2", "C4+E4+G4:2", "-" or "-:0.5".</summary>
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
