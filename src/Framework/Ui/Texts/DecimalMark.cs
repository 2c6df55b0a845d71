using Farmstead.Core;

namespace Farmstead.Ui;

/// <summary>
/// Writes numbers in texts with the decimal mark of the player's language, where code always writes a point. A version such as
/// "0.1.0" stays as it is.
/// </summary>
internal static class DecimalMark
{
    private const string Key = "decimal_mark";
    private const int UsualLength = 256;

    /// <param name="language">The language in which the text was written; none as code writes it.</param>
    public static string Apply(string text, string? language = null)
    {
        var (old, mark) = (language is null ? '.' : In(language), In(Texts.Language));
        if (old == mark || !text.Contains(old)) return text;
        var letters = text.Length <= UsualLength ? stackalloc char[text.Length] : new char[text.Length];
        text.CopyTo(letters);
        for (var i = 0; i < letters.Length; i++)
            if (text[i] == old && IsInNumber(text, i)) letters[i] = mark;
        return RecentTexts.Get(letters);
    }

    private static char In(string language) => Texts.Get(Key, language) is [var mark] ? mark : '.';

    private static bool IsInNumber(string text, int point)
    {
        var before = text.AsSpan(0, point).TrimEnd("0123456789");
        var after = text.AsSpan(point + 1).TrimStart("0123456789");
        var hasDigits = before.Length < point && after.Length < text.Length - point - 1;
        return hasDigits && !before.EndsWith(text[point]) && !(after is [var next, >= '0' and <= '9', ..] && next == text[point]);
    }
}
