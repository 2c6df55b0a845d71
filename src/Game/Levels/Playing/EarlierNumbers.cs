using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>
/// What stations and upgrades once cost and brought. Whoever is in the middle of a level that was begun then keeps these numbers
/// to its end.
/// </summary>
public sealed class EarlierNumbersConfig : ConfigAsset
{
    /// <summary>The earlier numbers of each level, by the names of the levels.</summary>
    [Authored] public Dictionary<string, EarlierNumbers> Levels { get; private set; } = [];
}

/// <summary>The factors of one level as they once were. <see cref="LevelSetup"/> says what each of them does.</summary>
[Authored]
public sealed class EarlierNumbers
{
    [Authored(Needed = true)] public double StationsPriceCf { get; private set; } = 1;

    [Authored(Needed = true)] public double AgainPriceCf { get; private set; } = 1;

    [Authored(Needed = true)] public double StationsLaterPriceCf { get; private set; } = 1;

    [Authored(Needed = true)] public double StationsLaterGrowthCf { get; private set; } = 1;

    /// <summary>The factor of what building a station once cost; 0 where it has stayed the same.</summary>
    [Authored] public double StationsBuildPriceCf { get; private set; }

    /// <summary>What upgrades cost, in their order; empty where it has stayed the same.</summary>
    [Authored] public List<double> Upgrades { get; private set; } = [];

    public void Restore(LevelSetup setup, IReadOnlyList<LevelBoosterInfo> upgrades)
    {
        foreach (var (upgrade, price) in upgrades.Zip(Upgrades)) upgrade.Price = price;
        if (StationsBuildPriceCf > 0) setup.StationsBuildPriceCf = StationsBuildPriceCf;
        (setup.StationsPriceCf, setup.AgainPriceCf) = (StationsPriceCf, AgainPriceCf);
        (setup.StationsLaterPriceCf, setup.StationsLaterGrowthCf) = (StationsLaterPriceCf, StationsLaterGrowthCf);
        (setup.PricesPower, setup.IncomesPower) = (1, 1);
    }
}
