namespace Farmstead.Audio;

/// <summary>A volume of sounds that players set for themselves.</summary>
[Authored]
public sealed class EntitySetup
{
    /// <summary>The name of the volume in the statistics.</summary>
    public string AnalyticsName { get; set; } = "";

    /// <summary>
    /// The mixer group that this volume turns up and down. The group's name finds the saved volume: a renamed group starts
    /// anew.
    /// </summary>
    public MixerGroup? MixerGroup { get; set; }

    /// <summary>The number of the mixer that holds this volume, and the decibels that a new player starts with.</summary>
    public AudioParameter VolumeInfo { get; set; } = new();

    /// <summary>The record that held this volume in earlier versions.</summary>
    public Type? OldSaveType { get; set; }
}
