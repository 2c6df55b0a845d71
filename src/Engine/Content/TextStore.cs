using System.Globalization;

namespace Farmstead.Engine;

/// <summary>The texts of all languages and the language that is spoken now.</summary>
public sealed class TextStore
{
    private const string Preference = "language";

    /// <summary>Stands in texts for what the player is called.</summary>
    internal const string PlayerMark = "{player}";

    /// <summary>The language in which the game says what another one lacks.</summary>
    internal const string Fallback = "en";

    private readonly string _folder;
    private readonly Dictionary<string, Dictionary<string, string>> _texts = [];
    private IReadOnlyList<string>? _languages;
    private string? _language;

    internal TextStore(string contentFolder) => _folder = Path.Combine(contentFolder, "Texts");

    /// <summary>Raised when the player has another language than before, or another name: all texts have to be read anew.</summary>
    public event Action? LanguageChanged;

    /// <summary>Codes of the languages that the game offers, in their order.</summary>
    public IReadOnlyList<string> Languages => _languages ??= FindLanguages();

    /// <summary>
    /// The player's language, kept between starts; the first start takes the machine's language where it is offered.
    /// </summary>
    public string Language
    {
        get => _language ??= ChooseLanguage();
        set
        {
            if (!Languages.Contains(value))
                throw new ArgumentException($"There are no texts in \"{value}\". Languages: {string.Join(", ", Languages)}.");
            if (Language == value) return;
            _language = value;
            Preferences.Set(Preference, value);
            Listeners.Tell(LanguageChanged, "Change of language");
        }
    }

    /// <summary>What the player is called in all texts that speak of them.</summary>
    public string Player
    {
        get;
        set
        {
            // A brace would be taken for a place where a number goes, an angle bracket for a colour, and a point between digits
            // for that of a number, unless something invisible stands before it.
            value = string.Concat(value.Where(static letter => !"{}<>".Contains(letter))).Replace(".", "\u200B.");
            if (field == value) return;
            field = value;
            Listeners.Tell(LanguageChanged, "Change of the player's name");
        }
    } = "";

    /// <summary>The keys of all texts in the current language.</summary>
    public IReadOnlyCollection<string> Keys => In(Language).Keys;

    /// <summary>
    /// Some language files could not be read, so a missing text may be no mistake of the one who asks for it.
    /// </summary>
    internal bool IsIncomplete { get; private set; }

    /// <summary>
    /// The text of a key in the current or the given language. What is not translated yet is said in English; an unknown key
    /// gives itself.
    /// </summary>
    public string Get(string key, string? language = null)
    {
        var text = In(language ?? Language).TryGetValue(key, out var known) ? known : In(Fallback).GetValueOrDefault(key, key);
        return text.Contains(PlayerMark, StringComparison.Ordinal) ? text.Replace(PlayerMark, Player, StringComparison.Ordinal) : text;
    }

    /// <summary>The text of a key with these values in its places.</summary>
    public string Format(string key, params object?[] values) => string.Format(CultureInfo.InvariantCulture, Get(key), values);

    public bool Has(string key) => In(Language).ContainsKey(key) || In(Fallback).ContainsKey(key);

    public bool IsRightToLeft(string language) =>
        language.AsSpan(0, language.IndexOf('-') is var end and >= 0 ? end : language.Length) is "ar" or "fa" or "he" or "iw" or "ur";

    private List<string> FindLanguages() =>
        !Directory.Exists(_folder) ? []
            : [.. Directory.EnumerateDirectories(_folder).Select(f => Path.GetFileName(f)).Order(StringComparer.Ordinal)];

    private string ChooseLanguage()
    {
        var spoken = Platform.Locale.Split('-', '_')[0];
        // Players who speak the language of one country can also read the form of another country.
        var related = Languages.FirstOrDefault(language => language.Split('-', '_')[0] == spoken);
        string?[] wishes = [Preferences.GetText(Preference), Platform.Locale, spoken, related, Fallback];
        return wishes.OfType<string>().FirstOrDefault(Languages.Contains) ?? (Languages.Count > 0 ? Languages[0] : Fallback);
    }

    private Dictionary<string, string> In(string language)
    {
        if (_texts.TryGetValue(language, out var texts)) return texts;
        _texts.Add(language, texts = []);
        var folder = Path.Combine(_folder, language);
        if (!Directory.Exists(folder)) return texts;
        var mistakes = new MistakeList();
        foreach (var file in Directory.EnumerateFiles(folder, "*.jsonc"))
            if (NodeParser.Read(file, new Source(file, ""), mistakes) is TableNode table)
                foreach (var (key, value) in table.Entries)
                    if (value is TextNode { Text: var text }) texts.TryAdd(key.Text, text);
        foreach (var mistake in mistakes.TakeNews())
        {
            IsIncomplete = true;
            Log.Error(mistake.ToString());
        }
        return texts;
    }
}
