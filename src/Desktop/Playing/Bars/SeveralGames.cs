using System.Diagnostics;
using System.Globalization;

namespace Farmstead.Desktop;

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
    /// of the games that miss the limit.
    /// </summary>
    public static int Run(Request request)
    {
        if (request.DataFolder is not null) throw new UsageException("Several games cannot share one folder: leave out --data.");
        var bars = new Dictionary<string, List<(int Seed, Bar Bar)>>();
        var failures = 0;
        Parallel.ForEach(request.Seeds, new ParallelOptions { MaxDegreeOfParallelism = AtOnce }, seed =>
        {
            var (measured, isDone) = Play(request, seed);
            lock (bars)
            {
                Console.Error.WriteLine($"seed {seed} is played");
                if (!isDone) failures++;
                foreach (var bar in measured)
                {
                    if (!bars.TryGetValue(bar.Name, out var all)) bars[bar.Name] = all = [];
                    all.Add((seed, bar));
                }
            }
        });
        foreach (var all in bars.Values) Print(all, request.Seeds.Count);
        if (failures > 0) Console.WriteLine($"{failures} of {request.Seeds.Count} games ended with a mistake.");
        return failures;
    }

    private static (List<Bar> Bars, bool IsDone) Play(Request request, int seed)
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, Words(request, seed)) { RedirectStandardOutput = true };
        using var game = Process.Start(start)!;
        var bars = new List<Bar>();
        while (game.StandardOutput.ReadLine() is { } line)
            if (Bar.Read(line) is { } bar) bars.Add(bar);
        game.WaitForExit();
        return (bars, game.ExitCode == 0);
    }

    /// <summary>The command line of this program for a single game, with one seed.</summary>
    private static IEnumerable<string> Words(Request request, int seed)
    {
        // If "dotnet" has started this program, the program's own file is the first argument.
        if (Path.GetFileNameWithoutExtension(Environment.ProcessPath) == "dotnet") yield return Environment.GetCommandLineArgs()[0];
        var isSeed = false;
        foreach (var word in Environment.GetCommandLineArgs().Skip(1))
        {
            yield return isSeed ? seed.ToString(CultureInfo.InvariantCulture) : word;
            isSeed = word == "--seed";
        }
    }

    private static void Print(List<(int Seed, Bar Bar)> all, int games)
    {
        var values = all.Select(static game => game.Bar.Value!.Value).Order().ToList();
        var middle = (values[(values.Count - 1) / 2] + values[values.Count / 2]) / 2;
        var isOfMany = all[0].Bar.Unit == Bar.OfGames;
        var sum = all[0].Bar with { Value = isOfMany ? values.Average() : middle };
        var outside = isOfMany ? [] : all.Where(static game => !game.Bar.IsKept).Select(static game => game.Seed).Order().ToList();
        var text = outside.Count > 0 ? $"short{sum.ToString()[5..]}" : sum.ToString();
        Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{text,-111} ({values[0]:0.###} to {values[^1]:0.###})")
            + (outside.Count > 0 ? $" not with {string.Join(", ", outside)}" : "")
            + (all.Count < games ? $" reached in {all.Count}" : ""));
    }
}
