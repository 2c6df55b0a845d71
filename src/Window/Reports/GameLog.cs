using System.Globalization;
using System.Text.RegularExpressions;
using Serilog;
using Serilog.Core;
using Serilog.Events;
using Serilog.Formatting.Display;

namespace Farmstead.Window;

/// <summary>Writes the log to the console and, for a player to send, to a file a day in the data folder.</summary>
public sealed partial class GameLog : ILogger, IDisposable
{
    private const string Line = "{Timestamp:HH:mm:ss.fff} {Level:u3} {Message}{NewLine}{Exception}";

    /// <summary>Made for the log's first line: the first picture need not wait for that.</summary>
    private readonly Lazy<Logger> _logger;
    private readonly LastLines _lastLines = new();

    /// <param name="dataFolder">The player's data folder; the files lie in its folder "logs".</param>
    /// <param name="console">The least important kind of line that the console shows.</param>
    public GameLog(string dataFolder, LogEventLevel console)
    {
        Folder = Path.Combine(dataFolder, "logs");
        _logger = new Lazy<Logger>(() => new LoggerConfiguration()
            .MinimumLevel.Debug()
            .Enrich.With<WithoutColors>()
            .WriteTo.Console(console, Line, CultureInfo.InvariantCulture, standardErrorFromLevel: LogEventLevel.Warning)
            .WriteTo.File(Path.Combine(Folder, "farmstead-.log"), LogEventLevel.Information, Line,
                formatProvider: CultureInfo.InvariantCulture,
                rollingInterval: RollingInterval.Day, retainedFileCountLimit: 7, fileSizeLimitBytes: 10_000_000,
                rollOnFileSizeLimit: true)
            .WriteTo.Sink(_lastLines)
            .CreateLogger());
        Engine.Log.WriteTo(this);
    }

    public string Folder { get; }

    /// <summary>The end of the log, oldest line first.</summary>
    public IReadOnlyList<string> Recent => _lastLines.ToArray();

    public void Write(LogEvent line) => _logger.Value.Write(line);

    public void Dispose()
    {
        Engine.Log.WriteTo(Logger.None);
        try
        {
            if (_logger.IsValueCreated) _logger.Value.Dispose();
            if (Engine.Log.IsForgotten) Directory.Delete(Folder, recursive: true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            // A full disk takes no last line of the log, and nobody is left to tell.
        }
    }

    /// <summary>
    /// Removes colours from the log: the game marks its lines with tags that only a text on the screen understands.
    /// </summary>
    private sealed partial class WithoutColors : ILogEventEnricher
    {
        public void Enrich(LogEvent line, ILogEventPropertyFactory factory)
        {
            if (line.Properties.TryGetValue("Text", out var value) && value is ScalarValue { Value: string text }
                && text.Contains("<color", StringComparison.Ordinal))
                line.AddOrUpdateProperty(new LogEventProperty("Text", new ScalarValue(ColorTag().Replace(text, ""))));
        }

        [GeneratedRegex("</?color[^>]*>")]
        private static partial Regex ColorTag();
    }

    private sealed class LastLines : ILogEventSink
    {
        private const int Most = 200;

        private readonly MessageTemplateTextFormatter _format = new(Line, CultureInfo.InvariantCulture);
        private readonly Queue<LogEvent> _lines = new();

        public void Emit(LogEvent line)
        {
            lock (_lines)
            {
                if (_lines.Count == Most) _lines.Dequeue();
                _lines.Enqueue(line);
            }
        }

        public string[] ToArray()
        {
            lock (_lines) return [.. _lines.Select(Write)];
        }

        private string Write(LogEvent line)
        {
            using var text = new StringWriter(CultureInfo.InvariantCulture);
            _format.Format(line, text);
            return text.ToString().TrimEnd();
        }
    }
}
