namespace Farmstead.Economy;

/// <summary>How the later levels of a place's stations differ from its first ones.</summary>
/// <param name="Price">How many times dearer the later stations are. The factor rises up to them.</param>
/// <param name="Step">
/// With each of them prices and incomes alike grow so many times more: the place keeps growing to its end, and what was earned
/// before, such as in a night, buys less of it.
/// </param>
public sealed record LaterGrowth(double Price, double Step)
{
    /// <summary>
    /// How many times as much a piece brings from a great star on, and how many times dearer further levels are from there: it
    /// is worth reaching soon, and no station runs away from the others.
    /// </summary>
    public const float GreatStar = 5;

    /// <summary>The first of a place's later stations, counted from 0: from it on, prices and incomes grow faster.</summary>
    private const int From = 24;

    public static readonly LaterGrowth None = new(1, 1);

    /// <summary>The levels with a great star of the station, as the player counts them.</summary>
    public IReadOnlyList<int> GreatStars { get; init; } = [];

    /// <param name="level">A level at which a grade begins, as the player counts them.</param>
    public bool BeginsAt(int level) => Step > 1 && level == From + 1;

    /// <summary>How much dearer a level is, beside the growth that it shares with incomes.</summary>
    public double PriceFactor(int level) =>
        Math.Pow(Price, Math.Min(level / (double)From, 1)) * Math.Pow(GreatStar, CountGreatStars(level));

    /// <summary>How many times more a level costs and brings.</summary>
    public double Growth(int level) => Math.Pow(Step, Math.Max(level - From, 0));

    /// <summary>All stations ask for prices whenever money comes in, so this leaves no garbage.</summary>
    private int CountGreatStars(int level)
    {
        var count = 0;
        for (var i = 0; i < GreatStars.Count; i++)
            if (GreatStars[i] <= level + 1) count++;
        return count;
    }
}
