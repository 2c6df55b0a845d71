namespace Farmstead.Audio;

/// <summary>Lets a sound system beside the game's own one follow the game's silences.</summary>
public abstract class AudioSystemExternalImplementation
{
    public virtual void SwitchSessionActivity(bool isActive) { }
}

/// <summary>There is no other sound system.</summary>
public sealed class DummyAudioSystemExternalImplementation : AudioSystemExternalImplementation;
