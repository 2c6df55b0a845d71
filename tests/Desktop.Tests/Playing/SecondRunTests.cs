/*
 * Plays 3600 seconds, quits, starts again in the same folder and compares the game's clock at both
 * ends.
 */
namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Two games without a window, one after the other in the same folder.</summary>
[Collection(RunningGame.Name)]
public sealed class SecondRunTests
{
    [Fact]
    public void NobodyReturnsBeforeTheyHaveLeft()
    {
        using var folder = new TestFolder();
        var left = Play(folder.Path, 3600);
        // The second run only starts and quits, so its clock may be up to a minute later, but not
        // earlier.
        Assert.InRange(Play(folder.Path, 0) - left, TimeSpan.Zero, TimeSpan.FromMinutes(1));
    }

    private static DateTime Play(string folder, double seconds)
    {
        using var game = new SteppedGame(new Request { ContentFolder = TestHost.GameContent, Seed = 1 }, folder);
        game.WaitUntilPlayable();
        game.Wait(seconds);
        game.Host.Application.Quit();
        return Clock.UtcNow;
    }
}
