namespace Farmstead.Audio;

/// <summary>A state of a sound source: playing, pausing, fading and so on. Entering it acts on the source's voice.</summary>
public abstract class SourceState
{
    public AudioSourceStateController Controller { get; private set; } = null!;

    public AudioSystemSource Source => Controller.Source;

    /// <summary>The states of a sound source that may follow on this one, tried in this order.</summary>
    public SourceState[] NextStates { get; private set; } = [];

    public abstract bool CanEntry { get; }

    public virtual bool CanExit { get; protected set; }

    protected Voice Sound => Controller.Sound;

    public void Create(AudioSourceStateController controller, params SourceState[] nextStates)
    {
        Controller = controller;
        NextStates = nextStates;
        CreateImpl();
    }

    public void Reset() => ResetImpl();

    public void StateEntry()
    {
        CanExit = false;
        StateEntryImpl();
    }

    public void StateExit() => StateExitImpl();

    protected virtual void CreateImpl() { }

    protected virtual void ResetImpl() { }

    protected virtual void StateEntryImpl() { }

    protected virtual void StateExitImpl() { }
}
