using System.Diagnostics;
using System.Globalization;

namespace Farmstead.Trials;

/// <summary>
/// Lets several automatic players play side by side, each a game of its own seed, and sums up what was measured.
/// </summary>
internal static class SeveralGames
{
    /// <summary>
    /// The number of automatic test games that run at once: the other half of the processor's cores is left to whoever waits.
    /// </summary>
    private static int AtOnce => Math.Max(Environment.ProcessorCount / 2, 1);

    /// <summary>
    /// Lets several games play themselves. Prints the middle value of each measure, how far the games lie apart, and the seeds
    /// of the games that miss the limit. Questions and new stalls are measured in games that begin in each place.
    /// </summary>
    public static int Run(Request request)
    {
        var seeds = request.Seeds.Count > 0 ? request.Seeds : [1];
        var levels = request.Level is not null ? [null]
            : request.Choices ? Places(LongRun.FirstLatePlace) : request.Stalls ? Places(1) : [null];
        var games = Play(request, levels.SelectMany(level => seeds.Select(seed => new Game(seed, request.Arrow, level))));
        foreach (var all in games.SelectMany(static game => game.Bars.Select(bar => (game.Seed, Bar: bar)))
            .GroupBy(static measured => measured.Bar.Name))
            Print([.. all], seeds.Count);
        return CountFailures(games);
    }

    /// <summary>
    /// Plays each game twice, once by somebody who looks ahead and once by somebody who buys what the game marks, and prints how
    /// much sooner the first one ends each place.
    /// </summary>
    public static int Compare(Request request)
    {
        var seeds = request.Seeds.Count > 0 ? request.Seeds : [1];
        var games = Play(request, seeds.SelectMany(static seed => new[] { new Game(seed, false), new Game(seed, true) }));
        var late = new List<double>();
        for (var number = request.Level ?? 1; ; number++)
        {
            if (FindMinutes(number, byArrow: false) is not { } ahead || FindMinutes(number, byArrow: true) is not { } marked) break;
            var sooner = 1 - ahead / marked;
            if (number >= LongRun.FirstLatePlace) late.Add(sooner);
            Console.WriteLine(Invariant($"level {number}: {ahead:0.0} minutes for who looks ahead, {marked:0.0} by the arrow: {sooner:0%} sooner"));
        }
        Bar.Print("late places end sooner for who looks ahead, in the mean, by",
            late.Count == 0 ? null : late.Average(), "parts", 0.2, 1);
        return CountFailures(games);

        double? FindMinutes(int number, bool byArrow) => games.Where(game => game.ByArrow == byArrow)
            .Select(game => game.Bars.Find(bar => bar.Name == $"level {number}")?.Value).Average();
    }

    /// <summary>The numbers of all places of the road from one on.</summary>
    private static IEnumerable<int?> Places(int first) =>
        Enumerable.Range(first, LongRun.LastPlace + 1 - first).Select(static number => (int?)number);

    /// <summary>Plays all games, some of them at once, in the order of their seeds.</summary>
    private static List<Game> Play(Request request, IEnumerable<Game> games)
    {
        if (request.DataFolder is not null) throw new UsageException("Several games cannot share one folder: leave out --data.");
        return [.. games.AsParallel().AsOrdered().WithDegreeOfParallelism(AtOnce).WithMergeOptions(ParallelMergeOptions.NotBuffered)
            .Select(static game => game.Play())];
    }

    private static int CountFailures(List<Game> games)
    {
        var failures = games.Count(static game => !game.IsDone);
        if (failures > 0) Console.WriteLine($"{failures} of {games.Count} games ended with a mistake.");
        return failures;
    }

    private static void Print(List<(int Seed, Bar Bar)> all, int games)
    {
        var values = all.Select(static game => game.Bar.Value!.Value).Order().ToList();
        var middle = (values[(values.Count - 1) / 2] + values[values.Count / 2]) / 2;
        var isOfMany = all[0].Bar.Unit == Bar.OfGames;
        var sum = all[0].Bar with { Value = isOfMany ? values.Average() : middle };
        var outside = isOfMany ? [] : all.Where(static game => !game.Bar.IsKept).Select(static game => game.Seed).Order().ToList();
        var text = outside.Count > 0 ? $"short{sum.ToString()[5..]}" : sum.ToString();
        Console.WriteLine(Invariant($"{text,-111} ({values[0]:0.###} to {values[^1]:0.###})")
            + (outside.Count > 0 ? $" not with {string.Join(", ", outside)}" : "")
            + (all.Count < games ? $" reached in {all.Count}" : ""));
    }

    /// <summary>A game that another run of this program plays.</summary>
    /// <param name="ByArrow">Whether its player does not look ahead.</param>
    /// <param name="Level">The number of the level where it begins, unless the command line says so.</param>
    private sealed record Game(int Seed, bool ByArrow, int? Level = null)
    {
        public List<Bar> Bars { get; } = [];

        public bool IsDone { get; private set; }

        public Game Play()
        {
            var start = new ProcessStartInfo(Environment.ProcessPath!, Words()) { RedirectStandardOutput = true };
            using var game = Process.Start(start)!;
            while (game.StandardOutput.ReadLine() is { } line)
                if (Bar.Read(line) is { } bar) Bars.Add(bar);
            game.WaitForExit();
            IsDone = game.ExitCode == 0;
            Console.Error.WriteLine($"seed {Seed} is played{(ByArrow ? " by the arrow" : "")}");
            return this;
        }

        /// <summary>The command line of this program for this game alone.</summary>
        private IEnumerable<string> Words()
        {
            // If "dotnet" has started this program, the program's own file is the first argument.
            if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet")
                yield return Environment.GetCommandLineArgs()[0];
            var isSeed = false;
            foreach (var word in Environment.GetCommandLineArgs().Skip(1))
            {
                if (!isSeed && word is not ("--seed" or "--arrow" or "--compare")) yield return word;
                isSeed = word == "--seed";
            }
            yield return "--seed";
            yield return Seed.ToString(CultureInfo.InvariantCulture);
            if (ByArrow) yield return "--arrow";
            if (Level is not { } level) yield break;
            yield return "--level";
            yield return level.ToString(CultureInfo.InvariantCulture);
        }
    }
}
