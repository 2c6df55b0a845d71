/*
 * Checks that delays which run out between two frames resume their waiters inside a step, in the
 * order in which they were due.
 */
namespace Farmstead.Engine.Tests.Objects;

[Collection(RunningGame.Name)]
public sealed class SteppedTimeTests
{
    [Fact]
    public void DelaysEndWithTheFramesAndNeverOutsideOfOne()
    {
        using var game = new TestHost();
        var ended = new List<string>();
        Wait("second", 0.25);
        Wait("first", 0.15);
        async void Wait(string name, double seconds)
        {
            await Clock.Delay(TimeSpan.FromSeconds(seconds));
            ended.Add($"{name} in frame {Clock.Frame}");
        }

        // This passes the 0.15 seconds of "first", yet nothing may end before a step. The first
        // step then passes 0.25 seconds too, so both end in frame 1.
        game.Time.Advance(TimeSpan.FromSeconds(0.2));
        Assert.Empty(ended);
        game.Step(3);

        Assert.Equal(["first in frame 1", "second in frame 1"], ended);
    }
}
