using Farmstead.Outside;

namespace Farmstead.Consent;

/// <summary>One question about consent to the player at the start, unless they have answered it before.</summary>
public abstract class BaseStep
{
    public abstract Task DoStep(UserConsentManager consent);
}

/// <summary>Finds out, behind the first question about consent, whether the player's country wants more to be asked.</summary>
public static class InitStep
{
    private const float MaxTimeWaitingInit = 15;

    public static async Task Do(UserConsentManager consent)
    {
        var context = consent.Context;
        var updating = consent.Countries.Update();
        var region = await RegionCode.Get();
        await updating;
        UserConsentManager.Report($"Region is: {region}");
        if (context.CmpEverShown)
        {
            // Without this update, the publisher's consent forms would not know that the player has given answers, which can
            // be changed.
            await Update(consent);
            UserConsentManager.Report("CMP was shown once, so we'll skip showing cmp!");
            context.CmpConsentStatus = ConsentStatus.Obtained;
            FirebaseConsentManager.ApplyConsentFromCmp(consent.Forms.Purposes);
            return;
        }
        if (!consent.Countries.Contains(region))
        {
            UserConsentManager.Report($"Module decided, that CMP not required! Region is: {region}");
            context.CmpConsentStatus = ConsentStatus.NotRequired;
            // Without a known country the law is unknown, and nobody has agreed to anything.
            var isKnown = region.Length > 0;
            FirebaseConsentManager.SetConsentSignals(new ConsentSignals(isKnown, isKnown, isKnown, isKnown));
            return;
        }
        await Update(consent);
    }

    private static async Task Update(UserConsentManager consent)
    {
        if (!await Patience.Await(consent.Forms.Update(), MaxTimeWaitingInit, "Error updating consent information"))
        {
            consent.Context.CmpInitializationError = true;
            return;
        }
        UserConsentManager.Report($"CMP consent status received from provider: {consent.Forms.Status}");
        // The law of the country wants the question about consent, whatever the forms know of an earlier answer.
        consent.Context.CmpConsentStatus = ConsentStatus.Required;
    }
}

/// <summary>Asks everybody to agree to the terms and the privacy notes, once for each version of them.</summary>
public sealed class GdprStep : BaseStep
{
    public override async Task DoStep(UserConsentManager consent)
    {
        var version = consent.Settings.TermsPrivacyVersion;
        UserConsentManager.Report($"Terms & Privacy version: {version}");
        if (consent.Context.IsTermsPrivacyVersionMatch(version))
        {
            UserConsentManager.Report("Found GDPR consent, skip the step.");
            return;
        }
        UserConsentManager.Report("GDPR window is shown! Wait for confirmation");
        await consent.ShowGdprWindow();
        UserConsentManager.Report("GDPR consent received!");
        consent.Context.SaveTermsPrivacyVersion(version);
    }
}

/// <summary>Asks in detail what may be done with the player's data, where the law of their country wants it.</summary>
public sealed class CmpStep : BaseStep
{
    private const float MaxTimeWaitingCmp = 20;

    private static readonly PerHost<Asking> Now = new();

    public override async Task DoStep(UserConsentManager consent)
    {
        var context = consent.Context;
        // Without a network the status of the player's consent will never be known.
        var waited = OutsideServices.Current.Network.IsReachable ? 0 : MaxTimeWaitingCmp;
        while (context.CmpConsentStatus == ConsentStatus.Unknown && !context.CmpInitializationError)
        {
            waited += Clock.UnscaledDelta;
            if (waited > MaxTimeWaitingCmp)
            {
                UserConsentManager.Report("CMP step skipped because of timeout. Probably poor internet connection.");
                return;
            }
            await Clock.NextFrame();
        }
        if (context.CmpInitializationError) UserConsentManager.Report("CMP step skipped because of the initialisation error.");
        else if (context.CmpConsentStatus != ConsentStatus.Required)
            UserConsentManager.Report($"CMP step skipped because consent status: {context.CmpConsentStatus}");
        else await AskInDetail(consent);
    }

    /// <summary>
    /// Shows the form that asks in detail about the player's data, unless it is shown already, and tells everybody whom the
    /// answers concern.
    /// </summary>
    public static async Task AskInDetail(UserConsentManager consent)
    {
        if (Now.Value.IsShowing)
        {
            UserConsentManager.Report("Another instance of CMP settings is showing, or preparing to show!");
            return;
        }
        UserConsentManager.Report("Try load and show consent form.");
        Now.Value.IsShowing = true;
        try
        {
            await Ask(consent.Context, consent.Forms);
        }
        finally
        {
            Now.Value.IsShowing = false;
        }
    }

    private static async Task Ask(UserConsentContext context, IConsentForms forms)
    {
        var isAnswered = await Patience.Await(forms.Load(), MaxTimeWaitingCmp, "Error loading consent form")
            && await Patience.Await(forms.Show(), float.PositiveInfinity, "Error showing consent form");
        context.CmpInitializationError |= !isAnswered;
        if (isAnswered)
        {
            context.CmpConsentStatus = forms.Status;
            context.SetCmpAnswered();
            UserConsentManager.Report($"Consent form loaded and shown. Consent status: is {forms.Status}");
        }
        FirebaseConsentManager.ApplyConsentFromCmp(forms.Purposes);
    }

    private sealed class Asking
    {
        public bool IsShowing { get; set; }
    }
}

/// <summary>Waits for services that may fail or never answer.</summary>
internal static class Patience
{
    /// <summary>Whether the work of a service ended well in a number of seconds. What comes later is ignored.</summary>
    public static async Task<bool> Await(Task work, float seconds, string failure)
    {
        for (var waited = 0f; !work.IsCompleted; waited += Clock.UnscaledDelta)
        {
            if (waited > seconds)
            {
                UserConsentManager.Report($"{failure}: no answer in {seconds} seconds.");
                return false;
            }
            await Clock.NextFrame();
        }
        if (work.IsCompletedSuccessfully) return true;
        UserConsentManager.Report($"{failure}: {work.Exception?.InnerException?.Message}");
        return false;
    }
}
