/*
 * Describes effects on the sound as lists of mixer numbers, so that a single pair of methods can
 * drive many kinds of effect. A concrete type holds one EffectParameter for each number it changes
 * and names them in Parameters; Apply and Reset of ParametersAudioEffectExt walk that list and
 * hand each entry to AudioSystemManager. Reset has to pass the same EffectParameter objects as
 * Apply, because the key that marks a wish can belong to the object. Unit_SwitchEffectExt stands
 * outside this scheme.
 */
namespace Farmstead.Audio;

/// <summary>
/// An effect on the sound that changes certain numbers of the mixer. Each field takes the number that drives the setting of its
/// name; fields left out change nothing.
/// </summary>
public abstract class ParametersAudioEffectExt : AudioEffectExtBase
{
    /// <summary>The numbers of the sound mixer that this effect changes, in the order in which they are changed.</summary>
    protected abstract IEnumerable<EffectParameter> Parameters { get; }

    /// <summary>
    /// Starts the numbers one after another without waiting for a fade: one with a Duration of 2 is
    /// still on its way when the next, which has no ApplyInfo, has already jumped to its value.
    /// With isForce all of them jump, since ApplyEffectInfo then keeps a Duration of 0.
    /// </summary>
    public override void Apply(bool isForce)
    {
        // The null callback means that nothing here learns when a fade is over.
        foreach (var parameter in Parameters) AudioSystemManager.Instance.ApplyEffect(parameter, isForce, null);
    }

    /// <summary>
    /// Takes the wishes back by the same list. Where no key is authored, AudioParameter makes one
    /// at first use and keeps it, so only the same object leads back to its own wish; a fresh
    /// EffectParameter would leave the first share in the product.
    /// </summary>
    public override void Reset(bool isForce)
    {
        foreach (var parameter in Parameters) AudioSystemManager.Instance.ResetEffect(parameter, isForce, null);
    }
}

/// <summary>An effect that changes the volume of a group of sounds.</summary>
public sealed class VolumeAudioEffectExt : ParametersAudioEffectExt
{
    /// <summary>
    /// Until it is authored, its ParameterName is empty and IsParameterCorrect is false.
    /// </summary>
    [Authored] private EffectParameter _volumeInfo = new();

    /// <summary>
    /// The list is built anew at each reading but holds the field's own object, so the key stays
    /// the same from Apply to Reset.
    /// </summary>
    protected override IEnumerable<EffectParameter> Parameters => [_volumeInfo];
}

/// <summary>Can change any number of the mixer.</summary>
public sealed class ParameterAudioEffectExt : ParametersAudioEffectExt
{
    /// <summary>
    /// The ParameterName set in here picks the number; the type of the effect has no say in it.
    /// </summary>
    [Authored] private EffectParameter _effect = new();

    protected override IEnumerable<EffectParameter> Parameters => [_effect];
}

public sealed class DistortionAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _level = new();

    protected override IEnumerable<EffectParameter> Parameters => [_level];
}

/// <summary>An effect that cuts the low notes of the sound.</summary>
public class HighpassSimpleAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _cutoffFreq = new();

    protected override IEnumerable<EffectParameter> Parameters => [_cutoffFreq];
}

public sealed class HighpassAudioEffectExt : HighpassSimpleAudioEffectExt
{
    [Authored] private EffectParameter _resonance = new();

    /// <summary>
    /// The cutoff field is private to the base type and is reached only through base.Parameters.
    /// Without the spread, the resonance alone would change.
    /// </summary>
    protected override IEnumerable<EffectParameter> Parameters => [.. base.Parameters, _resonance];
}

/// <summary>An effect that cuts the high notes of the sound, as through a wall.</summary>
public class LowpassSimpleAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _cutoffFreq = new();

    protected override IEnumerable<EffectParameter> Parameters => [_cutoffFreq];
}

public sealed class LowpassAudioEffectExt : LowpassSimpleAudioEffectExt
{
    [Authored] private EffectParameter _resonance = new();

    /// <summary>
    /// Gives two entries, the inherited cutoff first and then the resonance.
    /// </summary>
    protected override IEnumerable<EffectParameter> Parameters => [.. base.Parameters, _resonance];
}

public sealed class CompressorAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _threshold = new();
    [Authored] private EffectParameter _attack = new();
    [Authored] private EffectParameter _release = new();
    [Authored] private EffectParameter _makeUpGain = new();

    /// <summary>
    /// A new field takes part only once it is listed here, as Apply and Reset never look at the
    /// fields themselves.
    /// </summary>
    protected override IEnumerable<EffectParameter> Parameters => [_threshold, _attack, _release, _makeUpGain];
}

