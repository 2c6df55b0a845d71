using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Outside;

/// <summary>A service elsewhere where the player is known, and which can prove who they are.</summary>
public interface IAuthProvider
{
    /// <summary>Whether players can sign in with this service on this machine.</summary>
    bool IsEnabled { get; }

    /// <summary>The name in the statistics of this provider of accounts.</summary>
    string AnalyticsName { get; }

    AuthProviderData AuthData { get; }

    IAuthImpl AuthImpl { get; }

    /// <summary>The sign-in service has a proof of who the player is.</summary>
    ChangeableValue<bool> IsLoggedIn { get; }

    /// <summary>Asks the player to prove who they are, and ends whether they have done so or not.</summary>
    Task LogIn();

    /// <summary>Forgets the proof that the player has signed in.</summary>
    Task LogOut();
}

/// <summary>The settings of a place where players can prove who they are.</summary>
public sealed class AuthProviderData : ProviderDataExt
{
    /// <summary>The name of the sign-in service, as players read it.</summary>
    [Authored(Text = true)] public string Name { get; private set; } = "";

    [Authored] public Sprite? AuthIcon { get; private set; }

    [Authored] public MultiPlatformBoolInfo IsAvailable { get; private set; } = MultiPlatformBoolInfo.AllInclude;

    /// <summary>Whether this provider of accounts may sign the player in without being asked to.</summary>
    [Authored] public MultiPlatformBoolInfo IsSignInSilent { get; private set; } = MultiPlatformBoolInfo.AllExclude;

    [Authored(Needed = true), ResourceLink(typeof(SceneObject))] private ResourceAssetLink _authUiElement = new();

    [Authored, ResourceLink(typeof(PopupBase))] private ResourceAssetLink? _successAuthPopup;

    [Authored, ResourceLink(typeof(PopupBase))] private ResourceAssetLink? _failedAuthPopup;

    /// <summary>The part of the window where the player signs in with this provider of accounts.</summary>
    public SceneObject AuthUiElement => _authUiElement.GetLoadedAssetAs<SceneObject>()!;

    /// <summary>Greets the player after signing in; left out, there is none.</summary>
    public PopupBase? SuccessAuthPopup => _successAuthPopup?.GetLoadedAssetAs<PopupBase>();

    /// <summary>The popup when signing in has failed; left out, there is none.</summary>
    public PopupBase? FailedAuthPopup => _failedAuthPopup?.GetLoadedAssetAs<PopupBase>();
}

public enum SignInResult
{
    Failed = 0,
    Success = 1,
}

/// <summary>Signs the player in with a provider's proof of who they are.</summary>
public interface IAuthImpl
{
    /// <summary>A refused sign-in is logged and answered, not thrown.</summary>
    async Task<SignInResult> TrySignIn()
    {
        try
        {
            await SignInImpl();
            return SignInResult.Success;
        }
        catch (Exception failure)
        {
            Log.Warning($"{AuthService.Tag}SignIn failed: {failure.Message}");
            return SignInResult.Failed;
        }
    }

    Task SignInImpl();
}

/// <summary>A request to tell how a sign-in has ended.</summary>
public sealed class AuthResultPopupShowInfo : PopupShowInfo
{
    public required IAuthProvider Provider { get; init; }

    /// <summary>The player wants to go on with the present farm in that account.</summary>
    public bool KeepsFarm { get; init; }
}
