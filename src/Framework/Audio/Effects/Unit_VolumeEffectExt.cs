namespace Farmstead.Audio;

/// <summary>Turns one playing sound down or up, and may silence it at the end.</summary>
public sealed class Unit_VolumeEffectExt : AudioEffectExtBase
{
    /// <summary>
    /// The name of the volume layer in which a sound fades. The sound must have such a layer: it always has "Unit".
    /// </summary>
    [Authored] private string _key = AudioSystemSource.UnitVolumeKey;

    [Authored] private AudioSystemUnit? _unit;
    [Authored] private Volume _applyData = new();
    [Authored] private Volume _resetData = new();

    /// <summary>In which way the sound is switched off or on when its fading is over; none leaves the sound as it is.</summary>
    [Authored] private GroupSwitchType _finalSwitchType;

    /// <summary>Whether the sound is still heard after the fading.</summary>
    [Authored] private bool _finalSwitchActivity;

    private readonly int _owner = AudioActivity.NewOwner();

    public override void Apply(bool isForce) => Fade(_applyData, isForce, () => Switch(_finalSwitchActivity));

    public override void Reset(bool isForce)
    {
        Switch(!_finalSwitchActivity);
        Fade(_resetData, isForce, null);
    }

    private void Fade(Volume data, bool isForce, Action? callback)
    {
        if (!AudioSystemManager.Instance.TryGetExisted(_unit, out var source)) return;
        var duration = isForce ? 0 : data.PlaySetup.Duration;
        source.ApplyVolume(new ApplyVolumeInfo(_key, data.Value, duration, data.PlaySetup.Curve, callback));
    }

    private void Switch(bool isActive)
    {
        if (AudioSystemManager.Instance.TryGetExisted(_unit, out var source))
            source.SwitchActivity(new AudioActivity(_owner, isActive, _finalSwitchType));
    }

    /// <summary>The volume to which a sound fades, and the way there.</summary>
    [Authored]
    public sealed class Volume
    {
        /// <summary>The volume that the sound fades to: 0 is silent, 1 as loud as recorded.</summary>
        [Authored(Signed = true)] public float Value { get; set; } = 1;

        public AudioEffectPlaySetup PlaySetup { get; set; } = new();
    }
}
