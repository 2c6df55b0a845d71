namespace Farmstead.Audio;

/// <summary>
/// Lets a sound that is played several times in quick succession climb and come down again, in steps that fit every tune.
/// </summary>
public sealed class AudioRowExt : AudioPitchExt
{
    private static readonly int[] HalfTones = [0, 2, 4, 7, 9, 12, 9, 7, 4, 2];

    /// <summary>The seconds without a play after which a sound begins a new row of pitches.</summary>
    [Authored] private float _rest = 0.6f;

    private double _lastTime = double.NegativeInfinity;
    private int _step;

    internal override float NextPitch()
    {
        _step = Clock.UnscaledTime - _lastTime <= _rest ? (_step + 1) % HalfTones.Length : 0;
        _lastTime = Clock.UnscaledTime;
        return PitchOf(HalfTones[_step]);
    }
}
