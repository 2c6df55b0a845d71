using Farmstead.Saving;

namespace Farmstead.Audio;

/// <summary>The volumes that the player sets, and the silence while something else is heard.</summary>
public sealed partial class AudioSystemManager
{
    private readonly List<AudioEntity> _entities = [];

    /// <summary>The volume channels, in the config's order.</summary>
    public IReadOnlyList<AudioEntity> Entities => _entities;

    /// <summary>The channel of a group; none when players cannot set its volume.</summary>
    public AudioEntity? GetEntity(MixerGroup? group) => _entities.Find(entity => entity.Group.Group == group);

    /// <summary>Pauses the whole game's sound, as under an advertisement, or lets it go on.</summary>
    public void SwitchSessionActivity(bool isActive)
    {
        if (!isActive) SwitchAllGroups(AudioActivity.SwitchSession);
        foreach (var entity in _entities) entity.SwitchSessionActivity(isActive);
        if (isActive) SwitchAllGroups(AudioActivity.SwitchSession with { IsActive = true });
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

    /// <summary>A new channel's data, with what an earlier version had saved.</summary>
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
}