public sealed class FlangeAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _drymix = new();
    [Authored] private EffectParameter _wetmix = new();
    [Authored] private EffectParameter _depth = new();
    [Authored] private EffectParameter _rate = new();

    /// <summary>
    /// Dry and wet mix are separate wishes: raising one does not lower the other, so both values
    /// must be authored to match.
    /// </summary>
    protected override IEnumerable<EffectParameter> Parameters => [_drymix, _wetmix, _depth, _rate];
}

public sealed class EchoAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _delay = new();
    [Authored] private EffectParameter _decay = new();
    [Authored] private EffectParameter _maxChannels = new();
    [Authored] private EffectParameter _drymix = new();
    [Authored] private EffectParameter _wetmix = new();

    protected override IEnumerable<EffectParameter> Parameters => [_delay, _decay, _maxChannels, _drymix, _wetmix];
}

public sealed class NormalizeAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _fadeInTime = new();
    [Authored] private EffectParameter _lowestVolume = new();
    [Authored] private EffectParameter _maximumAmp = new();

    protected override IEnumerable<EffectParameter> Parameters => [_fadeInTime, _lowestVolume, _maximumAmp];
}

public sealed class ParamEQAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _centerFreq = new();
    [Authored] private EffectParameter _octaveRange = new();
    [Authored] private EffectParameter _frequenceGain = new();

    protected override IEnumerable<EffectParameter> Parameters => [_centerFreq, _octaveRange, _frequenceGain];
}

public sealed class PitchShifterAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _pitch = new();
    [Authored] private EffectParameter _fftSize = new();
    [Authored] private EffectParameter _overlap = new();
    [Authored] private EffectParameter _maxChannels = new();

    /// <summary>
    /// Sizes and counts take the same path as volumes: with a Duration they pass through the values
    /// in between, without ApplyInfo they jump.
    /// </summary>
    protected override IEnumerable<EffectParameter> Parameters => [_pitch, _fftSize, _overlap, _maxChannels];
}

public sealed class ChorusAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _dryMix = new();
    [Authored] private EffectParameter _wetMixTrap1 = new();
    [Authored] private EffectParameter _wetMixTrap2 = new();
    [Authored] private EffectParameter _wetMixTrap3 = new();
    [Authored] private EffectParameter _delay = new();
    [Authored] private EffectParameter _rate = new();
    [Authored] private EffectParameter _depth = new();
    [Authored] private EffectParameter _feedback = new();

    /// <summary>
    /// Each of the three wet mixes is a number of its own, with its own target, timing and key.
    /// </summary>
    protected override IEnumerable<EffectParameter> Parameters =>
    [
        _dryMix, _wetMixTrap1, _wetMixTrap2, _wetMixTrap3, _delay, _rate, _depth, _feedback,
    ];
}

public sealed class SFXReverbAudioEffectExt : ParametersAudioEffectExt
{
    [Authored] private EffectParameter _dryLevel = new();
    [Authored] private EffectParameter _room = new();
    [Authored] private EffectParameter _roomHF = new();
    [Authored] private EffectParameter _decayTime = new();
    [Authored] private EffectParameter _decayHFRatio = new();
    [Authored] private EffectParameter _reflections = new();
    [Authored] private EffectParameter _reflectDelay = new();
    [Authored] private EffectParameter _reverb = new();
    [Authored] private EffectParameter _reverbDelay = new();
    [Authored] private EffectParameter _diffusion = new();
    [Authored] private EffectParameter _density = new();
    [Authored] private EffectParameter _hfReference = new();
    [Authored] private EffectParameter _roomLF = new();
    [Authored] private EffectParameter _lfReference = new();

    /// <summary>
    /// Lists all fourteen fields in the order of their declaration. One left out could still be
    /// authored, yet would silently have no effect.
    /// </summary>
    protected override IEnumerable<EffectParameter> Parameters =>
    [
        _dryLevel, _room, _roomHF, _decayTime, _decayHFRatio, _reflections, _reflectDelay, _reverb, _reverbDelay,
        _diffusion, _density, _hfReference, _roomLF, _lfReference,
    ];
}

/// <summary>An effect that is meant for another sound system; in this game's own one it changes nothing.</summary>
public sealed class Unit_SwitchEffectExt : AudioEffectExtBase
{
    public override void Apply(bool isForce) { }

    public override void Reset(bool isForce) { }
}
