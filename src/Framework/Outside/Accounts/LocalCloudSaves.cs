using System.Text.Json;
using Farmstead.Saving;

namespace Farmstead.Outside;

/// <summary>Stands in for the cloud: a file for each player, with the checksum of all that it holds.</summary>
/// <param name="accounts">The accounts of the same folder. Without a player's account the folder counts as away.</param>
public sealed class LocalCloudSaves(IDisk disk, LocalAccounts? accounts = null) : ICloudSaves
{
    /// <summary>The key of the checksum in the file with an account's farm. Unlike the records it is a list.</summary>
    private const string ChecksumKey = "checksum";

    private const string NameKey = "account";

    /// <summary>Makes every call to the cloud fail, as if offline.</summary>
    public bool IsOffline { get; set; }

    public static string FileOf(string playerId) => $"cloud-{playerId}.json";

    /// <summary>
    /// The player's name in a farm's cloud copy, for accounts that have lost theirs; none when the copy does not tell.
    /// </summary>
    public static string? FindName(IDisk disk, string playerId) => TryRead(disk.Read(FileOf(playerId)))?.Name;

    public Task<IReadOnlyDictionary<string, string>> Load(string playerId)
    {
        Reach(playerId);
        var records = Look(playerId);
        if (records is not null) return Task.FromResult<IReadOnlyDictionary<string, string>>(records);
        var kept = disk.FindFreeName(FileOf(playerId) + ".broken");
        disk.Rename(FileOf(playerId), kept);
        throw new InvalidDataException($"The account's copy of the farm is damaged and is kept as {kept}.");
    }

    public Task Save(string playerId, IReadOnlyDictionary<string, string> texts)
    {
        Reach(playerId);
        var all = Look(playerId) ?? [];
        foreach (var (key, text) in texts) all[key] = text;
        var file = all.ToDictionary(static record => record.Key, static record => (object)record.Value);
        file[ChecksumKey] = new[] { SaveJournal.FindChecksum(all) };
        if (accounts?.Find(playerId) is { } account) file[NameKey] = new[] { account.Name };
        disk.Replace(FileOf(playerId), JsonSerializer.SerializeToUtf8Bytes(file));
        return Task.CompletedTask;
    }

    public Task DeleteAll(string playerId)
    {
        Reach(playerId);
        disk.Delete(FileOf(playerId));
        return Task.CompletedTask;
    }

    /// <summary>Reads the player's saved records without a wait; nothing at all when they are damaged.</summary>
    public Dictionary<string, string>? Look(string playerId)
    {
        if (disk.Read(FileOf(playerId)) is not { } bytes) return [];
        return TryRead(bytes) is { } copy && copy.Checksum == SaveJournal.FindChecksum(copy.Records) ? copy.Records : null;
    }

    private static Copy? TryRead(byte[]? bytes)
    {
        if (bytes is null) return null;
        try
        {
            using var all = JsonDocument.Parse(bytes);
            var copy = new Copy([], null, null);
            foreach (var entry in all.RootElement.EnumerateObject())
            {
                if (entry.Value.ValueKind == JsonValueKind.String) copy.Records[entry.Name] = entry.Value.GetString()!;
                else if (entry.Name == ChecksumKey) copy = copy with { Checksum = entry.Value[0].GetString() };
                else if (entry.Name == NameKey) copy = copy with { Name = entry.Value[0].GetString() };
            }
            return copy;
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException or IndexOutOfRangeException)
        {
            return null;
        }
    }

    private void Reach(string playerId)
    {
        if (IsOffline) throw new IOException("The cloud cannot be reached.");
        if (accounts is not null && !accounts.Has(playerId)) throw new IOException("The folder of accounts is away.");
    }

    private sealed record Copy(Dictionary<string, string> Records, string? Checksum, string? Name);
}
