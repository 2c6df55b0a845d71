using Farmstead.Economy;
using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>
/// Compares the coins that windows give away in a visit with what guests pay in it, both in minutes of what the farm earned when
/// they came: so it does not matter how much it has grown since.
/// </summary>
internal sealed class GiftBook
{
    /// <summary>
    /// The names under which the automatic player's records list coins that guests pay, or that the farm earns while the player
    /// is elsewhere.
    /// </summary>
    private static readonly string[] Paid = ["game_screen order", "game_screen tips", "tips", "market_trip"];

    /// <summary>
    /// Further coins that do not count as gifts from a window: owed for a goal, a night or the way to a new place, or brought
    /// by visitors and festivals.
    /// </summary>
    private static readonly string[] Owed =
    [
        "game_screen", "offline", "level", "list_tovra_reward_popup", "success_open_popup",
        "investor_popup", "vip_customer_popup", "interstitial_break_popup",
    ];

    private readonly Dictionary<string, double> _gifts = [];
    private double _paid;

    public GiftBook(Ledger ledger) => ledger.Changed += Note;

    /// <summary>For each visit of the player: the coins that windows gave away, as a multiple of what guests paid.</summary>
    public List<double> Parts { get; } = [];

    /// <summary>The largest single gift of coins so far, in minutes of what the farm earned.</summary>
    public double LargestGift { get; private set; }

    /// <summary>Ends one visit of the automatic player to the farm, and sums up the gifts that it brought.</summary>
    /// <returns>The line for the report about the visit.</returns>
    public string Close()
    {
        if (_paid > 0) Parts.Add(_gifts.Values.Sum() / _paid);
        var text = Invariant($"gifts  guests paid {_paid:0.0} minutes, windows {_gifts.Values.Sum():0.0}: ")
            + string.Join(", ", _gifts.OrderByDescending(static gift => gift.Value)
                .Select(static gift => Invariant($"{gift.Key} {gift.Value:0.0}")));
        _gifts.Clear();
        _paid = 0;
        return text;
    }

    private void Note(string currency, string source, double amount)
    {
        if (currency != "coins" || amount <= 0) return;
        if (Level.Current is not { IsInitialized: true } level) return;
        var minutes = amount / (level.OfflineIncomeInMinute / ProfitService.Instance.OfflineIncome.Value);
        if (!double.IsFinite(minutes)) return;
        if (Paid.Any(source.StartsWith)) _paid += minutes;
        else if (!Owed.Any(source.StartsWith))
        {
            _gifts[source] = _gifts.GetValueOrDefault(source) + minutes;
            LargestGift = Math.Max(LargestGift, minutes);
        }
    }
}
