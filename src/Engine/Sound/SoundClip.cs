namespace Farmstead.Engine;

/// <summary>Something that can be heard, computed once from its description, in 16 bits for two loudspeakers.</summary>
public abstract class SoundClip : ConfigAsset, ISelfChecking
{
    /// <summary>Samples a second for each loudspeaker.</summary>
    public const int SampleRate = 44100;

    private readonly Lock _lock = new();
    private volatile short[]? _samples;
    private int _isAsked;
    private float _length = -1;

    /// <summary>How many seconds the sound lasts, from its first to its last sample.</summary>
    public float Length => _length < 0 ? _length = Measure() : _length;

    /// <summary>The samples a second that a sound is kept with.</summary>
    internal virtual int Rate => SampleRate;

    /// <summary>
    /// Whether the sound is too large to be kept while nobody plays it, and too long to be heard without its beginning.
    /// </summary>
    internal virtual bool IsLong => false;

    /// <summary>
    /// The computed samples of the sound; none while they are not finished: until then a voice that plays the sound is silent.
    /// </summary>
    internal short[]? ReadySamples => _samples;

    /// <summary>Has the sound's samples computed by another thread.</summary>
    internal void Prepare()
    {
        if (Interlocked.Exchange(ref _isAsked, 1) != 0) return;
        ThreadPool.UnsafeQueueUserWorkItem(static clip => clip.GetSamples(), this, preferLocal: false);
    }

    /// <summary>Gives the memory of finished samples back. Whoever plays the sound next has them computed anew.</summary>
    internal void Forget()
    {
        _samples = null;
        _isAsked = 0;
    }

    /// <summary>
    /// Computes the samples of the sound, left and right in turn, from any thread; done once. A sound that cannot be computed
    /// is reported and stays silent.
    /// </summary>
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

    /// <summary>Bends a sample that is too loud, so that it stays below 1 and does not break.</summary>
    internal static float Bend(float sample)
    {
        const float straight = 0.7f, rest = 1 - straight;
        var size = MathF.Abs(sample);
        return size <= straight ? sample : MathF.CopySign(straight + rest * MathF.Tanh((size - straight) / rest), sample);
    }

    /// <summary>The length of the sound in seconds.</summary>
    internal abstract float Measure();

    /// <summary>Adds the sound to the samples of both loudspeakers, which are silent before.</summary>
    internal abstract void Render(Span<float> left, Span<float> right);

    private short[] Compute()
    {
        var count = (int)(Length * Rate);
        using var left = new TemporarySamples(count);
        using var right = new TemporarySamples(count);
        Render(left.Span, right.Span);
        var samples = new short[2 * count];
        for (var i = 0; i < count; i++)
        {
            samples[2 * i] = (short)(Bend(left.Span[i]) * short.MaxValue);
            samples[2 * i + 1] = (short)(Bend(right.Span[i]) * short.MaxValue);
        }
        return samples;
    }
}
