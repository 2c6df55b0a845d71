namespace Farmstead.Economy;

/// <summary>Where a station's prices begin: what it costs to build it, and what to raise it for the first time.</summary>
[Authored(Needed = true)]
public readonly record struct StationPriceInfo(double BuildCost, double InitialCost)
{
    /// <summary>Stands for a station without prices of its own: those in the level's table count.</summary>
    public static readonly StationPriceInfo Empty = new(-1, -1);
}
