using Farmstead.Consent;

namespace Farmstead.Start;

/// <summary>
/// The things that only the first start of the game brings: the player is asked for consent and sees the story.
/// </summary>
public static class FirstStart
{
    /// <summary>
    /// Makes the next start of the game that of somebody who has been here before. Trials and tests begin on the farm.
    /// </summary>
    public static void Pass()
    {
        if (new UserConsentContext().GdprConsent) return;
        var consent = UserConsentManager.Instance;
        consent.Context.SaveTermsPrivacyVersion(consent.Settings.TermsPrivacyVersion);
        IntroLoadingVerificationImpl.MarkComplete();
    }
}
