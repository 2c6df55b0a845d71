using Farmstead.Outside;

namespace Farmstead.Desktop;

/// <summary>
/// Where the accounts of this computer and the copies of their farms lie: beside the player's data folder, or where the part
/// "accounts" of the service settings says.
/// </summary>
internal sealed record AccountsFolder
{
    private const string Ending = "-accounts";

    /// <summary>
    /// How long the game waits for an accounts folder that hangs. The window stands still meanwhile, but only once.
    /// </summary>
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(2);

    /// <summary>The folder of the accounts: a whole path, or one that begins at the data folder.</summary>
    public string Folder { get; init; } = "";

    public static IDisk Find(string dataFolder)
    {
        var own = Path.TrimEndingDirectorySeparator(Path.GetFullPath(dataFolder));
        var set = ServiceSettings.Get<AccountsFolder>("accounts")?.Folder ?? "";
        return new PatientDisk(new FolderDisk(set.Length > 0 ? Path.Combine(own, set) : own + Ending), Patience);
    }
}
