using Farmstead.Services;
using Farmstead.Settings;
using Farmstead.States;
using Farmstead.Ui;

namespace Farmstead.Consent;

/// <summary>Lets players read again, in the settings, the terms that everybody has agreed to.</summary>
public sealed class KorvelGdprCommonSettingsExt : CommonSettingsExtBase, IClickableCommonSettingsExt
{
    [Authored] private PopupBase _popup = null!;

    public void Action() => ScreensManager.Instance.ShowPopup(_popup);
}

/// <summary>Lets players change in the settings how their data may be used, where they were asked in detail.</summary>
public sealed class KorvelCMPCommonSettingsExt : CommonSettingsExtBase, IClickableCommonSettingsExt, IStateCommonSettingsExt<bool>
{
    public override bool IsAvailable => StateController.StateValue;

    public IStateController<bool> StateController => LocalUserConsentManager.Instance;

    public void Action() => Change().Forget();

    private static async Task Change()
    {
        const string Key = "cmp";
        ScreensManager.Instance.BlockUi(Key);
        try
        {
            await UserConsentManager.Instance.ShowCmpFromSettings();
        }
        finally
        {
            ScreensManager.Instance.UnBlockUi(Key);
        }
    }
}

/// <summary>Tells the settings whether the player has answers about their data to change.</summary>
public sealed class LocalUserConsentManager : Singleton<LocalUserConsentManager>, IStateController<bool>
{
    /// <summary>Never raised: the consent cannot change while the settings are open.</summary>
    public event Action<bool>? OnStateChangedEvent
    {
        add { }
        remove { }
    }

    public bool StateValue => UserConsentManager.Instance.NeedShowCmpButton;
}
