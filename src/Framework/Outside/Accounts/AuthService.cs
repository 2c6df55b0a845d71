using Farmstead.Core;
using Farmstead.Life;
using Farmstead.Saving;
using Farmstead.Services;
using Farmstead.Ui;

namespace Farmstead.Outside;

/// <summary>Keeps the player signed in: first as somebody without a name, later into an account that keeps their farm.</summary>
public sealed class AuthService : Singleton<AuthService>, IAnalyticsGlobalExt
{
    public const string Tag = "========STOVA_AUTH: ";

    private const string AuthKey = "auth";
    private const int NetworkCheckMilliseconds = 1000;

    private readonly List<IAuthProvider> _authProviders = [];
    private bool _isWaitingForNetwork;
    private bool _isDestroyed;

    /// <summary>The services with which players can sign in, to get their farm on other machines as well.</summary>
    public IReadOnlyList<IAuthProvider> AuthProviders => _authProviders;

    /// <summary>The player can come back to this account from elsewhere; only then it has a copy of what they own.</summary>
    public ChangeableValue<bool> IsSignedIn { get; } = new();

    public ChangeableValueObject<string> PlayerId { get; } = new("");

    private static StovanicSave Saves => StovanicSave.Instance;

    private static IPlayerAccounts Accounts => OutsideServices.Current.Accounts;

    public override void Initialize()
    {
        var providers = PluginsProviderManager.Instance.Providers.OfType<IAuthProvider>();
        _authProviders.AddRange(providers.Where(static provider => provider.AuthData.IsAvailable.Value));
    }

    /// <summary>Tries to sign the player in; the game goes on without an account if that fails.</summary>
    public async Task LoadingAwait()
    {
        try
        {
            await Accounts.SignInAnonymously();
            Tell();
            return;
        }
        catch (Exception exception)
        {
            Log.Warning($"{Tag}Nobody is signed in: {exception.Message}");
            if (!_isWaitingForNetwork && !OutsideServices.Current.Network.IsReachable) SignInWithNetwork().Forget();
        }
        // The player is not signed in now, but the former account may come back at the next start.
        PlayerId.Value = "";
        IsSignedIn.Value = false;
    }

    /// <summary>
    /// Signs in with what the provider knows of the player. When that works the game begins again with the account's farm, or
    /// with the present one if the account has none.
    /// </summary>
    /// <param name="withResult">Whether the player is told how the sign-in has ended.</param>
    /// <param name="keepsFarm">The present farm goes on, also when the account has another one.</param>
    public async Task<bool> ProcessLogin(IAuthProvider provider, bool withResult, bool keepsFarm = false)
    {
        var (isCanceled, isSuccess) = (false, false);
        ScreensManager.Instance.BlockUi(AuthKey);
        // Players who change accounts find everything when they come back to this one.
        if (IsSignedIn.Value) await Saves.SaveAllAsync(SaveType.All);
        Saves.IsSaveAvailable.SetValue(AuthKey, false);
        try
        {
            if (!provider.IsLoggedIn.Value && provider.IsEnabled) await provider.LogIn();
            isCanceled = !provider.IsLoggedIn.Value;
            isSuccess = !isCanceled && await SignIn(provider);
        }
        finally
        {
            Saves.IsSaveAvailable.SetValue(AuthKey, true);
            if (isSuccess) await (keepsFarm ? Saves.Others.TakeToAccount() : Saves.ClearLocalSaveDate());
            ScreensManager.Instance.UnBlockUi(AuthKey);
        }
        AnalyticsManager.Instance.SendEvent(
            isSuccess ? AnalyticsKeys.SuccessInEvent : AnalyticsKeys.FailedInEvent,
            new Dictionary<string, object> { [AnalyticsKeys.TypeParam] = provider.AnalyticsName });
        if (withResult && !isCanceled) await ShowResultPopup(isSuccess, provider, keepsFarm);
        if (isSuccess) GameManager.TryRestartGame().Forget();
        return isSuccess;
    }

    /// <summary>
    /// Signs in with the first provider that knows the player already, without a word. The game does not begin with it.
    /// </summary>
    public async Task SilentSignInPlugins()
    {
        if (IsSignedIn.Value) return;
        foreach (var provider in _authProviders)
            if (provider.AuthData.IsSignInSilent.Value && await ProcessLogin(provider, withResult: false)) return;
    }

    /// <summary>Leaves the account, whose farm is saved, and goes on as somebody without a name.</summary>
    public async Task SignOut()
    {
        ScreensManager.Instance.BlockUi(AuthKey);
        try
        {
            await Saves.SaveAllAsync(SaveType.All);
            await LogOutOfProviders();
            Accounts.SignOut(forgetSession: true);
            await LoadingAwait();
        }
        finally
        {
            ScreensManager.Instance.UnBlockUi(AuthKey);
        }
    }

    /// <summary>Deletes the account, then signs in as somebody new. Fails when the account still exists.</summary>
    public async Task DeleteAccount()
    {
        await Accounts.DeleteAccount();
        await LogOutOfProviders();
        await LoadingAwait();
    }

    public void FillGlobalParameters(Dictionary<string, object> source) => source[AnalyticsKeys.UidParam] = PlayerId.Value!;

    protected override void DestroyImpl()
    {
        _isDestroyed = true;
        Accounts.SignOut(forgetSession: false);
    }

    private static Task ShowResultPopup(bool isSuccess, IAuthProvider provider, bool keepsFarm)
    {
        var template = isSuccess ? provider.AuthData.SuccessAuthPopup : provider.AuthData.FailedAuthPopup;
        if (template is null) return Task.CompletedTask;
        var result = new AuthResultPopupShowInfo { Provider = provider, KeepsFarm = keepsFarm };
        return ScreensManager.Instance.ShowPopup(template, result).UntilHidden();
    }

    private async Task LogOutOfProviders()
    {
        foreach (var provider in _authProviders)
            if (provider.IsLoggedIn.Value) await provider.LogOut();
    }

    private async Task<bool> SignIn(IAuthProvider provider)
    {
        Accounts.SignOut(forgetSession: false);
        if (await provider.AuthImpl.TrySignIn() == SignInResult.Success)
        {
            Tell();
            return true;
        }
        await LoadingAwait();
        return false;
    }

    private void Tell()
    {
        PlayerId.Value = Accounts.PlayerId;
        IsSignedIn.Value = Accounts.HasLinkedIdentity;
    }

    /// <summary>
    /// Signs the player in as soon as there is a network again, however often it is missing; after a restart in place another one
    /// signs in.
    /// </summary>
    private async Task SignInWithNetwork()
    {
        _isWaitingForNetwork = true;
        while (!_isDestroyed && !OutsideServices.Current.Network.IsReachable) await Clock.Delay(NetworkCheckMilliseconds);
        _isWaitingForNetwork = false;
        if (!_isDestroyed) await LoadingAwait();
    }

    /// <summary>The words of the statistics for sign-ins.</summary>
    private static class AnalyticsKeys
    {
        public const string SuccessInEvent = "login_success";
        public const string FailedInEvent = "login_failed";
        public const string UidParam = "uid";
        public const string TypeParam = "type";
    }
}
