namespace Farmstead.Engine;

/// <summary>
/// Mixes the sounds that the game last asked for. Its buffers are shared with the game's thread for the length of a list swap
/// only.
/// </summary>
internal sealed class SoundThread(int sampleRate)
{
    private readonly Lock _lock = new();
    private readonly List<Order> _leaving = [];
    private List<Order> _draft = [];
    private List<Order> _asked = [];
    private Mixer? _mixer;
    private SoundBus[] _buses = [];
    private bool _isPaused;
    private int _update;
    private int _buffer;
    private bool _hasFailed;

    public bool IsPaused
    {
        get => _isPaused;
        set
        {
            lock (_lock)
            {
                if (value && !_isPaused) foreach (var order in _asked) LetGo(order);
                _isPaused = value;
            }
        }
    }

    /// <param name="buses">The ways of groups through their effects, parents before their children.</param>
    public void SetBuses(Mixer? mixer, SoundBus[] buses)
    {
        lock (_lock) (_mixer, _buses) = (mixer, buses);
    }

    public void BeginUpdate()
    {
        _draft.Clear();
        _update++;
    }

    /// <summary>Adds a sound to what is heard; false while its samples are being computed.</summary>
    public bool Play(Voice voice, float gain, float lowPass, SoundBus? bus)
    {
        var clip = voice.Clip!;
        if (clip.ReadySamples is not { } samples)
        {
            // The game must not wait for a sound that it plays for the first time.
            clip.Prepare();
            return false;
        }
        voice.Channel.LastUpdate = _update;
        var isRound = voice is { Loop: true, Next: null };
        _draft.Add(new Order(voice.Channel, samples, clip.Rate, gain, voice.Pitch, isRound, lowPass, voice.Jump, voice.Time, bus));
        return true;
    }

    public void EndUpdate()
    {
        lock (_lock)
        {
            (_asked, _draft) = (_draft, _asked);
            if (_mixer is not null)
                foreach (var bus in _buses) bus.Follow(_mixer);
            foreach (var order in _draft)
                if (order.Channel.LastUpdate != _update) LetGo(order);
        }
    }

    /// <summary>Called by the sound device for its next samples, left and right in turn.</summary>
    public void Fill(Span<float> stereo)
    {
        stereo.Clear();
        if (_hasFailed) return;
        // An exception on the sound device's own thread would end the whole program.
        try
        {
            Mix(stereo);
        }
        catch (Exception exception)
        {
            _hasFailed = true;
            stereo.Clear();
            Log.Error(exception, "Mixing sound, which is silent from now on");
        }
    }

    private void Mix(Span<float> stereo)
    {
        lock (_lock)
        {
            _buffer++;
            foreach (var bus in _buses)
                if (bus.IsHeard) bus.Open(stereo.Length);
            if (!_isPaused) Mix(_asked, stereo);
            Mix(_leaving, stereo);
            foreach (var order in _leaving) order.Channel.IsLeaving = false;
            _leaving.Clear();
            for (var i = _buses.Length - 1; i >= 0; i--)
                if (_buses[i].IsHeard) _buses[i].Close(stereo);
        }
        foreach (ref var sample in stereo) sample = SoundClip.Bend(sample);
    }

    /// <summary>A sound that breaks off clicks: it gets one more buffer to fade away.</summary>
    private void LetGo(in Order order)
    {
        if (order.Channel.IsLeaving) return;
        order.Channel.IsLeaving = true;
        _leaving.Add(order with { Gain = 0 });
    }

    private void Mix(List<Order> orders, Span<float> stereo)
    {
        foreach (var order in orders)
        {
            // A sound that was stopped and taken up again within one buffer of samples is in both lists, but must be mixed
            // only once.
            if (order.Channel.LastBuffer == _buffer) continue;
            order.Channel.LastBuffer = _buffer;
            order.Channel.Mix(order, order.Bus is null ? stereo : order.Bus.Target(stereo), sampleRate);
        }
    }

    internal readonly record struct Order(
        SoundChannel Channel, short[] Samples, int Rate, float Gain, float Pitch, bool Loop, float LowPass, int Jump, float Time,
        SoundBus? Bus);
}
