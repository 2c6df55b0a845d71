namespace Farmstead.Audio;

/// <summary>Something that a source can be doing. Entering it acts on the voice.</summary>
public abstract class SourceState
{
    public AudioSourceStateController Controller { get; private set; } = null!;

    public AudioSystemSource Source => Controller.Source;

    /// <summary>The states that may follow, tried in this order.</summary>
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
