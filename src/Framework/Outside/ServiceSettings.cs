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

    /// <summary>The publisher's settings for a service; none when they are not set, or wrong, which the log tells.</summary>
    public static T? Get<T>(string service) where T : class
    {
        try
        {
            if (Disk.Read(File) is not { } bytes) return null;
            using var all = JsonDocument.Parse(bytes, Documents);
            return all.RootElement.TryGetProperty(service, out var part) ? part.Deserialize<T>(Options) : null;
        }
        catch (Exception exception)
            when (exception is JsonException or InvalidOperationException or IOException or UnauthorizedAccessException)
        {
            // The text of the settings file may be a secret, so the log only tells where it is wrong.
            Log.Error($"{File} cannot be read, and the service \"{service}\" stays off.{Where(service, exception)}");
            return null;
        }
    }

    private static string Where(string service, Exception exception) => exception switch
    {
        // The reader only knows the service's own part here, and would count lines from its beginning.
        JsonException { Path: ['$', .. var path] } => $" Look at {service}{path}.",
        JsonException { LineNumber: { } line } => $" Look at line {line + 1}.",
        _ => "",
    };
}
