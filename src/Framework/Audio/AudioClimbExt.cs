namespace Farmstead.Audio;

/// <summary>Lets a sound be the higher the nearer something is to its goal, whose own sound then ends the scale.</summary>
public sealed class AudioClimbExt : AudioPitchExt
{
    private static readonly int[] HalfTones = [-12, -10, -8, -5, -3, 0, 2, 4, 7, 9];

    /// <summary>
    /// How near to its goal the thing is for which a sound plays, from 0 to 1: that decides how high the sound is. Whoever
    /// plays the sound sets this before.
    /// </summary>
    public float Progress { get; set; }

    internal override float NextPitch() =>
        PitchOf(HalfTones[Math.Clamp((int)(Progress * HalfTones.Length), 0, HalfTones.Length - 1)]);
}
