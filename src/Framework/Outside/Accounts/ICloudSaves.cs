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
