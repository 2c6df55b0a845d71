/*
 * Recodes Unicode Hindi for the old font in which HindiGlyph shows it. Convert pairs off straight
 * quotes, joins dotted letters, moves the two signs that are written elsewhere than Unicode stores
 * them, and then replaces letters by the table. The moves come before the table because they look
 * for Unicode signs, which the table replaces. Converting a text twice spoils it: ग becomes x, and
 * x would become Û.
 */
namespace Farmstead.Consent;

/// <summary>
/// Writes Hindi in the code of the font Kruti Dev 010, which has its letters, and halves of them, in the places of Latin ones.
/// </summary>
public static class UnicodeToKruti
{
    private const char Nukta = '\u093C';
    /// <summary>
    /// Takes the vowel from the consonant before it and ties that to the next one. The table has
    /// codes for such halves: म is e, but म् is E.
    /// </summary>
    private const char Virama = '\u094D';
    private const char ShortI = '\u093F';
    private const string Reph = "\u0930\u094D";

    /// <summary>Vowel signs and marks that belong to the consonant before them.</summary>
    private const string Signs = "\u093E\u093F\u0940\u0941\u0942\u0943\u0947\u0948\u094B\u094C\u0902:\u0901\u0945";

    /// <summary>Consonants that have a letter of their own with a dot below, and these letters.</summary>
    private const string Dotted =
        "\u0915\u0958\u0916\u0959\u0917\u095A\u091C\u095B\u0921\u095C\u0922\u095D\u0928\u0929\u092B\u095E\u092F\u095F\u0930\u0931";

    /// <summary>Letters and their code; what is longer stands before the parts of it.</summary>
    private static readonly (string Letters, string Code)[] Table =
    [
        ("‘", "^"), ("’", "*"), ("“", "Þ"), ("”", "ß"),
        ("(", "¼"), (")", "½"), ("{", "¿"), ("}", "À"), ("=", "¾"), ("।", "A"), ("?", "\\"), ("-", "&"), ("µ", "&"),
        ("॰", "Œ"), (",", "]"), (".", "-"), ("\u094D ", "~ "),
        ("०", "å"), ("१", "ƒ"), ("२", "„"), ("३", "…"), ("४", "†"), ("५", "‡"), ("६", "ˆ"), ("७", "‰"), ("८", "Š"), ("९", "‹"),
        ("x", "Û"),

        ("फ\u093C\u094D", "¶"), ("क\u093C", "d"), ("ख\u093C", "[k"), ("ग\u093C", "x"), ("ज\u093C\u094D", "T"), ("ज\u093C", "t"),
        ("ड\u093C", "M+"), ("ढ\u093C", "<+"), ("फ\u093C", "Q"), ("य\u093C", ";"), ("\u0931", "j"), ("\u0929", "u"),

        ("त्त्", "Ù"), ("त्त", "Ùk"), ("क्त", "ä"), ("दृ", "–"), ("कृ", "—"),
        ("ह्न", "à"), ("ह्य", "á"), ("हृ", "â"), ("ह्म", "ã"), ("ह्र", "ºz"), ("ह्", "º"), ("द्द", "í"),
        ("क्ष्", "{"), ("क्ष", "{k"), ("त्र्", "«"), ("त्र", "="), ("ज्ञ", "K"),
        ("छ्य", "Nî"), ("ट्य", "Vî"), ("ठ्य", "Bî"), ("ड्य", "Mî"), ("ढ्य", "<î"), ("द्य", "|"), ("द्व", "}"),
        ("श्र", "J"), ("ट्र", "Vª"), ("ड्र", "Mª"), ("ढ्र", "<ª"), ("छ्र", "Nª"), ("क्र", "Ø"), ("फ्र", "Ý"), ("द्र", "æ"),
        ("प्र", "ç"), ("ग्र", "xz"), ("रु", "#"), ("रू", ":"), ("\u094Dर", "z"),

        ("ओ", "vks"), ("औ", "vkS"), ("आ", "vk"), ("अ", "v"), ("ई", "bZ"), ("इ", "b"), ("उ", "m"), ("ऊ", "Å"), ("ऐ", ",s"),
        ("ए", ","), ("ऋ", "_"),

        ("क्", "D"), ("क", "d"), ("क्क", "ô"), ("ख्", "["), ("ख", "[k"), ("ग्", "X"), ("ग", "x"), ("घ्", "?"), ("घ", "?k"), ("ङ", "³"),
        ("चै", "pS"), ("च्", "P"), ("च", "p"), ("छ", "N"), ("ज्", "T"), ("ज", "t"), ("झ्", "÷"), ("झ", ">"), ("ञ", "¥"),
        ("ट्ट", "ê"), ("ट्ठ", "ë"), ("ट", "V"), ("ठ", "B"), ("ड्ड", "ì"), ("ड्ढ", "ï"), ("ड", "M"), ("ढ", "<"), ("ण्", "."), ("ण", ".k"),
        ("त्", "R"), ("त", "r"), ("थ्", "F"), ("थ", "Fk"), ("द्ध", ")"), ("द", "n"), ("ध्", "/"), ("ध", "/k"), ("न्", "U"), ("न", "u"),
        ("प्", "I"), ("प", "i"), ("फ्", "¶"), ("फ", "Q"), ("ब्", "C"), ("ब", "c"), ("भ्", "H"), ("भ", "Hk"), ("म्", "E"), ("म", "e"),
        ("य्", "¸"), ("य", ";"), ("र", "j"), ("ल्", "Y"), ("ल", "y"), ("ळ", "G"), ("व्", "O"), ("व", "o"),
        ("श्", "'"), ("श", "'k"), ("ष्", "\""), ("ष", "\"k"), ("स्", "L"), ("स", "l"), ("ह", "g"),

        ("ऑ", "v‚"), ("ॉ", "‚"), ("ो", "ks"), ("ौ", "kS"), ("ा", "k"), ("ी", "h"), ("ु", "q"), ("ू", "w"), ("ृ", "`"), ("े", "s"),
        ("ै", "S"), ("ं", "a"), ("ँ", "¡"), ("ः", "%"), ("ॅ", "W"), ("ऽ", "·"), ("\u094D ", "~ "), ("\u094D", "~"),
    ];

