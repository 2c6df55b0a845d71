namespace Farmstead.Core;

/// <summary>Machines of one strength.</summary>
[Authored]
public sealed class DeviceSpecificInfo
{
    public string QualityName { get; set; } = "";

    /// <summary>Whether the game spares these machines what costs much.</summary>
    public bool ShouldConsiderWeak { get; set; }

    /// <summary>The most memory, in megabytes, with which a machine counts as one of these.</summary>
    public float MaxSystemMemory { get; set; }
}

/// <summary>How strong the machines are that play, the weakest first.</summary>
public sealed class DeviceSpecificSettingsStorage : ConfigAsset
{
    [Authored] public List<DeviceSpecificInfo> QualityInfos { get; private set; } = [];

    /// <summary>The place of the machine's own kind; -1 where none is written.</summary>
    public int QualityIndex => FindQuality(Platform.MemoryMegabytes);

    public DeviceSpecificInfo? CurrentDeviceSpecific => QualityIndex is >= 0 and var index ? QualityInfos[index] : null;

    /// <summary>The first kind of device that has more memory, else the last.</summary>
    public int FindQuality(float megabytes) =>
        QualityInfos.FindIndex(info => info.MaxSystemMemory > megabytes) is >= 0 and var index ? index : QualityInfos.Count - 1;
}

public sealed class MultiPlatformDeviceSpecificSettingsStorage : MultiPlatformInfo<DeviceSpecificSettingsStorage>
{
    public MultiPlatformDeviceSpecificSettingsStorage() { }

    public MultiPlatformDeviceSpecificSettingsStorage(
        DeviceSpecificSettingsStorage android, DeviceSpecificSettingsStorage ios) : base(android, ios) { }
}
