namespace Farmstead.Audio;

/// <summary>The sources that a group plays with.</summary>
[Authored]
public sealed class AudioGroupCreateInfo
{
    /// <summary>The group that it counts for; the common one needs none.</summary>
    public MixerGroup? Group { get; set; }

    public AudioSystemSource? AudioSourceTemplate { get; set; }
}

/// <summary>The game's mixer, its volume channels and its sources.</summary>
public sealed class AudioManagerConfig : ConfigAsset, ISelfChecking
{
    [Authored] public Mixer? Mixer { get; private set; }

    /// <summary>The group above all others. Groups beside it are never heard.</summary>
    [Authored] public MixerGroup? MasterMixerGroup { get; private set; }

    /// <summary>The volumes that players set.</summary>
    [Authored] public List<EntitySetup> EntitiesSetup { get; private set; } = [];

    /// <summary>Writes every play, stop and switch into the log.</summary>
    [Authored] public bool HasDebug { get; private set; }

    [Authored] public AudioGroupCreateInfo? DefaultGroupCreateInfo { get; private set; }

    /// <summary>Groups with sources of their own.</summary>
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
}
