namespace Farmstead.Engine;

/// <summary>Something that can be heard, computed once from its description, in 16 bits and one channel.</summary>
public abstract class SoundClip : ConfigAsset, ISelfChecking
{
    public const int SampleRate = 44100;

    private readonly Lock _lock = new();
    private volatile short[]? _samples;
    private int _isAsked;
    private float _length = -1;

    /// <summary>Seconds from the first to the last sample.</summary>
    public float Length => _length < 0 ? _length = Measure() : _length;

    /// <summary>Whether the samples stand; a voice of an unfinished clip is silent, but runs.</summary>
    internal short[]? ReadySamples => _samples;

    /// <summary>Has the samples computed by another thread.</summary>
    internal void Prepare()
    {
        if (Interlocked.Exchange(ref _isAsked, 1) != 0) return;
        ThreadPool.UnsafeQueueUserWorkItem(static clip => clip.GetSamples(), this, preferLocal: false);
    }

    /// <summary>Computes the samples, from any thread; done once. What cannot be computed is reported and stays silent.</summary>
    public short[] GetSamples()
    {
        if (_samples is { } ready) return ready;
        lock (_lock)
        {
            if (_samples is { } finished) return finished;
            try
            {
                return _samples = Compute();
            }
            catch (Exception exception)
            {
                Log.Error($"{AssetPath} cannot be heard: {exception.Message}");
                return _samples = [];
            }
        }
    }

    public abstract IEnumerable<string> FindMistakes();

    /// <summary>Leaves what is not too loud as it is, and bends the rest below 1 where it would break.</summary>
    internal static float Bend(float sample)
    {
        const float straight = 0.7f, rest = 1 - straight;
        var size = MathF.Abs(sample);
        return size <= straight ? sample : MathF.CopySign(straight + rest * MathF.Tanh((size - straight) / rest), sample);
    }

    /// <summary>The length in seconds.</summary>
    internal abstract float Measure();

    internal abstract void Render(float[] samples);

    private short[] Compute()
    {
        var mixed = new float[(int)(Length * SampleRate)];
        Render(mixed);
        return Array.ConvertAll(mixed, static sample => (short)(Bend(sample) * short.MaxValue));
    }
}

/// <summary>A short sound: a few tones together.</summary>
public sealed class Sound : SoundClip
{
    [Authored] private float _volume = 1;
    [Authored] private List<Tone> _tones = [];

    public override IEnumerable<string> FindMistakes()
    {
        if (_tones.Count == 0) yield return "A sound needs at least one tone.";
        foreach (var tone in _tones)
            if (!Pitch.TryParse(tone.Note, out _)) yield return $"\"{tone.Note}\" is no note; notes look like C5, F#4 or Bb3.";
    }

    internal override float Measure() => _tones.Select(t => t.At + t.Length).DefaultIfEmpty(0).Max();

    internal override void Render(float[] samples) => Render(samples, 0);

    /// <summary>Plays it as an instrument: all tones moved by so many half tones.</summary>
    internal float[] RenderNote(int halfTones)
    {
        var samples = new float[(int)(Length * SampleRate)];
        Render(samples, halfTones);
        return samples;
    }

    private void Render(float[] samples, int halfTones)
    {
        foreach (var tone in _tones) tone.Render(samples, _volume, halfTones);
    }
}
