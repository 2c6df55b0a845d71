using System.Globalization;
using Farmstead.Economy;

namespace Farmstead.Desktop;

/// <summary>Counts what guests pay in the first half hour at each place: whoever chooses well has earned more by then.</summary>
internal sealed class Takings
{
    private const double HalfHour = 1800;

    private readonly SortedDictionary<int, double> _coins = [];
    private readonly HashSet<int> _whole = [];
    private ProfitService? _profits;

    /// <summary>The place that still counts.</summary>
    private int? _place;

    /// <summary>The name of the measure for a place, by which several games are compared.</summary>
    public static string NameOf(int place) =>
        string.Create(CultureInfo.InvariantCulture, $"coins from guests in the first half hour of level {place}");

    /// <summary>To be called after each frame on the farm.</summary>
    /// <param name="time">Seconds spent at this place so far.</param>
    public void Look(int place, double time)
    {
        if (_profits != ProfitService.Instance)
        {
            _profits = ProfitService.Instance;
            _profits.OnGuestPaid.Add(Count);
        }
        _place = time < HalfHour ? place : null;
        if (_place is null) _whole.Add(place);
    }

    public void Print()
    {
        foreach (var (place, coins) in _coins)
            if (_whole.Contains(place)) Console.WriteLine(new Bar(NameOf(place), coins, "coins"));
    }

    private void Count(double coins)
    {
        if (_place is { } place) _coins[place] = _coins.GetValueOrDefault(place) + coins;
    }
}
