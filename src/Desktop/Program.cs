using Serilog.Events;

namespace Farmstead.Desktop;

internal static class Program
{
    private const int Failed = 1;
    private const int Misused = 2;

    // The clipboard of Windows only works on a thread of a single-threaded apartment.
    [STAThread]
    private static int Main(string[] arguments)
    {
        if (arguments.Length > 0) ParentConsole.Join();
        if (arguments is ["--help" or "-h" or "help"])
        {
            Console.WriteLine(CommandLine.Help);
            return 0;
        }
        var request = new Request();
        try
        {
            request = CommandLine.Parse(arguments);
            return Run(request);
        }
        catch (UsageException mistake)
        {
            if (ParentConsole.JoinForError()) Console.Error.WriteLine(mistake.Message);
            else GameWindow.ShowMessage(mistake.Message);
            return Misused;
        }
        catch (CannotStartException lack)
        {
            Tell(request, lack.Message);
            return Failed;
        }
    }

    private static int Run(Request request)
    {
        using var data = request.IsPlay ? DataFolder.OfPlayer(request) : DataFolder.OfTrial(request);
        using var log = new GameLog(data.Path, ConsoleLevelOf(request));
        AppDomain.CurrentDomain.UnhandledException += (_, crash) =>
        {
            var file = CrashReport.Write(log, (Exception)crash.ExceptionObject);
            Tell(request, $"The game crashed on another thread. This file tells what happened: {file}");
            Environment.Exit(Failed);
        };
        var report = "";
        try
        {
            return Obey(request, data.Path);
        }
        // The crash report is written before anything is unwound, so that it can still ask the game where it was.
        catch (Exception crash)
            when (crash is not (UsageException or CannotStartException) && (report = CrashReport.Write(log, crash)).Length > 0)
        {
            Log.Error(crash, "The game cannot go on");
            data.Keep();
            Tell(request, $"The game crashed. This file tells what happened: {report}");
            return Failed;
        }
    }

    private static int Obey(Request request, string dataFolder) => request.Command switch
    {
        "check" => Check.Run(request, dataFolder),
        "shot" => Shot.Run(request, dataFolder),
        "drive" => Drive.Run(request, dataFolder),
        "bench" => Bench.Run(request, dataFolder),
        "pace" => Pace.Run(request, dataFolder),
        "icon" => Icon.Run(request),
        _ => Play(request, dataFolder),
    };

    private static int Play(Request request, string dataFolder)
    {
        using var game = new WindowedGame(request, dataFolder);
        while (game.RunFrame()) { }
        return 0;
    }

    /// <summary>Developers with the debug menu also want to see what the game reports of the player.</summary>
    private static LogEventLevel ConsoleLevelOf(Request request) =>
        !request.IsPlay ? LogEventLevel.Warning : request.DebugMenu ? LogEventLevel.Debug : LogEventLevel.Information;

    /// <summary>Tells a player something in a window: they have no console to read.</summary>
    private static void Tell(Request request, string message)
    {
        Console.Error.WriteLine(message);
        if (request.IsPlay) GameWindow.ShowMessage(message);
    }
}
