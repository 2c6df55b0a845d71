using System.Diagnostics;
using Farmstead.Outside;

namespace Farmstead.Trials;

/// <summary>Lets the automatic player play and says whether the game goes forward as fast as it should.</summary>
public sealed class Pace
{
    private const double FrameSeconds = 1 / 20.0;
    private static readonly TimeSpan Day = TimeSpan.FromDays(1);

    /// <summary>The date and time when every measured game begins.</summary>
    public static readonly DateTimeOffset FirstMorning = new(2026, 5, 4, 8, 0, 0, TimeSpan.Zero);

    /// <summary>Minutes that the levels of the first place should take, at least and at most.</summary>
    private static readonly (double Least, double Most)[] LevelLengths = [(8, 12), (10, 18), (18, 25), (22, 32)];

    /// <summary>Minutes that each level after the first place should take, at least and at most.</summary>
    private static readonly (double Least, double Most) LaterLevelLength = (30, 60);

    /// <summary>
    /// How long late levels should take: nights pay much there, and who plays for hours without one needs longer.
    /// </summary>
    private static readonly (double Least, double Most) LateLevelLength = (30, 100);

    /// <summary>Minutes of play that later levels should take when the farm earns between two short visits a day.</summary>
    private static readonly (double Least, double Most) VisitedLevelLength = (9, 32);

    private readonly Request _request;
    private readonly string _dataFolder;

    /// <summary>How long each visit lasts, in seconds.</summary>
    private readonly double _visit;

    /// <summary>The time from the beginning of a morning's visit to that of the evening's.</summary>
    private readonly TimeSpan _untilEvening;

    private readonly SteppedTime _calendar = new(FirstMorning);
    private readonly Stopwatch _playing = new();
    private readonly Ledger _ledger = new();
    private readonly Diary _diary = new();
    private readonly DayBook _days;
    private readonly TimeAway _away = new();
    private readonly RaceBook _races = new();
    private readonly Finds _finds = new();
    private readonly GiftBook _gifts;
    private readonly Purses _purses;
    private readonly LongRun _longRun;
    private int _errors;

    /// <summary>The places in which the letters of a visit were counted, each by how many the player had left behind.</summary>
    private readonly HashSet<int> _letterPlaces = [];

    /// <summary>The most letters in one of these visits.</summary>
    private int _letters;

    /// <summary>What play has brought on the road until it began anew, and the seconds for that.</summary>
    private (double Gems, double Time) _road;

    private Pace(Request request, string dataFolder)
    {
        (_request, _dataFolder) = (request, dataFolder);
        // A day of the automatic player has two long hours of play, or a short visit each morning and evening.
        (_visit, _untilEvening) = request.Visit is { } minutes ? (minutes * 60.0, Day / 2) : (3600, TimeSpan.FromHours(3));
        _days = new DayBook(_ledger);
        _gifts = new GiftBook(_ledger);
        _purses = new Purses(_ledger, _diary);
        _longRun = new LongRun(_ledger);
        Log.ErrorReported += _ => _errors++;
    }

    private bool IsFromStart => _request.Level is null;

    private bool IsInVisits => _request.Visit is not null;

    /// <summary>How many places lie ahead of the player at the beginning, until the road begins anew.</summary>
    private int PlacesAhead => _diary.PlacesCount + 1 - (_request.Level ?? 1);

    public static int Run(Request request, string dataFolder)
    {
        if (request.Compare || request.Seeds.Count > 1 || request is { Level: null } and ({ Choices: true } or { Stalls: true }))
        {
            // Other runs of this program play the games, but which places are late stands in the content.
            using var host = GameStart.CreateHost(request, dataFolder, new NoPlatform(), new SilentOutput());
            return request.Compare ? SeveralGames.Compare(request) : SeveralGames.Run(request);
        }
        if (request.Choices) return new Choices(request, dataFolder).Run();
        if (request.Stalls) return new NewStalls(request, dataFolder).Run();
        var pace = new Pace(request, dataFolder);
        for (var day = 1; day <= request.Days; day++) pace.PlayDay();
        pace.PrintMeasures();
        return 0;
    }

    private void PlayDay()
    {
        PlayVisit(isMorning: true);
        _calendar.Advance(_untilEvening - TimeSpan.FromSeconds(_visit));
        PlayVisit(isMorning: false);
        _calendar.Advance(Day - _untilEvening - TimeSpan.FromSeconds(_visit));
        var lines = _diary.TakeLines();
        if (_request.Days > 1) Console.WriteLine(_days.Close(lines.Count(static line => line.IsNew)));
        foreach (var (time, what, _) in lines)
            Console.WriteLine($"{(int)(time / 3600),3}{TimeSpan.FromSeconds(time):\\:mm\\:ss}  {what}");
    }

