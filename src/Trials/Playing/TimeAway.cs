using Farmstead.Economy;
using Farmstead.Levels;
using Farmstead.Money;
using Farmstead.Ui;

namespace Farmstead.Trials;

/// <summary>
/// Measures in each place, with a copy of the game, what the time away pays: against what the same farm earns when it is left alone,
/// and right after a purchase and later.
/// </summary>
internal sealed class TimeAway
{
    /// <summary>Minutes in which a farm earns by itself what a night pays, before the road's first feast and after it.</summary>
    private const double EarlyNight = 14;
    private const double LateNight = 19;

    /// <summary>The share by which nights may differ.</summary>
    private const double Leeway = 0.25;

    private const int AloneMinutes = 20;

    /// <summary>Whoever leaves with fewer stalls than that finds the next one paid, whatever the farm earns.</summary>
    private const int LeastStalls = 3;

    private const double FrameSeconds = 1 / 20.0;

    /// <summary>By places: in how many minutes the farm earns alone what eight hours away pay, and what two hours pay.</summary>
    private readonly SortedDictionary<int, (double Night, double Short)> _worth = [];

    /// <summary>For each purchase, by how much the night differs that follows at once, a minute later and ten minutes later.</summary>
    private readonly List<(string What, double Change)> _purchases = [];

    /// <summary>Call it when the player has left.</summary>
    /// <param name="diary">Knows where the player is.</param>
    public void Measure(Request request, string dataFolder, DateTimeOffset now, Diary diary)
    {
        var place = (request.Level ?? 1) + diary.Levels.Count;
        if (place > diary.PlacesCount || _worth.ContainsKey(place)) return;
        using var copy = new SavedCopy(dataFolder);
        using var game = new SteppedGame(request, copy.Path, new SteppedTime(now));
        game.WaitUntilPlayable();
        // The Market Square has money of its own, which cannot be compared with the farm's.
        if (!MarketTrip.IsOnFarm) return;
        var level = Level.Current!;
        // After twelve hours away, every bonus that makes the farm faster for some hours has run out, and what it still owed is paid.
        Leave(game, 12);
        if (level.StationsController.BuiltCount < LeastStalls) return;
        var before = LevelCurrencyHandler.Instance.Balance;
        Wait(game, 60 * AloneMinutes);
        var minute = (LevelCurrencyHandler.Instance.Balance - before) / AloneMinutes;
        _worth[place] = (Leave(game, 8) / minute, Leave(game, 2) / minute);
        if (level.BoostersController.Next is { } upgrade)
            Compare(game, $"{upgrade.Id} in {place}", () => level.BoostersController.Purchase(upgrade, new ResourceChangeInfo("trial")));
        if (level.StationsController.Stations.FirstOrDefault(static station => station.State == StationState.Foundation) is { } stall)
            Compare(game, $"{stall.StationConfig.Id} in {place}", () => stall.Upgrade(default));
    }

    public void Print()
    {
        PrintNights("before 4-1", EarlyNight, static place => place < LongRun.FirstLatePlace);
        PrintNights("from 4-1 on", LateNight, static place => place >= LongRun.FirstLatePlace);
        if (_worth.Count == 0) return;
        Bar.Print("two hours away, of eight", _worth.Values.Average(static worth => worth.Short / worth.Night), "parts", 0.24, 0.26);
        var uneven = _purchases.Where(static purchase => purchase.Change > Leeway).ToList();
        Bar.Print("purchases with the same night at once, a minute and ten minutes later",
            _purchases.Count == 0 ? null : 1 - (double)uneven.Count / _purchases.Count, "parts", 0.9, 1);
        Console.WriteLine("Not after: "
            + string.Join(", ", uneven.Select(static purchase => Invariant($"{purchase.What} {purchase.Change:+0%}"))));
    }

    private void PrintNights(string where, double minutes, Predicate<int> isThere)
    {
        var nights = _worth.Where(place => isThere(place.Key)).ToList();
        if (nights.Count == 0) return;
        var (least, most) = (minutes * (1 - Leeway), minutes * (1 + Leeway));
        Bar.Print($"eight hours away {where}, as the farm earns alone, at least",
            nights.Min(static place => place.Value.Night), "minutes", least, most);
        Bar.Print($"eight hours away {where}, at most", nights.Max(static place => place.Value.Night), "minutes", least, most);
        Bar.PrintPlaces(nights.Select(static place => Invariant($"level {place.Key} {place.Value.Night:0.#}")));
    }

    private void Compare(SteppedGame game, string what, Action buy)
    {
        buy();
        double[] nights = [LeaveAfter(0), LeaveAfter(60), LeaveAfter(540)];
        _purchases.Add((what, nights.Max() / nights.Min() - 1));

        double LeaveAfter(double seconds)
        {
            Wait(game, seconds);
            return Leave(game, 8);
        }
    }

    private static void Wait(SteppedGame game, double seconds)
    {
        for (var time = 0.0; time < seconds; time += FrameSeconds) game.Step(FrameSeconds);
    }

    /// <returns>What the time away has paid, without what clothes, cards and talents add.</returns>
    private static double Leave(SteppedGame game, double hours)
    {
        game.Leave(TimeSpan.FromHours(hours));
        game.Wait(1);
        var pay = ScreensManager.Instance.AllVisualsIEnumeratorFromTop().OfType<OfflineRewardPopup>().FirstOrDefault()
            ?.ShowData is OfflineRewardScreenShowInfo info ? info.RewardEntity.Value : 0;
        ScreensManager.Instance.CloseAllPopups();
        game.Wait(1);
        return pay / ProfitService.Instance.OfflineIncome.Value;
    }
}
