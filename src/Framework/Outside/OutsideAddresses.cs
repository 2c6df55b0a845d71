using System.Text.Json;

namespace Farmstead.Outside;

/// <summary>
/// Addresses of services outside this machine. They stand in a file of the player's data folder, or of the program's where that has
/// none; out of the box there is neither, and the game opens no connection.
/// </summary>
public sealed record OutsideAddresses
{
    public const string FileName = "services.json";

    private static readonly JsonSerializerOptions Lenient = new() { PropertyNameCaseInsensitive = true, ReadCommentHandling = JsonCommentHandling.Skip, AllowTrailingCommas = true };

    /// <summary>Page with the terms of use; without it the game shows its own.</summary>
    public Uri? Terms { get; init; }

    /// <summary>Page with the privacy notes; without it the game shows its own.</summary>
    public Uri? Privacy { get; init; }

    /// <summary>Tells in which country the player is, and in which countries everybody is asked about their data.</summary>
    public Uri? Regions { get; init; }

    /// <summary>The first file that there is. One that cannot be read counts as none.</summary>
    public static OutsideAddresses Read(params IEnumerable<IDisk> disks)
    {
        foreach (var disk in disks)
            if (disk.Read(FileName) is { } bytes) return Read(bytes);
        return new OutsideAddresses();
    }

    private static OutsideAddresses Read(byte[] bytes)
    {
        try
        {
            return JsonSerializer.Deserialize<OutsideAddresses>(bytes, Lenient) ?? new OutsideAddresses();
        }
        catch (JsonException mistake)
        {
            // Not the message, which quotes the file: it may hold keys.
            Log.Error($"{FileName} cannot be read from line {mistake.LineNumber + 1} on, and no outside service is used.");
            return new OutsideAddresses();
        }
    }
}
