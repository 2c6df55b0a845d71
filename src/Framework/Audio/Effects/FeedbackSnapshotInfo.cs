using Farmstead.Outside;

namespace Farmstead.Audio;

/// <summary>A change of the game's sound for a while, and the vibration in the player's hand as it begins.</summary>
[Authored]
public sealed class FeedbackSnapshotInfo
{
    public AudioEffectsConfig? AudioEffect { get; set; }

    public ImpactFeedback TapticEffect { get; set; } = ImpactFeedback.None;

    public void Apply()
    {
        AudioUtils.Apply(AudioEffect, isForce: false);
        if (TapticEffect != ImpactFeedback.None) TapticManager.Instance.Impact(TapticEffect);
    }

    public void Reset() => AudioUtils.Reset(AudioEffect, isForce: false);
}
