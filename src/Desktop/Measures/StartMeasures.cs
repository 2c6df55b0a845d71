using System.Diagnostics;
using System.Globalization;

namespace Farmstead.Desktop;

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
        return Answer(window);
    }

    /// <summary>Answers the parent program when the game's first picture stands, and ends.</summary>
    public static int ShowFirstPicture(Request request, string dataFolder)
    {
        using var game = new WindowedGame(request.ContentFolder, dataFolder);
        game.Step(0.01);
        return Answer(game.Window);
    }

    public static void Print(Request request, string dataFolder)
    {
        // The first start of all fills caches that every later one finds.
        Start("--first", request, dataFolder);
        Start("--bare", request, dataFolder);
        var (game, bare) = (new double[Starts], new double[Starts]);
        var (gameMemory, bareMemory) = (new double[Starts], new double[Starts]);
        for (var i = 0; i < Starts; i++)
        {
            (game[i], gameMemory[i]) = Start("--first", request, dataFolder);
            (bare[i], bareMemory[i]) = Start("--bare", request, dataFolder);
        }
        Bench.Print("start to the first picture, against a bare window", Bench.Median(game) / Bench.Median(bare), "times", 2);
        Bench.Print("start to the first picture", Bench.Median(game), "s", 2);
        Bench.Print("memory above the bare window", Bench.Median(gameMemory) - Bench.Median(bareMemory), "MB", 200);
    }

    private static int Answer(GameWindow window)
    {
        // Drawing has only been ordered so far; whoever reads a pixel waits until it is done.
        window.Screen.Read(0, 0, 1, 1, new byte[4]);
        using var self = Process.GetCurrentProcess();
        Console.WriteLine((self.WorkingSet64 / 1e6).ToString(CultureInfo.InvariantCulture));
        return 0;
    }

    private static (double Seconds, double Megabytes) Start(string mode, Request request, string dataFolder)
    {
        var self = Environment.ProcessPath!;
        List<string> arguments = ["bench", mode, "--data", dataFolder, "--content", request.ContentFolder];
        // Started as "dotnet Farmstead.dll", the process is not the program itself.
        if (Path.GetFileNameWithoutExtension(self) == "dotnet") arguments.Insert(0, typeof(StartMeasures).Assembly.Location);
        var start = Stopwatch.GetTimestamp();
        using var program = Process.Start(new ProcessStartInfo(self, arguments) { RedirectStandardOutput = true, RedirectStandardError = true })!;
        var answer = program.StandardOutput.ReadLine();
        var seconds = Stopwatch.GetElapsedTime(start).TotalSeconds;
        program.WaitForExit();
        if (answer is null || program.ExitCode != 0) throw new InvalidOperationException($"The program did not start with {mode}.");
        return (seconds, double.Parse(answer, CultureInfo.InvariantCulture));
    }
}
