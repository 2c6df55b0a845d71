using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>Shows again what everybody has agreed to.</summary>
public sealed class KorvelGdprCommonSettingsExt : CommonSettingsExtBase, IClickableCommonSettingsExt
{
    public void Action() => _ = Blocked.While("gdpr", () => UserConsentManager.Instance.ShowGdprWindow(fromSettings: true));
}

/// <summary>Lets players change their answers in detail, where they were asked for them.</summary>
public sealed class KorvelCMPCommonSettingsExt : CommonSettingsExtBase, IClickableCommonSettingsExt, IStateCommonSettingsExt<bool>
{
    public override bool IsAvailable => StateController.StateValue;

    public IStateController<bool> StateController => LocalUserConsentManager.Instance;

    public void Action() => _ = Blocked.While("cmp", UserConsentManager.Instance.ShowCmpFromSettings);
}

/// <summary>Tells the settings whether the player has answers to change.</summary>
public sealed class LocalUserConsentManager : Singleton<LocalUserConsentManager>, IStateController<bool>
{
    /// <summary>Never: it cannot change while the settings are open.</summary>
    public event Action<bool>? OnStateChangedEvent
    {
        add { }
        remove { }
    }

    public bool StateValue => UserConsentManager.Instance.NeedShowCmpButton;
}

/// <summary>Keeps the screens below a window of the consent from being pressed or closed.</summary>
internal static class Blocked
{
    public static async Task While(string key, Func<Task> work)
    {
        ScreensManager.Instance.BlockUi(key);
        try
        {
            await work();
        }
        finally
        {
            ScreensManager.Instance.UnBlockUi(key);
        }
    }
}
