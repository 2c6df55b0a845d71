using Farmstead.Levels;
using Farmstead.Rewards;

namespace Farmstead.Service;

// Others already hold these. Whoever writes one of them takes it out of this file.

public sealed class InvestorDirector : LevelControllerMB;

public sealed class VipDirector : LevelControllerMB;

public record struct CarSaveData;

/// <summary>What the investor offers.</summary>
public sealed class InvestorConfig : ConfigAsset
{
    /// <summary>Multiplies the level's income: what the offers are measured by.</summary>
    [Authored] public float ComplexCoefficient { get; private set; } = 2;
}
