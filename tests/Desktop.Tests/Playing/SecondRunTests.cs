namespace Farmstead.Desktop.Tests.Playing;

/// <summary>Two games without a window, one after the other in the same folder.</summary>
[Collection(RunningGame.Name)]
public sealed class SecondRunTests
{
    [Fact]
    public void NobodyReturnsBeforeTheyHaveLeft()
    {
        var folder = Directory.CreateTempSubdirectory("farmstead-test-").FullName;
        var left = Play(folder, 3600);
        Assert.InRange(Play(folder, 0) - left, TimeSpan.Zero, TimeSpan.FromMinutes(1));
        Directory.Delete(folder, recursive: true);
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
