using Farmstead.Core;

namespace Farmstead.Outside;

/// <summary>The accounts on this computer.</summary>
public sealed class LocalAuthProviderData : PluginProvidersDataImpl, ISelfChecking
{
    public override IPluginProvider NewProvider => LocalAuthProvider.Instance;

    public IEnumerable<string> FindMistakes()
    {
        if (GetExt<AuthProviderData>() is null)
            yield return "The accounts need an AuthProviderData among their \"exts\": without it the game does not start.";
    }
}

/// <summary>Lets players choose among the accounts on this computer. The choice is all the proof that is asked for.</summary>
public sealed class LocalAuthProvider : PluginProviderBase<LocalAuthProvider, LocalAuthProviderData>, IAuthProvider, IAuthImpl
{
    private string _chosen = "";

    /// <summary>Players choose among this computer's accounts unless the publisher has accounts of another kind.</summary>
    public bool IsEnabled => Accounts is not null;

    public string AnalyticsName => "local";

    public AuthProviderData AuthData => Data.GetExt<AuthProviderData>()
        ?? throw new InvalidOperationException("The accounts of this computer have no name.");

    public IAuthImpl AuthImpl => this;

    public ChangeableValue<bool> IsLoggedIn { get; } = new();

    public LocalAccounts? Accounts => OutsideServices.Current.Accounts as LocalAccounts;

    /// <summary>Chooses the account of the next sign-in.</summary>
    public void Choose(LocalAccount account)
    {
        _chosen = account.Id;
        IsLoggedIn.Value = false;
    }

    public Task LogIn()
    {
        IsLoggedIn.Value = _chosen.Length > 0;
        return Task.CompletedTask;
    }

    public Task LogOut()
    {
        _chosen = "";
        IsLoggedIn.Value = false;
        return Task.CompletedTask;
    }

    public Task SignInImpl() => OutsideServices.Current.Accounts.SignIn(_chosen);
}