    private void PlayVisit(bool isMorning)
    {
        _days.Arrive(isMorning);
        _playing.Start();
        using (var game = new SteppedGame(_request, _dataFolder, _calendar))
        {
            // What somebody brings along who begins at a later level was not earned in this game.
            if (_diary.Time == 0 && _request.Level is { } number) game.GoToLevel(number);
            OutsideServices.Current.Analytics.Clear();
            OutsideServices.Current.Analytics.Add(_ledger);
            OutsideServices.Current.Analytics.Add(_races);
            OutsideServices.Current.Analytics.Add(_finds);
            Play(game);
        }
        _playing.Stop();
        _diary.Earnings.Leave();
        _days.Leave(_diary.FirstTimes.Count);
        if (_diary.Levels.Count < PlacesAhead) _road = (_days.PlayGems, _diary.Time);
        Console.WriteLine(_gifts.Close());
        Console.WriteLine($"first  {_diary.FirstTimes.TakeNews()}");
        _diary.Answers.Leave(_request, _dataFolder, _calendar.GetLocalNow(), _diary.TimeInPlace);
        _away.Measure(_request, _dataFolder, _calendar.GetLocalNow(), _diary);
        if (IsInVisits && _letterPlaces.Add(_diary.Levels.Count)) ReadLetters();
    }

    /// <summary>Comes back after half a day, in a game of its own, and takes each letter.</summary>
    private void ReadLetters()
    {
        var letters = Letters.ReadInVisit(_request, _dataFolder, _calendar.GetLocalNow() + Day / 2, _visit);
        _letters = Math.Max(_letters, letters.Count);
        Console.WriteLine($"letter {letters.Count} in a visit to level {(_request.Level ?? 1) + _diary.Levels.Count}: {letters}");
    }

    private void Play(SteppedGame game)
    {
        game.Player = new AutomaticPlayer(_request.Without, visit: _visit, followsArrow: _request.Arrow);
        for (var time = 0.0; time < _visit; time += FrameSeconds)
        {
            game.Step(FrameSeconds);
            if (!GameStart.IsPlayable) continue;
            _diary.Look(FrameSeconds);
            _days.Look(FrameSeconds);
        }
        _longRun.Leave(game.Player.Greetings);
        game.Host.Application.Quit();
    }

    private void PrintMeasures()
    {
        PrintRoad();
        PrintChoices();
        _diary.Earnings.Print(_diary.PlacesCount);
        _diary.Answers.Print();
        _diary.Upgrades.Print();
        _away.Print();
        _longRun.Print(_diary, _request);
        if (IsInVisits) PrintVisits();
        // When a test plays in short visits, most gems come from what is given once a day, so those from play are not counted
        // by the hour. Nor are those of a road that has begun anew: its places go by too fast to be compared.
        else if (_road.Time > 0) Bar.Print("gems an hour from play", _road.Gems / _road.Time * 3600, "gems", 45, 75);
        if (IsFromStart) PrintFinds();
        Bar.Print("visits that begin with gems for which nothing is sold", _days.WishlessVisits, "visits", 0, 0);
        Bar.Print("errors in the log", _errors, "errors", 0, 0);
        Console.WriteLine($"Seen for the first time: {_diary.FirstTimes}");
        var sources = _ledger.Sources("gems")
            .Select(static from => Invariant($"{from.Source} {from.Amount:0}"));
        Console.WriteLine($"Gems came from {string.Join(", ", sources)}");
        Bench.Print("speed without a window", _diary.Time / _playing.Elapsed.TotalSeconds, "times", 100, isLeast: true);
    }

    private void PrintRoad()
    {
        if (IsFromStart)
        {
            Bar.Print("first coin", _diary.FirstCoin, "s", 0, 40);
            Bar.Print("second station", _diary.SecondStation / 60, "minutes", 2, 4);
        }
        var first = _request.Level ?? 1;
        for (var number = first; number < first + _diary.Levels.Count; number++)
            Console.WriteLine(JudgeLength(number, _diary.Levels[number - first] / 60));
    }

