namespace Farmstead.Economy;

/// <summary>
/// How steeply a place grows from its cheapest station on. 1 is what its tables say; with less, all amounts lie closer together,
/// and the order in which things can be paid stays.
/// </summary>
/// <param name="Prices">The power to which prices are raised, as multiples of the place's lowest one.</param>
/// <param name="Incomes">The same for what one piece brings.</param>
public readonly record struct Steepness(double Prices, double Incomes)
{
    public static readonly Steepness AsWritten = new(1, 1);

    /// <param name="least">The lowest amount of the same kind in the place: it stays as it is.</param>
    public static double Flatten(double amount, double least, double power) => least * Math.Pow(amount / least, power);
}
