namespace Farmstead.Audio;

/// <summary>Says how high each play of a unit sounds.</summary>
public abstract class AudioPitchExt : AudioSystemUnitExt
{
    /// <summary>The pitch of the play that begins now.</summary>
    internal abstract float NextPitch();

    private protected static float PitchOf(int halfTones) => MathF.Pow(2, halfTones / 12f);
}
