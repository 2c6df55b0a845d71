namespace Farmstead.Outside;

/// <summary>Knows who plays. Every call may fail, as when the machine is offline.</summary>
public interface IPlayerAccounts
{
    /// <summary>The id of the player; empty while nobody is signed in.</summary>
    string PlayerId { get; }

    /// <summary>The player can come back to this account from another machine.</summary>
    bool HasLinkedIdentity { get; }

    /// <summary>Signs in as the player who was here last, else as a new one without a name.</summary>
    Task SignInAnonymously();

    /// <summary>Signs in as the player who is known by this proof of identity.</summary>
    Task SignIn(string token);

    /// <param name="forgetSession">Whether whoever signs in next without a name is a new player.</param>
    void SignOut(bool forgetSession);

    /// <summary>Deletes the account and signs out.</summary>
    Task DeleteAccount();
}
