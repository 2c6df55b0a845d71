using System.Globalization;

namespace Farmstead.Core;

public enum ValueRoundType
{
    /// <summary>To the nearest whole number, halves to the even one.</summary>
    Round = 0,
    RoundUp = 1,
    RoundDown = 2,
    None = 3,
}

/// <summary>How a number is written into an analytics event.</summary>
public enum AnalyticsNumberParseType
{
    /// <summary>As it is.</summary>
    None = 0,
    ToInt = 1,

    /// <summary>Short, as the player sees it: 1.23M.</summary>
    ToBigString = 2,
}

/// <summary>Comparing and rounding numbers.</summary>
public static partial class MathUtils
{
    /// <summary>Writes a number without decimals.</summary>
    public const string FloatFormatZeroPlaces = "F0";

    private const float Accuracy = 0.001f;

    /// <summary>1, 0 or -1, with everything near 0 counting as 0.</summary>
    public static int Sing(float value) => value > Accuracy ? 1 : value < -Accuracy ? -1 : 0;

    public static bool IsEquals(float value, float equalValue, float accuracy = Accuracy) =>
        !(Math.Abs(value - equalValue) > accuracy);

    public static bool IsEquals(double value, double equalValue, double accuracy = 0.001) =>
        !(Math.Abs(value - equalValue) > accuracy);

    public static int CompareFloat(float a, float b) => Math.Abs(a - b) <= Accuracy ? 0 : a > b ? 1 : -1;

    public static double Round(double value, ValueRoundType roundType = ValueRoundType.Round) => roundType switch
    {
        ValueRoundType.Round => Math.Round(value),
        ValueRoundType.RoundUp => Math.Ceiling(value),
        ValueRoundType.RoundDown => Math.Floor(value),
        _ => value,
    };

    /// <summary>Without a way to round, to the nearest.</summary>
    public static int RoundToInt(float value, ValueRoundType roundType = ValueRoundType.Round) =>
        RoundToInt((double)value, roundType == ValueRoundType.None ? ValueRoundType.Round : roundType);

    /// <summary>Without a way to round, the decimals are cut. Too big a number gives the biggest there is.</summary>
    public static int RoundToInt(double value, ValueRoundType roundType = ValueRoundType.Round) =>
        (int)Math.Clamp(Round(value, roundType), int.MinValue, int.MaxValue);

    /// <summary>The next amount that is written with so many digits, and is whole.</summary>
    public static double RoundUpToDigits(double value, int digits)
    {
        // What a calculation has added behind the last digit does not count.
        const double error = 1e-9;
        var step = value < 1000 ? 1 : Math.Pow(10, Math.Floor(Math.Log10(value)) + 1 - digits);
        return Math.Ceiling(value / step - error) * step;
    }

    /// <summary>Cuts to so many decimals; a negative count leaves the value alone.</summary>
    public static double Floor(double aValue, int aDigits) =>
        aDigits < 0 ? aValue : Math.Floor(aValue * Power(aDigits)) / Power(aDigits);

    public static double Ceil(double aValue, int aDigits) => Math.Ceiling(aValue * Power(aDigits)) / Power(aDigits);

    public static double Round(double aValue, int aDigits) => Math.Round(aValue * Power(aDigits)) / Power(aDigits);

    /// <summary>Cuts to so many decimals; a negative count cuts to tens, hundreds and so on.</summary>
    public static float Floor(float aValue, int aDigits) => MathF.Floor(aValue * PowerF(aDigits)) / PowerF(aDigits);

    public static float Ceil(float aValue, int aDigits) => MathF.Ceiling(aValue * PowerF(aDigits)) / PowerF(aDigits);

    public static float Round(float aValue, int aDigits) => MathF.Round(aValue * PowerF(aDigits)) / PowerF(aDigits);

    /// <summary>The multiple at or next to the value on the way to 0.</summary>
    public static int RoundToNearestDigit(int value, int roundTo) => roundTo == 0 ? 0 : value / roundTo * roundTo;

    /// <summary>The multiple at or above the value.</summary>
    public static int RoundToNearestDigit(float value, int roundTo) =>
        roundTo == 0 ? 0 : roundTo * RoundToInt(value / roundTo, ValueRoundType.RoundUp);

    public static string ParseForAnalytics(double value, AnalyticsNumberParseType parseType) => parseType switch
    {
        AnalyticsNumberParseType.ToBigString => StringUtils.BigNumberToString(value),
        AnalyticsNumberParseType.ToInt =>
            Math.Round(value, MidpointRounding.AwayFromZero).ToString(FloatFormatZeroPlaces, CultureInfo.InvariantCulture),
        _ => value.ToString("G15", CultureInfo.InvariantCulture),
    };

    public static DateTime DateTimeMax(DateTime a, DateTime b) => a > b ? a : b;

    private static double Power(int digits) => Math.Pow(10, digits);

    private static float PowerF(int digits) => MathF.Pow(10, digits);
}
