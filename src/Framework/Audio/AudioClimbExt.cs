namespace Farmstead.Audio;

/// <summary>Lets a sound be the higher the nearer something is to its goal, whose own sound then ends the scale.</summary>
public sealed class AudioClimbExt : AudioPitchExt
{
    private static readonly int[] HalfTones = [-12, -10, -8, -5, -3, 0, 2, 4, 7, 9];

    /// <summary>The share of the way to the goal that is behind, from 0 to 1: whoever plays the sound says so before.</summary>
    public float Progress { get; set; }

    internal override float NextPitch() =>
        PitchOf(HalfTones[Math.Clamp((int)(Progress * HalfTones.Length), 0, HalfTones.Length - 1)]);
}
