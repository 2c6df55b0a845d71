namespace Farmstead.Audio;

/// <summary>Says how high a sound is at each play.</summary>
public abstract class AudioPitchExt : AudioSystemUnitExt
{
    /// <summary>The pitch for the play of a sound that begins now.</summary>
    internal abstract float NextPitch();

    private protected static float PitchOf(int halfTones) => MathF.Pow(2, halfTones / 12f);
}
