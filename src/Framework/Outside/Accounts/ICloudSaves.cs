namespace Farmstead.Outside;

/// <summary>
/// Keeps a copy of what players own outside this machine. It is called on another thread than the game's. Every call may fail,
/// as when the machine is offline, and nobody waits for long.
/// </summary>
public interface ICloudSaves
{
    /// <summary>
    /// Every saved text of a player by its key; none when the player has no copy. A copy that has changed since it was sent is
    /// moved out of the way, and the call fails with an <see cref="InvalidDataException"/>.
    /// </summary>
    Task<IReadOnlyDictionary<string, string>> Load(string playerId);

    /// <summary>Saves texts of a player: replaces all of these or none, and keeps the player's others.</summary>
    Task Save(string playerId, IReadOnlyDictionary<string, string> texts);

    Task DeleteAll(string playerId);
}
