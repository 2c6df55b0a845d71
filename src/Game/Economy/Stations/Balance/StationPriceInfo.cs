namespace Farmstead.Economy;

/// <summary>Where a station's prices begin: what it costs to build it, and what to raise it for the first time.</summary>
[Authored(Needed = true)]
public readonly record struct StationPriceInfo(double BuildCost, double InitialCost)
{
    /// <summary>No price is set for the station: it comes from elsewhere.</summary>
    public static readonly StationPriceInfo Empty = new(-1, -1);
}