    private Bar JudgeLength(int number, double minutes)
    {
        var bar = new Bar($"level {number}", minutes, "minutes");
        var isEarly = number <= LevelLengths.Length;
        // No length is expected of the first levels in short visits, nor of any level when the road begins anew. Players who
        // begin later have fewer clothes than the first levels count on.
        if (number > _diary.PlacesCount || (isEarly && (IsInVisits || !IsFromStart))) return bar;
        var (least, most) = IsInVisits ? VisitedLevelLength : isEarly ? LevelLengths[number - 1]
            : number >= LongRun.FirstLatePlace ? LateLevelLength : LaterLevelLength;
        return bar with { Least = least, Most = most };
    }

    private void PrintChoices()
    {
        if (!IsInVisits)
        {
            Bar.Print("longest time with nothing to buy in the first hour", _diary.LongestWait, "s", 0, 60);
            if (IsFromStart) Bar.Print("longest time without anything new in two hours", _diary.LongestRoutine / 60, "minutes", 0, 5);
        }
        Bar.Print("longest time in which no guest paid", _diary.Sales.LongestPause.Seconds, "s", 0, 60);
        Console.WriteLine($"That was in level {_diary.Sales.LongestPause.Place}");
        var decisions = _diary.Decisions;
        var early = IsFromStart ? LevelLengths.Length : 0;
        PrintSameness("in the first places", decisions.Sameness.Take(early), 4);
        // When the road of places begins anew, its places go by too fast to be compared.
        PrintSameness("later", decisions.Sameness.Take(PlacesAhead).Skip(early), 6);
        Bar.Print("time between two things one can pay, ends of places, mean", decisions.MeanEndWait, "s", 0, 20);
        Bar.Print("the same at most", decisions.LongestEndWaits.Max(static wait => (double?)wait), "s", 0, 60);
        Bar.PrintPlaces(decisions.LongestEndWaits.Select(static wait => Invariant($"{wait:0}")));
        Bar.Print("longest time until a goal is within reach", decisions.FarthestGoal.Time / 60, "minutes", 0, 5);
        Console.WriteLine($"That was {decisions.FarthestGoal.What}");
    }

    private static void PrintSameness(string where, IEnumerable<(double Time, double Until, string What)> places, double most)
    {
        var all = places.ToList();
        if (all.Count == 0) return;
        Bar.Print($"longest time without a new kind of thing to buy, {where}", all.Max(static place => place.Time) / 60, "minutes", 0, most);
        Console.WriteLine("By places, with when it ended and with what: " + string.Join(", ",
            all.Select(static place => Invariant($"{place.Time / 60:0.0} at {place.Until / 60:0} {place.What}"))));
    }

    private void PrintFinds()
    {
        Bar.Print("packs for a new card, until half of all are found", _finds.PacksForCard, "packs", 0, 2);
        if (IsInVisits) return;
        Bar.Print("new ones among the first ten pieces from chests", _finds.NewPieces, "pieces", 10, 10);
        Bar.Print("the first race is won", _races.IsFirstWon is { } isWon ? (isWon ? 1 : 0) : null, Bar.OfGames, 0.5, 1);
        Bar.Print("kinds of money in the first 75 minutes", _purses.Count, "kinds", 0, 9);
        Console.WriteLine($"These are {_purses}");
        var letters = Letters.ReadAsNewcomer(_request);
        Bar.Print("letters in the first 75 minutes, when all are taken", letters.Count, "letters", 0, 15);
        Console.WriteLine($"These are {letters}");
    }

    private void PrintVisits()
    {
        Bar.Print("coins from windows in a visit, of what guests pay, at most", _gifts.Parts.DefaultIfEmpty().Max(), "parts", 0, 1);
        Bar.Print("the largest single one", _gifts.LargestGift, "minutes", 0, 5);
        Bar.Print("letters in a visit, when all are taken, at most", _letters, "letters", 0, 3);
        if (_request.Days == 1) return;
        // On the first day, many things that later wait for the player in the morning are not open yet.
        Bar.Print("fewest things that waited in a morning", _days.Waiting.Skip(1).Min(), "things", 4, 20);
        var giftGems = _days.GiftGems.Skip(_days.GiftGems.Count / 4).Average();
        Bar.Print("gems a day from calendar, ladder and passes", giftGems, "gems", 30, 50);
        Bar.Print("visits without anything never seen before", _days.PlainVisits, "visits", 0, 0);
        Bar.Print("stages of the race that are won", _races.WonPart, "parts", 0.25, 0.5);
        Bar.Print("kinds of money without a use", _ledger.Unspent.Count, "kinds", 0, 0);
        if (_ledger.Unspent.Count > 0) Console.WriteLine($"Never spent: {string.Join(", ", _ledger.Unspent)}");
    }
}
