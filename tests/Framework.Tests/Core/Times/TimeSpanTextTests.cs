/*
 * Checks how TimeToString writes a duration under different settings. The static infos each set
 * one way of writing, and Cases pairs them with durations and expected texts for the single
 * theory.
 */
using Farmstead.Core;

namespace Farmstead.Framework.Tests.Core;

public sealed class TimeSpanTextTests
{
    private static readonly TimeVisualizeInfo Clock = new();

    private static readonly TimeVisualizeInfo Bare = new() { TimeTextFormat = "#" };

    private static readonly TimeVisualizeInfo Automatic = new() { IsAutomaticFormat = true };

    private static readonly TimeVisualizeInfo Minutes = new() { Format = TimeSpanType.Minutes };

    /// <summary>
    /// Both overrides name the same unit, and the first one wins. One decimal without rounding
    /// turns an hour and a half into 1.5.
    /// </summary>
    private static readonly TimeVisualizeInfo Hours = new()
    {
        Format = TimeSpanType.Hours,
        TotalRoundInfo = new(ValueRoundType.None, true, "F1"),
        OverrideData = [new() { Type = TimeSpanType.Hours, ValueFormat = "{0} hours" }, new() { Type = TimeSpanType.Hours, ValueFormat = "?" }],
    };

    /// <summary>
    /// On the clock zero shows as one second, while a negative duration shows as zero, and days are
    /// folded into hours: 24 + 2 gives 26. The automatic format shows days, hours and minutes from
    /// the day on, and an hour exactly still reads 60:00. Whole minutes never fall below 1 here, so
    /// 30 seconds give 1.
    /// </summary>
    public static TheoryData<TimeVisualizeInfo, string, string> Cases => new()
    {
        { Clock, "1:02:05", "1:02:05" },
        { Clock, "0:00:59", "0:00:59" },
        { Clock, "0:00:00", "0:00:01" },
        { Clock, "-0:00:03", "0:00:00" },
        { Clock, "1.02:03:00", "26:03:00" },
        { Bare, "1:00:05", "1:0:5" },
        { Automatic, "2.05:07:00", "2:05:07" },
        { Automatic, "1:00:30", "1:00:30" },
        { Automatic, "1:00:00", "60:00" },
        { Automatic, "0:00:45", "0:45" },
        { Automatic, "0:00:00.5", "0:01" },
        { Minutes, "0:01:30", "1" },
        { Minutes, "0:00:30", "1" },
        { Hours, "1:30:00", "1.5 hours" },
    };

    [Theory]
    [MemberData(nameof(Cases))]
    public void DurationsAreWrittenInTheirUnits(TimeVisualizeInfo info, string duration, string expected) =>
        Assert.Equal(expected, TimeSpanUtils.TimeToString(TimeSpan.Parse(duration, System.Globalization.CultureInfo.InvariantCulture), info));
}
