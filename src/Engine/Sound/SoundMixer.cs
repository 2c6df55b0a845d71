namespace Farmstead.Engine;

/// <summary>
/// All voices that play sounds, and their way to the loudspeaker. The game changes voices freely during a frame; at its end the
/// sound thread gets everything at once.
/// </summary>
public sealed class SoundMixer : IDisposable
{
    /// <summary>
    /// The fewest seconds between two starts of the same sound: closer ones would be heard as a single, louder one.
    /// </summary>
    private const float StartDistance = 0.035f;

    /// <summary>
    /// The most seconds that a sound may wait for others of its kind: three in a row can be told apart, more are only a noise.
    /// </summary>
    private const float LongestWait = 2.5f * StartDistance;

    /// <summary>
    /// Seconds after which the samples of a long sound are forgotten: who only pauses the music need not wait for it again.
    /// </summary>
    private const float Patience = 10;

    private readonly ISoundOutput _output;
    private readonly SoundThread _thread;
    private readonly List<Voice> _playing = [];
    private readonly List<SoundClip> _expected = [];
    private readonly Dictionary<SoundClip, double> _nextStarts = [];
    private readonly Dictionary<SoundClip, double> _longClips = [];
    private Dictionary<MixerGroup, SoundBus> _buses = [];
    private double _time;

    internal SoundMixer(ISoundOutput output)
    {
        _output = output;
        _thread = new SoundThread(output.SampleRate);
        output.Start(_thread.Fill);
    }

    /// <summary>The groups of sounds and their volumes; without a mixer every voice is heard as it is.</summary>
    public Mixer? Mixer
    {
        get;
        set
        {
            if (field == value) return;
            field = value;
            _buses = value is null ? [] : SoundBus.Create(value, _output.SampleRate);
            _thread.SetBuses(value, [.. _buses.Values.Distinct()]);
        }
    }

    /// <summary>Whether all sound stands still, as while the game is paused.</summary>
    public bool IsPaused
    {
        get => _thread.IsPaused;
        set => _thread.IsPaused = value;
    }

    public Voice CreateVoice() => new(this);

    /// <summary>
    /// Has a sound ready before it is played, so that its first play is heard from the beginning. Long sounds begin when they
    /// are ready.
    /// </summary>
    public void Prepare(SoundClip clip)
    {
        if (!clip.IsLong) _expected.Add(clip);
    }

    public void Dispose() => _output.Dispose();

    internal void Add(Voice voice)
    {
        if (!_playing.Contains(voice)) _playing.Add(voice);
    }

    /// <summary>
    /// Lets a sound wait until others of its kind have started; false when there are too many of them at once.
    /// </summary>
    internal bool TryQueue(SoundClip clip, out float wait)
    {
        wait = (float)Math.Max(_nextStarts.GetValueOrDefault(clip) - _time, 0);
        var isHeard = wait < LongestWait;
        if (isHeard) _nextStarts[clip] = _time + wait + StartDistance;
        else wait = 0;
        return isHeard;
    }

    /// <summary>
    /// Lets all sounds that play run on by a frame's time, and tells the sound thread what to play from now on.
    /// </summary>
    internal void Step(float delta)
    {
        if (_output.IsOpen) PrepareExpected();
        _thread.BeginUpdate();
        for (var i = _playing.Count - 1; i >= 0; i--)
        {
            var voice = _playing[i];
            if (!voice.IsPlaying)
            {
                _playing.RemoveAt(i);
                continue;
            }
            // A new sound goes to the sound thread before its time runs on, or it would be heard without its beginning.
            if (IsReady(voice)) voice.Advance(delta);
        }
        _thread.EndUpdate();
        _time += delta;
        ForgetLongClips();
    }

    /// <summary>
    /// Hands a sound that plays to the sound thread; false for a long one that is still being computed and must not run on yet.
    /// </summary>
    private bool IsReady(Voice voice)
    {
        if (!_output.IsOpen || voice.IsLost) return true;
        var clip = voice.Clip!;
        if (clip.IsLong) _longClips[clip] = _time;
        var bus = voice.Group is null ? null : _buses.GetValueOrDefault(voice.Group);
        return _thread.Play(voice, voice.Volume * (Mixer?.Gain(voice.Group) ?? 1), Mixer?.LowPass(voice.Group) ?? 0, bus)
            || !clip.IsLong;
    }

    private void ForgetLongClips()
    {
        foreach (var (clip, lastPlay) in _longClips)
        {
            // A sound that is still being computed is forgotten when it is finished.
            if (_time - lastPlay < Patience || clip.ReadySamples is null) continue;
            clip.Forget();
            _longClips.Remove(clip);
        }
    }

    private void PrepareExpected()
    {
        foreach (var clip in _expected) clip.Prepare();
        _expected.Clear();
    }
}
