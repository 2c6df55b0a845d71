namespace Farmstead.Desktop.Tests;

public sealed class FramePaceTests
{
    [Theory]
    [InlineData(true, 60)]
    [InlineData(false, 15)]
    public void A_window_in_the_background_is_drawn_less_often_while_its_game_goes_on(bool hasFocus, int expected)
    {
        var pace = new FramePace(60);
        var (time, pictures) = (0.0, 0);
        for (var frame = 0; frame <= 600; frame++)
        {
            if (pace.Begin(frame / 60.0, hasFocus)) pictures++;
            time += pace.Delta;
        }

        Assert.Equal(10, time, 0.001);
        Assert.Equal(expected, pictures / 10);
    }
}
