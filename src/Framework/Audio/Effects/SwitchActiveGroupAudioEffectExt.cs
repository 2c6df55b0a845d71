namespace Farmstead.Audio;

/// <summary>Fades a group of sounds out before it is silenced, and in after it was let go.</summary>
public sealed class SwitchActiveGroupAudioEffectExt : AudioEffectExtBase
{
    [Authored] private MixerGroup? _mixerGroup;

    /// <summary>Whether the sounds of a silenced group go on where they were, or begin anew.</summary>
    [Authored] private GroupSwitchType _switchType = GroupSwitchType.Temporary;

    /// <summary>Whether the group of sounds is heard only while the effect lasts, or silenced only then.</summary>
    [Authored] private bool _applyActivity;

    /// <summary>The volume that the group of sounds fades to.</summary>
    [Authored] private EffectParameter _volumeInfo = new();

    private readonly int _owner = AudioActivity.NewOwner();

    public override void Apply(bool isForce) => Switch(_applyActivity, new ApplyEffectInfo(_volumeInfo, true, isForce));

    public override void Reset(bool isForce) => Switch(!_applyActivity, new ApplyEffectInfo(_volumeInfo, false, isForce));

    private static float UsualVolume(AudioParameter volume) =>
        AudioSystemManager.Instance.TryGetAudioEffect(volume, out var effect) ? effect.DefaultValue : 0;

    private void Switch(bool isActive, ApplyEffectInfo fade)
    {
        if (isActive) SwitchGroup(true);
        AudioSystemManager.Instance.ApplyEffect(isActive
            ? fade with { Target = UsualVolume(fade.ParameterInfo) }
            : fade with { Target = Mixer.SilentDecibels, Callback = () => SwitchGroup(false) });
    }

    private void SwitchGroup(bool isActive) =>
        AudioSystemManager.Instance.SwitchMixerGroup(_mixerGroup, new AudioActivity(_owner, isActive, _switchType));
}
