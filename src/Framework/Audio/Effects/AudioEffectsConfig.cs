namespace Farmstead.Audio;

/// <summary>Changes to the game's sound, such as a lower volume, that come and go together.</summary>
public sealed class AudioEffectsConfig : ConfigAsset
{
    [Authored] public List<AudioEffectExtBase> Effects { get; private set; } = [];
}

/// <summary>One change that an effect makes to the sound.</summary>
public abstract class AudioEffectExtBase
{
    /// <param name="isForce">Whether the sound changes at once, whatever time that would take else.</param>
    public abstract void Apply(bool isForce);

    public abstract void Reset(bool isForce);
}
