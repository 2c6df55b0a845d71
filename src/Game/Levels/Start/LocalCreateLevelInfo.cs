using Farmstead.Money;

namespace Farmstead.Levels;

/// <summary>A request for a level of the farm, or of an event that has its own.</summary>
public sealed class LocalCreateLevelInfo : CommonCreateLevelInfo
{
    /// <summary>The sequence of levels that the requested level belongs to.</summary>
    public CommonLocationsSettings ProviderConfig { get; set; } = null!;

    public LevelSaveData SaveData { get; set; } = null!;

    /// <summary>The screen with buttons and counters that lies over the level.</summary>
    public LevelScreen Screen { get; set; } = null!;

    /// <summary>The money that is earned and spent in the level.</summary>
    public ICurrencyHandler CurrencyHandler { get; set; } = null!;

    public StartLevelType StartLevelType { get; set; }
}
