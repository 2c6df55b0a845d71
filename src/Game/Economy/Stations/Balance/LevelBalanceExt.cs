using Farmstead.Levels;

namespace Farmstead.Economy;

/// <summary>Gives the level tables of prices and incomes. Without them each station needs its own.</summary>
public sealed class LevelBalanceExt : LocalLevelExt
{
    [Authored] private LevelBalanceConfig? _config;

    public LevelBalanceConfig? Config => _config;

    /// <summary>
    /// Finds the stations for which the level's tables of prices and incomes are too short: they would silently take the last
    /// row.
    /// </summary>
    public IEnumerable<string> FindMissingRows(IReadOnlyList<StationContainer> stations)
    {
        if (_config is null) yield break;
        var prices = _config.GetExt<StationPriceBalanceConfigExt>()?.Prices.Count ?? int.MaxValue;
        var incomes = _config.GetExt<StationIncomeBalanceConfigExt>()?.Incomes.Count ?? int.MaxValue;
        for (var i = 0; i < stations.Count; i++)
        {
            if (!stations[i].IsComplete) continue;
            var (row, own) = (stations[i].BalanceRow(i), stations[i].LevelStationConfig);
            if (row >= prices && own.OverridePriceInfo.InitialCost <= 0)
                yield return $"The station {stations[i].Object.Name} has no row among the {prices} \"prices\" of {_config.AssetPath}.";
            if (row >= incomes && own.OverrideInitialIncome <= 0)
                yield return $"The station {stations[i].Object.Name} has no row among the {incomes} \"incomes\" of {_config.AssetPath}.";
        }
    }
}
