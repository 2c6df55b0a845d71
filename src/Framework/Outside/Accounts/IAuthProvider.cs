using Farmstead.Core;
using Farmstead.Ui;

namespace Farmstead.Outside;

/// <summary>Somewhere else where the player is known, and which can prove who they are.</summary>
public interface IAuthProvider
{
    /// <summary>It can be used on this machine.</summary>
    bool IsEnabled { get; }

    /// <summary>What the statistics call it.</summary>
    string AnalyticsName { get; }

    AuthProviderData AuthData { get; }

    IAuthImpl AuthImpl { get; }

    /// <summary>It has a proof of who the player is.</summary>
    ChangeableValue<bool> IsLoggedIn { get; }

    /// <summary>Asks the player for the proof, and ends whether there is one or not.</summary>
    Task LogIn();

    /// <summary>Forgets the proof.</summary>
    Task LogOut();
}

/// <summary>What content says about such a place.</summary>
public sealed class AuthProviderData : ProviderDataExt
{
    /// <summary>What players call it.</summary>
    [Authored(Text = true)] public string Name { get; private set; } = "";

    [Authored] public Sprite? AuthIcon { get; private set; }

    [Authored] public MultiPlatformBoolInfo IsAvailable { get; private set; } = MultiPlatformBoolInfo.AllInclude;

    /// <summary>It may sign the player in without being asked to.</summary>
    [Authored] public MultiPlatformBoolInfo IsSignInSilent { get; private set; } = MultiPlatformBoolInfo.AllExclude;

    /// <summary>Where the player signs in with it.</summary>
    [Authored] public SceneObject AuthUiElement { get; private set; } = null!;

    /// <summary>Greets the player; left out, nobody does.</summary>
    [Authored] public PopupBase? SuccessAuthPopup { get; private set; }

    /// <summary>Says that it did not work; left out, nobody does.</summary>
    [Authored] public PopupBase? FailedAuthPopup { get; private set; }
}

public enum SignInResult
{
    Failed = 0,
    Success = 1,
}

/// <summary>Signs the player in with the proof.</summary>
public interface IAuthImpl
{
    /// <summary>A refusal is logged and answered, not thrown.</summary>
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
