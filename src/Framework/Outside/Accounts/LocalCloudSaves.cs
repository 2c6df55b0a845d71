using System.Text.Json;

namespace Farmstead.Outside;

/// <summary>Stands in for the cloud: a file for each player, and answers that take a few frames.</summary>
public sealed class LocalCloudSaves(IDisk disk) : ICloudSaves
{
    private const int FramesToAnswer = 3;

    /// <summary>Makes every call fail.</summary>
    public bool IsOffline { get; set; }

    public async Task<IReadOnlyDictionary<string, string>> Load(string playerId)
    {
        await Reach();
        return Look(playerId);
    }

    public async Task Save(string playerId, IReadOnlyDictionary<string, string> texts)
    {
        await Reach();
        var all = Look(playerId);
        foreach (var (key, text) in texts) all[key] = text;
        await DiskWork.Run(() => disk.Replace(FileOf(playerId), JsonSerializer.SerializeToUtf8Bytes(all)));
    }

    public async Task DeleteAll(string playerId)
    {
        await Reach();
        disk.Delete(FileOf(playerId));
    }

    /// <summary>What a player has, at once. What is no record is left out: others may have written into the file.</summary>
    public Dictionary<string, string> Look(string playerId)
    {
        var records = new Dictionary<string, string>();
        if (disk.Read(FileOf(playerId)) is not { } bytes) return records;
        try
        {
            using var all = JsonDocument.Parse(bytes);
            foreach (var entry in all.RootElement.EnumerateObject())
            {
                if (entry.Value.ValueKind == JsonValueKind.String) records[entry.Name] = entry.Value.GetString()!;
                else Log.Warning($"{FileOf(playerId)}: {entry.Name} is no record and is left out.");
            }
        }
        catch (Exception failure) when (failure is JsonException or InvalidOperationException)
        {
            var kept = FileOf(playerId) + ".broken";
            disk.Rename(FileOf(playerId), kept);
            Log.Warning($"The copy of a farm cannot be read and is kept as {kept}.");
        }
        return records;
    }

    private static string FileOf(string playerId) => $"cloud-{playerId}.json";

    private async Task Reach()
    {
        for (var i = 0; i < FramesToAnswer; i++) await Clock.NextFrame();
        if (IsOffline) throw new IOException("The cloud cannot be reached.");
    }
}
