/*
 * Plays the requested days in fixed time steps and prints how the measured times and amounts lie
 * against their expected ranges. Run creates one instance, has PlayDay play a morning and an
 * evening visit for each day, and ends with PrintMeasures. Each visit opens a new game on the same
 * data folder and calendar, while the diary, ledger, race book and day book outlive it and gather
 * over the whole run. The final measures therefore need all visits to be over.
 */
using System.Diagnostics;
using Farmstead.Outside;

namespace Farmstead.Desktop;

/// <summary>Lets the automatic player play and says whether the game goes forward as fast as it should.</summary>
internal sealed class Pace
{
    /// <summary>
    /// A step is 0.05 s of game time however long the machine takes for it, so an hour's visit is
    /// about 72,000 steps.
    /// </summary>
    private const double FrameSeconds = 1 / 20.0;
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    /// <summary>Minutes that the levels of the first place should take, at least and at most.</summary>
    private static readonly (double Least, double Most)[] LevelLengths = [(8, 12), (12, 18), (18, 25), (22, 32)];

    /// <summary>The same for all places that follow.</summary>
    private static readonly (double Least, double Most) LaterLevelLength = (30, 60);

    /// <summary>Minutes of play for these, when the farm earns between two short visits a day.</summary>
    private static readonly (double Least, double Most) VisitedLevelLength = (16, 32);

    private readonly Request _request;
    private readonly string _dataFolder;

    /// <summary>Seconds of each visit.</summary>
    private readonly double _visit;

    /// <summary>From the beginning of a morning's visit to that of the evening's.</summary>
    private readonly TimeSpan _untilEvening;

    /// <summary>
    /// Shared by all visits and moved on between them by PlayDay, so that the game finds time has
    /// passed when it is opened again.
    /// </summary>
    private readonly SteppedTime _calendar = new(new DateTimeOffset(2026, 5, 4, 8, 0, 0, TimeSpan.Zero));
    private readonly Stopwatch _playing = new();
    private readonly Ledger _ledger = new();
    private readonly Diary _diary = new();
    private readonly DayBook _days;
    private readonly TimeAway _away = new();
    private readonly RaceBook _races = new();
    /// <summary>
    /// Counts over all visits; PrintMeasures accepts none.
    /// </summary>
    private int _errors;

    /// <summary>
    /// Subscribes to the log once, before the first game is opened, so errors during its start
    /// count too.
    /// </summary>
    private Pace(Request request, string dataFolder)
    {
        (_request, _dataFolder) = (request, dataFolder);
        // Two long hours, or a short visit each morning and evening.
        (_visit, _untilEvening) = request.Visit is { } minutes ? (minutes * 60.0, Day / 2) : (3600, TimeSpan.FromHours(3));
        _days = new DayBook(_ledger);
        Log.ErrorReported += _ => _errors++;
    }

    /// <summary>
    /// Returns 0 whatever the measures say: a missed range shows only as "below" or "above" in the
    /// output.
    /// </summary>
    public static int Run(Request request, string dataFolder)
    {
        var pace = new Pace(request, dataFolder);
        for (var day = 1; day <= request.Days; day++) pace.PlayDay();
        pace.PrintMeasures();
        return 0;
    }

    /// <summary>
    /// The waits are shortened by the visit, which has itself used up that time. Without a visit
    /// length the day runs 8:00 to 9:00, waits 2 hours, plays 11:00 to 12:00, then waits 20 hours
    /// until 8:00. With visits of 10 minutes the second one begins at 20:00, after 11 hours and 50
    /// minutes.
    /// </summary>
    private void PlayDay()
    {
        PlayVisit(isMorning: true);
        _calendar.Advance(_untilEvening - TimeSpan.FromSeconds(_visit));
        PlayVisit(isMorning: false);
        _calendar.Advance(Day - _untilEvening - TimeSpan.FromSeconds(_visit));
        // Taken once a day, after both visits, so the summary of the day stands above its lines.
        var lines = _diary.TakeLines();
        if (_request.Days > 1) Console.WriteLine(_days.Close(lines.Count(static line => line.IsNew)));
        // Hours are counted separately because the format of the time span shows only minutes and
        // seconds within the hour: 93,784 s becomes 26:03:04.
        foreach (var (time, what, _) in lines)
            Console.WriteLine($"{(int)(time / 3600),3}{TimeSpan.FromSeconds(time):\\:mm\\:ss}  {what}");
    }

    private void PlayVisit(bool isMorning)
    {
        _days.Arrive(isMorning);
        // The stopwatch adds up over the visits and includes opening and closing the game, but not
        // the measuring of the time away below.
        _playing.Start();
        using (var game = new SteppedGame(_request, _dataFolder, _calendar))
        {
            // The ledger and the race book are registered anew for each game; clearing first
            // leaves them as the only receivers, each registered once.
            OutsideServices.Current.Analytics.Clear();
            OutsideServices.Current.Analytics.Add(_ledger);
            OutsideServices.Current.Analytics.Add(_races);
            // Jumps only before any play is recorded; later visits go on from where the data
            // folder stands.
            if (_diary.Time == 0 && _request.Level is { } number) game.GoToLevel(number);
            Play(game);
        }
        _playing.Stop();
        _days.Leave(_diary.FirstTimes.Count);
        Console.WriteLine($"first  {_diary.FirstTimes.TakeNews()}");
        if (_away.Measure(_request, _dataFolder, _calendar.GetLocalNow(), _diary) is { } worth) Console.WriteLine(worth);
    }

