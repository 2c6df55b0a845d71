using System.Globalization;
using Farmstead.DebugMenu;

namespace Farmstead.Consent;

/// <summary>An answer of an outside service that holds for a day. When no new one comes, the last one goes on.</summary>
internal sealed class DailyAnswer(string path, string key, string dateKey)
{
    /// <summary>The last answer that the outside service gave; empty before the first one.</summary>
    public string Kept => Preferences.GetText(key);

    public bool HasDate => Preferences.GetText(dateKey).Length > 0;

    /// <summary>
    /// Whether the outside service need not be asked again today. Whoever works on the game sees at once what it answers.
    /// </summary>
    public bool IsOfToday => Kept.Length > 0 && Preferences.GetText(dateKey) == Today && !DebugStart.IsWanted;

    /// <summary>Where the outside service answers; nowhere as long as the publisher names no server.</summary>
    public Uri? Address => ConsentAddresses.Read().Regions is { IsAbsoluteUri: true } server ? new Uri(server, path) : null;

    private static string Today => Clock.Now.ToString("yyyy-MM-dd", CultureInfo.InvariantCulture);

    public void Keep(string answer)
    {
        Preferences.Set(key, answer);
        Preferences.Set(dateKey, Today);
    }
}
