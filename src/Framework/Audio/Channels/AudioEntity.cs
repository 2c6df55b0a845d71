using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Audio;

/// <summary>The parts of the sound system that belong to a volume which players set, such as that of the music.</summary>
public readonly record struct AudioSystemEntityInfo(
    EntitySetup Config, AudioEntityData SaveData, GroupContainer GroupContainer, Mixer Mixer);

/// <summary>
/// A volume channel, which the player sets and switches. Both are one thing: at 0 the channel is off and its sounds pause, and
/// switched on again it has the full volume.
/// </summary>
public sealed class AudioEntity(AudioSystemEntityInfo info) : IStateController<bool>
{
    private readonly AudioSystemExternalImplementation _implementation = new DummyAudioSystemExternalImplementation();
    private readonly AudioEntityData _saveData = info.SaveData;
    private int _entityId;

    /// <summary>Raised whenever one of the player's volumes is switched on or off, even if it was so already.</summary>
    public event Action<bool>? OnStateChangedEvent;

    public EntitySetup Config { get; } = info.Config;

    public GroupContainer Group { get; } = info.GroupContainer;

    public Mixer Mixer { get; } = info.Mixer;

    /// <summary>The volume that the player has chosen, from 0 to 1, as a slider shows it.</summary>
    public ChangeableValue<float> Volume => _saveData.Volume;

    public bool StateValue => IsAudioEnabled;

    public bool IsAudioEnabled
    {
        get => _saveData.IsEnabled;
        set
        {
            // The volume and its on-off switch change each other: the switch is saved first, so that this does not go on for
            // ever.
            _saveData.IsEnabled = value;
            Group.SwitchActiveMixerGroup(new AudioActivity(_entityId, value, GroupSwitchType.Temporary));
            RefreshAvailability();
            OnStateChangedEvent?.Invoke(value);
        }
    }

    /// <summary>The volume in percent.</summary>
    public int AnalyticsVolume => MathUtils.RoundToInt(Volume.Value * 100);

    public void Initialize()
    {
        _entityId = AudioActivity.NewOwner();
        if (_saveData.IsFirstLaunch)
        {
            _saveData.IsFirstLaunch = false;
            Volume.Value = AudioUtils.DecibelsToVolume(Config.VolumeInfo.Value);
        }
        Volume.OnValueChangedEvent += OnVolumeChanged;
        IsAudioEnabled = Volume.Value > 0;
    }

    public void SwitchAudioAvailability() => IsAudioEnabled = !IsAudioEnabled;

    public void RefreshAvailability()
    {
        if (IsAudioEnabled && IsSilent(Volume.Value)) Volume.Value = 1;
        RefreshVolume();
    }

    /// <summary>Hands the volume that the player has set to the sound mixer.</summary>
    public void RefreshVolume()
    {
        if (!IsAudioEnabled) Volume.Value = 0;
        Mixer.Set(Config.VolumeInfo.ParameterName, AudioUtils.VolumeToDecibels(Volume.Value));
    }

    public void SwitchSessionActivity(bool isActive) => _implementation.SwitchSessionActivity(isActive);

    private static bool IsSilent(float volume) => MathUtils.IsEquals(volume, 0);

    private void OnVolumeChanged(float volume)
    {
        if (IsSilent(volume) == IsAudioEnabled) IsAudioEnabled = !IsAudioEnabled;
        RefreshVolume();
    }
}
