using System.Globalization;

namespace Farmstead.Core;

public enum ValueRoundType
{
    /// <summary>Rounds to the nearest whole number, halves to the even one.</summary>
    Round = 0,
    RoundUp = 1,
    RoundDown = 2,
    None = 3,
}

/// <summary>How a number is written into an analytics event.</summary>
public enum AnalyticsNumberParseType
{
    /// <summary>The number is written into the statistics as it is.</summary>
    None = 0,
    ToInt = 1,

    /// <summary>The number is sent to the statistics as short as the player sees it: 1.23M.</summary>
    ToBigString = 2,
}

/// <summary>Comparing and rounding numbers.</summary>
public static class MathUtils
{
    /// <summary>Writes a number without decimals.</summary>
    public const string FloatFormatZeroPlaces = "F0";

    private const float Accuracy = 0.001f;

    /// <summary>The sign of a number: 1, 0 or -1, with everything near 0 counting as 0.</summary>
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

    /// <summary>Rounds a number: without a way to round, to the nearest.</summary>
    public static int RoundToInt(float value, ValueRoundType roundType = ValueRoundType.Round) =>
        RoundToInt((double)value, roundType == ValueRoundType.None ? ValueRoundType.Round : roundType);

    /// <summary>
    /// Rounds a number: without a way to round, the decimals are cut. Too big a number gives the biggest there is.
    /// </summary>
    public static int RoundToInt(double value, ValueRoundType roundType = ValueRoundType.Round) =>
        (int)Math.Clamp(Round(value, roundType), int.MinValue, int.MaxValue);

    /// <summary>Rounds an amount up to the next whole one that can be written with so many digits.</summary>
    public static double RoundUpToDigits(double value, int digits)
    {
        // A tiny error that earlier calculations have left must not round the amount up by a whole step.
        const double error = 1e-9;
        if (value < 1000) return Math.Ceiling(value - error);
        var size = Math.Floor(Math.Log10(value));
        // Amounts are written with all digits before the point: 123.9K becomes at least 124K, however few digits are wanted.
        var step = Math.Pow(10, Math.Min(size + 1 - digits, size - size % 3));
        return Math.Ceiling(value / step - error) * step;
    }

    /// <summary>Cuts a number to so many decimals; a negative count leaves it alone.</summary>
    public static double Floor(double aValue, int aDigits) =>
        aDigits < 0 ? aValue : Math.Floor(aValue * Power(aDigits)) / Power(aDigits);

    public static double Ceil(double aValue, int aDigits) => Math.Ceiling(aValue * Power(aDigits)) / Power(aDigits);

    public static double Round(double aValue, int aDigits) => Math.Round(aValue * Power(aDigits)) / Power(aDigits);

    /// <summary>Cuts a number to so many decimals; a negative count cuts to tens, hundreds and so on.</summary>
    public static float Floor(float aValue, int aDigits) => MathF.Floor(aValue * PowerF(aDigits)) / PowerF(aDigits);

    public static float Ceil(float aValue, int aDigits) => MathF.Ceiling(aValue * PowerF(aDigits)) / PowerF(aDigits);

    public static float Round(float aValue, int aDigits) => MathF.Round(aValue * PowerF(aDigits)) / PowerF(aDigits);

    /// <summary>Rounds a value towards 0 to a multiple of a number.</summary>
    public static int RoundToNearestDigit(int value, int roundTo) => roundTo == 0 ? 0 : value / roundTo * roundTo;

    /// <summary>Rounds a value up to a multiple of a number.</summary>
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

    /// <summary>A random point in the rectangle.</summary>
    public static Vector2 GetRandomPoint(this Area b) => new(Chance.Range(b.Min.X, b.Max.X), Chance.Range(b.Min.Y, b.Max.Y));

    /// <summary>A random place in this box that does not lie in the other box; none where the other one covers it.</summary>
    public static bool GetRandomPoint(this Area b, Area exclude, out Vector2 result)
    {
        result = default;
        if (b.IsInsideArea(exclude)) return false;
        result = b.GetRandomPoint();
        if (!exclude.Contains(result)) return true;
        result = new Vector2(
            RandomPointRange(b.Min.X, exclude.Min.X, exclude.Max.X, b.Max.X),
            RandomPointRange(b.Min.Y, exclude.Min.Y, exclude.Max.Y, b.Max.Y));
        return true;
    }

    public static bool IsEquals(this Area b1, Area b2) =>
        VectorUtills.IsEquals(b1.Center, b2.Center) && VectorUtills.IsEquals(b1.Size / 2, b2.Size / 2);

    /// <summary>
    /// The upright box in the world around an object's own box, which the object has turned, moved and stretched.
    /// </summary>
    public static Area LocalToWorldBounds(this Area localBounds, Transform transform) =>
        localBounds.Transform(transform.LocalToWorld);

    /// <summary>The upright box that an object sees, in its own space, around a box in the world.</summary>
    public static Area WorldToLocalBounds(this Area worldBounds, Transform transform) =>
        worldBounds.Transform(transform.WorldToLocal);

    /// <summary>Whether an area lies in another one with room to spare at both ends of an axis at least.</summary>
    public static bool IsInsideArea(this Area b, Area area) =>
        VectorUtills.CompareTo(b.Min.ToVector3(), area.Min.ToVector3()) == 1
            && VectorUtills.CompareTo(b.Max.ToVector3(), area.Max.ToVector3()) == -1;

    private static double Power(int digits) => Math.Pow(10, digits);

    private static float PowerF(int digits) => MathF.Pow(10, digits);

    /// <summary>
    /// A random value from one of two ranges. If only one has room, it is taken; else both are as likely, however long they
    /// are.
    /// </summary>
    private static float RandomPointRange(float range1A, float range1B, float range2A, float range2B)
    {
        var (hasFirst, hasSecond) = (range1B - range1A > Accuracy, range2B - range2A > Accuracy);
        if (hasFirst && hasSecond) hasFirst = RandomUtils.RandomBool();
        return hasFirst ? Chance.Range(range1A, range1B)
            : hasSecond ? Chance.Range(range2A, range2B)
            : Chance.Range(range2B, range1A);
    }
}
