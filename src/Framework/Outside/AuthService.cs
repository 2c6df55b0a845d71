using Farmstead.Core;
using Farmstead.Services;

namespace Farmstead.Outside;

/// <summary>Keeps the player signed in; at first as somebody without a name.</summary>
public sealed class AuthService : Singleton<AuthService>, IAnalyticsGlobalExt
{
    private static IPlayerAccounts Accounts => OutsideServices.Current.Accounts;

    /// <summary>The player can come back to this account from elsewhere; only then it has a copy of what they own.</summary>
    public ChangeableValue<bool> IsSignedIn { get; } = new();

    public ChangeableValueObject<string> PlayerId { get; } = new("");

    /// <summary>Ends when signing in was tried; the game goes on without an account.</summary>
    public async Task LoadingAwait()
    {
        try
        {
            await SignInAnonymously();
        }
        catch (Exception exception)
        {
            Log.Warning($"Nobody is signed in: {exception.Message}");
        }
    }

    /// <summary>Deletes the account, then signs in as somebody new. Fails when the account still exists.</summary>
    public async Task DeleteAccount()
    {
        await Accounts.DeleteAccount();
        await LoadingAwait();
    }

    public void FillGlobalParameters(Dictionary<string, object> source) => source["uid"] = PlayerId.Value!;

    private async Task SignInAnonymously()
    {
        await Accounts.SignInAnonymously();
        PlayerId.Value = Accounts.PlayerId;
        IsSignedIn.Value = Accounts.HasLinkedIdentity;
    }
}