    public static string Convert(string text)
    {
        // Straight quotes go before the table, which itself writes them as the codes of श् and ष्.
        text = Alternate(Alternate(text, "'", "^", "*"), "\"", "ß", "Þ");
        // Plain letters stand at even places, each followed by its dotted one, so the length must
        // stay even. Left as two characters, such a letter would get the f of MoveShortI between
        // itself and its dot.
        for (var i = 0; i < Dotted.Length; i += 2) text = text.Replace($"{Dotted[i]}{Nukta}", Dotted[i + 1].ToString());
        text = MoveReph(MoveShortI(text));
        // Each pair also works on what earlier pairs wrote: - becomes & before . becomes -, or a
        // full stop would end as &.
        foreach (var (letters, code) in Table) text = text.Replace(letters, code);
        return text;
    }

    public static string ReplaceFirstOccurrence(string source, string find, string replace) =>
        source.IndexOf(find, StringComparison.Ordinal) is >= 0 and var place
            ? $"{source[..place]}{replace}{source[(place + find.Length)..]}" : source;

    /// <summary>
    /// An odd quote at the end opens: 'a' 'b gives ^a* ^b. Neither replacement may contain the
    /// quote, or the loop would not end.
    /// </summary>
    private static string Alternate(string text, string quote, string opening, string closing)
    {
        while (text.Contains(quote)) text = ReplaceFirstOccurrence(ReplaceFirstOccurrence(text, quote, opening), quote, closing);
        return text;
    }

    /// <summary>The short i is read behind its consonants and written before them.</summary>
    private static string MoveShortI(string text)
    {
        for (var sign = 1; sign < text.Length; sign++)
        {
            if (text[sign] != ShortI) continue;
            // Each step back passes a virama and its consonant: in स्थि, place goes from 2 to 0,
            // which gives fस्थ. The bound keeps place from falling below 0.
            var place = sign - 1;
            while (place > 1 && text[place - 1] == Virama) place -= 2;
            // One character comes in and one goes out, so the places after the sign stay valid for
            // the loop.
            text = $"{text[..place]}f{text[place..sign]}{text[(sign + 1)..]}";
        }
        return text;
    }

    /// <summary>An r that begins a group of consonants is written above the end of their syllable.</summary>
    private static string MoveReph(string text)
    {
        for (var place = text.IndexOf(Reph, StringComparison.Ordinal); place >= 0;)
        {
            var end = place + Reph.Length;
            // An r with no letter behind it stays where it is, and the search goes on after it.
            if (end < text.Length && char.IsLetter(text[end]))
            {
                end++;
                while (end < text.Length && Signs.Contains(text[end])) end++;
                // The vowel sign goes along with its consonant: शर्मा becomes शमाZ, which the
                // table writes as 'kekZ.
                text = $"{text[..place]}{text[(place + Reph.Length)..end]}Z{text[end..]}";
            }
            else place = end;
            // Each round has removed a reph or passed it, so the search comes to an end.
            place = text.IndexOf(Reph, place, StringComparison.Ordinal);
        }
        return text;
    }
}
