using Farmstead.Outside;

namespace Farmstead.Consent;

/// <summary>
/// Passes the player's answers on to the outside service that counts players, again and again until that is ready.
/// </summary>
public static class FirebaseConsentManager
{
    private const int MaxRetryAttempts = 60;
    private const int RetryMilliseconds = 1000;

    private static readonly PerHost<Waiting> Kept = new();

    /// <summary>The first purpose of the consent is keeping data at all, the fourth choosing adverts by them.</summary>
    /// <param name="purposes">A 1 for each purpose that the player agrees to.</param>
    public static void ApplyConsentFromCmp(string purposes)
    {
        if (purposes.Length == 0) return;
        var mayStore = purposes[0] == '1';
        SetConsentSignals(
            new ConsentSignals(mayStore, mayStore, mayStore, mayStore && purposes.Length > 3 && purposes[3] == '1'));
    }

    public static void SetConsentSignals(ConsentSignals signals)
    {
        var waiting = Kept.Value;
        waiting.Signals = TrySet(signals) ? null : signals;
        if (waiting is { Signals: not null, IsRetrying: false }) Retry(waiting).Forget();
    }

    /// <summary>Gives the player's answers to the outside service that counts players; false while that is not ready.</summary>
    private static bool TrySet(ConsentSignals signals)
    {
        try
        {
            OutsideServices.Current.ConsentListener?.SetConsent(signals);
            return true;
        }
        catch (InvalidOperationException)
        {
            return false;
        }
        catch (Exception failure)
        {
            UserConsentManager.ReportError($"Failed to set consent: {failure}");
            return true;
        }
    }

    private static async Task Retry(Waiting waiting)
    {
        waiting.IsRetrying = true;
        for (var attempt = 0; attempt < MaxRetryAttempts && waiting.Signals is not null; attempt++)
        {
            await Clock.Delay(RetryMilliseconds);
            if (waiting.Signals is { } signals && TrySet(signals)) waiting.Signals = null;
        }
        if (waiting.Signals is not null)
            UserConsentManager.Report($"Gave up telling the player's answers after {MaxRetryAttempts} attempts.");
        (waiting.Signals, waiting.IsRetrying) = (null, false);
    }

    private sealed class Waiting
    {
        public ConsentSignals? Signals { get; set; }

        public bool IsRetrying { get; set; }
    }
}
