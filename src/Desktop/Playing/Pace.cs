using System.Diagnostics;

namespace Farmstead.Desktop;

/// <summary>Lets the automatic player play and says whether the game goes forward as fast as it should.</summary>
internal static class Pace
{
    private const double FrameSeconds = 1 / 20.0;
    private const double Sitting = 3600;
    private static readonly TimeSpan Break = TimeSpan.FromHours(2);
    private static readonly TimeSpan Night = TimeSpan.FromHours(20);

    /// <summary>Minutes that the levels of the first place should take, at least and at most.</summary>
    private static readonly (double Least, double Most)[] LevelLengths = [(8, 12), (12, 18), (18, 25), (22, 32)];

    /// <summary>The same for all places that follow.</summary>
    private static readonly (double Least, double Most) LaterLevelLength = (30, 60);

    public static int Run(Request request, string dataFolder)
    {
        var diary = new Diary();
        var start = Stopwatch.GetTimestamp();
        var calendar = new SteppedTime(new DateTimeOffset(2026, 5, 4, 10, 0, 0, TimeSpan.Zero));
        for (var day = 0; day < request.Days; day++)
        {
            Play(new SteppedGame(request, dataFolder, calendar), diary, Sitting, day == 0 ? request.Level : null);
            calendar.Advance(Break);
            Play(new SteppedGame(request, dataFolder, calendar), diary, Sitting);
            calendar.Advance(Night);
        }
        var speed = diary.Time / Stopwatch.GetElapsedTime(start).TotalSeconds;
        foreach (var (time, what) in diary.Lines) Console.WriteLine($"{TimeSpan.FromSeconds(time):h\\:mm\\:ss}  {what}");
        Print("first coin", diary.FirstCoin, "s", 0, 40);
        Print("second station", diary.SecondStation / 60, "minutes", 2, 4);
        Print("first gems spent", diary.GemsSpent / 60, "minutes", 0, 15);
        var first = request.Level ?? 1;
        for (var number = first; number < first + Math.Max(diary.Levels.Count, LevelLengths.Length); number++)
        {
            // After the last place the road begins anew.
            var place = (number - 1) % diary.PlacesCount;
            var (least, most) = place < LevelLengths.Length ? LevelLengths[place] : LaterLevelLength;
            Print($"level {number}", number - first < diary.Levels.Count ? diary.Levels[number - first] / 60 : null, "minutes", least, most);
        }
        Print("bought on return after two hours", diary.BoughtOnReturn, "things", 3, 10);
        Print("longest time with nothing to buy", diary.LongestWait, "s", 0, 60);
        Print("longest time with money for one stall only", diary.LongestSameStation / 60, "minutes", 0, 3);
        Print("longest time without anything new", diary.LongestRoutine / 60, "minutes", 0, 5);
        Bench.Print("speed without a window", speed, "times", 100, isLeast: true);
        return 0;
    }

    /// <param name="level">Where the player begins; none to go on.</param>
    private static void Play(SteppedGame game, Diary diary, double seconds, int? level = null)
    {
        using (game)
        {
            if (level is { } number) game.GoToLevel(number);
            game.Player = new AutomaticPlayer();
            for (var time = 0.0; time < seconds; time += FrameSeconds)
            {
                game.Step(FrameSeconds);
                if (GameStart.IsPlayable) diary.Look(FrameSeconds);
            }
            game.Host.Application.Quit();
        }
    }

    private static void Print(string name, double? value, string unit, double least, double most) => Console.WriteLine(value is { } reached
        ? FormattableString.Invariant($"{(reached < least ? "below" : reached > most ? "above" : "ok   ")}  {name,-52} {reached,9:0.###} {unit,-8} {least} to {most}")
        : $"-      {name}: not reached");
}
