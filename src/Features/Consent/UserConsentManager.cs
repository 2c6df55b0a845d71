using Farmstead.Outside;

namespace Farmstead.Consent;

/// <summary>
/// Asks the player, before any outside service starts, what may be done with their data. This object outlives restarts in
/// place, as the answers do.
/// </summary>
[NeedsAsset(SettingsPath), NeedsAsset(LocalizationPath)]
public sealed class UserConsentManager
{
    private const string SettingsPath = "Settings/Consent/All";
    private const string LocalizationPath = "Settings/ConsentLanguages";
    private const string Tag = "[Korvel User Consent Manager] ";

    private static readonly PerHost<UserConsentManager> Kept = new();

    private readonly IConsentForms _ownForms;
    private ConsentWindow? _openedFromSettings;

    public UserConsentManager()
    {
        Settings = Content.Load<UserConsentSettings>(SettingsPath)
            ?? throw new InvalidOperationException($"{Tag}The content does not say what players are asked.");
        Localization = Content.Load<UserConsentLocalization>(LocalizationPath)
            ?? throw new InvalidOperationException($"{Tag}The content has no words to ask players with.");
        Countries = new ConsentCountries(Settings.CmpCountryCodes);
        _ownForms = new OwnConsentForms(Settings.FormTemplate);
    }

    public static UserConsentManager Instance => Kept.Value;

    /// <summary>Raised for each question that is done with.</summary>
    public event Action<BaseStep>? StepFinished;

    public UserConsentSettings Settings { get; }

    public UserConsentLocalization Localization { get; }

    public UserConsentContext Context { get; } = new();

    public ConsentAddresses Addresses { get; } = ConsentAddresses.Read();

    /// <summary>The countries where players are asked in detail.</summary>
    public ConsentCountries Countries { get; }

    public IConsentForms Forms => OutsideServices.Current.ConsentForms ?? _ownForms;

    public bool GdprConsent => Context.GdprConsent;

    /// <summary>
    /// Whether the player was asked in detail and may change the answers. A publisher's own forms need a network for that.
    /// </summary>
    public bool NeedShowCmpButton =>
        OutsideServices.Current is not { ConsentForms: not null, Network.IsReachable: false } &&
        Forms.PrivacyOptions == ConsentStatus.Required && !Context.CmpInitializationError && Context.CmpEverShown;

    /// <summary>Whether the player has not been asked in detail, and could be now.</summary>
    public bool CmpIsReadyButNotShown =>
        Context is { CmpConsentStatus: not ConsentStatus.Unknown, CmpInitializationError: false, CmpEverShown: false };

    public static void Report(string message) => Log.Info(Tag + message);

    public static void ReportWarning(string message) => Log.Warning(Tag + message);

    public static void ReportError(string message) => Log.Error(Tag + message);

    /// <summary>
    /// Asks all questions and ends when they are answered. A failure is logged, and the game goes on without what was not
    /// answered.
    /// </summary>
    public async Task StartFlow()
    {
        try
        {
            if (Addresses.NeedsOwnPrivacyNotes)
                ReportError($"{ServiceSettings.File} sets \"consent.regions\" but no \"consent.privacy\": the game's own notes cannot say what is sent.");
            var preparing = InitStep.Do(this);
            foreach (var step in Settings.Steps)
            {
                await step.DoStep(this);
                StepFinished?.Invoke(step);
            }
            await preparing;
            Report("Vantel flow finished!");
        }
        catch (Exception failure)
        {
            ReportError($"Vantel flow exception: {failure}");
        }
    }

    /// <summary>Shows the terms that everybody agrees to, until the player has done so.</summary>
    /// <param name="fromSettings">The player has agreed before: the window may also be closed.</param>
    /// <param name="languageIso">Left out, the language stays as it is.</param>
    public Task ShowGdprWindow(bool fromSettings = false, string? languageIso = null)
    {
        if (languageIso is not null) Localization.SetLanguage(languageIso);
        var window = Settings.PopupTemplate.GetLoadedAssetAs<GDPRWindowController>()!.Instantiate();
        if (fromSettings) _openedFromSettings = window;
        return window.Ask();
    }

    /// <summary>Closes the window with the terms that was opened from the settings. False when there is none.</summary>
    public bool CloseGdprWindow()
    {
        if (!_openedFromSettings.Exists()) return false;
        _openedFromSettings.Close();
        _openedFromSettings = null;
        return true;
    }

    /// <summary>Lets the player change the detailed answers.</summary>
    public Task ShowCmpFromSettings() => CmpStep.AskInDetail(this);

    /// <summary>Asks in detail where nobody has asked yet. Without need it does nothing.</summary>
    public Task TryShowCmpIfNeverShown() => CmpIsReadyButNotShown ? CmpStep.AskInDetail(this) : Task.CompletedTask;

    /// <summary>Forgets all answers: the next start asks everything again.</summary>
    public void RemoveConsent()
    {
        Context.Forget();
        Forms.Reset();
    }
}
