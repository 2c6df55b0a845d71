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
    private const string Suffixes = "KMBT";
    private const string SuffixesExtend = "abcdefghijklmnopqrstuvwxyz";
    private const char SnakeCaseSeparator = '_';

    /// <summary>The mark behind each character of a text that is struck through.</summary>
    private const char StrikeThroughEnding = '\u0336';

    /// <summary>Numbers look alike on every device: a point, a minus, no groups.</summary>
    public static readonly CultureInfo EnglishCulture = CultureInfo.InvariantCulture;

    /// <summary>Cuts a number to so many decimals and writes it.</summary>
    public static string FloatingToString(double target, int amountNumbers = 2, string format = "") =>
        Format(MathUtils.Floor(target, amountNumbers), format);

    /// <summary>Rounds a number to so many decimals, halves to the even digit, and writes it.</summary>
    public static string FloatingToString(float target, int amountNumbers = 2, string format = "") =>
        Format(MathUtils.Round(target, amountNumbers), format);

    /// <summary>Turns names in words with underscores: "LevelStartPopup" becomes "level_start_popup".</summary>
    public static string ToSnakeCase(string str)
    {
        var text = new StringBuilder();
        foreach (var word in SnakeCasePattern().EnumerateMatches(str))
        {
            if (word.Index > 0) text.Append(SnakeCaseSeparator);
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
        var text = new StringBuilder(s.Length * 2);
        foreach (var character in s.EnumerateRunes()) text.Append(character).Append(StrikeThroughEnding);
        return text.ToString();
    }

    /// <summary>
    /// A price as it is written everywhere. Balances are cut: a price that is cut as well could look like what the player has,
    /// and still be more.
    /// </summary>
    public static string PriceToString(double price, int digits = 3) =>
        BigNumberToString(MathUtils.RoundUpToDigits(price, digits), digits);

    /// <summary>
    /// The short text of an amount: 1234567 is "1.23M". After trillions the suffixes go on with aa, ab and so on. Digits are
    /// cut, never rounded up, so that a player can always afford what he reads.
    /// </summary>
    /// <param name="target">The amount.</param>
    /// <param name="amountNumbers">
    /// How many digits to keep. Fewer than the whole part has keep them all; a negative count keeps two decimals.
    /// </param>
    /// <param name="shouldUseInt">Whether amounts below 1000 lose their decimals.</param>
    public static string BigNumberToString(double target, int amountNumbers = 3, bool shouldUseInt = true)
    {
        if (Math.Abs(target) is not (>= 1000 and < double.PositiveInfinity))
            return FloatingToString(shouldUseInt ? Math.Truncate(target) : target, amountNumbers);

        var (mantissa, group) = SplitIntoThousands(target);
        var wholeDigits = Math.Abs(mantissa) switch { < 10 => 1, < 100 => 2, _ => 3 };
        var decimals = amountNumbers < 0 ? 2 : amountNumbers - wholeDigits;
        if (decimals >= 0) mantissa = decimal.Round(mantissa, Math.Min(decimals, 28), MidpointRounding.ToNegativeInfinity);

        Span<char> text = stackalloc char[40];
        // The number is written in the format G29, which leaves out the zeros at the end.
        mantissa.TryFormat(text, out var length, "G29", EnglishCulture);
        length += WriteSuffix(group, text[length..]);
        return RecentTexts.Get(text[..length]);
    }

    /// <summary>The number behind a short text, in small or big letters: "1.5k" is 1500. Unknown suffixes do not count.</summary>
    public static double BigStringToNumber(string str)
    {
        if (string.IsNullOrEmpty(str)) throw new ArgumentException("Input is null or empty");
        var numberLength = str.AsSpan().IndexOfAnyExcept("0123456789.,-");
        if (numberLength < 0) return double.Parse(str, CultureInfo.InvariantCulture);

        // A text such as "1.23M" is read as one number, so that it does not pick up the error of a multiplication.
        var number = $"{str.AsSpan(0, numberLength)}E{3 * FindGroup(str[numberLength..].ToLowerInvariant())}";
        return double.TryParse(number, NumberStyles.Float, CultureInfo.InvariantCulture, out var result)
            ? result
            : throw new FormatException("Invalid number format");
    }

    internal static string Format(double value, string format) => Write(value, format.Length > 0 ? format : "G15");

    private static string Format(float value, string format) => Write(value, format.Length > 0 ? format : "G7");

    private static string Write<T>(T value, string format) where T : INumber<T>
    {
        Span<char> text = stackalloc char[64];
        // Cutting off the decimals of -0.4 leaves a negative zero, which would be written "-0".
        if (T.IsZero(value)) value = T.Zero;
        return value.TryFormat(text, out var length, format, EnglishCulture)
            ? RecentTexts.Get(text[..length])
            : value.ToString(format, EnglishCulture);
    }

    [GeneratedRegex("[A-Z]{2,}(?=[A-Z][a-z]+)|[A-Z]?[a-z]+[0-9]*|[A-Z]|[0-9]+")]
    private static partial Regex SnakeCasePattern();

    /// <summary>
    /// Splits a number into thousands: 1234567 is 1.234567 and 2. Works on the fifteen digits that a double is sure of: a
    /// logarithm or a division misses the powers of ten.
    /// </summary>
    private static (decimal Mantissa, int Group) SplitIntoThousands(double target)
    {
        const int decimals = 14;
        Span<char> text = stackalloc char[24];
        Math.Abs(target).TryFormat(text, out var length, "E14", EnglishCulture);
        var exponent = int.Parse(text[(decimals + 3)..length], NumberStyles.AllowLeadingSign, EnglishCulture);
        // Moves the number's first digit over the decimal point, so that all digits stand in a row.
        text[1] = text[0];
        var digits = long.Parse(text.Slice(1, decimals + 1), NumberStyles.None, EnglishCulture);
        return (new decimal((int)digits, (int)(digits >> 32), 0, target < 0, (byte)(decimals - exponent % 3)), exponent / 3);
    }

    private static int WriteSuffix(int group, Span<char> text)
    {
        if (group <= Suffixes.Length)
        {
            text[0] = Suffixes[group - 1];
            return 1;
        }
        var index = group - Suffixes.Length - 1;
        text[0] = SuffixesExtend[index / SuffixesExtend.Length];
        text[1] = SuffixesExtend[index % SuffixesExtend.Length];
        return 2;
    }

    private static int FindGroup(string suffix) => suffix switch
    {
        [var letter] => Suffixes.IndexOf(char.ToUpperInvariant(letter)) + 1,
        [>= 'a' and <= 'z' and var first, >= 'a' and <= 'z' and var second] =>
            Suffixes.Length + 1 + (first - 'a') * SuffixesExtend.Length + second - 'a',
        _ => 0,
    };
}
