using System.Globalization;

namespace Farmstead.Outside;

/// <summary>Knows who plays. Every call may fail, as when the machine is offline.</summary>
public interface IPlayerAccounts
{
    /// <summary>Empty while nobody is signed in.</summary>
    string PlayerId { get; }

    /// <summary>The player can come back to this account from another machine.</summary>
    bool HasLinkedIdentity { get; }

    /// <summary>Signs in as the player who was here last, else as a new one without a name.</summary>
    Task SignInAnonymously();

    /// <summary>Deletes the account and signs out.</summary>
    Task DeleteAccount();
}

/// <summary>One player on this machine, whose id lies among the preferences.</summary>
public sealed class LocalAccounts : IPlayerAccounts
{
    private const string IdKey = "local_player_id";

    public string PlayerId { get; private set; } = "";

    public bool HasLinkedIdentity => false;

    public Task SignInAnonymously()
    {
        PlayerId = Preferences.GetText(IdKey);
        if (PlayerId.Length > 0) return Task.CompletedTask;
        PlayerId = Guid.NewGuid().ToString("N", CultureInfo.InvariantCulture);
        Preferences.Set(IdKey, PlayerId);
        return Task.CompletedTask;
    }

    public Task DeleteAccount()
    {
        PlayerId = "";
        Preferences.Delete(IdKey);
        return Task.CompletedTask;
    }
}
