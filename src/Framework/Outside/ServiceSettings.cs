using System.Text.Json;

namespace Farmstead.Outside;

/// <summary>
/// What a publisher sets to reach services outside this machine: addresses, keys and certificates, a part for each service, in
/// one file of the data folder. Without the file, or without a service's part, that service is never asked.
/// </summary>
public static class ServiceSettings
{
    public const string File = "services.json";

    private static readonly JsonSerializerOptions Options = new()
    {
        PropertyNamingPolicy = JsonNamingPolicy.CamelCase,
        ReadCommentHandling = JsonCommentHandling.Skip,
        AllowTrailingCommas = true,
    };

    private static readonly JsonDocumentOptions Documents =
        new() { CommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>The services for which the game has asked.</summary>
    private static readonly PerHost<SortedSet<string>> Known = new();

    /// <summary>The publisher's settings for a service; none when they are not set, or wrong, which the log tells.</summary>
    public static T? Get<T>(string service) where T : class
    {
        Known.Value.Add(service);
        try
        {
            using var all = Read();
            return all?.RootElement.TryGetProperty(service, out var part) == true ? part.Deserialize<T>(Options) : null;
        }
        catch (Exception exception) when (IsUnreadable(exception))
        {
            // The text of the settings file may be a secret, so the log only tells where it is wrong.
            Log.Error($"{File} cannot be read, and the service \"{service}\" stays off.{Where(service, exception)}");
            return null;
        }
    }

    /// <summary>
    /// Tells the log of each service in the file for which nobody has asked, once all have: its name is probably misspelt.
    /// </summary>
    public static void ReportUnknown()
    {
        try
        {
            using var all = Read();
            foreach (var part in all?.RootElement.EnumerateObject() ?? default)
                if (!Known.Value.Contains(part.Name))
                    Log.Error($"{File} sets an unknown service \"{part.Name}\". Known are {string.Join(", ", Known.Value)}.");
        }
        catch (Exception exception) when (IsUnreadable(exception))
        {
            // Whoever has asked for a service has told so already.
        }
    }

    private static JsonDocument? Read() => Disk.Read(File) is { } bytes ? JsonDocument.Parse(bytes, Documents) : null;

    private static bool IsUnreadable(Exception exception) =>
        exception is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException;

    private static string Where(string service, Exception exception) => exception switch
    {
        // The reader only knows the service's own part here, and would count lines from its beginning.
        JsonException { Path: ['$', .. var path] } => $" Look at {service}{path}.",
        JsonException { LineNumber: { } line } => $" Look at line {line + 1}.",
        _ => "",
    };
}
