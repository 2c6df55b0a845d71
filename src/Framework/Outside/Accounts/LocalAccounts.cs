using System.Globalization;
using System.Text.Json;

namespace Farmstead.Outside;

/// <summary>Somebody who plays on this computer.</summary>
public sealed record LocalAccount(string Id, string Name);

/// <summary>
/// How the accounts on this computer answer: as they should, or with a failure that a developer wants to try out.
/// </summary>
public enum AccountsMood
{
    Friendly = 0,

    /// <summary>The accounts answer every request as if they knew nobody, for developers who try that out.</summary>
    Refusing = 1,

    /// <summary>The accounts cannot be reached.</summary>
    Broken = 2,
}

/// <summary>
/// The accounts of this computer, a file for each. Games with different data folders can share them. Who plays without one has an
/// id among the preferences.
/// </summary>
/// <param name="canComeBack">
/// Whether a missing folder may only be away, as on a stick. Until it is back, its player's account cannot be deleted.
/// </param>
public sealed class LocalAccounts(IDisk disk, bool canComeBack = true) : IPlayerAccounts
{
    private const string IdKey = "local_player_id";

    /// <summary>
    /// The name of a saved number that is 1 if the saved player has an account. While the account cannot be found, nobody is
    /// signed in.
    /// </summary>
    private const string AccountKey = "local_player_has_account";
    private const string Start = "account-";
    private const string End = ".json";

    public string PlayerId { get; private set; } = "";

    public bool HasLinkedIdentity => PlayerId.Length > 0 && Has(PlayerId);

    /// <summary>The account of whoever plays now; none for a player without one.</summary>
    public LocalAccount? Current => HasLinkedIdentity ? Find(PlayerId) : null;

    public AccountsMood Mood { get; set; }

    /// <summary>
    /// All accounts by name; also those of which only the farm is left. There are none while their folder does not answer.
    /// </summary>
    public IReadOnlyList<LocalAccount> List()
    {
        try
        {
            return
            [
                .. disk.List().Select(FindId).OfType<string>().Distinct().Select(Find).OfType<LocalAccount>()
                    .OrderBy(static account => account.Name, StringComparer.OrdinalIgnoreCase),
            ];
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"The accounts cannot be listed: {failure.Message}");
            return [];
        }
    }

    /// <summary>Whether there is an account with this id; false also when nobody can tell.</summary>
    public bool Has(string id)
    {
        try
        {
            return disk.Exists(FileOf(id)) || disk.Exists(LocalCloudSaves.FileOf(id));
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"An account cannot be read: {failure.Message}");
            return false;
        }
    }

    /// <summary>The account with this id, or what its farm still knows of it.</summary>
    public LocalAccount? Find(string id)
    {
        try
        {
            return Read(id) ?? (disk.Exists(LocalCloudSaves.FileOf(id)) ? Rebuild(id) : null);
        }
        catch (Exception failure) when (failure is IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{FileOf(id)} cannot be read: {failure.Message}");
            return null;
        }
    }

    public LocalAccount Create(string name)
    {
        var account = new LocalAccount(MakeId(), name);
        disk.Replace(FileOf(account.Id), JsonSerializer.SerializeToUtf8Bytes(account));
        return account;
    }

    /// <summary>The player's id becomes a part of file names, and players can edit their preferences.</summary>
    public Task SignInAnonymously()
    {
        var known = Preferences.GetText(IdKey);
        if (known.Length == 0 || !known.All(char.IsAsciiLetterOrDigit)) Remember(MakeId(), hasAccount: false);
        else if (Has(known)) Remember(known, hasAccount: true);
        else if (Preferences.GetInt(AccountKey) == 0) PlayerId = known;
        else return Task.FromException(new IOException("The player's account cannot be found right now."));
        return Task.CompletedTask;
    }

    public async Task SignIn(string token)
    {
        await Clock.NextFrame();
        if (Mood == AccountsMood.Broken) throw new IOException("The accounts cannot be reached.");
        if (Mood == AccountsMood.Refusing || !Has(token))
            throw new UnauthorizedAccessException("There is no such account.");
        Remember(token, hasAccount: true);
    }

    public void SignOut(bool forgetSession)
    {
        PlayerId = "";
        if (!forgetSession) return;
        Preferences.Delete(IdKey);
        Preferences.Delete(AccountKey);
    }

    public Task DeleteAccount()
    {
        if (Mood == AccountsMood.Broken || IsAway) throw new IOException("The accounts cannot be reached.");
        disk.Delete(FileOf(PlayerId));
        SignOut(forgetSession: true);
        return Task.CompletedTask;
    }

    /// <summary>
    /// The player has an account, but its folder is empty just now. In a folder with others the account was deleted from
    /// elsewhere.
    /// </summary>
    private bool IsAway =>
        PlayerId.Length == 0 && Preferences.GetInt(AccountKey) == 1 && disk.List().Count == 0 && canComeBack;

    private static string FileOf(string id) => Start + id + End;

    private static string MakeId() => Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture);

    /// <summary>The account that a file belongs to; none when it is another file.</summary>
    private static string? FindId(string file)
    {
        var id = file.Split('-', '.') is [_, var part, "json"] ? part : "";
        return id.Length > 0 && (file == FileOf(id) || file == LocalCloudSaves.FileOf(id)) ? id : null;
    }

    private void Remember(string id, bool hasAccount)
    {
        PlayerId = id;
        Preferences.Set(IdKey, id);
        Preferences.Set(AccountKey, hasAccount ? 1 : 0);
    }

    private LocalAccount? Read(string id)
    {
        try
        {
            var account = disk.Read(FileOf(id)) is { } bytes ? JsonSerializer.Deserialize<LocalAccount>(bytes) : null;
            return account?.Name is not null && account.Id == id ? account : null;
        }
        catch (JsonException failure)
        {
            Log.Warning($"{FileOf(id)} is no account: {failure.Message}");
            return null;
        }
    }

    private LocalAccount Rebuild(string id)
    {
        var account = new LocalAccount(id, LocalCloudSaves.FindName(disk, id) ?? Texts.Get("accounts_row"));
        if (disk.Exists(FileOf(id))) disk.Rename(FileOf(id), disk.FindFreeName(FileOf(id) + ".broken"));
        disk.Replace(FileOf(id), JsonSerializer.SerializeToUtf8Bytes(account));
        Log.Warning($"The account {account.Name} was damaged and is written anew.");
        return account;
    }
}
