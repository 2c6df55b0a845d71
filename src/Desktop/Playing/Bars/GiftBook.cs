using Farmstead.Economy;

namespace Farmstead.Desktop;

/// <summary>Compares the coins that windows give away in a visit with what the farm earns in it.</summary>
internal sealed class GiftBook
{
    /// <summary>Coins that are no gift: guests pay them, or they are owed for a goal, a night or the way to a new place.</summary>
    private static readonly string[] Earned = ["game_screen", "offline", "level", "market_trip", "success_open_popup"];

    /// <summary>Visitors, festivals and letters have bars of their own.</summary>
    private static readonly string[] Visitors = ["investor_popup", "vip_customer_popup", "interstitial_break_popup"];

    private readonly Dictionary<string, double> _gifts = [];
    private double _paid;

    public GiftBook(Ledger ledger) => ledger.Changed += Note;

    /// <summary>By visits: how many times as much windows gave as guests paid.</summary>
    public List<double> Parts { get; } = [];

    /// <summary>The largest single gift so far, in minutes of what the farm earned when it was given.</summary>
    public double LargestGift { get; private set; }

    /// <summary>Ends a visit.</summary>
    /// <returns>What there is to say about it.</returns>
    public string Close()
    {
        var gifts = _gifts.Values.Sum();
        var part = _paid > 0 ? gifts / _paid : 0;
        if (_paid > 0) Parts.Add(part);
        var text = FormattableString.Invariant($"gifts  {part:0.##} of what guests paid: ") + string.Join(", ",
            _gifts.OrderByDescending(static gift => gift.Value)
                .Select(gift => FormattableString.Invariant($"{gift.Key} {gift.Value / Math.Max(_paid, 1):0.##}")));
        _gifts.Clear();
        _paid = 0;
        return text;
    }

    private void Note(string currency, string source, double amount)
    {
        if (currency != "coins" || amount <= 0) return;
        if (source is "game_screen order" or "game_screen tips" || source.StartsWith("market_trip", StringComparison.Ordinal))
            _paid += amount;
        if (Earned.Concat(Visitors).Any(source.StartsWith) || source.StartsWith("list_tovra_reward_popup", StringComparison.Ordinal))
            return;
        _gifts[source] = _gifts.GetValueOrDefault(source) + amount;
        if (ProfitService.Instance.EarnedIncome.Value is > 0 and var minute)
            LargestGift = Math.Max(LargestGift, amount / minute);
    }
}
