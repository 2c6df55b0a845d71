namespace Farmstead.Engine;

/// <summary>
/// All voices and their way to the loudspeaker. The game changes voices freely during a frame; at its end the sound thread
/// gets everything at once.
/// </summary>
public sealed class SoundMixer : IDisposable
{
    private readonly ISoundOutput _output;
    private readonly SoundThread _thread;
    private readonly List<Voice> _playing = [];
    private readonly List<SoundClip> _expected = [];

    internal SoundMixer(ISoundOutput output)
    {
        _output = output;
        _thread = new SoundThread(output.SampleRate);
        output.Start(_thread.Fill);
    }

    /// <summary>The groups and their volumes; without one every voice is heard as it is.</summary>
    public Mixer? Mixer { get; set; }

    /// <summary>Sound stands still while the game is paused.</summary>
    public bool IsPaused
    {
        get => _thread.IsPaused;
        set => _thread.IsPaused = value;
    }

    public Voice CreateVoice() => new(this);

    /// <summary>Has a clip ready before it is played, so that its first play is heard from the beginning.</summary>
    public void Prepare(SoundClip clip) => _expected.Add(clip);

    public void Dispose() => _output.Dispose();

    internal void Add(Voice voice)
    {
        if (!_playing.Contains(voice)) _playing.Add(voice);
    }

    /// <summary>Lets voices run on and tells the sound thread what to play from now on.</summary>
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
            // Before its time runs on, or it would be heard without its beginning.
            if (_output.IsOpen)
                _thread.Play(voice, voice.Volume * (Mixer?.Gain(voice.Group) ?? 1), Mixer?.LowPass(voice.Group) ?? 0);
            voice.Advance(delta);
        }
        _thread.EndUpdate();
    }

    private void PrepareExpected()
    {
        foreach (var clip in _expected) clip.Prepare();
        _expected.Clear();
    }
}
