using System.Globalization;
using System.Text;
using Farmstead.Services;

namespace Farmstead.Core;

/// <summary>Writes durations and countdowns.</summary>
public static class TimeSpanUtils
{
    // The units of time from the largest to the smallest, as they are written.
    private static readonly TimeSpanType[] Units =
        [TimeSpanType.Days, TimeSpanType.Hours, TimeSpanType.Minutes, TimeSpanType.Seconds];

    // No line ends within a duration.
    private static readonly TimeVisualizeInfo Named = new() { ShouldAddTimeName = true, Separator = "\u00A0", TimeTextFormat = "0" };
    private static readonly TimeVisualizeInfo Ticking = new();

    /// <summary>Writes a duration with the units of the settings, or with those that suit it.</summary>
    public static string TimeToString(TimeSpan span, TimeVisualizeInfo info) =>
        info.IsCommonFormat ? WriteCommon(span, info.ShouldAddTimeName)
        : info.IsShortFormat ? WriteShort(span, info.MinAutomaticFormat)
        : Write(span, info, info.IsAutomaticFormat ? FindFormat(span, info) : info.Format);

    /// <summary>
    /// Writes a duration with the units that the settings name, even if they say to choose the units by the duration.
    /// </summary>
    public static string DefaultTimeToString(TimeSpan span, TimeVisualizeInfo info) => Write(span, info, info.Format);

    /// <summary>The largest unit of a set.</summary>
    public static TimeSpanType GetMaxSpanType(TimeSpanType set) => Array.Find(Units, unit => set.HasFlag(unit));

    /// <summary>The smallest unit of a set.</summary>
    public static TimeSpanType GetMinSpanType(TimeSpanType set) => Array.FindLast(Units, unit => set.HasFlag(unit));

    /// <summary>The next smaller unit of time; seconds stay.</summary>
    public static TimeSpanType GetDownFormat(TimeSpanType unit)
    {
        var index = Array.IndexOf(Units, unit);
        return index >= 0 && index < Units.Length - 1 ? Units[index + 1] : unit;
    }

    /// <summary>The unit together with so many smaller ones, as far as there are any.</summary>
    public static TimeSpanType GetDownFormat(TimeSpanType unit, int count)
    {
        var set = unit;
        for (var i = 0; i < count; i++)
        {
            unit = GetDownFormat(unit);
            set |= unit;
        }
        return set;
    }

    /// <summary>Writes a number of units of time; none is below zero.</summary>
    public static string StringValueTotal(int value, string format) =>
        Math.Max(value, 0).ToString(format, CultureInfo.InvariantCulture);

    /// <summary>Rounds and writes a duration in units; none is below zero.</summary>
    public static string StringValueTotal(double value, InStringRoundInfo roundInfo) => roundInfo.Round(Math.Max(value, 0));

    /// <summary>
    /// Behind days or hours, a smaller unit that is zero is left out. Hours have a name, since nobody can tell them from
    /// minutes where both are written like a clock.
    /// </summary>
    private static string WriteCommon(TimeSpan span, bool namesMinutes) =>
        span.TotalDays >= 1 ? Write(span, Named, span.Hours > 0 ? TimeSpanType.Days | TimeSpanType.Hours : TimeSpanType.Days)
        : span.TotalHours >= 1
            ? Write(span, Named, span.Minutes > 0 ? TimeSpanType.Hours | TimeSpanType.Minutes : TimeSpanType.Hours)
        : namesMinutes ? Write(span, Named, TimeSpanType.Minutes)
        : Write(span, Ticking, TimeSpanType.Minutes | TimeSpanType.Seconds);

    private static string WriteShort(TimeSpan span, TimeSpanType smallest)
    {
        var unit = FindUnit();
        span = Length(unit) * Math.Round(Total(span, unit));
        // What was rounded up may be a whole larger unit: no "60m" comes after "1h".
        return Write(span, Named, FindUnit());

        TimeSpanType FindUnit() => Array.Find(Units, unit => unit == smallest || Total(span, unit) >= 1);
    }

    private static string Write(TimeSpan span, TimeVisualizeInfo info, TimeSpanType format)
    {
        var (first, last) = (GetMaxSpanType(format), GetMinSpanType(format));
        // A countdown that still runs never shows only zeros.
        if (Total(span, last) < 1) span += Length(last);
        var text = new StringBuilder();
        foreach (var unit in Units)
        {
            if (!format.HasFlag(unit)) continue;
            var data = info.DataForType(unit);
            text.AppendFormat(CultureInfo.InvariantCulture, data.ValueFormat, Value(span, data, isTotal: unit == first));
            if (data.ShouldAddTimeName)
                text.AppendFormat(
                    CultureInfo.InvariantCulture, data.TimeNameFormat is { Length: > 0 } nameFormat ? nameFormat : "{0}",
                    Name(data));
            if (unit != last) text.Append(data.Separator);
        }
        return text.ToString();
    }

    /// <summary>The largest unit of which the duration has more than one, and the next smaller ones.</summary>
    private static TimeSpanType FindFormat(TimeSpan span, TimeVisualizeInfo info)
    {
        var first = Array.Find(Units, unit => unit != TimeSpanType.Seconds && Total(span, unit) > 1);
        return GetDownFormat(first == TimeSpanType.None ? info.MinAutomaticFormat : first, info.AutomaticFormatTypeCount - 1);
    }

    private static string Value(TimeSpan span, in TimeUnitFormat data, bool isTotal)
    {
        var round = data.TotalRoundInfo;
        var value = isTotal
            ? StringValueTotal(Total(span, data.Type), round)
            : StringValueTotal(Part(span, data.Type), data.TimeTextFormat);
        // A number format such as "#" writes nothing at all for a zero.
        return value.Length > 0 ? value : StringValueTotal(span.TotalDays, round);
    }

    private static string Name(in TimeUnitFormat data)
    {
        var name = string.IsNullOrEmpty(data.TimeNameText)
            ? ConfigCacheManager.Instance.TextsSettings?.GetTimeName(data.Type)
            : Texts.Get(data.TimeNameText);
        return StringUtils.ToCase(name ?? "", data.TimeNameCase);
    }

    private static TimeSpan Length(TimeSpanType unit) => unit switch
    {
        TimeSpanType.Days => TimeSpan.FromDays(1),
        TimeSpanType.Hours => TimeSpan.FromHours(1),
        TimeSpanType.Minutes => TimeSpan.FromMinutes(1),
        _ => TimeSpan.FromSeconds(1),
    };

    private static double Total(TimeSpan span, TimeSpanType unit) => span / Length(unit);

    private static int Part(TimeSpan span, TimeSpanType unit) => unit switch
    {
        TimeSpanType.Days => span.Days,
        TimeSpanType.Hours => span.Hours,
        TimeSpanType.Minutes => span.Minutes,
        _ => span.Seconds,
    };
}
