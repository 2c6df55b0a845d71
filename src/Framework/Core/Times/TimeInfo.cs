using System.Globalization;

namespace Farmstead.Core;

/// <summary>A duration, written as "1d4h30m15s" or as a number of seconds.</summary>
[Authored]
public record struct TimeInfo(int Day, int Hour, int Minute, int Second) : IPlainValue
{
    public static readonly TimeInfo Zero = default;
    public static readonly TimeInfo OneS = new(0, 0, 0, 1);

    public readonly TimeSpan Time => new(Day, Hour, Minute, Second);

    public bool TryRead(object value)
    {
        if (value is double seconds) Second = (int)seconds;
        return value is >= 0d || (value is string text && TryRead(text));
    }

    private bool TryRead(string text)
    {
        var start = 0;
        for (var i = 0; i < text.Length; i++)
        {
            if (char.IsAsciiDigit(text[i])) continue;
            if (!int.TryParse(text.AsSpan(start, i - start), CultureInfo.InvariantCulture, out var number)) return false;
            start = i + 1;
            switch (text[i])
            {
                case 'd': Day = number; break;
                case 'h': Hour = number; break;
                case 'm': Minute = number; break;
                case 's': Second = number; break;
                default: return false;
            }
        }
        return text.Length > 0 && start == text.Length;
    }
}
