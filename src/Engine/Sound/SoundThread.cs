namespace Farmstead.Engine;

/// <summary>Mixes what the game last asked for. Its buffers are shared with the game's thread for the length of a list swap only.</summary>
internal sealed class SoundThread(int sampleRate)
{
    private readonly Lock _lock = new();
    private List<Order> _draft = [];
    private List<Order> _asked = [];

    public volatile bool IsPaused;

    public void BeginUpdate() => _draft.Clear();

    public void Play(Voice voice, float gain, float lowPass)
    {
        var clip = voice.Clip!;
        if (clip.ReadySamples is not { } samples)
        {
            // Whoever plays a sound for the first time must not wait for it.
            clip.Prepare();
            return;
        }
        _draft.Add(new Order(voice.Channel, samples, gain, voice.Pitch, voice.Loop, lowPass, voice.Jump, voice.Time));
    }

    public void EndUpdate()
    {
        lock (_lock) (_asked, _draft) = (_draft, _asked);
    }

    /// <summary>Called by the sound device for its next samples, left and right in turn.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        if (IsPaused) return;
        lock (_lock)
        {
            foreach (var order in _asked) order.Channel.Mix(order, stereo, sampleRate);
        }
        foreach (ref var sample in stereo) sample = Math.Clamp(sample, -1, 1);
    }

    internal readonly record struct Order(
        SoundChannel Channel, short[] Samples, float Gain, float Pitch, bool Loop, float LowPass, int Jump, float Time);
}
