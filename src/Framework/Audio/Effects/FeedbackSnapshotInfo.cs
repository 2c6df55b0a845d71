using Farmstead.Outside;

namespace Farmstead.Audio;

/// <summary>A change of what is heard and felt of the game, for a while.</summary>
[Authored]
public sealed class FeedbackSnapshotInfo
{
    public AudioEffectsConfig? AudioEffect { get; set; }

    public HapticEffectConfig? TapticEffect { get; set; }

    public void Apply()
    {
        AudioUtils.Apply(AudioEffect, isForce: false);
        TapticManager.Instance.ApplyEffect(TapticEffect);
    }

    public void Reset()
    {
        AudioUtils.Reset(AudioEffect, isForce: false);
        TapticManager.Instance.ResetEffect(TapticEffect);
    }
}
