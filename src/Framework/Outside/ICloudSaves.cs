using System.Text.Json;

namespace Farmstead.Outside;

/// <summary>Keeps a copy of what players own outside this machine. Every call may fail, as when the machine is offline.</summary>
public interface ICloudSaves
{
    /// <summary>Every text by its key; none when the player has no copy.</summary>
    Task<IReadOnlyDictionary<string, string>> Load(string playerId);

    /// <summary>Replaces these texts, all or none, and keeps the player's others.</summary>
    Task Save(string playerId, IReadOnlyDictionary<string, string> texts);

    Task DeleteAll(string playerId);
}

/// <summary>Stands in for the cloud: a file for each player, and answers that take a few frames.</summary>
public sealed class LocalCloudSaves(IDisk disk) : ICloudSaves
{
    private const int FramesToAnswer = 3;

    /// <summary>Makes every call fail.</summary>
    public bool IsOffline { get; set; }

    public async Task<IReadOnlyDictionary<string, string>> Load(string playerId)
    {
        await Reach();
        return Read(playerId);
    }

    public async Task Save(string playerId, IReadOnlyDictionary<string, string> texts)
    {
        await Reach();
        var all = Read(playerId);
        foreach (var (key, text) in texts) all[key] = text;
        await DiskWork.Run(() => disk.Replace(FileOf(playerId), JsonSerializer.SerializeToUtf8Bytes(all)));
    }

    public async Task DeleteAll(string playerId)
    {
        await Reach();
        disk.Delete(FileOf(playerId));
    }

    private static string FileOf(string playerId) => $"cloud-{playerId}.json";

    private async Task Reach()
    {
        for (var i = 0; i < FramesToAnswer; i++) await Clock.NextFrame();
        if (IsOffline) throw new IOException("The cloud cannot be reached.");
    }

    private Dictionary<string, string> Read(string playerId) =>
        disk.Read(FileOf(playerId)) is { } bytes ? JsonSerializer.Deserialize<Dictionary<string, string>>(bytes)! : [];
}
