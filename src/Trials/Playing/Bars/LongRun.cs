using System.Globalization;
using Farmstead.Levels;

namespace Farmstead.Trials;

/// <summary>
/// Watches over all days whether there is something to come back for: short greetings, finds and tickets that keep their worth,
/// and places that end with more than the next level of a stall.
/// </summary>
internal sealed class LongRun(Ledger ledger)
{
    /// <summary>The number of the first place after the road's first feast, where the road also begins anew.</summary>
    public static int FirstLatePlace => Road.FirstRoundOnlyLevelsCount + 1;

    /// <summary>The number of the last place before the road begins anew.</summary>
    public static int LastPlace => Road.LevelsCount;

    private readonly Weeks _weeks = new();
    private readonly Hoards _hoards = new(ledger);

    /// <summary>For each visit, how many presses it took until a stall could be raised.</summary>
    private readonly List<int> _greetings = [];

    /// <summary>Kept from the first visit on: measures are printed when no game runs any more.</summary>
    private static CommonLocationsSettings Road => field ??= Content.Load<CommonLocationsSettings>("Levels/Locations")!;

    /// <summary>Looks at what the player has at the end of a visit.</summary>
    public void Leave(Greetings greetings)
    {
        _ = Road;
        _greetings.Add(greetings.Presses);
        _weeks.Leave();
        _hoards.Leave();
    }

    public void Print(Diary diary, Request request)
    {
        if (request.Days > 1)
        {
            Bar.Print("presses of who comes back, before a stall can be raised, at most", _greetings.Skip(1).Max(), "presses", 0, 10);
            PrintList("By visits", _greetings, "0");
        }
        var first = request.Level ?? 1;
        // When the road of places begins anew, its places go by too fast to be compared.
        var endings = diary.Endings.LastNews.Take(diary.PlacesCount + 1 - first).Skip(FirstLatePlace - first).ToList();
        if (endings.Count > 0)
        {
            Bar.Print("late places whose last third brings nobody and nothing new", endings.Count(static share => share < 2 / 3.0), "places", 0, 0);
            PrintList("By places, the share of the time after which the last came", endings, "0.00");
        }
        if (_weeks.Added.Count > 0) PrintWeeks(request.Days);
    }

    private void PrintWeeks(int days)
    {
        Bar.Print("what clothes, cards and talents add, from week to week, at least", _weeks.LeastGrowth, "times", 1.33, 100);
        PrintList("By weeks", _weeks.Added, "+0%");
        Bar.Print("better clothes, or one more for a set, in a week, at least", _weeks.GoodClothes.Take(_weeks.Added.Count).Min(), "pieces", 1, 100);
        PrintList("By weeks", _weeks.GoodClothes, "0");
        Bar.Print("tickets or stamps, as often as the dearest thing takes, at most", _hoards.Most, "times", 0, 3);
        Console.WriteLine($"By kinds: {_hoards}");
        Bar.Print("tickets left that replace adverts, for as many days as they last", _hoards.FindDaysOfSkips(days), "days", 0, 3);
    }

    private static void PrintList<T>(string name, IEnumerable<T> values, string format) where T : IFormattable =>
        Console.WriteLine($"{name}: {string.Join(", ", values.Select(value => value.ToString(format, CultureInfo.InvariantCulture)))}");
}
