/*
 * Feeds made-up times to FramePace, so no test has to wait. Begin is called once a frame and tells
 * whether to draw it; Delta then holds the time that the game should move on by.
 */
namespace Farmstead.Desktop.Tests;

public sealed class FramePaceTests
{
    [Theory]
    [InlineData(true, 60)]
    [InlineData(false, 15)]
    public void AWindowInTheBackgroundIsDrawnLessOftenWhileItsGameGoesOn(bool hasFocus, int expected)
    {
        var pace = new FramePace(60);
        var (time, pictures) = (0.0, 0);
        // Frames 0 to 600 are 601 calls but only 10 seconds.
        for (var frame = 0; frame <= 600; frame++)
        {
            if (pace.Begin(frame / 60.0, hasFocus)) pictures++;
            time += pace.Delta;
        }

        Assert.Equal(10, time, 0.001);
        // Whole division forgives the extra frame: 600 to 609 pictures all give 60.
        Assert.Equal(expected, pictures / 10);
    }

    [Theory]
    [InlineData(3.5, 3.5)]
    [InlineData(8 * 3600, 0)]
    public void ASlowFrameCountsAndANightInWhichTheMachineSleptDoesNot(double passed, double expected)
    {
        var pace = new FramePace(60);
        pace.Begin(1, hasFocus: true);
        pace.Begin(1 + passed, hasFocus: true);
        Assert.Equal(expected, pace.Delta);
    }
}
