using System.Globalization;

namespace Farmstead.Desktop;

/// <summary>Reads the program's arguments.</summary>
internal static class CommandLine
{
    /// <summary>The arguments that each command takes, as people are told; what stands here is also what is accepted.</summary>
    private static readonly Dictionary<string, string> Forms = new()
    {
        ["play"] = "play",
        ["check"] = "check",
        ["shot"] = "shot FILE [--new] [--locale CODE] [--level N] [--screen NAME] [--after SECONDS] [--size WxH] [--places] [--play]",
        ["drive"] = "drive [--new] [--level N] [--size WxH]",
        ["bench"] = "bench [--bare] [--start]",
        ["pace"] = "pace [--level N] [--seed N,N-M] [--days D] [--visit MINUTES] [--without THINGS] [--arrow] [--compare] [--choices] [--stalls]",
        ["icon"] = "icon FILE",
    };

    /// <summary>The arguments that every command takes. A published game knows of no debug menu.</summary>
#if DEBUG
    private const string Everywhere = "[--data DIR] [--content DIR] [--debug-menu]";
#else
    private const string Everywhere = "[--data DIR] [--content DIR]";
#endif

    public static string Help =>
        $"""
        farmstead [COMMAND] {Everywhere}

        {string.Join(Environment.NewLine, Forms.Values)}

        play is the command when none is given.
        """;

    public static Request Parse(IEnumerable<string> arguments)
    {
        var words = new Queue<string>(arguments);
        var request = new Request();
        if (words.TryPeek(out var first) && !first.StartsWith('-')) request = request with { Command = words.Dequeue() };
        if (!Forms.TryGetValue(request.Command, out var form))
            throw new UsageException($"There is no command {request.Command}: expected {string.Join(", ", Forms.Keys)}.");
        if (request.Command == "check") request = request with { ContentFolder = Check.FindOriginal(request.ContentFolder) };

        var known = $"{form} {Everywhere}".Split(' ', '[', ']');
        while (words.TryDequeue(out var word))
        {
            var isKnown = word.StartsWith('-') ? known.Contains(word) : known.Contains("FILE") && request.File.Length == 0;
            if (!isKnown) throw new UsageException($"{word} is not understood: expected {form} {Everywhere}.");
            request = Take(request, word, () =>
                words.TryDequeue(out var value) ? value : throw new UsageException($"{word} needs a value: expected {form}."));
        }
        if (known.Contains("FILE") && request.File.Length == 0)
            throw new UsageException($"The picture's file is missing: expected {form}.");
        if (request is { Command: "shot", IsFirstStart: true, After: null })
            throw new UsageException("--new needs --after SECONDS: the game waits for the new player's consent.");
        return request;
    }

    private static Request Take(Request request, string word, Func<string> next) => word switch
    {
        "--data" => request with { DataFolder = NamedFolder(next()) },
        "--content" => request with { ContentFolder = ExistingFolder(next()) },
        "--screen" => request with { Screen = next() },
        "--level" => request with { Level = Number(next()) },
        "--after" => request with { After = Argument.Seconds(next()) },
        "--size" => request with { Size = Size(next()) },
        "--places" => request with { Places = true },
        "--play" => request with { Play = true },
        "--days" => request with { Days = Number(next()) },
        "--visit" => request with { Visit = Number(next()) },
        "--without" => request with { Without = Luxuries(next()) },
        "--seed" => Numbers(next()) is var seeds ? request with { Seeds = seeds, Seed = seeds[0] } : request,
        "--arrow" => request with { Arrow = true },
        "--compare" => request with { Compare = true },
        "--choices" => request with { Choices = true },
        "--stalls" => request with { Stalls = true },
        "--new" => request with { New = true },
        "--locale" => request with { Locale = next() },
        "--bare" => request with { Bare = true },
        "--debug-menu" => request with { DebugMenu = true },
        "--start" => request with { Start = true },
        _ => request with { File = Argument.Picture(word, request.Command == "icon" ? ".ico" : ".png") },
    };

    private static int Number(string text) =>
        int.TryParse(text, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number
            : throw new UsageException($"\"{text}\" is no number: expected a whole one, such as 3.");

    /// <summary>Reads numbers and ranges of them, such as 1,3-5.</summary>
    private static List<int> Numbers(string text) =>
        [.. text.Split(',').Select(static part => part.Split('-').Select(Number).ToArray())
            .SelectMany(part => part is [var only] ? [only]
                : part is [var first, var last] && first <= last && last - first < 1000 ? Enumerable.Range(first, last - first + 1)
                : throw new UsageException($"\"{text}\" names no numbers: expected some such as 1,3-5."))];

    private static Luxury Luxuries(string text) => Enum.TryParse<Luxury>(text, ignoreCase: true, out var things) ? things
        : throw new UsageException($"\"{text}\" is nothing to do without: expected some of "
            + string.Join(",", Enum.GetNames<Luxury>()).ToLowerInvariant() + ".");

    private static string NamedFolder(string path) =>
        string.IsNullOrWhiteSpace(path) ? throw new UsageException($"\"{path}\" names no folder: expected --data DIR.") : path;

    private static string ExistingFolder(string path) =>
        Directory.Exists(path)
            ? path
            : throw new UsageException($"There is no folder {path}: expected --content DIR with the game's content.");

    private static Vector2 Size(string text)
    {
        var parts = text.Split('x');
        return parts.Length == 2 && IsSize(parts[0], out var width) && IsSize(parts[1], out var height)
            ? new Vector2(width, height)
            : throw new UsageException($"\"{text}\" is no size: expected WxH in pixels, such as 540x960.");

        static bool IsSize(string part, out int pixels) =>
            int.TryParse(part, NumberStyles.None, CultureInfo.InvariantCulture, out pixels) && pixels is >= 16 and <= 8192;
    }
}
