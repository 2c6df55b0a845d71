using Farmstead.Core;
using Farmstead.Outside;
using Farmstead.Saving;

namespace Farmstead.Audio;

/// <summary>What is saved of the player's settings for one volume channel.</summary>
public sealed class AudioEntityData
{
    /// <summary>Whether the player has set nothing yet: the volume channel begins with its authored volume.</summary>
    public bool IsFirstLaunch { get; set; } = true;

    public bool IsEnabled { get; set; }

    /// <summary>The volume of the sound channel from 0 to 1.</summary>
    public ChangeableValue<float> Volume { get; set; } = new();
}

/// <summary>What is saved of the player's volumes, by the names of their mixer groups.</summary>
[SaveName("Stovanic.Audio.AudioManagerSaveData")]
public sealed class AudioManagerSaveData : StovanicSaveData
{
    [StovanicSave] public Dictionary<string, AudioEntityData> AudioSystemDatas { get; set; } = [];
}

/// <summary>One sound setting as earlier versions saved it. A volume channel takes it over once.</summary>
public abstract class AudioSystemSaveData(string legacyKey) : StovanicSaveData
{
    /// <summary>
    /// Whether this is the first launch; also true once the sound settings of an older version were taken over.
    /// </summary>
    [StovanicSave] public bool IsFirstLaunch { get; set; } = true;

    [StovanicSave] public bool IsEnabled { get; set; }

    [StovanicSave] public ChangeableValue<float> Volume { get; set; } = new(1);

    /// <summary>Takes over the sound switch of the first versions, which knew no volumes.</summary>
    public override void SaveMigrate()
    {
        var isEnabled = OutsideServices.Current.LegacySaves.Load<bool?>(legacyKey, ILegacySaves.CommonFile, null);
        IsFirstLaunch = isEnabled is null;
        IsEnabled = isEnabled ?? IsEnabled;
    }
}

[SaveName("MusicAudioSaveData")]
public sealed class MusicAudioSaveData() : AudioSystemSaveData("is_audio_enabled");

[SaveName("SfxAudioSaveData")]
public sealed class SfxAudioSaveData() : AudioSystemSaveData("is_sfx_enabled");
