using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Audio;

/// <summary>What a player has set for one volume channel.</summary>
public sealed class AudioEntityData
{
    /// <summary>Whether nothing was set yet: the channel begins with its authored volume.</summary>
    public bool IsFirstLaunch { get; set; } = true;

    public bool IsEnabled { get; set; }

    /// <summary>The channel's volume from 0 to 1.</summary>
    public ChangeableValue<float> Volume { get; set; } = new();
}

/// <summary>The player's volumes, by the names of their mixer groups.</summary>
[SaveName("Stovanic.Audio.AudioManagerSaveData")]
public sealed class AudioManagerSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, AudioEntityData> AudioSystemDatas { get; set; } = [];
}

/// <summary>One sound setting as earlier versions saved it. A volume channel takes it over once.</summary>
public abstract class AudioSystemSaveData(string legacyKey) : StovanicSaveData
{
    /// <summary>True at the first launch, and once the settings of an older version were taken over.</summary>
    [StovanicSave] public bool IsFirstLaunch { get; set; } = true;

    [StovanicSave] public bool IsEnabled { get; set; }

    [StovanicSave] public ChangeableValue<float> Volume { get; set; } = new(1);

    /// <summary>Takes over the switch of the first versions, which knew no volumes.</summary>
    public override void SaveMigrate()
    {
        base.SaveMigrate();
        var isEnabled = OutsideServices.Current.LegacySaves.Load<bool?>(legacyKey, ILegacySaves.CommonFile, null);
        IsFirstLaunch = isEnabled is null;
        IsEnabled = isEnabled ?? IsEnabled;
    }
}

[SaveName("MusicAudioSaveData")]
public sealed class MusicAudioSaveData() : AudioSystemSaveData("is_audio_enabled");

[SaveName("SfxAudioSaveData")]
public sealed class SfxAudioSaveData() : AudioSystemSaveData("is_sfx_enabled");
