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
        (string Duration, string Text, string Named)[] cases =
        [
            ("1.06:59:00", "1d 6h", "1d 6h"), ("19:55:30", "19h 55m", "19h 55m"), ("3:00:20", "3h", "3h"), ("0:25:40", "25:40", "25m"), ("0:00:08", "0:08", "1m"),
        ];
        foreach (var (duration, text, named) in cases) Assert.Equal((text, named), (Write(duration, false), Write(duration, true)));
    }

    private static string Write(string duration, bool isNamed) =>
        TimeSpanUtils.TimeToString(TimeSpan.Parse(duration, CultureInfo.InvariantCulture), new TimeVisualizeInfo { IsCommonFormat = true, ShouldAddTimeName = isNamed });
}
