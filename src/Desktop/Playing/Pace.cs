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

    /// <summary>Minutes of play for these, when the farm earns between two short visits a day.</summary>
    private static readonly (double Least, double Most) VisitedLevelLength = (16, 32);

    public static int Run(Request request, string dataFolder)
    {
        var ledger = new Ledger();
        var diary = new Diary();
        var days = new DayBook(ledger);
        var (away, races) = (new TimeAway(), new RaceBook());
        var errors = 0;
        Log.ErrorReported += _ => errors++;
        // Two long hours, or a short visit each morning and evening.
        var (seconds, pause) = request.Visit is { } minutes ? (minutes * 60.0, Day / 2) : (3600, TimeSpan.FromHours(3));
        var playing = new Stopwatch();
        var calendar = new SteppedTime(new DateTimeOffset(2026, 5, 4, 8, 0, 0, TimeSpan.Zero));
        for (var day = 1; day <= request.Days; day++)
        {
            foreach (var isMorning in new[] { true, false })
            {
                days.Arrive(isMorning);
                playing.Start();
                using (var game = new SteppedGame(request, dataFolder, calendar))
                {
                    OutsideServices.Current.Analytics.Clear();
                    OutsideServices.Current.Analytics.Add(ledger);
                    OutsideServices.Current.Analytics.Add(races);
                    if (diary.Time == 0 && request.Level is { } number) game.GoToLevel(number);
                    Play(game, diary, days, seconds, request.Without);
                }
                playing.Stop();
                days.Leave(diary.FirstTimes.Count);
                Console.WriteLine($"first  {diary.FirstTimes.TakeNews()}");
                if (away.Measure(request, dataFolder, calendar.GetLocalNow(), diary) is { } worth) Console.WriteLine(worth);
                calendar.Advance((isMorning ? pause : Day - pause) - TimeSpan.FromSeconds(seconds));
            }
            var lines = diary.TakeLines();
            if (request.Days > 1) Console.WriteLine(days.Close(lines.Count(static line => line.IsNew)));
            foreach (var (time, what, _) in lines)
                Console.WriteLine($"{(int)(time / 3600),3}{TimeSpan.FromSeconds(time):\\:mm\\:ss}  {what}");
        }
        var speed = diary.Time / playing.Elapsed.TotalSeconds;
        PrintRoad(diary, request);
        PrintAway(away);
        // In short visits most of it is what comes once a day.
        if (request.Visit is null) Print("gems an hour from play", days.PlayGems / diary.Time * 3600, "gems", 45, 75);
        if (request is { Visit: not null, Days: > 1 }) PrintDays(days, ledger, races);
        Print("errors in the log", errors, "errors", 0, 0);
        Console.WriteLine($"Seen for the first time: {diary.FirstTimes}");
        Console.WriteLine("Gems came from "
            + string.Join(", ", ledger.Sources("gems").Select(static from => FormattableString.Invariant($"{from.Source} {from.Amount:0}"))));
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

    private static void PrintRoad(Diary diary, Request request)
    {
        Print("first coin", diary.FirstCoin, "s", 0, 40);
        Print("second station", diary.SecondStation / 60, "minutes", 2, 4);
        var first = request.Level ?? 1;
        for (var number = first; number < first + diary.Levels.Count; number++)
        {
            var minutes = diary.Levels[number - first] / 60;
            // Short visits take the first places as they come, and so does everybody the whole road when it begins anew.
            if (number > diary.PlacesCount || (request.Visit is not null && number <= LevelLengths.Length))
                Console.WriteLine(FormattableString.Invariant($"       {$"level {number}",-52} {minutes,9:0.###} minutes"));
            else
            {
                var (least, most) = request.Visit is not null ? VisitedLevelLength
                    : number <= LevelLengths.Length ? LevelLengths[number - 1] : LaterLevelLength;
                Print($"level {number}", minutes, "minutes", least, most);
            }
        }
        Print("longest time with nothing to buy", diary.LongestWait, "s", 0, 60);
        Print("the same in the first five minutes of a place", diary.LongestOpeningWait, "s", 0, 40);
        Print("longest time without anything new", diary.LongestRoutine / 60, "minutes", 0, 5);
    }

    private static void PrintAway(TimeAway away)
    {
        if (away.Worth.Count == 0) return;
        Print("eight hours away, as the farm earns alone, at least", away.Worth.Min(static place => place.Night), "minutes", 15, 60);
        Print("the same in the mean of all places", away.Worth.Average(static place => place.Night), "minutes", 20, 35);
        if (away.Gifts.Count > 0) Print("a gift of forty pieces, at least", away.Gifts.Min(), "minutes", 2, 15);
        Print("two hours away, of eight", away.Worth.Average(static place => place.Short / place.Night), "parts", 0.24, 0.26);
    }

    private static void PrintDays(DayBook days, Ledger ledger, RaceBook races)
    {
        // Not everything is open in the first days.
        Print("fewest things that waited in a morning", days.Waiting.Skip(1).Min(), "things", 4, 20);
        Print(
            "gems a day from calendar, ladder and passes", days.GiftGems.Skip(days.GiftGems.Count / 4).Average(), "gems", 30, 50);
        Print("visits without anything never seen before", days.PlainVisits, "visits", 0, 0);
        Print("visits that begin with gems for which nothing is sold", days.WishlessVisits, "visits", 0, 0);
        Print("stages of the race that are won", races.WonPart, "parts", 0.25, 0.5);
        foreach (var currency in ledger.Currencies)
            if (ledger.Spent(currency) == 0) Console.WriteLine($"above  {currency} came in and was never spent");
    }

    private static void Print(string name, double? value, string unit, double least, double most) =>
        Console.WriteLine(value is { } reached
        ? (reached < least ? "below" : reached > most ? "above" : "ok   ")
            + FormattableString.Invariant($"  {name,-52} {reached,9:0.###} {unit,-8} {least} to {most}")
        : $"-      {name}: not reached");
}
