namespace Farmstead.Desktop;

/// <summary>
/// Sums up the days of somebody who comes back again and again: what waited, what was new, and what each day brought.
/// </summary>
internal sealed class DayBook
{
    /// <summary>Seconds in which one sees what waits.</summary>
    private const double FirstGlance = 10;

    /// <summary>From what gems come every day, as the books call it.</summary>
    private static readonly string[] DailyGifts = ["calendar", "ladder", "battle_pass"];

    private readonly HashSet<string> _waiting = [];
    private double _visit;
    private bool _isIdle;
    private double _gems;
    private double _giftGems;

    public DayBook(Ledger ledger) => ledger.Changed += Note;

    /// <summary>How many things waited each morning.</summary>
    public List<int> Waiting { get; } = [];

    /// <summary>How many gems each day's gifts brought.</summary>
    public List<double> GiftGems { get; } = [];

    /// <summary>How many gems came in all from everything else.</summary>
    public double PlayGems { get; private set; }

    /// <summary>How many things were new each day.</summary>
    public List<int> News { get; } = [];

    /// <summary>Visits in which nothing could be bought or collected.</summary>
    public int IdleVisits { get; private set; }

    /// <param name="isMorning">What waits after a night counts.</param>
    public void Arrive(bool isMorning) => (_visit, _isIdle) = (isMorning ? 0 : FirstGlance, true);

    /// <summary>Call it after each frame.</summary>
    public void Look(double seconds)
    {
        _visit += seconds;
        if (_visit < FirstGlance) _waiting.UnionWith(Gifts.Waiting());
    }

    public void Leave() => IdleVisits += _isIdle ? 1 : 0;

    /// <summary>Ends a day.</summary>
    /// <param name="news">How many things were new.</param>
    /// <returns>What there is to say about it.</returns>
    public string Close(int news)
    {
        Waiting.Add(_waiting.Count);
        GiftGems.Add(_giftGems);
        News.Add(news);
        var text = FormattableString.Invariant(
            $"Day {News.Count}: {news} new; {_gems:0} gems, {_giftGems:0} of them from calendar, ladder and passes; in the morning waited ")
            + string.Join(", ", _waiting);
        _waiting.Clear();
        (_gems, _giftGems) = (0, 0);
        return text;
    }

    private void Note(string currency, string source, double amount)
    {
        // Guests pay without anybody's doing.
        if (amount < 0 || currency != "coins") _isIdle = false;
        if (currency != "gems" || amount < 0) return;
        _gems += amount;
        if (DailyGifts.Any(source.Contains)) _giftGems += amount;
        else PlayGems += amount;
    }
}
