namespace Farmstead.Consent;

/// <summary>
/// The words that ask players to agree to the terms. They follow the player's machine, not the language of the game: one must
/// understand what one agrees to.
/// </summary>
public sealed class UserConsentLocalization : ConfigAsset, ILoaded, ISelfChecking
{
    private const string EnglishIso = "en-US";

    /// <summary>The languages; where several fit the player equally well, the first one is taken.</summary>
    [Authored] private List<UserConsentLanguage> _localizations = [];

    /// <summary>The language in which the player is asked.</summary>
    public UserConsentLanguage Current { get; private set; } = null!;

    /// <summary>Small letters: the language of the player's machine, and its country where that is known.</summary>
    public static string GetLanguageIso()
    {
        var parts = Platform.Locale.ToLowerInvariant().Split('-', '_');
        // Hebrew has an older code, under which it stands here.
        if (parts[0] == "he") parts[0] = "iw";
        // A script may stand between language and country.
        return parts.Length > 2 ? $"{parts[0]}-{parts[2]}" : string.Join('-', parts);
    }

    public void OnLoaded() => SetLanguage(GetLanguageIso());

    /// <summary>Takes this language and country, else the language as another country speaks it, else English.</summary>
    public void SetLanguage(string languageIso)
    {
        if (Find(languageIso) is not { } found)
        {
            UserConsentManager.Report($"Can't find language with iso {languageIso}!");
            found = Find(EnglishIso);
        }
        Current = found!;
    }

    public IEnumerable<string> FindMistakes()
    {
        if (Find(EnglishIso) is null) yield return "English is missing: it is for everybody whose language is missing.";
    }

    private UserConsentLanguage? Find(string iso) =>
        _localizations.Find(language => language.LanguageIso.Equals(iso, StringComparison.OrdinalIgnoreCase))
            ?? _localizations.Find(language => language.FallbackIso(iso));
}
