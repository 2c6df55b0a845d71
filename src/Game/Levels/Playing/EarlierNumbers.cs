using Farmstead.Economy;

namespace Farmstead.Levels;

/// <summary>
/// What stations and upgrades once cost and brought. Whoever is in the middle of a level that was begun then keeps these numbers
/// to its end.
/// </summary>
public sealed class EarlierNumbersConfig : ConfigAsset, ISelfChecking
{
    /// <summary>The numbers that each change has replaced, by the names of their levels. The first change comes first.</summary>
    [Authored] public List<Dictionary<string, EarlierNumbers>> Changes { get; private set; } = [];

    public IEnumerable<string> FindMistakes()
    {
        if (Changes.Count != LevelSaveData.LatestNumbers)
            yield return $"There are {Changes.Count} \"changes\", but LevelSaveData.LatestNumbers is {LevelSaveData.LatestNumbers}: players would get the wrong numbers.";
    }

    /// <summary>Gives a level the numbers that it had before some of the changes.</summary>
    /// <param name="known">How many changes there had been when the player began the level.</param>
    public void Restore(string level, int known, LevelSetup setup, IReadOnlyList<LevelBoosterInfo> upgrades)
    {
        // Back through time: an earlier change may have left alone what a later one replaced.
        foreach (var change in Changes.Skip(known).Reverse())
            if (change.TryGetValue(level, out var numbers)) numbers.Restore(setup, upgrades);
    }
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

    [Authored(Needed = true)] public double PricesPower { get; private set; } = 1;

    [Authored(Needed = true)] public double IncomesPower { get; private set; } = 1;

    /// <summary>What upgrades cost in the end, in their order; empty where it has stayed the same.</summary>
    [Authored] public List<double> Upgrades { get; private set; } = [];

    public void Restore(LevelSetup setup, IReadOnlyList<LevelBoosterInfo> upgrades)
    {
        foreach (var (upgrade, price) in upgrades.Zip(Upgrades)) upgrade.Price = price;
        if (Upgrades.Count > 0) (setup.UpgradesPriceCf, setup.UpgradesGrowthCf) = (1, 1);
        if (StationsBuildPriceCf > 0) setup.StationsBuildPriceCf = StationsBuildPriceCf;
        (setup.StationsPriceCf, setup.AgainPriceCf) = (StationsPriceCf, AgainPriceCf);
        (setup.StationsLaterPriceCf, setup.StationsLaterGrowthCf) = (StationsLaterPriceCf, StationsLaterGrowthCf);
        (setup.PricesPower, setup.IncomesPower) = (PricesPower, IncomesPower);
    }
}
