namespace Farmstead.Trials;

/// <summary>Counts the kinds of money and tickets that a newcomer gets to know.</summary>
internal sealed class Purses
{
    /// <summary>Seconds at the beginning of the game in which the balances of all money are watched.</summary>
    private const double Beginning = 75 * 60;

    private readonly HashSet<string> _known = [];

    /// <param name="diary">Knows how long the player has been playing.</param>
    public Purses(Ledger ledger, Diary diary) => ledger.Changed += (currency, _, amount) =>
    {
        if (amount > 0 && diary.Time < Beginning) _known.Add(currency);
    };

    public int Count => _known.Count;

    public override string ToString() => string.Join(", ", _known);
}
