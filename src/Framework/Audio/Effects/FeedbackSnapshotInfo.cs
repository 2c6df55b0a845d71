namespace Farmstead.Audio;

/// <summary>How the game sounds for a while.</summary>
[Authored]
public sealed class FeedbackSnapshotInfo
{
    public AudioEffectsConfig? AudioEffect { get; set; }

    public void Apply() => AudioUtils.Apply(AudioEffect, isForce: false);

    public void Reset() => AudioUtils.Reset(AudioEffect, isForce: false);
}
