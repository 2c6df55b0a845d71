namespace Farmstead.Trials;

/// <summary>
/// Sums up the days of somebody who comes back again and again: what waited, what was new, and what each day brought.
/// </summary>
internal sealed class DayBook
{
    /// <summary>Seconds at the beginning of a visit in which a player sees what waits for them.</summary>
    private const double FirstGlance = 10;

    /// <summary>The sources of gems that come every day, by their names in the books of the player's money.</summary>
    private static readonly string[] DailyGifts = ["calendar", "ladder", "battle_pass"];

    private readonly HashSet<string> _waiting = [];
    private double _visit;
    private bool _isArriving;
    private int _known;
    private double _gems;
    private double _giftGems;

    public DayBook(Ledger ledger) => ledger.Changed += Note;

    /// <summary>How many things waited for the player each morning.</summary>
    public List<int> Waiting { get; } = [];

    /// <summary>How many gems each day's gifts brought.</summary>
    public List<double> GiftGems { get; } = [];

    /// <summary>How many gems playing has brought.</summary>
    public double PlayGems { get; private set; }

    /// <summary>How many visits to the game brought the player nothing that they had never seen before.</summary>
    public int PlainVisits { get; private set; }

    /// <summary>Visits that the player began with so few or so many gems that nothing for sale fitted them.</summary>
    public int WishlessVisits { get; private set; }

    /// <param name="isMorning">Whether the player comes back after a night: only then what waits for them counts.</param>
    public void Arrive(bool isMorning) => (_visit, _isArriving) = (isMorning ? 0 : FirstGlance, true);

    /// <summary>Watches what the automatic player finds on a visit to the game. To be called after each frame.</summary>
    public void Look(double seconds)
    {
        if (_isArriving && !GemPrices.HaveWish) WishlessVisits++;
        _isArriving = false;
        _visit += seconds;
        if (_visit < FirstGlance) _waiting.UnionWith(Gifts.Waiting());
    }

    /// <param name="known">How many things the player has seen by now.</param>
    public void Leave(int known)
    {
        if (known == _known) PlainVisits++;
        _known = known;
    }

    /// <summary>Ends a day of the player and sums it up.</summary>
    /// <param name="news">How many lines about something new there are.</param>
    /// <returns>The line for the report about the day.</returns>
    public string Close(int news)
    {
        Waiting.Add(_waiting.Count);
        GiftGems.Add(_giftGems);
        var text = Invariant(
            $"Day {Waiting.Count}: {news} new; {_gems:0} gems, {_giftGems:0} of them from calendar, ladder and passes; in the morning waited ")
            + string.Join(", ", _waiting);
        _waiting.Clear();
        (_gems, _giftGems) = (0, 0);
        return text;
    }

    private void Note(string currency, string source, double amount)
    {
        if (currency != "gems" || amount < 0) return;
        _gems += amount;
        if (DailyGifts.Any(source.Contains)) _giftGems += amount;
        else PlayGems += amount;
    }
}
