namespace Farmstead.Audio;

/// <summary>Lets a sound system beside the game's own one follow the game's silences.</summary>
public abstract class AudioSystemExternalImplementation
{
    public virtual void SwitchSessionActivity(bool isActive) { }
}

/// <summary>Stands for another sound system where there is none.</summary>
public sealed class DummyAudioSystemExternalImplementation : AudioSystemExternalImplementation;
