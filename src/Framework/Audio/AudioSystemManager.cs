using System.Diagnostics.CodeAnalysis;
using Farmstead.Configs;
using Farmstead.Services;

namespace Farmstead.Audio;

/// <summary>
/// Plays everything that is heard. Each group of the mixer has a container with its own sources. It needs the player's saved
/// settings: nothing may sound before they are loaded.
/// </summary>
public sealed partial class AudioSystemManager : SingletonComponentAutoCreate<AudioSystemManager>
{
    private readonly Dictionary<MixerGroup, GroupContainer> _groups = [];
    private AudioManagerConfig _config = null!;

    public AudioManagerConfig Config => _config;

    public Mixer? Mixer => _config.Mixer;

    public IReadOnlyDictionary<MixerGroup, GroupContainer> Groups => _groups;

    public override void Initialize()
    {
        base.Initialize();
        // Without a config the game is silent, which the provider reports.
        _config = GameConfigsProvider.Instance.GetConfig<AudioManagerConfig>() ?? new AudioManagerConfig();
        EngineHost.Current.Audio.Mixer = _config.Mixer;
        CreateGroups();
        CreateEntities();
    }

    /// <summary>None when there is nothing to play or its group is silenced.</summary>
    public AudioSystemSource? Play(AudioSystemUnit? unit) => Play(unit, out _);

    public AudioSystemSource? Play(AudioSystemUnit? unit, out AudioPlayResult result)
    {
        result = AudioPlayResult.EmptyUnit;
        return Container(unit)?.Play(unit, out result);
    }

    /// <summary>The source that already plays the unit, which simply goes on; else a new play.</summary>
    public AudioSystemSource? PlayExisted(AudioSystemUnit? unit) => Container(unit)?.PlayExisted(unit, out _);

    public bool TryGetExisted(AudioSystemUnit? unit, [NotNullWhen(true)] out AudioSystemSource? source)
    {
        source = null;
        return Container(unit) is { } container && container.TryGetExisted(unit, out source);
    }

    public void Stop(AudioSystemUnit? unit) => Container(unit)?.Stop(unit);

    /// <summary>Stops everything that plays the source's unit.</summary>
    public void Stop(AudioSystemSource? source) => Stop(source?.Unit);

    public void SwitchAllGroups(AudioActivity activity)
    {
        foreach (var group in _groups.Values) group.SwitchActiveMixerGroup(activity);
    }

    public void SwitchMixerGroup(MixerGroup? group, AudioActivity activity) => Container(group)?.SwitchActiveMixerGroup(activity);

    protected override void OnUpdate()
    {
        foreach (var group in _groups.Values) group.Update(Clock.Delta);
    }

    private GroupContainer? Container(AudioSystemUnit? unit) => Container(unit?.MixerGroup);

    private GroupContainer? Container(MixerGroup? group) => group is null ? null : _groups.GetValueOrDefault(group);

    private void CreateGroups()
    {
        if (Mixer is null || _config.MasterMixerGroup is not { } master) return;
        foreach (var group in Mixer.FindGroups(master.Name))
            _groups[group] = new GroupContainer(this, group, Container(group.Parent));
    }
}
