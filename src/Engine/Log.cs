using Serilog;
using Serilog.Core;

namespace Farmstead.Engine;

/// <summary>The game's log. The program decides where it goes; tests read what was reported.</summary>
public static class Log
{
    private static ILogger _sink = Logger.None;

    /// <summary>Called for every error that is logged, from any thread.</summary>
    public static event Action<string>? ErrorReported;

    /// <summary>The player wants to leave no traces: whoever keeps the log deletes it at the end of the program.</summary>
    public static bool IsForgotten { get; private set; }

    /// <summary>Sends all messages of the log from now on to <paramref name="sink"/>.</summary>
    public static void WriteTo(ILogger sink) => _sink = sink;

    public static void Forget() => IsForgotten = true;

    /// <summary>Logs things that happen all the time: for the end of a crash report, and for developers.</summary>
    public static void Detail(string text) => _sink.Debug("{Text:l}", text);

    public static void Info(string text) => _sink.Information("{Text:l}", text);

    public static void Warning(string text) => _sink.Warning("{Text:l}", text);

    public static void Error(string text)
    {
        _sink.Error("{Text:l}", text);
        ErrorReported?.Invoke(text);
    }

    /// <summary>Reports an exception with the place where it was caught.</summary>
    public static void Error(Exception exception, string where)
    {
        _sink.Error(exception, "{Text:l}", where);
        ErrorReported?.Invoke($"{where}: {exception}");
    }
}
