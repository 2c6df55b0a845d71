using System.Diagnostics;
using Farmstead.Outside;

namespace Farmstead.Desktop;

/// <summary>Lets the automatic player play and says whether the game goes forward as fast as it should.</summary>
internal static class Pace
{
    private const double FrameSeconds = 1 / 20.0;
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    /// <summary>Minutes that the levels of the first place should take, at least and at most.</summary>
    private static readonly (double Least, double Most)[] LevelLengths = [(8, 12), (12, 18), (18, 25), (22, 32)];

    /// <summary>The same for all places that follow.</summary>
    private static readonly (double Least, double Most) LaterLevelLength = (30, 60);

    public static int Run(Request request, string dataFolder)
    {
        var ledger = new Ledger();
        var diary = new Diary();
        var days = new DayBook(ledger);
        var away = new TimeAway();
        var errors = 0;
        Log.ErrorReported += _ => errors++;
        // Two long hours, or a short visit each morning and evening.
        var (seconds, pause) = request.Visit is { } minutes ? (minutes * 60.0, Day / 2) : (3600, TimeSpan.FromHours(3));
        var start = Stopwatch.GetTimestamp();
        var calendar = new SteppedTime(new DateTimeOffset(2026, 5, 4, 8, 0, 0, TimeSpan.Zero));
        for (var day = 1; day <= request.Days; day++)
        {
            foreach (var isMorning in new[] { true, false })
            {
                days.Arrive(isMorning);
                using (var game = new SteppedGame(request, dataFolder, calendar))
                {
                    OutsideServices.Current.Analytics.Clear();
                    OutsideServices.Current.Analytics.Add(ledger);
                    if (diary.Time == 0 && request.Level is { } number) game.GoToLevel(number);
                    Play(game, diary, days, seconds, request.Without);
                }
                days.Leave();
                if (away.Measure(request, dataFolder, calendar.GetLocalNow(), diary) is { } worth) Console.WriteLine(worth);
                calendar.Advance((isMorning ? pause : Day - pause) - TimeSpan.FromSeconds(seconds));
            }
            var lines = diary.TakeLines();
            if (request.Days > 1) Console.WriteLine(days.Close(lines.Count(static line => line.IsNew)));
            foreach (var (time, what, _) in lines)
                Console.WriteLine($"{(int)(time / 3600),3}{TimeSpan.FromSeconds(time):\\:mm\\:ss}  {what}");
        }
        var speed = diary.Time / Stopwatch.GetElapsedTime(start).TotalSeconds;
        PrintPace(diary, request.Level ?? 1);
        if (request.Visit is null)
        {
            Print("bought on return after two hours", diary.Spending.BoughtOnReturn, "things", 3, 10);
            Print("gems an hour from play", days.PlayGems / diary.Time * 3600, "gems", 40, 80);
        }
        if (request is { Visit: not null, Days: > 1 }) PrintDays(days, ledger, errors);
        Bench.Print("speed without a window", speed, "times", 100, isLeast: true);
        return 0;
    }

    private static void Play(SteppedGame game, Diary diary, DayBook days, double seconds, Luxury without)
    {
        game.Player = new AutomaticPlayer(without);
        var stars = new StarDiary();
        for (var time = 0.0; time < seconds; time += FrameSeconds)
        {
            game.Step(FrameSeconds);
            if (!GameStart.IsPlayable) continue;
            diary.Look(FrameSeconds);
            days.Look(FrameSeconds);
            stars.Look(FrameSeconds);
        }
        Console.WriteLine($"stars  {stars}");
        game.Host.Application.Quit();
    }

    private static void PrintPace(Diary diary, int first)
    {
        Print("first coin", diary.FirstCoin, "s", 0, 40);
        Print("second station", diary.SecondStation / 60, "minutes", 2, 4);
        Print("first gems spent", diary.Spending.GemsSpent / 60, "minutes", 0, 15);
        for (var number = first; number < first + Math.Max(diary.Levels.Count, LevelLengths.Length); number++)
        {
            // After the last place the road begins anew.
            var place = (number - 1) % diary.PlacesCount;
            var (least, most) = place < LevelLengths.Length ? LevelLengths[place] : LaterLevelLength;
            Print($"level {number}", number - first < diary.Levels.Count ? diary.Levels[number - first] / 60 : null, "minutes",
                least, most);
        }
        Print("longest time with nothing to buy", diary.LongestWait, "s", 0, 60);
        Print("longest time with money for one stall only", diary.Spending.LongestSameStall / 60, "minutes", 0, 3);
        Print("longest time without anything new", diary.LongestRoutine / 60, "minutes", 0, 5);
    }

    private static void PrintDays(DayBook days, Ledger ledger, int errors)
    {
        // Not everything is open in the first days.
        Print("fewest things that waited in a morning", days.Waiting.Skip(1).Min(), "things", 4, 20);
        Print(
            "gems a day from calendar, ladder and passes", days.GiftGems.Skip(days.GiftGems.Count / 4).Average(), "gems", 30, 50);
        Print("fewest new things in a day", days.News.Min(), "things", 1, 1000);
        Print("visits with nothing to buy or to collect", days.IdleVisits, "visits", 0, 0);
        Print("errors in the log", errors, "errors", 0, 0);
        foreach (var currency in ledger.Currencies)
            if (ledger.Spent(currency) == 0) Console.WriteLine($"above  {currency} came in and was never spent");
    }

    private static void Print(string name, double? value, string unit, double least, double most) =>
        Console.WriteLine(value is { } reached
        ? (reached < least ? "below" : reached > most ? "above" : "ok   ")
            + FormattableString.Invariant($"  {name,-52} {reached,9:0.###} {unit,-8} {least} to {most}")
        : $"-      {name}: not reached");
}
