namespace Farmstead.Engine;

/// <summary>
/// Plays a small film once: a clip that moves the objects below, figures that begin to move, sounds, and marks that are told to
/// the other components of its object.
/// </summary>
public sealed class TimelinePlayer : Component, IAnimated
{
    /// <summary>Moves the things; its length is that of the film.</summary>
    [Authored] private AnimationClip? _clip;

    /// <summary>The figures in a film that change their animation.</summary>
    [Authored] private List<TimelineFigure> _figures = [];

    [Authored] private List<TimelineSound> _sounds = [];

    [Authored] private List<TimelineMarker> _markers = [];

    private ClipTargets? _targets;
    private float _time;
    private bool _hasBegun;

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds since the film's beginning.</summary>
    public float Time
    {
        get => _time;
        set
        {
            _time = value;
            _hasBegun = false;
        }
    }

    /// <summary>The timeline's sounds, each of which can be muted while it plays.</summary>
    public IReadOnlyList<TimelineSound> Sounds => _sounds;

    /// <summary>Lets the film go on from <see cref="Time"/>.</summary>
    public void Play() => IsPlaying = true;

    /// <summary>Ends the film where it is and silences its sounds.</summary>
    public void Stop()
    {
        IsPlaying = false;
        foreach (var sound in _sounds) sound.Stop();
    }

    void IAnimated.Animate()
    {
        if (!IsPlaying || _clip is null) return;
        var isFirst = !_hasBegun;
        var before = isFirst ? MathF.BitDecrement(_time) : _time;
        _hasBegun = true;
        _time = Math.Min(_time + Clock.Delta, _clip.Length);
        IsPlaying = _time < _clip.Length;

        _targets ??= new ClipTargets(_clip, Object);
        _targets.Apply(_time);
        foreach (var figure in _figures)
            if (IsPassed(figure.Time)) figure.Figure?.Play(figure.Animation);
        foreach (var sound in _sounds)
            if (IsPassed(sound.Time)) sound.Play();
        foreach (var marker in _markers)
        {
            var time = marker.Time ?? _clip.Length;
            if (IsPassed(time) || (isFirst && marker.IsToldLate && time <= before)) Tell(marker);
        }

        bool IsPassed(float time) => time > before && time <= _time;
    }

    protected internal override void OnEnabled() => EngineHost.Current.Animations.Add(this);

    protected internal override void OnDisabled()
    {
        EngineHost.Current.Animations.Remove(this);
        Stop();
    }

    private void Tell(TimelineMarker marker)
    {
        var components = Object.Components;
        for (var i = 0; i < components.Count; i++)
            if (components[i] is ITimelineReceiver && components[i].Exists())
                Lifecycle.Guard(components[i], component => ((ITimelineReceiver)component).OnNotify(marker));
    }
}

/// <summary>A figure in a film that begins an animation at a time.</summary>
[Authored]
public sealed class TimelineFigure
{
    public float Time { get; set; }

    public Skeleton? Figure { get; set; }

    public string Animation { get; set; } = "";
}

/// <summary>A sound in a film that begins at a time.</summary>
public sealed class TimelineSound
{
    [Authored] public float Time { get; private set; }
    [Authored] private SoundClip? _sound;

    /// <summary>The mixer group whose volume holds for a film's sound.</summary>
    [Authored] private MixerGroup? _group;

    private Voice? _voice;
    private bool _isMuted;

    public bool IsMuted
    {
        get => _isMuted;
        set
        {
            _isMuted = value;
            if (_voice is not null) _voice.Volume = value ? 0 : 1;
        }
    }

    internal void Play()
    {
        _voice ??= Audio.CreateVoice();
        _voice.Clip = _sound;
        _voice.Group = _group;
        _voice.Volume = _isMuted ? 0 : 1;
        _voice.Play();
    }

    internal void Stop() => _voice?.Stop();
}

/// <summary>A mark in a film that is told to other components at its time.</summary>
public abstract class TimelineMarker
{
    /// <summary>When a mark on a film's timeline is reported, in seconds; left out, at the film's end.</summary>
    [Authored] public float? Time { get; private set; }

    /// <summary>Whether a mark on a film's timeline is still reported when the film is started behind that moment.</summary>
    public virtual bool IsToldLate => false;
}

/// <summary>A component that is told when the film on its object reaches a mark.</summary>
public interface ITimelineReceiver
{
    void OnNotify(TimelineMarker marker);
}
