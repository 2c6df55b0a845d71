namespace Farmstead.Audio;

/// <summary>Decides what a sound source does: play, pause, stop, fade out.</summary>
public sealed class AudioSourceStateController
{
    private readonly List<SourceState> _states;
    private readonly SourceState _startState;
    private SourceState? _currentState;

    public AudioSourceStateController(AudioSystemSource source, Voice sound)
    {
        Source = source;
        Sound = sound;
        var (start, playing, stopped) = (new StartSourceState(), new PlayingSourceState(), new StoppedSourceState());
        var (smoothDisable, disable) = (new SmoothDisableSourceState(), new DisableSourceState());
        var (pause, resume) = (new PauseSourceState(), new ResumeSourceState());
        _startState = start;
        _states = [start, playing, stopped, smoothDisable, disable, pause, resume];
        start.Create(this, playing);
        playing.Create(this, stopped, smoothDisable, pause);
        stopped.Create(this, playing);
        smoothDisable.Create(this, disable);
        disable.Create(this);
        pause.Create(this, stopped, resume);
        resume.Create(this, playing);
    }

    public AudioSystemSource Source { get; }

    public Voice Sound { get; }

    /// <summary>The place where a pause has stopped the sound, in seconds; -1 for none.</summary>
    public float PauseTime { get; set; } = -1;

    public void Reset()
    {
        foreach (var state in _states) state.Reset();
        ChangeState(_startState);
    }

    /// <summary>Takes the sound source to the first next state that may be entered; false when there is none.</summary>
    public bool TryChangeState()
    {
        if (_currentState is not { CanExit: true } current) return false;
        foreach (var next in current.NextStates)
        {
            if (!next.CanEntry) continue;
            ChangeState(next);
            return true;
        }
        return false;
    }

    public void ChangeState(SourceState state)
    {
        _currentState?.StateExit();
        // Entering a state of the sound source may already lead on to the next one, so the field is set first.
        _currentState = state;
        state.StateEntry();
    }

    public T? GetState<T>() where T : SourceState => _states.OfType<T>().FirstOrDefault();

    public void SavePauseTime() => PauseTime = Sound.Time;

    public void ApplyPauseTime()
    {
        Sound.Time = PauseTime;
        PauseTime = -1;
    }
}
