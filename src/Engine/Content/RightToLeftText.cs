using System.Globalization;
using System.Text;

namespace Farmstead.Engine;

/// <summary>
/// Prepares texts of languages that are written from right to left, for a <see cref="Text"/> that places its letters that way:
/// letters take the shapes in which they join, while numbers and Latin words still read from left to right.
/// </summary>
public static class RightToLeftText
{
    private const char Lam = '\u0644';

    /// <summary>
    /// Letters whose joined shapes follow each other from U+FE80 on, with how many each has: alone, last, first, middle.
    /// </summary>
    private const string Letters = "ء1آ2أ2ؤ2إ2ئ4ا2ب4ة2ت4ث4ج4ح4خ4د2ذ2ر2ز2س4ش4ص4ض4ط4ظ4ع4غ4ف4ق4ك4ل4م4ن4ه4و2ى2ي4";

    /// <summary>The Arabic letters that may follow a lam as one shape with it, two shapes each from U+FEF5 on.</summary>
    private const string AfterLam = "آأإا";

    private static readonly Dictionary<char, (char First, int Count)> Shapes = FindShapes();

    public static string Prepare(string text)
    {
        var prepared = new StringBuilder(text.Length);
        for (var i = 0; i < text.Length;)
        {
            var end = EndOfTag(text, i);
            if (end > i) prepared.Append(text, i, end - i);
            else if (IsLatin(text[i])) AppendTurned(prepared, text[i..(end = EndOfLatin(text, i))]);
            else end = AppendLetter(prepared, text, i);
            i = end;
        }
        return prepared.ToString();
    }

    private static Dictionary<char, (char First, int Count)> FindShapes()
    {
        // The letters that Persian and Urdu have besides those of Arabic.
        var shapes = new Dictionary<char, (char, int)>
        {
            ['پ'] = ('\uFB56', 4), ['چ'] = ('\uFB7A', 4), ['ژ'] = ('\uFB8A', 2),
            ['ک'] = ('\uFB8E', 4), ['گ'] = ('\uFB92', 4), ['ی'] = ('\uFBFC', 4),
        };
        var first = '\uFE80';
        for (var i = 0; i < Letters.Length; i += 2)
        {
            var count = Letters[i + 1] - '0';
            shapes.Add(Letters[i], (first, count));
            first += (char)count;
        }
        return shapes;
    }

    private static int AppendLetter(StringBuilder prepared, string text, int index)
    {
        var letter = text[index];
        if (!Shapes.TryGetValue(letter, out var shape))
        {
            prepared.Append(letter switch { '(' => ')', ')' => '(', '[' => ']', ']' => '[', _ => letter });
            return index + 1;
        }
        var joinsBefore = CountOf(Neighbour(text, index, -1)) == 4;
        if (letter == Lam && index + 1 < text.Length && AfterLam.IndexOf(text[index + 1]) is >= 0 and var pair)
        {
            prepared.Append((char)('\uFEF5' + pair * 2 + (joinsBefore ? 1 : 0)));
            return index + 2;
        }
        var joinsAfter = shape.Count == 4 && CountOf(Neighbour(text, index, 1)) > 1;
        prepared.Append((char)(shape.First + (joinsBefore && shape.Count > 1 ? 1 : 0) + (joinsAfter ? 2 : 0)));
        return index + 1;
    }

    private static int CountOf(char letter) => Shapes.TryGetValue(letter, out var shape) ? shape.Count : 0;

    /// <summary>The letter before or after another one in a text; marks above and below letters are skipped.</summary>
    private static char Neighbour(string text, int index, int step)
    {
        do index += step;
        while (index >= 0 && index < text.Length && char.GetUnicodeCategory(text[index]) == UnicodeCategory.NonSpacingMark);
        return index >= 0 && index < text.Length ? text[index] : ' ';
    }

    private static bool IsLatin(char character) => char.IsDigit(character) || (char.IsLetter(character) && character < '\u0590');

    /// <summary>
    /// Finds where a piece ends that reads from left to right within a text from right to left: a number, or Latin words in a
    /// row with what stands between them.
    /// </summary>
    private static int EndOfLatin(string text, int start)
    {
        var between = char.IsDigit(text[start]) ? ".,:/" : " \u00A0.,:/'-&";
        var end = start + 1;
        for (var i = end; i < text.Length && (IsLatin(text[i]) || between.Contains(text[i])); i++)
            if (IsLatin(text[i])) end = i + 1;
        return end;
    }

    private static void AppendTurned(StringBuilder prepared, string latin)
    {
        // A Latin letter keeps the accents that are written behind it.
        var end = latin.Length;
        foreach (var start in StringInfo.ParseCombiningCharacters(latin).AsEnumerable().Reverse())
        {
            prepared.Append(latin, start, end - start);
            end = start;
        }
    }

    /// <summary>The place where a tag that begins at the index ends; the index itself where no tag begins.</summary>
    private static int EndOfTag(string text, int index) =>
        text[index] == '<' && text.IndexOf('>', index) is > 0 and var end ? end + 1 : index;
}
