using System.Globalization;

namespace Farmstead.Engine;

/// <summary>Music: lines of notes for several instruments. An instrument is a sound written at C5.</summary>
public sealed class Tune : SoundClip
{
    private const string WrittenNote = "C5";

    [Authored] private float _tempo = 100;
    [Authored] private float _volume = 1;
    [Authored] private bool _loop = true;
    [Authored] private Dictionary<Sound, string> _parts = [];

    /// <summary>Music that goes round; what rings on at its end is heard at its beginning.</summary>
    public bool Loop => _loop;

    public override float Length => _parts.Values.Select(Beats).DefaultIfEmpty(0).Max() * 60 / _tempo;

    public override IEnumerable<string> FindMistakes()
    {
        if (_tempo <= 0) yield return "The tempo must be above 0 beats a minute.";
        foreach (var (instrument, line) in _parts)
            foreach (var word in Words(line))
                if (!TryRead(word, out _, out _)) yield return $"\"{word}\" in the part of {instrument.Name} is neither a note (C5:2) nor a rest (-).";
    }

    internal override void Render(float[] samples)
    {
        var tail = new float[samples.Length + SampleRate * 4];
        foreach (var (instrument, line) in _parts)
        {
            var beat = 0f;
            foreach (var word in Words(line))
            {
                TryRead(word, out var note, out var beats);
                if (note is { } halfTones)
                    instrument.Render(tail, _volume, halfTones - Pitch.Parse(WrittenNote), beat * 60 / _tempo);
                beat += beats;
            }
        }
        for (var i = 0; i < tail.Length; i++)
            if (i < samples.Length) samples[i] += tail[i];
            else if (_loop && samples.Length > 0) samples[i % samples.Length] += tail[i];
    }

    private static float Beats(string line) => Words(line).Sum(w => TryRead(w, out _, out var beats) ? beats : 0);

    private static IEnumerable<string> Words(string line) =>
        line.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries).Where(w => w != "|");

    /// <summary>Reads "C5", "C5:2", "-" or "-:0.5".</summary>
    private static bool TryRead(string word, out int? note, out float beats)
    {
        note = null;
        beats = 1;
        var colon = word.IndexOf(':');
        var name = colon < 0 ? word : word[..colon];
        if (colon >= 0 && !float.TryParse(word.AsSpan(colon + 1), NumberStyles.Float, CultureInfo.InvariantCulture, out beats)) return false;
        if (name == "-") return true;
        if (!Pitch.TryParse(name, out var halfTones)) return false;
        note = halfTones;
        return true;
    }
}
