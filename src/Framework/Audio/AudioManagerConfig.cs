namespace Farmstead.Audio;

/// <summary>The sound sources that a mixer group plays with.</summary>
[Authored]
public sealed class AudioGroupCreateInfo
{
    /// <summary>The group of the sound mixer that these sound sources belong to; the common setup needs none.</summary>
    public MixerGroup? Group { get; set; }

    public AudioSystemSource? AudioSourceTemplate { get; set; }
}

/// <summary>The config of the game's sound: its mixer, its volume channels and its sources.</summary>
public sealed class AudioManagerConfig : ConfigAsset, ISelfChecking, ICheckedAmongAll
{
    [Authored] public Mixer? Mixer { get; private set; }

    /// <summary>The mixer group above all others. Groups beside it are never heard.</summary>
    [Authored] public MixerGroup? MasterMixerGroup { get; private set; }

    /// <summary>The volumes of sound that players set.</summary>
    [Authored] public List<EntitySetup> EntitiesSetup { get; private set; } = [];

    /// <summary>Whether every play, stop and switch of a sound is written into the log.</summary>
    [Authored] public bool HasDebug { get; private set; }

    [Authored] public AudioGroupCreateInfo? DefaultGroupCreateInfo { get; private set; }

    /// <summary>The groups of the sound mixer whose sound sources are made from templates of their own.</summary>
    [Authored] public List<AudioGroupCreateInfo> OverrideGroupCreateInfo { get; private set; } = [];

    public AudioGroupCreateInfo? GroupCreateInfo(MixerGroup group) =>
        OverrideGroupCreateInfo.Find(info => info.Group == group) ?? DefaultGroupCreateInfo;

    public IEnumerable<string> FindMistakes()
    {
        if (Mixer is null || MasterMixerGroup is null)
        {
            yield return "Without a mixer and its master group nothing is heard.";
            yield break;
        }
        foreach (var setup in EntitiesSetup)
            if (setup.MixerGroup is null || !Mixer.Groups.Contains(setup.MixerGroup))
                yield return $"The channel {setup.AnalyticsName} needs a group of the mixer.";
    }

    public IEnumerable<string> FindMistakes(IReadOnlyList<ConfigAsset> all) =>
        from unit in all.OfType<AudioSystemUnit>()
        where unit.MixerGroup is not null && Mixer?.Groups.Contains(unit.MixerGroup) == false
        select $"{unit.Name} would never be heard: its group {unit.MixerGroup!.Name} is not in the mixer.";
}
