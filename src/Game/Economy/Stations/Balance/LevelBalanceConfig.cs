using System.Diagnostics.CodeAnalysis;
using Farmstead.Core;

namespace Farmstead.Economy;

/// <summary>The tables that a level's stations take their prices and incomes from.</summary>
public sealed class LevelBalanceConfig : ConfigAsset, ISelfChecking
{
    [Authored] public List<LevelBalanceConfigExt> Exts { get; private set; } = [];

    public T? GetExt<T>() where T : LevelBalanceConfigExt => Exts.GetTElement<T>();

    public bool TryGetExt<T>([NotNullWhen(true)] out T? ext) where T : LevelBalanceConfigExt => (ext = GetExt<T>()) is not null;

    /// <summary>Finds stations that cost more than another one and hardly bring anything beside it: a digit is missing.</summary>
    public IEnumerable<string> FindMistakes()
    {
        var rows = (GetExt<StationPriceBalanceConfigExt>()?.Prices ?? [])
            .Zip(GetExt<StationIncomeBalanceConfigExt>()?.Incomes ?? [],
                static (price, income) => (price.BuildCost, Income: income)).ToList();
        foreach (var (i, row) in rows.Index())
            if (rows.Exists(other => other.BuildCost < row.BuildCost && other.Income > 2 * row.Income))
                yield return $"The station in row {i + 1} brings {row.Income}, less than half of what a cheaper one does.";
    }
}

/// <summary>
/// One table of prices or incomes, with a row for each thing of its kind. Whatever stands beyond the last row takes that one.
/// </summary>
[Authored]
public abstract class LevelBalanceConfigExt;

/// <summary>The table of what stations cost.</summary>
public sealed class StationPriceBalanceConfigExt : LevelBalanceConfigExt
{
    /// <summary>The price of building each station, and of raising it for the first time.</summary>
    [Authored(Needed = true)] public List<StationPriceInfo> Prices { get; private set; } = [];
}

/// <summary>A level's table of what its stations earn when they have just been built.</summary>
public sealed class StationIncomeBalanceConfigExt : LevelBalanceConfigExt
{
    /// <summary>What one piece brings at a station that has just been built.</summary>
    [Authored(Needed = true, Least = 1)] public List<double> Incomes { get; private set; } = [];
}

/// <summary>What the level's upgrades cost that name no price of their own, in the order in which they are sold.</summary>
public sealed class UpgradesBalanceConfigExt : LevelBalanceConfigExt
{
    [Authored] public List<double> Prices { get; private set; } = [];
}
