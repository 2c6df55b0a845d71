using System.Globalization;
using Farmstead.Saving;
using Farmstead.Services;

namespace Farmstead.Framework.Tests.Services;

/// <summary>Computers with an empty battery begin in an early year, until the network sets their clock, if there is any.</summary>
[Collection(RunningGame.Name)]
public sealed class LostClockTests
{
    private static readonly DateTime Right = new(2026, 5, 4, 10, 0, 0, DateTimeKind.Utc);
    private static readonly DateTime Lost = new(2001, 1, 1, 0, 0, 0, DateTimeKind.Utc);

    /// <param name="clocks">
    /// What the clock shows at each start, and behind ">" what it is changed to while the game runs. Hours count from a day in
    /// May, those behind an "L" from the early year.
    /// </param>
    /// <param name="times">What time it is then for the game.</param>
    [Theory]
    [InlineData("0 24 48", "0 24 48")]
    // It is set right late, soon after each start, or never.
    [InlineData("0 L0 L9>10", "0 0 9>10")]
    [InlineData("0 L0>9 L9>18 L18>27", "0 0>9 9>18 18>27")]
    [InlineData("0 L0 L24 L48 L8784 L17568", "0 0 24 48 8784 17568")]
    // Its battery keeps nothing.
    [InlineData("0 L0>L2 L0>L3 L0", "0 0>2 2>5 5")]
    // It loses the time while somebody plays, or while the window is minimised.
    [InlineData("0>5>L0>L9 L18>L19>30", "0>5>5>14 23>24>30")]
    // Nobody can tell how long it was.
    [InlineData("0 L0 L9000 L9001", "0 0 0 1")]
    // It was never right before: what runs for a time on such a farm must not end at once.
    [InlineData("L0 L24>0", "-222106 -222082>0")]
    public void TheGameGoesOnAsFarAsTheClockRuns(string clocks, string times)
    {
        var disk = new MemoryDisk();
        Assert.Equal(times, string.Join(' ', clocks.Split(' ').Select(start =>
        {
            using var game = new TestHost(disk: disk = disk.Restart());
            var seen = string.Join('>', start.Split('>').Select((clock, index) =>
            {
                var shown = clock[0] == 'L' ? Lost.AddHours(Read(clock[1..])) : Right.AddHours(Read(clock));
                game.Time.Advance(shown - Clock.UtcNow);
                if (index == 0) game.LoadSaves();
                // Nobody has looked at the clock since it was changed.
                var now = CommonDateManager.Instance.Now;
                game.Step(11);
                Assert.Equal(now.AddSeconds(1.1), CommonDateManager.Instance.Now, TimeSpan.FromSeconds(1));
                return Math.Round((now - Right).TotalHours);
            }));
            game.Host.Application.Quit();
            return seen;
        })));
    }

    /// <summary>Earlier versions kept no other time.</summary>
    [Fact]
    public void AFarmOfAnEarlierVersionGoesOnFromItsLastSave()
    {
        var disk = new MemoryDisk();
        disk.Write("Stovanic.Save.OwnStovanicSaveData.stovasave", BinarySaveFormat.Write($$"""{"SaveDate":"{{Right:O}}"}"""));
        using var game = new TestHost(disk: disk);
        game.Time.Advance(Lost - Clock.UtcNow);
        game.LoadSaves();
        Assert.Equal(Right, CommonDateManager.Instance.Now, TimeSpan.FromSeconds(1));
    }

    private static double Read(string hours) => double.Parse(hours, CultureInfo.InvariantCulture);
}
