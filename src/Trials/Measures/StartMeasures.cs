using System.Diagnostics;
using System.Globalization;
using System.Reflection;
using Farmstead.Start;

namespace Farmstead.Trials;

/// <summary>Starts the program again and again, as a player does, and beside it one that only opens a window.</summary>
internal static class StartMeasures
{
    private const int Starts = 5;

    /// <summary>Answers the parent program when the window stands, and ends.</summary>
    public static int OpenBareWindow(string dataFolder)
    {
        using var window = new GameWindow(dataFolder);
        window.Screen.Draw(new DrawList());
        window.Show();
        window.Screen.Present();
        Answer(window);
        return 0;
    }

    /// <summary>
    /// Answers the parent program when the game's first picture stands, again when the player may play, and ends.
    /// </summary>
    public static int StartGame(Request request, string dataFolder)
    {
        using var game = new WindowedGame(request, dataFolder, FirstStart.Pass);
        game.RunFrame();
        Answer(game.Window);
        while (!GameStart.IsPlayable && game.RunFrame()) { }
        game.RunFrame();
        Answer(game.Window);
        return 0;
    }

    public static void Print(Request request, string dataFolder)
    {
        // The very first start of the game fills caches that every later one finds, so it does not count in the measurement.
        Start("--start", request, dataFolder);
        Start("--bare", request, dataFolder);
        var (games, bare) = (new List<Answered>(), new List<Answered>());
        for (var i = 0; i < Starts; i++)
        {
            games.AddRange(Start("--start", request, dataFolder));
            bare.AddRange(Start("--bare", request, dataFolder));
        }
        var (first, playable) = (games.Where((_, i) => i % 2 == 0).ToList(), games.Where((_, i) => i % 2 == 1).ToList());
        Bench.Print(
            "start to the first picture, against a bare window", Median(first, a => a.Seconds) / Median(bare, a => a.Seconds),
            "times", 2);
        Bench.Print("start to a playable level", Median(playable, a => a.Seconds), "s", 2);
        Bench.Print(
            "memory above the bare window", Median(playable, a => a.Megabytes) - Median(bare, a => a.Megabytes), "MB", 200);
    }

    private static double Median(List<Answered> answers, Func<Answered, double> value) =>
        Bench.Median([.. answers.Select(value)]);

    private static void Answer(GameWindow window)
    {
        // Drawing has only been ordered so far; reading a pixel waits until it is done.
        window.Screen.Read(0, 0, 1, 1, new byte[4]);
        using var self = Process.GetCurrentProcess();
        Console.WriteLine((self.WorkingSet64 / 1e6).ToString(CultureInfo.InvariantCulture));
    }

    private static List<Answered> Start(string mode, Request request, string dataFolder)
    {
        var self = Environment.ProcessPath!;
        // The started programs need a folder of their own, since this program holds the one it was given.
        List<string> arguments =
            ["bench", mode, "--data", Path.Combine(dataFolder, "starts"), "--content", request.ContentFolder];
        // If this program was started as "dotnet Farmstead.dll", its process is dotnet, which needs the program's path.
        if (Path.GetFileNameWithoutExtension(self) == "dotnet") arguments.Insert(0, Assembly.GetEntryAssembly()!.Location);
        var start = Stopwatch.GetTimestamp();
        using var program = Process.Start(
            new ProcessStartInfo(self, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var answers = new List<Answered>();
        while (program.StandardOutput.ReadLine() is { } answer)
            answers.Add(
                new Answered(Stopwatch.GetElapsedTime(start).TotalSeconds, double.Parse(answer, CultureInfo.InvariantCulture)));
        program.WaitForExit();
        if (answers.Count == 0 || program.ExitCode != 0)
            throw new InvalidOperationException($"The program did not start with {mode}.");
        return answers;
    }

    private readonly record struct Answered(double Seconds, double Megabytes);
}
