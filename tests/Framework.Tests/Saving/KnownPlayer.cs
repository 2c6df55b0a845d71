/*
 * Plays the accounts service with one fixed player: an anonymous sign-in takes the given name as
 * the id, so games given the same name share one account, while signing in with a token changes
 * nothing.
 */
using Farmstead.Outside;

namespace Farmstead.Framework.Tests.Saving;

/// <summary>A player who can come back to the account from elsewhere.</summary>
internal sealed class KnownPlayer(string name) : IPlayerAccounts
{
    public string PlayerId { get; private set; } = "";

    public bool HasLinkedIdentity => PlayerId.Length > 0;

    public Task SignInAnonymously()
    {
        PlayerId = name;
        return Task.CompletedTask;
    }

    public Task SignIn(string token) => Task.CompletedTask;

    public void SignOut(bool forgetSession) => PlayerId = "";

    public Task DeleteAccount()
    {
        PlayerId = "";
        return Task.CompletedTask;
    }
}