    private void Play(SteppedGame game)
    {
        game.Player = new AutomaticPlayer(_request.Without);
        var stars = new StarDiary();
        // Steps before the game is playable use up the visit too, but the diaries do not see them.
        for (var time = 0.0; time < _visit; time += FrameSeconds)
        {
            game.Step(FrameSeconds);
            if (!GameStart.IsPlayable) continue;
            _diary.Look(FrameSeconds);
            _days.Look(FrameSeconds);
            stars.Look(FrameSeconds);
        }
        Console.WriteLine($"stars  {stars}");
        game.Host.Application.Quit();
    }

    private void PrintMeasures()
    {
        PrintRoad();
        PrintAway();
        // In short visits most of it is what comes once a day.
        if (_request.Visit is null) Print("gems an hour from play", _days.PlayGems / _diary.Time * 3600, "gems", 45, 75);
        if (_request is { Visit: not null, Days: > 1 }) PrintDays();
        Print("errors in the log", _errors, "errors", 0, 0);
        Console.WriteLine($"Seen for the first time: {_diary.FirstTimes}");
        // Tells where the gems came from, to explain the gem measures above.
        var sources = _ledger.Sources("gems")
            .Select(static from => FormattableString.Invariant($"{from.Source} {from.Amount:0}"));
        Console.WriteLine($"Gems came from {string.Join(", ", sources)}");
        Bench.Print("speed without a window", _diary.Time / _playing.Elapsed.TotalSeconds, "times", 100, isLeast: true);
    }

    private void PrintRoad()
    {
        Print("first coin", _diary.FirstCoin, "s", 0, 40);
        Print("second station", _diary.SecondStation / 60, "minutes", 2, 4);
        // The list of levels begins with the level where the run began: after a start at level 3,
        // entry 0 is level 3.
        var first = _request.Level ?? 1;
        for (var number = first; number < first + _diary.Levels.Count; number++)
        {
            var minutes = _diary.Levels[number - first] / 60;
            // Short visits take the first places as they come, and so does everybody the whole road when it begins anew.
            if (number > _diary.PlacesCount || (_request.Visit is not null && number <= LevelLengths.Length))
                Console.WriteLine(FormattableString.Invariant($"       {$"level {number}",-52} {minutes,9:0.###} minutes"));
            else
            {
                // With short visits only levels from 5 on get here, and they share one range.
                // Otherwise level 4 takes the last entry of the table, 22 to 32, and level 5 the
                // later range, 30 to 60.
                var (least, most) = _request.Visit is not null ? VisitedLevelLength
                    : number <= LevelLengths.Length ? LevelLengths[number - 1] : LaterLevelLength;
                Print($"level {number}", minutes, "minutes", least, most);
            }
        }
        Print("longest time with nothing to buy", _diary.LongestWait, "s", 0, 60);
        Print("the same in the first five minutes of a place", _diary.LongestOpeningWait, "s", 0, 40);
        Print("longest time without anything new", _diary.LongestRoutine / 60, "minutes", 0, 5);
    }

    private void PrintAway()
    {
        // Min and Average throw on an empty list, so nothing is printed when no place was
        // measured; the gifts have a check of their own.
        if (_away.Worth.Count == 0) return;
        var leastNight = _away.Worth.Min(static place => place.Night);
        Print("eight hours away, as the farm earns alone, at least", leastNight, "minutes", 15, 60);
        Print("the same in the mean of all places", _away.Worth.Average(static place => place.Night), "minutes", 20, 35);
        if (_away.Gifts.Count > 0) Print("a gift of forty pieces, at least", _away.Gifts.Min(), "minutes", 2, 15);
        // Two of eight hours are 0.25, so this range holds only if earnings grow evenly with the
        // time away.
        Print("two hours away, of eight", _away.Worth.Average(static place => place.Short / place.Night), "parts", 0.24, 0.26);
    }

    /// <summary>
    /// Needs more than one day, since the first morning is skipped before the minimum is taken.
    /// </summary>
    private void PrintDays()
    {
        // Not everything is open in the first days.
        Print("fewest things that waited in a morning", _days.Waiting.Skip(1).Min(), "things", 4, 20);
        // Leaves out the first quarter, rounded down: of 8 entries the first 2 are skipped, of 3
        // none.
        var giftGems = _days.GiftGems.Skip(_days.GiftGems.Count / 4).Average();
        Print("gems a day from calendar, ladder and passes", giftGems, "gems", 30, 50);
        Print("visits without anything never seen before", _days.PlainVisits, "visits", 0, 0);
        Print("visits that begin with gems for which nothing is sold", _days.WishlessVisits, "visits", 0, 0);
        Print("stages of the race that are won", _races.WonPart, "parts", 0.25, 0.5);
        foreach (var currency in _ledger.Currencies)
            if (_ledger.Spent(currency) == 0) Console.WriteLine($"above  {currency} came in and was never spent");
    }

    /// <summary>
    /// Both limits belong to the range: for 0 to 60, a value of 60 is "ok" and 60.1 is "above". A
    /// null value means that the event never came, and is printed without a verdict.
    /// </summary>
    private static void Print(string name, double? value, string unit, double least, double most) =>
        Console.WriteLine(value is { } reached
        ? (reached < least ? "below" : reached > most ? "above" : "ok   ")
            + FormattableString.Invariant($"  {name,-52} {reached,9:0.###} {unit,-8} {least} to {most}")
        : $"-      {name}: not reached");
}
