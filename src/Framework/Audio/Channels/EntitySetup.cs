namespace Farmstead.Audio;

/// <summary>A volume that players set for themselves.</summary>
[Authored]
public sealed class EntitySetup
{
    /// <summary>The name of the volume in the statistics.</summary>
    public string AnalyticsName { get; set; } = "";

    /// <summary>The group that it turns up and down. Its name finds the saved volume: a renamed group starts anew.</summary>
    public MixerGroup? MixerGroup { get; set; }

    /// <summary>The mixer's number for it, and the decibels that a new player starts with.</summary>
    public AudioParameter VolumeInfo { get; set; } = new();

    /// <summary>The record that held this setting in earlier versions.</summary>
    public Type? OldSaveType { get; set; }
}
