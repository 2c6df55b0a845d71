/*
 * Compares the three ways to write a duration: common, common with unit names, and short.
 */
using System.Globalization;
using Farmstead.Core;

namespace Farmstead.Game.Tests.Start;

[Collection(RunningGame.Name)]
public sealed class TimeTextTests
{
    [Fact]
    public void HoursAreNeverTakenForMinutes()
    {
        using var game = new StartedGame();
        (string Duration, string Text, string Named, string Short)[] cases =
        [
            ("1.22:59:00", "1d 22h", "1d 22h", "2d"), ("1.06:59:00", "1d 6h", "1d 6h", "1d"), ("19:55:30", "19h 55m", "19h 55m", "20h"), ("3:00:20", "3h", "3h", "3h"),
            ("0:25:40", "25:40", "25m", "26m"), ("0:59:40", "59:40", "59m", "1h"), ("23:40:00", "23h 40m", "23h 40m", "1d"), ("0:00:08", "0:08", "1m", "1m"),
        ];
        foreach (var (duration, text, named, brief) in cases)
        {
            var time = TimeSpan.Parse(duration, CultureInfo.InvariantCulture);
            // For 59:40 the first gives "59:40", the second cuts to "59m" and the short one rounds
            // to "1h". Eight seconds still count as "1m" in the last two.
            TimeVisualizeInfo[] formats = [new() { IsCommonFormat = true }, new() { IsCommonFormat = true, ShouldAddTimeName = true }, new() { IsShortFormat = true }];
            // The text may contain no-break spaces, which are replaced so that the plain literals
            // above match.
            Assert.Equal([text, named, brief], formats.Select(format => TimeSpanUtils.TimeToString(time, format).Replace('\u00A0', ' ')));
        }
    }
}
