using System.Text;
using System.Text.RegularExpressions;

namespace Farmstead.Consent;

/// <summary>The five texts that ask for consent, in one language.</summary>
public sealed class UserConsentLanguage : ISelfChecking
{
    private const string PlaceholderCompany = "<companyname>";
    private const string ArabicIso = "ar";
    private const string HebrewIso = "iw-IL";
    private const string HindiIso = "hi";

    /// <summary>What a Hebrew font of the old kind says, already in the order of its letters from the left.</summary>
    private const string PlacedHebrew =
        "ינא ,וז היצקילפאב שומיש ידי לע\nשומישה יאנתל יתמכסה תא עיבמ\nרשאמו Korvel Games לש\n.תויטרפה תוינידמ תא יתארקש";

    /// <summary>The codes of all languages that machines know, and older ones that some still use.</summary>
    private const string KnownLanguages =
        "aa ab ae af ak am an ar as av ay az ba be bg bh bi bm bn bo br bs ca ce ch co cr cs cu cv cy da de dv dz ee el en eo es et eu " +
        "fa ff fi fil fj fo fr fy ga gd gl gn gu gv ha he hi ho hr ht hu hy hz ia id ie ig ii ik in io is it iu iw ja ji jv ka kg ki " +
        "kj kk kl km kn ko kr ks ku kv kw ky la lb lg li ln lo lt lu lv mg mh mi mk ml mn mr ms mt my na nb nd ne ng nl nn no nr nv ny " +
        "oc oj om or os pa pi pl ps pt qu rm rn ro ru rw sa sc sd se sg si sk sl sm sn so sq sr ss st su sv sw ta te tg th ti tk tl tn " +
        "to tr ts tt tw ty ug uk ur uz ve vi vo wa wo xh yi yo za zh zu";

    /// <summary>What the question asks for, with &lt;companyname&gt; for the name of the game's publisher.</summary>
    [Authored] private string _gdprDescription = "";

    [Authored(Needed = true)] private string _gdprAcceptButton = "";
    [Authored(Needed = true)] private string _gdprHeader = "";
    [Authored(Needed = true)] private string _gdprTermsButton = "";
    [Authored(Needed = true)] private string _gdprPrivacyButton = "";

    /// <summary>
    /// A file among the game's fonts that is older than the common code of all scripts, or cannot join letters: the words are
    /// put into its own form. Other fonts are found without a name.
    /// </summary>
    [Authored] private string _oldFont = "";

    private Font? _opened;

    /// <summary>The code of the language, with that of a country where its words are those of one country.</summary>
    [Authored(Needed = true)] public string LanguageIso { get; private set; } = "";

    public Font? OldFont => _oldFont.Length > 0 ? _opened ??= Font.Open(_oldFont) : null;

    /// <summary>The font for the description: the code of the old Hindi ones has no room for a company's name.</summary>
    public Font? DescriptionFont => IsHindi ? null : OldFont;

    public bool IsHindi => LanguageIso == HindiIso;

    public string Header => InOldFont(_gdprHeader);

    public string Terms => InOldFont(_gdprTermsButton);

    public string Privacy => InOldFont(_gdprPrivacyButton);

    public string Accept => InOldFont(_gdprAcceptButton);

    public string Description(string companyName)
    {
        if (_oldFont.Length > 0 && LanguageIso == HebrewIso) return PlacedHebrew.Replace("Korvel Games", companyName);
        if (_oldFont.Length > 0 && LanguageIso == ArabicIso) return PlaceArabicLines(companyName);
        // A name of several words stays in one line: it would be read in the wrong order where other words are read from the right.
        return _gdprDescription.Replace(PlaceholderCompany, companyName.Replace(' ', '\u00A0')).Trim();
    }

    /// <summary>Whether both codes name the same language, as it may be spoken in different countries.</summary>
    public bool FallbackIso(string iso) => LanguageIso.Split('-')[0] == iso.Split('-')[0];

    public IEnumerable<string> FindMistakes()
    {
        if (!_gdprDescription.Contains(PlaceholderCompany)) yield return $"The description does not say {PlaceholderCompany}.";
        if (!Regex.IsMatch(LanguageIso, "^[a-z]{2,3}(-[A-Z]{2})?$") || !KnownLanguages.Split(' ').Contains(LanguageIso.Split('-')[0]))
            yield return $"\"languageIso\" is a code such as \"hi\" or \"pt-BR\", not \"{LanguageIso}\": nobody would be asked in it.";
        if (FindFontMistake() is { } mistake) yield return mistake;
    }

    private static string PlaceArabic(string text)
    {
        var placed = new StringBuilder();
        foreach (var letter in TextRtlConverter.SwitchRTL(RightToLeftText.Prepare(text)))
            // The marks above and below letters, which Arabic is read without, would stand beside them.
            if (letter is not (>= '\u064B' and <= '\u0652'))
                placed.Append(char.IsAsciiDigit(letter) ? (char)(letter - '0' + '\u0660') : letter);
        return placed.ToString();
    }

    private string InOldFont(string text) => _oldFont.Length == 0 ? text.Trim() : LanguageIso switch
    {
        ArabicIso => PlaceArabic(text),
        HebrewIso => TextRtlConverter.SwitchRTL(text),
        HindiIso => UnicodeToKruti.Convert(text),
        _ => text.Trim(),
    };

    /// <summary>
    /// Breaks the description into lines before and behind the company's name and at the word for terms: placed from the left,
    /// its beginning would otherwise come into the last line.
    /// </summary>
    private string PlaceArabicLines(string companyName)
    {
        const char LoneTah = '\uFEC1';
        const int LongName = 12;
        var placed = PlaceArabic(_gdprDescription.Replace(PlaceholderCompany, companyName));
        BreakAt(placed.IndexOf(companyName[0]) - 1);
        if (companyName.Length >= LongName) BreakAt(placed.LastIndexOf(companyName[^1]) + 1);
        BreakAt(placed.IndexOf(LoneTah) - 1);
        return string.Join('\n', placed.Split('\n', StringSplitOptions.TrimEntries).Reverse());

        void BreakAt(int index)
        {
            if (index > 0) placed = placed.Insert(index, "\n");
        }
    }

    private string? FindFontMistake()
    {
        try
        {
            _ = OldFont;
            return null;
        }
        catch (FileNotFoundException missing)
        {
            return missing.Message;
        }
    }
}
