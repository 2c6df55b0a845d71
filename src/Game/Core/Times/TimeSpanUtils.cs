/*
 * Turns a duration into display text, laid out by a TimeVisualizeInfo. TimeToString settles which
 * units to show, then writes them from largest to smallest with their names and separators. The
 * first one carries the whole span through Total, and the later ones add what is left through
 * Part. Nothing is stored between calls.
 */
using System.Text;

namespace Farmstead.Core;

/// <summary>Writes durations and countdowns.</summary>
public static class TimeSpanUtils
{
    // From the largest to the smallest, as they are written.
    private static readonly TimeSpanType[] Units =
        [TimeSpanType.Days, TimeSpanType.Hours, TimeSpanType.Minutes, TimeSpanType.Seconds];

    public static string TimeToString(TimeSpan span, TimeVisualizeInfo info)
    {
        var format = info.IsAutomaticFormat ? FindFormat(span, info) : info.Format;
        var shown = Array.FindAll(Units, unit => format.HasFlag(unit));
        if (shown.Length == 0) return "";
        // A countdown that still runs never shows only zeros.
        if (Total(span, shown[^1]) < 1) span += Length(shown[^1]);
        var text = new StringBuilder();
        foreach (var unit in shown)
        {
            var data = info.DataForType(unit);
            // The leading unit may pass its usual limit: 26 h 5 min shown as Hours and Minutes
            // gives 26 and 5. Its fraction goes to the rounding rule, so 1.5 hours arrives there
            // as 1.5 while Minutes shows 30. Negative spans are held at zero.
            var value = unit == shown[0]
                ? data.TotalRoundInfo!.Value.Round(Math.Max(Total(span, unit), 0))
                : Math.Max(Part(span, unit), 0).ToString(data.TimeTextFormat, StringUtils.EnglishCulture);
            text.AppendFormat(StringUtils.EnglishCulture, data.ValueFormat!, value);
            if (data.ShouldAddTimeName == true)
                text.AppendFormat(StringUtils.EnglishCulture, data.TimeNameFormat is { Length: > 0 } nameFormat ? nameFormat : "{0}", Name(data));
            if (unit != shown[^1]) text.Append(data.Separator);
        }
        return text.ToString();
    }

    /// <summary>The largest unit of which there is more than one, and the next smaller ones.</summary>
    private static TimeSpanType FindFormat(TimeSpan span, TimeVisualizeInfo info)
    {
        // The comparison is strict, so exactly one hour counts as 60 minutes. With a count of 2,
        // 90 minutes gives Hours and Minutes.
        var first = Array.FindIndex(Units, unit => unit != TimeSpanType.Seconds && Total(span, unit) > 1);
        // Spans of a minute or less find no unit above and start at the configured minimum.
        if (first < 0) first = Array.IndexOf(Units, info.MinAutomaticFormat);
        var format = TimeSpanType.None;
        for (var i = first; i < Math.Min(first + info.AutomaticFormatTypeCount, Units.Length); i++) format |= Units[i];
        return format;
    }

    private static string Name(TimeVisualizeTypeData data)
    {
        // A text key in the data wins over the name from the shared settings.
        var name = string.IsNullOrEmpty(data.TimeNameText)
            ? ConfigCacheManager.Instance.TextsSettings?.GetTimeName(data.Type)
            : Texts.Get(data.TimeNameText);
        return StringUtils.ToCase(name ?? "", data.TimeNameCase!.Value);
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
