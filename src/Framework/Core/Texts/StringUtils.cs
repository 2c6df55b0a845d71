using System.Globalization;
using System.Text;
using System.Text.RegularExpressions;

namespace Farmstead.Core;

public enum StringCaseType
{
    None = 0,
    Lower = 1,
    Upper = 2,
}

/// <summary>Texts for amounts, identifiers and labels.</summary>
public static partial class StringUtils
{
    /// <summary>Numbers look alike on every device: a point, a minus, no groups.</summary>
    public static readonly CultureInfo EnglishCulture = CultureInfo.InvariantCulture;

    /// <summary>Cuts a number to so many decimals and writes it.</summary>
    public static string FloatingToString(double target, int amountNumbers = 2, string format = "") =>
        Format(MathUtils.Floor(target, amountNumbers), format);

    /// <summary>Rounds a number to so many decimals, halves to the even digit, and writes it.</summary>
    public static string FloatingToString(float target, int amountNumbers = 2, string format = "") =>
        Format(MathUtils.Round(target, amountNumbers), format);

    /// <summary>"LevelStartPopup" becomes "level_start_popup".</summary>
    public static string ToSnakeCase(string str)
    {
        var text = new StringBuilder();
        foreach (var word in SnakeCasePattern().EnumerateMatches(str))
        {
            if (word.Index > 0) text.Append('_');
            text.Append(str.AsSpan(word.Index, word.Length));
        }
        return text.ToString().ToLowerInvariant();
    }

    public static string ToCase(string str, StringCaseType caseType) => caseType switch
    {
        StringCaseType.Lower => str.ToLowerInvariant(),
        StringCaseType.Upper => str.ToUpperInvariant(),
        _ => str,
    };

    /// <summary>Draws a line through the text by marks that follow its characters.</summary>
    public static string StrikeThrough(string s)
    {
        const char stroke = '\u0336';
        var text = new StringBuilder(s.Length * 2);
        foreach (var character in s.EnumerateRunes()) text.Append(character).Append(stroke);
        return text.ToString();
    }

    internal static string Format(double value, string format) => Write(value, format.Length > 0 ? format : "G15");

    private static string Format(float value, string format) => Write(value, format.Length > 0 ? format : "G7");

    private static string Write<T>(T value, string format) where T : INumber<T>
    {
        Span<char> text = stackalloc char[64];
        // Cutting -0.4 leaves a negative zero, which would be written "-0".
        if (T.IsZero(value)) value = T.Zero;
        return value.TryFormat(text, out var length, format, EnglishCulture)
            ? RecentTexts.Get(text[..length])
            : value.ToString(format, EnglishCulture);
    }

    [GeneratedRegex("[A-Z]{2,}(?=[A-Z][a-z]+)|[A-Z]?[a-z]+[0-9]*|[A-Z]|[0-9]+")]
    private static partial Regex SnakeCasePattern();
}
