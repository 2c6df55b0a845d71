using Farmstead.Outside;

namespace Farmstead.Window;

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

    /// <summary>Lets the game keep its accounts in this folder.</summary>
    public static void Open(string dataFolder)
    {
        var own = Path.TrimEndingDirectorySeparator(Path.GetFullPath(dataFolder));
        var set = ServiceSettings.Get<AccountsFolder>("accounts")?.Folder ?? "";
        var folder = new FolderDisk(set.Length > 0 ? Path.Combine(own, set) : own + Ending);
        // The folder beside the player's files is only missing where they were copied without it: nobody waits for that one.
        OutsideServices.Current.KeepAccountsIn(new PatientDisk(folder, Patience), canComeBack: set.Length > 0);
    }
}
