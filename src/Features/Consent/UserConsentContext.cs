using System.Globalization;
using Farmstead.Outside;

namespace Farmstead.Consent;

/// <summary>What the player has answered to the questions about consent, now and in earlier runs.</summary>
public sealed class UserConsentContext
{
    private const string GdprKey = "cons";
    private const string CmpKey = "conscmp";
    private const string TermsKey = "constpver";
    private const string MomentFormat = "MM/dd/yyyy HH:mm:ss";

    private static readonly TimeSpan CmpAnswerHolds = TimeSpan.FromDays(30);

    /// <summary>Whether the player still has to be asked in detail about their data.</summary>
    public ConsentStatus CmpConsentStatus { get; set; }

    /// <summary>Whether asking in detail about the player's data has failed, which is not tried again in this run.</summary>
    public bool CmpInitializationError { get; set; }

    /// <summary>Whether the player has agreed to the terms.</summary>
    public bool GdprConsent => Preferences.GetInt(GdprKey) > 0;

    /// <summary>Whether the player was asked in detail about their data not long ago.</summary>
    public bool CmpEverShown =>
        DateTime.TryParseExact(
            Preferences.GetText(CmpKey), MomentFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out var answered)
        && Clock.UtcNow - answered < CmpAnswerHolds;

    public void SetCmpAnswered() => Preferences.Set(CmpKey, Clock.UtcNow.ToString(MomentFormat, CultureInfo.InvariantCulture));

    public bool IsTermsPrivacyVersionMatch(string version) => Preferences.GetText(TermsKey) == version;

    /// <summary>Notes that the player has agreed to this version of the terms.</summary>
    public void SaveTermsPrivacyVersion(string version)
    {
        Preferences.Set(GdprKey, 1);
        Preferences.Set(TermsKey, version);
    }

    /// <summary>Forgets all answers about consent, since the player is somebody new.</summary>
    public void Forget()
    {
        foreach (var key in new[] { GdprKey, CmpKey, TermsKey }) Preferences.Delete(key);
        (CmpConsentStatus, CmpInitializationError) = (ConsentStatus.Unknown, false);
    }
}
