using Serilog.Events;

namespace Farmstead.Desktop;

internal static class Program
{
    private const int Failed = 1;
    private const int Misused = 2;

    // The clipboard of Windows needs this.
    [STAThread]
    private static int Main(string[] arguments)
    {
        if (arguments.Length > 0) ParentConsole.Join();
        try
        {
            if (arguments is ["--help" or "-h" or "help"])
            {
                Console.WriteLine(CommandLine.Help);
                return 0;
            }
            NativeMemory.ReturnPictures();
            return Run(CommandLine.Parse(arguments));
        }
        catch (UsageException mistake)
        {
            Console.Error.WriteLine(mistake.Message);
            return Misused;
        }
    }

    private static int Run(Request request)
    {
        var isPlay = request.Command == "play";
        try
        {
            return Run(request, isPlay);
        }
        catch (CannotStartException lack)
        {
            Tell(lack.Message, isPlay);
            return Failed;
        }
    }

    /// <summary>Whoever has the debug menu also wants to see what the game reports of the player.</summary>
    private static LogEventLevel ConsoleLevelOf(Request request) =>
        request.Command != "play" ? LogEventLevel.Warning : request.DebugMenu ? LogEventLevel.Debug : LogEventLevel.Information;

    private static int Run(Request request, bool isPlay)
    {
        using var data = isPlay ? DataFolder.OfPlayer(request) : DataFolder.OfTrial(request);
        using var log = new GameLog(data.Path, ConsoleLevelOf(request));
        var report = "";
        AppDomain.CurrentDomain.UnhandledException += (_, crash) =>
        {
            Tell(
                $"The game crashed on another thread. This file tells what happened: {CrashReport.Write(log, (Exception)crash.ExceptionObject)}", isPlay);
            Environment.Exit(Failed);
        };
        try
        {
            return request.Command switch
            {
                "play" => Play(request, data.Path),
                "shot" => Shot.Run(request, data.Path),
                "drive" => Drive.Run(request, data.Path),
                "bench" => Bench.Run(request, data.Path),
                "pace" => Pace.Run(request, data.Path),
                "check" => Check.Run(request, data.Path),
                "icon" => Icon.Run(request),
                _ => throw new InvalidOperationException($"Nothing runs {request.Command}."),
            };
        }
        // The report is written before anything is unwound, so that it can still ask the game where it was.
        catch (Exception crash)
            when (crash is not (UsageException or CannotStartException) && (report = CrashReport.Write(log, crash)).Length > 0)
        {
            Log.Error(crash, "The game cannot go on");
            data.Keep();
            Tell($"The game crashed. This file tells what happened: {report}", isPlay);
            return Failed;
        }
    }

    private static int Play(Request request, string dataFolder)
    {
        using var game = new WindowedGame(request, dataFolder);
        while (game.RunFrame()) { }
        return 0;
    }

    /// <param name="isPlay">A player has no console to read.</param>
    private static void Tell(string message, bool isPlay)
    {
        Console.Error.WriteLine(message);
        if (isPlay) GameWindow.ShowMessage(message);
    }
}
