using System.Globalization;
using Farmstead.Outside;

namespace Farmstead.Trials;

/// <summary>Keeps the books of the player's money, as the game reports every change of it.</summary>
internal sealed class Ledger : IAnalyticsImplementation
{
    private const string ChangeEvent = "_change";

    /// <summary>What is only counted, and never paid with.</summary>
    private static readonly string[] Points = ["mission_points", "race_fish"];

    private readonly Dictionary<(string Currency, string Source), double> _sums = [];
    private readonly Dictionary<string, double> _spent = [];

    /// <summary>Raised when money came in or was spent: the currency, what for, and how much.</summary>
    public event Action<string, string, double>? Changed;

    public AnalyticsType Type => AnalyticsType.All;

    /// <summary>Every currency that the player has earned and never spent.</summary>
    public List<string> Unspent =>
        [.. _sums.Keys.Select(static key => key.Currency).Distinct().Where(currency => Spent(currency) == 0)];

    public void SendEvent(string eventName, IReadOnlyDictionary<string, object> parameters)
    {
        // Clothes are reported in the same way as money, but without an amount.
        if (!eventName.EndsWith(ChangeEvent, StringComparison.Ordinal) || !parameters.TryGetValue("value", out var value)) return;
        var currency = eventName[..^ChangeEvent.Length];
        if (Points.Contains(currency)) return;
        var amount = double.Parse((string)value, CultureInfo.InvariantCulture);
        var source = $"{parameters["category"]} {parameters["item_id"]}";
        _sums[(currency, source)] = _sums.GetValueOrDefault((currency, source)) + amount;
        if (amount < 0) _spent[currency] = Spent(currency) - amount;
        Changed?.Invoke(currency, source, amount);
    }

    public void ForceSendAll() { }

    /// <summary>How much of a currency the player should have, as the sum of all changes that were reported.</summary>
    public double Balance(string currency) => _sums.Where(sum => sum.Key.Currency == currency).Sum(static sum => sum.Value);

    /// <summary>The sources of a currency, the largest first.</summary>
    public IEnumerable<(string Source, double Amount)> Sources(string currency) =>
        _sums.Where(sum => sum.Key.Currency == currency && sum.Value > 0).OrderByDescending(static sum => sum.Value)
            .Select(static sum => (sum.Key.Source, sum.Value));

    public double Spent(string currency) => _spent.GetValueOrDefault(currency);
}
