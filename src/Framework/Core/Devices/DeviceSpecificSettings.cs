namespace Farmstead.Core;

/// <summary>The settings for one class of machines, such as weak ones.</summary>
[Authored]
public sealed class DeviceSpecificInfo
{
    public string QualityName { get; set; } = "";

    /// <summary>Whether the game does without costly effects on machines of this strength.</summary>
    public bool ShouldConsiderWeak { get; set; }

    /// <summary>The most memory, in megabytes, with which a machine counts as one of this strength.</summary>
    public float MaxSystemMemory { get; set; }
}

/// <summary>The kinds of machines that the game runs on, by their strength, the weakest first.</summary>
public sealed class DeviceSpecificSettingsStorage : ConfigAsset
{
    [Authored] public List<DeviceSpecificInfo> QualityInfos { get; private set; } = [];

    /// <summary>The place of this machine in the list of device kinds; -1 when the list is empty.</summary>
    public int QualityIndex => CalculateQuality(Platform.MemoryMegabytes);

    public DeviceSpecificInfo? CurrentDeviceSpecific => QualityIndex is >= 0 and var index ? QualityInfos[index] : null;

    /// <summary>The first kind of device that allows more memory than given, else the last.</summary>
    public int CalculateQuality(float megabytes) =>
        QualityInfos.FindIndex(info => info.MaxSystemMemory > megabytes) is >= 0 and var index ? index : QualityInfos.Count - 1;
}

public sealed class MultiPlatformDeviceSpecificSettingsStorage : MultiPlatformInfo<DeviceSpecificSettingsStorage>
{
    public MultiPlatformDeviceSpecificSettingsStorage() { }

    public MultiPlatformDeviceSpecificSettingsStorage(
        DeviceSpecificSettingsStorage android, DeviceSpecificSettingsStorage ios) : base(android, ios) { }
}
