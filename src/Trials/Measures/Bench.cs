using System.Diagnostics;
using Farmstead.Start;
using static SDL.SDL3;

namespace Farmstead.Trials;

/// <summary>Measures whether the game is as light as it should be, and says so in one line for each measure.</summary>
public static class Bench
{
    public const double FrameSeconds = 1 / 60.0;

    /// <summary>
    /// The frames before a measurement: enough for the just-in-time compiler to be done with what matters, and for nearly each
    /// kind of guest to have come.
    /// </summary>
    private const int WarmUpFrames = 10800;

    private const int Frames = 600;

    public static int Run(Request request, string dataFolder)
    {
        if (Environment.GetEnvironmentVariable("DISPLAY") is null && OperatingSystem.IsLinux())
            SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        if (request.Bare) return StartMeasures.OpenBareWindow(dataFolder);
        if (request.Start) return StartMeasures.StartGame(request, dataFolder);

        // Nobody hears the dummy loudspeaker, but all sound is still mixed for it.
        SDL_SetHint(SDL_HINT_AUDIO_DRIVER, "dummy"u8);
        SDL_SetHint(SDL_HINT_VIDEO_DRIVER, "offscreen"u8);
        StartMeasures.Print(request, dataFolder);
        var textures = PrintWindow(request, dataFolder, 1080, 1920, "", PrintBackground);
        var inWide = PrintWindow(request, dataFolder, 1920, 1080, ", wide window");
        Print("textures of a wide window beyond those of a narrow one", inWide - textures, "MB", 40);
        LongList.Print(request, dataFolder);
        FullBarn.Print(request, dataFolder);
        LongRunMeasures.Print(request, dataFolder);
        FinishedPlaces.PrintValley(request, dataFolder);
        FinishedPlaces.PrintRound(request, dataFolder);
        FestivalDay.Print(request, dataFolder);
        return 0;
    }

    public static void Print(string name, double value, string unit, double bar, bool isLeast = false)
    {
        var isGood = isLeast ? value >= bar : value <= bar;
        Console.WriteLine(Invariant(
            $"{(isGood ? "ok   " : "short")}  {name,-52} {value,9:0.###} {unit,-8} {(isLeast ? "at least" : "at most")} {bar}"));
    }

    public static double Median(Span<double> values)
    {
        values.Sort();
        return values[values.Length / 2];
    }

    /// <summary>The median of the milliseconds that a frame takes.</summary>
    public static double TimeFrames(Action frame)
    {
        Span<double> times = stackalloc double[Frames];
        foreach (ref var time in times)
        {
            var start = Stopwatch.GetTimestamp();
            frame();
            time = Stopwatch.GetElapsedTime(start).TotalMilliseconds;
        }
        return Median(times);
    }

    /// <summary>
    /// Counts the memory that all threads allocate in a frame, since loading files and mixing sound have threads of their own. The
    /// mean leaves out the largest frame: the figure of a guest is cut out when the first one of that kind comes, which is chance.
    /// </summary>
    public static (double Median, double Mean) CountBytes(Action frame)
    {
        Span<double> bytes = stackalloc double[Frames];
        var sum = 0.0;
        foreach (ref var amount in bytes)
        {
            var before = GC.GetTotalAllocatedBytes(precise: true);
            frame();
            sum += amount = GC.GetTotalAllocatedBytes(precise: true) - before;
        }
        var median = Median(bytes);
        return (median, (sum - bytes[^1]) / (Frames - 1));
    }

    /// <summary>Measures the frames of a game that has run for long enough.</summary>
    /// <param name="where">Stands in the names of the measures.</param>
    public static void PrintFrames(string where, Action frame)
    {
        Print($"frame without drawing, {where}", TimeFrames(frame), "ms", 0.5);
        PrintAllocation($", {where}", frame);
    }

    public static void PrintAllocation(string where, Action frame)
    {
        var (median, mean) = CountBytes(frame);
        Print($"memory allocated in a frame{where}, median", median, "bytes", 0);
        Print($"memory allocated in a frame{where}, mean", mean, "bytes", 1024);
    }

    /// <summary>
    /// Measures how fast a level full of people runs in a window of so many pixels, and returns the megabytes of its textures.
    /// </summary>
    /// <param name="where">Stands in the names of the measures.</param>
    private static double PrintWindow(
        Request request, string dataFolder, int width, int height, string where, Action<WindowedGame>? printMore = null)
    {
        new WindowPlace(0, 0, width, height, WindowState.Normal).Write(dataFolder);
        using var game = new WindowedGame(request, dataFolder, FirstStart.Pass);
        while (!GameStart.IsPlayable) game.Step(FrameSeconds, isDrawn: false);
        var level = BusyLevel.Open(seconds => game.Step(seconds, isDrawn: false));
        level.AwaitMusic();
        // All frames ask for their pictures, as a player's do: else some would be made for the first time while memory is
        // measured. Only few frames reach the window, since that takes longest. They come in a row: a picture gets its final,
        // sharp pixels when it has kept its size for some drawn frames.
        for (var i = 0; i < WarmUpFrames; i++)
        {
            if (i % 480 < 20) Step(game, level, isDrawn: true);
            else StepUnseen(game, level);
        }
        PrintFrameTime(game, level, where);
        PrintAllocation(where, () => Step(game, level, isDrawn: true));
        DrawingMeasure.Print(game, Frames / 3, where);
        printMore?.Invoke(game);
        var textures = game.Host.Drawing.Pictures.TextureBytes / 1e6;
        Console.WriteLine(Invariant($"-      textures{where}: {textures:0.#} MB"));
        return textures;
    }

    private static void Step(WindowedGame game, BusyLevel level, bool isDrawn)
    {
        level.Prepare();
        game.Step(FrameSeconds, isDrawn);
    }

    /// <summary>Takes a frame with its list of what to draw, which the window never shows.</summary>
    private static void StepUnseen(WindowedGame game, BusyLevel level)
    {
        level.Prepare();
        game.Host.Step(FrameSeconds, draw: true);
    }

    /// <summary>Measures all of the game's own work for a frame, its list of what to draw included.</summary>
    private static void PrintFrameTime(WindowedGame game, BusyLevel level, string where) =>
        Print($"frame without drawing{where}", TimeFrames(() => StepUnseen(game, level)), "ms", 0.5);

    /// <summary>Measures the game while it is behind another window: two seconds, the only measure in real time.</summary>
    private static void PrintBackground(WindowedGame game)
    {
        const double Seconds = 2;
        game.Host.Application.SetFocus(false);
        // The game's clock shows when its last frame began, so the measured time begins at that frame, too.
        var (start, passed) = (RunFrame(game), 0.0);
        var (pictures, time) = (game.Pictures, Clock.UnscaledTime);
        while (passed < Seconds) passed = Stopwatch.GetElapsedTime(start, RunFrame(game)).TotalSeconds;
        // The measured time may begin and end with a drawn picture, so one picture does not count.
        Print("pictures a second without focus", (game.Pictures - pictures - 1) / passed, "", 15);
        Print("speed of the game without focus", (Clock.UnscaledTime - time) / passed, "times", 0.98, isLeast: true);
    }

    private static long RunFrame(WindowedGame game)
    {
        var begin = Stopwatch.GetTimestamp();
        game.RunFrame();
        return begin;
    }
}
