namespace Farmstead.Levels;

/// <summary>The steps that are taken when a new level is asked for, such as removing the old one.</summary>
[Flags]
public enum CommonLevelCreateConfig
{
    None = 0,
    DestroyOldLevel = 1,
    CreateNewLevel = 2,
    ApplyLocationSkybox = 4,
    ApplyLocationEnvironmentColor = 8,
    ApplyLocationFog = 16,
    InitializeLevel = 32,
    ApplyCameraColor = 64,
    All = -1,
}

/// <summary>A request to make a level for the player: which one, and how.</summary>
public class CommonCreateLevelInfo
{
    public static CommonCreateLevelInfo Default => new();

    /// <summary>The location of the level; none means where the player is.</summary>
    public CommonLocationInfo? LocationInfo { get; set; }

    /// <summary>The level to make; none means the one at which the player is.</summary>
    public CommonLevelInfo? LevelInfo { get; set; }

    public CommonLevelCreateConfig Config { get; set; } = CommonLevelCreateConfig.All;

    /// <summary>Whether the player has won the level before and plays it once more.</summary>
    public bool IsLevelReplay { get; set; }

    /// <summary>Whether the level's template may still have to be loaded.</summary>
    public bool ShouldLoadAsync { get; set; }
}
