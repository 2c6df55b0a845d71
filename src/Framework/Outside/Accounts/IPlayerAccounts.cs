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

    /// <summary>Signs in as the player to whom this proof belongs.</summary>
    Task SignIn(string token);

    /// <param name="forgetSession">The next to sign in without a name is somebody new.</param>
    void SignOut(bool forgetSession);

    /// <summary>Deletes the account and signs out.</summary>
    Task DeleteAccount();
}
