using Farmstead.Core;
using Farmstead.States;

namespace Farmstead.Settings;

/// <summary>The area of the settings window that a setting goes into.</summary>
public enum CommonSettingsUiTag
{
    Default = 0,
    Bottom = 1,
    Top = 2,
    Links = 3,
    Custom1 = 20,
    Custom2 = 21,
    Custom3 = 22,
}

/// <summary>The settings that the player can change, and how they look.</summary>
public sealed class CommonSettingsContainer : ConfigAsset
{
    [Authored] public MultiPlatformInfo<CommonSettingsMultiplatformInfo> Info { get; private set; } = new();
}

/// <summary>The settings for one kind of device.</summary>
[Authored]
public sealed class CommonSettingsMultiplatformInfo
{
    /// <summary>All settings, in the order in which they are shown.</summary>
    public List<CommonSettingsContainerInfo> Infos { get; set; } = [];
}

/// <summary>One setting, with its look.</summary>
[Authored]
public sealed class CommonSettingsContainerInfo
{
    /// <summary>What the setting does.</summary>
    public CommonSettingsElementConfig Config { get; set; } = null!;

    /// <summary>What the setting looks like.</summary>
    public CommonSettingsUiElement Element { get; set; } = null!;

    public CommonSettingsUiTag UiTag { get; set; }
}

/// <summary>The config of one entry in the game's settings: what it does, and its name in the statistics.</summary>
public sealed class CommonSettingsElementConfig : ConfigAsset
{
    [Authored] public CommonSettingsExtBase Ext { get; private set; } = new DummySettingsExt();

    /// <summary>The name of a click on the setting in the statistics; left out, clicks are not counted.</summary>
    [Authored] public string AnalyticsName { get; private set; } = "";
}

/// <summary>An area of a screen into which settings are put.</summary>
[Authored]
public sealed class UiInfo
{
    public Rectangle Root { get; set; } = null!;
}

/// <summary>The areas of a screen in which its settings can be shown.</summary>
public sealed class CommonSettingsUiAreas : ValueContainerByEnum<UiInfo, CommonSettingsUiTag>;
