using System.Diagnostics.CodeAnalysis;
using Farmstead.Configs;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Audio;

/// <summary>
/// Plays all sounds of the game. Each group of the mixer has a container with its own sources. The player's saved settings are
/// needed: nothing may sound before they are loaded.
/// </summary>
public sealed class AudioSystemManager : SingletonComponentAutoCreate<AudioSystemManager>
{
    private readonly Dictionary<MixerGroup, GroupContainer> _groups = [];
    private readonly List<AudioEntity> _entities = [];
    private readonly Dictionary<string, AudioEffect> _effects = [];
    private AudioManagerConfig _config = null!;

    public AudioManagerConfig Config => _config;

    public Mixer? Mixer => _config.Mixer;

    public IReadOnlyDictionary<MixerGroup, GroupContainer> Groups => _groups;

    /// <summary>The volumes that players can set, such as that of the music, in the config's order.</summary>
    public IReadOnlyList<AudioEntity> Entities => _entities;

    public override void Initialize()
    {
        // Without a sound config the game is silent; the provider of configs reports that it is missing.
        _config = GameConfigsProvider.Instance.GetConfig<AudioManagerConfig>() ?? new AudioManagerConfig();
        EngineHost.Current.Audio.Mixer = _config.Mixer;
        CreateGroups();
        CreateEntities();
    }

    /// <summary>Plays a sound; none when there is nothing to play or its group is silenced.</summary>
    public AudioSystemSource? Play(AudioSystemUnit? unit) => Play(unit, out _);

    public AudioSystemSource? Play(AudioSystemUnit? unit, out AudioPlayResult result)
    {
        result = AudioPlayResult.EmptyUnit;
        return Container(unit)?.Play(unit, out result);
    }

    /// <summary>
    /// Lets a sound that already plays simply go on, or else starts it; the answer is the source that plays the sound.
    /// </summary>
    public AudioSystemSource? PlayExisted(AudioSystemUnit? unit) => Container(unit)?.PlayExisted(unit, out _);

    public bool TryGetExisted(AudioSystemUnit? unit, [NotNullWhen(true)] out AudioSystemSource? source)
    {
        source = null;
        return Container(unit) is { } container && container.TryGetExisted(unit, out source);
    }

    public void Stop(AudioSystemUnit? unit) => Container(unit)?.Stop(unit);

    /// <summary>Stops every source that plays the same sound as this one.</summary>
    public void Stop(AudioSystemSource? source) => Stop(source?.Unit);

    /// <summary>Gives back the memory of sounds that have ended. Later ones make new sources.</summary>
    public void DestroyFreeSources()
    {
        foreach (var group in _groups.Values) group.DestroyFreeSources();
    }

    public void SwitchAllGroups(AudioActivity activity)
    {
        foreach (var group in _groups.Values) group.SwitchActiveMixerGroup(activity);
    }

    public void SwitchMixerGroup(MixerGroup? group, AudioActivity activity) => Container(group)?.SwitchActiveMixerGroup(activity);

    /// <summary>The volume channel of a mixer group; none when players cannot set its volume.</summary>
    public AudioEntity? GetEntity(MixerGroup? group) => _entities.Find(entity => entity.Group.Group == group);

    /// <summary>Pauses the whole game's sound, as under an advertisement, or lets it go on.</summary>
    public void SwitchSessionActivity(bool isActive)
    {
        if (!isActive) SwitchAllGroups(AudioActivity.SwitchSession);
        foreach (var entity in _entities) entity.SwitchSessionActivity(isActive);
        if (isActive) SwitchAllGroups(AudioActivity.SwitchSession with { IsActive = true });
    }

    public void ApplyEffect(AudioEffectsConfig? config, bool isForce)
    {
        foreach (var effect in config?.Effects ?? []) effect.Apply(isForce);
    }

    public void ResetEffect(AudioEffectsConfig? config, bool isForce)
    {
        foreach (var effect in config?.Effects ?? []) effect.Reset(isForce);
    }

    public void ApplyEffect(EffectParameter effect, bool isForce, Action? callback) =>
        ApplyEffect(new ApplyEffectInfo(effect, isApply: true, isForce) { Callback = callback });

    public void ResetEffect(EffectParameter effect, bool isForce, Action? callback)
    {
        var info = new ApplyEffectInfo(effect, isApply: false, isForce) { Callback = callback };
        ApplyEffect(TryGetAudioEffect(effect.Parameter, out var changed) ? info with { Target = changed.DefaultValue } : info);
    }

    /// <summary>Changes a number of the mixer over time. Without a number to change, the callback runs at once.</summary>
    public void ApplyEffect(ApplyEffectInfo info)
    {
        if (TryGetAudioEffect(info.ParameterInfo, out var effect)) effect.SetEffect(info);
        else info.Callback?.Invoke();
    }

    /// <summary>
    /// Finds the effect that joins all wishes for one value of the sound mixer; false when the parameter names none.
    /// </summary>
    public bool TryGetAudioEffect(AudioParameter parameter, [NotNullWhen(true)] out AudioEffect? effect)
    {
        effect = null;
        if (!parameter.IsParameterCorrect || Mixer is null) return false;
        if (_effects.TryGetValue(parameter.ParameterName, out effect)) return true;
        Mixer.TryGet(parameter.ParameterName, out var defaultValue);
        _effects.Add(parameter.ParameterName, effect = new AudioEffect(parameter, Mixer, defaultValue));
        return true;
    }

    /// <summary>Gives all parameters of the mixer their authored values.</summary>
    public void ResetAllEffects()
    {
        foreach (var name in _effects.Keys) Mixer?.Clear(name);
    }

    protected override void OnUpdate()
    {
        foreach (var group in _groups.Values) group.Update(Clock.Delta);
    }

    // The mixer outlives a restart: the next manager would take effects that are still on it for the usual volumes.
    protected override void DestroyImpl() => ResetAllEffects();

    /// <summary>The saved data of a new volume channel, with the settings that an earlier version had saved.</summary>
    private static AudioEntityData TakeOver(Type? oldSaveType)
    {
        var data = new AudioEntityData();
        var saved = StovanicSave.Instance.GetSaveInfoByType(oldSaveType);
        if (saved is not AudioSystemSaveData { IsFirstLaunch: false } old) return data;
        data.IsFirstLaunch = false;
        data.IsEnabled = old.IsEnabled;
        data.Volume.Value = old.Volume.Value;
        old.IsFirstLaunch = true;
        return data;
    }

    private GroupContainer? Container(AudioSystemUnit? unit) => Container(unit?.MixerGroup);

    private GroupContainer? Container(MixerGroup? group) => group is null ? null : _groups.GetValueOrDefault(group);

    private void CreateGroups()
    {
        if (Mixer is null || _config.MasterMixerGroup is not { } master) return;
        foreach (var group in Mixer.FindGroups(master.Name))
            _groups[group] = new GroupContainer(this, group, Container(group.Parent));
    }

    private void CreateEntities()
    {
        var saved = StovanicSave.Instance.GetData<AudioManagerSaveData>()!.AudioSystemDatas;
        foreach (var setup in _config.EntitiesSetup)
        {
            if (Container(setup.MixerGroup) is not { } container) continue;
            var name = container.Group.Name;
            if (!saved.TryGetValue(name, out var data)) saved[name] = data = TakeOver(setup.OldSaveType);
            var entity = new AudioEntity(new AudioSystemEntityInfo(setup, data, container, Mixer!));
            entity.Initialize();
            _entities.Add(entity);
        }
    }
}
