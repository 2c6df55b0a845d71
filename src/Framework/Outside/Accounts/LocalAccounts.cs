using System.Globalization;
using System.Text.Json;

namespace Farmstead.Outside;

/// <summary>Somebody who plays on this computer.</summary>
public sealed record LocalAccount(string Id, string Name);

/// <summary>How accounts answer, for those who want to see what happens then.</summary>
public enum AccountsMood
{
    Friendly = 0,

    /// <summary>The accounts know nobody.</summary>
    Refusing = 1,

    /// <summary>They cannot be reached.</summary>
    Broken = 2,
}

/// <summary>
/// The accounts of this computer, a file for each. Games with different data folders can share them. Who plays without one has an
/// id among the preferences.
/// </summary>
public sealed class LocalAccounts(IDisk disk) : IPlayerAccounts
{
    private const string IdKey = "local_player_id";
    private const string Start = "account-";
    private const string End = ".json";

    public string PlayerId { get; private set; } = "";

    public bool HasLinkedIdentity => PlayerId.Length > 0 && disk.Exists(FileOf(PlayerId));

    /// <summary>None for a player without an account.</summary>
    public LocalAccount? Current => HasLinkedIdentity ? Read(FileOf(PlayerId)) : null;

    public AccountsMood Mood { get; set; }

    /// <summary>All that can be read, by name.</summary>
    public IReadOnlyList<LocalAccount> List() =>
    [
        .. disk.List().Where(IsAccount).Select(Read).OfType<LocalAccount>()
            .OrderBy(static account => account.Name, StringComparer.OrdinalIgnoreCase),
    ];

    public LocalAccount Create(string name)
    {
        var account = new LocalAccount(MakeId(), name);
        disk.Replace(FileOf(account.Id), JsonSerializer.SerializeToUtf8Bytes(account));
        return account;
    }

    /// <summary>The id becomes a part of file names, and players can edit their preferences.</summary>
    public Task SignInAnonymously()
    {
        var known = Preferences.GetText(IdKey);
        if (known.Length > 0 && known.All(char.IsAsciiLetterOrDigit)) PlayerId = known;
        else Remember(MakeId());
        return Task.CompletedTask;
    }

    public async Task SignIn(string token)
    {
        await Clock.NextFrame();
        if (Mood == AccountsMood.Broken) throw new IOException("The accounts cannot be reached.");
        if (Mood == AccountsMood.Refusing || !disk.Exists(FileOf(token)))
            throw new UnauthorizedAccessException("There is no such account.");
        Remember(token);
    }

    public void SignOut(bool forgetSession)
    {
        PlayerId = "";
        if (forgetSession) Preferences.Delete(IdKey);
    }

    public Task DeleteAccount()
    {
        if (Mood == AccountsMood.Broken) throw new IOException("The accounts cannot be reached.");
        disk.Delete(FileOf(PlayerId));
        SignOut(forgetSession: true);
        return Task.CompletedTask;
    }

    private static bool IsAccount(string file) =>
        file.StartsWith(Start, StringComparison.Ordinal) && file.EndsWith(End, StringComparison.Ordinal);

    private static string FileOf(string id) => Start + id + End;

    private static string MakeId() => Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture);

    private void Remember(string id)
    {
        PlayerId = id;
        Preferences.Set(IdKey, id);
    }

    private LocalAccount? Read(string file)
    {
        try
        {
            var account = JsonSerializer.Deserialize<LocalAccount>(disk.Read(file));
            return account?.Name is not null && FileOf(account.Id) == file ? account : null;
        }
        catch (Exception failure) when (failure is JsonException or IOException or UnauthorizedAccessException)
        {
            Log.Warning($"{file} is no account: {failure.Message}");
            return null;
        }
    }
}
