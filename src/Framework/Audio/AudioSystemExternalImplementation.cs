namespace Farmstead.Audio;

/// <summary>Lets a sound system beside the game's own one follow the game's silences.</summary>
public abstract class AudioSystemExternalImplementation
{
    public virtual void SwitchSessionActivity(bool isActive) { }
}

/// <summary>Takes the place of an outside sound system when the game has none, and does nothing.</summary>
public sealed class DummyAudioSystemExternalImplementation : AudioSystemExternalImplementation;
