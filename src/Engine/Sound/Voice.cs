namespace Farmstead.Engine;

/// <summary>Plays one sound at a time. Its time runs with the game's frames, with or without a loudspeaker.</summary>
public sealed class Voice
{
    private readonly SoundMixer _mixer;
    private double _time;

    internal Voice(SoundMixer mixer) => _mixer = mixer;

    public SoundClip? Clip { get; set; }

    public MixerGroup? Group { get; set; }

    /// <summary>How loud the sound is: 0 is silent, 1 as recorded.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>The sound's speed and height: 2 is an octave up.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>What a looping sound goes on with at each end; none begins the same clip again.</summary>
    public Func<SoundClip>? Next { get; set; }

    /// <summary>True at once after playing, false at once after a pause or stop, and when the sound has ended.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>Seconds from the sound's beginning; below 0 while it waits for others of its kind.</summary>
    public float Time
    {
        get => (float)_time;
        set
        {
            _time = value;
            Jump++;
        }
    }

    /// <summary>Whether the sound is one too many of its kind: it runs, but nobody hears it.</summary>
    internal bool IsLost { get; private set; }

    /// <summary>What the sound thread remembers while it plays; it belongs to that thread.</summary>
    internal SoundChannel Channel { get; } = new();

    /// <summary>Grows with each jump to another place, since the sound thread cannot notice jumps by itself.</summary>
    internal int Jump { get; private set; }

    /// <summary>Plays the sound from the beginning, or from where it was paused.</summary>
    public void Play()
    {
        if (Clip is null) return;
        if (IsPlaying) Time = 0;
        IsPlaying = true;
        if (_time == 0)
        {
            var wait = 0f;
            // A sound that plays without end is never left out: it would be missing for good.
            IsLost = !Loop && !_mixer.TryQueue(Clip, out wait);
            _time = -wait * Pitch;
        }
        Jump++;
        _mixer.Add(this);
    }

    public void Pause() => IsPlaying = false;

    /// <summary>Stops the sound. The next play begins at its start.</summary>
    public void Stop()
    {
        IsPlaying = false;
        Time = 0;
    }

    /// <summary>Lets the sound go on by the time of one frame.</summary>
    internal void Advance(float seconds)
    {
        if (Clip is null || Clip.Length <= 0)
        {
            Stop();
            return;
        }
        _time += seconds * Pitch;
        if (_time < Clip.Length) return;
        if (!Loop) Stop();
        else if (Next is null) _time %= Clip.Length;
        else
        {
            Clip = Next();
            Time = 0;
        }
    }
}
